/*
 * Fills the paged chooser with the offered login types and passes the chosen one to the login
 * view.
 */
#include "GameLayer/LayerModule/LoginLayer/LoginTypeView.h"

#include "GameLayer/LayerModule/LoginLayer/LoginChoices.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"

bool LoginTypeView::init(LoginView* loginView) {
  loginView_ = loginView;
  std::vector<Choice> types;
  // The colour is left out, so Choice's default white applies.
  for (const auto& [type, name] : offeredLoginTypes()) types.push_back({type, name});
  return PagedChooser::init(types);
}

void LoginTypeView::choose(int loginType) {
  if (loginView_) loginView_->SetLoginType(loginType);
}
