#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/GeneralLayer/MenuItemTab.h"
#include "GameLayer/GeneralLayer/ScrollLayer.h"
#include "GameLayer/GeneralLayer/Spare/FrameParticleAnimate.h"
#include "GameLayer/GeneralLayer/Spare/MenuItemLight.h"
#include "GameLayer/GeneralLayer/Spare/ScrollLayerExt.h"
#include "engine/engine.h"
#include "tests/tour/Tour.h"

using namespace eng;

namespace {

constexpr Color kInk{80, 50, 20};
constexpr int kPages = 3, kColumns = 3, kRows = 3;
constexpr Size kCell{58, 56};

/// Goods on pages to choose from, and a view of the town beside them.
class Bag : public Layer, public ScrollLayerDelegate {
 public:
  ENG_CREATE(Bag)
  bool init() override {
    if (!Layer::init()) return false;
    const Size window = getContentSize();
    panel_ = Node::create();
    panel_->setPosition((window.width - 480) / 2, (window.height - 320) / 2);
    addChild(panel_);
    place(NineSlice::createWithFrameName("info_bg.png"), {240, 160})->setContentSize({472, 312});
    place(NineSlice::createWithFrameName("info_back_bg.png"), {240, 136})->setContentSize({444, 246});
    addTabs();
    addPages();
    addTown();
    addButtons();
    return true;
  }

  void scrollLayerScrolledToPageNumber(ScrollLayer*, unsigned page) override {
    page_->setString(std::to_string(page + 1) + "/" + std::to_string(kPages));
  }

 private:
  template <class T>
  T* place(T* node, Vec2 position, const char* name = "") {
    node->setPosition(position);
    node->setName(name);
    panel_->addChild(node);
    return node;
  }
  Menu* placeMenu(const std::vector<MenuItem*>& items) { return place(Menu::create(items), {}); }
  LabelTTFAutoResize* placeText(const std::string& text, Vec2 position, float width, float size = 12) {
    LabelTTFAutoResize* label = LabelTTFAutoResize::create(text, Size{width, 0}, Align::Left, "HYb1gj", size);
    label->setAnchorPoint(0, 1);
    label->setColor(kInk);
    return place(label, position);
  }

  void addTabs() {
    std::vector<MenuItem*> tabs;
    for (const char* title : {"道具", "装备", "宝石"}) {
      MenuItemTab* tab =
          MenuItemTab::itemFromFrameAndTitle("btn_tab.png", "btn_tab_selected.png", "btn_tab_selected.png",
                                             title, 14, call(this, &Bag::chooseTab));
      tab->setAnchorPoint(0, 0);
      tab->setPosition(30 + 82 * float(tabs.size()), 258.5f);
      tabs.push_back(tab);
      tabs_.push_back(tab);
    }
    placeMenu(tabs);
    chooseTab(tabs_[0]);
    MenuItemButton* close = MenuItemButton::itemFromFrame("close.png", "close2.png", "close.png",
                                                          call(this, [this] { panel_->setVisible(false); }));
    close->setEnableScaleAction(true);
    close->setPosition(446, 286);
    close->setName("close");
    placeMenu({close});
  }

  void chooseTab(Node* chosen) {
    for (MenuItemTab* tab : tabs_) {
      tab == chosen ? tab->selected() : tab->unselected();
      tab->setEnabled(tab != chosen);
    }
  }

  void addPages() {
    std::vector<Node*> pages;
    for (int page = 0; page < kPages; ++page) {
      std::vector<MenuItem*> cells;
      for (int i = 0; i < kColumns * kRows; ++i) {
        const int number = page * kColumns * kRows + i + 1;
        MenuItemButton* cell = MenuItemButton::itemFromFrameAndTitle(
            "tab1_image_bg.png", "tab1_image_selected_bg.png", nullptr, std::to_string(number).c_str(), 20,
            call(this, [this, number] { said_->setString("物品 " + std::to_string(number)); }));
        cell->setPosition((float(i % kColumns) + 0.5f) * kCell.width,
                          (float(kRows - 1 - i / kColumns) + 0.5f) * kCell.height);
        cells.push_back(cell);
      }
      pages.push_back(Layer::create());
      pages.back()->addChild(Menu::create(cells));
    }
    const Size view{kColumns * kCell.width, kRows * kCell.height};
    ScrollLayer* bag = ScrollLayer::nodeWithLayers(pages, 0, ScrollLayer::kHorizontal, view);
    bag->setDelegate(this);
    bag->setShowPagesIndicator(true);
    bag->setPagesIndicatorPosition({34 + view.width / 2, 46});
    place(bag, {34, 70}, "bag");
    page_ = place(BitmapLabel::create("", "font_number.fnt"), {34 + view.width / 2, 28});
    scrollLayerScrolledToPageNumber(bag, 0);
  }

  void addTown() {
    Sprite* ground = Sprite::createWithFile("MainCityMap/map_bg.pvr.ccz");
    ground->setAnchorPoint(0, 0);
    ground->setScale(0.6f);
    place(NineSlice::createWithFrameName("info_white_bg.png"), {334, 178})->setContentSize({224, 128});
    ScrollLayerExt* town = ScrollLayerExt::create(Rect(226, 118, 216, 120));
    town->getContentLayer()->addChild(ground);
    town->setContentLayerSize(ground->getBoundingBox().size());
    town->setShowsHorizontalScrollIndicator(true);
    town->setShowsVerticalScrollIndicator(true);
    panel_->addChild(town);
    town->setName("town");
    town->setContentOffset({108, 260}, false);

    FrameParticleAnimate::Frames frames;
    for (int i = 1; i <= 5; ++i) {
      const SpriteFrame* frame =
          SpriteFrameCache::shared()->find("animate_smoke_0" + std::to_string(i) + ".png");
      frames.emplace_back(ParticleFrame::create(frame->getTexture(), frame->getPixels(), frame->isRotated(),
                                                {}, frame->getPixels().size()));
    }
    FrameParticleAnimate* smoke = FrameParticleAnimate::createWithFrames(20, frames, 3, false);
    smoke->emissionRate = 5;
    smoke->life = {2.5f, 0.5f};
    smoke->speed = {22, 6};
    smoke->angle = {80, 12};
    smoke->startSize = {12, 4};
    smoke->endSize = {34, 6};
    smoke->endColor.value.a = 0;
    smoke->positionType = ParticleSystem::PositionType::Relative;
    const Size size = town->getContentLayer()->getContentSize();
    smoke->setPosition(size.width / 2, size.height - 235);
    town->getContentLayer()->addChild(smoke);
  }

  void addButtons() {
    said_ = placeText("选择一件物品", {226, 112}, 100, 14);
    said_->TextShadow({200, 170, 110}, 1, 1);
    LabelTTFAutoResize* outlined = placeText("稀有", {412, 112}, 50, 14);
    outlined->setColor({212, 40, 249});
    outlined->EnableInvertedShadow(1, colors::white);
    placeText("滑动屏幕以查看完整列表，点击物品可以查看它的说明。", {226, 92}, 216);

    MenuItemButton* use = MenuItemButton::itemFromFrameAndTitle(
        "btn_small_null.png", "btn_small_null.png", "btn_small_null_gray.png", "使用", 14,
        call(this, [this] { said_->setString("已使用"); }));
    use->setEnableScaleAction(true);
    MenuItemButton* sell = MenuItemButton::itemFromFrameAndTitle(
        "btn_small_null.png", nullptr, "btn_small_null_gray.png", "出售", 14, nullptr);
    sell->setTitleColor(colors::white, colors::white, colors::gray);
    sell->setEnabled(false);
    MenuItemLight* buy =
        MenuItemLight::itemFromFrameAndTitle("btn_small_null.png", "btn_small_null.png", nullptr, "购买", 14,
                                             call(this, [this] { said_->setString("已购买"); }));
    buy->enableTitleShadow(1, 1);
    float x = 260;
    for (MenuItemButton* button : {use, sell, static_cast<MenuItemButton*>(buy)}) {
      button->setPosition(x, 36);
      button->setScale(0.9f);
      x += 74;
    }
    placeMenu({use, sell, buy});
  }

  Ref<Node> panel_;
  std::vector<Ref<MenuItemTab>> tabs_;
  Ref<BitmapLabel> page_;
  Ref<LabelTTFAutoResize> said_;
};

}  // namespace

TEST_P(Tour, Controls) {
  for (const char* atlas : {"commPacker.plist", "animates.plist"})
    ASSERT_TRUE(SpriteFrameCache::shared()->addAtlas(atlas));
  show(Bag::create());
  run(3);
  picture("controls");

  // A tap presses, a swipe that begins on the same button turns the page.
  tap(showing("5"));
  EXPECT_TRUE(showing("物品 5"));
  drag(showing("6"), {-110, 0});
  run(0.2f);
  EXPECT_TRUE(showing("2/3"));
  EXPECT_TRUE(showing("物品 5"));
  EXPECT_FALSE(showing("9"));
  tap(showing("14"));
  EXPECT_TRUE(showing("物品 14"));

  tap(showing("宝石"));
  tap(showing("出售"));
  tap(showing("使用"));
  EXPECT_TRUE(showing("已使用"));
  drag(named("town"), {-60, 50}, 0.5f);
  touch(showing("购买")->convertToWorldSpace({10, 10}));
  run(0.1f);
  picture("controls_pressed");
  letGo();
  EXPECT_TRUE(showing("已购买"));

  const Vec2 start = showing("13")->convertToWorldSpace({5, 5});
  touch(start);
  for (const float way : {30.f, 60.f, 90.f}) moveTo(start - Vec2{way, 0});
  run(0.1f);
  picture("controls_swiping");
  letGo();
  tap(named("close"));
  EXPECT_FALSE(showing("使用"));
}
