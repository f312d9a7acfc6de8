package com.zorvi.MarketInterface;

import com.zorvi.brevantcn.qorin.HostSettings;
import java.io.IOException;
import java.io.InputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.nio.charset.StandardCharsets;
import java.nio.file.DirectoryStream;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Set;
import java.util.UUID;

/**
 * A paid offer, which the web host has credited to the player. It is kept in a file, named by its number, until
 * the web host has answered, also over a restart. By that number it is credited once, however often it is reported.
 */
final class Payment {
  /** What the web host itself says; others on the way, such as a network's login page, say something else. */
  private static final Set<String> LAST_WORDS = Set.of("credited", "not sold");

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
      for (Path file : files) {
        try {
          new Payment(file).keepReporting();
        } catch (IOException e) {
          System.err.println("The kept payment " + file + " can't be read: " + e);
        }
      }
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

  /** False unless the web host has credited it for good, or doesn't sell it. */
  boolean report() {
    try {
      URL address = new URL("http://" + HostSettings.webHost() + "/store/paid?" + query);
      HttpURLConnection connection = (HttpURLConnection) address.openConnection();
      connection.setConnectTimeout(10_000);
      connection.setReadTimeout(10_000);
      connection.setRequestProperty("Connection", "close");
      int status = connection.getResponseCode();
      MarketHandler.report("payment answered with status " + status + ": " + query);
      try (InputStream answer = status < 400 ? connection.getInputStream() : connection.getErrorStream()) {
        if (answer == null) return false;
        if (!LAST_WORDS.contains(new String(answer.readNBytes(99), StandardCharsets.UTF_8))) return false;
      }
      file.toFile().delete();  // where it can't be, the next start reports it once more
      return true;
    } catch (IOException e) {
      MarketHandler.report("payment could not be reported: " + e);
      return false;
    }
  }
}
