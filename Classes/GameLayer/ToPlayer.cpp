#include "GameClass/DefineModule/ToPlayer.h"

#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/FlyUpMessageLayer.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "LocalizedString.h"
#include "engine/touch/TouchDispatcher.h"

void AlertTell(const std::string& text, AlertHandler read) {
  CustomAlertLayer* alert = CustomAlertLayer::GetsharedInstance();
  read ? alert->AlertShow(text, kAlertTells, std::move(read)) : alert->AlertShow(text, kAlertTells);
}

void AlertAsk(const std::string& text, AlertHandler agreed) {
  CustomAlertLayer::GetsharedInstance()->AlertShow(text, kAlertAsks, std::move(agreed));
}

bool isAlertShown() {
  return CustomAlertLayer::GetsharedInstance()->getParent();
}

void tellInPassing(const char* text) {
  FlyUpMessageLayer::GetsharedInstance()->setMessage(LocalizedString(text));
}

void startWaiting() {
  CustomIndicator::sharedInstance()->StartRunningWithoutText();
  eng::TouchDispatcher::shared()->rest();  // the answer may come before a second tap
}

void startWaitingForHost() {
  CustomIndicator::sharedInstance()->StartRunningForHost();
}

void stopWaiting() {
  CustomIndicator::sharedInstance()->StopRunning();
}

void startLoading(const char* text) {
  if (!LoadingLayer::current())
    CGeneralLayerManage::SharedIntance()->addNodeOnScene(LoadingLayer::create(), 10, LoadingLayer::kTag);
  showProgress(0, text);
}

eng::Node* loadingScreen() {
  return LoadingLayer::current();
}

void showProgress(int percent, const std::string& text) {
  LoadingLayer* loading = LoadingLayer::current();
  if (!loading) return;
  loading->setProgress(percent);
  loading->setMessage(text);
}

void stopLoading() {
  if (LoadingLayer* loading = LoadingLayer::current()) loading->removeFromParent();
}
