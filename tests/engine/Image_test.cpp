/*
 * Saves, loads and decodes small pictures, good and bad. A file's content decides how it is read,
 * not its name, and a failed decode must leave the Image as it was and log its reason.
 */
#include "engine/graphics/Image.h"

#include <SDL_image.h>
#include <gtest/gtest.h>

#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

const Image kSmall{2, 1, {255, 0, 0, 255, 0, 100, 0, 100}};  // red, and green at a part of its strength

TEST(Image, IsKnownByItsContent) {
  const WritableFolder folder;
  ASSERT_TRUE(kSmall.save(folder.path() + "map_bg.pvr.ccz", true));
  Image image;
  ASSERT_TRUE(image.load("map_bg.pvr.ccz"));
  EXPECT_EQ(image.pixels, kSmall.pixels);

  SDL_Surface* gray = SDL_CreateRGBSurfaceWithFormat(0, 20, 10, 24, SDL_PIXELFORMAT_RGB24);
  SDL_FillRect(gray, nullptr, SDL_MapRGB(gray->format, 90, 90, 90));
  // JPEG data under a PNG name. The format is lossy, hence the tolerance of 3 below.
  ASSERT_EQ(IMG_SaveJPG(gray, (folder.path() + "photo.png").c_str(), 90), 0);
  SDL_FreeSurface(gray);
  ASSERT_TRUE(image.load("photo.png"));
  EXPECT_EQ(image.width, 20);
  EXPECT_NEAR(image.pixels[0], 90, 3);
}

TEST(Image, WhatIsNoPictureChangesNothing) {
  const WritableFolder folder;
  ASSERT_TRUE(kSmall.save(folder.path() + "good.png"));
  std::string good;
  ASSERT_TRUE(files::read("good.png", good));
  std::string huge = good;
  // In a PNG, width and height are the 8 bytes at offset 16, most significant first, so this
  // claims 65536 by 65536.
  huge.replace(16, 8, "\x00\x01\x00\x00\x00\x01\x00\x00", 8);

  const std::string jpeg = "\xff\xd8\xff";
  const struct {
    const char* what;
    std::string bytes, log;
  } cases[] = {
      {"empty", "", "neither"},
      {"page", "<html>404 page not found</html>", "neither"},
      {"cut", good.substr(0, good.size() / 2), "broken"},
      {"header only", good.substr(0, 20), "neither"},
      {"huge", huge, "too large"},
      {"empty photo", jpeg, "neither"},
      {"huge photo", jpeg + std::string("\xc0\x00\x11\x08\xff\xff\xff\xff\x03", 9), "too large"},
      {"endless photo", jpeg + std::string(100, '\0'), "neither"},
  };
  for (const auto& c : cases) {
    Image image = kSmall;
    testing::internal::CaptureStderr();
    // The "%s" must reach the log unchanged, which fails if the name is ever used as a format
    // string.
    EXPECT_FALSE(image.decode(c.bytes, "avatar of 7%s")) << c.what;
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(image.pixels, kSmall.pixels) << c.what;
    EXPECT_NE(log.find("avatar of 7%s"), std::string::npos) << c.what;
    EXPECT_NE(log.find(c.log), std::string::npos) << c.what << ": " << log;
    // First and last match coincide, so one failure doesn't log two such messages.
    EXPECT_EQ(log.find("picture"), log.rfind("picture")) << c.what << ": " << log;
  }
}

}  // namespace
