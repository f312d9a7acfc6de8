#pragma once

#include "GameClass/Rules/Equipment.h"
#include "engine/graphics/NineSlice.h"
#include "engine/scene/Layer.h"
#include "engine/scenefile/SceneReader.h"
#include "engine/text/Label.h"

/// The card that tells what a piece of equipment gives, beside what the player has tapped. One is shown at a
/// time; it goes after three seconds, when it is touched, or with its button.
class EquipShowLayer : public eng::Layer,
                       public eng::SceneFileRoot<EquipShowLayer>,
                       public eng::NodeLoaderListener {
 public:
  /// Each value is followed by its difference to that of `compared`, which may be null, unless `noCompare`.
  static EquipShowLayer* createFromSceneFile(const Equipment& piece, bool sellPrice,
                                             const Equipment* compared, bool noCompare);

  /// Shows a piece beside the node, with its differences to what the lord wears in its place, and what can be
  /// done with it; without a title it has no button.
  static void showCompared(const Equipment& piece, bool sellPrice, const eng::Node* node,
                           const std::string& title = {}, eng::Callback<eng::Node*> handler = {},
                           bool onlyAtItsLevel = false);

  /// What the button does before the card closes.
  void setOperateTitleDelegate(const std::string& title, eng::Callback<eng::Node*> handler);
  void setOperateButtonVisible(bool visible) { m_btnOperate->setVisible(visible); }
  /// Shows that the lord's level is too low for the piece, if it is.
  void setLimitCondition(int lordLevel, bool keepButtonEnabled);
  void showOnScreen(const eng::Node* node);
  void dismissLayer() { removeFromParent(); }

  ENG_CREATE(EquipShowLayer)
  bool init() override;
  static const eng::SceneBinding<EquipShowLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  void fill(const Equipment& piece, bool sellPrice, const Equipment* compared, bool noCompare);
  void addDifference(const eng::Label* label, int difference);
  void pressOperate();

  int neededLevel_ = 0;
  eng::Callback<eng::Node*> operate_;
  eng::Ref<eng::Label> m_labName, m_labLevel, m_labAttack, m_labDefense, m_labInt, m_labSpeed, m_labArmyLimit,
      m_labPrice;
  eng::Ref<eng::NineSlice> m_back;
  eng::Ref<eng::Sprite> m_sprImage;
  eng::Ref<eng::ControlButton> m_btnOperate;
};
