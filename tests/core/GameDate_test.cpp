/*
 * Checks that GameDate reads, writes, changes and subtracts server times alike in two time zones.
 * The fixture sets TZ before each test and puts it back afterwards, because the zone belongs to
 * the whole process and later tests would see it.
 */
#include "GameDate.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <string>

namespace {

std::string text(const GameDate& date) {
  char buffer[20] = "untouched";
  return date.to_str(buffer, sizeof buffer);
}

GameDate at(const char* text) {
  GameDate date;
  date.str_to_datetime(text);
  return date;
}

class GameDateTest : public testing::TestWithParam<const char*> {
 protected:
  GameDateTest() {
    if (const char* zone = getenv("TZ")) before_ = zone;
    setenv("TZ", GetParam(), 1);
    // setenv alone need not reach the C library's time functions.
    tzset();
  }
  ~GameDateTest() override {
    before_.empty() ? unsetenv("TZ") : setenv("TZ", before_.c_str(), 1);
    tzset();
  }

 private:
  std::string before_;
};

// The second zone has summer time, also on the day of the server's July date.
INSTANTIATE_TEST_SUITE_P(Zones, GameDateTest, testing::Values("CST-8", "CET-1CEST,M3.5.0,M10.5.0/3"));

TEST_P(GameDateTest, ReadsAndWritesServerTexts) {
  for (const char* server : {"2014-03-05 08:07:06", "2014-07-05 23:59:59"})
    EXPECT_EQ(text(at(server)), server);

  GameDate date = at("2014-03-05 08:07:06");
  EXPECT_EQ(date.str_to_datetime(nullptr), 0);
  EXPECT_EQ(text(date), "2014-03-05 08:07:06");
  // A full date needs 20 bytes, 19 characters and the zero, and a time needs 9. With one byte less
  // the buffer is left alone.
  char small[20] = "as it was";
  EXPECT_STREQ(date.to_str(small, 19), "as it was");
  EXPECT_STREQ(date.time_to_str(small, 8), "as it was");
  EXPECT_STREQ(date.time_to_str(small, 9), "08:07:06");
}

TEST_P(GameDateTest, ChangesPartsAndCounts) {
  GameDate date = at("2014-07-05 08:07:06");
  date.hour(23);
  date.min(59);
  date.sec(59);
  EXPECT_EQ(text(date), "2014-07-05 23:59:59");
  // Hour 24 of July 5 is hour 0 of July 6; minutes and seconds stay.
  date.hour(24);
  EXPECT_EQ(text(date), "2014-07-06 00:59:59");

  const GameDate begin = at("2014-07-05 09:58:30"), end = at("2014-07-05 10:00:00");
  // The difference is itself a GameDate, so it can be added to another.
  EXPECT_EQ((end - begin).time(), 90);
  EXPECT_EQ(text(end + GameDate(90)), "2014-07-05 10:01:30");
  EXPECT_TRUE(begin < end && begin <= begin && !(begin < begin) && begin == at("2014-07-05 09:58:30"));
}

}  // namespace
