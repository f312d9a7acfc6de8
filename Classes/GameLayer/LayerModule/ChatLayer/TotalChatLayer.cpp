#include "GameLayer/LayerModule/ChatLayer/TotalChatLayer.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/ChatModule/PlayerChatControl.h"
#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr float kChatRow = ChatLine::kRowHeight;

static ChatInput& input() {
  return playerData<PlayerChatDataManager>()->input();
}

bool TotalChatLayer::init() {
  if (!Layer::init()) return false;
  takeTouches();
  input().isOpen ? showWindow() : changeToSmallStatus();
  NotificationCenter::shared()->observe("CHANGE_TO_PRIVATE_CHAT",
                                        call(this, &TotalChatLayer::changeToPrivate));
  return true;
}

bool TotalChatLayer::onTouchBegan(Touch* touch, TouchEvent*) {
  return isTouchableAt(touch->getLocation());
}

void TotalChatLayer::build(const char* frame, const Rect& centre, Rect system, Rect lines) {
  removeAllChildren();
  tabs_.clear();
  input_ = nullptr;
  partnerName_ = nullptr;

  NineSlice* back = NineSlice::createWithFile(frame, centre);
  back->setPreferredSize(getContentSize());
  back->setAnchorPoint(0, 0);
  addChild(back);

  ChatLayer* systemLines = ChatLayer::create(ChatSystem, system.size());
  systemLines->setPosition(system.origin());
  lines_ = ChatLayer::create(input().type, lines.size());
  lines_->setPosition(lines.origin());
  for (ChatLayer* list : {systemLines, lines_.get()}) addChild(list, 2);
  menu_ = Menu::create();
  addChild(menu_, 2);
}

void TotalChatLayer::changeToSmallStatus() {
  input() = {.type = input().type};
  constexpr Size kSize{147, 100};
  setContentSize(kSize);
  setPosition(-5, 0);
  const float width = kSize.width - 19;
  build("chat_frame.png", {13, 15, 25, 23}, {10, 52, width, 3 * kChatRow}, {10, 7, width, 3 * kChatRow});
  parts::sprite(this, "loading_light.png", {kSize.width / 2, 46})->setScaleX(0.4f);
  parts::button(menu_, "btn_dialog", {kSize.width - 10, kSize.height - 10},
                call(this, &TotalChatLayer::changeToLargeStatus));
}

void TotalChatLayer::changeToLargeStatus() {
  input() = {.isOpen = true};
  showWindow();
}

void TotalChatLayer::showWindow() {
  const Size window = Director::shared()->getWinSize(), size{window.width - 30, 280};
  setContentSize(size);
  setPosition((window.width - size.width) / 2, (window.height - size.height) / 2 - 10);
  const float width = size.width - 22;
  build("chat_large_frame.png", {18, 35, 30, 29}, {16, 184, width, 5 * kChatRow},
        {16, 60, width, 11 * kChatRow});
  parts::sprite(this, "loading_light.png", {size.width / 2, 182})->setScale(1.36f, 0.5f);
  for (const float y : {size.height - 38, 43.f}) {
    parts::sprite(this, "item_leaf.png", {10, y});
    parts::sprite(this, "item_leaf.png", {size.width - 12, y})->setScaleX(-1);
  }
  const auto close = [this] {
    playWAV("Sound/btn_click.wav");
    changeToSmallStatus();
  };
  parts::button(menu_, "chat_close", {size.width - 20, size.height - 20}, call(this, close));

  input_ = EditBox::create(Size{80, 27}, NineSlice::createWithFrameName("chat_input.png", {10, 10, 1, 1}));
  input_->setAnchorPoint(0, 0);
  input_->setFontColor(colors::black);
  input_->setText(input().text);
  input_->setDelegate(this);
  addChild(input_, 2);
  addTabs();
  chooseChannel(input().type);
}

void TotalChatLayer::addTabs() {
  constexpr std::pair<const char*, int> kTabs[] = {
      {"全部", ChatAll}, {"世界", ChatWorld}, {"私聊", ChatPrivate}, {"联盟", ChatAlliance}};
  const auto press = [this](Node* tab) {
    playWAV("Sound/btn_click.wav");
    input().partner = {};
    chooseChannel(tab->getTag());
  };
  for (const auto& [title, type] : kTabs) {
    auto* tab =
        MenuItemButton::itemFromFrameAndTitle("chat_chanel.png", "chat_chanel.png", "chat_chanel_select.png",
                                              LocalizedString(title, title), 13, call(this, press));
    tab->setPosition(32 + 48 * float(tabs_.size()), 30);
    tab->setTag(type);
    tab->enableTitleShadow(2, 2);
    menu_->addChild(tab);
    tabs_.push_back(tab);
  }
  const auto send = [this] {
    playWAV("Sound/btn_click.wav");
    editBoxReturn(input_);
  };
  auto* button = MenuItemButton::itemFromFrame("chat_send.png", "chat_send_select.png", "chat_send.png",
                                               call(this, send));
  button->setPosition(getContentSize().width - 29, 28);
  menu_->addChild(button);
}

void TotalChatLayer::chooseChannel(int type) {
  input().type = type;
  for (MenuItemButton* tab : tabs_) tab->setEnabled(tab->getTag() != type);
  lines_->setChatType(type);
  showPartner();
  if (type == ChatAlliance) AllianceInfoDataManage::GetIntance()->HaveAlliance();  // known when he has typed
}

/// His name stands before the input.
void TotalChatLayer::showPartner() {
  if (partnerName_) partnerName_->removeFromParent();
  partnerName_ = nullptr;
  float x = 204;
  if (const ChatPartner& partner = input().partner; partner.player != 0) {
    partnerName_ = parts::text(this, partner.name, {x, 28}, 12, parts::kLeft);
    partnerName_->setColor({87, 207, 255});
    x += partnerName_->getBoundingBox().width + 3;
  }
  input_->setPosition(x, 15);
  input_->setContentSize({getContentSize().width - x - 52, 27});
}

void TotalChatLayer::changeToPrivate(Object* object) {
  if (!input_) return tell("请展开聊天窗口进行私聊");
  input().partner = dynamic_cast<TDataType<ChatPartner>*>(object)->GetValue();
  chooseChannel(ChatPrivate);
}

void TotalChatLayer::editBoxTextChanged(EditBox* box, const std::string& text) {
  input().text = cutUtf8(text, ChatRules::kLongestLine);
  if (input().text != text) box->setText(input().text);
}

void TotalChatLayer::editBoxReturn(EditBox* box) {
  const std::string text = box->getText();
  if (text.empty() || !say(text)) return;
  box->setText("");
  input().text.clear();
}

bool TotalChatLayer::say(const std::string& text) {
  auto* chat = controlModule<PlayerChatControl>();
  switch (input().type) {
    case ChatAlliance: {
      unsigned alliance = 0;
      if (AllianceInfoDataManage::GetIntance()->GetAID(alliance) != 0) return false;
      if (alliance != 0) return chat->SendUnionChat_content(alliance, text);
      lines_->showNotice(LocalizedString("您还没有加入联盟", "聊天提示没有联盟"));
      return true;
    }
    case ChatPrivate:
      if (input().partner.player != 0)
        return chat->SendChat_content_receiver(ChatPrivate, text, input().partner);
      lines_->showNotice(LocalizedString("请选择玩家进行私聊", "私聊提示"));
      return true;
    default:
      return chat->SendChat_content_receiver(ChatWorld, text);
  }
}
