#include "GameLayer/LayerModule/LoginLayer/AccountForm.h"

#include <algorithm>

#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "JavaBridge.h"
#include "LocalizedString.h"

using namespace eng;

const std::vector<AccountForm::Line> kNewAccount = {
    {"邮箱:", "请输入Email帐号"}, {"密码:", "请输入密码"}, {"确认:", "请输入密码确认"}};

bool AccountForm::init(const std::vector<Line>& lines) {
  float y = 118;
  for (const Line& line : lines) {
    auto* label =
        LabelTTFAutoResize::create(LocalizedString(line.label), Size{62, 17}, Align::Left, "HYb1gj", 14);
    label->setColor(colors::black);
    label->setAnchorPoint(0, 0);
    label->setPosition(67, y + 1);
    addChild(label);

    EditBox* box =
        EditBox::create(Size{120, 20}, NineSlice::createWithFrameName("shurukuang.png", {3, 3, 1, 1}));
    box->setAnchorPoint(0, 0);
    box->setPosition(108, y);
    box->setName(line.label);
    box->setFontColor(colors::black);
    box->setPlaceholder(LocalizedString(line.placeholder));
    box->setPlaceholderColor({100, 100, 100});
    box->setReturnKind(ReturnKind::Done);
    boxes_.empty() ? box->setInputMode(InputMode::Email) : box->setPassword(true);
    addChild(box);
    boxes_.push_back(box);
    y -= 26;
  }
  return true;
}

void AccountForm::fill(const std::string& address, const std::string& password) {
  boxes_[0]->setText(address);
  boxes_[1]->setText(password);
  for (EditBox* box : boxes_) box->setPlaceholder("");
}

bool AccountForm::check() const {
  const bool empty =
      std::any_of(boxes_.begin() + 1, boxes_.end(), [](auto& it) { return it->getText().empty(); });
  const char* fault = empty                                    ? "密码不能为空"
                      : boxes_.back()->getText() != password() ? "请检查密码是否一致"
                      : !checkMail(address().c_str())          ? "邮箱格式有误"
                                                               : nullptr;
  if (fault) AlertTell(LocalizedString(fault, "账号"));
  return !fault;
}

MenuItemButton* formButton(const char* title, float x, MenuHandler handler) {
  auto* button = MenuItemButton::itemFromFrameAndTitle(
      "btn_green.png", nullptr, "btn_green_gray.png", LocalizedString(title, "账号"), 12, std::move(handler));
  button->setEnableScaleAction(true);
  button->setPosition(x, 47);
  return button;
}
