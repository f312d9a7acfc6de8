/*
 * Builds and parses one command in a single heap block that copies share through a count in its
 * first bytes. Each change to header or body goes through prepareWrite first, which enlarges the
 * block or gives this message its own, so other holders never see the change. Both positions count
 * from the start of the block, so an empty message has them at 28. Writing moves the end, reading
 * goes through take, and GetCmd completes the header before the bytes are sent.
 */
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

#include <algorithm>
#include <cassert>
#include <cstring>
#include <cwchar>

#include "PublicFrame/NetworkFramework/NetCenter/WireNumber.h"

static_assert(sizeof(wchar_t) == 4, "wide characters are copied as the wire has them");

namespace {

// Includes the holder count and the header, so 484 body bytes fit before the first growth.
constexpr uint32_t kFirstCapacity = 512;
constexpr uint32_t kGrowth = 256;

}  // namespace

// The block must start zeroed: the holder count begins at 0, and Reset doesn't clear command id
// and action.
CommandMessage::CommandMessage() : buffer_(new char[kFirstCapacity]()), capacity_(kFirstCapacity) {
  Reset();
}

CommandMessage::CommandMessage(unsigned short cmd) : CommandMessage() {
  PutCmd(cmd);
}

CommandMessage::CommandMessage(const CommandMessage& other)
    : buffer_(other.buffer_),
      capacity_(other.capacity_),
      iRPos_(other.iRPos_),
      iWPos_(other.iWPos_),
      error_(other.error_),
      tag_(other.tag_) {
  AddRef();
}

// Copies the bytes instead of sharing them. If both messages share one block, prepareWrite
// separates them before the copy.
CommandMessage& CommandMessage::operator=(const CommandMessage& other) {
  if (this == &other) return *this;
  if (capacity_ < other.iWPos_) Resize(other.iWPos_ + kGrowth);
  prepareWrite(0);
  std::memcpy(buffer_ + kCountSize, other.buffer_ + kCountSize, other.iWPos_ - kCountSize);
  iWPos_ = other.iWPos_;
  iRPos_ = other.iRPos_;
  return *this;
}

void CommandMessage::ReleaseRef() {
  // The count leaves out one holder: going from 1 to 0 leaves the block to the other, going from 0
  // to -1 frees it.
  if (--holders() < 0) delete[] buffer_;
}

template <class T>
CommandMessage& CommandMessage::putHeader(uint32_t offset, T value) {
  prepareWrite(0);
  std::memcpy(buffer_ + kCountSize + offset, &value, sizeof(value));
  return *this;
}
template CommandMessage& CommandMessage::putHeader(uint32_t, unsigned short);
template CommandMessage& CommandMessage::putHeader(uint32_t, unsigned int);

unsigned short CommandMessage::Cmd() const {
  return loadNumber<uint16_t>(buffer_ + kCountSize);
}
unsigned short CommandMessage::Action() const {
  return loadNumber<uint16_t>(buffer_ + kCountSize + 2);
}
unsigned int CommandMessage::Extension_1() const {
  return loadNumber<uint32_t>(buffer_ + kCountSize + 8);
}
unsigned int CommandMessage::TargetID() const {
  return loadNumber<uint32_t>(buffer_ + kCountSize + 12);
}

void CommandMessage::Resize(uint32_t capacity) {
  capacity = std::max(capacity, iWPos_);
  char* larger = new char[capacity]();
  std::memcpy(larger + kCountSize, buffer_ + kCountSize, iWPos_ - kCountSize);
  // Only after the copy, since this may free the old block. The new one is zeroed and so has no
  // further holders.
  ReleaseRef();
  buffer_ = larger;
  capacity_ = capacity;
}

// With 500 of 512 bytes used, 20 more lead to a capacity of 768. A shared block that has room is
// copied at its present capacity, only to separate it.
void CommandMessage::prepareWrite(uint32_t size) {
  if (iWPos_ + size > capacity_) {
    Resize(capacity_ + std::max(size, kGrowth));
  } else if (holders() > 0) {
    Resize(capacity_);
  }
}

void CommandMessage::append(const void* data, uint32_t size) {
  prepareWrite(size);
  std::memcpy(buffer_ + iWPos_, data, size);
  iWPos_ += size;
}

void CommandMessage::WriteBinary(const void* data, size_t size) {
  const auto length = static_cast<uint16_t>(size);
  // The length prefix has 16 bits: 65,536 would turn into 0 and no longer equal the size, so
  // nothing is written.
  if (length != size) {
    error_ = -1;
    return;
  }
  // Room for prefix and data together, so the block is replaced at most once.
  prepareWrite(length + sizeof(length));
  append(&length, sizeof(length));
  if (length) append(data, length);
}

void CommandMessage::WriteString(const char* text) {
  // The terminating zero is sent and counted: "abc" takes 2 + 4 bytes.
  WriteBinary(text, std::strlen(text) + 1);
}

void CommandMessage::WriteWString(const wchar_t* text) {
  WriteBinary(text, sizeof(wchar_t) * (std::wcslen(text) + 1));
}

// The sum has 64 bits so that a huge size can't wrap past the check. A failed read still moves on:
// with 2 bytes left, asking for 4 leaves BytesLeft at -2, and a later one-byte read fails too.
const char* CommandMessage::take(uint32_t size) {
  const uint64_t end = uint64_t{iRPos_} + size;
  if (end > iWPos_) {
    error_ = -1;
    // It stays behind the end, however often a parser goes on.
    iRPos_ = static_cast<uint32_t>(std::min<uint64_t>(end, uint64_t{iWPos_} + INT32_MAX));
    return nullptr;
  }
  const char* data = buffer_ + iRPos_;
  iRPos_ = static_cast<uint32_t>(end);
  return data;
}

template <class T>
T CommandMessage::read(T missing) {
  const char* data = take(sizeof(T));
  return data ? loadNumber<T>(data) : missing;
}
template int32_t CommandMessage::read(int32_t);
template uint32_t CommandMessage::read(uint32_t);
template float CommandMessage::read(float);
template int16_t CommandMessage::read(int16_t);
template uint16_t CommandMessage::read(uint16_t);
template unsigned char CommandMessage::read(unsigned char);

const char* CommandMessage::ReadBinary(unsigned int& size) {
  // If the prefix itself is missing, size becomes 65,535 and take fails again, so callers must
  // look at the pointer, not at the size.
  size = ReadUShort();
  return take(size);
}

std::string CommandMessage::ReadString() {
  unsigned int size;
  const char* text = ReadBinary(size);
  return text ? std::string(text, strnlen(text, size)) : std::string();
}

std::wstring CommandMessage::ReadWString() {
  unsigned int size;
  const char* text = ReadBinary(size);
  // A size that is no multiple of 4 is rounded down: 10 bytes give 2 characters.
  std::wstring result(text ? size / sizeof(wchar_t) : 0, L'\0');
  if (text) std::memcpy(result.data(), text, result.size() * sizeof(wchar_t));
  // Without a zero, find returns npos and the whole text stays.
  result.resize(std::min(result.find(L'\0'), result.size()));
  return result;
}

const char* CommandMessage::GetCmd() {
  // Writes the body length into the header, which may replace a shared block; buffer_ is therefore
  // read afterwards.
  putHeader(20, iWPos_ - kBody);
  return buffer_ + kCountSize;
}

bool CommandMessage::CheckSum() const {
  return Extension_1() == 0 || Extension_1() == CalCheckSum(buffer_ + kBody, iWPos_ - kBody);
}

// Adds up the bytes and puts the low half of the sum in both halves, then adds the carry: 1, 2, 3
// give 0x00060006, a sum of 0x10002 gives 0x00020003.
uint32_t CommandMessage::CalCheckSum(const char* data, uint32_t length) {
  uint32_t sum = 0;
  for (uint32_t i = 0; i < length; ++i) sum += static_cast<unsigned char>(data[i]);
  const uint32_t low = sum & 0xFFFF;
  return (low << 16) + low + (sum >> 16);
}

void CommandMessage::Copy(const char* cmd, uint32_t length) {
  assert(cmd);
  if (capacity_ < length + kCountSize) Resize(length + kCountSize);
  // Clears the error flag, so it has to come before the checks below that set it.
  Reset();
  if (length < kHeaderSize) {
    error_ = -1;
    return;
  }
  std::memcpy(buffer_ + kCountSize, cmd, length);
  const uint32_t body = loadNumber<uint32_t>(cmd + 20);
  if (body > length - kHeaderSize) error_ = -1;
  // With 40 bytes received, an announced body of 20 is cut to the 16 present; one of 10 leaves the
  // last 6 bytes out.
  iWPos_ = kBody + std::min(body, length - kHeaderSize);
}

void CommandMessage::Duplicate(const CommandMessage* other) {
  assert(other);
  *this = *other;
  // Reset clears the rest of the header and rewinds both positions but leaves the body bytes in
  // place, so putting the end back restores the body.
  const uint32_t end = iWPos_;
  Reset();
  iWPos_ = end;
}

void CommandMessage::Reset() {
  error_ = 0;
  // Set before prepareWrite, so that separating a shared block copies the header only.
  iRPos_ = iWPos_ = kBody;
  prepareWrite(0);
  std::memset(buffer_ + kCountSize + 4, 0, kHeaderSize - 4);
}
