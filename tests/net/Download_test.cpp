/*
 * Tests two ways to fetch something over HTTP against servers in the same process:
 * NetworkOperation, which hands the body to a delegate from memory, and DownloadFiles, which
 * writes one file at a time and reports its status. Nothing is reported unless the main loop
 * turns, so the tests call frame() through runUntil until the expected report is there. Delegates
 * are plain pointers, and several tests are about what happens when a listener or the downloader
 * itself goes away first.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <sstream>

#include "Peer.h"
#include "PublicFrame/AsyncSpriteDownload/DownloadFiles.h"
#include "PublicFrame/AsyncSpriteDownload/NetworkOperationQueue.h"
#include "WebServer.h"
#include "engine/base/Scheduler.h"

using namespace std::chrono_literals;

namespace {

struct Listener : NetworkOperationDelegate {
  void operationDidFinish(NetworkOperation* operation) override {
    unsigned size;
    const char* body = operation->getRawData(size);
    // The buffer has a zero behind its last byte, which size doesn't count, so a body can also be
    // read as a C string.
    EXPECT_EQ(body[size], '\0');
    bodies.emplace_back(body, size);
    // Stays the last statement, because the callback may destroy this listener and no member may
    // be touched after that.
    if (onFinish) onFinish();
  }
  void operationDidFail(NetworkOperation*) override { ++failures; }

  std::vector<std::string> bodies;
  int failures = 0;
  std::function<void()> onFinish;
};

// The queue takes over the operation, but the listener remains the caller's and has to be told
// apart from it when one of them ends.
void add(NetworkOperationDelegate& listener, const std::string& url) {
  auto operation = std::make_unique<NetworkOperation>(url);
  operation->setDelegate(&listener);
  NetworkOperationQueue::sharedInstance()->addOperation(std::move(operation));
}

// One turn of the main loop, with the queue and the scheduler both moved on, so that the same wait
// serves both kinds of download.
void frame() {
  NetworkOperationQueue::sharedInstance()->update(0);
  eng::Scheduler::shared()->tick(0.1f);
}

template <class Holds>
bool runUntil(Holds holds) {
  return waitFor(holds, frame);
}

struct Progress : DownloadFilesDelegate {
  void downloadingProgress(int, const char*, double total, double done) override {
    // Within one download the progress may stand still but not go back.
    EXPECT_GE(done, lastDone);
    lastDone = done;
    lastTotal = total;
  }
  void downloadStatus(int id, const char* file, _DL_Status status) override {
    // A download that is still running is no result; finals collects just the statuses that end
    // one.
    if (status == kDownloading) return;
    finals.emplace_back(id, status);
    // Set back before next runs, since next may start another download whose progress begins at 0
    // again.
    lastDone = 0;
    // The exchange empties next before the call, so the function runs once, even if what it starts
    // is reported here too.
    if (next) std::exchange(next, nullptr)();
  }
  std::vector<std::pair<int, _DL_Status>> finals;
  std::function<void()> next;
  double lastDone = 0, lastTotal = 0;
};

struct Download : testing::Test {
  // The process id keeps test processes that run at the same time out of each other's folder.
  Download() : folder(testing::TempDir() + "download." + std::to_string(getpid()) + "/") {
    std::filesystem::create_directory(folder);
    DownloadFiles::Instance()->setDelegate(&progress);
  }
  ~Download() override {
    // The downloader goes first: it holds a pointer to progress and may still be writing into the
    // folder that is removed next.
    DownloadFiles::FreeInstance();
    std::filesystem::remove_all(folder);
  }
  void start(int id, const std::string& url, const std::string& name) {
    // An absolute name replaces the folder when the two are joined, so "/dev/full" reaches the
    // device itself.
    DownloadFiles::Instance()->downloadFileViaHttp(id, url.c_str(),
                                                   (std::filesystem::path(folder) / name).c_str(), 1000);
  }
  // A file that is missing gives an empty string, the same as one without content.
  std::string content(const std::string& name) {
    std::ostringstream text;
    text << std::ifstream(folder + name).rdbuf();
    return text.str();
  }

  std::string folder;
  Progress progress;
  WebServer web;
};

}  // namespace

// Any answer of the server counts as finished, even a 404 or an empty body; a failure means that
// there was no answer, as with a closed port or a scheme that isn't allowed. The body with a zero
// in the middle has to arrive with its full three bytes.
TEST(NetworkOperation, ReportsEveryAnswerAndEveryFailure) {
  WebServer web;
  web.Get("/avatar",
          [](const auto&, auto& reply) { reply.set_content(std::string("a\0b", 3), "image/png"); });
  web.Get("/missing", [](const auto&, auto& reply) {
    reply.status = 404;
    reply.set_content("<html>", "text/html");
  });
  web.Get("/empty", [](const auto&, auto&) {});
  web.start();

  const DeadPort dead;
  const struct {
    std::string url;
    std::vector<std::string> bodies;
    int failures;
  } cases[] = {
      {web.url("/avatar"), {std::string("a\0b", 3)}, 0},
      {web.url("/missing"), {"<html>"}, 0},
      {web.url("/empty"), {""}, 0},
      {"http://127.0.0.1:" + std::to_string(dead) + "/", {}, 1},
      {"file:///etc/hostname", {}, 1},
  };
  for (const auto& c : cases) {
    Listener listener;
    add(listener, c.url);
    EXPECT_TRUE(runUntil([&] { return listener.failures || !listener.bodies.empty(); })) << c.url;
    EXPECT_EQ(listener.bodies, c.bodies) << c.url;
    EXPECT_EQ(listener.failures, c.failures) << c.url;
  }
}

TEST(NetworkOperation, TenRunAtATimeAndTheRestWaits) {
  std::atomic<int> asked = 0;
  std::atomic<bool> answer = false;
  WebServer web;
  // Sixteen threads are more than the twelve requests, so a limit of ten can't come from the
  // server.
  web.new_task_queue = [] { return new httplib::ThreadPool(16); };
  web.Get("/", [&](const auto&, auto&) {
    ++asked;
    while (!answer) std::this_thread::sleep_for(1ms);
  });
  web.start();

  Listener listener;
  for (int i = 0; i < 12; ++i) add(listener, web.url("/"));
  EXPECT_TRUE(runUntil([&] { return asked == 10; }));
  // Gives the queue time to start an eleventh request, which it must not do while ten are
  // unanswered. The last two follow when answer lets the others end.
  for (int i = 0; i < 20; ++i) frame();
  EXPECT_EQ(asked, 10);
  answer = true;
  EXPECT_TRUE(runUntil([&] { return listener.bodies.size() == 12; }));
}

TEST(NetworkOperation, AListenerThatEndsIsNotCalled) {
  // Accepts connections but doesn't reply, so the operation is sure to be still running when its
  // listener ends.
  TCPServerSocket silent(IPAddress(), 0, 5);
  const std::string url = "http://127.0.0.1:" + std::to_string(silent.LocalPortNumber()) + "/";
  auto listener = std::make_unique<Listener>();
  add(*listener, url);
  NetworkOperationQueue::sharedInstance()->update(0);
  const auto connection = silent.AcceptClient();
  // Added after the update, so this one still waits in the queue while the first is connected. The
  // listener's end has to reach both.
  add(*listener, url);
  listener.reset();
  NetworkOperationQueue::sharedInstance()->update(0);
}

TEST(NetworkOperation, AListenerMayEndWhileItIsCalled) {
  WebServer web;
  web.Get("/", [](const auto&, auto&) {});
  web.start();
  auto listener = std::make_unique<Listener>();
  bool called = false;
  listener->onFinish = [&] {
    // Set before the listener is destroyed, because this very function belongs to the listener and
    // goes with it.
    called = true;
    auto ending = std::move(listener);
  };
  add(*listener, web.url("/"));
  EXPECT_TRUE(runUntil([&] { return called; }));
}

TEST(NetworkOperation, EncodesParameters) {
  NetworkOperation operation("");
  operation.setParameter("b", "a b/\xc3\xa9");
  operation.setParameter("a", "~!*()'-_.");
  // Parameters come sorted by name, not in the order they were set, and each ends with '&',
  // including the last. Encoding works byte by byte with lower case hex digits, so the accented
  // letter becomes %c3%a9. Here '-', '_' and '.' are encoded too, while ~!*()' stay as they are.
  EXPECT_EQ(operation.parameterString(), "a=~!*()'%2d%5f%2e&b=a%20b%2f%c3%a9&");
}

TEST_F(Download, ReportsOnceAndGoesOnFromTheReport) {
  const std::string large(1 << 20, 'x');
  web.Get("/1", [&](const auto&, auto& reply) { reply.set_content(large, "application/zip"); });
  web.Get("/2", [](const auto&, auto& reply) { reply.set_redirect("/3"); });
  web.Get("/3", [](const auto&, auto& reply) { reply.set_content("three", "application/zip"); });
  web.start();
  // Starts the second download from within the report of the first, when the downloader must
  // already be ready for new work. Its address answers with a redirect, so "three" shows that this
  // was followed.
  progress.next = [&] {
    EXPECT_EQ(progress.lastTotal, large.size());
    start(2, web.url("/2"), "b.zip");
  };
  start(1, web.url("/1"), "a.zip");
  EXPECT_EQ(DownloadFiles::Instance()->getStatus(), kDownloading);
  ASSERT_TRUE(runUntil([&] { return progress.finals.size() == 2; }));
  EXPECT_EQ(progress.finals[0], std::pair(1, kDownloadDone));
  EXPECT_EQ(progress.finals[1], std::pair(2, kDownloadDone));
  EXPECT_EQ(content("a.zip"), large);
  EXPECT_EQ(content("b.zip"), "three");
  EXPECT_EQ(DownloadFiles::Instance()->getStatus(), kDownloadIdle);
  // Further turns of the loop must not repeat a report that was already given.
  for (int i = 0; i < 5; ++i) frame();
  EXPECT_EQ(progress.finals.size(), 2u);
}

// Unlike a NetworkOperation, a file download takes a 404 as a failure, because an error page must
// not pass for the file. Nothing is registered for "/missing", so the server answers with 404 by
// itself.
TEST_F(Download, TellsWhyItFailed) {
  web.Get("/small", [](const auto&, auto& reply) { reply.set_content("x", "application/zip"); });
  web.Get("/cut", [](const auto&, auto& reply) {
    // Promises 100 bytes but breaks off after 4, so the length is what gives the cut away.
    reply.set_content_provider(100, "application/zip", [](size_t, size_t, httplib::DataSink& sink) {
      sink.write("half", 4);
      return false;
    });
  });
  web.Get("/endless", [](const auto&, auto& reply) {
    reply.set_chunked_content_provider(
        "application/zip", [](size_t, httplib::DataSink& sink) { return sink.write("xxxxxxxx", 8); });
  });
  web.start();
  const DeadPort dead;
  const struct {
    std::string url, name;
    _DL_Status status;
  } cases[] = {
      {web.url("/missing"), "a.zip", kDownloadFailed},
      {web.url("/cut"), "a.zip", kDownloadFailed},
      {web.url("/endless"), "a.zip", kDownloadFailed},
      {"http://127.0.0.1:" + std::to_string(dead) + "/", "a.zip", kDownloadFailed},
      {web.url("/cut"), "no/such/folder", kDownloadNoFile},
      {web.url("/small"), "/dev/full", kDownloadFailed},
  };
  for (const auto& c : cases) {
    start(7, c.url, c.name);
    ASSERT_TRUE(runUntil([&] { return !progress.finals.empty(); })) << c.url;
    EXPECT_EQ(progress.finals[0], std::pair(7, c.status)) << c.url << " " << c.name;
    // Cleared so that the next wait doesn't end on this report.
    progress.finals.clear();
  }
}

TEST_F(Download, EndsWithItsOwner) {
  TCPServerSocket silent(IPAddress(), 0, 5);
  start(1, "http://127.0.0.1:" + std::to_string(silent.LocalPortNumber()) + "/", "a.zip");
  // Makes sure that the download is connected and waiting for an answer when the instance is
  // freed. It must then end without a report.
  const auto connection = silent.AcceptClient();
  DownloadFiles::FreeInstance();
  EXPECT_TRUE(progress.finals.empty());
  // Instance() gives a working downloader again after the old one was freed; the fixture frees
  // this one too.
  EXPECT_EQ(DownloadFiles::Instance()->getStatus(), kDownloadIdle);
}
