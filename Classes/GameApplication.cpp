#include "GameApplication.h"

#include "GameAds.h"
#include "GameClass/CAutoLoginModule.h"
#include "GameClass/CGameManageModule.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "MarketAPI.h"
#include "PublicFrame/AsyncSpriteDownload/DownloadFiles.h"
#include "PublicFrame/AsyncSpriteDownload/NetworkOperationQueue.h"
#include "engine/base/Files.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Director.h"
#include "engine/sound/Sound.h"

using namespace eng;

GameApplication::~GameApplication() {
  CAutoLoginModule::DestoryIntance();
  DownloadFiles::FreeInstance();
  CGameManageModule::DestoryIntance();
}

bool GameApplication::applicationDidFinishLaunching() {
  Director::shared()->setContentScaleFactor(2);
  Director::shared()->setFrameInterval(1 / 60.f);
  files::setSearchPaths({resourceFolder_ + "resources-iphonehd", resourceFolder_});
  MarketAPI::GetSharedInstance()->initMarket();
  CGameManageModule::SharedIntance()->InitModule();
  CGameManageModule::SharedIntance()->StartGame();
  GameAds::SharedInstance()->InitModule();
  NetworkOperationQueue::sharedInstance()->startUpdate();
  return true;
}

void GameApplication::applicationDidEnterBackground() {
  sound::pauseAll();
  if (const ObliqueMap* city = ObliqueMap::current()) city->saveView();
}

void GameApplication::applicationWillEnterForeground() {
  sound::resumeAll();
  if (ObliqueMap* city = ObliqueMap::current()) city->restoreView();
}

void GameApplication::memoryTest() {
  TextureCache::shared()->report();
}
