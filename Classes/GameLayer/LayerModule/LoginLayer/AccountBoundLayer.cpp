#include "GameLayer/LayerModule/LoginLayer/AccountBoundLayer.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/AccountBindModule/AccountBindData.h"
#include "GameClass/SubModule/AccountBindModule/AccountBind_Control.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "LocalizedString.h"
#include "RC4Encrypt.h"
#include "engine/base/NotificationCenter.h"
#include "engine/ui/Menu.h"

using namespace eng;

static AccountBind_Control* binding() {
  return controlModule<AccountBind_Control>();
}

static AccountBindType bindType() {
  const auto* data = playerData<AccountBindData>();
  return data ? data->GetBindType() : kBindingUnknown;
}

bool AccountBoundLayer::init() {
  if (!WindowLayer::init(LocalizedString("账号绑定"), {300, 200})) return false;
  content_ = Node::create();
  addChild(content_);
  for (const char* answer : {"GET_ACCOUNTBIND_BACK", "BIND_ACCOUNT_BACK", "DEL_ACCOUNT_BIND_BACK"})
    NotificationCenter::shared()->observe(answer, call(this, &AccountBoundLayer::getAccountBindRefresh));
  if (binding()) binding()->CTS_SendGetAccountBind();
  return true;
}

void AccountBoundLayer::getAccountBindRefresh() {
  content_->removeAllChildren();
  createAccountBindInfoLayer();
}

void AccountBoundLayer::createAccountBindInfoLayer() {
  const auto line = [this](const std::string& text, float y) {
    constexpr float kWidest = 270;  // a longer address gets smaller
    auto* label = parts::text(content_, text, {getContentSize().width / 2, y}, 14);
    label->setScale(std::min(label->getScale(), kWidest / label->getContentSize().width));
  };
  const bool bound = bindType() == kBound;
  const std::string account = bound                     ? playerData<AccountBindData>()->GetBindAccount()
                              : bindType() == kNotBound ? LocalizedString("未绑定")
                                                        : LocalizedString("未知");
  line(LocalizedFormat("玩家ID:%d", "账号绑定", {GeneralDataManage::sharedInstance()->GetPlayID()}), 125);
  line(LocalizedFormat("已绑邮箱:%s", "账号绑定", {account}), 95);

  auto* button = MenuItemButton::itemFromFrameAndTitle(
      "btn_small_null.png", nullptr, "btn_small_null_gray.png", LocalizedString(bound ? "解除绑定" : "绑定"),
      12, call(this, &AccountBoundLayer::boundOrDelboundBtnClick));
  button->setEnableScaleAction(true);
  button->setPosition(getContentSize().width / 2, 55);
  content_->addChild(Menu::create(std::vector<MenuItem*>{button}));
}

void AccountBoundLayer::createAccountInputLayer() {
  content_->removeAllChildren();
  form_ = AccountForm::create(kNewAccount);
  content_->addChild(form_);
  content_->addChild(Menu::create(
      std::vector<MenuItem*>{formButton("返回", 110, call(this, &AccountBoundLayer::getAccountBindRefresh)),
                             formButton("绑定", 190, call(this, &AccountBoundLayer::boundBtnClick))}));
}

void AccountBoundLayer::boundOrDelboundBtnClick() {
  if (bindType() != kBound) return createAccountInputLayer();
  CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString("确定解除账号绑定吗？"), kAlertAsks,
                                                   call(this, &AccountBoundLayer::delAccountBindSure));
}

void AccountBoundLayer::delAccountBindSure() {
  if (binding()) binding()->CTS_SendDeleteAccountBind();
}

void AccountBoundLayer::boundBtnClick() {
  playWAV("Sound/btn_click.wav");
  if (!binding() || !form_->check()) return;
  const std::string password = RC4Encrypt::Encrypt(form_->password().c_str()).value_or("");
  binding()->CTS_SendAccountBind(form_->address().c_str(), password.c_str());
}
