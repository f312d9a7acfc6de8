#pragma once

#include <compare>
#include <ctime>
#include <string>

/// A moment, or a span of seconds: the difference of two dates is one, and can be added to a date.
/// The server's texts, "2014-03-05 08:07:06", are local time.
class GameDate {
 public:
  /// Now.
  GameDate() { update(); }
  explicit GameDate(long seconds) { update(seconds); }
  /// Takes "2014-03-05 08:07:06".
  explicit GameDate(const std::string& text) { str_to_datetime(text.c_str()); }

  time_t time() const { return time_; }
  time_t update() { return update(::time(nullptr)); }
  time_t update(long seconds) {
    time_ = seconds;
    localtime_r(&time_, &fields_);
    return time_;
  }

  /// Parts that the text lacks are 0. A null text gives 0 and leaves the date as it is.
  time_t str_to_datetime(const char* text) {
    if (!text) return 0;
    fields_ = {};
    strptime(text, "%Y-%m-%d %H:%M:%S", &fields_);
    return takeFields();
  }
  std::string text() const {
    char buffer[20] = "";
    return to_str(buffer, sizeof(buffer));
  }
  /// Needs 20 bytes; a smaller buffer stays as it is.
  char* to_str(char* buffer, int size) const { return write(buffer, size, 20, "%Y-%m-%d %H:%M:%S"); }
  /// The time of day; needs 9 bytes.
  char* time_to_str(char* buffer, int size) const { return write(buffer, size, 9, "%H:%M:%S"); }

  // Too large a value carries on: hour 24 is the next day's first.
  time_t hour(int hour) { return set(fields_.tm_hour, hour); }
  time_t min(int minute) { return set(fields_.tm_min, minute); }
  time_t sec(int second) { return set(fields_.tm_sec, second); }

  friend GameDate operator-(const GameDate& a, const GameDate& b) { return GameDate(a.time_ - b.time_); }
  friend GameDate operator+(const GameDate& a, const GameDate& b) { return GameDate(a.time_ + b.time_); }
  friend bool operator==(const GameDate& a, const GameDate& b) { return a.time_ == b.time_; }
  friend auto operator<=>(const GameDate& a, const GameDate& b) { return a.time_ <=> b.time_; }

 private:
  time_t set(int& field, int value) {
    field = value;
    return takeFields();
  }
  time_t takeFields() {
    fields_.tm_isdst = -1;  // whatever holds on that day
    return time_ = mktime(&fields_);
  }
  char* write(char* buffer, int size, int needed, const char* format) const {
    if (size >= needed && !strftime(buffer, size, format, &fields_)) buffer[0] = '\0';
    return buffer;
  }

  time_t time_ = 0;
  tm fields_ = {};
};
