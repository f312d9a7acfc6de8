#include "GameLayer/GeneralLayer/Spare/MyKeypadDelegate.h"

#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "LocalizedString.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

void MyKeypadDelegate::keyBackClicked() {
  eng::log("MyKeypadDelegate::keyBackClicked");
  CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString("退出游戏？", "退出游戏提示"), kAlertAsks,
                                                   eng::call(this, &MyKeypadDelegate::onClickYES),
                                                   eng::call(this, &MyKeypadDelegate::onClickNO));
}

void MyKeypadDelegate::keyMenuClicked() {
  eng::log("MyKeypadDelegate::keyMenuClicked");
}

void MyKeypadDelegate::onClickYES() {
  eng::log("MyKeypadDelegate::onClickYES");
  eng::Director::shared()->end();
}

void MyKeypadDelegate::onClickNO() {
  eng::log("MyKeypadDelegate::onClickNO");
}
