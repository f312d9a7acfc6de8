/*
 * Asks the web host for its resource version and closes the gap to the recorded one package by
 * package. Each finished download is unpacked and removed, then BeginDownLoadFile runs again until
 * localStep_ reaches serverStep_. Only then is the version recorded, so after a failure halfway
 * the next request starts from the old one. A run ends in complete, which tells the delegate, or
 * in fail, which tells the player instead.
 */
#include "GameClass/PackageUpdateManager.h"

#include <cmath>
#include <filesystem>

#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameConfig.h"
#include "GameResourceModule.h"
#include "LocalizedString.h"
#include "PlayerFiles.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/graphics/SpriteFrame.h"

using namespace eng;

void PackageUpdateManager::RequestUpdateResource() {
  log("The Request Resouce update begin time");
  httpGet(GameConfig::shared().url("vrelphp/checkResourceVersion.php"),
          call(this, &PackageUpdateManager::requestDidFinish));
}

void PackageUpdateManager::requestDidFinish(const HttpReply& reply) {
  const double version = toDouble(reply.body);
  // The negated range also refuses a NaN, which fails both comparisons. The delegate is still
  // told, so an unreachable host doesn't hold up whoever waits for it.
  if (!reply.ok() || !(version >= 0 && version < 1000)) {
    log("The version of the resources is not known (status %d)", reply.status);
    complete();
    return;
  }
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  records->InitPackageVersionXML();  // there may have been no room for it at the start
  if (!records->GetPackageVersion()->count())
    return fail(LocalizedString("存储空间不足,请清理后重新登录", "无法保存资源版本"));
  // Rounded, because a decimal fraction times ten may land just below the whole number and
  // truncation would then lose a step.
  serverStep_ = int(std::lround(version * 10));
  localStep_ = GetLocalPackageVersion();
  iDownloadCurrent = 0;
  iDownloadFileCount = serverStep_ - localStep_;
  BeginDownLoadFile();
}

int PackageUpdateManager::GetLocalPackageVersion() {
  const Dictionary* version = CGameRecordModule::SharedIntance()->GetPackageVersion();
  return version->number("VersionPoint") * 10 + version->number("VersionPointDot");
}

std::string PackageUpdateManager::packageName() const {
  return "Update" + std::to_string(localStep_ / 10) + "." + std::to_string(localStep_ % 10) + ".zip";
}

void PackageUpdateManager::BeginDownLoadFile() {
  if (localStep_ >= serverStep_) {
    // Nothing would replace files that a power cut has emptied once the version is the new one.
    if (bIsUpdating) files::settle();
    SavePackageVersion();
    complete();
    return;
  }
  ++iDownloadCurrent;
  iDownloadPercent = 0;
  bIsUpdating = true;
  // Counts up before the name is made, because a package is named after the version it leads to:
  // from step 12 to 14 come Update1.3.zip and Update1.4.zip. localStep_ must then stay as it is
  // until the package is removed, since packageName finds the file by it.
  ++localStep_;
  const std::string path = files::writablePath() + packageName();
  log("HTTP DOWNLOAD %s START", packageName().c_str());
  DownloadFiles::Instance()->setDelegate(this);
  DownloadFiles::Instance()->downloadFileViaHttp(
      1, GameConfig::shared().url("update_package/" + packageName()).c_str(), path.c_str(),
      GameConfig::shared().largestPackage());
}

void PackageUpdateManager::downloadingProgress(int, const char*, double total, double done) {
  iDownloadPercent = total > 0 ? int(done / total * 100) : 0;
}

void PackageUpdateManager::downloadStatus(int, const char*, _DL_Status status) {
  if (status == kDownloading) return;
  if (status == kDownloadDone) {
    DownloadPackageSuccess();
  } else {
    fail(LocalizedString("下载更新包失败", "更新失败"));
  }
}

void PackageUpdateManager::DownloadPackageSuccess() {
  const std::string path = files::writablePath() + packageName();
  log("DECOMPRESS START %s", path.c_str());
  if (!files::extract(path, {}, kPlayerFiles)) {
    fail(LocalizedString("解压更新包失败,请重新登录", "解压失败"));
    return;
  }
  log("DECOMPRESS COMPLETED");
  // Has to come before the next call, which moves localStep_ on and with it the name.
  removePackage();
  BeginDownLoadFile();
}

void PackageUpdateManager::SavePackageVersion() {
  if (serverStep_ == 0) return;
  const Ref<Dictionary> version = new Dictionary();
  CGameRecordModule::DictAddIntObject("VersionPoint", serverStep_ / 10, version);
  CGameRecordModule::DictAddIntObject("VersionPointDot", serverStep_ % 10, version);
  CGameRecordModule::SharedIntance()->SavePackageVersion(version);
}

void PackageUpdateManager::complete() {
  // Reads and clears the flag in one go, so the caches are dropped only when this run began a
  // package.
  if (std::exchange(bIsUpdating, false)) {
    // Pictures held from before the update would hide the new ones.
    TextureCache::shared()->removeAll();
    SpriteFrameCache::shared()->removeAll();
    GameResourceModule::SharedIntance()->InitModule();
  }
  if (delegate_) delegate_->UpdateResourceComplete();
}

void PackageUpdateManager::removePackage() {
  // With an error code remove doesn't throw when the file is absent, as when fail is called before
  // any download.
  std::error_code ignored;
  std::filesystem::remove(files::writablePath() + packageName(), ignored);
}

void PackageUpdateManager::fail(const char* message) {
  removePackage();
  bIsUpdating = false;
  stopLoading();
  stopWaiting();
  AlertTell(message);
}
