#include "GameLayer/LayerModule/LoginLayer/CreateRoleLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"
#include "GameClass/Rules/NameRules.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameFunction.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "LocalizedString.h"
#include "MarketAPI.h"
#include "engine/base/NotificationCenter.h"
#include "engine/base/Text.h"

using namespace eng;

static LabelTTFAutoResize* labelOf(const std::string& text, Size box, Align align = Align::Center) {
  auto* label = LabelTTFAutoResize::create(text, box, align, "HYb1gj", 12);
  label->setColor(colors::black);
  return label;
}

bool CreateRoleLayer::init() {
  if (!WindowLayer::init(LocalizedString("创建角色"), {350, 220})) return false;
  getMenu()->removeAllChildren();  // there is no way out

  const auto addFrame = [this](Vec2 place, float scale) {
    Sprite* frame = Sprite::createWithFrameName("image_bg.png");
    frame->setScale(scale);
    frame->setPosition(place);
    addChild(frame);
  };
  const auto addHeading = [this](const char* text, float y) {
    LabelTTFAutoResize* heading = labelOf(LocalizedString(text), {100, 20});
    heading->setPosition(70, y);
    addChild(heading);
  };
  addHeading("头像选择", 165);
  addFrame({70, 130}, 0.6f);
  addArrows(icon_, 0, {10, 112}, {95, 112});
  addHeading("天赋选择", 83);
  addFrame({70, 53}, 0.5f);
  addArrows(talent_, 2, {15, 35}, {90, 35});

  talentPanel_ = Node::create();
  talentPanel_->setPosition(140, 75);
  addChild(talentPanel_);

  nickname_ = EditBox::create(Size{80, 20}, NineSlice::createWithFrameName("shurukuang.png", {3, 3, 1, 1}));
  nickname_->setAnchorPoint(0, 0);
  nickname_->setPosition(190, 55);
  nickname_->setFontColor(colors::black);
  nickname_->setPlaceholder(LocalizedString("请输入昵称"));
  nickname_->setPlaceholderColor({100, 100, 100});
  nickname_->setInputMode(InputMode::Email);
  nickname_->setReturnKind(ReturnKind::Done);
  addChild(nickname_);

  auto* done = MenuItemButton::itemFromFrameAndTitle("btn_small_null.png", nullptr, "btn_small_null_gray.png",
                                                     LocalizedString("完成创建"), 12,
                                                     call(this, &CreateRoleLayer::createDonePressed));
  done->setEnableScaleAction(true);
  done->setScale(0.9f);
  done->setPosition(230, 36);
  getMenu()->addChild(done);

  showSelectIcon(0);
  showSelectTalent(0);
  NotificationCenter::shared()->observe("CREATE_ROLE_SUCCEED", call(this, &CreateRoleLayer::removeThisLayer));
  return true;
}

void CreateRoleLayer::addArrows(Choice& choice, int firstTag, Vec2 left, Vec2 right) {
  const auto arrow = [&](const char* frame, const char* pressed, Vec2 place, int by) {
    auto* button = MenuItemButton::itemFromFrame(frame, pressed, nullptr,
                                                 call(this, [this, &choice, by] { step(choice, by); }));
    button->setTag(by < 0 ? firstTag : firstTag + 1);
    button->setAnchorPoint(0, 0);
    button->setPosition(place);
    getMenu()->addChild(button);
    return button;
  };
  choice.left = arrow("btn_left.png", "btn_left_selected.png", left, -1);
  choice.right = arrow("btn_right.png", "btn_right_selected.png", right, 1);
  choice.left->setVisible(false);
}

void CreateRoleLayer::step(Choice& choice, int by) {
  choice.index += by;
  choice.left->setVisible(choice.index > 0);
  choice.right->setVisible(choice.index < choice.count - 1);
  (this->*choice.show)(choice.index);
}

void CreateRoleLayer::showPicture(Choice& choice, const std::string& frame, Vec2 place, float scale) {
  if (choice.picture) choice.picture->removeFromParent();
  choice.picture = Sprite::createWithFrameName(frame);
  choice.picture->setScale(scale);
  choice.picture->setPosition(place);
  addChild(choice.picture);
}

void CreateRoleLayer::showSelectIcon(int index) {
  showPicture(icon_, "EP" + std::to_string(index + 1) + ".png", {70, 130}, 1);
}

void CreateRoleLayer::showSelectTalent(int index) {
  constexpr const char* kPictures[] = {"old_tanlent_attack.png", "old_tanlent_defend.png",
                                       "old_tanlent_intelligence.png"};
  showPicture(talent_, kPictures[index], {69, 53}, 0.8f);

  const int talent = index + 1;
  LocalDataManage* texts = LocalDataManage::SharedIntance();
  const auto* growth = localData<LocalLordData>();
  const auto value = [&](int property) {
    return growth ? growth->GetSingleProperty({talent, 0}, property) : 0;
  };
  const auto add = [this](Node* node, Vec2 place) {
    node->setPosition(place);
    talentPanel_->addChild(node);
  };
  talentPanel_->removeAllChildren();
  NineSlice* panel = NineSlice::createWithFile("info_white_bg.png");
  panel->setPreferredSize({180, 95});
  panel->setAnchorPoint(0, 0);
  add(panel, {0, 0});
  add(labelOf(texts->GetPropertyName(talent, "TalentDesc"), {100, 20}), {90, 82});
  std::string attributes;
  formatText("攻击:%d  防御:%d  智力:%d",
             {value(Property::Attack), value(Property::Defence), value(Property::Intelligence)}, attributes);
  add(labelOf(attributes, {200, 20}), {90, 15});
  LabelTTFAutoResize* description =
      labelOf(texts->GetPropertyDescribe(talent, "TalentDesc"), {160, 0}, Align::Left);
  description->setAnchorPoint(0, 1);
  add(description, {13, 72});
}

/// Wide characters count 3, all others 1.8.
static int weightOf(const std::string& name) {
  double weight = 0;
  for (const char32_t character : decodeUtf8(name)) weight += character < 0x800 ? 1.8 : 3;
  return int(weight);
}

/// Null for a name that the game takes.
static const char* faultOf(const std::string& name) {
  const int weight = weightOf(name);
  if (weight == 0) return "输入名称不能为空";
  if (weight <= 3) return "输入名称至少为四个字符";
  if (weight >= 16) return "输入名称过长,请重新输入";
  return NameRules::isReadable(name) ? nullptr : "输入名字包含非法字符";
}

void CreateRoleLayer::createDonePressed() {
  playWAV("Sound/btn_click.wav");
  std::string name = nickname_->getText();
  removeInvalidChar(name);
  if (const char* fault = faultOf(name)) {
    AlertTell(LocalizedString(fault, "创建角色"));
    nickname_->setText("");
    return;
  }
  if (auto* players = netModule<PlayerInfoModule>())
    players->CTS_CreatePlayer(name, talent_.index + 1, icon_.index + 1);
}

void CreateRoleLayer::removeThisLayer() {
  const int player = GeneralDataManage::sharedInstance()->GetPlayID();
  MarketAPI::GetSharedInstance()->setRoleId(
      std::to_string(player), playerData<LordDataManage>()->GetModuleStringProperty(Property::Name));
  CGeneralLayerManage::SharedIntance()->GotoScene(kSceneMainCity);
  removeFromParent();
}
