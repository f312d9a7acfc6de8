#pragma once

#include "GameClass/SubModule/StorageModule/EquipInfo.h"
#include "GameLayer/GeneralLayer/CellGrid.h"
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
  void refresh();
  void chooseSlot(eng::MenuItemImage* button);
  void tapSlot(eng::Node* button);
  void tapPiece(int index, eng::Node* cell);

  eng::Ref<eng::MenuItemImage> m_btnHead, m_btnShoulder, m_btnBody, m_btnWeapon, m_btnLeg, m_btnRing,
      m_btnHand;
  eng::Ref<CellGrid> grid_;
  std::vector<eng::Weak<EquipInfo>> pieces_;  // in the grid
  eng::Ref<eng::MenuItemImage> chosenSlot_;
};
