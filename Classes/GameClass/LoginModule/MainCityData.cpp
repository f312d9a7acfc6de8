#include "GameClass/LoginModule/MainCityData.h"

#include <algorithm>
#include <cmath>

#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

// The fields between braces are read in the order in which they stand there.

static BuildStruct readBuilding(CommandMessage& reply) {
  BuildStruct building;
  building.serial = reply.ReadInt();
  building.type = reply.ReadShort();
  building.x = reply.ReadShort();
  building.y = reply.ReadShort();
  building.level = reply.ReadByte();
  building.state = reply.ReadByte();
  return building;
}

/// A value that every whole number can hold.
static float readNumber(CommandMessage& reply) {
  constexpr float kMost = 1e9f;
  const float number = reply.ReadFloat();
  return std::isnan(number) ? 0 : std::clamp(number, -kMost, kMost);
}

/// Of a kind that this game doesn't know only the time is there.
static TimeStruct readTime(CommandMessage& reply, int kind) {
  TimeStruct time;
  if (kind <= TimeWallDefence) time.type = TimeType(kind);
  if (kind == TimeBuilding) {
    time.id = reply.ReadShort();
    time.subID = reply.ReadByte();
    time.serial = reply.ReadByte();
    time.level = reply.ReadByte();
  } else if (kind == TimeTechnic) {
    time.id = reply.ReadShort();
    time.subID = reply.ReadShort();
    time.level = reply.ReadByte();
  } else if (kind == TimeWallDefence) {
    time.id = reply.ReadShort();
    time.count = reply.ReadCount();
  }
  time.time = reply.ReadString();
  time.seconds = reply.ReadCount();
  return time;
}

static Equipment readEquipment(CommandMessage& reply) {
  Equipment piece{reply.ReadInt(), reply.ReadByte(), reply.ReadInt(), reply.ReadByte()};
  int socket = 0;
  for (const int gem : reply.ReadList(reply.ReadByte(), [&] { return reply.ReadShort(); }))
    piece.AddGem(socket++, gem);  // 0 for an empty socket
  return piece;
}

bool MainCityData::read(CommandMessage& reply) {
  const auto integer = [&] { return reply.ReadInt(); };
  const auto id = [&] { return int(reply.ReadShort()); };
  const auto number = [&] { return Numbers::value_type{reply.ReadShort(), readNumber(reply)}; };

  const bool accepted = reply.ReadByte() == 1;
  gameTime = reply.ReadString();
  remoteTime = reply.ReadString();
  cities = reply.ReadList(reply.ReadShort(), [&] {
    return reply.ReadList(reply.ReadShort(), [&] { return readBuilding(reply); });
  });
  technics = reply.ReadList(reply.ReadShort(), [&] {
    return Technic{{reply.ReadShort(), reply.ReadShort()}, {reply.ReadShort()}};
  });
  reply.ReadList(reply.ReadShort(), [&] {
    const int kind = reply.ReadByte();
    const TimeStruct time = readTime(reply, kind);
    if (kind <= TimeWallDefence) times.push_back(time);
    return kind;
  });
  cityNumbers = reply.ReadList(reply.ReadShort(), number);
  lordNumbers = reply.ReadList(reply.ReadShort(), number);
  lordTexts = reply.ReadList(reply.ReadShort(), [&] {
    return std::pair<int, std::string>{reply.ReadShort(), reply.ReadString()};
  });
  goods = reply.ReadList(reply.ReadInt(), [&] { return Goods{reply.ReadShort(), reply.ReadCount()}; });
  equipment = reply.ReadList(reply.ReadInt(), [&] { return readEquipment(reply); });
  effects = reply.ReadList(reply.ReadByte(), [&] {
    return PropertyTimeStruct{reply.ReadShort(), reply.ReadByte(), reply.ReadList(reply.ReadByte(), id),
                              reply.ReadInt(),   reply.ReadInt(),  reply.ReadString(),
                              reply.ReadCount()};
  });
  troops = reply.ReadList(reply.ReadByte(), [&] { return Troops{reply.ReadCount(), reply.ReadCount()}; });
  armyNumbers = reply.ReadList(reply.ReadByte(), number);
  caravan.targets = reply.ReadList(reply.ReadShort(), integer);
  if (!caravan.targets.empty()) {
    caravan.name = reply.ReadString();
    caravan.secondsLeft = reply.ReadCount();
  }
  smithTime = reply.ReadString();
  grows = reply.ReadList(reply.ReadByte(), [&] {
    GrowStruct grow;
    grow.serial = reply.ReadInt();
    grow.stored = readNumber(reply);
    grow.perHour = reply.ReadCount();
    grow.capacity = reply.ReadCount();
    return grow;
  });
  guideStep = reply.ReadInt();
  return accepted && !reply.CheckError();
}
