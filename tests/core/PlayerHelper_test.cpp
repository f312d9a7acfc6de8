/*
 * Checks how another player is presented: his name, shortened without splitting a character, and
 * his standing, a word together with whether he can be attacked. The standing is put together from
 * his record, the wars with him and, for the player himself, the state of his own city. The data
 * managers are registered by hand and removed at the end.
 */
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"

#include <gtest/gtest.h>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"

// A Chinese character takes 3 bytes in UTF-8. 12 bytes stay whole, 18 come down to 12, 13 letters
// to 10 and 14 to 11; the mixed name of 2 + 12 bytes loses exactly one character.
TEST(PlayerHelper, ANameIsShortAndWhole) {
  for (const auto& [name, shortName] :
       std::vector<std::pair<const char*, const char*>>{{"十字军官", "十字军官"},
                                                        {"晨星骑士团长", "晨星骑士"},
                                                        {"abcdefghijklm", "abcdefghij"},
                                                        {"abcdefghijklmn", "abcdefghijk"},
                                                        {"ab城城城城", "ab城城城"}})
    EXPECT_EQ(ShortName(name), shortName) << name;
}

TEST(PlayerHelper, ProtectionCountsBeforeAWar) {
  constexpr int kOwn = 1000001, kOther = 1000002;
  auto* data = GeneralDataManage::sharedInstance();
  data->SetPlayerID(kOwn);
  data->addManager(new GamePlayerInfoManage);
  data->addManager(new PlayerSceneData);
  data->addManager(new PlayMilitaryRelation);
  AllianceInfoDataManage::GetIntance()->SSendAIDBack(true, kOwn, 0);
  PlayerInfo info;
  info.playerId = kOther;
  // Replaces the record with one in the given state and returns the standing, with "!" added if he
  // can be attacked.
  const auto standing = [&info](int state) {
    info.state = state;
    playerData<GamePlayerInfoManage>()->AddPlayInfo(info);
    const PlayerStanding standing = StandingOf(kOther);
    return standing.text + std::string(standing.attackable ? "!" : "");
  };
  EXPECT_EQ(standing(0), "正常!");
  auto* relations = playerData<PlayMilitaryRelation>();
  relations->AddPassivityBattle(kOther);
  EXPECT_EQ(standing(0), "战斗");
  // Both relations now hold, and the declared war is the one shown.
  relations->AddBeginBattle(kOther);
  EXPECT_EQ(standing(0), "已宣战");
  // The wars are still there, but states 1 to 3 of the record come before them.
  EXPECT_EQ(standing(1), "新手保护");
  EXPECT_EQ(standing(2), "免战");
  EXPECT_EQ(standing(3), "流放");

  EXPECT_EQ(StandingOf(kOwn).text, std::string("正常"));
  EXPECT_FALSE(StandingOf(kOwn).attackable);
  // The player's own standing follows CityState, for which no record of him is needed, and he
  // can't attack himself.
  playerData<PlayerSceneData>()->SetModuleProperty(OperateSet, Property::CityState, 3);
  EXPECT_EQ(StandingOf(kOwn).text, std::string("流放"));
  AllianceInfoDataManage::DestoryIntance();
  GeneralDataManage::destroyInstance();
}
