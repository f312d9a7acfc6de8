#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

/// One command of the game-server protocol: a 24-byte header and typed fields, all little-endian.
///
/// A writer appends fields; a reader takes them in the same order. Reading past the end returns the reader's
/// sentinel (all bits set for whole numbers) and sets the error flag, so a parser reads everything first and
/// asks `CheckError()` once. A field that is too long to be sent sets the flag as well and is left out.
/// Copies share their bytes until one of them is written to. Not for two threads at once.
class CommandMessage {
 public:
  static constexpr uint32_t kHeaderSize = 24;

  CommandMessage();
  explicit CommandMessage(unsigned short cmd);
  CommandMessage(const CommandMessage& other);
  /// Takes over the bytes and positions; error flag and tag stay.
  CommandMessage& operator=(const CommandMessage& other);
  ~CommandMessage() { ReleaseRef(); }

  CommandMessage& PutCmd(unsigned short cmd) { return putHeader(0, cmd); }
  CommandMessage& PutAction(unsigned short action) { return putHeader(2, action); }
  CommandMessage& PutExtension(unsigned int value) { return putHeader(4, value); }
  CommandMessage& PutExtension_1(unsigned int checksum) { return putHeader(8, checksum); }
  CommandMessage& SetTargetID(unsigned int id) { return putHeader(12, id); }
  CommandMessage& setTag(int32_t tag) {
    tag_ = tag;
    return *this;
  }
  unsigned short Cmd() const;
  unsigned short Action() const;
  unsigned int Extension_1() const;
  unsigned int TargetID() const;
  /// Never sent; only `SocketManage` chooses a connection by it.
  int32_t getTag() const { return tag_; }

  void WriteInt(int32_t value) { write(value); }
  void WriteUInt(uint32_t value) { write(value); }
  void WriteFloat(float value) { write(value); }
  void WriteShort(int16_t value) { write(value); }
  void WriteUShort(uint16_t value) { write(value); }
  void WriteByte(char value) { write(value); }
  void WriteUByte(unsigned char value) { write(value); }
  void WriteBinary(const void* data, size_t size);
  void WriteString(const char* text);
  void WriteString(const std::string& text) { WriteString(text.c_str()); }
  void WriteWString(const wchar_t* text);

  int32_t ReadInt() { return read<int32_t>(-1); }
  /// An i32 that counts something (soldiers, goods, money, seconds): always 0 to 10⁸, so sums of some are safe.
  int32_t ReadCount() { return std::clamp(ReadInt(), 0, 100'000'000); }
  uint32_t ReadUInt() { return read<uint32_t>(0xFFFFFFFF); }
  float ReadFloat() { return read<float>(1.0e-5f); }
  int16_t ReadShort() { return read<int16_t>(-1); }
  uint16_t ReadUShort() { return read<uint16_t>(0xFFFF); }
  /// 0 to 255, like `ReadUByte`.
  unsigned char ReadByte() { return read<unsigned char>(0xFF); }
  unsigned char ReadUByte() { return read<unsigned char>(0xFF); }
  /// The field's bytes inside this message, valid until it is written to; null when the field is missing.
  const char* ReadBinary(unsigned int& size);
  /// Empty when the field is missing.
  std::string ReadString();
  std::wstring ReadWString();

  /// Reads a list whose length the sender announced. `read` takes one entry; the list ends where the body
  /// ends, whatever was announced, and the error flag tells that it was cut.
  template <class Read>
  auto ReadList(int64_t count, Read read) {
    std::vector<std::decay_t<decltype(read())>> list;
    for (; count > 0 && BytesLeft() > 0; --count) list.push_back(read());
    if (count > 0) error_ = -1;
    return list;
  }

  /// 0, or -1 once a read ran past the end or a field was too long to be written.
  int CheckError() const { return error_; }
  /// Body bytes not yet read; negative after a read past the end.
  int BytesLeft() const { return static_cast<int>(static_cast<int64_t>(iWPos_) - iRPos_); }

  /// The size on the wire.
  uint32_t CmdSize() const { return iWPos_ - kCountSize; }
  /// The `CmdSize()` bytes that go on the wire.
  const char* GetCmd();
  void AddCheckSum() { PutExtension_1(CalCheckSum(buffer_ + kBody, iWPos_ - kBody)); }
  /// True also for a message that carries no checksum.
  bool CheckSum() const;
  static uint32_t CalCheckSum(const char* data, uint32_t length);

  /// Loads a received command. One whose body is not whole keeps what is there and sets the error flag.
  void Copy(const char* cmd, uint32_t length);
  /// Takes over command id, action and body of the other.
  void Duplicate(const CommandMessage* other);
  /// Empties the message; command id and action stay.
  void Reset();
  /// Never below what the message holds.
  void Resize(uint32_t capacity);
  uint32_t Capacity() const { return capacity_; }

 private:
  // The buffer: the number of further holders, the header as sent, the body as sent.
  static constexpr uint32_t kCountSize = 4;
  static constexpr uint32_t kBody = kCountSize + kHeaderSize;

  void AddRef() { ++holders(); }
  void ReleaseRef();
  int32_t& holders() const { return *reinterpret_cast<int32_t*>(buffer_); }
  /// Makes room for `size` more bytes and leaves the bytes to this message alone.
  void prepareWrite(uint32_t size);
  void append(const void* data, uint32_t size);
  /// The next `size` bytes, or null behind the end.
  const char* take(uint32_t size);

  template <class T>
  void write(T value) {
    append(&value, sizeof(value));
  }
  template <class T>
  T read(T missing);
  template <class T>
  CommandMessage& putHeader(uint32_t offset, T value);

  char* buffer_;
  uint32_t capacity_;
  uint32_t iRPos_;
  uint32_t iWPos_;
  int32_t error_;
  int32_t tag_ = 0;
};
