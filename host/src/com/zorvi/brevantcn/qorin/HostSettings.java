package com.zorvi.brevantcn.qorin;

import java.io.IOException;
import java.io.Reader;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Properties;

/**
 * What the host answers the game. It stands in host.properties in the working folder, or in the one that the
 * system property "host.folder" names, and is read anew for each answer: it may change while the game runs.
 */
public final class HostSettings {
  public static String get(String name) {
    return read("host.properties", name);
  }

  public static boolean is(String name, String value) {
    return get(name).equals(value);
  }

  public static int number(String name) {
    try {
      return Integer.parseInt(get(name));
    } catch (NumberFormatException e) {
      System.err.println("The host's setting " + name + " is no number: " + get(name));
      return 0;
    }
  }

  /** The web host that the game itself is configured with. */
  public static String webHost() {
    return read("GameConfig.txt", "web-host");
  }

  /** A file or folder beside the settings. */
  public static Path path(String name) {
    return Path.of(System.getProperty("host.folder", "."), name);
  }

  private static String read(String file, String name) {
    Properties values = new Properties();
    try (Reader reader = Files.newBufferedReader(path(file))) {
      values.load(reader);
    } catch (IOException | IllegalArgumentException e) {
      System.err.println("Can't read " + file + ": " + e);
    }
    return values.getProperty(name, "").trim();
  }

  private HostSettings() {}
}
