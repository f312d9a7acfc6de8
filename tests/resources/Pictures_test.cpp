// What the screens' layouts take for granted of the packed pictures.

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <sstream>

#include "engine/base/Dictionary.h"
#include "engine/graphics/Image.h"
#include "tests/support/BuildFolder.h"
#include "tests/support/PackedResources.h"

using namespace eng;

namespace {

// A frame's place in its atlas's picture, in pixels.
struct Box {
  int x, y, width, height;
};

// All frames of all atlases by name; a frame outside of its picture or over another is a failure.
std::map<std::string, Box> readFrames() {
  // Outlives the loop over the atlases, so that a name has to be unique over all of them, not only
  // within one.
  std::map<std::string, Box> all;
  for (const auto& entry :
       std::filesystem::recursive_directory_iterator(resourceFolder() + "resources-iphonehd")) {
    if (entry.path().extension() != ".plist" ||
        entry.path().string().find("LocalPlists") != std::string::npos)
      continue;
    Dictionary* atlas = Dictionary::load(entry.path());
    // Property lists that hold something else have no "frames" and are passed over.
    if (!atlas || !atlas->has("frames")) continue;
    Image picture;
    // The atlas names its texture relative to its own folder.
    EXPECT_TRUE(picture.load(entry.path().parent_path() / atlas->text("texture"))) << entry.path();
    // One mark for each pixel, row by row, and new for each atlas: frames in different pictures
    // may cover the same place.
    std::vector<char> taken(size_t(picture.width) * size_t(picture.height));
    for (const auto& [name, value] : atlas->dictionary("frames")->values()) {
      Box box{};
      // The four numbers stand in one text with spaces between: "2 4 36 30" is a frame 36 wide and
      // 30 high at (2, 4).
      std::istringstream numbers(atlas->dictionary("frames")->text(name));
      numbers >> box.x >> box.y >> box.width >> box.height;
      // The tests look a frame up by its name alone, so it may exist only once. `emplace` keeps
      // the first and reports the second.
      EXPECT_TRUE(all.emplace(name, box).second) << name << " is in two atlases";
      bool inside = box.x >= 0 && box.y >= 0 && box.width > 0 && box.x + box.width <= picture.width &&
                    box.y + box.height <= picture.height;
      EXPECT_TRUE(inside) << name;
      // `inside` first keeps a frame that leaves the picture from reaching beyond the marks. Later
      // it ends the loop at the first overlap, so a frame is reported once rather than for each
      // row. The increment below marks a pixel and tells in one step whether an earlier frame had
      // it.
      for (int y = box.y; inside && y < box.y + box.height; ++y)
        for (int x = box.x; x < box.x + box.width; ++x)
          if (taken[size_t(y) * size_t(picture.width) + size_t(x)]++) {
            ADD_FAILURE() << name << " overlaps another frame";
            inside = false;
            break;
          }
    }
  }
  return all;
}

// "a_{b,c}" names a_b and a_c.
std::vector<std::string> spread(const std::string& pattern) {
  // Resolves the first group and leaves the rest to the recursion:
  // "animate_fire_{0,1,2,3}_{0,1,2,3,4}" gives 4 times 5, so 20 names. Groups can't stand within
  // each other, as the first closing brace ends one.
  size_t open = pattern.find('{');
  if (open == pattern.npos) return {pattern};
  size_t close = pattern.find('}', open);
  std::vector<std::string> names;
  std::istringstream words(pattern.substr(open + 1, close - open - 1));
  // An empty word counts, so "btn_tab{,_selected,_disabled}" starts with btn_tab itself. It must
  // not be the last of its group: `getline` gives no word after a final comma.
  for (std::string word; std::getline(words, word, ',');)
    for (const std::string& rest : spread(pattern.substr(close + 1)))
      names.push_back(pattern.substr(0, open) + word + rest);
  return names;
}

// A pattern for `spread` and the size that all of its names share.
struct Row {
  const char* names;
  // The tests look at the width alone to tell whether the size matters, so a height without a
  // width isn't checked.
  float width = 0, height = 0;  // points; 0 where any size does
};

TEST(Pictures, framesHaveTheSizesThatLayoutsCountOn) {
  PackedResources resources;
  std::map<std::string, Box> frames = readFrames();
  for (const Row& row : std::vector<Row>{
           {"info_back_bg", 416, 268},
           {"info_white_bg", 62, 72},
           {"progress_bar_{bg,yellow,green}", 2.5, 21},
           {"equip_show_layer_bg", 171, 186},
           {"shurukuang", 18, 18},
           {"item_arrow", 7, 11},
           {"tab1_image_{bg,selected_bg,bg_green,bg_blue,bg_purple,bg_green_selected,bg_blue_selected,bg_"
            "purple_"
            "selected}",
            56, 54},
           {"image_{bg,selected_bg}", 92, 92},
           {"btn_tab{,_selected,_disabled}", 76, 30},
           {"btn_small_null{,_gray}", 76, 28},
           {"btn_green{,_gray}", 60, 26},
           {"pop_button_bg", 54, 50},
           {"resource_{magicka,gold,diamond}", 36, 36},
           {"main_{magicka,gold,diamond}", 24, 24},
           {"item_{magicka,gold,diamond,exp,carrying}", 28, 28},
           {"item_{build_speedup,city_wall_durable,city_defense_speed,city_defense_limit,new_soldier_speed,"
            "new_soldier_"
            "limit,warehouse_gold_limit,warehouse_magicka_limit,storage_limit,storage_prehour,technic_"
            "speedup,tower_"
            "limit,blacksmith_equip_limit}",
            28, 28},
           {"circle_null", 22, 22},
           {"circle_selected", 16, 16},
           {"dividing_line", 410, 2},
           {"loading_{ring1,ring2,ring3,ring4,ring5,ring6,ring7,ring8,ring9,ring10,bottom,light}"},
           {"gametitle_{dwpq,tzrh}"},
           {"login{Black,StartBtn}_{normal,select}"},
           {"{startbtnback,ServerName,ServerNameS,BackImage_Notice,Arrow2,Arrow2S,Btn,BtnS}"},
           {"{info_bg,leaf_top_left,leaf_top_right,leaf_bottom_left,leaf_bottom_right,tips,aliance_lottery_"
            "bg,tip_num_"
            "bg,item_bg}"},
           {"{close,close2,btn_null,btn_null_gray,btn_add,btn_add_small,btn_sub_small,btn_back,btn_left,btn_"
            "left_"
            "selected,btn_right,btn_right_selected,btn_right_small_normal,btn_small_close,btn_freeDiamond,"
            "Information,"
            "dobu_select,dobu_select2,ranktipbtn,sword}"},
           {"buildBg_{2,3}", 184, 92},
           {"arrow_{top,bottom,left,right}"},
           {"{cancel_new_build,confirm_new_build,confirm_new_build_gray,can_charge_bg,can_not_charge_bg}"},
           {"animate_water_{0,1,2,3,4}"},
           {"animate_smoke_{01,02,03,04,05}"},
           {"animate_hmmer_{01,02,03,04}"},
           {"animate_fire_{0,1,2,3}_{0,1,2,3,4}"},
           {"fly_magicka"},
           {"chat_frame", 51, 53},
           {"chat_large_frame", 66, 99},
           {"chat_input", 21, 16},
           {"guide_box", 11, 11},
           {"guide_board", 260, 110},
           {"guide_{person,hand}"},
           {"EP{0,1,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16}", 56, 56},
           {"army_img_{0,1,2,3,4,5}", 86, 86},
           {"Battle_{cityLost_0,cityLost_1,cityLost_2,Win,Lose,Win_Bg,Lose_Bg}"},
           {"old_tanlent_{attack,defend,intelligence,balance}"},
           {"{main_head_new,friendframe,level_bg,lock,beam_bg,congratulation_bg}"},
           {"{dq_normal,dq_selected}", 188, 40},
           {"Dq_State_{Doing,Done,Undo,CanDo,CDing}"},
           {"{dwe_idle,vip_decr}", 30, 28},
           {"vip_v{1,2,3,4,5,6}", 40, 16},
           {"{vip_up,vip_down,rank_1,rank_2,rank_3}"},
           {"everydayawardbottom", 190, 190},
           {"award_circle_{normal,select}", 46, 46},
           {"btn_gainaward_{normal,select}"},
           {"btn_{back_town,look_for,owner_city}", 50, 50},
           {"{littleButtonBg,littleButtonLeft,btn_dialog,item_leaf}"},
           {"{systemmail,systemmail2,playermail,playermail2}"},
           {"chat_{chanel,chanel_select}", 46, 24},
           {"chat_{close,send,send_select}"},
           {"{inner,resource,battle,equip,diamond}_{normal,selected}", 100, 100},
           {"{sound,push,feedback,music,account,help}_{normal,selected}", 44, 44},
           {"recharge_{1,2,3,4,5,6,99}"},
           {"{BackImage_MenuTitle,BackImage_Title,UI_Main,Backimage_General,TBL,ServerTBL,Btn_Cancel,Btn_"
            "CancelS,TapU,"
            "TapS,ServerTab,ServerTabS}"},
           {"pop_{info,upgrade,cancel,enter,technic}"},
       })
    for (const std::string& name : spread(row.names)) {
      // Atlases list their frames with the ending, the rows above leave it out.
      auto frame = frames.find(name + ".png");
      if (frame == frames.end()) {
        // A missing frame doesn't end the test, so one run names all that are missing.
        ADD_FAILURE() << name << " is missing";
        continue;
      }
      if (!row.width) continue;
      // There are two pixels to a point: 2.5 by 21 points are 5 by 42 pixels. The comparison is
      // exact, a picture one pixel off fails.
      EXPECT_EQ(frame->second.width, int(row.width * 2)) << name;
      EXPECT_EQ(frame->second.height, int(row.height * 2)) << name;
    }
}

// Goods, gems, equipment and monsters are drawn by their ids, in cells of 56 by 54.
TEST(Pictures, everythingWithAnIdHasOne) {
  PackedResources resources;
  std::map<std::string, Box> frames = readFrames();
  std::vector<std::string> ids;
  for (const char* texts : {"Tools", "EquipDescribe", "Monster"}) {
    Dictionary* entries = Dictionary::load(std::string("LocalPlists/") + texts + ".plist");
    ASSERT_TRUE(entries);
    // The keys of the outermost level are the ids.
    for (const auto& entry : entries->values()) ids.push_back(entry.first);
  }
  // Adds 28 ids: 21011 to 21017 for the first kind, up to 21041 to 21047 for the fourth.
  for (int kind = 1; kind <= 4; ++kind)
    for (int level = 1; level <= 7; ++level) ids.push_back(std::to_string(21000 + kind * 10 + level));
  // Without ids the loop below would pass with nothing checked. The 28 from above don't reach 100
  // by themselves, so the lists must have brought theirs.
  ASSERT_GT(ids.size(), 100u);
  for (const std::string& id : ids) {
    auto frame = frames.find(id + ".png");
    if (frame == frames.end()) {
      ADD_FAILURE() << id << " has no picture";
      continue;
    }
    // These are pixels, so at most 50 by 48 points. A picture in the middle of its cell keeps at
    // least 3 points free on each side.
    EXPECT_LE(frame->second.width, 100) << id;
    EXPECT_LE(frame->second.height, 96) << id;
  }
}

// These pictures are files of their own, loaded by path instead of looked up in an atlas. Some,
// such as chat_frame, are in the rows of both tests and must have the same size either way.
TEST(Pictures, filesHaveTheSizesThatLayoutsCountOn) {
  PackedResources resources;
  for (const Row& row : std::vector<Row>{
           {"Default@2x", 320, 480},
           {"{info_bg,tips,aliance_lottery_bg}"},
           {"MainCityMap/map_bg.pvr.ccz", 896, 512},
           {"MainCityMap/little_cityWall_{1,2,3,4,5}", 103, 105},
           {"buildPacker/{1004,1006,1008,1009,1011}_{00,01,02,03,04}", 138, 115},
           {"buildPacker/{1005,1007}_{00,01,02,03,04}", 184, 161},
           {"buildPacker/1001_{01,02,03,04}", 184, 161},
           {"buildPacker/1002_{01,02,03,04,05}", 1024, 382.5},
           {"chat_frame", 51, 53},
           {"chat_large_frame", 66, 99},
           {"old_clarityFrameBig", 18, 18},
           {"{Everydayawardback,Campaignback,Images/StrengthImage/ServerBackImage}"},
           {"flygold{0,1,2,3,4,5}", 43, 43},
           {"WorldMap/WapSelect", 64, 64},
           {"WorldMap/WorldMap_ViewBg", 130, 320},
           {"WorldMap/littleWorldMapBg", 83.5, 83.5},
           {"WorldMap/littleWorldMapBgKuang", 107.5, 101.5},
           {"WorldMap/little{Screen,MainCity}"},
           {"info_back_bg", 416, 268},
           {"info_white_bg", 62, 72},
           {"progress_bar_{bg,yellow,green}", 2.5, 21},
           {"shurukuang", 18, 18},
           {"equip_show_layer_bg", 171, 186},
           {"item_arrow", 7, 11},
       })
    for (const std::string& name : spread(row.names)) {
      Image picture;
      EXPECT_TRUE(picture.load(name.find('.') == name.npos ? name + ".png" : name)) << name;
      if (!row.width) continue;
      // Heights may have half points too: 382.5 becomes 765 pixels.
      EXPECT_EQ(picture.width, int(row.width * 2)) << name;
      EXPECT_EQ(picture.height, int(row.height * 2)) << name;
    }
}

}  // namespace
