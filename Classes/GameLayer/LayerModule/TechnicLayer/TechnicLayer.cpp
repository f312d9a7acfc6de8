#include "GameLayer/LayerModule/TechnicLayer/TechnicLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "GameLayer/LayerModule/TechnicLayer/TechnicSoldierCell.h"
#include "GameLayer/LayerModule/TechnicLayer/TechnicSpeedUp.h"
#include "LocalizedString.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

namespace {
// The file's nodes
enum { kClose = 1, kTitle, kChoose, kSwipe, kTimeCaption, kTimeLeft, kSpeedUpCaption, kSpeedUp, kSoldier };
}  // namespace

TechnicLayer* TechnicLayer::createWithBuilding(int serial) {
  auto* window = readScene<TechnicLayer>("TechnicLayer");
  window->serial_ = serial;
  const BuildStruct* academy = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial);
  window->getChildByTag<BitmapLabel>(kTitle)->setString(
      LocalizedFormat("魔法学院 等级%d", "魔法学院标题-等级", {academy ? academy->level : 0}));
  return window;
}

const SceneBinding<TechnicLayer>& TechnicLayer::sceneBinding() {
  static const SceneBinding<TechnicLayer> binding = {clicks({{kSpeedUp, &TechnicLayer::speedUp}})};
  return binding;
}

void TechnicLayer::onNodeLoaded(Node* node, SceneReader* reader) {
  WindowLayer::onNodeLoaded(node, reader);
  getChildByTag<BitmapLabel>(kChoose)->setString(
      LocalizedString("请选择研究对象", "TechnicLayer -- 请选择研究对象"));
  getChildByTag<Label>(kSwipe)->setString(
      LocalizedString("滑动屏幕以查看完整列表", "TechnicLayer -- 滑动屏幕以查看完整列表"));
  getChildByTag<Label>(kTimeCaption)->setString(LocalizedString("剩余时间:", "TechnicLayer -- 剩余时间"));
  getChildByTag<Label>(kSpeedUpCaption)
      ->setString(LocalizedString("立刻完成研究：", "TechnicLayer -- 立刻完成研究"));
  SetControlButtonTitle(getChildByTag<ControlButton>(kSpeedUp), LocalizedString("加速", "状态栏标题"));
  addSoldierCell();
  follow(this, &TechnicLayer::refreshLayer);
  NotificationCenter::shared()->observe("TECHNIC_SOLDIER_CELLS_REFRESH",
                                        call(this, &TechnicLayer::researched));
}

void TechnicLayer::addSoldierCell() {
  constexpr float kGap = 12, kWidth = 132;
  Node* strip = Node::create();
  for (int i = 0; i < 6; ++i) {
    auto* cell = TechnicSoldierCell::createWithSoldier(Property::FirstSoldier + i);
    cell->setPosition(kGap + (kWidth + kGap) * float(i), 0);
    strip->addChild(cell, 0, i);
  }
  strip->setContentSize({kGap + (kWidth + kGap) * 6, 180});
  auto* cells = ScrollView::create(Size{406, 180}, strip);
  cells->setDirection(ScrollDirection::Horizontal);
  cells->setPosition(37, 91);
  addChild(cells, 0, 100);
  if (GuideRegister::sharedInstance()->getCurStep() != GuideStep::ChooseResearch) return;
  scheduleOnce(call(this,
                    [strip] {
                      auto* first = strip->getChildByTag<TechnicSoldierCell>(0);
                      GuideRegister::sharedInstance()->offer(GuideStep::ChooseResearch,
                                                             first->getControlButton());
                    }),
               0.5f);
}

void TechnicLayer::refreshLayer() {
  const TimeStruct* research = playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeTechnic);
  const bool researching = research && research->seconds > 0;
  for (const int tag : {kChoose, kSwipe}) getChildByTag(tag)->setVisible(!researching);
  for (const int tag : {kTimeCaption, kTimeLeft, kSpeedUpCaption, kSpeedUp, kSoldier})
    getChildByTag(tag)->setVisible(researching);
  auto* guide = GuideRegister::sharedInstance();
  if (researching) {
    getChildByTag<BitmapLabel>(kTimeLeft)->setString(GetTimeStringBySeconds(research->seconds));
    getChildByTag(kSoldier)->getChildByTag<Sprite>(1)->setDisplayFrame(GetSoldierFrame(research->id));
    if (std::exchange(wasResearching_, true)) return;
    const int step = guide->getCurStep();
    if (step == GuideStep::ChooseResearch || step == GuideStep::BeginResearch)
      guide->skipStep(GuideStep::HastenResearch - step);  // he began it by himself
    guide->offer(GuideStep::HastenResearch, getChildByTag(kSpeedUp));
  } else if (const int step = guide->getCurStep();
             wasResearching_ && (step == GuideStep::HastenResearch || step == GuideStep::FinishResearch)) {
    // It ended before he could speed it up.
    guide->skipStep(GuideStep::CloseAcademy - step, getChildByTag(kClose));
  }
}

void TechnicLayer::researched() {
  if (GuideRegister::sharedInstance()->getCurStep() == GuideStep::CloseAcademy)
    GuideRegister::sharedInstance()->offer(GuideStep::CloseAcademy, getChildByTag(kClose));
}

void TechnicLayer::speedUp() {
  TechnicSpeedUp::createForResearch(false)->open();
}

void TechnicLayer::close() {
  ReopenBuildingMenu(serial_);
  WindowLayer::close();
}
