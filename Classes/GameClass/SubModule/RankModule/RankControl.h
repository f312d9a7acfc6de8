#pragma once

#include <string>
#include <vector>

#include "GameClass/DefineModule/BaseControl.h"
#include "engine/base/Callback.h"
#include "engine/base/Json.h"
#include "engine/net/Http.h"

/// The boards on which players and alliances are ranked, by the numbers that the web host gives them.
enum RankType { RankLord, RankCity, RankAlliance, RankBattle, RankMagicka, RankGold };

struct RankPage {
  int page = 0, pages = 0;      ///< counted from 1
  std::string ownRank;          ///< the player's, "0" where he isn't on the board
  std::string refreshTime;      ///< when the board was reckoned
  std::vector<eng::Json> rows;  ///< objects, by the names of docs/protocol.md
};

/// Fetches the boards from the web host.
class RankControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::Rank;
  RankControl() : BaseControl(kModuleID) {}

  /// Fetches a page under the busy indicator. A failure is told to the player, and `done` isn't called.
  /// Neither is it when another page was asked for before the answer came.
  void RequestRankData(int page, RankType type, eng::Callback<const RankPage&> done);

 private:
  int requests_ = 0;
};
