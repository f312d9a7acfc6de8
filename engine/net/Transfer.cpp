#include "engine/net/Transfer.h"

namespace eng {

TransferHandle newTransfer(const std::string& url, int stallSeconds, int connectSeconds) {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_ALL);
  TransferHandle transfer(ready == CURLE_OK ? curl_easy_init() : nullptr);
  if (!transfer) return transfer;
  curl_easy_setopt(transfer.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_QUICK_EXIT, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_URL, url.c_str());
  curl_easy_setopt(transfer.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(transfer.get(), CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(transfer.get(), CURLOPT_CONNECTTIMEOUT, static_cast<long>(connectSeconds));
  curl_easy_setopt(transfer.get(), CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_LOW_SPEED_TIME, static_cast<long>(stallSeconds));
  return transfer;
}

}  // namespace eng
