#include "GameClass/SubModule/MailModule/MessageText.h"

#include <algorithm>
#include <map>

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/GoodsTexts.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/MailRules.h"
#include "GameClass/SubModule/MailModule/SpyReport.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameFunction.h"
#include "LocalizedString.h"

namespace {

using Fields = std::vector<std::string>;

/// What a field is, and so what the player reads in its place.
enum Kind {
  Text,
  Player,
  Opponent,  ///< a player or a monster
  Self,
  Goods,
  QuestName,
  WonBy0,  ///< the code of victory
  WonBy1,
  Bought,
  Survivors,
  Minutes,  ///< of the march of the player with this id
  Honour,   ///< told with the experience, which follows it
  Nothing,
};

/// The kinds of a message's fields; those behind them are texts.
struct Layout {
  std::vector<Kind> title, content;
};

const Layout& layoutOf(int type) {
  static const std::map<int, Layout> layouts = {
      {MessageType::Gift, {{Goods}, {Goods}}},
      {MessageType::FriendRequest, {{Player}, {Player}}},
      {MessageType::Greeting, {{Self}, {Self}}},
      {MessageType::GroupBuy, {{Goods, Bought}, {Goods, Bought}}},
      {MessageType::WarDeclared, {{}, {Player, Text, Text}}},
      {MessageType::MarchBegun, {{}, {Player, Text, Minutes}}},
      {MessageType::OwnAttack, {{Opponent, WonBy0}, {Opponent, WonBy0}}},
      {MessageType::Attacked, {{Opponent, WonBy1}, {Opponent, WonBy1}}},
      {MessageType::Helped, {{Player, WonBy1}, {Player, WonBy1, Survivors}}},
      {MessageType::Exiled, {{Player}, {Player}}},
      {MessageType::SpyReport, {{Player, Goods}, {Player, Goods}}},
      {MessageType::Scouted, {{Player}, {Player, Goods}}},
      {MessageType::OwnChallenge, {{Player, WonBy0}, {Player, WonBy0, Honour, Nothing, Nothing}}},
      {MessageType::Challenged, {{Player, WonBy1}, {Player, WonBy1}}},
      {MessageType::TurnedBack, {{}, {Player}}},
      {MessageType::QuestDone, {{QuestName}, {QuestName}}},
  };
  static const Layout plain;
  const auto layout = layouts.find(type);
  return layout == layouts.end() ? plain : layout->second;
}

const PlayerInfo* findPlayer(int id) {
  auto* players = playerData<GamePlayerInfoManage>();
  return players->IsKnown(id) ? players->GetPlayInfo(id) : nullptr;
}

bool isPlayer(int id) {
  constexpr int kLastMonster = 999999;
  return id > kLastMonster;
}

std::string minutesOfMarch(int attacker) {
  constexpr int kUnknown = 3;
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  const PlayerInfo* other = findPlayer(attacker);
  if (!own || !other) return std::to_string(kUnknown);
  const auto cell = [](const PlayerInfo* player) {
    return eng::Vec2{float(player->cellX), float(player->cellY)};
  };
  return std::to_string(ConsumeTimeBetweenTwoPoints(cell(own), cell(other)) / 60);
}

std::string read(Kind kind, const Fields& fields, size_t index) {
  const std::string& field = fields[index];
  const int number = StringToInteger(field);
  const auto orField = [&field](const std::string& name) { return name.empty() ? field : name; };
  const auto won = [](bool won) { return LocalizedString(won ? "胜利" : "失败", "战斗结果"); };
  switch (kind) {
    case Text:
      return field;
    case Opponent:
      if (!isPlayer(number))
        return orField(LocalDataManage::SharedIntance()->GetPropertyName(number, "Monster"));
      [[fallthrough]];
    case Player: {
      const PlayerInfo* player = findPlayer(number);
      return player ? orField(player->nickname) : field;
    }
    case Self: {
      const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
      return own ? own->nickname : field;
    }
    case Goods:
      return orField(GetGoodsName(number));
    case QuestName: {
      const MonarchQuest* quest =
          LocalDataManage::SharedIntance()->GetMonarchQuestManager()->GetMonarchQuest(number);
      return quest ? quest->name : field;
    }
    case WonBy0:
      return won(number == 0);
    case WonBy1:
      return won(number == 1);
    case Bought:
      return LocalizedString(number == 0 ? "成功" : "失败", "团购结果");
    case Survivors:
      return LocalizedString(number != 0 ? "您的部队剩余请点击查看详情" : "您的部队没有剩余");
    case Minutes:
      return minutesOfMarch(number);
    case Honour:
      return LocalizedFormat(",您获得了荣誉+%d,经验+%d", "竞技场",
                             {number, index + 1 < fields.size() ? StringToInteger(fields[index + 1]) : 0});
    case Nothing:
      return "";
  }
  return field;
}

Kind kindOf(const std::vector<Kind>& kinds, size_t index) {
  return index < kinds.size() ? kinds[index] : Text;
}

/// What has no field stays empty.
std::string fill(const std::string& text, const std::vector<Kind>& kinds, const Fields& fields) {
  std::string filled;
  size_t from = 0, index = 0;
  for (size_t place; (place = text.find("%s", from)) != std::string::npos; from = place + 2) {
    filled += text.substr(from, place - from);
    if (index < fields.size()) filled += read(kindOf(kinds, index), fields, index);
    ++index;
  }
  return filled + text.substr(from);
}

struct Parts {
  Fields title, content, report;
};

Parts partsOf(const CMail& message) {
  Parts parts{eng::split(message.title, ','), eng::split(message.content, ','), {}};
  Fields& content = parts.content;
  const auto cut = [&content](size_t begin, size_t end) {
    const size_t size = content.size();
    return Fields(content.begin() + ptrdiff_t(std::min(begin, size)),
                  content.begin() + ptrdiff_t(std::min(end, size)));
  };
  switch (message.messageType) {
    case MessageType::WarDeclared:
      if (!content.empty()) content = {content[0], content[0], "3"};
      break;
    case MessageType::MarchBegun:
      if (!content.empty()) content = {content[0], content[0], content[0]};
      break;
    case MessageType::OwnAttack:
    case MessageType::Attacked: {
      const size_t end = content.size() - std::min<size_t>(content.size(), 2);
      parts.report = cut(0, end);
      content = cut(end, content.size());
      break;
    }
    case MessageType::Helped:
      parts.report = cut(3, content.size());
      content.resize(std::min<size_t>(content.size(), 3));
      break;
    case MessageType::SpyReport:
      parts.report = cut(1, content.size());
      content.resize(std::min<size_t>(content.size(), 2));
      content.push_back(DescribeSpyReport(parts.report));
      break;
  }
  return parts;
}

}  // namespace

void FormatMessage(CMail& message, const eng::Dictionary& texts) {
  const eng::Dictionary* text = texts.dictionary(std::to_string(message.messageType));
  if (!text) return;
  const Layout& layout = layoutOf(message.messageType);
  Parts parts = partsOf(message);
  if (message.messageType == MessageType::GroupBuy && parts.title.size() > 1)
    message.claimed |= StringToInteger(parts.title[1]) != 0;  // it failed
  message.title = eng::cutUtf8(fill(text->text("Title"), layout.title, parts.title), CMail::kLongestTitle);
  message.content = fill(text->text("Content"), layout.content, parts.content);
  message.reportFields = std::move(parts.report);
}

void AddUnknownPlayers(const CMail& message, std::vector<int>& players) {
  const Layout& layout = layoutOf(message.messageType);
  const Parts parts = partsOf(message);
  const auto add = [&players](const std::vector<Kind>& kinds, const Fields& fields) {
    for (size_t i = 0; i < std::min(kinds.size(), fields.size()); ++i) {
      const int id = StringToInteger(fields[i]);
      if ((kinds[i] == Player || kinds[i] == Opponent) && isPlayer(id) && !findPlayer(id))
        players.push_back(id);
    }
  };
  add(layout.title, parts.title);
  add(layout.content, parts.content);
}
