#include "GameClass/SubModule/ChatModule/PlayerChatControl.h"
#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"
#include "GameLayer/LayerModule/ChatLayer/ChatLayer.h"
#include "tests/modules/GameModules.h"

using namespace eng;

namespace {

struct ChatLines : GameModules {
  ~ChatLines() override { PlayerChatDataManager::forget(); }
  static PlayerChatDataManager& store() { return *playerData<PlayerChatDataManager>(); }
  static size_t count(int type) { return store().GetChatData(type).size(); }
  static void hear(int type, const std::string& text, const std::string& name = "Bo") {
    answer(0x100b, 2, u8(1), u8(type), i32(7), name, text, "2014", i16(0));
  }
  static void hearSystem(int id, const std::string& text) {
    answer(0x100b, 2, u8(1), u8(ChatSystem), i32(0), "", text, "2014", i32(id));
  }
  static std::string system() {
    return count(ChatSystem) == 1 ? store().GetChatData(ChatSystem)[0].content : "-";
  }
};

}  // namespace

TEST_F(ChatLines, EachChannelKeepsItsLatest) {
  for (int i = 1; i <= 30; ++i) hear(ChatWorld, std::to_string(i));
  EXPECT_EQ(count(ChatWorld), 30u);
  hear(ChatWorld, "31");
  EXPECT_EQ(count(ChatWorld), 26u);
  EXPECT_EQ(store().GetChatData(ChatWorld).front().content, "6");
  answer(0x1016, 3, i32(7), "Bo", i32(3), "to allies", i16(2));
  answer(0x100b, 2, u8(1), u8(ChatPrivate), i32(7), "Bo", i32(500), "to one", "2014", i16(0));
  EXPECT_EQ(count(ChatAlliance), 1u);
  EXPECT_EQ(count(ChatPrivate), 1u);
  EXPECT_EQ(count(ChatAll), 28u);
  EXPECT_EQ(store().GetChatData(ChatAll).back().content, "to one");

  answerCut<false>([] { return count(ChatAll) == 28; }, 0x100b, 2, u8(1), u8(ChatWorld), i32(7), "Bo", "cut",
                   "2014", i16(0));
  answerCut<false>([] { return count(ChatAlliance) == 1; }, 0x1016, 3, i32(7), "Bo", i32(3), "cut", i16(2));
  answer(0x100b, 2, u8(0), u8(9));
  EXPECT_EQ(count(ChatAll), 28u);
  EXPECT_FALSE(controlModule<PlayerChatControl>()->SendChat_content_receiver(ChatWorld, "?"));
  EXPECT_EQ(count(ChatAll), 28u) << "without a connection nothing was said";

  GeneralDataManage::sharedInstance()->InitModule();
  EXPECT_EQ(count(ChatAll), 28u) << "she comes back after a lost connection";
  GeneralDataManage::sharedInstance()->SetPlayerID(501);
  EXPECT_EQ(count(ChatAll), 0u) << "another player";
}

TEST_F(ChatLines, TheLatestNewsFillTheirTemplate) {
  hearSystem(111, "A%sB,7,绿宝石,21014");
  EXPECT_EQ(system(), "<name=A%sB,id=7>合成了[name=绿宝石,id=21014,color=255-127-0]！");
  hearSystem(106, "one,two");
  EXPECT_EQ(system(), "one");
  for (const auto& [id, text] : {std::pair(999, "a"), std::pair(106, ""), std::pair(-1, "a")}) {
    hearSystem(106, "one");
    hearSystem(id, text);
    EXPECT_EQ(system(), "-") << id;
  }
  EXPECT_EQ(count(ChatAll), 0u);
}

TEST_F(ChatLines, MarkupNamesGoodsAndPlayers) {
  const auto name = [](const char* text, Color color, int goods, int player) {
    return ChatPiece{.text = text, .isName = true, .color = color, .goods = goods, .player = player};
  };
  const std::pair<const char*, std::vector<ChatPiece>> cases[] = {
      {"<name=Bo,id=7>hi", {name("Bo", {255, 255, 0}, 0, 7), {"hi"}}},
      {"a[name=Sword,id=60123,color=240-124-0]b", {{"a"}, name("Sword", {240, 124, 0}, 60123, 0), {"b"}}},
      {"a[b", {{"a[b"}}},
      {"a(hidden)b", {{"a"}, {"b"}}},
      {"[name=,=,id,color=1-2,id=x=9]", {name("", colors::white, 0, 0)}},
      {"[]", {name("", colors::white, 0, 0)}},
      {"", {}},
  };
  for (const auto& [text, pieces] : cases) EXPECT_EQ(parseChatText(text), pieces) << text;
  EXPECT_EQ(ChatRules::field("a,[b]=<c>\n"), "abc");
  std::string text = "赌博赌博和外挂";
  PlayerChatControl::leachKeyWords(text);
  EXPECT_EQ(text, "**和*");
}

TEST_F(ChatLines, ALineTakesAsManyRowsAsItNeeds) {
  const auto rows = [](const std::string& text, float width) {
    return int(ChatLine::create(std::vector<ChatPiece>{{text}}, width)->getContentSize().height / 11);
  };
  EXPECT_EQ(rows("好", 5), 1) << "at least one character a row";
  EXPECT_EQ(rows("好好好好", 5), 4);
  EXPECT_GT(rows(std::string(512, 'w'), 128), 20);

  ChatLayer* list = ChatLayer::create(ChatWorld, Size{128, 40});
  scene()->addChild(list);
  for (int i = 0; i < 100; ++i) hear(ChatWorld, "line " + std::to_string(i), "<name=]A[,");
  const Weak<ChatLine> line = find<ChatLine>([](auto*) { return true; });
  EXPECT_TRUE(line);
  EXPECT_TRUE(shows("line 99"));
  EXPECT_TRUE(shows("[<name=]A[,]"));
  EXPECT_TRUE(shows("line 70"));
  EXPECT_FALSE(shows("line 69"));
  for (int i = 0; i < 30; ++i) hear(ChatWorld, "more");
  drainReleasePool();
  EXPECT_FALSE(line) << "what has scrolled out is gone";
}
