#pragma once

#include <map>
#include <mutex>
#include <string>
#include <string_view>

/// The text to show for a Chinese source text, or the source text itself where there is none. What it returns
/// stays valid. `comment` tells translators where the text is shown.
const char* LocalizedString(const char* key, const char* comment = "");

/// The texts of "LocalPlists/Localizable", read on the first look-up that finds none.
class LocalizedTexts {
 public:
  const char* text(const char* key);

 private:
  void load();
  void add(std::string_view line);

  std::mutex lock_;  // the host asks on threads of its own
  std::map<std::string, std::string, std::less<>> texts_;
};
