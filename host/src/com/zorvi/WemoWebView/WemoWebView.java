package com.zorvi.WemoWebView;

/** The page with the game's help. */
final class WemoWebView {
  static void openHelpView() {
    System.out.println("Help opened");
  }

  private WemoWebView() {}
}
