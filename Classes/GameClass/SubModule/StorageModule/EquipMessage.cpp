#include "GameClass/SubModule/StorageModule/EquipMessage.h"

List<u8, std::tuple<u8, i16>> gemsOf(const Equipment& piece) {
  return {piece.gems.begin(), piece.gems.end()};
}

void ReadGems(CommandMessage& message, Equipment& piece) {
  const auto gems = message.ReadList(message.ReadUByte(), [&] {
    const int socket = message.ReadUByte();
    return std::pair(socket, int(message.ReadShort()));
  });
  piece.gems = {gems.begin(), gems.end()};
}
