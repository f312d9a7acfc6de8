/*
 * Packs commands into one packet and takes them out again. The total size stands at byte 0, the
 * number of commands at byte 4, and the commands start at byte 8. Push and Duplicate move the
 * write position, PopNext follows with the read position, and setTotalSize brings the size field
 * in line with the former. A package that owns its buffer grows when needed; one that works in the
 * caller's buffer refuses instead.
 */
#include "PublicFrame/NetworkFramework/NetCenter/CommandPackage.h"

#include <algorithm>
#include <cassert>
#include <cstring>
#include <limits>

#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "PublicFrame/NetworkFramework/NetCenter/WireNumber.h"

namespace {

constexpr uint32_t kCountOffset = 4;
constexpr uint32_t kBodyLengthOffset = 20;  // in a command's header
constexpr uint32_t kSmallestTotal = 21;

}  // namespace

template <class SizeField>
BasicCommandPackage<SizeField>::BasicCommandPackage(uint32_t size)
    : iBufSize_(size <= CommandMessage::kHeaderSize + kHeaderSize ? kDefaultSize : size) {
  owned_ = std::make_unique<char[]>(iBufSize_);
  buffer_ = owned_.get();
  Reset();
}

template <class SizeField>
BasicCommandPackage<SizeField>::BasicCommandPackage(char* data, uint32_t size, uint32_t length)
    : buffer_(data), iBufSize_(size), writePosition_(length) {
  // The packet is taken as it stands, without Reset. owned_ stays empty, which tells Push and
  // Duplicate that they can't grow the buffer.
  assert(data && size >= kHeaderSize && length <= size);
}

template <class SizeField>
void BasicCommandPackage<SizeField>::setTotalSize() {
  const auto total = static_cast<SizeField>(writePosition_);
  std::memcpy(buffer_, &total, sizeof(total));
}

template <class SizeField>
int BasicCommandPackage<SizeField>::Push(CommandMessage& message) {
  const uint32_t size = message.CmdSize();
  const uint64_t end = uint64_t{writePosition_} + size;
  // The size field sets a limit of its own: a 16-bit package refuses what would end beyond 65,535,
  // even if it could grow. The returned size is at least 24, so it can't be mistaken for success.
  if (end > std::numeric_limits<SizeField>::max()) return static_cast<int>(size);
  if (end > iBufSize_) {
    if (!owned_) return static_cast<int>(size);
    Resize(static_cast<uint32_t>(end));
  }
  std::memcpy(buffer_ + writePosition_, message.GetCmd(), size);
  writePosition_ += size;
  const uint32_t count = CommandCount() + 1;
  std::memcpy(buffer_ + kCountOffset, &count, sizeof(count));
  setTotalSize();
  return 0;
}

// Doesn't lower CommandCount, so the caller counts the commands taken. On false the message and
// the read position are unchanged.
template <class SizeField>
bool BasicCommandPackage<SizeField>::PopNext(CommandMessage& message) {
  if (writePosition_ < readPosition_ + CommandMessage::kHeaderSize) return false;
  const char* command = buffer_ + readPosition_;
  const uint32_t room = writePosition_ - readPosition_ - CommandMessage::kHeaderSize;
  const uint32_t body = loadNumber<uint32_t>(command + kBodyLengthOffset);
  // Compared with the room left, because adding a huge body length to the position could wrap.
  if (body > room) return false;
  message.Copy(command, CommandMessage::kHeaderSize + body);
  readPosition_ += CommandMessage::kHeaderSize + body;
  return true;
}

// Walks from header to header and must end exactly at the total: for one command in 40 bytes, a
// body of 8 fits and one of 9 fails. The position never passes the total, so the subtractions
// can't wrap, and a count that is too high ends at the first missing header.
template <class SizeField>
bool BasicCommandPackage<SizeField>::CheckIntegrity() const {
  const uint32_t total = loadNumber<SizeField>(buffer_);
  if (total < kSmallestTotal || total > kMaxSize || total != writePosition_) return false;
  uint32_t position = kHeaderSize;
  for (uint32_t left = CommandCount(); left > 0; --left) {
    if (total - position < CommandMessage::kHeaderSize) return false;
    const uint32_t body = loadNumber<uint32_t>(buffer_ + position + kBodyLengthOffset);
    position += CommandMessage::kHeaderSize;
    if (body > total - position) return false;
    position += body;
  }
  return position == total;
}

template <class SizeField>
uint32_t BasicCommandPackage<SizeField>::CommandCount() const {
  return loadNumber<uint32_t>(buffer_ + kCountOffset);
}

template <class SizeField>
char* BasicCommandPackage<SizeField>::DataBytes() {
  // SetWPos moves the end without touching the size field, so it is brought up to date here.
  setTotalSize();
  return buffer_;
}

template <class SizeField>
bool BasicCommandPackage<SizeField>::Duplicate(const void* data, uint32_t length) {
  // Comes first so that a refused packet leaves an empty package behind.
  Reset();
  if (length < kHeaderSize) return false;
  if (length > iBufSize_) {
    if (!owned_) return false;
    Resize(length + 512);
  }
  std::memcpy(buffer_, data, length);
  writePosition_ = length;
  return true;
}

template <class SizeField>
void BasicCommandPackage<SizeField>::Reset() {
  readPosition_ = writePosition_ = kHeaderSize;
  std::memset(buffer_, 0, kHeaderSize);
  setTotalSize();
}

template <class SizeField>
void BasicCommandPackage<SizeField>::SetWPos(uint32_t position) {
  writePosition_ = std::clamp(position, kHeaderSize, iBufSize_);
}

template <class SizeField>
void BasicCommandPackage<SizeField>::Resize(uint32_t size) {
  // The content is copied before owned_ is replaced, since buffer_ may point into it. A package in
  // the caller's buffer moves to one of its own here and no longer changes the caller's.
  size = std::max(size, writePosition_);
  auto replacement = std::make_unique<char[]>(size);
  std::memcpy(replacement.get(), buffer_, writePosition_);
  owned_ = std::move(replacement);
  buffer_ = owned_.get();
  iBufSize_ = size;
}

// The member bodies are visible only here, so both widths are instantiated for other files.
template class BasicCommandPackage<uint32_t>;
template class BasicCommandPackage<uint16_t>;
