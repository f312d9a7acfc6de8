/*
 * Checks how a CommandMessage lays out its fields and reads them back. A message is 24 bytes of
 * header, with the command, action, checksum, target and body length, followed by the body. The
 * tests compare written messages with bytes spelled out by hand, and feed handmade bodies to the
 * readers through received(). Reads and writes keep separate positions, so one message can be
 * filled and then read from its start. The last tests cover the login, a protobuf message that
 * travels as a single binary field.
 */
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

#include <gtest/gtest.h>

#include "Bytes.h"
#include "GameClass/LoginModule/LoginMessage.h"

namespace {

std::string wire(CommandMessage& message) {
  // The size is passed along because the bytes contain zeros, at which a plain C string would end.
  return {message.GetCmd(), message.CmdSize()};
}

/// A received message with this body.
CommandMessage received(const std::string& body) {
  // Goes through Copy with a complete command, so the header's length field is in play as it would
  // be for a message from a peer.
  const std::string command = wireCommand(0x1008, 2, body);
  CommandMessage message;
  message.Copy(command.data(), static_cast<uint32_t>(command.size()));
  return message;
}

}  // namespace

TEST(CommandMessage, HasTheBytesOfTheWire) {
  CommandMessage heartbeat;
  heartbeat.AddCheckSum();
  // The checksum of an empty body is 0, so even after AddCheckSum the header is nothing but zeros.
  EXPECT_EQ(wire(heartbeat), zeros(24));

  CommandMessage search(0x100C);
  search.PutAction(23).SetTargetID(1000001).setTag(7);
  search.WriteString("abc");
  search.AddCheckSum();
  // The body 04 00 'abc' 00 adds up to 4 + 97 + 98 + 99 = 298, or 0x12a, which fills both halves
  // of the checksum. The target 1000001 follows as 41 42 0f 00 and the body length as 6. The tag 7
  // isn't among the bytes.
  EXPECT_EQ(wire(search), bytes("0c 10 17 00 00 00 00 00 2a 01 2a 01 41 42 0f 00"
                                "00 00 00 00 06 00 00 00 04 00 'abc' 00"));
}

TEST(CommandMessage, FieldsOfEveryKind) {
  CommandMessage message;
  message.WriteInt(-2);
  message.WriteUInt(0xFFFFFFFE);
  message.WriteFloat(1.5f);
  message.WriteShort(-2);
  message.WriteUShort(0xFFFE);
  message.WriteByte(-1);
  message.WriteUByte(200);
  message.WriteBinary("\0\1", 2);
  message.WriteString("");
  message.WriteWString(L"é");
  const std::string body = wire(message).substr(24);
  // Binary and text fields begin with a 16 bit length in bytes. A text counts its closing zero, so
  // "" has length 1, and a wide character takes four bytes, so the single letter and its end make
  // 8.
  EXPECT_EQ(body, bytes("fe ff ff ff fe ff ff ff 00 00 c0 3f fe ff fe ff ff c8"
                        "02 00 00 01 01 00 00 08 00 e9 00 00 00 00 00 00 00"));

  CommandMessage back = received(body);
  EXPECT_EQ(back.Cmd(), 0x1008);
  EXPECT_EQ(back.Action(), 2);
  EXPECT_EQ(back.ReadInt(), -2);
  EXPECT_EQ(back.ReadUInt(), 0xFFFFFFFE);
  EXPECT_EQ(back.ReadFloat(), 1.5f);
  EXPECT_EQ(back.ReadShort(), -2);
  EXPECT_EQ(back.ReadUShort(), 0xFFFE);
  // ReadByte gives the byte without a sign, so the -1 that was written comes back as 255.
  EXPECT_EQ(back.ReadByte(), 255);
  EXPECT_EQ(back.ReadUByte(), 200);
  unsigned int size = 0;
  const char* binary = back.ReadBinary(size);
  ASSERT_NE(binary, nullptr);
  EXPECT_EQ(std::string(binary, size), bytes("00 01"));
  EXPECT_EQ(back.ReadString(), "");
  EXPECT_EQ(back.ReadWString(), L"é");
  EXPECT_EQ(back.BytesLeft(), 0);
  EXPECT_EQ(back.CheckError(), 0);
}

// A sentinel may also be a proper value, as 255 is for a byte, so a caller has to ask CheckError
// to know whether a field was there.
TEST(CommandMessage, AMissingFieldGivesItsSentinelAndSetsTheFlag) {
  const auto missing = [](const std::string& body, auto read) {
    CommandMessage message = received(body);
    read(message);
    EXPECT_EQ(message.CheckError(), -1);
    EXPECT_EQ(message.ReadByte(), 255) << "every later field is missing too";
  };
  missing("abc", [](CommandMessage& m) { EXPECT_EQ(m.ReadInt(), -1); });
  missing("abc", [](CommandMessage& m) { EXPECT_EQ(m.ReadUInt(), 0xFFFFFFFF); });
  missing("abc", [](CommandMessage& m) { EXPECT_EQ(m.ReadFloat(), 1.0e-5f); });
  missing("a", [](CommandMessage& m) { EXPECT_EQ(m.ReadShort(), -1); });
  missing("a", [](CommandMessage& m) { EXPECT_EQ(m.ReadUShort(), 65535); });
  missing("", [](CommandMessage& m) { EXPECT_EQ(m.ReadUByte(), 255); });
  missing("", [](CommandMessage& m) {
    m.ReadInt();
    // A read moves the position on even when it fails. Four bytes taken from an empty body leave
    // -4, which is why later fields are missing too, even a single byte after "abc".
    EXPECT_EQ(m.BytesLeft(), -4);
  });

  unsigned int size = 0;
  // The size is filled in even when nullptr is returned: 65535 if the length itself is missing, or
  // the announced 5 if just four bytes follow. The pointer decides whether the size may be used.
  missing(bytes("01"), [&](CommandMessage& m) { EXPECT_EQ(m.ReadBinary(size), nullptr); });
  EXPECT_EQ(size, 65535u);
  missing(bytes("05 00 'abcd'"), [&](CommandMessage& m) { EXPECT_EQ(m.ReadBinary(size), nullptr); });
  EXPECT_EQ(size, 5u);
  missing(bytes("05 00 'abcd'"), [](CommandMessage& m) { EXPECT_EQ(m.ReadString(), ""); });
}

// ReadCount holds a number between 0 and 100,000,000, and a missing one gives 0 instead of the -1
// of ReadInt. A loop over the count therefore runs zero times when the field isn't there.
TEST(CommandMessage, ACountStaysInItsRange) {
  CommandMessage message;
  const std::pair<int, int> cases[] = {
      {0, 0}, {100'000'000, 100'000'000}, {100'000'001, 100'000'000}, {-1, 0}, {INT32_MIN, 0}};
  for (const auto& [sent, read] : cases) message.WriteInt(sent);
  for (const auto& [sent, read] : cases) EXPECT_EQ(message.ReadCount(), read) << sent;
  EXPECT_EQ(message.ReadCount(), 0) << "behind the end";
  EXPECT_EQ(message.CheckError(), -1);
}

TEST(CommandMessage, ATextEndsWithItsFieldOrItsFirstNul) {
  // The second field is three bytes long but its text ends at the zero after 'c'; the 'd' is
  // skipped with the field, so the next read starts in the right place. The wide field has six
  // bytes, enough for one character, and its odd two are dropped.
  CommandMessage message = received(bytes("02 00 'ab'  03 00 'c' 00 'd'  06 00 41 00 00 00 42 00  'rest'"));
  EXPECT_EQ(message.ReadString(), "ab");
  EXPECT_EQ(message.ReadString(), "c");
  EXPECT_EQ(message.ReadWString(), L"A");
  EXPECT_EQ(message.BytesLeft(), 4);
}

TEST(CommandMessage, AnAnnouncedListEndsWithTheBody) {
  // The count is read as the argument, before the first element. An announced 0xFFFFFFFF must not
  // decide how long the loop runs or how much memory is taken: the list stops after the two
  // elements that are there and the flag tells that it was cut.
  const auto list = [](CommandMessage& m) { return m.ReadList(m.ReadUInt(), [&] { return m.ReadShort(); }); };
  CommandMessage whole = received(bytes("02 00 00 00 01 00 02 00 09"));
  EXPECT_EQ(list(whole), (std::vector<int16_t>{1, 2}));
  EXPECT_EQ(whole.CheckError(), 0);

  CommandMessage hostile = received(bytes("ff ff ff ff 01 00 02 00"));
  EXPECT_EQ(list(hostile).size(), 2u);
  EXPECT_EQ(hostile.CheckError(), -1);
}

TEST(CommandMessage, AFieldTooLongForItsLengthIsRefused) {
  CommandMessage message;
  // 65535 is the largest length that the 16 bit field can hold. One byte more is refused as a
  // whole, so the size stays as it was and no half field is left in the body.
  message.WriteBinary(std::string(65535, 'x').data(), 65535);
  EXPECT_EQ(message.CheckError(), 0);
  EXPECT_EQ(message.CmdSize(), 24u + 2 + 65535);
  message.WriteBinary(std::string(65536, 'x').data(), 65536);
  EXPECT_EQ(message.CheckError(), -1);
  EXPECT_EQ(message.CmdSize(), 24u + 2 + 65535);
}

TEST(CommandMessage, GrowsInSteps) {
  CommandMessage message;
  // 24 + 121 * 4 = 508 bytes fit into 512. The next int would fill the buffer to its last byte,
  // which already makes it grow by 256 to 768. A field larger than that step, here 2 + 400 bytes,
  // adds its own size instead.
  for (int i = 0; i < 121; ++i) message.WriteInt(i);
  EXPECT_EQ(message.Capacity(), 512u);
  message.WriteInt(121);
  EXPECT_EQ(message.Capacity(), 768u);
  message.WriteBinary(std::string(400, 'x').data(), 400);
  EXPECT_EQ(message.Capacity(), 768u + 402);
  // The contents have to survive each move into a larger buffer.
  for (int i = 0; i < 122; ++i) ASSERT_EQ(message.ReadInt(), i);
}

TEST(CommandMessage, CopiesStandForThemselves) {
  auto first = std::make_unique<CommandMessage>(0x1001);
  first->WriteInt(1);
  CommandMessage copy(*first);
  CommandMessage second(copy);
  copy.WriteInt(2);
  second.PutAction(9).WriteInt(3);
  EXPECT_EQ(wire(*first).substr(24), bytes("01 00 00 00"));
  EXPECT_EQ(first->Action(), 0);
  // The copy must own its bytes, since the message it was taken from is gone when they are read.
  first.reset();
  EXPECT_EQ(wire(copy).substr(24), bytes("01 00 00 00 02 00 00 00"));

  CommandMessage assigned;
  assigned = second;
  CommandMessage duplicate;
  // The target 5 is set after assigned took its copy, yet both end up with equal bytes: Duplicate
  // brings over command, action and body but not the target. Reset on second then leaves its
  // command and action and clears the rest.
  duplicate.Duplicate(&second.SetTargetID(5));
  second.Reset();
  EXPECT_EQ(wire(second), wireCommand(0x1001, 9));
  EXPECT_EQ(wire(assigned), wireCommand(0x1001, 9, bytes("01 00 00 00 03 00 00 00")));
  EXPECT_EQ(wire(duplicate), wire(assigned));
}

TEST(CommandMessage, ChecksumCoversTheWholeBody) {
  EXPECT_EQ(CommandMessage::CalCheckSum("abc", 3), 0x01260126u);
  EXPECT_EQ(CommandMessage::CalCheckSum("", 0), 0u);
  // 300 * 255 = 76500, or 0x12AD4, is more than 16 bits. The high half shows the low 16 bits,
  // 0x2AD4, and the low half is one higher, as if the carry had been added back.
  EXPECT_EQ(CommandMessage::CalCheckSum(std::string(300, '\xff').data(), 300), 0x2AD42AD5u);

  CommandMessage message = received("abc");
  EXPECT_TRUE(message.CheckSum()) << "none given";
  message.PutExtension_1(0x01260126);
  // Moves the read position, on which the checksum must not depend.
  message.ReadByte();
  EXPECT_TRUE(message.CheckSum());
  message.PutExtension_1(0x01260127);
  EXPECT_FALSE(message.CheckSum());
}

TEST(LoginMessage, IsTheOnlyFieldOfItsCommand) {
  Login login;
  login.set_logintype(3);
  login.set_playerid(0);
  login.set_username("bo");
  login.set_strpassword("");
  CommandMessage message;
  write(message, login);
  // The length 10 stands in front of the protobuf bytes. Fields that were set are written even if
  // they are zero or empty, as 08 00 and 6a 00 show, while a login with nothing set has length 0.
  EXPECT_EQ(wire(message).substr(24), bytes("0a 00 08 00 30 03 62 02 'bo' 6a 00"));

  CommandMessage empty;
  write(empty, Login());
  EXPECT_EQ(wire(empty).substr(24), bytes("00 00"));
}

TEST(LoginMessage, AReplyThatIsNoLoginIsAFailure) {
  const struct {
    const char* body;
    bool parses;
    int actionType;
  } cases[] = {
      {"02 00 10 01", true, 1},  {"05 00 10 01 a0 06 07", true, 1},  // and a field that we do not know
      {"00 00", true, 0},        {"04 00 10 01 62 09", false, 0},    // a name longer than the message
      {"09 00 10 01", false, 0}, {"", false, 0},
  };
  for (const auto& c : cases) {
    CommandMessage message = received(bytes(c.body));
    Login login;
    EXPECT_EQ(ReadLogin(message, login), c.parses) << c.body;
    // When parsing fails the login is back at its defaults: the cut name comes after a good 10 01,
    // and still the action type is 0.
    EXPECT_EQ(login.actiontype(), c.actionType) << c.body;
  }
}
