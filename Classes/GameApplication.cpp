#include "GameApplication.h"

#include <array>
#include <cmath>

#include "GameAds.h"
#include "GameClass/CAutoLoginModule.h"
#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameLayer/LayerModule/MainCityLayer/ObliqueMap.h"
#include "MarketAPI.h"
#include "PublicFrame/AsyncSpriteDownload/DownloadFiles.h"
#include "PublicFrame/AsyncSpriteDownload/NetworkOperationQueue.h"
#include "engine/base/Dictionary.h"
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

static Node* cityMap() {
  const Node* scene = Director::shared()->getRunningScene();
  const auto* city = scene ? scene->getChildByTag<ObliqueMap>(ObliqueMap::kTag) : nullptr;
  return city ? city->getMainMap() : nullptr;
}

static std::string savedViewPath() {
  return files::writablePath() + "MapTmpData_" +
         std::to_string(GeneralDataManage::sharedInstance()->GetPlayID()) + ".plist";
}

static constexpr std::array kViewKeys = {"mapscale", "mapancx", "mapancy", "mapposx", "mapposy"};

void GameApplication::applicationDidEnterBackground() {
  sound::pauseAll();
  const Node* map = cityMap();
  if (!map) return;
  const Vec2 anchor = map->getAnchorPoint(), position = map->getPosition();
  const float values[] = {map->getScale(), anchor.x, anchor.y, position.x, position.y};
  const Ref<Dictionary> view = new Dictionary();
  for (size_t i = 0; i < kViewKeys.size(); ++i) view->set(kViewKeys[i], std::to_string(values[i]));
  view->save(savedViewPath());
}

void GameApplication::applicationWillEnterForeground() {
  sound::resumeAll();
  Node* map = cityMap();
  if (!map || !files::exists(savedViewPath())) return;
  const Ref<Dictionary> view = Dictionary::load(savedViewPath());
  if (!view) return;
  std::array<float, kViewKeys.size()> values;
  for (size_t i = 0; i < values.size(); ++i) {
    values[i] = view->decimal(kViewKeys[i]);
    if (!std::isfinite(values[i])) return;
  }
  if (values[0] <= 0) return;
  map->setScale(values[0]);
  map->setAnchorPoint(values[1], values[2]);
  map->setPosition(values[3], values[4]);
}

void GameApplication::memoryTest() {
  TextureCache::shared()->report();
}
