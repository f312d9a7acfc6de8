#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Object.h"

namespace eng {

class Array;

/// A text as an object.
class String : public Object {
 public:
  String(std::string text = {}) : text(std::move(text)) {}
  static String* create(std::string text);
  std::string text;
};

/// Objects by key. A whole number as key is the same as its text. Reading a missing key, or a value of
/// another kind, gives null, "" or 0.
class Dictionary : public Object {
 public:
  static Dictionary* create();
  bool init() { return true; }

  void set(const std::string& key, Object* value);
  void set(const std::string& key, const std::string& text);
  void set(int key, Object* value) { set(std::to_string(key), value); }
  void remove(const std::string& key);
  size_t count() const { return values_.size(); }
  bool has(const std::string& key) const { return values_.count(key) > 0; }

  Object* object(const std::string& key) const;
  Object* object(int key) const { return object(std::to_string(key)); }
  std::string text(const std::string& key) const;
  /// The text's leading digits.
  int number(const std::string& key) const;
  float decimal(const std::string& key) const;
  Dictionary* dictionary(const std::string& key) const;
  Array* array(const std::string& key) const;

  const std::map<std::string, Ref<Object>>& values() const { return values_; }

  /// A plist's root dictionary; null and one log line for a missing or broken file.
  static Dictionary* load(const std::string& name);
  bool save(const std::string& path) const;

 private:
  std::map<std::string, Ref<Object>> values_;
};

class Array : public Object {
 public:
  static Array* create();
  bool init() { return true; }

  void add(Object* value) { values.push_back(value); }
  size_t count() const { return values.size(); }
  /// The object, or null outside.
  Object* object(size_t index) const { return index < values.size() ? values[index].get() : nullptr; }
  std::string text(size_t index) const;

  std::vector<Ref<Object>> values;
};

}  // namespace eng
