/*
 * Shows sprites whose picture comes from a web server in the same process, and checks when the
 * picture appears, whether it is kept as a file and how long the sprite lives. A test sets body to
 * what the server shall answer, calls show() and then download(), which drives the shared queue.
 * The handler counts requests while the test polls them, hence the atomic counter.
 */
#include "PublicFrame/AsyncSpriteDownload/AsyncSprite.h"

#include <gtest/gtest.h>

#include <atomic>

#include "Peer.h"
#include "PublicFrame/AsyncSpriteDownload/NetworkOperationQueue.h"
#include "WebServer.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

struct Avatar : testing::Test {
  Avatar() {
    Image picture;
    picture.width = 6, picture.height = 4;
    picture.pixels.assign(6 * 4 * 4, 255);
    picture.save(folder.path() + "made");
    png = folder.content("made");
    web.Get("/a/GAvatar12.png", [this](const auto&, auto& reply) {
      ++requests;
      reply.set_content(body, "image/png");
    });
    web.start();
  }

  AsyncSprite* show() { return AsyncSprite::createWithUrl(web.url("/a/GAvatar12.png")); }
  /// Waits until no download runs any more.
  void download() {
    auto* queue = NetworkOperationQueue::sharedInstance();
    // Waits for the request first, so that an idle queue afterwards means a finished download and
    // not one that has yet to begin.
    EXPECT_TRUE(waitFor([&] { return requests > 0; }, [&] { queue->update(0); }));
    EXPECT_TRUE(waitFor([&] { return queue->isIdle(); }, [&] { queue->update(0); }));
  }

  WritableFolder folder;
  WebServer web;
  std::string png, body;
  std::atomic<int> requests = 0;
};

}  // namespace

TEST_F(Avatar, IsFetchedOnceAndKept) {
  body = png;
  AsyncSprite* sprite = show();
  EXPECT_EQ(sprite->getTexture(), nullptr);
  download();
  ASSERT_NE(sprite->getTexture(), nullptr);
  EXPECT_EQ(sprite->getTexture()->getPixelsWide(), 6);

  sprite = show();
  ASSERT_NE(sprite->getTexture(), nullptr);
  EXPECT_EQ(sprite->getTexture()->getPixelsHigh(), 4);
  EXPECT_EQ(requests, 1);
  drainReleasePool();
}

TEST_F(Avatar, WhatIsNoPictureOrTooLargeIsNotKept) {
  // A proper picture that is refused for its size alone, unlike the other answers, which can't be
  // decoded.
  Image{2048, 1024, std::vector<uint8_t>(2048 * 1024 * 4, 255)}.save(folder.path() + "large");
  for (const std::string& answer : {std::string("<html>Not Found</html>"), std::string(),
                                    std::string("\x89PNG\r\n\x1a\n"), folder.content("large")}) {
    body = answer;
    AsyncSprite* sprite = show();
    download();
    EXPECT_EQ(sprite->getTexture(), nullptr);
    EXPECT_EQ(folder.content("GAvatar12.png"), "(none)");
    // Without this the next round's download() would pass its first wait on the old count.
    requests = 0;
  }
  drainReleasePool();
}

TEST_F(Avatar, OutlivesItsScreenUntilThePictureIsThere) {
  body = png;
  // The weak pointer doesn't keep the sprite alive, so what holds it after the pool is drained is
  // the running download. Once that ends the sprite is gone, but its file stays.
  const Weak<AsyncSprite> sprite = show();
  drainReleasePool();
  EXPECT_NE(sprite, nullptr);
  download();
  EXPECT_EQ(sprite, nullptr);
  EXPECT_EQ(folder.content("GAvatar12.png"), png);
}
