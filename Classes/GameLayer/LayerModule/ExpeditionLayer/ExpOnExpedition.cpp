#include "GameLayer/LayerModule/ExpeditionLayer/ExpOnExpedition.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameLayer/LayerModule/ExpeditionLayer/Targets.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

namespace {

/// One army, which the row finds again by its target and its begin.
class MarchRow : public ListRow {
 public:
  static MarchRow* create(int number, const BattleInfo& march) {
    return eng::create<MarchRow>(number, march);
  }
  bool init(int number, const BattleInfo& march) {
    if (!ListRow::init()) return false;
    target_ = march.GetAttackPlayID();
    begin_ = march.GetDateBeginTime();
    supports_ = march.GetAttackType() == BattleSupport;
    const char* const purposes[] = {"掠夺", "掠夺", "摧毁", "支援"};
    addText(LocalizedString(purposes[march.GetAttackType()], "ExpPersonalTableViewCell目的"), 20);
    addText(LocalizedString("军队", "军队个数") + std::to_string(number), 66);
    state_ = addText("", 126);
    name_ = addText("", 194);
    time_ = addText("", 290);
    recall_ = addButton(LocalizedString("召回"), 364, call(this, &MarchRow::recall));
    update(march);
    return true;
  }
  bool shows(const BattleInfo& march) const { return march.CheckBattle(target_, begin_); }
  void update(const BattleInfo& march) {
    const char* const states[] = {"前往", "战争", "返回", "返回", "驻守"};
    name_->setString(TargetName(target_));
    state_->setString(LocalizedString(states[march.GetBattleState()], "ExpPersonalTableViewCell状态"));
    time_->setString(ConvertSecondToTime(march.GetChangedLeftTime()));
    recall_->setEnabled(march.GetBattleState() != BattleReturning && march.GetBattleState() != BattleHome);
  }

 private:
  void recall() {
    auto* barracks = netModule<BarbackNetModule>();
    supports_ ? barracks->CTS_CallBackDispatch(target_)
              : barracks->CTS_ReCallCampainer_attackID(begin_.text(), target_);
  }

  int target_ = 0;
  GameDate begin_;
  bool supports_ = false;
  Ref<Label> state_, name_, time_;
  Ref<MenuItem> recall_;
};

}  // namespace

bool ExpOnExpedition::init() {
  list_ = HeadedList::create({{"目的", "", 37},
                              {"军队", "", 83},
                              {"状态", "", 143},
                              {"目标", "", 211},
                              {"剩余时间", "", 307},
                              {"操作", "", 381}});
  addChild(list_);
  refresh();
  schedule(call(this, &ExpOnExpedition::updateTimes), 0.5f);
  return true;
}

void ExpOnExpedition::refresh() {
  std::vector<Node*> rows;
  std::vector<int> players;
  auto* battles = playerData<BattleDataManage>();
  for (int i = 0; const BattleInfo* march = battles->GetBattleInfo(i); ++i) {
    rows.push_back(MarchRow::create(i + 1, *march));
    if (march->GetAttackType() != BattleMonster) players.push_back(march->GetAttackPlayID());
  }
  list_->setRows(rows);
  FetchPlayers(players, asked_);
}

void ExpOnExpedition::updateTimes() {
  auto* battles = playerData<BattleDataManage>();
  const NodeList rows = list_->getRows();
  if (int(rows.size()) != battles->GetBattleCount()) return refresh();
  for (size_t i = 0; i < rows.size(); ++i) {
    auto* row = static_cast<MarchRow*>(rows[i]);
    const BattleInfo& march = *battles->GetBattleInfo(int(i));
    if (!row->shows(march)) return refresh();
    row->update(march);
  }
}
