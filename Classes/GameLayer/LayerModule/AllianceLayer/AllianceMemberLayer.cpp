/*
 * Lists the president, managers and members of the player's alliance, with a button to act on
 * each. It works in two steps that are given to follow(): readEntries() gathers what the rows
 * show, and showEntries() builds the rows from that. readEntries() also hands the listed players
 * to FetchPlayers(), since names, levels and places come from the player records.
 */
#include "GameLayer/LayerModule/AllianceLayer/AllianceMemberLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "GameLayer/LayerModule/AllianceLayer/MemberOperateLayer.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

bool AllianceMemberLayer::init() {
  list_ = HeadedList::create(
      {{"名称", "", 70}, {"等级", "", 137}, {"坐标", "", 182}, {"职位", "", 232}, {"贡献值", "", 292}});
  addChild(list_);
  Menu* menu = Menu::create();
  const auto refresh = [] {
    playWAV("Sound/btn_click.wav");
    alliances()->UpdateAInfo();
  };
  parts::button(menu, "btn_green", {382, 237}, call(this, refresh), LocalizedString("刷新"), 10)
      ->setScale(0.85f);
  addChild(menu);
  follow(this, &AllianceMemberLayer::readEntries, &AllianceMemberLayer::showEntries);
  return true;
}

std::vector<AllianceMemberLayer::Entry> AllianceMemberLayer::readEntries() {
  AllianceInfo own;
  std::vector<Entry> entries;
  // No rows while the record isn't there, nor for a player without an alliance.
  if (alliances()->GetAInfo(own) != 0 || own.id == 0) return entries;
  const AllianceRules::Position viewer = alliances()->GetAPos();
  std::vector<int> players;
  const auto add = [&](const AllianceMember& member, AllianceRules::Position position) {
    Entry entry{member, position, MemberName(member.player)};
    entry.mayOperate = AllianceRules::mayOperate(viewer, position);
    // A player who isn't known yet keeps level 0 and place 0,0, and his number for a name.
    if (const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(int(member.player))) {
      entry.level = info->lordLevel;
      entry.x = info->cellX;
      entry.y = info->cellY;
    }
    entries.push_back(entry);
    players.push_back(int(member.player));
  };
  // add() takes the id from the member record, so the leader's gets it from president.
  own.leader.player = own.president;
  add(own.leader, AllianceRules::President);
  for (const AllianceMember& manager : own.managers) add(manager, AllianceRules::Manager);
  for (const AllianceMember& member : own.members) add(member, AllianceRules::Member);
  FetchPlayers(players, asked_);
  return entries;
}

void AllianceMemberLayer::showEntries(const std::vector<Entry>& entries) {
  // Indexed by Position, so the order must match the enum's values.
  static const char* const positions[] = {"", "成员", "元老", "盟主"};
  std::vector<Node*> rows;
  for (const Entry& entry : entries) {
    // The button's callback outlives this loop, so it copies the number instead of holding the
    // entry.
    const unsigned player = entry.member.player;
    ListRow* row = ListRow::create(35.f);
    row->addText(ShortName(entry.name, 12), 53);
    row->addText(std::to_string(entry.level), 120);
    row->addText(std::to_string(entry.x) + "," + std::to_string(entry.y), 165);
    row->addText(LocalizedString(positions[entry.position]), 215);
    row->addText(ConvertThousandToK(entry.member.points) + "/" + ConvertThousandToK(entry.member.contributed),
                 275);
    // Where the player may do nothing, the button stays but is disabled.
    row->addButton(LocalizedString("操作"), 365,
                   call(row, [player] { MemberOperateLayer::create(player)->open(); }))
        ->setEnabled(entry.mayOperate);
    rows.push_back(row);
  }
  list_->setRows(rows);
}
