#pragma once

#include <string>
#include <vector>

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/ui/EditBox.h"

/// Lines for an e-mail address, a password and, where one is chosen, the password once more. Its place is
/// that of the window it lies in.
class AccountForm : public eng::Node {
 public:
  struct Line {
    const char *label, *placeholder;
  };
  /// The first line takes the address, all others passwords.
  ENG_CREATE(AccountForm)
  bool init(const std::vector<Line>& lines);

  void fill(const std::string& address, const std::string& password);
  const std::string& address() const { return boxes_[0]->getText(); }
  const std::string& password() const { return boxes_[1]->getText(); }
  /// Whether an account can be made of it; tells the player what is wrong.
  bool check() const;

 private:
  std::vector<eng::Ref<eng::EditBox>> boxes_;
};

/// A button below the form.
MenuItemButton* formButton(const char* title, float x, eng::MenuHandler handler);

/// The lines of a new account.
extern const std::vector<AccountForm::Line> kNewAccount;
