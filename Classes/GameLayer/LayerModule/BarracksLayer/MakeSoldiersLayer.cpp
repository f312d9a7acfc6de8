/*
 * Lets the player choose one of six soldier classes and a number, and sends the order to train
 * them. The state is chosen_ and the picker's value, which choose, countChanged and trained change
 * before they have the display brought up to date. refresh does that work: from the player's data
 * it derives price, limits, texts and which controls are enabled, and it cuts the number down to
 * what can be trained. The answer to an order arrives as a notification that leads to trained.
 */
#include "GameLayer/LayerModule/BarracksLayer/MakeSoldiersLayer.h"

#include <algorithm>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FlyUpMessageLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/DetailsLayer/MakeSoldiersDetailsLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "LocalizedString.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

bool MakeSoldiersLayer::init(int serial) {
  if (!WindowLayer::init(LocalizedString("造兵"))) return false;
  serial_ = serial;
  parts::panel(this, {215, 190}, {405, 142});
  recruits_ = parts::text(this, "", {18, 270}, 12, parts::kLeft);
  growth_ = parts::text(this, "", {176, 270}, 12, parts::kLeft);
  troops_ = parts::text(this, "", {305, 270}, 12, parts::kLeft);
  addClasses();
  addChoice();
  // The cards, labels and picker must all exist by now, because choosing a class touches them.
  choose(0);
  // The work is split by what it depends on: the six levels redraw the cards, the second follow
  // renews texts and limits without touching colours, and the third watches magicka and troop room
  // for a full refresh.
  follow(
      this, [this] { return std::array{level(0), level(1), level(2), level(3), level(4), level(5)}; },
      &MakeSoldiersLayer::showLevels);
  follow(this, [this] { refresh(false); });
  follow(
      this, [this] { return std::pair(cityValue(Property::Magicka), room()); },
      &MakeSoldiersLayer::refreshAll);
  NotificationCenter::shared()->observe("MAKE_SOLDER_PROMOTE_ARMS_BACK",
                                        call(this, &MakeSoldiersLayer::trained));
  scheduleOnce(
      call(this, [this] { GuideRegister::sharedInstance()->offer(GuideStep::ChooseSoldier, classes_[0]); }),
      0.5f);
  return true;
}

int MakeSoldiersLayer::level(int index) const {
  return playerData<MilitaryAffairsManager>()->GetCurArmClassLevel(Property::FirstSoldier + index);
}

// How many more soldiers the troop cap allows. init watches this number and refresh limits the
// count by it, so both go by the same rule.
int MakeSoldiersLayer::room() const {
  return ArmyRules::trainingRoom(playerData<MilitaryAffairsManager>()->getArmyList(),
                                 lordValue(Property::TroopCap));
}

// Builds a strip of six cards, 97 apart with centres from x = 48 to 533, inside a view 389 wide
// that scrolls sideways. It runs before addChoice makes the picker; that works because the
// handlers use picker_ when pressed and not here.
void MakeSoldiersLayer::addClasses() {
  constexpr float kPitch = 97;
  Node* strip = Node::create();
  strip->setContentSize({605, 130});
  Menu *buttons = Menu::create(), *infos = Menu::create();
  strip->addChild(buttons);
  for (int i = 0; i < 6; ++i) {
    const float x = kPitch * float(i) + 48;
    const int soldier = Property::FirstSoldier + i;
    const auto press = [this, i] {
      playWAV("Sound/btn_click.wav");
      choose(i);
      // A class at level 0 can still be chosen, so that its price can be seen. The player is told
      // to research it, and refresh keeps its training button disabled.
      if (level(i) == 0)
        FlyUpMessageLayer::GetsharedInstance()->setMessage(
            LocalizedString("请先到魔法学院研究", "BarracksView军营提示框"));
      GuideRegister::sharedInstance()->offer(GuideStep::AddSoldiers, picker_->getPlusButton());
    };
    classes_[i] =
        MenuItemButton::itemFromFrame("image_bg.png", "image_selected_bg.png", nullptr, call(this, press));
    classes_[i]->setPosition(x, 65);
    buttons->addChild(classes_[i]);
    parts::sprite(strip, GetSoldierFrame(soldier), {x, 65});
    counts_[i] = parts::text(strip, "", {x, 10}, 10);
    // Stays empty here. showLevels fills it and can empty it again without touching the card's
    // other parts.
    levels_[i] = Node::create();
    levels_[i]->setPosition(x, 0);
    strip->addChild(levels_[i]);
    const auto tell = [soldier] {
      playWAV("Sound/btn_click.wav");
      MakeSoldiersDetailsLayer::createWithSoldier(soldier, false)->open();
    };
    parts::button(infos, "Information", {x + 25, 95}, call(this, tell));
  }
  // The information buttons lie on the cards, so their menu goes above the pictures and the card
  // buttons.
  strip->addChild(infos, 1);
  auto* view = ScrollView::create(Size{389, 130}, strip);
  view->setDirection(ScrollDirection::Horizontal);
  view->setPosition(22, 125);
  addChild(view);
}

/// The class's level and what a soldier costs, or a lock.
void MakeSoldiersLayer::showLevels() {
  for (int i = 0; i < 6; ++i) {
    Node* card = levels_[i];
    // The card is filled anew on each call, so the old level or lock has to go first.
    card->removeAllChildren();
    // Level 0 means that the class isn't researched yet, and such a card shows the lock in place
    // of level and price.
    if (const int level = this->level(i)) {
      parts::sprite(card, "level_bg.png", {-29, 97});
      parts::title(card, std::to_string(level), "font_chn_20.fnt", {-29, 97});
      const int magicka = ArmyRules::trainingPrice(Property::FirstSoldier + i, level).magicka;
      parts::title(card, std::to_string(magicka), "font_chn_20.fnt", {25, 33}, parts::kRight);
      parts::sprite(card, "item_magicka.png", {33, 33}, 0.6f);
    } else {
      parts::sprite(card, "lock.png", {-29, 97});
    }
  }
}

void MakeSoldiersLayer::addChoice() {
  const auto addShopButton = [this](float y, std::vector<int> goods) {
    // The handler keeps its own copy of the goods, as it outlives the parameter.
    const auto open = [goods] {
      playWAV("Sound/btn_click.wav");
      OpenQuickShop(goods);
    };
    // The x of 0 is a placeholder: refresh moves the button to the right of its text, whose width
    // changes with the numbers.
    return parts::button(getMenu(), "btn_add", {0, y}, call(this, open));
  };
  buyRecruits_ = addShopButton(270, Item::kRecruits);
  buyMagicka_ = addShopButton(90, Item::kMagicka);
  parts::sprite(this, "item_magicka.png", {50, 90});
  cost_ = parts::title(this, "", "font_brown_20.fnt", {70, 90}, parts::kLeft);
  parts::sprite(this, "item_carrying.png", {172, 90});
  perSoldier_ = parts::title(this, "", "font_brown_20.fnt", {190, 90}, parts::kLeft);
  parts::title(this, LocalizedString("当前可训练兵数:"), "font_brown_20.fnt", {218, 90}, parts::kLeft);
  count_ = parts::title(this, "", "font_brown_20.fnt", {330, 90}, parts::kLeft);
  picker_ = CountPicker::create(200, 1, call(this, &MakeSoldiersLayer::countChanged));
  picker_->setPosition(150, 46);
  addChild(picker_);
  train_ = parts::button(getMenu(), "btn_null", {356, 46}, call(this, &MakeSoldiersLayer::train),
                         LocalizedString("训练"));
}

void MakeSoldiersLayer::choose(int index) {
  chosen_ = index;
  for (int i = 0; i < 6; ++i) i == index ? classes_[i]->selected() : classes_[i]->unselected();
  // Another class starts again from 0. This precedes the refresh, which would otherwise limit and
  // colour the old class's number.
  picker_->setValue(0);
  refreshAll();
}

void MakeSoldiersLayer::refresh(bool recolour) {
  // A class at level 0 is priced as if at level 1, so its cost can be shown before it is
  // researched.
  const ArmyRules::Price price =
      ArmyRules::trainingPrice(Property::FirstSoldier + chosen_, std::max(level(chosen_), 1));
  perSoldier_->setString(std::to_string(price.recruits));
  const auto* army = playerData<MilitaryAffairsManager>();
  const int cap = lordValue(Property::TroopCap);
  const int room = this->room();
  const int recruits = cityValue(Property::Recruits), magicka = cityValue(Property::Magicka);
  int bonus;
  playerData<VIPManager>()->GetVipBonusData(VIP_Recruits, bonus);
  const auto text = [](const char* caption, int number, const std::string& of) {
    return LocalizedString(caption) + std::to_string(number) + "/" + of;
  };
  recruits_->setString(text("新兵数量:", recruits, std::to_string(cityValue(Property::RecruitCap))));
  growth_->setString(
      text("新兵增长速度:", int(int64_t(cityValue(Property::RecruitsPerHour)) * (100 + bonus) / 100),
           LocalizedString("小时", "军营小时")));
  troops_->setString(text("兵力:", army->GetArmsCountByType(ArmsAtHome), std::to_string(cap)));
  for (int i = 0; i < 6; ++i) {
    const int soldier = Property::FirstSoldier + i;
    counts_[i]->setString(GetGoodsName(soldier) + ":" +
                          std::to_string(army->GetArmsCountByClass(soldier, ArmsAtHome)));
  }

  // The count goes down to what magicka and troop cap allow.
  picker_->setMaximum(recruits / price.recruits);
  // Recruits set the picker's maximum, while magicka and troop room cut the value itself. With 40
  // wanted, magicka 305 at 10 a soldier allows 30 and room allows 35, so 30 remain. A soldier that
  // costs no magicka gets wanted + 1, which is never the smallest of the three.
  const int wanted = picker_->getValue();
  const int affordable = price.magicka > 0 ? magicka / price.magicka : wanted + 1;
  picker_->setValue(std::min({wanted, affordable, room}));
  const int count = picker_->getValue();
  cost_->setString(std::to_string(count * price.magicka));
  // Colours are judged by the number before the cut. A second pass sees just the reduced number:
  // with magicka 305, the 40 cut to 30 would turn from red to white. Calls that merely renew the
  // numbers therefore pass false and leave the warning standing.
  if (recolour) {
    // Spending exactly everything counts as red as well: 30 soldiers at 10 with magicka 300 are
    // red, but with 305 they are white, as 5 are left over.
    const bool allSpent = wanted == affordable && wanted * price.magicka == magicka;
    cost_->setColor(wanted > 0 && (wanted > affordable || allSpent) ? colors::red : colors::white);
    troops_->setColor(room == 0 || wanted > room ? colors::red : colors::black);
  }
  count_->setString(std::to_string(count) + "/" + std::to_string(picker_->getMaximum()));
  // Moved after the texts are set, since their new widths decide where the buttons stand.
  buyRecruits_->setPositionX(recruits_->getBoundingBox().maxX() + 15);
  buyMagicka_->setPositionX(cost_->getBoundingBox().maxX() + 18);
  const bool researched = level(chosen_) > 0;
  picker_->setEnabled(researched);
  // The number doesn't matter here: at 0 the button still works, and train then asks the player to
  // set one.
  train_->setEnabled(researched && recruits > 0 && room > 0);
}

void MakeSoldiersLayer::countChanged(bool tooMany) {
  // The picker's maximum comes from the recruits, so the hint for going past it is about getting
  // more of them.
  if (tooMany)
    FlyUpMessageLayer::GetsharedInstance()->setMessage(LocalizedString("请使用征兵令来增加新兵", "增兵提示"));
  refreshAll();
  GuideRegister::sharedInstance()->offer(GuideStep::Train, train_);
}

void MakeSoldiersLayer::train() {
  playWAV("Sound/btn_click.wav");
  const int count = picker_->getValue();
  if (count == 0) {
    AlertTell(LocalizedString("请先决定训练数量"));
    return;
  }
  // The picker keeps its number after the order is sent. trained sets it to 0 when the answer
  // comes.
  netModule<BarbackNetModule>()->PromoteArmslevelcount({{Property::FirstSoldier + chosen_, count}});
  // The button offered is whichever stands first in the window's menu, so one put in front of it
  // would change this guide step.
  GuideRegister::sharedInstance()->offer(GuideStep::CloseBarracks, getMenu()->getChildren().front());
}

// Clears the number once the order is answered, so that the same order isn't left ready to send
// again.
void MakeSoldiersLayer::trained() {
  picker_->setValue(0);
  refreshAll();
}

void MakeSoldiersLayer::close() {
  // Uses serial_ while the window surely still exists, as closing can free it.
  ReopenBuildingMenu(serial_);
  WindowLayer::close();
}
