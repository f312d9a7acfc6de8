#include "GameLayer/GeneralLayer/WindowLayer.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

/// Read from a scene file.
class Shop : public WindowLayer, public SceneFileRoot<Shop> {
 public:
  ENG_CREATE(Shop)
  static const SceneBinding<Shop>& sceneBinding() {
    static const SceneBinding<Shop> binding = {
        clicks({{1, &Shop::buy}, {2, &Shop::turn}, {3, &Shop::close}})};
    return binding;
  }
  void buy() { pressed = 1; }
  void turn(Node* sender) { pressed = 10 * sender->getTag(); }
  int pressed = 0;
};

class Hall : public WindowLayer {
 public:
  ENG_CREATE(Hall)
  bool init() override { return WindowLayer::init("提示", {300, 200}); }
};

class Windows : public Screen {
 protected:
  static constexpr Vec2 kCorner{2, 2};
  static Node* closeButton() {
    return find<Node>([](const Node* node) { return node->getName() == "close"; });
  }
};

}  // namespace

TEST_F(Windows, OpenInTheMiddleHideWhatLiesBelowAndClose) {
  Director::shared()->setFrameSize(1280, 720);
  const Weak<Hall> window = Hall::create();
  window->open();
  frame(0.3f);
  frame();
  EXPECT_EQ(window->convertToWorldSpaceAR({}), (Vec2{1280 / 4.5f, 160}));
  EXPECT_TRUE(shows("提示"));
  tap(kCorner);
  EXPECT_EQ(reachedBelow(), 0);

  tap(closeButton()->convertToWorldSpaceAR({}));
  frame(0.3f);
  frame(0.01f);
  drainReleasePool();
  EXPECT_FALSE(window);
  tap(kCorner);
  EXPECT_EQ(reachedBelow(), 1);
}

TEST_F(Windows, TheSecondOfTwoQuickTapsClosesNoOther) {
  struct Report : Hall {
    void close() override { removeFromParent(); }
  };
  const Ref<Hall> below = Hall::create(), above = eng::create<Report>();
  for (Hall* window : {below.get(), above.get()}) scene()->addChild(window);
  const Vec2 corner = closeButton()->convertToWorldSpaceAR({});
  frame(0.5f);
  tap(corner);
  EXPECT_FALSE(above->isRunning());
  tap(corner);
  frame(0.4f);
  frame(0.01f);
  EXPECT_TRUE(below->isRunning());
  frame(0.1f);
  tap(corner);
  frame(0.4f);
  frame(0.01f);
  EXPECT_FALSE(below->isRunning());
}

TEST_F(Windows, ComeFromSceneFilesWithTheirButtons) {
  folder_.put("ccbi/Shop.ccbi", R"(<scene class="Shop" size="436.8 324">
    <node class="WindowFrame" size="436.8 324"/>
    <button name="close" pos="414 307"/>
    <button tag="1" size="40 40" pos="100 100" onclick="onClick"/>
    <button tag="2" size="40 40" pos="200 100" onclick="onClick"/>
    <button tag="3" size="40 40" pos="300 100" onclick="onClick"/>
  </scene>)");
  const Weak<Shop> shop = readScene<Shop>("Shop");
  ASSERT_TRUE(shop);
  shop->open();
  frame(0.3f);
  frame();
  const auto press = [&](int tag) { tap(shop->getChildByTag(tag)->convertToWorldSpaceAR({})); };
  press(1);
  EXPECT_EQ(shop->pressed, 1);
  press(2);
  EXPECT_EQ(shop->pressed, 20);
  tap(closeButton()->convertToWorldSpaceAR({}));
  frame(0.3f);
  frame(0.01f);
  drainReleasePool();
  EXPECT_FALSE(shop);
  EXPECT_EQ(readScene<Shop>("Missing"), nullptr);
}

TEST_F(Windows, ListsKeepTheirPlace) {
  ScrollView* list = ScrollView::create(Size{100, 50});
  scene()->addChild(list);
  const auto fill = [&](int rows) {
    std::vector<Node*> cells;
    for (int i = 0; i < rows; ++i) {
      Node* cell = Layer::create();
      cell->setContentSize({80, 20});
      cell->setTag(i);
      cells.push_back(cell);
    }
    SetListCells(list, cells);
  };
  const auto topOf = [&](int row) {
    return list->getContentOffset().y + list->getContainer()->getChildByTag(row)->getBoundingBox().y + 20;
  };
  fill(10);
  EXPECT_EQ(topOf(0), 50) << "the first row on top";
  list->setContentOffset(list->getContentOffset() + Vec2{0, 60});
  EXPECT_EQ(topOf(3), 50);
  fill(12);
  EXPECT_EQ(topOf(3), 50) << "the place is kept";
  fill(4);
  EXPECT_EQ(topOf(3), 20) << "no further than the last row";
  fill(1);
  EXPECT_EQ(topOf(0), 50);
  fill(0);
  fill(3);
  EXPECT_EQ(topOf(0), 50);
}

TEST_F(Windows, FollowThePlayersDataAndMakeRowsAnewOnlyWhenTheyAreOthers) {
  std::vector<int> goods{1, 2};
  int money = 5, made = 0, text = 0;
  Hall* window = Hall::create();
  window->open();
  follow(window, [&] { text = money; });
  follow(
      window, [&] { return goods; }, [&](const std::vector<int>& rows) { made += int(rows.size()); });
  EXPECT_EQ(text, 5) << "shown at once";
  EXPECT_EQ(made, 2);
  money = 6;
  frame(0.6f);
  EXPECT_EQ(text, 6);
  EXPECT_EQ(made, 2) << "the same rows stay";
  goods = {3};
  frame(0.6f);
  EXPECT_EQ(made, 3);

  TouchDispatcher::shared()->touchDown(0, kCorner);
  goods = {4};
  frame(0.6f);
  EXPECT_EQ(made, 3) << "the finger may lie on a row's button";
  TouchDispatcher::shared()->touchUp(0, kCorner);
  EXPECT_EQ(made, 4);
}

TEST_F(Windows, ARepliesLineEndsTheWait) {
  struct Net : CmdHandleDelegate {
    using CmdHandleDelegate::CmdHandleDelegate;
    void answered(CommandMessage*) {}
    void cmdHandle(CommandMessage* message) override {
      static constexpr Reply<Net> kReplies[] = {{0x1010, 2, &Net::answered},
                                                {0x1010, 4, &Net::answered, kEndsWait}};
      parseReply(this, kReplies, message);
    }
  };
  const Ref<Net> net = new Net(1);
  CustomIndicator::sharedInstance()->StartRunningWithoutText();
  const auto busyAfter = [&](int action) {
    CommandMessage message(0x1010);
    message.PutAction(action);
    net->cmdHandle(&message);
    return find<IndicatorManager>([](auto*) { return true; }) != nullptr;
  };
  EXPECT_TRUE(busyAfter(2));
  EXPECT_FALSE(busyAfter(4));
  CustomIndicator::destoryInstance();
}
