#include "GameLayer/LayerModule/RoleLayer/RoleEquipLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/LordModule/LordDataNetModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "LocalizedString.h"
#include "engine/ui/Menu.h"

using namespace eng;

static constexpr int kPictureTag = 50;
static constexpr int kFirstShown = 3;  // the slot that is chosen at first

RoleEquipLayer* RoleEquipLayer::createFromSceneFile() {
  return readScene<RoleEquipLayer>("RoleEquipLayer");
}

const SceneBinding<RoleEquipLayer>& RoleEquipLayer::sceneBinding() {
  static const SceneBinding<RoleEquipLayer> binding = {
      member("m_btnHead", &RoleEquipLayer::m_btnHead),
      member("m_btnShoulder", &RoleEquipLayer::m_btnShoulder),
      member("m_btnBody", &RoleEquipLayer::m_btnBody),
      member("m_btnWeapon", &RoleEquipLayer::m_btnWeapon),
      member("m_btnLeg", &RoleEquipLayer::m_btnLeg),
      member("m_btnRing", &RoleEquipLayer::m_btnRing),
      member("m_btnHand", &RoleEquipLayer::m_btnHand),
      handler("positionButtonCallBack", &RoleEquipLayer::tapSlot),
  };
  return binding;
}

void RoleEquipLayer::onNodeLoaded(Node*, SceneReader*) {
  auto* pieces = GeneralEquipLayer::create();
  pieces->setPosition(196, 16);
  pieces->onPick(call(this, &RoleEquipLayer::tapPiece));
  addChild(pieces);
  const auto readWorn = [] {
    std::map<int, int> worn;
    for (const auto& [slot, piece] : playerData<StorageDataManage>()->GetLordEquipList())
      worn[slot] = piece->id;
    return worn;
  };
  follow(this, readWorn, &RoleEquipLayer::showWorn);
  chooseSlot(slotButton(kFirstShown));
  // Its pop-up opens with the page, once that stands in its window.
  if (!pieces->getCells().empty()) scheduleOnce(call(this, [this] { tapSlot(slotButton(kFirstShown)); }), 0);
}

MenuItemImage* RoleEquipLayer::slotButton(int slot) const {
  for (MenuItemImage* button : {m_btnHead.get(), m_btnShoulder.get(), m_btnBody.get(), m_btnWeapon.get(),
                                m_btnLeg.get(), m_btnRing.get(), m_btnHand.get()})
    if (slotOf(button) == slot) return button;
  return nullptr;
}

void RoleEquipLayer::showWorn(const std::map<int, int>& worn) {
  for (int slot = 1; slot <= kSlots; ++slot) {
    MenuItemImage* button = slotButton(slot);
    const auto piece = worn.find(slot);
    const int id = piece == worn.end() ? 0 : piece->second;
    button->setNormalImage(Sprite::createWithFrameName(GetCellFrame(id, false)));
    button->setSelectedImage(Sprite::createWithFrameName(GetCellFrame(id, true)));
    button->removeChildByTag(kPictureTag);
    if (id == 0) continue;
    Sprite* picture = GetSpriteById(id);
    picture->setPosition(button->getContentSize().width / 2, button->getContentSize().height / 2);
    button->addChild(picture, 1, kPictureTag);
  }
}

void RoleEquipLayer::chooseSlot(MenuItemImage* button) {
  if (chosenSlot_) chosenSlot_->unselected();
  chosenSlot_ = button;
  if (chosenSlot_) chosenSlot_->selected();
}

void RoleEquipLayer::tapSlot(Node* button) {
  clearTips();
  const int slot = slotOf(button);
  chooseSlot(slotButton(slot));
  const EquipInfo* worn = getLordEquip(slot);
  if (!worn) return;
  auto* card = EquipShowLayer::createFromSceneFile(*worn, true, nullptr, true);
  card->setOperateTitleDelegate(LocalizedString("卸下", "卸下"), call(this, [slot] {
                                  netModule<LordDataNetModule>()->CTS_RemoveEquip(slot);
                                }));
  card->showOnScreen(button);
}

void RoleEquipLayer::tapPiece(EquipInfo* piece, Node* cell) {
  clearTips();
  if (!piece) return;
  int quality, slot;
  SplitEquitmentID(piece->id, quality, slot);
  chooseSlot(slotButton(slot));
  const auto wear = [slot, piece = Weak<EquipInfo>(piece)] {
    if (piece) netModule<LordDataNetModule>()->CTS_AddEquip(slot, *piece);
  };
  EquipShowLayer::showCompared(*piece, true, cell, LocalizedString("装备", "装备"), call(this, wear), true);
}
