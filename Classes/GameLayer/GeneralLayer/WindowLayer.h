#pragma once

#include "GameLayer/GeneralLayer/SceneFile.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Menu.h"

/// Base of all windows: nothing below an open one is touched. Drawn in code, it has its frame, its title and
/// its close button:
///
///     bool BagLayer::init() {
///       if (!WindowLayer::init(LocalizedString("背包", "背包"))) return false;
///       getMenu()->addChild(...);                  // buttons
///       addChild(...);
///       return true;
///     }
///     BagLayer::create()->open();
///
/// Read from a scene file, it also derives from `SceneFileRoot` and has what the file draws. The file's
/// button with the name "close" gets its picture and closes the window:
///
///     readScene<ShopLayer>("ShopLayer")->open();
class WindowLayer : public eng::Layer, public eng::NodeLoaderListener {
 public:
  static constexpr eng::Size kUsualSize{436.8f, 324};

  bool init() override;
  bool init(const std::string& title, eng::Size size = kUsualSize);

  /// In the middle of the running scene, growing.
  void open(int zOrder = 10, int tag = kNoTag);
  /// Shrinks and goes.
  virtual void close();

  void onEnter() override;
  void onExit() override;
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;

 protected:
  WindowFrame* getFrame() const { return frame_; }
  /// Holds the close button; other buttons of the window may join it. A window that the player can't leave
  /// empties it first.
  eng::Menu* getMenu() const { return menu_; }

 private:
  void placeInMiddle();
  void pressClose();

  eng::Ref<WindowFrame> frame_;
  eng::Ref<eng::Menu> menu_;
  bool isClosing_ = false;
};
