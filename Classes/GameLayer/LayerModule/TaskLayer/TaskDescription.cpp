#include "GameLayer/LayerModule/TaskLayer/TaskDescription.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/PrizeCell.h"
#include "LocalizedString.h"

using namespace eng;

namespace {

constexpr float kContentLeft = 68, kContentWidth = 155;

/// A title with what belongs to it on its right.
Node* makeSection(const char* title, Node* content) {
  const Size size = content->getBoundingBox().size();
  Node* section = Node::create();
  section->setContentSize({TaskDescription::kSize.width, size.height + 3});
  content->setAnchorPoint(0, 1);
  content->setPosition(kContentLeft, section->getContentSize().height);
  section->addChild(content);
  parts::text(section, LocalizedString(title), content->getPosition() - Vec2{kContentLeft - 8, 0}, 12,
              {0, 1});
  return section;
}

Label* makeText(const std::string& text) {
  Label* label = LabelTTFAutoResize::create(text, {kContentWidth, 0}, Align::Left, "HYb1gj", 12);
  label->setColor(colors::black);
  return label;
}

/// The entries "0", "1" and so on, each by `read`, one a line.
template <class Read>
std::string joinLines(const Dictionary* entries, Read read) {
  std::string lines;
  for (size_t i = 0; entries && i < entries->count(); ++i)
    if (const std::string line = read(std::to_string(i)); !line.empty())
      lines += (lines.empty() ? "" : "\n") + line;
  return lines;
}

/// Pictures, two in a row, or texts where there are none.
Node* makePrizes(const Dictionary* prizes) {
  constexpr int kColumns = 2;
  constexpr float kWidth = PrizeCell::kSize.width, kHeight = PrizeCell::kSize.height;
  std::vector<Node*> cells;
  const std::string texts = joinLines(prizes, [&](const std::string& key) {
    const Dictionary* prize = prizes->dictionary(key);
    if (prize && prize->number("type") == 1)
      cells.push_back(PrizeCell::create(prize->number("id"), prize->number("num")));
    return prize && prize->number("type") == 0 ? prize->text("content") : "";
  });
  if (cells.empty()) return makeText(texts);
  const size_t rows = (cells.size() + kColumns - 1) / kColumns;
  Node* grid = Node::create();
  grid->setContentSize({kColumns * kWidth, float(rows) * kHeight});
  for (size_t i = 0; i < cells.size(); ++i) {
    cells[i]->setPosition(kWidth * float(i % kColumns), kHeight * float(rows - 1 - i / kColumns));
    grid->addChild(cells[i]);
  }
  return grid;
}

}  // namespace

Dictionary* TaskDescription::textsOf(QuestKind kind, int id) {
  const auto* quests = playerData<QuestManager>();
  if (kind == QuestKind::Event) return quests->GetEventQuestDic(id);
  return kind == QuestKind::Growth ? quests->GetQuestDic(id) : quests->GetMonarchQuestDic(id);
}

bool TaskDescription::init(QuestKind kind, int id) {
  const Dictionary* texts = textsOf(kind, id);
  if (!texts) return false;
  id_ = id;
  std::string about = texts->text("Desc");
  if (kind == QuestKind::Event) about += "\n" + texts->text("Time");
  if (kind == QuestKind::Monarch)
    for (const auto& [caption, key] :
         {std::pair{"消耗行动力:", "Action"}, {"任务时间:", "Time"}, {"冷却时间:", "CD"}})
      about += "\n" + std::string(LocalizedString(caption, "DoQuestView-----")) + texts->text(key);

  const Dictionary* targets = texts->dictionary("Target");
  const char* guides[] = {"Rule", "Guide", "Level"};
  std::vector<Node*> sections = {
      makeSection("任务描述：", makeText(about)),
      makeSection("任务指引：", makeText(texts->text(guides[int(kind)]))),
      makeSection("任务目标：",
                  makeText(kind == QuestKind::Monarch ? texts->text("Detail")
                                                      : joinLines(targets, [&](const std::string& key) {
                                                          return targets->text(key);
                                                        })))};
  if (kind == QuestKind::Growth) {
    Label* progress = makeText(progressText());
    sections.push_back(makeSection("任务进度：", progress));
    follow(this, [this, progress] { progress->setString(progressText()); });
  }
  sections.push_back(makeSection("任务奖励：", kind == QuestKind::Monarch
                                                   ? makeText(texts->text("Prize"))
                                                   : makePrizes(texts->dictionary("Prize"))));
  ScrollView* view = ScrollView::create(kSize);
  SetListCells(view, sections);
  addChild(view);
  return true;
}

/// A line for each target.
std::string TaskDescription::progressText() const {
  std::string lines;
  const Quest* quest = LocalDataManage::SharedIntance()->GetQuestManager()->GetQuest(id_);
  if (!quest) return lines;
  for (const Target& target : quest->targets) {
    const int reached =
        playerData<QuestManager>()->GetQuestCurrTargetNum(target.kind, target.id, target.subID);
    lines += (lines.empty() ? "" : "\n") + std::to_string(reached) + "/" + std::to_string(target.amount);
  }
  return lines;
}
