#pragma once

#include <curl/curl.h>

#include <memory>
#include <string>

namespace eng {

struct TransferEnd {
  void operator()(CURL* transfer) const { curl_easy_cleanup(transfer); }
};
using TransferHandle = std::unique_ptr<CURL, TransferEnd>;

/// A transfer of an http(s) address that fails when the server doesn't connect in time or is silent for
/// `stallSeconds`. Null when there is no memory. From any thread.
TransferHandle newTransfer(const std::string& url, int stallSeconds, int connectSeconds = 10);

}  // namespace eng
