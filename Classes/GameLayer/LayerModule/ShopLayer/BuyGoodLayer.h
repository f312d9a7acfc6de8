#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/ui/EditBox.h"

/// Asks how many of something the player buys, and buys them. It stays open.
class BuyGoodLayer : public WindowLayer,
                     public eng::SceneFileRoot<BuyGoodLayer>,
                     public eng::EditBoxDelegate {
 public:
  static void open(int goods);

  ENG_CREATE(BuyGoodLayer)
  static const eng::SceneBinding<BuyGoodLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;
  void editBoxTextChanged(eng::EditBox*, const std::string&) override { showTotal(); }

 private:
  void buy();
  void showTotal();

  int goods_ = 0;
  eng::Ref<eng::Label> m_buyGoodNameLabel;
  eng::Ref<eng::ControlButton> m_buyBtn;
  eng::Ref<eng::EditBox> quantity_;
};
