#pragma once

#include <set>
#include <string>
#include <vector>

#include "server/Accounts.h"
#include "server/Alliances.h"
#include "server/Army.h"
#include "server/Awards.h"
#include "server/Bag.h"
#include "server/Battles.h"
#include "server/Caravan.h"
#include "server/Chat.h"
#include "server/City.h"
#include "server/Effects.h"
#include "server/Friends.h"
#include "server/Mail.h"
#include "server/Marches.h"
#include "server/Opponents.h"
#include "server/Quests.h"
#include "server/Recruiting.h"
#include "server/Smith.h"
#include "server/Values.h"
#include "server/Vip.h"
#include "server/Wars.h"
#include "server/Work.h"

namespace server {

/// `WorldFile.cpp` writes its members to the world's file.
struct Player {
  int id = 0;
  time_t asOf = 0;     ///< up to when everything that grows has been added
  time_t nextDue = 0;  ///< what the world's queue has

  std::vector<Account> accounts;
  bool banned = false;

  std::string name;  ///< empty until the role is created
  int icon = 0;
  int x = -1, y = -1;  ///< the city's cell on the world map

  // By the ids that docs/protocol.md lists for the main city.
  Values city, lord, army;
  std::vector<Building> buildings;
  std::vector<Work> works;
  ById<int> research;  ///< levels by soldier class
  ById<Troops> troops;
  Marches marches;
  Wars wars;
  BattleCount battles;
  Membership membership;
  Errand errand;
  Opponent opponent;
  time_t raided = 0;  ///< when an opponent last set out against him
  Friends friends;
  Talk talk;
  std::vector<Mail> mails;  ///< the oldest first
  int lastMail = 0;         ///< the highest id that he ever had
  int listedMails[2] = {};  ///< the newest message and the newest letter that his game has listed
  Quests quests;
  ById<int> goods;
  std::vector<Equipment> equipment;
  std::vector<Effect> effects;
  Vip vip;
  Caravan caravan;
  Smith smith;
  Awards awards;

  int tutorialStep = 0;
  int diamondsBought = 0;
  std::set<std::string> payments;  ///< the numbers of those that were credited

  /// Null when the player has none of the type.
  const Account* account(int type) const;
};

}  // namespace server
