#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/EquipInfo.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/UIHelper.h"

using namespace eng;

static constexpr Color kBetter{0, 200, 0}, kWorse{255, 0, 0};

EquipShowLayer* EquipShowLayer::createFromSceneFile(const Equipment& piece, bool sellPrice,
                                                    const Equipment* compared, bool noCompare) {
  auto* card = readScene<EquipShowLayer>("EquipShowLayer");
  card->fill(piece, sellPrice, compared, noCompare);
  return card;
}

void EquipShowLayer::showCompared(const Equipment& piece, bool sellPrice, const Node* node,
                                  const std::string& title, Callback<Node*> handler, bool onlyAtItsLevel) {
  int quality, slot;
  SplitEquitmentID(piece.id, quality, slot);
  EquipShowLayer* card = createFromSceneFile(piece, sellPrice, getLordEquip(slot), false);
  card->setOperateTitleDelegate(title, std::move(handler));
  card->setOperateButtonVisible(!title.empty());
  const int level = lordValue(Property::LordLevel);
  card->setLimitCondition(level, !onlyAtItsLevel);
  card->showOnScreen(node);
}

const SceneBinding<EquipShowLayer>& EquipShowLayer::sceneBinding() {
  static const SceneBinding<EquipShowLayer> binding = {
      member("m_labName", &EquipShowLayer::m_labName),
      member("m_labLevel", &EquipShowLayer::m_labLevel),
      member("m_labAttack", &EquipShowLayer::m_labAttack),
      member("m_labDefense", &EquipShowLayer::m_labDefense),
      member("m_labInt", &EquipShowLayer::m_labInt),
      member("m_labSpeed", &EquipShowLayer::m_labSpeed),
      member("m_labArmyLimit", &EquipShowLayer::m_labArmyLimit),
      member("m_labPrice", &EquipShowLayer::m_labPrice),
      member("m_back", &EquipShowLayer::m_back),
      member("m_sprImage", &EquipShowLayer::m_sprImage),
      member("m_btnOperate", &EquipShowLayer::m_btnOperate),
  };
  return binding;
}

bool EquipShowLayer::init() {
  if (!Layer::init()) return false;
  takeTouches();
  scheduleOnce(call(this, &EquipShowLayer::dismissLayer), 3);
  return true;
}

void EquipShowLayer::onNodeLoaded(Node*, SceneReader*) {
  UseBMFontForControlButton(m_btnOperate, "font_chn_20.fnt");
  m_btnOperate->setBackgroundForState(NineSlice::createWithFrameName("btn_green_gray.png"),
                                      ControlState::Disabled);
  m_btnOperate->onClick(call(this, &EquipShowLayer::pressOperate));
}

void EquipShowLayer::fill(const Equipment& piece, bool sellPrice, const Equipment* compared, bool noCompare) {
  const auto* table = localData<LocalEquipData>();
  m_labName->setString(GetGoodsName(piece.id));
  m_labName->setColor(GetEquipNameColor(piece.id));
  neededLevel_ = int(table->GetSingleValue(piece.id, Property::Requirement));
  m_labLevel->setString(LocalizedFormat("等级:%d", "", {neededLevel_}));

  Vec2 place = m_labLevel->getPosition();
  const auto addLine = [&](Node* line) {
    constexpr float kLineHeight = 15;
    place.y -= kLineHeight;
    line->setPosition(place);
  };
  Label* const labels[] = {m_labAttack, m_labDefense, m_labInt, m_labSpeed, m_labArmyLimit};
  for (size_t i = 0; i < std::size(labels); ++i) {
    const auto& [property, text] = kAttributeTexts[i];
    Label* label = labels[i];
    const int value = piece.GetEquipProperty(property, true);
    label->setVisible(value != 0);
    if (value == 0) continue;
    label->setString(LocalizedFormat(text, "", {value}));
    addLine(label);
    if (!noCompare) addDifference(label, value - (compared ? compared->GetEquipProperty(property, true) : 0));
  }
  int armyType;
  if (const int soldier = GetArmyTypeAdditionByWeapon(piece.id, armyType)) {
    Label* bonus = Label::create(LocalizedFormat("额外提升:%s属性10%%", "", {GetGoodsName(soldier)}), 8);
    bonus->setColor(kBetter);
    bonus->setAnchorPoint(0, 0.5f);
    addChild(bonus);
    place.y -= 2;
    addLine(bonus);
  }
  const int price = sellPrice ? piece.SalePrice() : int(table->GetSingleValue(piece.id, Property::Gold));
  m_labPrice->setString(LocalizedFormat("售价:%d 金币", "", {price}));
  addLine(m_labPrice);
  m_sprImage->setDisplayFrame(GetSpriteById(piece.id)->getDisplayFrame());

  // The card is as wide as its name and ends below its button.
  constexpr float kButtonHeight = 26;
  const Size size = getContentSize();
  const float nameEnd = m_labName->getPositionX() + m_labName->getContentSize().width;
  const int wider = std::max(int(nameEnd - size.width + 12), 0);
  m_btnOperate->setPosition(m_btnOperate->getPosition() + Vec2{float(wider / 2), place.y - 50});
  const int lower = int(m_btnOperate->getPositionY() - kButtonHeight);
  m_back->setPreferredSize({size.width + float(wider), size.height - float(lower)});
  for (Node* child : getChildren())
    if (child != m_back) child->setPositionY(child->getPositionY() - float(lower));
}

void EquipShowLayer::addDifference(const Label* label, int difference) {
  Label* text = Label::create((difference < 0 ? "" : "+") + std::to_string(difference), 10);
  text->setColor(difference < 0 ? kWorse : kBetter);
  text->setAnchorPoint(0, 0.5f);
  text->setPosition(label->getPosition() + Vec2{label->getContentSize().width + 3, 0});
  addChild(text, 2);
}

void EquipShowLayer::setOperateTitleDelegate(const std::string& title, Callback<Node*> handler) {
  SetControlButtonTitle(m_btnOperate, title);
  operate_ = std::move(handler);
}

void EquipShowLayer::setLimitCondition(int lordLevel, bool keepButtonEnabled) {
  if (lordLevel >= neededLevel_) return;
  m_labLevel->setColor(kWorse);
  if (!keepButtonEnabled) m_btnOperate->setEnabled(false);
}

void EquipShowLayer::showOnScreen(const Node* node) {
  ShowBeside(this, node, kEquipmentPopUp);
}

void EquipShowLayer::pressOperate() {
  playWAV("Sound/btn_click.wav");
  operate_(this);
  dismissLayer();
}

bool EquipShowLayer::onTouchBegan(Touch* touch, TouchEvent*) {
  if (!m_back->isTouchableAt(touch->getLocation())) return false;
  dismissLayer();
  return true;
}
