#include "engine/net/Http.h"

#include <list>
#include <map>
#include <mutex>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/net/Transfer.h"

namespace eng {

namespace {

using Handler = Callback<const HttpReply&>;

constexpr size_t kMostBytes = 1 << 20;

/// Handlers watch their targets, which live on the main thread: the transfers know only their numbers.
std::map<int, Handler>& handlers() {
  static auto* it = new std::map<int, Handler>();
  return *it;
}

void answer(int id, const HttpReply& reply) {
  const auto node = handlers().extract(id);
  if (node) node.mapped()(reply);
}

struct Timeouts {
  int connect = 10, silence = 15, whole = 30;
} timeouts;

/// All transfers, on one thread.
class Transfers {
 public:
  static Transfers& shared() {
    // Curl must outlive the thread, so it is started first.
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    (void)started;
    static Transfers it;
    return it;
  }

  void add(int id, const std::string& url) {
    {
      const std::lock_guard guard(lock_);
      waiting_.push_back({id, url, timeouts, {}});
    }
    curl_multi_wakeup(multi_);
  }

 private:
  struct Transfer {
    int id;
    std::string url;
    Timeouts timeouts;
    HttpReply reply;
    CURL* easy = nullptr;
  };

  Transfers() : multi_(curl_multi_init()), thread_([this] { run(); }) {}
  ~Transfers() {
    {
      const std::lock_guard guard(lock_);
      ended_ = true;
    }
    curl_multi_wakeup(multi_);
    thread_.join();
    curl_multi_cleanup(multi_);
  }

  void run() {
    while (startWaiting()) {
      int running = 0, left = 0;
      curl_multi_perform(multi_, &running);
      while (const CURLMsg* message = curl_multi_info_read(multi_, &left))
        if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
      curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
    }
    for (Transfer& it : transfers_) close(it);
  }

  bool startWaiting() {
    const std::lock_guard guard(lock_);
    for (Transfer& it : waiting_) start(it);
    transfers_.splice(transfers_.end(), waiting_);
    return !ended_;
  }

  void start(Transfer& it) {
    it.easy = newTransfer(it.url, it.timeouts.silence, it.timeouts.connect).release();
    curl_easy_setopt(it.easy, CURLOPT_TIMEOUT, long(it.timeouts.whole));
    curl_easy_setopt(it.easy, CURLOPT_PRIVATE, &it);
    curl_easy_setopt(it.easy, CURLOPT_WRITEDATA, &it.reply.body);
    curl_easy_setopt(
        it.easy, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, std::string* body) {
          if (body->size() + size * count > kMostBytes) return size_t(0);
          body->append(data, size * count);
          return size * count;
        });
    curl_multi_add_handle(multi_, it.easy);
  }

  void finish(CURL* easy, CURLcode result) {
    Transfer* it = nullptr;
    curl_easy_getinfo(easy, CURLINFO_PRIVATE, &it);
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    it->reply.succeeded = result == CURLE_OK;
    it->reply.status = int(status);
    // The address may hold what nobody else should read.
    if (result != CURLE_OK) log("A web request failed: %s", curl_easy_strerror(result));
    close(*it);
    runOnMainThread([id = it->id, reply = std::move(it->reply)] { answer(id, reply); });
    transfers_.remove_if([it](const Transfer& other) { return &other == it; });
  }

  void close(Transfer& it) {
    curl_multi_remove_handle(multi_, it.easy);
    curl_easy_cleanup(it.easy);
  }

  CURLM* multi_;
  std::mutex lock_;
  std::list<Transfer> waiting_;    // under the lock
  bool ended_ = false;             // under the lock
  std::list<Transfer> transfers_;  // the thread's own
  std::thread thread_;
};

}  // namespace

void httpGet(const std::string& url, Callback<const HttpReply&> handler) {
  static int last = 0;
  handlers()[++last] = std::move(handler);
  Transfers::shared().add(last, url);
}

void setHttpTimeouts(int connect, int silence, int whole) {
  timeouts = {connect, silence, whole};
}

}  // namespace eng
