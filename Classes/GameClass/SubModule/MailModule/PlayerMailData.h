#pragma once

#include "GameClass/DefineModule/BaseManager.h"

/// The player's mail.
class PlayerMailData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Mail;
  PlayerMailData() : BaseManager(kModuleID) {}

  /// How many mails are unread. "MAIN_VIEW_NEW_MAIL_REFRESH" tells it, and a sound.
  void SetNewMailSize(int size);
  int GetNewMailSize() const { return newMailSize_; }

 private:
  int newMailSize_ = 0;
};
