/*
 * Gives sample values to helpers that windows share and compares what they return or change. Some
 * look up names, colours and pictures by number or write out times and sums, others act on nodes
 * in a scene. Two tests fill a data manager first and destroy it at the end, so that later ones
 * start without it.
 */
#include "GameLayer/GeneralLayer/UIHelper.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/PlistData/CLocalPlistOperator.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "tests/toolkit/Screen.h"

using namespace eng;

using Helpers = Screen;

TEST_F(Helpers, TellIds) {
  // 7001, with nothing in the ten thousands, gets the same colour as 67001.
  const struct {
    int id;
    Color color;
  } colors[] = {{67001, {0, 200, 0}},
                {77001, {73, 140, 232}},
                {87001, {212, 40, 249}},
                {97001, {240, 124, 0}},
                {7001, {0, 200, 0}}};
  for (const auto& it : colors) EXPECT_EQ(GetEquipNameColor(it.id), it.color) << it.id;

  LocalDataManage::SharedIntance()->ResetData();
  // Loads the names that the lookups below need.
  CLocalPlistOperator().InitModule();
  const auto text = [](int id, const char* dictionary) {
    return LocalDataManage::SharedIntance()->GetPropertyName(id, dictionary);
  };
  for (const auto& [id, dictionary] :
       {std::pair{5001, "GameIDName"}, {61001, "EquipDescribe"}, {24105, "Tools"}}) {
    // Two empty names would pass the next comparison, so that is ruled out first.
    EXPECT_FALSE(GetGoodsName(id).empty()) << id;
    EXPECT_EQ(GetGoodsName(id), text(id, dictionary));
    EXPECT_FALSE(GetGoodsDescribe(id).empty()) << id;
  }
  LocalDataManage::DestoryIntance();
}

TEST_F(Helpers, ShowIds) {
  SpriteFrameCache* frames = SpriteFrameCache::shared();
  frames->addAtlas("ToolsImage.plist");
  // A number need not match its picture's name: 25105 shows 25111, while 25110 shows its own.
  const std::pair<int, const char*> cases[] = {{5001, "main_magicka.png"}, {5303, "item_exp.png"},
                                               {25105, "25111.png"},       {25110, "25110.png"},
                                               {24105, "24105.png"},       {1, "EP0.png"}};
  for (const auto& [id, frame] : cases)
    EXPECT_EQ(GetSpriteById(id)->getDisplayFrame(), frames->find(frame)) << id;
}

TEST_F(Helpers, FindWhatTheLordWears) {
  EXPECT_EQ(getLordEquip(3), nullptr) << "there is no bag yet";
  const Ref<StorageDataManage> bag = new StorageDataManage();
  bag->AddEquipFromID(63001);
  bag->AddEquipFromNPC(new EquipInfo(73001, 2, 500, 3));
  GeneralDataManage::sharedInstance()->addManager(bag.get());
  ASSERT_TRUE(getLordEquip(3));
  // Both pieces are in the bag, and the one put in first, 63001, isn't the answer.
  EXPECT_EQ(getLordEquip(3)->id, 73001);
  EXPECT_EQ(getLordEquip(0), nullptr);
  GeneralDataManage::destroyInstance();
}

TEST_F(Helpers, WriteTimesAndNumbers) {
  // Zeros are left out at the ends but kept in between: 3601 = 3600 + 0 × 60 + 1. A time of 0
  // still names its seconds.
  const std::pair<int, const char*> words[] = {{0, "0秒"},         {60, "1分"},      {61, "1分1秒"},
                                               {3600, "1时"},      {3660, "1时1分"}, {3601, "1时0分1秒"},
                                               {3725, "1时2分5秒"}};
  for (const auto& [seconds, text] : words) EXPECT_EQ(converSecondsToString(seconds), text);
  EXPECT_EQ(GetTimeStringBySeconds(3725), "01:02:05");
  // 360000 ÷ 3600 = 100, so the hours may take three digits.
  EXPECT_EQ(GetTimeStringBySeconds(360000), "100:00:00");
  EXPECT_EQ(GetMoneyStringWithK(99999), "99999");
  // 129999 ÷ 10000 = 12.9999 is cut, not rounded.
  EXPECT_EQ(GetMoneyStringWithK(129999), "12万");
  // The text holds a backslash and an n, two characters, where a line break shall be.
  std::string text = "one\\ntwo\\nthree";
  EXPECT_EQ(ConvertNewline(text), "one\ntwo\nthree");
}

TEST_F(Helpers, SizeBars) {
  NineSlice* bar = NineSlice::createWithFrameName("progress_bar_green.png");
  Node* background = Node::create();
  background->setContentSize({202, 30});
  bar->setPreferredSize({180, 21});
  // 0.004 × 200 = 0.8 is less than a point, and the bar is hidden.
  SetProgressBarLength(bar, 0.004f, background);
  EXPECT_FALSE(bar->isVisible());
  SetProgressBarLength(bar, 0.5f, background);
  EXPECT_TRUE(bar->isVisible());
  // The length comes from the background, (202 - 2) × 0.5 = 100, and not from the 180 set before.
  EXPECT_EQ(bar->getPreferredSize(), (Size{100, 21}));
  SetProgressBarLength(bar, 0.25f, nullptr);
  // Without a background the bar's own width counts, which is 100 by now: 100 × 0.25 = 25.
  EXPECT_EQ(bar->getPreferredSize(), (Size{25, 21}));
}

TEST_F(Helpers, TellWhetherACellIsScrolledAway) {
  Node* cells = Node::create();
  cells->setContentSize({100, 400});
  ScrollView* view = ScrollView::create(Size{100, 100}, cells);
  view->setPosition(50, 60);
  scene()->addChild(view);
  Node* cell = Node::create();
  cell->setPosition(50, 350);
  cells->addChild(cell);
  // The view shows 0 to 100 of the content and the cell lies at 350; an offset of -300 brings it
  // to 50.
  EXPECT_FALSE(IsNodeInScrollViewVisibleRect(view, cell));
  view->setContentOffset({0, -300});
  EXPECT_TRUE(IsNodeInScrollViewVisibleRect(view, cell));
}

TEST_F(Helpers, OpenAndCloseWindows) {
  const Ref<Node> window = Node::create();
  scene()->addChild(window);
  SetPopAnimation(window, 0.3f, true);
  EXPECT_EQ(window->getScale(), 0);
  frame(0.2f);
  EXPECT_GT(window->getScale(), 1) << "a little too far";
  // Closed before it is quite open, and by two taps.
  SetExitAcimationAndRemoveNode(window);
  frame(0.2f);
  SetExitAcimationAndRemoveNode(window);
  // The window is gone 0.31 seconds after the first call; the second one in between didn't hold
  // that up.
  frame(0.11f);
  EXPECT_EQ(window->getParent(), nullptr);

  SetExitAcimationAndRemoveNode(nullptr);
  const Ref<Node> unseen = Node::create();
  Node::create()->addChild(unseen);
  // No frame runs before the check: a window outside the running scene is taken off at once.
  SetExitAcimationAndRemoveNode(unseen);
  EXPECT_EQ(unseen->getParent(), nullptr);

  scene()->addChild(Node::create(), 10, 174);
  clearTips();
  EXPECT_EQ(scene()->getChildByTag(174), nullptr);
  // A second call finds nothing under the tag and has to bear that.
  clearTips();
}

TEST_F(Helpers, SetUpButtonsOfSceneFiles) {
  ControlButton* button = ControlButton::create("Close", "HYb1gj", 12.f);
  button->setPreferredSize({40, 40});
  button->setPosition(100, 100);
  Node* group = Node::create();
  // A child that isn't a button, which SetControlBtnSwallowAndPriority() has to pass over.
  group->addChild(Sprite::create());
  group->addChild(button);
  scene()->addChild(group);
  int clicks = 0;
  button->onClick(call(button, [&] { ++clicks; }));

  RepairCloseButton(button);
  tap({100, 100});
  EXPECT_EQ(clicks, 1) << "an invisible button still works";
  EXPECT_EQ(reachedBelow(), 0);
  // With false the button still clicks, and the touch goes on to the layer below as well.
  SetControlBtnSwallowAndPriority(group->getChildren(), false, -130);
  tap({100, 100});
  EXPECT_EQ(clicks, 2);
  EXPECT_EQ(reachedBelow(), 1);

  SetControlButtonTitle(button, "Go");
  for (const ControlState state : {ControlState::Normal, ControlState::Highlighted, ControlState::Disabled})
    EXPECT_EQ(button->getTitleForState(state), "Go");
}
