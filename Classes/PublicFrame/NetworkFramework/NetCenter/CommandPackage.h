#pragma once

#include <cstdint>
#include <memory>

class CommandMessage;

/// A packet of the game-server connection: total size and number of commands, then the commands back to back.
/// `SizeField` is the width of the total size; the number of commands stands at byte 4 in any case.
///
/// Sending: `Push` each command, hand over `DataBytes()` and `DataSize()`, `Reset`. Receiving: `Duplicate`
/// the packet, and only if `CheckIntegrity()` holds take `CommandCount()` commands with `PopNext`.
template <class SizeField>
class BasicCommandPackage {
 public:
  static constexpr uint32_t kHeaderSize = 8;
  static constexpr uint32_t kDefaultSize = 8192;
  /// Neither a packet nor a body may be longer.
  static constexpr uint32_t kMaxSize = 24576;

  explicit BasicCommandPackage(uint32_t size = kDefaultSize);
  /// Works in the caller's buffer of `size` bytes, which holds a packet of `length` bytes.
  BasicCommandPackage(char* data, uint32_t size, uint32_t length);

  /// 0, or the command's size when there is no room for it; nothing is changed then.
  int Push(CommandMessage& message);
  bool PopNext(CommandMessage& message);
  bool CheckIntegrity() const;
  uint32_t CommandCount() const;

  /// With the total size written anew.
  char* DataBytes();
  uint32_t DataSize() const { return writePosition_; }
  uint32_t BufferSize() const { return iBufSize_; }

  /// Loads a received packet; false, and an empty package, when it cannot be one.
  bool Duplicate(const void* data, uint32_t length);
  void Reset();
  void SetWPos(uint32_t position);
  /// Never below what the package holds.
  void Resize(uint32_t size);

 private:
  void setTotalSize();

  std::unique_ptr<char[]> owned_;
  char* buffer_;
  uint32_t iBufSize_;
  uint32_t readPosition_ = kHeaderSize;
  uint32_t writePosition_ = kHeaderSize;
};

class CommandPackage : public BasicCommandPackage<uint32_t> {
 public:
  using BasicCommandPackage::BasicCommandPackage;
};

class TXCommandPackage : public BasicCommandPackage<uint16_t> {
 public:
  using BasicCommandPackage::BasicCommandPackage;
};
