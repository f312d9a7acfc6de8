#include "server/AllianceOperations.h"
#include "server/Feature.h"
#include "server/Friends.h"
#include "server/Lord.h"
#include "server/Players.h"
#include "server/Quests.h"
#include "server/Recruiting.h"
#include "server/Scouting.h"
#include "server/Smith.h"
#include "server/Support.h"
#include "server/Tutorial.h"
#include "server/Vip.h"
#include "server/WorldMap.h"

namespace server {

const std::vector<const Feature*>& features() {
  static const std::vector<const Feature*> features = {
      // One a line, so that two new ones don't collide.
      // clang-format off
      &kAccounts,
      &kAllianceOperations,
      &kAlliances,
      &kArmy,
      &kAwards,
      &kBag,
      &kCaravan,
      &kChat,
      &kCity,
      &kEffects,
      &kFriends,
      &kLord,
      &kMail,
      &kMarches,
      &kOpponents,
      &kPlayers,
      &kQuests,
      &kRecharge,
      &kRecruiting,
      &kScouting,
      &kSmith,
      &kSupport,
      &kTutorial,
      &kVip,
      &kWars,
      &kWork,
      &kWorldMap,
      // clang-format on
  };
  return features;
}

}  // namespace server
