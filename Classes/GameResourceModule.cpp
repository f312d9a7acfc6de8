#include "GameResourceModule.h"

#include <initializer_list>

#include "GameClass/CGameManageModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "GameLayer/GeneralLayer/LocalizedString.h"
#include "engine/graphics/SpriteFrame.h"

using namespace eng;

static void addAtlases(std::initializer_list<const char*> plists) {
  Texture::setDefaultFormat(TextureFormat::RGBA4444);
  for (const char* plist : plists) GameResourceModule::SharedIntance()->AddImageResource(plist);
  Texture::setDefaultFormat(TextureFormat::RGBA8888);
}

void GameResourceModule::InitModule() {
  addAtlases({"commPacker.plist", "MainCityMap/buildPackerBg.plist", "animates.plist", "loadingring.plist"});
}

void GameResourceModule::InitAfterLogin() {
  addAtlases(
      {"ToolsImage.plist", "QuestItem.plist", "GuideImage.plist", "EquipImage.plist", "MonsterImage.plist"});
  CGameManageModule::SharedIntance()->GetLoginControl()->StartRequestGameData();
}

void GameResourceModule::AddImageResource(const std::string& plist) {
  SpriteFrameCache::shared()->addAtlas(plist);
}

void GameResourceModule::RemoveImageResource(const std::string& plist) {
  SpriteFrameCache::shared()->removeAtlas(plist);
}

void GameResourceModule::loadResourceSetProgress(const char* plist) {
  std::string texture = plist;
  TextureCache::shared()->addAsync(replaceFileExtension(texture, "png"),
                                   call(this, [this, name = std::string(plist)] {
                                     AddImageResource(name);
                                     setLoadingProgress();
                                   }));
}

void GameResourceModule::setLoadingProgress() {
  if (LoadingLayer* loading = LoadingLayer::current()) {
    loading->setMessage(LocalizedString("正在加载资源...", "加载资源"));
    loading->setProgress(loadProgress_);
  }
  loadProgress_ += 30;
  if (loadProgress_ == 90) CGameManageModule::SharedIntance()->GetLoginControl()->StartRequestGameData();
}
