/*
 * Lists the allied armies from BattleDataManage, one row each, with buttons for details and
 * withdrawal. init builds the empty list, asks the server for the armies and hands update to
 * follow. update makes new rows when the owners differ from those in owners_ and otherwise just
 * refills the rows it has. A row keeps the owner and army of its last filling, and its buttons
 * work on these.
 */
#include "GameLayer/LayerModule/BarracksLayer/AlliedArmies.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BarracksLayer/AllianceDetailLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/Targets.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

namespace {

// The details window with a button to leave it. Its height of 230 puts the lowest line of the
// table at 230 - 148 = 82, clear of the button at 36.
class SingleAlliesInfoView : public AllianceDetailLayer {
 public:
  static SingleAlliesInfoView* create(const PlayerArmyInfo& army) {
    return eng::create<SingleAlliesInfoView>(army);
  }
  bool init(const PlayerArmyInfo& army) {
    if (!AllianceDetailLayer::init(army, 230)) return false;
    const auto leave = [this] {
      playWAV("Sound/btn_click.wav");
      close();
    };
    parts::button(getMenu(), "btn_small_null", {165, 36}, call(this, leave),
                  LocalizedString("确定", "SingleAlliesInfoView---确定"), 14);
    return true;
  }
};

class SingleAlliesCell : public ListRow {
 public:
  ENG_CREATE(SingleAlliesCell)
  bool init() override {
    if (!ListRow::init()) return false;
    name_ = addText("", 40);
    state_ = addText("", 126);
    time_ = addText("", 212);
    // Both handlers read army_ and owner_ when pressed, not when made, so they stay right after
    // the row is filled again.
    details_ = addButton(LocalizedString("详情", "SingleAlliesCell--详情"), 300,
                         call(this, [this] { SingleAlliesInfoView::create(army_)->open(10, 72); }));
    withdraw_ =
        addButton(LocalizedString("撤军", "SingleAlliesCell--撤军"), 360,
                  call(this, [this] { netModule<BarbackNetModule>()->CTS_RemoveFriendDispatch(owner_); }));
    return true;
  }
  void setContentByStruct(const BattleInfo& march) {
    const char* const states[] = {"出征", "战争", "回程", "到达", "盟军驻守"};
    // The state is used as an index, so the order of the captions must match the state numbers,
    // which have to lie between 0 and 4.
    const char* state = states[march.GetBattleState()];
    owner_ = march.GetAttackPlayID();
    army_ = march.GetArmyInfo();
    name_->setString(TargetName(owner_));
    state_->setString(LocalizedString(state, (std::string("SingleAlliesCell -- ") + state).c_str()));
    time_->setString(ConvertSecondToTime(march.GetChangedLeftTime()));
    // An army can be inspected or sent away once it is stationed. In the other states both buttons
    // are disabled.
    for (const Ref<MenuItem>& button : {details_, withdraw_})
      button->setEnabled(march.GetBattleState() == BattleStationed);
  }

 private:
  int owner_ = 0;
  PlayerArmyInfo army_;
  Ref<Label> name_, state_, time_;
  Ref<MenuItem> details_, withdraw_;
};

}  // namespace

bool AlliedArmies::init() {
  list_ = HeadedList::create({{"盟军", "CityWallGarrisonView ---- 盟军", 57},
                              {"状态", "CityWallGarrisonView ---- 状态", 143},
                              {"剩余时间", "CityWallGarrisonView ---- 剩余时间", 229},
                              {"君主操作", "CityWallGarrisonView ---- 君主操作", 347}});
  addChild(list_);
  count_ = parts::text(this, "", {412, 272}, 12, parts::kRight);
  count_->setColor(colors::white);  // on the frame
  netModule<BarbackNetModule>()->CTS_RequestAllyDispatchInfo();
  // Comes last, since update writes to the list and the count made above.
  follow(this, &AlliedArmies::update);
  return true;
}

void AlliedArmies::update() {
  auto* battles = playerData<BattleDataManage>();
  // The owners are gathered up to the first index that gives no army. An owner with two armies
  // appears twice and so gets two rows.
  std::vector<int> owners;
  for (int i = 0; const BattleInfo* army = battles->GetAllyBattleInfo(i); ++i)
    owners.push_back(army->GetAttackPlayID());
  // The order counts too: going from owners 7, 9 to 9, 7 makes new rows, while a change in state
  // or remaining time alone keeps them.
  if (owners != owners_) {
    owners_ = owners;
    std::vector<Node*> rows;
    while (rows.size() < owners.size()) rows.push_back(SingleAlliesCell::create());
    list_->setRows(rows);
  }
  // There are as many rows as armies were counted above, so the lookup for each row finds an army.
  const NodeList rows = list_->getRows();
  for (size_t i = 0; i < rows.size(); ++i)
    static_cast<SingleAlliesCell*>(rows[i])->setContentByStruct(*battles->GetAllyBattleInfo(int(i)));
  count_->setString(LocalizedString("盟军军数上限:", "CityWallGarrisonView --驻军上限") +
                    std::to_string(owners.size()) + "/" + std::to_string(HelpLimit()));
  FetchPlayers(owners, asked_);
}
