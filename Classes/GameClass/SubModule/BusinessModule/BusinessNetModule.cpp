#include "GameClass/SubModule/BusinessModule/BusinessNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/Request.h"

constexpr int kBusinessGroup = 0x100f;

static void tellUnlessDone(CommandMessage* message, const char* refusal) {
  if (message->ReadByte() == 1) return;
  AlertTell(LocalizedString(refusal, "BusinessNetModule提示"));
}

void BusinessNetModule::CTS_StartBusiness(const std::vector<int>& targets) {
  const List<i16, i32> players(targets.begin(), targets.end());
  ask(kBusinessGroup, 1, players, i32(0));  // the server knows how long it takes
}

void BusinessNetModule::STC_StartBusinessBack(CommandMessage* message) {
  tellUnlessDone(message, "跑商失败，行动力不够！");
}

void BusinessNetModule::CTS_CancelBusiness() {
  ask(kBusinessGroup, 3);
}

void BusinessNetModule::STC_CancelBusinessBack(CommandMessage* message) {
  tellUnlessDone(message, "当前没有跑商！");
}

void BusinessNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<BusinessNetModule> kReplies[] = {
      {kBusinessGroup, 2, &BusinessNetModule::STC_StartBusinessBack, kEndsWait},
      {kBusinessGroup, 4, &BusinessNetModule::STC_CancelBusinessBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}
