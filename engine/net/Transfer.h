#pragma once

#include <curl/curl.h>

#include <memory>
#include <string>

namespace eng {

struct TransferEnd {
  void operator()(CURL* transfer) const { curl_easy_cleanup(transfer); }
};
using Transfer = std::unique_ptr<CURL, TransferEnd>;

/// A transfer of an http(s) address that fails when the server doesn't connect within 10 s or is silent for
/// `stallSeconds`. Null when there is no memory. From any thread.
Transfer newTransfer(const std::string& url, int stallSeconds);

}  // namespace eng
