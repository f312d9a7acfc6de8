#include "GameLayer/LayerModule/BattleReportLayer/BattleReportParts.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/RoleLayer/DownIcon.h"
#include "LocalizedString.h"

using namespace eng;

bool IsMonster(const CBattleResult& side) {
  return localData<LocalMilitaryData>()->GetArmyDataFromID(side.playerID) != nullptr;
}

std::string SideWord(const CBattleResult& side) {
  return LocalizedString(side.attacker ? "攻方" : "守方", "攻防双方");
}

Node* CreateSidePicture(const CBattleResult& side) {
  Node* frame = Node::create();
  const PlayerInfo* player = playerData<GamePlayerInfoManage>()->GetPlayInfo(side.playerID);
  Node* picture = IsMonster(side) ? static_cast<Node*>(GetSpriteById(side.playerID))
                                  : DownIcon::create(side.playerID, player ? player->iconId : 0);
  picture->setScale(0.75f);
  frame->addChild(picture);
  parts::sprite(frame, "main_head_new.png", {});
  return frame;
}

Node* CreateArmyTable(const CBattleResult& side) {
  constexpr float kColumns[] = {36, 102, 160};
  Node* table = Node::create();
  parts::panel(table, {97, 85}, {200, 180});
  Node* picture = CreateSidePicture(side);
  picture->setPosition(40, 200);
  table->addChild(picture);
  parts::text(table, SideWord(side) + (side.won ? "-Winner" : "-Loser"), {76, 210}, 16, parts::kLeft);
  const PlayerInfo* player = playerData<GamePlayerInfoManage>()->GetPlayInfo(side.playerID);
  const bool monster = IsMonster(side);
  const std::string place =
      player ? std::to_string(player->cellX) + "," + std::to_string(player->cellY) : "0,0";
  parts::text(table, monster ? "--" : std::to_string(side.playerID) + ",(" + place + ")", {76, 190}, 12,
              parts::kLeft);

  const auto addRow = [&](float y, const std::array<std::string, 3>& texts) {
    for (int i = 0; i < 3; ++i) parts::text(table, texts[i], {kColumns[i], y});
  };
  addRow(160, {LocalizedString("军队", "军队"), LocalizedString("部队总数", "部队总数"),
               LocalizedString("幸存数量", "幸存数量")});
  for (int i = 0; i < 6; ++i) {
    const int count = side.counts[i], left = count - side.losses[i];
    addRow(136 - 24 * float(i),
           {GetGoodsName(Property::FirstSoldier + i), monster ? "--" : std::to_string(count),
            monster ? "--" : std::to_string(left)});
  }
  return table;
}

Node* CreateCityLosses(const CBattleResult& defender, bool own) {
  Node* strip = Node::create();
  const bool monster = IsMonster(defender);
  parts::text(strip,
              own ? LocalizedString("己方损失:", "己方损失") : LocalizedString("敌方损失:", "敌方损失"),
              {0, 23}, 12, parts::kLeft);
  for (int i = 0; i < 3; ++i) {
    const float x = 74 + 65 * float(i);
    parts::sprite(strip, "Battle_cityLost_" + std::to_string(i) + ".png", {x, 23}, 0.24f);
    parts::text(strip, monster ? "--" : std::to_string(defender.defencesLost[i]), {x + 14, 23}, 10,
                parts::kLeft);
  }
  const std::string text =
      monster ? std::string(LocalizedString("受损文明度:--  ", "文明度")) + LocalizedString("城墙:--", "城墙")
              : LocalizedFormat("受损文明度:%d  ", "文明度", {defender.gloryLost}) +
                    LocalizedFormat("城墙:%d/%d", "城墙", {defender.wallAfter, defender.wallBefore});
  parts::text(strip, text, {60, 7}, 10, parts::kLeft);
  return strip;
}
