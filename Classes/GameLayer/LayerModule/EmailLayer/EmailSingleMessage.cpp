#include "GameLayer/LayerModule/EmailLayer/EmailSingleMessage.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "LocalizedString.h"

using namespace eng;

bool EmailSingleMessage::init(const CMail& mail, Callback<int> open) {
  constexpr float kMiddle = 16;
  id_ = mail.id;
  hasGift_ = mail.HasGift();
  setContentSize(kSize);

  Menu* menu = Menu::create();
  addChild(menu);
  MenuItem* row = MenuItem::create();
  row->setContentSize(kSize);
  row->setAnchorPoint(0, 0);
  const auto press = [id = id_, open = std::move(open)] {
    playWAV("Sound/btn_click.wav");
    open(id);
  };
  row->onClick(call(this, press));
  menu->addChild(row);

  const std::string icon = mail.type == PlayerMail ? "playermail" : "systemmail";
  parts::sprite(this, icon + (mail.read ? "2.png" : ".png"), {17, kMiddle + 1});
  const bool red = mail.type == SystemMessages && hasGift_;
  const Color color = red ? Color{255, 0, 0} : mail.read ? colors::black : Color{0, 180, 0};
  parts::text(this, mail.title, {36, kMiddle}, 12, parts::kLeft)->setColor(color);
  parts::text(this, mail.extraText, {315, kMiddle}, 12, parts::kRight)->setColor(color);
  parts::sprite(this, "dividing_line.png", {193, 1})->setScaleX(0.93f);
  parts::button(menu, "btn_green", {352, kMiddle + 1}, call(this, &EmailSingleMessage::pressBTN),
                LocalizedString("删除", "按钮标题"));
  return true;
}

void EmailSingleMessage::pressBTN() {
  playWAV("Sound/btn_click.wav");
  auto* mails = playerData<PlayerMailData>();  // this row may be made anew before the answer
  const auto deleteMail = [mails, id = id_] { mails->DelMail(id); };
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      hasGift_ ? LocalizedString("该邮件中有未领取的附件,你确定要删除该邮件吗?")
               : LocalizedString("要删除该邮件吗?"),
      kAlertAsks, call(mails, deleteMail));
}
