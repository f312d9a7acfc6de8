/*
 * Shows one of four ranking lists page by page: lords, cities, alliances or battles. turnTo()
 * requests a page, and the answer arrives in showPage(), which updates the arrows and labels and
 * rebuilds the whole table. The columns are data: columnsOf() gives a title and a function from a
 * row's JSON to text for each, and both the headings and makeRow() walk that same list, which
 * keeps them aligned. In the lists of players, a tap on a name opens a small menu for that player.
 */
#include "GameLayer/LayerModule/RankLayer/RankBoardLayer.h"

#include <functional>

#include "FormatText.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/ChatLayer/ChatPlayerMenu.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

namespace {

// Rows on a page. The ranks are counted from it, so it has to match the number of rows the server
// puts on a full page.
constexpr int kRows = 8;
// Alliances have four columns and the other lists five; the wider step brings both to nearly the
// same width, as 15 + 4 * 87 = 363 and 15 + 5 * 70 = 365.
constexpr float kFirstColumn = 15, kPlayerStep = 70, kAllianceStep = 87;

/// What a column shows of a row.
using Cell = std::function<std::string(const Json&)>;
struct Column {
  const char* title;
  Cell cell;
  // The font size of the cells; the headings don't use it. Longer texts such as "77%(7/2)" take a
  // smaller one.
  float size = 12;
};

// Returns a function that reads the key from whichever row it is given later. Fractions are cut
// off, and more is added to the value.
Cell number(const char* key, int more = 0) {
  return [=](const Json& row) { return std::to_string(int64_t(row[key].number()) + more); };
}

Cell name(const char* key, size_t letters = 10) {
  return [=](const Json& row) { return ShortName(row[key].text(), letters); };
}

std::string allianceOf(const Json& row) {
  const std::string& name = row["AllianceName"].text();
  // A player without an alliance comes with the word "null" as text, not with an empty value.
  return name == "null" ? LocalizedString("无", "无") : ShortName(name);
}

std::string battlesOf(const Json& row) {
  return number("atc")(row) + "/" + number("batc")(row);
}

// Seven victories and two defeats give 7 / 9 = 77.7 percent, cut to "77%(7/2)". Without any battle
// the rate is set to 0, which avoids dividing by zero.
std::string victoriesOf(const Json& row) {
  const double won = row["win"].number(), lost = row["lost"].number();
  const int rate = won + lost == 0 ? 0 : int(won / (won + lost) * 100);
  return std::to_string(rate) + "%(" + number("win")(row) + "/" + number("lost")(row) + ")";
}

/// Behind the rank; the first one is the name.
const std::vector<Column>& columnsOf(RankType type) {
  // Built on the first call and kept, so the returned reference stays valid. The titles are raw
  // keys here; showPage() translates them.
  static const std::vector<Column> lords = {{"君主", name("Nickname")},
                                            {"等级", number("Level")},
                                            {"经验", number("Exp")},
                                            {"魔能", number("Magicka")},
                                            {"黄金", number("Gold")}};
  static const std::vector<Column> cities = {{"君主", name("Nickname")},
                                             {"城池等级", number("CityLevel")},
                                             {"文明度", number("Glory")},
                                             {"魔能", number("Magicka")},
                                             {"黄金", number("Gold")}};
  static const std::vector<Column> alliances = {{"联盟", name("Name", 24)},
                                                {"成员个数", number("MemberNum", 1)},  // and the president
                                                {"等级", number("Level")},
                                                {"贡献度", number("Development")}};
  static const std::vector<Column> battles = {{"君主", name("Nickname")},
                                              {"联盟", allianceOf},
                                              {"攻击/防御", battlesOf, 9},
                                              {"胜率(胜/负)", victoriesOf, 9},
                                              {"积分", number("score"), 9}};
  switch (type) {
    case RankCity:
      return cities;
    case RankAlliance:
      return alliances;
    case RankBattle:
      return battles;
    default:
      return lords;
  }
}

// Ranks count from 1, and the first three pick their colour by rank - 1, so a rank below 1 must
// not get here.
Color getLabelColorByRank(int rank) {
  constexpr Color kBest[] = {{255, 0, 0}, {255, 0, 255}, {0, 0, 255}};
  return rank <= 3 ? kBest[rank - 1] : colors::black;
}

/// What can be done with a player whose name was tapped. A touch beside it only closes it.
class RankTipLayer : public ChatPlayerMenu {
 public:
  ENG_CREATE(RankTipLayer)
  static void show(Node* row, const ChatPartner& player) {
    // The extra entry's callback is empty: choosing it does nothing beyond what the menu itself
    // does.
    RankTipLayer* tip = create(player, "关闭", call(row, [](int) {}));
    ShowBeside(tip, row, kTag);
    // The shift is relative, so it has to come after ShowBeside() has placed the menu.
    tip->setPosition(tip->getPosition() + Vec2{150, 0});  // the name stays in sight
  }
  bool onTouchBegan(Touch* touch, TouchEvent* event) override {
    // The base class still handles the touch, but its answer is dropped: the touch is claimed in
    // any case, so one beside the menu doesn't also reach what lies beneath.
    ChatPlayerMenu::onTouchBegan(touch, event);
    return true;
  }
};

Sprite* addLine(Node* parent, float y) {
  Sprite* line = parts::sprite(parent, "dividing_line.png", {205, y});
  line->setScaleX(0.96f);
  return line;
}

}  // namespace

bool RankBoardLayer::init(RankType type) {
  type_ = type;
  Menu* menu = Menu::create();
  addChild(menu);
  const auto addArrow = [&](const char* frame, float x, int step) {
    // page_ is read when the arrow is pressed, not when it is created, so one handler works for
    // all pages.
    const auto turn = [this, step] { turnTo(page_ + step); };
    return parts::button(menu, frame, {x, 40}, call(this, turn));
  };
  before_ = addArrow("btn_left", 186, -1);
  next_ = addArrow("btn_right", 250, 1);
  next_->setName("next");
  before_->setName("before");
  before_->setVisible(false);

  pageLabel_ = parts::text(this, "", {218, 39});
  refreshTime_ = parts::text(this, "", {412, 39}, 9, parts::kRight);
  ownRank_ = parts::text(this, "", {20, 39}, 12, parts::kLeft);
  rows_ = Node::create();
  rows_->setPosition(13.4f, 56.5f);
  addChild(rows_);
  // Labels and rows stay empty until the answer to this first request arrives.
  turnTo(1);
  return true;
}

// page_ changes when the answer is shown, not here. Two quick presses on page 2 therefore both ask
// for page 3 and don't skip one.
void RankBoardLayer::turnTo(int page) {
  controlModule<RankControl>()->RequestRankData(page, type_, call(this, &RankBoardLayer::showPage));
}

void RankBoardLayer::showPage(const RankPage& page) {
  // An empty list has 0 pages. It then reads "0/0", and the two conditions below hide both arrows.
  page_ = page.pages == 0 ? 0 : page.page;
  before_->setVisible(page_ > 1);
  next_->setVisible(page_ < page.pages);
  pageLabel_->setString(std::to_string(page_) + "/" + std::to_string(page.pages));
  refreshTime_->setString(LocalizedFormat("更新时间:%s", "当前排名", {page.refreshTime}));
  // The player's own rank belongs to lists of players, so the label stays empty for alliances. A
  // rank of "0" means unranked.
  if (type_ != RankAlliance)
    ownRank_->setString(page.ownRank == "0" ? LocalizedString("排名:N/A", "当前排名")
                                            : LocalizedFormat("排名:%s", "当前排名", {page.ownRank}));

  // The headings are children of the same node, so they go too and are drawn again with each page.
  rows_->removeAllChildren();
  const auto addTitle = [this](const char* title, float x) {
    parts::text(rows_, LocalizedString(title, "标题"), {x, 215});
  };
  addTitle("排名", kFirstColumn);
  // x is moved on before each title is drawn, so the first one stands at 85, or at 102 for
  // alliances, beside the rank. makeRow() steps in the same way; a change in one needs the same
  // change in the other.
  float x = kFirstColumn;
  for (const Column& column : columnsOf(type_))
    addTitle(column.title, x += type_ == RankAlliance ? kAllianceStep : kPlayerStep);
  addLine(rows_, 205);
  // Rows beyond kRows would run out of the table, so they are left out.
  for (int i = 0; i < std::min(int(page.rows.size()), kRows); ++i) {
    // The third row on page 3 has rank (3 - 1) * 8 + 2 + 1 = 19.
    Node* row = makeRow(page.rows[size_t(i)], (page.page - 1) * kRows + i + 1);
    // Rows go down by 25 from 178, which puts the eighth at 3.
    row->setPosition(0, 178 - 25 * float(i));
    rows_->addChild(row);
  }
}

Node* RankBoardLayer::makeRow(const Json& values, int rank) {
  Node* row = Node::create();
  addLine(row, 2);
  const auto addText = [&](const std::string& text, float x, float size) {
    parts::text(row, text, {x, 13}, size)->setColor(getLabelColorByRank(rank));
  };
  addText(std::to_string(rank), kFirstColumn, 12);
  // The first three ranks get a picture at the same place as their number.
  if (rank <= 3) parts::sprite(row, "rank_" + std::to_string(rank) + ".png", {kFirstColumn, 13}, 0.65f);
  float x = kFirstColumn;
  for (const Column& column : columnsOf(type_))
    addText(column.cell(values), x += type_ == RankAlliance ? kAllianceStep : kPlayerStep, column.size);
  // An alliance's row has no player to open a menu for, so it ends here without a button.
  if (type_ == RankAlliance) return row;

  Menu* menu = Menu::create();
  row->addChild(menu);
  const ChatPartner player{values["pid"].number(), values["Nickname"].text()};
  // The handler runs long after this call, so it takes the player by value and doesn't touch
  // values, which is just a reference to the page's data.
  const auto offer = [row, player] { RankTipLayer::show(row, player); };
  // Lies over the first column behind the rank, which holds the player's name in each of these
  // lists.
  parts::button(menu, "ranktipbtn", {kFirstColumn + kPlayerStep, 15}, call(row, offer))->setScale(0.6f);
  return row;
}
