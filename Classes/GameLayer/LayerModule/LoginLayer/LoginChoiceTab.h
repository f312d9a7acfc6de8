#pragma once

#include <string>
#include <vector>

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Menu.h"
#include "engine/ui/ScrollView.h"

class LoginView;

/// A page of the login chooser: on top the choices most wanted, which close the chooser, and below them a
/// list of all.
class LoginChoiceTab : public eng::Layer {
 public:
  static constexpr eng::Size kSize{400, 190};
  static constexpr float kQuickX = 46;  // where the first quick choice begins
  bool init() override;

 protected:
  struct Choice {
    int id;
    std::string title;
    eng::Color color;
  };
  MenuItemButton* addQuickChoice(const Choice& choice, float x, const char* caption, float captionX);
  void addList(const std::vector<Choice>& choices);
  void highlight(MenuItemButton* button);
  LoginView* getLoginViewContrl() const;

  /// Takes the choice with this id.
  virtual void choose(int id) = 0;

 private:
  void clickOnQuickBtn(eng::Node* button);
  void clickOnSelectBtn(eng::Node* button);

  eng::Ref<eng::Menu> quickChoices_;
  eng::Ref<eng::ScrollView> list_;
  eng::Ref<MenuItemButton> highlighted_;
};
