#pragma once

#include "engine/scene/Layer.h"
#include "engine/scenefile/SceneReader.h"
#include "engine/ui/Menu.h"

/// The screen over the city: the values of lord and city, and the ways to all features (`MainCityWays.cpp`).
class MainCityLayer : public eng::Layer,
                      public eng::SceneFileRoot<MainCityLayer>,
                      public eng::NodeLoaderListener {
 public:
  static constexpr int kTag = 15;

  ENG_CREATE(MainCityLayer)
  static const eng::SceneBinding<MainCityLayer>& sceneBinding();
  /// The one that is shown, or null.
  static MainCityLayer* current();

  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;
  void onEnter() override;

  /// While a building is placed, its buttons may lie below those of the screen's upper half: these go.
  void makeRoomForPlacing(bool placing);

  /// Tells the tutorial which buttons of the screen its steps press.
  void addGuideNodes();

  eng::Node* getButtonMail() const;
  eng::Node* getButtonTask() const;
  /// Whether the bottom menu has slid out of the window.
  bool getIsHide() const { return isHidden_; }
  eng::Menu* getBottomMenu() const { return bottomMenu_; }

 private:
  void onClick(eng::Node* button);
  void toggleBottomBar();
  void upgradeCity();
  void buyMobility();

  void addStorageTips();
  void addBuffs();
  void addOfferWall();

  struct Values;
  void show(const Values& now);
  void showStores(const Values& now);
  void showGlory(const Values& now);
  void showAvatar(int icon);
  void showUpgradePossible(bool possible);
  void showBuildingsComplete(bool complete);
  void showOfferWall();
  void showLevelUp();

  eng::Ref<eng::ControlButton> userInfo_, updateGlory_;
  eng::Ref<eng::BitmapLabel> userLevel_, mobility_, cityLevel_, glory_, slash_, neededGlory_, magicka_, gold_,
      diamonds_;
  eng::Ref<eng::NineSlice> mobilityBar_, mobilityBack_, gloryBar_, allGloryBar_, gloryBack_, goldBar_,
      goldBack_, magickaBar_, magickaBack_;
  eng::Ref<eng::Node> menuBar_;
  eng::Ref<eng::Menu> bottomMenu_, offerWall_;
  eng::Ref<eng::Sprite> shownSign_, hiddenSign_;
  eng::Vec2 expeditionPlace_, worldPlace_;  ///< with the construct button beside them
  bool isHidden_ = false, isPlacing_ = false;
};

using MainCityLayerLoader = eng::LoaderOf<MainCityLayer>;
