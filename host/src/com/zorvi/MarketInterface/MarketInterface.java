package com.zorvi.MarketInterface;

/** What the store tells the game, from any thread. */
final class MarketInterface {
  static native void LoginCallBack(String userId, String userName);

  static native void RechargeSucessBack();

  static native void RechargeCancelBack();

  private MarketInterface() {}
}
