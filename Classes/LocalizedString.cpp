#include "LocalizedString.h"

#include <cstdio>

#include "GameFunction.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

std::string_view trimmed(std::string_view text, const char* characters) {
  const size_t begin = text.find_first_not_of(characters);
  if (begin == text.npos) return {};
  return text.substr(begin, text.find_last_not_of(characters) + 1 - begin);
}

std::string_view trimmedEnd(std::string_view text, char character) {
  return text.substr(0, text.find_last_not_of(character) + 1);
}

}  // namespace

const char* LocalizedString(const char* key, const char*) {
  static auto* texts = new LocalizedTexts();  // other threads may still ask while the process ends
  return texts->text(key);
}

const char* LocalizedTexts::text(const char* key) {
  const std::scoped_lock guard(lock_);
  if (texts_.empty()) load();
  if (texts_.empty()) return key;
  const auto found = texts_.find(std::string_view(key));
  if (found == texts_.end()) log("can not find string:%s", key);
  return found == texts_.end() || found->second.empty() ? key : found->second.c_str();
}

void LocalizedTexts::load() {
  std::string content;
  if (!files::read(files::copyFileToWriteablePath("LocalPlists/Localizable", false), content)) {
    std::puts("Open file failed");
    return;
  }
  for (const std::string& line : SplitString(content, '\n')) add(line);
}

/// "key" = "value";
void LocalizedTexts::add(std::string_view line) {
  const size_t equals = line.find('=');
  if (equals == line.npos || line.find("/*") != line.npos) return;

  // The character before the "=" never counts: a blank, or the quotation mark that goes anyway.
  std::string_view key = equals == 0 ? line : line.substr(0, equals - 1);
  key = trimmed(trimmed(key, " \t"), "\"");

  std::string_view value = trimmed(line.substr(equals + 1), " \t");
  value.remove_prefix(std::min(value.find_first_not_of('"'), value.size()));
  value = trimmedEnd(trimmedEnd(value, ';'), '"');

  std::string text(value);
  replace_all_distinct(text, "\\n", "\n");
  texts_.try_emplace(std::string(key), std::move(text));
}
