#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameResourceModule.h"
#include "tests/tour/Tour.h"

using namespace eng;

namespace {

/// A list from which the player takes what he wants.
class Gifts : public WindowLayer {
 public:
  ENG_CREATE(Gifts)
  bool init() override {
    if (!WindowLayer::init("礼包")) return false;
    list_ = ScrollView::create(Size{390, 240});
    list_->setPosition(23, 30);
    addChild(list_);
    for (int level = 1; level <= 20; ++level) levels_.push_back(level);
    refresh();
    return true;
  }

 private:
  void refresh() {
    std::vector<Node*> rows;
    for (const int level : levels_) {
      Node* row = Node::create();
      row->setContentSize({390, 44});
      parts::panel(row, {195, 22}, {386, 40});
      parts::text(row, "达到" + std::to_string(level) + "级", {24, 22}, 14, parts::kLeft);
      Menu* menu = Menu::create();
      parts::button(menu, "btn_small_null", {330, 22},
                    call(this,
                         [this, level] {
                           std::erase(levels_, level);
                           refresh();
                         }),
                    "领取");
      row->addChild(menu);
      rows.push_back(row);
    }
    SetListCells(list_, rows);
  }

  std::vector<int> levels_;
  Ref<ScrollView> list_;
};

}  // namespace

TEST_P(Tour, AWindowWithAList) {
  GameResourceModule::SharedIntance()->InitModule();
  show(Node::create());
  Gifts::create()->open();
  run(0.5f);
  tap(beside(see("达到3级"), "领取"));
  drag(see("领取"), {0, 100});  // begins on a button
  EXPECT_FALSE(showing("达到1级"));
  tap(beside(scrollTo("达到15级"), "领取"));
  run(0.1f);
  picture("window");
  EXPECT_FALSE(showing("达到15级"));
  EXPECT_TRUE(showing("达到14级")) << "the list stays where it was";
  tap(named("close"));
  run(0.5f);
  EXPECT_FALSE(any<Gifts>());
}
