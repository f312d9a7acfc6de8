#include "GameLayer/GeneralLayer/DecoratedBox.h"
#include "GameLayer/GeneralLayer/DynamicLabel.h"
#include "GameLayer/GeneralLayer/DynamicProgress.h"
#include "GameLayer/GeneralLayer/ParticleAnimate.h"
#include "GameLayer/GeneralLayer/PopupActiveAreaView.h"
#include "GameLayer/GeneralLayer/PopupMessageView.h"
#include "GameLayer/GeneralLayer/ProgressBarLayer.h"
#include "GameLayer/GeneralLayer/SelectedButton.h"
#include "GameLayer/GeneralLayer/Slider.h"
#include "GameLayer/GeneralLayer/Spare/GeneralTabLayer.h"
#include "GameLayer/GeneralLayer/Spare/ItemCell.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameResourceModule.h"
#include "engine/engine.h"
#include "tests/tour/Tour.h"

using namespace eng;

namespace {

Sprite* cityGround() {
  Sprite* ground = Sprite::createWithFile("MainCityMap/map_bg.pvr.ccz");
  const Size window = Director::shared()->getWinSize();
  ground->setPosition(window.width / 2, window.height / 2);
  return ground;
}

/// An army is put together here: how many, for what, with what.
class Expedition : public Layer {
 public:
  ENG_CREATE(Expedition)
  bool init() override {
    if (!Layer::init()) return false;
    addChild(cityGround());
    const Size window = getContentSize();
    page_ = Node::create();
    page_->setPosition((window.width - 480) / 2, (window.height - 320) / 2);
    addChild(page_);
    addPlate("info_bg.png", {480, 310}, 155);
    addPlate("info_back_bg.png", {452, 252}, 138);
    BitmapLabel* title = BitmapLabel::create("出征", "font_chn_28.fnt");
    title->setPosition(240, 284);
    page_->addChild(title);

    addResources();
    addPurposes();
    addSliders();
    addLord();
    return true;
  }

  void collect() {
    DynamicLabel::getInstance()->dynamicUpdate(gold_, 12800, 10, 0.05f);
    DynamicProgress::getInstance()->dynamicUpdate(goldBar_, 0.93f, goldTrack_, 25, 0.02f);
    std::vector<Ref<SpriteFrame>> frames;
    for (int i = 0; i < 6; ++i) {
      Texture* picture = TextureCache::shared()->add("flygold" + std::to_string(i) + ".png");
      frames.push_back(SpriteFrame::create(picture));
    }
    ParticleAnimate* coins = ParticleAnimate::create(50);
    coins->setDisplayFrame(frames[0]);
    coins->setAnimationSpriteFrames(frames);
    coins->runAnimationSpriteFrames(0.1f, 0);
    coins->duration = 1;
    coins->emissionRate = 50;
    coins->gravity = {0, -478};
    coins->speed = {302, 30};
    coins->angle = {90, 10};
    coins->life = {1.5f, 0};
    coins->startSize = {10, 5};
    coins->endSize = {30, 5};
    coins->endColor.value.a = 0;
    coins->removeWhenFinished = true;
    coins->setPosition(60, 130);
    page_->addChild(coins, 3);
  }

 private:
  void addPlate(const char* file, Size size, float y) {
    NineSlice* plate = NineSlice::createWithFile(file);
    plate->setPreferredSize(size);
    plate->setPosition(240, y);
    page_->addChild(plate);
  }
  Label* addText(const std::string& text, Vec2 place) {
    Label* label = LabelTTFAutoResize::create(text, "HYb1gj", 12);
    label->setColor({80, 50, 20});
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(place);
    page_->addChild(label);
    return label;
  }

  /// The store, whose icon and bar explain themselves.
  void addResources() {
    Sprite* icon = Sprite::createWithFrameName("main_gold.png");
    icon->setPosition(40, 240);
    page_->addChild(icon);
    goldTrack_ = NineSlice::createWithFile("progress_bar_bg.png", {1, 10, 0.5f, 1});
    goldTrack_->setPreferredSize({120, 21});
    goldTrack_->setPosition(120, 240);
    page_->addChild(goldTrack_);
    goldBar_ = NineSlice::createWithFile("progress_bar_yellow.png", {1, 10, 0.5f, 1});
    goldBar_->setPreferredSize({20, 21});
    goldBar_->setAnchorPoint(0, 0.5f);
    goldBar_->setPosition(61, 240);
    page_->addChild(goldBar_);
    gold_ = BitmapLabel::create("2750", "font_number.fnt");
    gold_->setPosition(120, 240);
    page_->addChild(gold_);

    const auto explain = [this](const char* name, const Rect& area, const std::string& text, bool wraps) {
      PopupActiveAreaView* tip = PopupActiveAreaView::areaWithFrame(area);
      wraps ? tip->setLongMessage(text, page_) : tip->setMessage(text, page_);
      tip->setName(name);
      page_->addChild(tip);
    };
    explain("store", goldTrack_->getBoundingBox(), "Max:13760", false);
    explain("gold", icon->getBoundingBox(),
            "黄金\n用来建造和训练，金矿每小时产出黄金，城市被攻占后会损失一部分。\n每小时+320", false);
    explain("corner", {440, 244, 20, 20}, "军队攻击力+12点 兵力上限+48", false);
    Sprite* information = Sprite::createWithFrameName("Information.png");
    information->setPosition(450, 254);
    page_->addChild(information);
  }

  void addPurposes() {
    for (const char* title : {"掠夺", "摧毁", "支援"}) {
      SelectedButton* button = SelectedButton::buttonWithTitle(
          {60, 24}, title, 12, call(this, &Expedition::choose), {80, 50, 20}, "HYb1gj");
      button->setPosition(228 + 66 * float(purposes_.size()), 240);
      page_->addChild(button);
      purposes_.push_back(button);
    }
    purposes_[0]->selected();
  }
  void choose(Node* chosen) {
    for (SelectedButton* button : purposes_)
      if (button != chosen) button->unselected();
  }

  void addSliders() {
    for (int i = 0; i < 3; ++i) {
      const float y = 200 - 40 * float(i);
      NineSlice* track = NineSlice::createWithFile("progress_bar_bg.png", {1, 10, 0.5f, 1});
      track->setPreferredSize({150, 21});
      track->setPosition(115, y);
      page_->addChild(track);
      Slider* slider = Slider::createFromFrame("sword.png", "progress_bar_yellow.png", {1, 10, 0.5f, 1},
                                               call(this, &Expedition::count), {150, 21});
      slider->setPosition(115, y);
      slider->setTag(i);
      slider->setMaximum(240);
      slider->setValue(60 * i);
      page_->addChild(slider, 1);
      DecoratedBox* box = DecoratedBox::decoratedBoxWithFile("shurukuang.png", 48, 18);
      box->setPosition(227, y + 3);
      page_->addChild(box);
      counts_.push_back(addText("", {208, y}));
      count(slider);
    }
  }
  void count(Node* slider) {
    counts_[size_t(slider->getTag())]->setString(
        std::to_string(int(dynamic_cast<Slider*>(slider)->getValue())));
  }

  void addLord() {
    DecoratedBox* frame = DecoratedBox::newDecoratedBoxWithFile("old_clarityFrameBig.png", 190, 110);
    frame->setPosition(352, 165);
    page_->addChild(frame);
    const struct {
      const char* title;
      double current, next;
    } bars[] = {{"攻击", 120, 150}, {"防御", 64.7, 64.7}, {"智力", 0, 40}};
    for (int i = 0; i < 3; ++i) {
      ProgressBarLayer* bar =
          ProgressBarLayer::create({170, 21}, bars[i].current, 200, bars[i].next, bars[i].title);
      bar->setPosition(265, 185 - 33 * float(i));
      page_->addChild(bar);
    }
    const Equipment sword{73001, 2};
    const ItemCell* first = addCell(&sword, 0, 0);
    EXPECT_EQ(first->getItemID(), sword.id);
    addCell(nullptr, 24105, 1);
    addCell(nullptr, 0, 2);
    pressed_ = addText("请选择物品", {235, 62});
    MenuItemButton* button =
        MenuItemButton::itemFromFrameAndTitle("btn_null.png", "领取", 14, call(this, &Expedition::collect));
    button->setPosition(390, 62);
    page_->addChild(Menu::create(std::vector<MenuItem*>{button}));
  }
  ItemCell* addCell(const Equipment* equipment, int id, int place) {
    ItemCell* cell = ItemCell::create(equipment, id, false);
    cell->setPosition(70 + 62 * float(place), 62);
    cell->setName("cell" + std::to_string(place));
    cell->setItemCallBackSelector(call(this, [this](Node* it) {
      pressed_->setString("物品" + std::to_string(dynamic_cast<ItemCell*>(it)->getItemID()));
    }));
    page_->addChild(cell);
    return cell;
  }

  Ref<Node> page_;
  Ref<NineSlice> goldBar_, goldTrack_;
  Ref<BitmapLabel> gold_;
  std::vector<Ref<SelectedButton>> purposes_;
  std::vector<Ref<Label>> counts_;
  Ref<Label> pressed_;
};

}  // namespace

TEST_P(Tour, Widgets) {
  GameResourceModule::SharedIntance()->InitModule();
  for (const char* atlas : {"ToolsImage.plist", "EquipImage.plist"})
    SpriteFrameCache::shared()->addAtlas(atlas);
  show(Expedition::create());
  run(0.1f);
  picture("widgets");

  tap(showing("支援"));
  Slider* slider = tagged<Slider>(1);
  drag(slider->getButton(), {60, 0});
  drag(tagged<Slider>(2)->getButton(), {500, 0});
  EXPECT_TRUE(showing("240"));
  tap(named("gold"));
  run(0.1f);
  picture("widgets_tip_lines");
  tap(named("corner"));
  run(0.1f);
  picture("widgets_tip_corner");
  tap(named("store"));
  tap(named("cell1"));
  EXPECT_TRUE(showing("物品24105"));
  tap(showing("领取"));
  run(0.85f);
  picture("widgets_collecting");
  EXPECT_TRUE(showing("12800"));
  run(4);
  EXPECT_FALSE(any<PopupMessageView>());
}

TEST_P(Tour, TabbedWindow) {
  GameResourceModule::SharedIntance()->InitModule();
  Node* screen = Node::create();
  screen->addChild(cityGround());
  const Size size = Director::shared()->getWinSize();
  const auto open = [&](const char* title, const std::vector<std::string>& tabs, GeneralTabLayer::Style style,
                        float x) {
    Node* window = Node::create();
    window->setContentSize({320, 450});
    window->setAnchorPoint(0.5f, 0.5f);
    window->setScale(0.7f);
    window->setPosition(size.width / 2 + x, size.height / 2);
    auto* frame = GeneralTabLayer::InitLayer(tabs, nullptr, title, style);
    frame->SetBtnLightByTag(2);
    window->addChild(frame);
    screen->addChild(window);
    return frame;
  };
  const Weak<GeneralTabLayer> shop = open("商店", {"全部", "装备", "宝石", "道具"}, {}, -120);
  const Weak<GeneralTabLayer> servers =
      open("选择服务器", {"推荐", "最近", "所有"}, {.serverList = true}, 120);
  show(screen);
  run(0.8f);
  picture("tabs");
  tap(showing("道具"));
  tap(showing("最近"));
  touch(shop->GetTabButton(1)->convertToWorldSpaceAR({20, -10}));
  run(0.1f);
  picture("tabs_pressed");
  letGo();
}
