#pragma once

#include "GameLayer/LayerModule/LoginLayer/PagedChooser.h"

class LoginView;

/// Offers the store's ways to log in.
class LoginTypeView : public PagedChooser {
 public:
  ENG_CREATE(LoginTypeView)
  bool init(LoginView* loginView);

 private:
  void choose(int loginType) override;

  eng::Weak<LoginView> loginView_;
};
