#include "GameLayer/GeneralLayer/Spare/GeneralTabLayer.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "engine/action/Action.h"
#include "engine/scene/ColorLayer.h"

using namespace eng;

static constexpr Size kWindowSize{320, 450};
static constexpr int kLightTag = 2000;

GeneralTabLayer* GeneralTabLayer::InitLayer(const std::vector<std::string>& tabTitles, MenuHandler tabHandler,
                                            const std::string& title, Style style) {
  return eng::create<GeneralTabLayer>(tabTitles, std::move(tabHandler), title, style);
}

bool GeneralTabLayer::init(const std::vector<std::string>& tabTitles, MenuHandler tabHandler,
                           const std::string& title, Style style) {
  if (!Layer::init()) return false;
  setContentSize(kWindowSize);
  tabHandler_ = std::move(tabHandler);
  addBackground(style.serverList);

  // Three bytes a character: a longer title has smaller ones.
  const int fontSize = std::clamp(20 - (int(title.size()) - 13) / 3 * 2, 10, 20);
  auto* label = LabelTTFAutoResize::create(title, "HYb1gj", float(fontSize));
  label->setPosition(kWindowSize.width / 2, style.serverList ? 420.f : 433.f);
  addChild(label);

  if (style.withCloseButton) {
    closeButton_ = MenuItemButton::itemFromFrame("Btn_Cancel.png", "Btn_CancelS.png", "Btn_Cancel.png",
                                                 call(this, &GeneralTabLayer::callCloseCurScene));
    closeButton_->setAnchorPoint(0, 1);
    closeButton_->setPosition(275, 397);
    addChild(Menu::create(std::vector<MenuItem*>{closeButton_}));
  }
  addTabs(tabTitles, style);
  return true;
}

void GeneralTabLayer::addBackground(bool serverList) {
  const auto add = [this](Sprite* sprite, float anchorY, Vec2 place) {
    sprite->setAnchorPoint(0, anchorY);
    sprite->setPosition(place);
    addChild(sprite);
    return sprite;
  };
  const auto frame = [](const char* name) { return Sprite::createWithFrameName(name); };
  if (serverList) {
    add(Sprite::createWithFile("Images/StrengthImage/ServerBackImage.png"), 1, {0, 450});
    add(frame("ServerTBL.png"), 0, {0, 307});
    return;
  }
  add(frame("UI_Main.png"), 0, {3, 360});
  sheet_ = add(frame("Backimage_General.png"), 1, {3, 365});
  add(frame("TBL.png"), 0, {3, 317});
  add(frame("BackImage_MenuTitle.png"), 1, {3, 450.2f});
  add(frame("BackImage_Title.png"), 1, {3, 415.2f});
}

void GeneralTabLayer::addTabs(const std::vector<std::string>& titles, Style style) {
  const char* normal = style.serverList ? "ServerTab.png" : "TapU.png";
  const char* chosen = style.serverList ? "ServerTabS.png" : "TapS.png";
  const int distance = style.serverList ? 70 : style.narrowTabs ? 50 : 61;
  tabs_ = Menu::create();
  addChild(tabs_);
  for (int i = 0; i < int(titles.size()); ++i) {
    MenuItemMove* tab = MenuItemMove::itemFromFrameAndTitle(normal, chosen, chosen, nullptr, 0.f,
                                                            call(this, &GeneralTabLayer::SelecteButton));
    tab->setTitle(LabelTTFAutoResize::create(titles[size_t(i)], "HYb1gj", 14));
    tab->setAnchorPoint(0, 1);
    tab->setPosition(float(12 + distance * i), 395);
    tabs_->addChild(tab, -i, i);
  }
  if (!titles.empty()) choose(GetTabButton(0));
}

void GeneralTabLayer::choose(MenuItemMove* tab) {
  if (currentTab_) {
    currentTab_->unselected();
    currentTab_->setEnabled(true);
    currentTab_->setZOrder(-currentTab_->getTag());
  }
  currentTab_ = tab;
  tab->selected();
  tab->setEnabled(false);
  tab->setZOrder(1);
  tab->removeChildByTag(kLightTag);
}

void GeneralTabLayer::SelecteButton(Node* sender) {
  auto* tab = dynamic_cast<MenuItemMove*>(sender);
  if (!tab || tab == currentTab_) return;
  choose(tab);
  tabHandler_(tab);
}

void GeneralTabLayer::SetBtnLightByTag(int tag) {
  MenuItemMove* tab = GetTabButton(tag);
  if (!tab || tab == currentTab_ || tab->getChildByTag(kLightTag)) return;
  const Size size = tab->getContentSize();
  ColorLayer* light =
      ColorLayer::create(Color{200, 200, 200}, uint8_t(150), Size{size.width - 10, size.height - 15});
  light->setBlend(Blend::Light);
  light->setPosition(5, 7.5f);
  light->runAction(
      repeatForever(sequence(tintTo(1, colors::white), delay(0.5f), tintTo(1, colors::black), delay(0.5f))));
  tab->addChild(light, 0, kLightTag);
}

void GeneralTabLayer::setTabTouchEnabled(bool enabled) {
  tabs_->setTouchEnabled(enabled);
  if (closeButton_) closeButton_->setEnabled(enabled);
}

void GeneralTabLayer::setBackScaleY(float scale) {
  if (sheet_) sheet_->setScaleY(scale);
}

void GeneralTabLayer::callCloseCurScene() {
  setTabTouchEnabled(false);
  playWAV("Sound/btn_click.wav");
  if (closeHandler_.target()) {
    closeHandler_(this);
    return;
  }
  Node* window = getWindow();
  const float scale = window->getScale();
  window->runAction(sequence(scaleTo(0.15f, scale * 1.3f), scaleTo(0.15f, scale * 0.8f),
                             call(this, &GeneralTabLayer::Close)));
}

Node* GeneralTabLayer::getWindow() {
  Node* parent = getParent();
  return parent && parent->getParent() ? parent : this;  // never the scene
}
