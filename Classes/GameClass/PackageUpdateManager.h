#pragma once

#include <string>

#include "PublicFrame/AsyncSpriteDownload/DownloadFiles.h"
#include "SingleInstance.h"
#include "engine/net/Http.h"

/// Is told when the resources are as new as the server's, or can't be compared.
class PackageUpdateDelegate {
 public:
  virtual void UpdateResourceComplete() = 0;
};

// The running update: which package of how many is loaded, and how much of it in percent.
inline bool bIsUpdating = false;
inline int iDownloadCurrent = 0, iDownloadFileCount = 0, iDownloadPercent = 0;

/// Brings the resources up to the web host's version: fetches each missing package and unpacks it into the
/// writable folder, where its files cover the installed ones until a newer version is installed. A version
/// counts in steps: 1.3 is step 13. After a failure the player has to log in again.
class PackageUpdateManager : public eng::Object, public DownloadFilesDelegate {
 public:
  static PackageUpdateManager* SharedInstance() { return SingleInstance<PackageUpdateManager>::get(); }

  void SetDelegate(const eng::Listener<PackageUpdateDelegate>& delegate) { delegate_ = delegate; }
  void ClearDelegate() { delegate_ = nullptr; }
  void RequestUpdateResource();

  void downloadingProgress(int id, const char* file, double total, double done) override;
  void downloadStatus(int id, const char* file, _DL_Status status) override;

 private:
  void requestDidFinish(const eng::HttpReply& reply);
  static int GetLocalPackageVersion();
  void BeginDownLoadFile();
  void DownloadPackageSuccess();
  void SavePackageVersion();
  void complete();
  void removePackage();
  void fail(const char* message);
  std::string packageName() const;

  eng::Listener<PackageUpdateDelegate> delegate_;
  int serverStep_ = 0, localStep_ = 0;
};
