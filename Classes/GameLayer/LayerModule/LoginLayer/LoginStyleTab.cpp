/*
 * Fills the choice page with the offered login types, all in one colour, and puts the current one
 * on top. A choice updates that top button, the login view and the saved setting.
 */
#include "GameLayer/LayerModule/LoginLayer/LoginStyleTab.h"

#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameLayer/LayerModule/LoginLayer/LoginChoices.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"

using namespace eng;

static constexpr Color kColor{0, 255, 0};

bool LoginStyleTab::init() {
  if (!LoginChoiceTab::init()) return false;
  const int current = CGameRecordModule::SharedIntance()->GetGameSetIntValue("LoginType");
  // Kept so that a later choice can rewrite it. Its title is empty if the saved type isn't
  // offered.
  current_ = addQuickChoice({current, nameOfLoginType(current), kColor}, kQuickX, "当前", 19);
  std::vector<Choice> types;
  for (const auto& [type, name] : offeredLoginTypes()) types.push_back({type, name, kColor});
  addList(types);
  return true;
}

void LoginStyleTab::choose(int loginType) {
  showCurrentLoginStyle(loginType);
  getLoginViewContrl()->SetLoginType(loginType);
  CGameRecordModule::SharedIntance()->SetGameSetIntValue("LoginType", loginType);
}

// Title and tag change together, because a tap on the quick button chooses whatever id its tag
// holds.
void LoginStyleTab::showCurrentLoginStyle(int loginType) {
  current_->setTitleString(nameOfLoginType(loginType));
  current_->setTag(loginType);
}
