#include "GameConfig.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

using namespace eng;

GameConfig::GameConfig() {
  const auto trimmed = [](const std::string& text) {
    const size_t begin = text.find_first_not_of(" \t\r");
    return begin == std::string::npos ? std::string()
                                      : text.substr(begin, text.find_last_not_of(" \t\r") - begin + 1);
  };
  std::string content;
  // What somebody has set for himself holds, also after a newer version was installed.
  const std::string name = "GameConfig.txt";
  if (!files::read(files::writablePath() + name, content) && !files::read(name, content))
    log("Can't read %s", name.c_str());
  for (const std::string& line : split(content, '\n')) {
    const size_t sign = line.find('=');
    if (sign != std::string::npos && line[0] != '#')
      values_[trimmed(line.substr(0, sign))] = trimmed(line.substr(sign + 1));
  }
}

std::string GameConfig::get(const std::string& name) const {
  const auto found = values_.find(name);
  if (found != values_.end()) return found->second;
  log("The configuration has no %s", name.c_str());
  return {};
}

int64_t GameConfig::largestPackage() const {
  constexpr int64_t kMegabyte = 1'000'000;
  return toInt(get("largest-package")) * kMegabyte;
}

std::string GameConfig::url(const std::string& path, const std::string& host) const {
  std::string address = host.empty() ? webHost() : host;
  while (address.ends_with('/')) address.pop_back();
  return "http://" + address + "/" + get("hidden-path") + "/" + path;
}
