package com.zorvi.WemoWebView;

import com.zorvi.brevantcn.qorin.HostSettings;
import java.io.IOException;

/** The web host's page for players, in their browser. */
public final class WemoWebView {
  static void openHelpView() {
    show("help");
  }

  /** Goes to one of the page's parts: help, feedback or account. */
  public static void show(String part) {
    String address = "http://" + HostSettings.webHost() + "/players#" + part;
    try {
      new ProcessBuilder(HostSettings.get("browser"), address).inheritIO().start();
    } catch (IOException | IndexOutOfBoundsException e) {
      System.err.println("No browser shows " + address + ": " + e);
    }
  }

  private WemoWebView() {}
}
