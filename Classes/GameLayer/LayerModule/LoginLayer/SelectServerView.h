#pragma once

#include "GameLayer/LayerModule/LoginLayer/PagedChooser.h"

class LoginView;

/// Offers the game servers; the choice holds for the next login only.
class SelectServerView : public PagedChooser {
 public:
  ENG_CREATE(SelectServerView)
  bool init(LoginView* loginView);

 private:
  void choose(int serverID) override;

  eng::Weak<LoginView> loginView_;
};
