package com.zorvi.MarketInterface;

import com.zorvi.brevantcn.qorin.HostSettings;
import java.io.IOException;
import java.net.HttpURLConnection;
import java.net.URL;
import java.nio.file.DirectoryStream;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.UUID;

/**
 * A paid offer, which the web host has credited to the player. It is kept in a file, named by its number, until
 * the web host has answered, also over a restart. By that number it is credited once, however often it is reported.
 */
final class Payment {
  private final Path file;
  private final String query;

  /** One that was just made. */
  Payment(int player, int offer) {
    String number = UUID.randomUUID().toString();
    file = folder().resolve(number);
    query = "player=" + player + "&offer=" + offer + "&payment=" + number;
    try {
      Files.createDirectories(folder());
      Files.writeString(file, query);
    } catch (IOException e) {
      System.err.println("The payment " + query + " can't be kept: " + e);
    }
  }

  private Payment(Path file) throws IOException {
    this.file = file;
    query = Files.readString(file);
  }

  private static Path folder() {
    return HostSettings.path("payments");
  }

  /** Those of earlier starts. */
  static void reportKept() {
    if (!Files.exists(folder())) return;
    try (DirectoryStream<Path> files = Files.newDirectoryStream(folder())) {
      for (Path file : files) new Payment(file).keepReporting();
    } catch (IOException e) {
      System.err.println("Kept payments can't be read: " + e);
    }
  }

  /** Until the web host has answered, on a thread of its own. */
  void keepReporting() {
    Thread thread =
        new Thread(
            () -> {
              try {
                while (!report()) {
                  Thread.sleep(1000L * Math.max(1, HostSettings.number("report-seconds")));
                }
              } catch (InterruptedException ignored) {
                // the next start goes on
              }
            },
            "payment");
    thread.setDaemon(true);
    thread.start();
  }

  /** False unless the web host itself has answered: "credited", or "not found" for what it doesn't sell. */
  boolean report() {
    try {
      URL address = new URL("http://" + HostSettings.webHost() + "/store/paid?" + query);
      HttpURLConnection connection = (HttpURLConnection) address.openConnection();
      connection.setConnectTimeout(10_000);
      connection.setReadTimeout(10_000);
      connection.setRequestProperty("Connection", "close");
      int status = connection.getResponseCode();
      MarketHandler.report("payment answered with status " + status + ": " + query);
      if (status != HttpURLConnection.HTTP_OK && status != HttpURLConnection.HTTP_NOT_FOUND) return false;
      file.toFile().delete();  // where it can't be, the next start reports it once more
      return true;
    } catch (IOException e) {
      MarketHandler.report("payment could not be reported: " + e);
      return false;
    }
  }
}
