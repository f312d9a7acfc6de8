#include "GameResourceModule.h"

#include <initializer_list>

#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameFunction.h"
#include "LocalizedString.h"
#include "engine/graphics/SpriteFrame.h"

using namespace eng;

using Atlases = std::initializer_list<const char*>;
static constexpr Atlases kOfTheStart = {"commPacker.plist", "MainCityMap/buildPackerBg.plist",
                                        "animates.plist", "loadingring.plist"};
static constexpr Atlases kOfTheCity = {"ToolsImage.plist", "QuestItem.plist", "GuideImage.plist",
                                       "EquipImage.plist", "MonsterImage.plist"};

template <class F>
static void forEach(Atlases plists, F load) {
  Texture::setDefaultFormat(TextureFormat::RGBA4444);
  for (const char* plist : plists) load(plist);
  Texture::setDefaultFormat(TextureFormat::RGBA8888);
}

void GameResourceModule::InitModule() {
  forEach(kOfTheStart, [this](const char* plist) { AddImageResource(plist); });
}

void GameResourceModule::prepareAfterLogin() {
  forEach(kOfTheCity, [](std::string plist) {
    TextureCache::shared()->addAsync(replaceFileExtension(plist, "png"), nullptr);
  });
}

void GameResourceModule::InitAfterLogin() {
  forEach(kOfTheCity, [this](const char* plist) { AddImageResource(plist); });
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
  showProgress(loadProgress_, LocalizedString("正在加载资源...", "加载资源"));
  loadProgress_ += 30;
  if (loadProgress_ == 90) CGameManageModule::SharedIntance()->GetLoginControl()->StartRequestGameData();
}
