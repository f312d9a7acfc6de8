#include "GameClass/SubModule/MailModule/PlayerMailData.h"

#include <algorithm>

#include "GameClass/DefineModule/TDataType.h"
#include "GameFunction.h"
#include "engine/base/NotificationCenter.h"

void PlayerMailData::SetNewMailSize(int size) {
  newMailSize_ = std::max(size, 0);
  playWAV("Sound/new_mail.mp3");
  eng::NotificationCenter::shared()->post("MAIN_VIEW_NEW_MAIL_REFRESH", TDataType<int>::create(newMailSize_));
}
