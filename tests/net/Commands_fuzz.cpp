// Whatever a server sends: packets, the commands in them, and every reader on their bodies.

#include "GameClass/LoginModule/LoginMessage.cpp"
#include "Login.pb.cc"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.cpp"
#include "PublicFrame/NetworkFramework/NetCenter/CommandPackage.cpp"

namespace {

/// Reads the body to its end, in an order that the command's header tells.
void readAll(CommandMessage& message) {
  // The command fills the low 16 bits and the action the high ones, so the input itself picks the
  // readers. Turning the number by four bits after each field gives a new choice, and after eight
  // fields the cycle begins again.
  unsigned order = message.Cmd() | message.Action() << 16;
  for (int fields = 0; fields < 100; ++fields, order = order >> 4 | order << 28) {
    unsigned size = 0;
    switch (order % 12) {
      case 0:
        message.ReadInt();
        break;
      case 1:
        message.ReadShort();
        break;
      case 2:
        message.ReadByte();
        break;
      case 3:
        message.ReadFloat();
        break;
      case 4:
        message.ReadString();
        break;
      case 5:
        message.ReadWString();
        break;
      case 6:
        // The sum touches each byte of the range, so a wrong size would lead to a read that a
        // memory checker can catch.
        if (const char* bytes = message.ReadBinary(size)) CommandMessage::CalCheckSum(bytes, size);
        break;
      case 7: {
        Login login;
        ReadLogin(message, login);
        break;
      }
      case 8:
        message.ReadList(message.ReadUInt(), [&] { return message.ReadString(); });
        break;
      case 9:
        message.ReadList(message.ReadShort(), [&] { return message.ReadByte(); });
        break;
      default:
        // Goes on for at least nine fields even if the body is used up, so the readers are also
        // tried behind its end. The limit of 100 ends an order that doesn't lead here, such as 0,
        // which picks ReadInt each time.
        if (message.BytesLeft() <= 0 && fields > 8) return;
    }
  }
}

template <class Package>
void split(const uint8_t* data, size_t size) {
  Package package;
  if (!package.Duplicate(data, static_cast<uint32_t>(size)) || !package.CheckIntegrity()) return;
  uint32_t count = 0;
  for (CommandMessage message; package.PopNext(message); ++count) {
    message.CheckSum();
    readAll(message);
    CommandMessage copy(message);
    // Writing to the copy makes it grow while the received message still exists, which would upset
    // a buffer that the two shared.
    copy.WriteInt(1);
  }
  // A packet that passed the integrity check must yield as many commands as it announced; the trap
  // turns a mismatch into a crash that the fuzzer reports.
  if (count != package.CommandCount()) __builtin_trap();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  // Being static, this silences protobuf's log once and not again for each input.
  static const auto noisy = google::protobuf::SetLogHandler(nullptr);
  (void)noisy;
  split<CommandPackage>(data, size);
  split<TXCommandPackage>(data, size);
  CommandMessage message;  // also what no packet would let through
  message.Copy(reinterpret_cast<const char*>(data), static_cast<uint32_t>(size));
  readAll(message);
  return 0;
}
