/*
 * Parses JSON text and reads it back through text() and number(), which answer for any scalar and
 * for members that don't exist. Text that isn't exactly one valid document must yield nothing.
 */
#include "engine/base/Json.h"

#include <gtest/gtest.h>

using namespace eng;

TEST(Json, ReadsMembersInOrderAndAnyScalarAsText) {
  const auto json = Json::parse(
      R"({"z": {"ID": 7, "Port": "9001", "Big": 12345678901, "Real": 1.50, "New": true, "None": null},
          "a": [1, "x", {"\u57ce": "\u5899"}], "m": "m"})");
  ASSERT_TRUE(json);
  std::string order;
  for (const Json& member : *json) order += member.name();
  EXPECT_EQ(order, "zam");

  const Json& z = (*json)["z"];
  ASSERT_TRUE(z.isObject());
  const struct {
    const char *name, *text;
    // What doesn't fit is clamped to the largest int, 1.50 is cut to 1, and null or missing gives
    // 0.
    int number;
  } cases[] = {{"ID", "7", 7},      {"Port", "9001", 9001}, {"Big", "12345678901", 2147483647},
               {"Real", "1.50", 1}, {"New", "true", 1},     {"None", "", 0},
               {"Missing", "", 0}};
  for (const auto& it : cases) {
    EXPECT_EQ(z[it.name].text(), it.text) << it.name;
    EXPECT_EQ(z[it.name].number(), it.number) << it.name;
  }
  const Json& a = (*json)["a"];
  ASSERT_TRUE(a.isArray());
  EXPECT_EQ(a.size(), 3u);
  EXPECT_EQ((a.end() - 1)->operator[]("\u57ce").text(), "\u5899");
  // "m" is a string, yet looking up members in it yields empty values, so lookups can be chained
  // unchecked.
  EXPECT_EQ((*json)["m"]["x"]["y"].text(), "");
}

TEST(Json, RefusesWhatIsNoJson) {
  // The million open brackets make sure that deep nesting is refused rather than exhausting the
  // stack.
  for (const std::string& text : {std::string(), std::string("404 page not Found"), std::string("{\"a\": 1"),
                                  std::string("{} {}"), std::string("{'a': 1}"), std::string(1000000, '[')})
    EXPECT_FALSE(Json::parse(text)) << text.substr(0, 30);
}
