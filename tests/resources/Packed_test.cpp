// The packed fonts, tables and sounds against what the game's texts and code need.

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "Classes/GameConfig.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

// Takes the second word of each line whose first is "glyph": a line "glyph 65 ..." gives 65. Other
// lines, and such a line without a number, are passed over.
std::set<uint32_t> glyphsOf(const std::string& font) {
  std::string content;
  EXPECT_TRUE(files::read(font, content)) << font;
  std::istringstream lines(content);
  std::set<uint32_t> glyphs;
  for (std::string line, word; std::getline(lines, line);) {
    std::istringstream words(line);
    uint32_t code;
    // `code` has no value until the number is read, so the insertion must stay behind the whole
    // chain of conditions.
    if (words >> word && word == "glyph" && words >> code) glyphs.insert(code);
  }
  return glyphs;
}

TEST(Fonts, holdEveryCharacterOfTheTexts) {
  PackedResources resources;
  std::string texts, more;
  for (const char* name :
       {"Localizable", "GameIDName.plist", "Tools.plist", "EquipDescribe.plist", "Monster.plist"}) {
    ASSERT_TRUE(files::read(std::string("LocalPlists/") + name, more));
    texts += more;
  }
  for (const char* font : {"font_chn_20.fnt", "font_chn_28.fnt", "font_brown_20.fnt"}) {
    std::set<uint32_t> glyphs = glyphsOf(font);
    std::string missing;
    // Glyphs are listed by code point, so the bytes are decoded first. Line breaks and the like,
    // below the space, need no glyph. A missing character is listed as often as it occurs.
    for (char32_t c : decodeUtf8("城主 Lv.12 100%￥" + texts))
      if (c >= ' ' && !glyphs.contains(c)) missing += std::to_string(uint32_t(c)) + " ";
    EXPECT_EQ(missing, "") << font;
  }
  std::set<uint32_t> digits = glyphsOf("font_number.fnt");
  // This font is held only against the characters listed here, not against the texts.
  for (char c : std::string("0123456789+-/:xK ")) EXPECT_TRUE(digits.contains(uint32_t(c))) << c;
}

TEST(Tables, openWithTheConfiguredPassword) {
  PackedResources resources;
  WritableFolder folder;
  ASSERT_TRUE(files::extract("csv.zip", GameConfig().archivePassword()));
  // The first four characters of a table show that it was unpacked in readable form, not only that
  // a file is there.
  EXPECT_EQ(folder.content("csv/L_BuildList.csv").substr(0, 4), "type");
}

TEST(Sounds, areAllThere) {
  PackedResources resources;
  for (const char* name : {"btn_click.wav",
                           "main_click.wav",
                           "insert_gem.wav",
                           "train_sound.wav",
                           "new_mail.mp3",
                           "buy_gem.wav",
                           "use_buff.wav",
                           "build.wav",
                           "build_speedup.mp3",
                           "gem_combine.wav",
                           "item_swap.wav",
                           "technic_success.mp3",
                           "obtain_gold.wav",
                           "obtain_magicka.wav",
                           "level_up.wav",
                           "move_other_buildings.wav",
                           "move_magicka_gold_mine.wav",
                           "expedition.wav",
                           "monarch_quest_start.wav",
                           "login_sound.mp3",
                           "Tribute_to_Lunor.mp3"}) {
    std::string content;
    EXPECT_TRUE(files::read(std::string("Sound/") + name, content)) << name;
    bool wave = std::string(name).ends_with(".wav");
    // Holds both ways: btn_click.wav must begin with RIFF and new_mail.mp3 must not, so a sound
    // under the wrong ending fails.
    EXPECT_EQ(content.starts_with("RIFF"), wave) << name;
    // An empty file or a stub of 3000 bytes or less fails.
    EXPECT_GT(content.size(), 3000u) << name;
  }
}

}  // namespace
