#include "engine/net/Transfer.h"

namespace eng {

Transfer newTransfer(const std::string& url, int stallSeconds) {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_ALL);
  Transfer transfer(ready == CURLE_OK ? curl_easy_init() : nullptr);
  if (!transfer) return transfer;
  curl_easy_setopt(transfer.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_URL, url.c_str());
  curl_easy_setopt(transfer.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(transfer.get(), CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(transfer.get(), CURLOPT_CONNECTTIMEOUT, 10L);
  curl_easy_setopt(transfer.get(), CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_LOW_SPEED_TIME, static_cast<long>(stallSeconds));
  return transfer;
}

}  // namespace eng
