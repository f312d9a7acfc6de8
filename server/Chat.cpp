#include "server/Chat.h"

#include <sodium.h>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"
#include "GameClass/Rules/ChatRules.h"
#include "server/Feature.h"
#include "server/Inhabitants.h"

namespace server {

namespace {

i16 vipLevel(const World& world, const Player& player) {
  return i16(player.vip.isActive(world.now()) ? localData<LocalVipData>()->GetVIPLevel(player.vip.points)
                                              : 0);
}

/// To those who are there, but for the speaker, who sees his own line already. Name and level are the
/// server's, whatever the speaker's game says.
template <class Hears, class... Fields>
void tellLine(const Call& call, Hears hears, u16 group, u16 action, const Fields&... fields) {
  for (Session* session : call.game.listeners())
    if (hears(session->player)) session->tell(group, action, fields...);
}

/// False for what is too long.
bool clean(std::string& text) {
  text = ChatRules::plainText(text);
  return text.size() <= ChatRules::kLongestLine;
}

void sayToWorld(const Call& call, Own, const std::string&, std::string text, i16) {
  if (!clean(text)) return call.refuse(u8(1));
  const Player& self = call.player();
  tellLine(
      call, [&self](int player) { return player != self.id; }, 0x100b, 2, u8(1), u8(ChatWorld), self.id,
      self.name, text, timeText(call.world.now()), vipLevel(call.world, self));
}

void whisper(const Call& call, Own, const std::string&, std::string text, i32 receiver, i16) {
  Player* other = call.world.player(receiver);
  if (!other || receiver == call.session.player || !clean(text)) return call.refuse(u8(1));
  const Player& self = call.player();
  tellLine(
      call, [receiver](int player) { return player == receiver; }, 0x100b, 2, u8(1), u8(ChatPrivate), self.id,
      self.name, receiver, text, timeText(call.world.now()), vipLevel(call.world, self));
  if (!isInhabitant(*other) || isInhabitant(self)) return;
  if (other->talk.with.empty()) other->talk.when = call.world.now() + 2 + randombytes_uniform(3);
  if (std::ranges::count(other->talk.with, self.id) == 0) other->talk.with.push_back(self.id);
}

/// What the speaker's game tells of him: name and id come first.
void tellNews(const Call& call, i32, const std::string&, std::string text, i32 type) {
  static const std::map<int, size_t> kFields = {
      {NewsMonsterLoot, 8}, {NewsPlayerLoot, 9}, {NewsCombinedGem, 4}};
  const Player& self = call.player();
  const std::vector<std::string> fields = SplitString(text, ',');
  const auto count = kFields.find(type);
  if (count == kFields.end() || fields.size() != count->second || fields[0] != ChatRules::field(self.name) ||
      fields[1] != std::to_string(self.id) || !clean(text))
    return call.refuse(u8(1));
  tellLine(
      call, [](int) { return true; }, 0x100b, 2, u8(1), u8(ChatSystem), i32(0), "", text,
      timeText(call.world.now()), i32(type));
}

void speak(const Call& call) {
  switch (call.command.ReadUByte()) {
    case ChatWorld:
      return with(sayToWorld)(call);
    case ChatPrivate:
      return with(whisper)(call);
    case ChatSystem:
      return with(tellNews)(call);
    default:
      return call.refuse(u8(1));
  }
}

void sayToAlliance(const Call& call, Own, const std::string&, i32 alliance, std::string text, i16) {
  const Player& self = call.player();
  if (alliance == 0 || self.membership.alliance != alliance || !clean(text)) return call.refuse(u8(1));
  const auto hears = [&](int player) {
    return player != self.id && call.world.players[player].membership.alliance == alliance;
  };
  tellLine(call, hears, 0x1016, 3, self.id, self.name, alliance, text, vipLevel(call.world, self));
}

const std::string& anyOf(const std::vector<std::string>& sentences) {
  return sentences[randombytes_uniform(uint32_t(sentences.size()))];
}

void answer(GameServer& game, Player& self) {
  const std::vector<std::string>& answers = game.world().sentences.answers;
  for (const int player : std::exchange(self.talk, {}).with)
    if (!answers.empty())
      act(game, self, 0x100b, 1, u8(ChatPrivate), self.id, self.name, anyOf(answers), player, i16(0));
}

time_t whenAnswer(const Player& player) {
  return player.talk.with.empty() ? kNever : player.talk.when;
}

}  // namespace

void greet(const Call& call) {
  const std::vector<std::string>& greetings = call.world.sentences.greetings;
  if (std::exchange(call.session.isGreeted, true) || greetings.empty()) return;
  std::vector<const Player*> neighbours;
  for (const auto& [id, player] : call.world.players)
    if (isInhabitant(player)) neighbours.push_back(&player);
  if (neighbours.empty()) return;
  const Player& self = *neighbours[randombytes_uniform(uint32_t(neighbours.size()))];
  act(call.game, self, 0x100b, 1, u8(ChatWorld), self.id, self.name, anyOf(greetings), i16(0));
}

const Feature kChat = {
    .commands = {{0x100b, 1, speak}, {0x1016, 1, with(sayToAlliance)}},
    .dues = {{whenAnswer, answer}},
};

}  // namespace server
