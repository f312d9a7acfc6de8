#pragma once

#include <atomic>
#include <cstdint>
#include <string>
#include <thread>

#include "engine/base/Object.h"

enum _DL_Status {
  kDownloadDone = 0,
  kDownloadNoTransfer = 1,
  kDownloadNoFile = 2,
  kDownloadFailed = 3,
  kDownloading = 4,
  kDownloadIdle = 5,
};

/// Is told, on the main thread, five times a second while a download runs. Its end also ends that.
class DownloadFilesDelegate {
 public:
  virtual ~DownloadFilesDelegate();
  /// Bytes; `total` is 0 until the server has told it.
  virtual void downloadingProgress(int id, const char* file, double total, double done) {}
  /// `kDownloading` again and again, then one of the final ones once. The next download may be started then.
  virtual void downloadStatus(int id, const char* file, _DL_Status status) {}
};

/// Downloads one file at a time into a local file. An error page is a failure.
class DownloadFiles : public eng::Object {
 public:
  static DownloadFiles* Instance();
  /// Ends a running download first.
  static void FreeInstance();
  ~DownloadFiles() override;

  /// Null changes nothing.
  void setDelegate(DownloadFilesDelegate* delegate);
  /// Only while no download runs. A file whose length the server doesn't tell fails above `largest` bytes.
  void downloadFileViaHttp(int id, const char* url, const char* path, int64_t largest);
  _DL_Status getStatus() const { return status_; }
  std::string getDownloadFile() const { return path_; }

  void update(float) override;

  /// A download that trickles for so long fails. Tests can't wait.
  inline static int stallSeconds = 30;

 private:
  friend class DownloadFilesDelegate;
  _DL_Status downloadFile();

  int id_ = 0;
  std::string url_, path_;
  int64_t largest_ = 0;
  inline static DownloadFilesDelegate* delegate_ = nullptr;

  // Shared with the worker.
  std::atomic<_DL_Status> status_ = kDownloadIdle;
  std::atomic<double> total_ = 0, done_ = 0;
  std::atomic<bool> cancelled_ = false;
  std::thread worker_;
};
