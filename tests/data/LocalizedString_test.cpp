/*
 * Checks the lookup of translated texts and the filling of values into them. Texts are read from a
 * file of quoted pairs, and a key without a usable text is answered with the key itself. The
 * formatting tests then make sure that a text with placeholders is filled only by values that
 * match it.
 */
#include "LocalizedString.h"

#include <gtest/gtest.h>

#include "FormatText.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

TEST(LocalizedTexts, ReadsTheFileAsTranslatorsWriteIt) {
  const WritableFolder folder;
  folder.put("packed/LocalPlists/Localizable",
             "/* a comment */\n"
             "\"确认\" = \"确定\";\n"
             "\"确认\" = \"second\";\n"
             "\"near\"= \"blank\";\n"
             "ab=cd\n"
             "\"late\" = \"end\" ;\n"
             "\"lines\" = \"a\\nb\\\\nc\";\n"
             "\"城防 \" = \"blank kept\";\n"
             "\"sum\" = \"1=2\";\n"
             "\"hidden\" = \"a/*b\";\n"
             "no entry\n"
             "\"empty\" = \"\";\n");
  files::setSearchPaths({folder.path() + "packed/"});
  LocalizedTexts texts;
  // The first of two equal keys wins. A blank before the semicolon leaves the quote and blank in
  // the text. A line holding a comment opening is skipped, and an empty text falls back to its
  // key.
  const char* const cases[][2] = {
      {"确认", "确定"},         {"near", "blank"},       {"a", "cd"},    {"late", "end\" "},
      {"lines", "a\nb\\\nc"},   {"城防 ", "blank kept"}, {"sum", "1=2"}, {"hidden", "hidden"},
      {"no entry", "no entry"}, {"empty", "empty"},
  };
  for (const auto& [key, text] : cases) EXPECT_STREQ(texts.text(key), text);
  const char* unknown = "城防";
  // Compares pointers, not letters: an unknown key comes back as the very pointer passed in. The
  // blank at the end of the known key makes it a different one.
  EXPECT_EQ(texts.text(unknown), unknown);
}

TEST(LocalizedTexts, TriesAgainUntilThereIsAFile) {
  const WritableFolder folder;
  files::setSearchPaths({folder.path() + "packed/"});
  LocalizedTexts texts;
  EXPECT_STREQ(texts.text("a"), "a");
  // The failed first attempt must not be remembered, or this file would go unnoticed.
  folder.put("packed/LocalPlists/Localizable", "\"a\" = \"first\";\n");
  const char* first = texts.text("a");
  EXPECT_STREQ(first, "first");

  // What was read stays; the next start reads what an update package has brought.
  folder.put("Localizable", "\"a\" = \"second\";\n");
  // The same pointer again: texts handed out earlier stay valid although a newer file has
  // appeared.
  EXPECT_EQ(texts.text("a"), first);
  EXPECT_STREQ(LocalizedTexts().text("a"), "second");
}

TEST(FormatText, FillsValuesOnlyWhereTheyFit) {
  const std::string hostile = "%n%s";
  // A null text marks a refusal: wrong type, too few or too many values, an unsupported or
  // oversized placeholder, or a lone percent sign.
  const struct {
    const char* format;
    std::vector<FormatValue> values;
    const char* text;
  } cases[] = {
      {"%d级攻击宝石", {3}, "3级攻击宝石"},
      {"%s+%d 100%%", {"钻石", 5000000000}, "钻石+5000000000 100%"},
      {"%02d:%.2f", {7, 1.5}, "07:1.50"},
      {"%s", {hostile}, "%n%s"},
      {"%d", {"x"}, nullptr},
      {"%s", {1}, nullptr},
      {"%d", {}, nullptr},
      {"none", {1}, nullptr},
      {"%n", {1}, nullptr},
      {"%999999999d", {1}, nullptr},
      {"100%", {}, nullptr},
  };
  for (const auto& it : cases) {
    // Filled beforehand to show that a refusal leaves the output alone.
    std::string text = "unchanged";
    EXPECT_EQ(formatText(it.format, it.values, text), it.text != nullptr) << it.format;
    EXPECT_EQ(text, it.text ? it.text : "unchanged");
  }
}
