/*
 * Sends requests through httpGet to local servers and checks what each HttpReply carries. Asker
 * files replies under the URL it asked for, and its waitFor runs the main-thread queue until
 * enough are in or ten seconds have passed. The timeouts are shared by all tests here, so those
 * that shorten them set 10 and 15 again at the end.
 */
#include "engine/net/Http.h"

#include <gtest/gtest.h>

#include <chrono>

#include "engine/base/MainThread.h"
#include "tests/net/WebServer.h"
#include "tests/support/CannedServer.h"

using namespace eng;

namespace {

class Asker : public Object {
 public:
  void ask(const std::string& url) {
    httpGet(url, call(this, [this, url](const HttpReply& reply) { replies[url] = reply; }));
  }
  // Counts distinct URLs, since a second reply for the same one overwrites the first. It gives up
  // without a word, so callers must check the replies themselves.
  void waitFor(size_t count) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (replies.size() < count && std::chrono::steady_clock::now() < end) {
      runMainThreadQueue();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  std::map<std::string, HttpReply> replies;
};

}  // namespace

TEST(Http, TellsWholeBodiesFromFailures) {
  // The explicit length keeps the zero byte and what follows it; a plain literal would end after
  // "a".
  const std::string bytes("a\0b\r\n", 5);
  const CannedServer server({
      {"/whole", "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\n" + bytes},
      {"/page?a=1", "HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\n404 page not Found"},
      {"/moved", "HTTP/1.1 302 Found\r\nLocation: /whole\r\nContent-Length: 5\r\n\r\nFound"},
      {"/torn", "HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nhalf"},
      {"/nonsense", "hello"},
  });
  // /silent has no entry above and gets no answer, so the second limit must run out well within
  // the ten seconds of waitFor.
  setHttpTimeouts(10, 1);
  const Ref<Asker> asker = new Asker();
  // Success means that a whole reply came, whatever its status: 404 and 302 both succeed, and the
  // redirect isn't followed. /torn promises 50 bytes and sends 4, so it fails but keeps its status
  // and "half".
  const struct {
    std::string url;
    bool succeeded;
    int status;
    std::string body;
  } cases[] = {
      {server.url("/whole"), true, 200, bytes},
      {server.url("/page?a=1"), true, 404, "404 page not Found"},
      {server.url("/moved"), true, 302, "Found"},
      {server.url("/torn"), false, 200, "half"},
      {server.url("/nonsense"), false, 0, ""},
      {server.url("/silent"), false, 0, ""},
      {"http://127.0.0.1:1/", false, 0, ""},
      {"file:///etc/hostname", false, 0, ""},
      {"", false, 0, ""},
  };
  for (const auto& it : cases) asker->ask(it.url);
  asker->waitFor(std::size(cases));
  for (const auto& it : cases) {
    ASSERT_TRUE(asker->replies.count(it.url)) << it.url;
    const HttpReply& reply = asker->replies[it.url];
    EXPECT_EQ(reply.succeeded, it.succeeded) << it.url;
    EXPECT_EQ(reply.status, it.status) << it.url;
    EXPECT_EQ(reply.body, it.body) << it.url;
  }
  setHttpTimeouts(10, 15);
}

TEST(Http, AProxyIsNotAskedForThisMachine) {
  const CannedServer server(CannedServer::Replies{{"/a", "HTTP/1.1 200 OK\r\nContent-Length: 1\r\n\r\na"}});
  const CannedServer proxy(
      CannedServer::Replies{{"http://example.org/a", "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nproxy"}});
  // Holds the path as well as the port, as in ":8080/a".
  const std::string port = server.url("/a").substr(std::string("http://127.0.0.1").size());
  setenv("http_proxy", proxy.url("").c_str(), 1);
  const Ref<Asker> asker = new Asker();
  const std::string here = "http://127.0.0.1" + port, named = "http://localhost" + port,
                    other = "http://example.org/a";
  for (const std::string& url : {here, named, other}) asker->ask(url);
  asker->waitFor(3);
  unsetenv("http_proxy");
  EXPECT_EQ(asker->replies[here].body, "a");
  EXPECT_EQ(asker->replies[named].body, "a");
  // Shows that the variable is heeded at all; without this the two local checks would prove
  // nothing.
  EXPECT_EQ(asker->replies[other].body, "proxy");
}

TEST(Http, APageThatNeverEndsIsGivenUp) {
  WebServer web;
  const auto endless = [&](const char* path, size_t size, int milliseconds) {
    web.Get(path, [=](const httplib::Request&, httplib::Response& reply) {
      // The provider never ends the stream, so it is called again as long as its writes succeed.
      reply.set_chunked_content_provider("text/plain", [=](size_t, httplib::DataSink& sink) {
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
        const std::string piece(size, 'a');
        return sink.write(piece.data(), piece.size());
      });
    });
  };
  endless("/trickles", 1, 100);
  endless("/floods", 1 << 16, 0);
  web.start();
  // A byte every 100 ms never leaves the line quiet for long, so a limit on silence alone wouldn't
  // end /trickles.
  setHttpTimeouts(10, 10, 2);
  const Ref<Asker> asker = new Asker();
  asker->ask(web.url("/trickles"));
  asker->ask(web.url("/floods"));
  asker->waitFor(2);
  EXPECT_FALSE(asker->replies[web.url("/trickles")].ok());
  const HttpReply& flood = asker->replies[web.url("/floods")];
  EXPECT_FALSE(flood.ok());
  EXPECT_LE(flood.body.size(), size_t(1) << 20);
  setHttpTimeouts(10, 15);
}

TEST(Http, AReplyForADestroyedTargetIsDropped) {
  const CannedServer server(CannedServer::Replies{{"/a", "HTTP/1.1 200 OK\r\nContent-Length: 1\r\n\r\na"}});
  bool heard = false;
  Ref<Asker> gone = new Asker();
  httpGet(server.url("/a"), call(gone.get(), [&] { heard = true; }));
  // Happens before waitFor runs the queue, so the reply finds its target gone.
  gone = nullptr;
  const Ref<Asker> asker = new Asker();
  asker->ask(server.url("/a"));  // answered after the first
  asker->waitFor(1);
  EXPECT_EQ(asker->replies.size(), 1u);
  EXPECT_FALSE(heard);
  httpGet(server.url("/silent"),
          call(asker.get(), [&] { heard = true; }));  // still open when the program ends
}
