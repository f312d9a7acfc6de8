#pragma once

#include "SingleInstance.h"
#include "engine/net/Http.h"

/// Which advertising the web host has switched on: none until it has answered.
class GameAds : public eng::Object {
 public:
  static GameAds* SharedInstance() { return SingleInstance<GameAds>::get(); }

  enum Type { kNone = 0, kOfferWall = 1, kBanner = 2 };

  /// Asks the web host.
  void InitModule();
  void requestDidFinish(const eng::HttpReply& reply);

  int GetAdsType() const { return type_; }
  bool isOpenFreeGold() const { return freeGold_; }
  /// Opens the offer wall, where it is open.
  void showFreeGoldView();
  void showAds();
  void hideAds();

 private:
  void InitAds();

  int type_ = kNone;
  bool freeGold_ = false;
};
