#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportParts.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpTargetLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"
#include "engine/scene/Director.h"

using namespace eng;

void BattleReportLayer::show(const BattleReport& report) {
  std::vector<int> players = {report.attacker.playerID, report.defender.playerID};
  for (const CBattleResult& ally : report.allies) players.push_back(ally.playerID);
  std::erase_if(players,
                [](int id) { return localData<LocalMilitaryData>()->GetArmyDataFromID(id) != nullptr; });
  Node* scene = Director::shared()->getRunningScene();
  const auto open = [scene, report](bool) { scene->addChild(create(report), 10, 0); };
  netModule<PlayerInfoModule>()->CTS_PlayersInfo(players, call(scene, open));
}

const CBattleResult& BattleReportLayer::own() const {
  const bool attacked = report_.attacker.playerID == GeneralDataManage::sharedInstance()->GetPlayID();
  return attacked ? report_.attacker : report_.defender;
}

const CBattleResult& BattleReportLayer::other() const {
  return own().attacker ? report_.defender : report_.attacker;
}

bool BattleReportLayer::init(const BattleReport& report) {
  if (!WindowLayer::init(LocalizedString("战报", "标题"))) return false;
  report_ = report;
  const auto turnBack = [this] {
    playWAV("Sound/btn_click.wav");
    turnTo(false);
  };
  back_ = parts::button(getMenu(), "btn_back", {28, 304}, call(this, turnBack));
  back_->setScale(0.8f);
  resultPage_ = createResultPage();
  detailPage_ = createDetailPage();
  for (Node* page : {resultPage_.get(), detailPage_.get()}) {
    page->setPosition(5, 5);
    addChild(page);
  }
  turnTo(false);
  offerForTutorial();
  return true;
}

void BattleReportLayer::close() {
  const Ref<Node> alive(this);
  removeFromParent();
  GuideRegister::sharedInstance()->checkStartStep();
}

void BattleReportLayer::turnTo(bool details) {
  resultPage_->setVisible(!details);
  detailPage_->setVisible(details);
  back_->setVisible(details);
}

Node* BattleReportLayer::createResultPage() {
  Node* page = Node::create();
  const bool won = own().won;
  parts::text(
      page, won ? LocalizedString("您胜利了!", "战斗结果标题") : LocalizedString("您失败了!", "战斗结果标题"),
      {210, 257}, 16);
  parts::sprite(page, "dividing_line.png", {210, 245});
  parts::sprite(page, won ? "Battle_Win_Bg.png" : "Battle_Lose_Bg.png", {210, 198});
  parts::sprite(page, won ? "Battle_Win.png" : "Battle_Lose.png", {84, 204});
  Node* goods = createGoods();
  goods->setPosition(45, 118);
  page->addChild(goods);
  parts::sprite(page, "dividing_line.png", {210, 114});
  Node *left = createSummary(own()), *right = createSummary(other());
  left->setPosition(45, 50);
  right->setPosition(235, 50);
  page->addChild(left);
  page->addChild(right);
  parts::text(page, "VS", {210, 80}, 14);

  Menu* menu = Menu::create();
  page->addChild(menu);
  const auto turn = [this] {
    playWAV("Sound/btn_click.wav");
    turnTo(true);
  };
  parts::button(menu, "btn_small_null", {210, 32}, call(this, turn), LocalizedString("详细数据", "按钮标题"),
                14);
  return page;
}

Node* BattleReportLayer::createSummary(const CBattleResult& side) {
  Node* summary = Node::create();
  Node* picture = CreateSidePicture(side);
  picture->setPosition(22, 32);
  summary->addChild(picture);
  const ArmyDataClass* monster = localData<LocalMilitaryData>()->GetArmyDataFromID(side.playerID);
  const PlayerInfo* player = playerData<GamePlayerInfoManage>()->GetPlayInfo(side.playerID);
  int count = 0, lost = 0;
  for (const int soldiers : side.counts) count += soldiers;
  for (const int soldiers : side.losses) lost += soldiers;
  const std::string name = monster
                               ? LocalDataManage::SharedIntance()->GetPropertyName(side.playerID, "Monster")
                           : player ? player->nickname
                                    : std::to_string(side.playerID);
  const std::string lines[] = {
      LocalizedString(side.attacker ? "攻方:" : "守方:") + name,
      LocalizedFormat("等级:%d", "玩家等级",
                      {monster  ? monster->GetArmyLevel()
                       : player ? player->lordLevel
                                : 0}),
      monster ? LocalizedString("部队总数:--", "部队总数")
              : LocalizedFormat("部队总数:%d", "部队总数", {count}),
      monster ? LocalizedString("幸存数量:--", "幸存数量")
              : LocalizedFormat("幸存数量:%d", "幸存数量", {count - lost}),
  };
  float y = 54;
  for (const std::string& line : lines) {
    parts::text(summary, line, {54, y}, 12, parts::kLeft);
    y -= 15;
  }
  return summary;
}

Node* BattleReportLayer::createGoods() {
  constexpr float kWidth = 70;
  constexpr int kVisible = 4;
  std::vector<PrizeGoodStruct> goods;
  const std::pair<int, int> values[] = {{Property::Experience, own().experience},
                                        {Property::Magicka, own().magicka},
                                        {Property::Gold, own().gold}};
  for (const auto& [id, count] : values)
    if (count > 0) goods.push_back({0, id, count});
  goods.insert(goods.end(), own().prizes.begin(), own().prizes.end());

  Node* strip = Node::create();
  const bool lost = !own().won && !IsMonster(other());
  parts::text(strip,
              lost ? LocalizedString("损失:", "战斗获得物品") : LocalizedString("获得:", "战斗获得物品"),
              {0, 18}, 12, parts::kLeft);
  Node* cells = Node::create();
  cells->setContentSize({kWidth * float(goods.size()), 36});
  Menu* menu = Menu::create();
  cells->addChild(menu);
  for (size_t i = 0; i < goods.size(); ++i) {
    const int id = goods[i].id, count = goods[i].count;
    const float x = kWidth * float(i) + 18;
    const auto tell = [this, id](Node* button) {
      removeChildByTag(ItemShowLayer::kTag);
      if (id == Property::Experience || id == Property::Magicka || id == Property::Gold) return;
      if (!GoodsRules::isEquipment(id)) return ItemShowLayer::create(id)->showOnWindow(this, button, 70);
      EquipShowLayer* card = EquipShowLayer::createFromSceneFile({.id = id}, false, nullptr, false);
      card->setOperateTitleDelegate(LocalizedString("确定", "确定"), {});
      card->showOnScreen(button);
    };
    MenuItem* cell = parts::button(menu, "tab1_image_bg", {x, 18}, call(this, tell));
    cell->setScale(0.6f);
    cell->setTag(id);
    Sprite* picture = GetSpriteById(id);
    picture->setPosition(x, 18);
    picture->setScale(id < 20000 ? 0.8f : 0.5f);
    cells->addChild(picture);
    parts::text(cells, "x" + (count > 100000 ? ConvertThousandToK(count) : std::to_string(count)),
                {x + 16, 18}, 10, parts::kLeft);
  }
  auto* view = ScrollView::create(Size{kWidth * kVisible, 36}, cells);
  view->setDirection(ScrollDirection::Horizontal);
  view->setPosition(38, 0);
  strip->addChild(view);
  if (goods.size() > kVisible) {
    moreGoods_ = parts::sprite(strip, "btn_right_small_normal.png", {330, 18}, 0.7f);
    moreGoods_->setName("more");
  }
  view->setDelegate(this);
  return strip;
}

void BattleReportLayer::scrollViewDidScroll(ScrollView* goods) {
  const float hidden = goods->getContainer()->getContentSize().width - goods->getViewSize().width;
  if (moreGoods_) moreGoods_->setVisible(-goods->getContentOffset().x < hidden - 1);
}

Node* BattleReportLayer::createDetailPage() {
  constexpr Vec2 kLeft{12, 55}, kRight{217, 55};
  Node* page = Node::create();
  const auto add = [page](const CBattleResult& side, Vec2 place) {
    Node* table = CreateArmyTable(side);
    table->setPosition(place);
    page->addChild(table);
    return table;
  };
  const Vec2 column = own().attacker ? kRight : kLeft;
  add(report_.attacker, own().attacker ? kLeft : kRight);
  defenders_.push_back(add(report_.defender, column));
  for (const CBattleResult& ally : report_.allies) defenders_.push_back(add(ally, column));
  Node* losses = CreateCityLosses(report_.defender, !own().attacker);
  losses->setPosition(20, 16);
  page->addChild(losses);
  if (defenders_.size() == 1) return page;

  Menu* menu = Menu::create();
  page->addChild(menu, 1);
  previous_ =
      parts::button(menu, "btn_left", column + Vec2{190, 214}, call(this, [this] { turnDefenders(-1); }));
  next_ = parts::button(menu, "btn_right", column + Vec2{190, 192}, call(this, [this] { turnDefenders(1); }));
  for (const Ref<MenuItem>& button : {previous_, next_}) button->setScale(0.6f);
  next_->setName("next");
  turnDefenders(0);
  return page;
}

void BattleReportLayer::turnDefenders(int step) {
  defender_ += step;
  for (int i = 0; i < int(defenders_.size()); ++i) defenders_[i]->setVisible(i == defender_);
  previous_->setVisible(defender_ > 0);
  next_->setVisible(defender_ + 1 < int(defenders_.size()));
}

void BattleReportLayer::offerForTutorial() {
  auto* guide = GuideRegister::sharedInstance();
  if (guide->getCurStep() == GuideStep::SeeVictory) {
    // The tutorial goes on in the city. The rows of the target picker need the expedition window.
    if (auto* targets = ExpTargetLayer::Instance()) targets->removeFromParent();
    if (auto* expedition = ExpeditionLayer::Instance()) expedition->removeFromParent();
    guide->startStep(GuideStep::SeeVictory);
  }
  guide->offer(GuideStep::CloseReport, getMenu()->getChildren().front());
}
