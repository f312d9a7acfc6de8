#include "engine/base/Text.h"

#include <gtest/gtest.h>

#include <climits>

using namespace eng;

TEST(Text, BrokenCharactersAreLeftOutAndTheRestStays) {
  const std::pair<std::string, std::u32string> cases[] = {
      {"aé城😀", U"aé城😀"},
      {"a\xE5\x9F", U"a"},  // cut in mid-character
      {"\xE5\x9F"
       "b城",
       U"b城"},  // what follows a cut one is not eaten
      {"\xC0\xAF"
       "c",
       U"c"},  // "/" written too long
      {"\xED\xA0\x80"
       "d",
       U"d"},  // half a surrogate pair
      {"\xF5\x80\x80\x80"
       "e",
       U"e"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(decodeUtf8(text), expected) << text;
  EXPECT_EQ(encodeUtf8(U"aé城😀"), "aé城😀");
}

TEST(Text, IsCutAtACharactersBorder) {
  const std::string expected[] = {"", "a", "a", "a", "a城", "a城b", "a城b"};
  for (size_t bytes = 0; bytes < 7; ++bytes) EXPECT_EQ(cutUtf8("a城b", bytes), expected[bytes]) << bytes;
}

TEST(Text, NumbersAreTheLeadingDigits) {
  const std::tuple<std::string, int, double> cases[] = {
      {"12a", 12, 12},
      {"-5", -5, -5},
      {" +7.5", 7, 7.5},
      {"", 0, 0},
      {"x1", 0, 0},
      {"-", 0, 0},
      {"99999999999", INT_MAX, 99999999999.},
      {"nan", 0, 0},
      {"-inf", 0, 0},
      {"-99999999999", INT_MIN, -99999999999.},
  };
  for (const auto& [text, whole, decimal] : cases) {
    EXPECT_EQ(toInt(text), whole) << text;
    EXPECT_EQ(toDouble(text), decimal) << text;
  }
}

TEST(Text, SplitKeepsEmptyParts) {
  EXPECT_EQ(split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
  EXPECT_TRUE(split("", ',').empty());
}
