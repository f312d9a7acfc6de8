/*
 * Replaces {formulas} in a text by their values. fillIn() finds the braces and hands each content
 * to a Formula, which evaluates while it parses: sum() calls product(), product() calls item(),
 * and brackets and function arguments lead back to sum(). Each step returns text, so numbers,
 * colours and empty values travel the same way, and number() converts only where an operator or
 * function needs it.
 */
#include "tools/pack/Formula.h"

#include <cmath>
#include <cstring>
#include <stdexcept>
#include <vector>

#include "tools/pack/Image.h"

namespace pack {
namespace {

// Each step of a calculation is rounded to six digits: 1/3 becomes 0.333333, and times 3 that is
// 0.999999.
std::string toText(double value) {
  char text[40];
  snprintf(text, sizeof text, "%.6g", value);
  return text;
}

std::string toText(Color c) {
  char text[12];
  snprintf(text, sizeof text, c.a == 255 ? "#%02x%02x%02x" : "#%02x%02x%02x%02x", c.r, c.g, c.b, c.a);
  return text;
}

class Formula {
 public:
  Formula(const std::string& text, const Values& values) : text_(text), values_(values) {}

  std::string value() {
    std::string result = sum();
    if (peek()) fail("unexpected end");
    return result;
  }

 private:
  [[noreturn]] void fail(const std::string& why) { throw std::runtime_error(why + " in {" + text_ + "}"); }

  char peek() {
    while (at_ < text_.size() && text_[at_] == ' ') ++at_;
    return at_ < text_.size() ? text_[at_] : 0;
  }
  // Skips spaces even if the character doesn't match. After a match at_ is at least 1, so the
  // result is true.
  bool take(char c) { return peek() == c ? ++at_ : false; }

  double number(const std::string& value) {
    char* end;
    double result = strtod(value.c_str(), &end);
    // The whole text must be a number, so "10px" or a colour fails in arithmetic.
    if (value.empty() || *end) fail("'" + value + "' is no number");
    return result;
  }

  std::string sum() {
    std::string left = product();
    for (;;) {
      if (take('+'))
        left = toText(number(left) + number(product()));
      else if (take('-'))
        left = toText(number(left) - number(product()));
      else
        return left;
    }
  }

  std::string product() {
    std::string left = item();
    for (;;) {
      if (take('*'))
        left = toText(number(left) * number(item()));
      else if (take('/'))
        left = toText(number(left) / number(item()));
      else
        return left;
    }
  }

  std::string item() {
    if (take('-')) return toText(-number(item()));
    if (take('(')) {
      std::string inner = sum();
      if (!take(')')) fail("missing )");
      return inner;
    }
    peek();
    size_t from = at_;
    while (at_ < text_.size() && (isalnum(uint8_t(text_[at_])) || strchr("_.#", text_[at_]))) ++at_;
    std::string word = text_.substr(from, at_ - from);
    // An empty argument is allowed, as in if(a, , 3), and gives empty text.
    if (word.empty() && (peek() == ',' || peek() == ')')) return "";
    if (word.empty()) fail("value expected");
    // Numbers and colours are returned as written; whether they are valid shows only when they are
    // used.
    if (isdigit(uint8_t(word[0])) || word[0] == '.' || word[0] == '#') return word;
    if (take('(')) {
      std::vector<std::string> given;
      do given.push_back(sum());
      while (take(','));
      if (!take(')')) fail("missing )");
      return call(word, given);
    }
    auto found = values_.find(word);
    if (found == values_.end()) fail("unknown name '" + word + "'");
    return found->second;
  }

  std::string call(const std::string& name, const std::vector<std::string>& given) {
    // Both branches have been evaluated by now, so an unknown name fails even in the one not
    // chosen. Only empty text and exactly "0" count as false.
    if (name == "if" && given.size() == 3) return given[0].empty() || given[0] == "0" ? given[2] : given[1];
    double last = number(given.back());
    if (name == "rnd") return toText(std::fmod(std::fabs(std::sin(last * 12.9898 + 4.1) * 43758.5453), 1));
    if (name == "rounded") return toText(std::round(last));
    if (name == "sin") return toText(std::sin(last * M_PI / 180));
    if (name == "cos") return toText(std::cos(last * M_PI / 180));
    if (given.size() != 2) fail("wrong values for " + name);
    Color c = parseColor(given[0]);
    float part = float(last / 100);
    if (name == "clear") return toText(Color{c.r, c.g, c.b, uint8_t(c.a * (1 - part))});
    // Each channel moves towards 255 or 0 by the percentage: 128 at 50 percent becomes 191 with
    // light and 64 with dark. The -1 marks an unknown name.
    float aim = name == "light" ? 255 : name == "dark" ? 0 : -1;
    if (aim < 0) fail("unknown function " + name);
    auto mix = [&](uint8_t v) { return uint8_t(v + (aim - v) * part); };
    return toText(Color{mix(c.r), mix(c.g), mix(c.b), c.a});
  }

  // Both are references, so a Formula must not outlive the text and values it was made from;
  // fillIn() uses it within one expression.
  const std::string& text_;
  const Values& values_;
  size_t at_ = 0;
};

}  // namespace

std::string fillIn(const std::string& text, const Values& values) {
  std::string out;
  for (size_t at = 0;;) {
    size_t open = text.find('{', at);
    // If no brace is left, the length is larger than the rest of the text and substr() cuts it
    // there.
    out += text.substr(at, open - at);
    if (open == text.npos) return out;
    size_t close = text.find('}', open);
    if (close == text.npos) throw std::runtime_error("missing } in " + text);
    out += Formula(text.substr(open + 1, close - open - 1), values).value();
    // Goes on behind the brace in the source text, so braces within a value are not evaluated
    // again.
    at = close + 1;
  }
}

}  // namespace pack
