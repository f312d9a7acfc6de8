/*
 * Pages through the ranking of alliances, six at a time, and applies to one by name. showPage()
 * does the main work: it settles a pending name search, reads the count, then the ranks of page_,
 * and returns false as soon as one of them isn't there yet. The arrows and the page box set page_
 * through turnTo(), which calls it. Rows are rebuilt only when what they show has changed.
 */
#include "GameLayer/LayerModule/AllianceLayer/AllianceListLayer.h"

#include <algorithm>
#include <list>

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceInfoLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

static constexpr int kRows = 6;
static constexpr float kBottom = 30;  // the row of boxes and buttons

bool AllianceListLayer::init() {
  if (!WindowLayer::init(LocalizedString("联盟列表"))) return false;
  list_ = HeadedList::create({{"名次", "", 34},
                              {"联盟名称", "", 100},
                              {"等级", "", 165},
                              {"盟主", "", 220},
                              {"人数", "", 285},
                              {"建设值", "", 335}});
  list_->setPosition(0, 28);
  addChild(list_);

  name_ = addBox(18, 100, LocalizedString("联盟名称"));
  name_->setName("name");
  number_ = addBox(305, 50, LocalizedString("页数"));
  number_->setInputMode(InputMode::Decimal);
  pageLabel_ = parts::text(this, "0/0", {243, kBottom}, 13);
  const auto add = [this](const char* frame, const char* title, float x, auto act) {
    const auto press = [act] {
      playWAV("Sound/btn_click.wav");
      act();
    };
    return parts::button(getMenu(), frame, {x, kBottom}, call(this, press), title);
  };
  add("btn_green", LocalizedString("申请"), 151, [this] { applyByName(); });
  add("btn_left", nullptr, 205, [this] { turnTo(page_ - 1); });
  add("btn_right", nullptr, 281, [this] { turnTo(page_ + 1); });
  add("btn_green", "GO", 388, [this] { goTo(); });
  alliances()->UpdateRanking();
  followAlliances(this, &AllianceListLayer::showPage);
  closeUnless(this, isWithoutAlliance);
  return true;
}

// x is the left edge, while the position set is the middle: x 18 with width 100 gives 68.
EditBox* AllianceListLayer::addBox(float x, float width, const char* placeholder) {
  EditBox* box =
      EditBox::create(Size{width, 20}, NineSlice::createWithFrameName("shurukuang.png", {3, 3, 1, 1}));
  box->setPosition(x + width / 2, kBottom);
  box->setFont("HYb1gj", 12);
  box->setFontColor(colors::black);
  box->setPlaceholder(placeholder);
  addChild(box);
  return box;
}

bool AllianceListLayer::showPage() {
  if (!findNamed()) return false;
  ARankState ranked;
  if (alliances()->GetARankState(ranked) != 0) return false;
  const int count = int(ranked.count);
  // Rounds up, but to no less than 1: 13 alliances make 3 pages, none make 1.
  pages_ = std::max((count + kRows - 1) / kRows, 1);
  // The ranking may have shrunk since page_ was set.
  page_ = std::min(page_, pages_ - 1);
  // Ranks count from 1, pages from 0: with 14 alliances, page_ 2 asks for 13 to 14, as the end is
  // cut at count.
  const int first = page_ * kRows + 1;
  std::list<AllianceBasicInfo> page;
  if (count > 0 && alliances()->GetARankList(first, std::min(first + kRows - 1, count), page) != 0)
    return false;
  if (const int next = first + kRows; next <= count) {  // is there when the player turns the page
    std::list<AllianceBasicInfo> ahead;
    // The result doesn't matter here; the current page is shown without it.
    alliances()->GetARankList(next, std::min(next + kRows - 1, count), ahead);
  }

  pageLabel_->setString(count > 0 ? std::to_string(page_ + 1) + "/" + std::to_string(pages_) : "0/0");
  std::vector<Entry> entries;
  std::vector<int> presidents;
  for (const AllianceBasicInfo& alliance : page) {
    // An id of 0 gets no row, so a page may have fewer than six.
    if (alliance.id == 0) continue;
    entries.push_back({alliance, MemberName(alliance.president)});
    presidents.push_back(int(alliance.president));
  }
  // The president's name is part of an Entry, so a name that arrives later makes a difference and
  // replaces his number in the row.
  if (entries != entries_) {
    entries_ = std::move(entries);
    std::vector<Node*> rows;
    for (const Entry& entry : entries_) rows.push_back(createRow(entry));
    list_->setRows(rows);
  }
  FetchPlayers(presidents, asked_);
  return true;
}

Node* AllianceListLayer::createRow(const Entry& entry) {
  const AllianceBasicInfo& alliance = entry.alliance;
  ListRow* row = ListRow::create(32.5f);
  row->addText(std::to_string(alliance.rank), 17);
  row->addText(alliance.name, 83);
  row->addText(std::to_string(alliance.level), 148);
  row->addText(ShortName(entry.president), 203);
  row->addText(std::to_string(alliance.memberCount) + "/" +
                   std::to_string(localData<LocalAllianceData>()->getALevelDataOne(alliance.level).members),
               268);
  row->addText(std::to_string(alliance.construction), 318);
  // Copies the entry, as entries_ is replaced when the page changes.
  row->addButton(LocalizedString("查看"), 370,
                 call(row, [entry] { AllianceInfoLayer::create(entry.alliance)->open(); }));
  return row;
}

void AllianceListLayer::turnTo(int page) {
  // Stops the arrows at both ends without a word; page_ counts from 0, so with 3 pages 0 to 2
  // pass.
  if (page < 0 || page >= pages_) return;
  page_ = page;
  showPage();
}

void AllianceListLayer::goTo() {
  if (number_->getText().empty()) return;
  const int page = StringToInteger(number_->getText());
  // The box counts from 1, as the label does.
  if (page < 1 || page > pages_) return AlertTell(LocalizedString("超过页数范围"));
  turnTo(page - 1);
}

void AllianceListLayer::applyByName() {
  wanted_ = name_->getText();
  findNamed();
}

/// False while the server looks for the name.
bool AllianceListLayer::findNamed() {
  unsigned alliance = 0;
  if (wanted_.empty()) return true;
  // wanted_ stays, so the next showPage() asks for the same name again.
  if (alliances()->GetAIDByNAme(wanted_, alliance) != 0) return false;
  // Cleared before applying, or a later showPage() would apply once more.
  wanted_.clear();
  if (alliance == 0) {
    AlertTell(LocalizedString("没有找到相应联盟!"));
  } else {
    ApplyToAlliance(this, alliance, "您退出联盟未满一天,无法再次加入联盟!");
  }
  return true;
}
