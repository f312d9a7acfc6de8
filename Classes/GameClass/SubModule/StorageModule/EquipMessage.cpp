#include "GameClass/SubModule/StorageModule/EquipMessage.h"

void WriteGems(CommandMessage& message, const Equipment& piece) {
  message.WriteUByte(uint8_t(piece.gems.size()));
  for (const auto& [socket, gem] : piece.gems) {
    message.WriteUByte(uint8_t(socket));
    message.WriteShort(int16_t(gem));
  }
}

void ReadGems(CommandMessage& message, Equipment& piece) {
  const auto gems = message.ReadList(message.ReadUByte(), [&] {
    const int socket = message.ReadUByte();
    return std::pair(socket, int(message.ReadShort()));
  });
  piece.gems = {gems.begin(), gems.end()};
}
