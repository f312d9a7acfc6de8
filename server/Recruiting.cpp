#include "server/Recruiting.h"

#include <sodium.h>

#include <algorithm>

#include "server/Feature.h"
#include "server/Inhabitants.h"

namespace server {

namespace {

constexpr size_t kWithoutAlliance = 13;  // the weakest

struct Start {
  const char *name, *introduction, *notice;
  int level, players;
};
// The introduction names the lord's level that the president asks for.
constexpr Start kStarts[] = {
    {"北境联盟", "君主30级以上，守望相助。", "每日贡献，共守北境。", 7, 12},
    {"雪原之盾", "欢迎君主25级以上的盟友。", "有难必援。", 6, 8},
    {"落日商会", "君主18级即可加入，一起发财。", "别忘了领取联盟福利。", 4, 6},
    {"铁壁同盟", "君主12级以上，不战则守。", "城墙要修好。", 3, 3},
    {"青空之翼", "君主6级以上，一起成长。", "", 2, 2},
    {"晨星旅团", "新手之家，君主1级起。", "人满为患，请勤劳贡献。", 1, 20},
    {"拓荒者", "刚刚起步，君主1级就欢迎你！", "", 1, 1},
};

/// The first number in the introduction.
int wantedLevel(const Alliance& alliance) {
  const size_t digit = alliance.introduction.find_first_of("0123456789");
  return digit == std::string::npos ? 0 : StringToInteger(alliance.introduction.substr(digit));
}

void send(World& world, Player& player) {
  if (player.errand.when == 0) player.errand.when = world.now() + 45 + randombytes_uniform(45);
}
void send(World& world, Player& player, int whom) {
  player.errand.whom.push_back(whom);
  send(world, player);
}

bool isLonely(const Player& player) {
  return isInhabitant(player) && !player.opponent.isOne() && player.membership.isFree() &&
         player.errand.when == 0;
}

/// The alliance that asks for the lowest level invites who was rejected by another.
void tellOthers(World& world, int rejecting, int player) {
  const Alliance* lowest = nullptr;
  for (const auto& [id, alliance] : world.alliances) {
    const Player* president = world.player(alliance.president);
    if (id == rejecting || alliance.isFull() || !president || !isInhabitant(*president)) continue;
    if (!lowest || wantedLevel(alliance) < wantedLevel(*lowest)) lowest = &alliance;
  }
  if (lowest) send(world, *world.player(lowest->president), player);
}

void decide(GameServer& game, const Player& self, int id) {
  World& world = game.world();
  for (const int applicant : std::vector<int>(world.alliances[id].applicants)) {
    const Alliance& alliance = world.alliances[id];
    const Player* player = world.player(applicant);
    const bool fits =
        player && player->lord.get(Property::LordLevel) >= wantedLevel(alliance) && !alliance.isFull();
    act(game, self, 0x100c, fits ? 91 : 93, self.id, applicant, id);
    if (!fits) tellOthers(world, id, applicant);
  }
}

void runErrand(GameServer& game, Player& self) {
  const Errand errand = std::exchange(self.errand, {});
  const Membership& own = self.membership;
  if (own.alliance != 0) {
    decide(game, self, own.alliance);
    for (const int player : errand.whom) act(game, self, 0x100c, 115, player, own.alliance);
  } else if (own.invitedBy != 0) {
    act(game, self, 0x100c, 97, self.id, own.invitedBy);
  } else if (!errand.whom.empty()) {
    act(game, self, 0x100c, 111, self.id, errand.whom[0]);
  }
}

time_t whenErrand(const Player& player) {
  return player.errand.when != 0 ? player.errand.when : kNever;
}

}  // namespace

void ally(World& world, const std::vector<int>& players) {
  auto next = players.rbegin();
  const auto end = players.rend() - kWithoutAlliance;
  for (const auto& [name, introduction, notice, level, count] : kStarts) {
    Alliance alliance{.name = name, .introduction = introduction, .notice = notice, .level = level};
    alliance.construction = 150 * level * count;
    for (int i = 0; i < count && next != end; ++i, ++next) {
      if (i == 0) {
        alliance.president = *next;
      } else {
        (i <= 2 ? alliance.managers : alliance.members).push_back(*next);
      }
      const int contributed = 100 * level + 50 * (count - i);
      alliance.points[*next] = {contributed / 4, contributed};
    }
    world.alliances[++world.lastAlliance] = alliance;
  }
  updateMemberships(world);
}

void expectAnswer(World& world, int player) {
  Player* who = world.player(player);
  if (who && isInhabitant(*who)) send(world, *who);
}

void spreadWord(World& world, int alliance) {
  int told = 0;
  for (auto& [id, player] : world.players) {
    if (told == 2) return;
    if (!isLonely(player)) continue;
    send(world, *world.player(id), alliance);
    ++told;
  }
}

const Feature kRecruiting = {
    .dues = {{whenErrand, runErrand}},
};

}  // namespace server
