#include "GameClass/CGameManageModule.h"

#include "GameClass/CGamePlayer.h"
#include "engine/base/Scheduler.h"

using namespace eng;

void CGameManageModule::StartMainLoop() {
  Scheduler::shared()->schedule(call(this, &CGameManageModule::mainLoop), 1);
}

void CGameManageModule::StopMainLoop() {
  Scheduler::shared()->unschedule(call(this, &CGameManageModule::mainLoop));
}

void CGameManageModule::mainLoop() {
  CGamePlayer::SharedIntance()->Update(1);
}
