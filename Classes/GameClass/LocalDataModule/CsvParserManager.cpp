#include "GameClass/LocalDataModule/CsvParserManager.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

/// Takes the first field off a line; `line` is at the separator or the end afterwards.
std::string takeField(std::string_view& line, char separator, bool quotes) {
  std::string field;
  if (quotes && line.starts_with('"')) {
    line.remove_prefix(1);
    while (!line.empty()) {
      const char c = line.front();
      line.remove_prefix(1);
      if (c == '"') {
        if (!line.starts_with('"')) break;
        line.remove_prefix(1);  // a doubled quote is one
      }
      field += c;
    }
  }
  const std::string_view rest = line.substr(0, line.find(separator));
  field += rest;
  line.remove_prefix(rest.size());
  return field;
}

}  // namespace

CsvReader::CsvReader(std::string content, char separator, bool quotes)
    : content_(std::move(content)), separator_(separator), quotes_(quotes) {}

bool CsvReader::next(std::vector<std::string>& fields) {
  while (position_ < content_.size()) {
    const size_t end = std::min(content_.find('\n', position_), content_.size());
    std::string_view line = std::string_view(content_).substr(position_, end - position_);
    position_ = end + 1;
    if (++line_ == 1 || line.empty()) continue;
    fields.clear();
    fields.push_back(takeField(line, separator_, quotes_));
    while (!line.empty()) {
      line.remove_prefix(1);
      fields.push_back(takeField(line, separator_, quotes_));
    }
    return true;
  }
  return false;
}

CsvReader CsvParserManager::GetParser(const ParserCate& dialect, const char* path) {
  if (!std::string_view(path).ends_with(".csv")) {
    log("This software can only handle certain fixed .csv files");
    return {};
  }
  if (dialect != ParserComma && dialect != ParserSemicolon) {
    log("csv parser mode error");
    return {};
  }
  std::string content;
  if (!files::read(path, content)) {
    log("%s can't be read", path);
    return {};
  }
  return dialect == ParserComma ? CsvReader(std::move(content), ',', true)
                                : CsvReader(std::move(content), ';', false);
}
