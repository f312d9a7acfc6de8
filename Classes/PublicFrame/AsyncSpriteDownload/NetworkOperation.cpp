#include "PublicFrame/AsyncSpriteDownload/NetworkOperation.h"

#include <cassert>
#include <cstdio>
#include <cstring>
#include <system_error>

#include "PublicFrame/AsyncSpriteDownload/NetworkOperationQueue.h"
#include "engine/net/Transfer.h"

static constexpr int kStallSeconds = 30;
static constexpr size_t kMaxBody = 16 << 20;

NetworkOperationDelegate::~NetworkOperationDelegate() {
  NetworkOperationQueue::sharedInstance()->cancelOperationsForDelegate(this);
}

NetworkOperation::~NetworkOperation() {
  if (thread_.joinable()) thread_.join();
}

void NetworkOperation::start() {
  assert(_status == NetworkOperationStatusReady);
  _status = NetworkOperationStatusRunning;
  try {
    thread_ = std::thread(&NetworkOperation::execute, this);
  } catch (const std::system_error&) {
    _status = NetworkOperationStatusFailed;
  }
}

void NetworkOperation::stop() {
  if (_status == NetworkOperationStatusFinished) {
    std::printf("canceling an already finished operation: %p", static_cast<void*>(this));
  }
  _status = NetworkOperationStatusCancelled;
  std::printf("canceling %p\n", static_cast<void*>(this));
  if (thread_.joinable()) thread_.join();
}

void NetworkOperation::execute() {
  bool succeeded = false;
  if (const eng::TransferHandle transfer = eng::newTransfer(url_, kStallSeconds)) {
    curl_easy_setopt(transfer.get(), CURLOPT_WRITEFUNCTION, &writeProxy);
    curl_easy_setopt(transfer.get(), CURLOPT_WRITEDATA, this);
    curl_easy_setopt(transfer.get(), CURLOPT_USERAGENT, "libcurl-agent/1.0");
    curl_easy_setopt(transfer.get(), CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(transfer.get(), CURLOPT_XFERINFOFUNCTION, &progressProxy);
    curl_easy_setopt(transfer.get(), CURLOPT_XFERINFODATA, this);
    succeeded = curl_easy_perform(transfer.get()) == CURLE_OK;
  }
  int running = NetworkOperationStatusRunning;  // a cancelled one stays so
  _status.compare_exchange_strong(running,
                                  succeeded ? NetworkOperationStatusFinished : NetworkOperationStatusFailed);
}

size_t NetworkOperation::writeProxy(char* bytes, size_t size, size_t count, void* operation) {
  std::string& data = static_cast<NetworkOperation*>(operation)->data_;
  if (data.size() + size * count > kMaxBody) return 0;
  data.append(bytes, size * count);
  return size * count;
}

int NetworkOperation::progressProxy(void* operation, int64_t, int64_t, int64_t, int64_t) {
  return static_cast<NetworkOperation*>(operation)->_status == NetworkOperationStatusCancelled ? -1 : 0;
}

const char* NetworkOperation::getRawData(unsigned& size) const {
  size = static_cast<unsigned>(data_.size());
  return data_.c_str();
}

std::string NetworkOperation::parameterString() const {
  std::string text;
  for (const auto& [name, value] : parameters_) text += name + "=" + urlEncode(value) + "&";
  return text;
}

std::string NetworkOperation::urlEncode(const std::string& text) {
  std::string encoded;
  for (const char c : text) {
    const bool plain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ||
                       (c && std::strchr("~!*()'", c));
    char hex[4];
    std::snprintf(hex, sizeof(hex), "%%%02x", static_cast<unsigned char>(c));
    encoded += plain ? std::string(1, c) : hex;
  }
  return encoded;
}
