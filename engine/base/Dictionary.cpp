#include "engine/base/Dictionary.h"

#include <tinyxml2.h>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace eng {

namespace {

/// Null for an element that no plist has, or whose content makes no sense.
Ref<Object> readValue(const tinyxml2::XMLElement& element) {
  const std::string kind = element.Name();
  if (kind == "dict") {
    const Ref<Dictionary> result = new Dictionary();
    for (auto* key = element.FirstChildElement(); key;) {
      const auto* value = key->NextSiblingElement();
      const Ref<Object> object = value && std::string("key") == key->Name() ? readValue(*value) : nullptr;
      if (!object) return nullptr;
      result->set(key->GetText() ? key->GetText() : "", object);
      key = value->NextSiblingElement();
    }
    return result;
  }
  if (kind == "array") {
    const Ref<Array> result = new Array();
    for (auto* value = element.FirstChildElement(); value; value = value->NextSiblingElement()) {
      const Ref<Object> object = readValue(*value);
      if (!object) return nullptr;
      result->add(object);
    }
    return result;
  }
  if (kind == "true" || kind == "false") return new String(kind == "true" ? "1" : "0");
  for (const char* text : {"string", "integer", "real", "date", "data"})
    if (kind == text) return new String(element.GetText() ? element.GetText() : "");
  return nullptr;
}

/// Blanks are written as numbers, or the reader would drop a text of nothing else.
std::string escaped(const std::string& text) {
  std::string result;
  const bool blank = text.find_first_not_of(" \t\r\n") == std::string::npos;
  for (const char c : text) {
    if (c == '&' || c == '<' || c == '>' || c == '\r' || blank)
      result += "&#" + std::to_string(int(c)) + ";";
    else
      result += c;
  }
  return result;
}

bool writeValue(std::string& out, const Object* value, const std::string& indent) {
  if (const auto* text = dynamic_cast<const String*>(value)) {
    out += indent + "<string>" + escaped(text->text) + "</string>\n";
  } else if (const auto* dictionary = dynamic_cast<const Dictionary*>(value)) {
    out += indent + "<dict>\n";
    for (const auto& [key, object] : dictionary->values()) {
      out += indent + "  <key>" + escaped(key) + "</key>\n";
      if (!writeValue(out, object, indent + "  ")) return false;
    }
    out += indent + "</dict>\n";
  } else if (const auto* array = dynamic_cast<const Array*>(value)) {
    out += indent + "<array>\n";
    for (const Object* object : array->values)
      if (!writeValue(out, object, indent + "  ")) return false;
    out += indent + "</array>\n";
  } else {
    return false;
  }
  return true;
}

std::string textOf(const Object* object) {
  const auto* text = dynamic_cast<const String*>(object);
  return text ? text->text : "";
}

}  // namespace

String* String::create(std::string text) {
  auto* it = new String(std::move(text));
  releaseLater(it);
  return it;
}

Dictionary* Dictionary::create() {
  return eng::create<Dictionary>();
}

void Dictionary::set(const std::string& key, Object* value) {
  if (value)
    values_[key] = value;
  else
    remove(key);
}

void Dictionary::set(const std::string& key, const std::string& text) {
  values_[key] = new String(text);
}

void Dictionary::remove(const std::string& key) {
  values_.erase(key);
}

Object* Dictionary::object(const std::string& key) const {
  const auto it = values_.find(key);
  return it == values_.end() ? nullptr : it->second.get();
}

std::string Dictionary::text(const std::string& key) const {
  return textOf(object(key));
}

int Dictionary::number(const std::string& key) const {
  return toInt(text(key));
}

float Dictionary::decimal(const std::string& key) const {
  return float(toDouble(text(key)));
}

Dictionary* Dictionary::dictionary(const std::string& key) const {
  return dynamic_cast<Dictionary*>(object(key));
}

Array* Dictionary::array(const std::string& key) const {
  return dynamic_cast<Array*>(object(key));
}

Dictionary* Dictionary::load(const std::string& name) {
  std::string content;
  if (!files::read(name, content)) {
    log("No plist %s", name.c_str());
    return nullptr;
  }
  tinyxml2::XMLDocument document;
  if (document.Parse(content.data(), content.size()) != tinyxml2::XML_SUCCESS) {
    log("Broken plist %s: line %d", name.c_str(), document.ErrorLineNum());
    return nullptr;
  }
  const auto* plist = document.FirstChildElement("plist");
  const auto* root = plist ? plist->FirstChildElement("dict") : nullptr;
  const Ref<Object> values = root ? readValue(*root) : nullptr;
  if (!values) {
    log("Broken plist %s: keys and values don't fit", name.c_str());
    return nullptr;
  }
  releaseLater(values);
  return static_cast<Dictionary*>(values.get());
}

bool Dictionary::save(const std::string& path) const {
  std::string out = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n";
  if (!ENG_CHECK(writeValue(out, this, ""), "only texts, arrays and dictionaries can be saved")) return false;
  return files::write(path, out + "</plist>\n");
}

Array* Array::create() {
  return eng::create<Array>();
}

std::string Array::text(size_t index) const {
  return textOf(object(index));
}

}  // namespace eng
