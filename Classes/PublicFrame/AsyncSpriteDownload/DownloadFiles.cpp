#include "PublicFrame/AsyncSpriteDownload/DownloadFiles.h"

#include <cstdio>
#include <system_error>

#include "SingleInstance.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "engine/net/Transfer.h"

static constexpr float kReportSeconds = 0.2f;
static constexpr long kSlowest = 1000;  // bytes a second

DownloadFilesDelegate::~DownloadFilesDelegate() {
  if (DownloadFiles::delegate_ == this) DownloadFiles::delegate_ = nullptr;
}

DownloadFiles* DownloadFiles::Instance() {
  return SingleInstance<DownloadFiles>::get();
}
void DownloadFiles::FreeInstance() {
  SingleInstance<DownloadFiles>::destroy();
}

DownloadFiles::~DownloadFiles() {
  cancelled_ = true;
  if (worker_.joinable()) worker_.join();
  delegate_ = nullptr;
}

void DownloadFiles::setDelegate(DownloadFilesDelegate* delegate) {
  if (delegate) delegate_ = delegate;
}

void DownloadFiles::downloadFileViaHttp(int id, const char* url, const char* path, int64_t largest) {
  if (!ENG_CHECK(status_ == kDownloadIdle, "a download is running")) return;
  if (worker_.joinable()) worker_.join();
  id_ = id;
  url_ = url;
  path_ = path;
  largest_ = largest;
  total_ = done_ = 0;
  status_ = kDownloading;
  eng::Scheduler::shared()->schedule(eng::call(this, &DownloadFiles::update), kReportSeconds);
  try {
    worker_ = std::thread([this] { status_ = downloadFile(); });
  } catch (const std::system_error&) {
    status_ = kDownloadNoTransfer;
  }
}

_DL_Status DownloadFiles::downloadFile() {
  const eng::TransferHandle transfer = eng::newTransfer(url_, stallSeconds);
  if (!transfer) {
    std::printf("DLFile-%04d|error creating curl: %s\n", id_, path_.c_str());
    return kDownloadNoTransfer;
  }
  FILE* file = std::fopen(path_.c_str(), "wb");
  if (!file) {
    std::perror("error opening file");
    std::printf("DLFile-%04d|error opening local file: %s.\n", id_, path_.c_str());
    return kDownloadNoFile;
  }

  const auto progress = +[](void* self, curl_off_t total, curl_off_t done, curl_off_t, curl_off_t) {
    auto* files = static_cast<DownloadFiles*>(self);
    files->total_ = static_cast<double>(total);
    files->done_ = static_cast<double>(done);
    const bool isEndless = total == 0 && done > files->largest_;  // the transfer keeps to a told length
    return files->cancelled_ || isEndless ? 1 : 0;
  };
  curl_easy_setopt(transfer.get(), CURLOPT_LOW_SPEED_LIMIT, kSlowest);
  curl_easy_setopt(transfer.get(), CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(transfer.get(), CURLOPT_XFERINFODATA, this);
  curl_easy_setopt(transfer.get(), CURLOPT_XFERINFOFUNCTION, progress);
  curl_easy_setopt(transfer.get(), CURLOPT_WRITEDATA, file);
  curl_easy_setopt(transfer.get(), CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_AUTOREFERER, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_MAXREDIRS, 20L);
  const CURLcode result = curl_easy_perform(transfer.get());
  const bool written = std::fclose(file) == 0;
  if (result == CURLE_OK && written) return kDownloadDone;
  std::printf("DLFile-%04d| CURL returned: %d\n", id_, result);
  std::printf("DLFile-%04d| CURL error: %s\n", id_,
              written ? curl_easy_strerror(result) : "the file could not be written");
  return kDownloadFailed;
}

void DownloadFiles::update(float) {
  const _DL_Status status = status_;
  // Idle before the report, so that the delegate may start the next download from it.
  if (status < kDownloading) status_ = kDownloadIdle;
  const int id = id_;
  const std::string path = path_;
  if (delegate_) delegate_->downloadingProgress(id, path.c_str(), total_, done_);
  if (delegate_) delegate_->downloadStatus(id, path.c_str(), status);
  if (status_ == kDownloadIdle) eng::Scheduler::shared()->unschedule(eng::call(this, &DownloadFiles::update));
}
