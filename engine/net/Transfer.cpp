#include "engine/net/Transfer.h"

#include <regex>

namespace eng {

/// Whether the address leads to the player's own machine.
static bool isLocal(const std::string& url) {
  static const std::regex local(R"(https?://(localhost|127\.[0-9.]+|\[::1\])([:/?#]|$))", std::regex::icase);
  return std::regex_search(url, local, std::regex_constants::match_continuous);
}

TransferHandle newTransfer(const std::string& url, int stallSeconds, int connectSeconds) {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_ALL);
  TransferHandle transfer(ready == CURLE_OK ? curl_easy_init() : nullptr);
  if (!transfer) return transfer;
  curl_easy_setopt(transfer.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_QUICK_EXIT, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_URL, url.c_str());
  // A proxy that the player has set up would look for it on its own.
  if (isLocal(url)) curl_easy_setopt(transfer.get(), CURLOPT_PROXY, "");
  curl_easy_setopt(transfer.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(transfer.get(), CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(transfer.get(), CURLOPT_CONNECTTIMEOUT, static_cast<long>(connectSeconds));
  curl_easy_setopt(transfer.get(), CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_LOW_SPEED_TIME, static_cast<long>(stallSeconds));
  return transfer;
}

}  // namespace eng
