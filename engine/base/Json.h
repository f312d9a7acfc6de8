#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace eng {

/// A JSON value with all that lies in it. Reading what is absent or of another kind gives "", 0 or an empty
/// value, so a caller checks only what it must:
///
///     if (const auto reply = Json::parse(body))
///       for (const Json& row : (*reply)["data"]) rows.push_back(row["name"].text());
class Json {
 public:
  enum class Kind { Null, Boolean, Number, Text, Array, Object };

  /// Nothing for a text that isn't JSON.
  static std::optional<Json> parse(std::string_view text);

  Kind kind() const { return kind_; }
  bool isObject() const { return kind_ == Kind::Object; }
  bool isArray() const { return kind_ == Kind::Array; }

  /// Any scalar, numbers as they were written.
  const std::string& text() const { return text_; }
  /// The text's leading digits; true is 1.
  int number() const;

  /// The member's name; "" for the elements of an array.
  const std::string& name() const { return name_; }
  /// Of an object.
  const Json& operator[](std::string_view name) const;

  /// Members or elements, in the order of the text.
  size_t size() const { return children_.size(); }
  std::vector<Json>::const_iterator begin() const { return children_.begin(); }
  std::vector<Json>::const_iterator end() const { return children_.end(); }

 private:
  friend class JsonBuilder;
  Kind kind_ = Kind::Null;
  std::string name_, text_;
  std::vector<Json> children_;
};

}  // namespace eng
