#include "GameLayer/LayerModule/ExpeditionLayer/ExpAlliance.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/Targets.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

bool ExpAlliance::init() {
  list_ = HeadedList::create({{"君主", "", 62},
                              {"请求时间", "", 167},
                              {"支援军数", "", 259},
                              {"路程时间", "", 322},
                              {"操作", "", 381}});
  addChild(list_);
  AllianceInfoDataManage::GetIntance()->ClearAllianceTroopDispatch();
  follow(this, &ExpAlliance::findEntries, &ExpAlliance::show);
  return true;
}

std::vector<ExpAlliance::Entry> ExpAlliance::findEntries() {
  auto* alliances = AllianceInfoDataManage::GetIntance();
  AllianceInfo own;
  if (alliances->GetAInfo(own) != 0 || own.id == 0) return {};
  std::vector<ATroopDispatch> requests;
  if (alliances->GetAllianceTroopDispatch(requests) != 0 && !std::exchange(waits_, true))
    CustomIndicator::sharedInstance()->StartRunningWithoutText();  // until the answer
  std::vector<Entry> entries;
  std::vector<int> players;
  for (const ATroopDispatch& request : requests) {
    const int id = int(request.player);
    if (id == GeneralDataManage::sharedInstance()->GetPlayID()) continue;
    entries.push_back({request, TargetName(id), TimeToPlayer(id).seconds});
    players.push_back(id);
  }
  FetchPlayers(players, asked_);
  return entries;
}

void ExpAlliance::show(const std::vector<Entry>& entries) {
  std::vector<Node*> rows;
  for (const Entry& entry : entries) rows.push_back(createRow(entry));
  list_->setRows(rows);
}

Node* ExpAlliance::createRow(const Entry& entry) {
  const ATroopDispatch& request = entry.request;
  ListRow* row = ListRow::create();
  row->addText(entry.name, 45);
  row->addText(request.time, 150);
  row->addText(std::to_string(request.armies) + "/" + std::to_string(HelpLimit()), 242);
  row->addText(ConvertSecondToTime(entry.seconds), 305);
  row->addButton(LocalizedString("支援", "交战中－选择按钮标题"), 364,
                 call(row, [request] { support(request); }));
  return row;
}

void ExpAlliance::support(const ATroopDispatch& request) {
  const int id = int(request.player);
  const PlayerInfo* player = playerData<GamePlayerInfoManage>()->GetPlayInfo(id);
  if (!player) return;
  const char* refusal =
      StateRefusal(cityValue(Property::CityState),
                   {"你处于新手保护状态,无法支援!", "你处于免战状态,无法支援!", "你已经被流放,不能支援!"});
  if (!refusal)
    refusal = StateRefusal(
        player->state, {"该玩家处于新手保护状态,无法支援", "该玩家处于免战状态,不能支援", "该玩家已被流放."});
  if (!refusal && playerData<BattleDataManage>()->GetAllySupportBattle(id))
    refusal = "已经对该玩家支援,若想更改支援兵数请先召回";
  if (!refusal && request.armies >= HelpLimit()) refusal = "已经达到支援上限";
  if (!refusal) return ExpeditionLayer::Instance()->setHelpPlayerID(id);
  if (*refusal) AlertTell(LocalizedString(refusal));
}
