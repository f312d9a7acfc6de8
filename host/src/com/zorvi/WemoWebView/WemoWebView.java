package com.zorvi.WemoWebView;

import com.zorvi.brevantcn.qorin.BrevantAndroidZHCHQorin;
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
      Process browser = new ProcessBuilder(HostSettings.get("browser"), address).inheritIO().start();
      browser
          .onExit()
          .thenAccept(
              ended -> {
                if (ended.exitValue() != 0) tell(address);
              });
    } catch (IOException e) {
      tell(address);
    }
  }

  private static void tell(String address) {
    String text = BrevantAndroidZHCHQorin.NSLocalizedString("没有可用的浏览器,请自行打开:", "帮助和反馈");
    BrevantAndroidZHCHQorin.showMessage(text + "\n" + address);
  }

  private WemoWebView() {}
}
