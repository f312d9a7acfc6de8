package com.zorvi.MarketInterface;

import com.zorvi.WemoWebView.WemoWebView;
import com.zorvi.brevantcn.qorin.BrevantAndroidZHCHQorin;
import com.zorvi.brevantcn.qorin.HostSettings;

/** The store on a desktop: its players answer as host.properties has it. Calls are reported as lines. */
final class MarketHandler {
  static void initMarket() {
    report("started");
    Payment.reportKept();
  }

  static int getMarketType() {
    return HostSettings.number("store-type");
  }

  static void openLoginInterface() {
    open(
        "login",
        () -> {
          if (HostSettings.is("login", "succeed")) {
            MarketInterface.LoginCallBack(HostSettings.get("user-id"), HostSettings.get("user-name"));
          }
        });
  }

  static void openMarketManageInterface() {
    WemoWebView.show("account");
  }

  static void marketGotoRecharge(int offer, int server, int player, float price, float discount) {
    open(
        "payment of offer " + offer + " for " + price + " by player " + player + " on server " + server,
        () -> {
          if (!HostSettings.is("payment", "succeed")) {
            MarketInterface.RechargeCancelBack();
            return;
          }
          Payment payment = new Payment(player, offer);
          if (!payment.report()) {
            String text = "充值已支付,服务器暂时没有应答,钻石稍后到账";
            BrevantAndroidZHCHQorin.showMessage(BrevantAndroidZHCHQorin.NSLocalizedString(text, "充值"));
            payment.keepReporting();
          }
          MarketInterface.RechargeSucessBack();
        });
  }

  static void openFeedback() {
    WemoWebView.show("feedback");
  }

  static void SharetoThirdPlatform(String text, int a, int b, int c) {
    report("share " + text);
  }

  static void qorinSetRoleInfoServerName(String server, String roleId, String roleName) {
    report("server \"" + server + "\", role " + roleId + " \"" + roleName + "\"");
  }

  static void openAdMobInterface() {
    report("banner started");
  }

  static void openShowAdsInterface() {
    report("banner shown");
  }

  static void openHideAdsInterface() {
    report("banner hidden");
  }

  static void openFreeGoldInterface() {
    report("free gold");
  }

  static void initTapjoyInterface() {
    report("offer wall started");
  }

  static void setTapjoyUseridInterface(String userId) {
    report("offer wall for " + userId);
  }

  static void showTapjoyInterface() {
    report("offer wall shown");
  }

  /** A screen of the store. Whatever comes of it, the game's screen is uncovered at its end. */
  private static void open(String what, Runnable screen) {
    report(what);
    Thread thread =
        new Thread(
            () -> {
              try {
                Thread.sleep(HostSettings.number("store-seconds") * 1000L);
                screen.run();
              } catch (InterruptedException ignored) {
                // closed without an answer
              } finally {
                BrevantAndroidZHCHQorin.cancleLoading();
              }
            },
            "store");
    thread.setDaemon(true);
    thread.start();
  }

  static void report(String what) {
    System.out.println("Store: " + what);
  }

  private MarketHandler() {}
}
