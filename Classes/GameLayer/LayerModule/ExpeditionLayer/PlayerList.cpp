#include "GameLayer/LayerModule/ExpeditionLayer/PlayerList.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpTargetLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/Targets.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

namespace {

/// What the kinds of lists show differently.
struct Look {
  float level, name, place, state, way, left;  // columns; left 0: none
  const char* states[4];                       // by relation
};
constexpr Look kLooks[] = {
    {18, 76, 151, 212, 263, 0, {"未宣战", "已宣战", "交战", "被宣战"}},
    {18, 76, 151, 212, 263, 0, {"", "", "宣战", "被宣战"}},
    {16, 58, 113, 214, 167, 265, {"", "已宣战", "战斗", ""}},
};

}  // namespace

bool PlayerList::init(Kind kind) {
  kind_ = kind;
  const Look& look = kLooks[kind];
  std::vector<HeadedList::Column> columns = {{"等级", "", look.level},   {"名称", "", look.name},
                                             {"坐标", "", look.place},   {"状态", "", look.state},
                                             {"路程时间", "", look.way}, {"操作", "", 350}};
  if (look.left > 0) columns.push_back({"剩余时间", "", look.left});
  for (auto& column : columns) column.x += 17;
  list_ = HeadedList::create(columns);
  addChild(list_);

  auto* alliances = AllianceInfoDataManage::GetIntance();
  alliances->UpdateAInfo();
  alliances->InOneAllianceWith(0);  // asks for what a choice needs to know
  if (kind == Enemies) netModule<BarbackNetModule>()->CTS_ReqPlayerList(0);
  netModule<BarbackNetModule>()->CTS_RequestAllBattleRelationList(2);
  follow(this, &PlayerList::update);
  return true;
}

PlayerList::Relation PlayerList::relationTo(int player) {
  const auto* relations = playerData<PlayMilitaryRelation>();
  if (relations->CheckPlayInBeginBattle(player)) return Declared;
  if (relations->CheckPlayInBattle(player)) return AtWar;
  return relations->CheckPassivityBattle(player) ? Challenged : Peace;
}

std::vector<PlayerList::Entry> PlayerList::findEntries() const {
  const auto* relations = playerData<PlayMilitaryRelation>();
  std::vector<Entry> entries;
  const auto add = [&entries](int player, Relation relation) {
    entries.push_back({player, relation});
    if (!playerData<GamePlayerInfoManage>()->IsKnown(player)) return;
    const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
    entries.back() = {player, relation, true, info->lordLevel, info->cellX, info->cellY};
  };
  int player, value;
  if (kind_ == Enemies)
    for (int i = 0; relations->GetEnemyPlayID(i, player, value); ++i) add(player, relationTo(player));
  if (kind_ == Battles)
    for (int i = 0; relations->GetBeginBattleTimeClassFromIndex(i, player); ++i) add(player, Declared);
  if (kind_ != Enemies)
    for (int i = 0; relations->GetBattleTimeClassFromIndex(i, player); ++i) add(player, AtWar);
  if (kind_ == Wars)
    for (int i = 0; i < relations->GetPassivityBattleCount(); ++i)
      add(relations->GetPassivityBattlePlayID(i), Challenged);
  return entries;
}

void PlayerList::update() {
  const std::vector<Entry> entries = findEntries();
  if (entries != entries_) {
    entries_ = entries;
    times_.clear();
    std::vector<Node*> rows;
    for (const Entry& entry : entries_) rows.push_back(createRow(entry));
    list_->setRows(rows);
    std::vector<int> players;
    for (const Entry& entry : entries_) players.push_back(entry.player);
    FetchPlayers(players, asked_);
  }
  showTimes();
}

void PlayerList::showTimes() {
  const auto* relations = playerData<PlayMilitaryRelation>();
  for (size_t i = 0; i < times_.size(); ++i) {
    const int player = entries_[i].player;
    const CBattleTimeClass* timer = entries_[i].relation == Declared
                                        ? relations->GetBeginBattleTimeClassFromPlayID(player)
                                        : relations->GetBattleTimeClassFromPlayID(player);
    times_[i]->setString(ConvertSecondToTime(timer ? timer->GetLeftTime() : 0));
  }
}

Node* PlayerList::createRow(const Entry& entry) {
  const Look& look = kLooks[kind_];
  const int id = entry.player;
  ListRow* row = ListRow::create();
  row->addText(TargetName(id), look.name);
  row->addText(LocalizedString(look.states[entry.relation], "宣战关系"), look.state);
  if (look.left > 0) times_.push_back(row->addText("", look.left));
  if (entry.known) {
    row->addText(std::to_string(entry.level), look.level);
    row->addText(std::to_string(entry.x) + "," + std::to_string(entry.y), look.place);
    row->addText(ConvertSecondToTime(TimeToPlayer(id).seconds), look.way);
  }
  const bool declares = kind_ == Enemies && entry.relation <= Declared;
  MenuItem* select = row->addButton(LocalizedString(declares ? "宣战" : "选择", "交战中－选择按钮标题"), 373,
                                    call(this, [this, id] { press(id); }));
  select->setEnabled(entry.relation != Declared);
  MenuItem* scouts = row->addButton(LocalizedString("侦查", "交战中－侦查按钮标题"), 321,
                                    call(row, [id] { ScoutPlayer(id); }));
  for (MenuItem* button : {select, scouts}) button->setScale(0.85f);
  return row;
}

void PlayerList::press(int player) {
  if (kind_ == Battles) return choose(player);
  FetchPlayer(player, call(this, [this, player] { choose(player); }));
}

const char* PlayerList::refusal(int id) const {
  auto* players = playerData<GamePlayerInfoManage>();
  const PlayerInfo* player = players->GetPlayInfo(id);
  const bool allied = AllianceInfoDataManage::GetIntance()->InOneAllianceWith(unsigned(id));
  const char* const alliance = "同一盟内玩家不能攻打";
  if (kind_ == Battles && allied) return alliance;
  if (const char* text = StateRefusal(
          cityValue(Property::CityState),
          {"你处于新手保护状态,无法开战!", "你处于免战状态,无法开战!", "你已经被流放,不能开战!"}))
    return text;
  if (!player) return "";
  if (const char* text = StateRefusal(player->state, {"该玩家处于新手保护状态,无法攻打",
                                                      "该玩家处于免战状态,不能攻打", "该玩家已被流放."}))
    return text;
  return kind_ == Enemies && allied ? alliance : nullptr;
}

void PlayerList::choose(int player) {
  const auto tell = [](const char* text) {
    if (*text) AlertTell(LocalizedString(text));
  };
  if (const char* text = refusal(player)) return tell(text);
  if (kind_ == Enemies) {
    const Relation relation = relationTo(player);
    if (relation == Peace) return netModule<BarbackNetModule>()->CTS_DeclareWar(player);
    if (relation == Declared) return tell("已对该玩家宣战");
  }
  if (kind_ != Battles) ExpTargetLayer::Instance()->close();
  ExpeditionLayer::Instance()->setEnemy(player);  // may end this list
}
