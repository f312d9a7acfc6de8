#include "engine/base/Json.h"

#include <nlohmann/json.hpp>

#include "engine/base/Text.h"

namespace eng {

/// Hears the parser's events and puts the values together.
class JsonBuilder : public nlohmann::json_sax<nlohmann::json> {
 public:
  std::optional<Json> result() { return std::move(root_); }

  bool null() override { return add(Json::Kind::Null, ""); }
  bool boolean(bool value) override { return add(Json::Kind::Boolean, value ? "true" : "false"); }
  bool number_integer(int64_t value) override { return add(Json::Kind::Number, std::to_string(value)); }
  bool number_unsigned(uint64_t value) override { return add(Json::Kind::Number, std::to_string(value)); }
  bool number_float(double, const std::string& written) override { return add(Json::Kind::Number, written); }
  bool string(std::string& value) override { return add(Json::Kind::Text, std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(size_t) override { return open(Json::Kind::Object); }
  bool start_array(size_t) override { return open(Json::Kind::Array); }
  bool end_object() override { return close(); }
  bool end_array() override { return close(); }
  bool key(std::string& name) override {
    name_ = std::move(name);
    return true;
  }
  bool parse_error(size_t, const std::string&, const nlohmann::detail::exception&) override { return false; }

 private:
  static constexpr size_t kDeepest = 200;  // values are copied and destroyed by recursion

  Json make(Json::Kind kind, std::string text) {
    Json value;
    value.kind_ = kind;
    value.name_ = std::exchange(name_, {});
    value.text_ = std::move(text);
    return value;
  }
  bool put(Json value) {
    if (open_.empty())
      root_ = std::move(value);
    else
      open_.back().children_.push_back(std::move(value));
    return true;
  }
  bool add(Json::Kind kind, std::string text) { return put(make(kind, std::move(text))); }
  bool open(Json::Kind kind) {
    open_.push_back(make(kind, ""));
    return open_.size() <= kDeepest;
  }
  bool close() {
    Json value = std::move(open_.back());
    open_.pop_back();
    return put(std::move(value));
  }

  std::optional<Json> root_;
  std::vector<Json> open_;
  std::string name_;
};

std::optional<Json> Json::parse(std::string_view text) {
  JsonBuilder builder;
  if (!nlohmann::json::sax_parse(text, &builder)) return {};
  return builder.result();
}

int Json::number() const {
  return kind_ == Kind::Boolean ? text_ == "true" : toInt(text_);
}

const Json& Json::operator[](std::string_view name) const {
  static const Json kAbsent;
  if (isObject())
    for (const Json& child : children_)
      if (child.name_ == name) return child;
  return kAbsent;
}

}  // namespace eng
