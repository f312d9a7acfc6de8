/*
 * Builds the row of buttons for one building of the city and runs what a press asks for. A
 * constant table drives it: open() walks the table, lets isOffered() filter it by the building's
 * state, has createButton() draw what remains and gives each button a handler that passes on the
 * stored serial. The menu starts below the window's edge, slides up to its resting height, and is
 * then handed to the tutorial. While it is open, ResourceCollecting keeps the number on its
 * collect button up to date through refreshCollectButton().
 */
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/CityWallGarrisonLayer.h"
#include "GameLayer/LayerModule/BarracksLayer/MakeSoldiersLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/BlacksmithLayer.h"
#include "GameLayer/LayerModule/CityWallLayer/CityWallLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "GameLayer/LayerModule/DetailsLayer/CommonBuildingDetailsLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/CommonBuildingUpgradeLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/CommonSpeedUpLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "GameLayer/LayerModule/TechnicLayer/TechnicLayer.h"
#include "LocalizedString.h"
#include "engine/action/Action.h"
#include "engine/base/NotificationCenter.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"

using namespace eng;

namespace {

// The buttons by their tags.
enum { kInfo = 1, kUpgrade, kCancel, kSpeedUp, kTrain, kResearch, kSmith, kWall, kGarrison, kCollect };
constexpr int kAmount = 50;  // the number on the collect button

// Below the window's lower edge, so that moveToRest() brings the row up into view.
constexpr float kStartHeight = -28;
constexpr float kChatEnd = 145;  // of the strip in the window's corner

// The row sits at 78 above the main screen's bar, at 28 while the bar is hidden, and at 0 when
// there is no main screen.
float restingHeight() {
  const MainCityLayer* screen = MainCityLayer::current();
  return !screen ? 0 : screen->getIsHide() ? 28 : 78;
}

// Nothing is sent until the player answers. The callback holds the serial and looks the building
// up again at that moment, because the record may be gone by then; in that case nothing happens.
void askToCancel(int serial) {
  const char* question = LocalizedString("取消建造不会返还资源，确定吗？", "ObliqueMap-取消建造提示消息");
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      question, kAlertAsks, call(ObliqueMap::current(), [serial] {
        if (const BuildStruct* building = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial))
          netModule<CityBuildingNetModule>()->CancelUpgrade(*building);
      }));
}

// Ends in the same chargeResource() as a press on the button that floats over the building, so
// both ways of collecting follow the same checks.
void collect(int serial) {
  ObliqueMap::current()->collecting().chargeResource(serial);
}

/// A building's own window.
template <class Window>
void open(int serial) {
  // Each window type gives a plain function with this signature, which is what lets it stand in
  // the table as Entry::press.
  Window::createWithBuilding(serial)->open();
}

/// A button, the building type that has it (0: all), and what a press does.
struct Entry {
  // The tag is also the button's tag in the menu, by which it is found again later. Two entries
  // may share a tag as long as no building is offered both.
  int tag, type;
  const char *title, *comment, *icon;
  void (*press)(int serial);
  // True where the press opens no window of the building, so the menu stays up; otherwise the
  // handler closes the menu before it calls press.
  bool keepsMenu = false;
};

// The order here is the order of the buttons in the row. kCollect stands twice because the icon
// differs by building type, while the shared tag lets refreshCollectButton() find either one. The
// handlers keep references to these entries, so the table has to outlive the menus.
constexpr Entry kEntries[] = {
    {kInfo, 0, "信息", "PopMenuManager-信息", "pop_info.png", open<CommonBuildingDetailsLayer>},
    {kUpgrade, 0, "升级", "PopMenuManager-升级", "pop_upgrade.png", open<CommonBuildingUpgradeLayer>},
    {kCancel, 0, "取消", "PopMenuManager-取消", "pop_cancel.png", askToCancel, true},
    {kSpeedUp, 0, "加速", "PopMenuManager-加速", "item_diamond.png", open<CommonSpeedUpLayer>},
    {kTrain, BuildingType::Barracks, "进入", "PopMenuManager-进入", "pop_enter.png", open<MakeSoldiersLayer>},
    {kResearch, BuildingType::Academy, "研究", "PopMenuManager-研究", "pop_technic.png", open<TechnicLayer>},
    {kWall, BuildingType::Wall, "进入", "PopMenuManager-进入", "pop_enter.png", open<CityWallLayer>},
    {kSmith, BuildingType::Blacksmith, "进入", "PopMenuManager-进入", "pop_enter.png", open<BlacksmithLayer>},
    {kGarrison, BuildingType::GuardTower, "进入", "PopMenuManager-进入", "pop_enter.png",
     open<CityWallGarrisonLayer>},
    {kCollect, BuildingType::GoldMine, "收取", "PopMenuManager-收取", "item_gold.png", collect, true},
    {kCollect, BuildingType::MagickaValve, "收取", "PopMenuManager-收取", "item_magicka.png", collect, true},
};

// Time left on the building's work. No timer and an overdue timer both give 0, so 0 can be read as
// "nothing is under way".
int secondsLeft(const BuildStruct& building) {
  const TimeStruct* work = playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeBuilding, 0, building.serial);
  return work ? std::max(work->seconds, 0) : 0;
}

// Upgrade is ruled out while work runs, and cancel and speed up need running work, so these never
// stand side by side. A gold mine of level 1 at rest gets info, upgrade and collect; during its
// upgrade to level 2 it gets info, cancel, speed up and collect.
bool isOffered(const Entry& entry, const BuildStruct& building) {
  switch (entry.tag) {
    case kInfo:
      return true;
    case kUpgrade:
      // The top level is looked up per building type. addUpgradePrice() asks for the price of
      // level + 1 and relies on this check.
      return secondsLeft(building) == 0 &&
             building.level !=
                 localData<LocalBuildData>()->GetBuildLimitProperty(building.type, Property::HighestLevel);
    case kCancel:
    case kSpeedUp:
      return secondsLeft(building) > 0;
    default:
      // A building at level 0 is still being put up for the first time, so it has none of its
      // type's own functions yet.
      return building.level > 0 && building.type == entry.type;
  }
}

// A number that the player can't pay is red. The label is returned so that callers can tag it or
// replace the default place and scale.
BitmapLabel* addNumber(Node* button, int number, bool enough = true) {
  BitmapLabel* label = BitmapLabel::create(std::to_string(number), "font_chn_20.fnt");
  label->setColor(enough ? colors::white : colors::red);
  const Size size = button->getContentSize();
  label->setPosition(size.width * 0.5f, size.height * 0.7f);
  label->setScale(0.8f);
  button->addChild(label, 1);
  return label;
}

// Shows what the next level costs: a building of level 3 asks for the price of level 4.
void addUpgradePrice(Node* button, const BuildStruct& building) {
  const BuildPrice price = GetBuildPrice({building.type, building.level + 1});
  const Size size = button->getContentSize();
  BitmapLabel* label = addNumber(button, price.amount, price.isAffordable());
  // Replaces the centred place from addNumber(). Anchored at its upper right corner, a longer
  // number grows to the left, away from the icon beside it.
  label->setAnchorPoint(1, 1);
  label->setPosition(size.width * 0.69f, size.height * 0.84f);
  label->setScale(0.6f);
  Sprite* icon = Sprite::createWithFrameName(price.money == Property::Magicka ? "resource_magicka.png"
                                                                              : "resource_gold.png");
  icon->setAnchorPoint(1, 1);
  icon->setPosition(size.width * 0.93f, size.height * 0.94f);
  icon->setScale(0.3f);
  button->addChild(icon, 1);
}

MenuItemButton* createButton(const Entry& entry, const BuildStruct& building) {
  // The handler is left empty here; open() sets it, since it needs the manager and the table
  // entry.
  auto* button = MenuItemButton::itemFromFrame("pop_button_bg.png", "pop_button_bg.png", nullptr, {});
  button->setEnableScaleAction(true);
  button->setTag(entry.tag);
  button->setScale(1.1f);
  const Size size = button->getContentSize();

  Sprite* icon = Sprite::createWithFrameName(entry.icon);
  icon->setPosition(size.width / 2, size.height * 0.56f);
  icon->setScale(0.9f);
  button->addChild(icon);
  Label* title = Label::create(LocalizedString(entry.title, entry.comment), 10);
  title->setColor(colors::black);
  title->setScale(0.9f);
  title->setAnchorPoint(0.5f, 0);
  title->setPosition(size.width / 2, size.height * 0.08f);
  button->addChild(title);

  const auto* city = playerData<PlayerSceneData>();
  if (entry.tag == kUpgrade) addUpgradePrice(button, building);
  // Starts at 0 and gets its real value with the next refreshCollectButton(). The label has its
  // own tag because the button also holds an icon and a title.
  if (entry.tag == kCollect) addNumber(button, 0)->setTag(kAmount);
  if (entry.tag == kSpeedUp) {
    // Worked out once, from the time left when the menu opens; the number doesn't count down with
    // the timer.
    const int price = GetSpeedUpTimeToMoney(0, secondsLeft(building));
    addNumber(button, price, city->GetModuleProperty(Property::Diamonds) >= price);
  }
  return button;
}

}  // namespace

PopMenuManager* PopMenuManager::getInstance() {
  ObliqueMap* map = ObliqueMap::current();
  return map ? &map->popMenu() : nullptr;
}

// The former menu goes first, so asking for a building that no longer exists still leaves no menu
// behind. In that case serial_ keeps its old value, which does no harm because isOpenFor() also
// checks menu_.
void PopMenuManager::open(int serial) {
  close();
  const BuildStruct* building = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial);
  if (!building) return;
  serial_ = serial;
  menu_ = Menu::create();
  menu_->setTouchPriority(-2);
  for (const Entry& entry : kEntries) {
    if (!isOffered(entry, *building)) continue;
    MenuItemButton* button = createButton(entry, *building);
    menu_->addChild(button);
    // The entry can be held by reference because the table is static. The building record is not
    // held at all: a press passes on just the serial, and the called function looks up the current
    // state.
    button->setHandler(call(&map_, [this, &entry] {
      playWAV("Sound/btn_click.wav");
      if (!entry.keepsMenu) close();
      entry.press(serial_);
    }));
  }
  menu_->alignItemsHorizontally();
  const float middle = Director::shared()->getWinSize().width / 2;
  // The row is centred on the menu's origin, so the right edge of the last button is half the
  // row's width.
  const Rect last = menu_->getChildren().back()->getBoundingBox();
  // Centres the row unless it would run into the chat strip. In a window 480 wide the middle is
  // 240: a row with half width 80 needs 225 and stays at 240, while one with half width 150 moves
  // to 295, so that its left end is at 145.
  menu_->setPosition(std::max(middle, kChatEnd + last.x + last.width), kStartHeight);
  // Has to follow setPosition(), because the slide keeps the x that the menu has now.
  moveToRest();
  // The delay equals the length of the slide, so the tutorial gets the buttons once they have
  // reached their place.
  menu_->runAction(sequence(delay(0.3f), call(&map_, [this] { afterShowAction(); })));
  map_.addChild(menu_, 1005, 5);
}

int PopMenuManager::getPlacingStep(int buildType) {
  switch (buildType) {
    case BuildingType::Warehouse:
      return GuideStep::PlaceWarehouse;
    case BuildingType::GoldMine:
      return GuideStep::PlaceGoldMine;
    case BuildingType::MagickaValve:
      return GuideStep::PlaceMagickaValve;
    case BuildingType::Academy:
      return GuideStep::PlaceAcademy;
    case BuildingType::Barracks:
      return GuideStep::PlaceBarracks;
    default:
      return 0;
  }
}

// Uses menu_ without a check, because open() runs it as an action of that very menu.
void PopMenuManager::afterShowAction() {
  GuideRegister* guide = GuideRegister::sharedInstance();
  const auto addButton = [&](int tag, std::initializer_list<int> steps) {
    Node* button = menu_->getChildByTag(tag);
    // Which buttons exist depends on the building and its state, so a missing one is normal and
    // its steps are passed over.
    if (!button) return;
    for (const int step : steps) {
      guide->addNode(step, button);
      guide->startStep(step);
    }
  };
  // One button serves five steps, since the tutorial has a separate speed-up step for each
  // building it lets the player place.
  addButton(kSpeedUp, {GuideStep::HastenWarehouse, GuideStep::HastenGoldMine, GuideStep::HastenMagickaValve,
                       GuideStep::HastenAcademy, GuideStep::HastenBarracks});
  addButton(kResearch, {GuideStep::OpenAcademy});
  addButton(kTrain, {GuideStep::OpenBarracks});
  guide->checkStartStep();
}

void PopMenuManager::moveToRest() {
  constexpr int kMove = 6;
  if (!menu_) return;
  // A slide that is still running would pull the menu to its old height, so it is stopped before
  // the new one starts. The tag spares the menu's other action, the delayed afterShowAction().
  menu_->stopActionByTag(kMove);
  menu_->runAction(easeExponentialOut(moveTo(0.3f, {menu_->getPositionX(), restingHeight()})))->setTag(kMove);
}

void PopMenuManager::close() {
  // menu_ is cleared before the node is removed, so whatever runs during the removal already sees
  // the menu as closed. A second call does nothing.
  if (menu_) std::exchange(menu_, nullptr)->removeFromParent();
}

// Called for each producing building in turn, so a serial other than the open one is simply
// ignored. At 0 the button is dimmed but can still be pressed; chargeResource() then returns
// without effect.
void PopMenuManager::refreshCollectButton(int serial, int amount) {
  auto* button = isOpenFor(serial) ? menu_->getChildByTag<MenuItemButton>(kCollect) : nullptr;
  if (!button) return;
  button->setOpacity(amount > 0 ? 255 : 100);
  if (auto* label = button->getChildByTag<BitmapLabel>(kAmount)) label->setString(std::to_string(amount));
}

void ReopenBuildingMenu(int serial) {
  // Goes out as a notification, so the windows need neither the map nor the menu at hand. The
  // serial is wrapped because the notification carries an object.
  NotificationCenter::shared()->post("CREATE_BTN_LIST", TDataType<int>::create(serial));
}
