#pragma once

#include <string>

#include "engine/base/Callback.h"

namespace eng {

struct HttpReply {
  /// The whole body arrived, whatever the status says.
  bool succeeded = false;
  int status = 0;
  std::string body;

  /// What was asked for is there, and no error page in its place.
  bool ok() const { return succeeded && status < 400; }
};

/// Asks for an address; the answer comes on the main thread, unless the target is gone by then. Several run
/// at once. A server that doesn't connect within 10 s, is silent for 15 s, takes more than 30 s in all or
/// sends more than 1 MB has failed. Redirects are not followed.
void httpGet(const std::string& url, Callback<const HttpReply&> handler);

/// Other limits in seconds, for the requests from now on.
void setHttpTimeouts(int connect, int silence, int whole = 30);

}  // namespace eng
