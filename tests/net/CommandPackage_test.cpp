/*
 * Checks how commands are gathered into a packet and taken out again. A packet is a total size,
 * which includes its own 8 byte header, then the number of commands, then the commands one after
 * the other. Push appends and keeps both numbers up to date. On the way back, Duplicate takes the
 * bytes, CheckIntegrity compares the numbers with them, and PopNext hands out one command per call
 * until it returns false.
 */
#include "PublicFrame/NetworkFramework/NetCenter/CommandPackage.h"

#include <gtest/gtest.h>

#include "Bytes.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

namespace {

CommandMessage withBody(uint32_t size) {
  CommandMessage message(0x1001);
  for (uint32_t i = 0; i < size; ++i) message.WriteByte('x');
  return message;
}

// A template, so that CommandPackage and TXCommandPackage are held to the same bytes.
template <class Package>
std::string wire(Package& package) {
  return {package.DataBytes(), package.DataSize()};
}

bool accepts(const std::string& packet) {
  // Both steps may refuse a packet: Duplicate when it takes the bytes, CheckIntegrity when it
  // compares their numbers.
  CommandPackage package;
  return package.Duplicate(packet.data(), static_cast<uint32_t>(packet.size())) && package.CheckIntegrity();
}

}  // namespace

TEST(CommandPackage, HasTheBytesOfTheWire) {
  CommandMessage heartbeat;
  CommandPackage package;
  package.Push(heartbeat);
  EXPECT_EQ(wire(package), bytes("20 00 00 00 01 00 00 00") + zeros(24));
  EXPECT_TRUE(package.CheckIntegrity());

  package.Reset();
  for (uint32_t size : {4, 0, 10}) {
    CommandMessage message = withBody(size);
    EXPECT_EQ(package.Push(message), 0);
  }
  // 0x5e is 94: the header's 8 bytes, then 28, 24 and 34 for commands with bodies of 4, 0 and 10
  // bytes.
  EXPECT_EQ(wire(package), bytes("5e 00 00 00 03 00 00 00") + wireCommand(0x1001, 0, "xxxx") +
                               wireCommand(0x1001, 0) + wireCommand(0x1001, 0, "xxxxxxxxxx"));

  TXCommandPackage tx;
  tx.Push(heartbeat);
  EXPECT_EQ(wire(tx), bytes("20 00 00 00 01 00 00 00") + zeros(24));
}

TEST(CommandPackage, SplitsIntoItsCommands) {
  const std::string packet = wirePacket(2, wireCommand(1, 2, "abc") + wireCommand(3, 4));
  CommandPackage package;
  ASSERT_TRUE(package.Duplicate(packet.data(), static_cast<uint32_t>(packet.size())));
  ASSERT_TRUE(package.CheckIntegrity());
  EXPECT_EQ(package.CommandCount(), 2u);
  CommandMessage message;
  ASSERT_TRUE(package.PopNext(message));
  EXPECT_EQ(message.Cmd(), 1);
  EXPECT_EQ(message.BytesLeft(), 3);
  ASSERT_TRUE(package.PopNext(message));
  EXPECT_EQ(message.Action(), 4);
  EXPECT_EQ(message.BytesLeft(), 0);
  EXPECT_FALSE(package.PopNext(message));
}

TEST(CommandPackage, RefusesWhatIsNotWhole) {
  const std::string command = wireCommand(1, 2, "abcd");
  EXPECT_TRUE(accepts(wirePacket(1, command)));
  // The largest packet that is accepted has 24576 bytes, of which 32 are the two headers; the next
  // line goes one byte beyond.
  EXPECT_TRUE(accepts(wirePacket(1, wireCommand(1, 2, zeros(24576 - 32)))));

  EXPECT_FALSE(accepts(wirePacket(1, wireCommand(1, 2, zeros(24577 - 32)))));
  EXPECT_FALSE(accepts(wirePacket(0, "")));
  EXPECT_FALSE(accepts(wirePacket(0, command)));
  EXPECT_FALSE(accepts(wirePacket(2, command)));
  EXPECT_FALSE(accepts(wirePacket(0xFFFFFFFF, command)));
  EXPECT_FALSE(accepts(wirePacket(1, command + "more")));
  // The true length is 4. 0xFFFFFFE8 is chosen because adding the 24 bytes of the header wraps
  // round to 0 in 32 bits, so a check on the sum alone would let it pass.
  for (uint32_t claimed : {3u, 5u, 24577u, 0x7FFFFFFFu, 0x80000000u, 0xFFFFFFE8u, 0xFFFFFFFFu}) {
    EXPECT_FALSE(accepts(wirePacket(1, wireCommand(1, 2, "abcd", claimed)))) << claimed;
  }
  // The whole packet has 8 + 24 + 4 = 36 bytes, so 35 and 37 are off by one.
  for (uint32_t total : {0u, 8u, 20u, 35u, 37u, 0xFFFFFFFFu}) {
    EXPECT_FALSE(accepts(wireNumber(total) + wireNumber(1) + command)) << total;
  }
  for (uint32_t size = 0; size < 36; ++size) {
    EXPECT_FALSE(accepts(wirePacket(1, command).substr(0, size))) << size;
  }
}

TEST(CommandPackage, GrowsOnlyItsOwnBuffer) {
  EXPECT_EQ(CommandPackage(16).BufferSize(), 8192u);
  EXPECT_EQ(CommandPackage(33).BufferSize(), 33u);

  CommandPackage own;
  // With its 32 bytes of headers this comes to 8200, just over the first 8192, and the buffer
  // grows to exactly what is needed.
  CommandMessage large = withBody(8200 - 32);
  EXPECT_EQ(own.Push(large), 0);
  EXPECT_EQ(own.BufferSize(), 8200u);
  EXPECT_TRUE(own.CheckIntegrity());

  char buffer[64] = {};
  // The borrowed buffer can't grow. 8 + 32 + 24 = 64 bytes fill it to the end, so the third Push
  // returns 24 instead of 0 and the size and count in the buffer stay at 64 and 2.
  CommandPackage borrowed(buffer, sizeof(buffer), 8);
  CommandMessage small = withBody(8), next;
  EXPECT_EQ(borrowed.Push(small), 0);
  EXPECT_EQ(borrowed.Push(next), 0);
  EXPECT_EQ(borrowed.Push(next), 24);
  EXPECT_EQ(std::string(buffer, 8), bytes("40 00 00 00 02 00 00 00"));
  EXPECT_TRUE(borrowed.CheckIntegrity());
  EXPECT_FALSE(borrowed.Duplicate(zeros(65).data(), 65));

  TXCommandPackage tx;
  CommandMessage huge = withBody(40000);
  EXPECT_EQ(tx.Push(huge), 0);
  // One such command makes a packet of 40032 bytes; two would make 80056, beyond the 65535 of a 16
  // bit number. The refused command must not be counted.
  EXPECT_NE(tx.Push(huge), 0) << "its size field holds no more";
  EXPECT_EQ(tx.CommandCount(), 1u);
}
