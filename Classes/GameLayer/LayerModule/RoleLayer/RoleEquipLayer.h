#pragma once

#include "GameLayer/GeneralLayer/GeneralEquipLayer.h"
#include "engine/scenefile/SceneReader.h"

/// The lord's page with what he wears, beside the equipment that lies in the bag.
class RoleEquipLayer : public eng::Layer,
                       public eng::SceneFileRoot<RoleEquipLayer>,
                       public eng::NodeLoaderListener {
 public:
  static RoleEquipLayer* createFromSceneFile();

  ENG_CREATE(RoleEquipLayer)
  static const eng::SceneBinding<RoleEquipLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;

 private:
  static constexpr int kSlots = 7;
  static int slotOf(const eng::Node* button) { return button->getTag() - 10; }
  eng::MenuItemImage* slotButton(int slot) const;
  void showWorn(const std::map<int, int>& worn);  // ids by slot
  void chooseSlot(eng::MenuItemImage* button);
  void tapSlot(eng::Node* button);
  void tapPiece(EquipInfo* piece, eng::Node* cell);

  eng::Ref<eng::MenuItemImage> m_btnHead, m_btnShoulder, m_btnBody, m_btnWeapon, m_btnLeg, m_btnRing,
      m_btnHand;
  eng::Ref<eng::MenuItemImage> chosenSlot_;
};
