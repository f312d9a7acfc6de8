#pragma once

#include <string>
#include <vector>

#include "SingleInstance.h"

/// How a CSV file is written: with a header line, and with "," and optional double quotes, or with ";" alone.
enum ParserCate : int { ParserComma = 0, ParserSemicolon = 1 };

/// The rows of a CSV file, without its header line and blank lines. A field never goes past its line's end.
class CsvReader {
 public:
  CsvReader() = default;
  CsvReader(std::string content, char separator, bool quotes);

  /// False at the end.
  bool next(std::vector<std::string>& fields);
  /// The last row's line in the file, from 1.
  int line() const { return line_; }

 private:
  std::string content_;
  char separator_ = ',';
  bool quotes_ = false;
  size_t position_ = 0;
  int line_ = 0;
};

class CsvParserManager {
 public:
  static CsvParserManager* sharedInstance() { return SingleInstance<CsvParserManager>::get(); }
  static void destroyInstance() { SingleInstance<CsvParserManager>::destroy(); }
  virtual ~CsvParserManager() = default;

  /// A reader without rows, and a log line, when the file can't be read or isn't a ".csv".
  CsvReader GetParser(const ParserCate& dialect, const char* path);
};
