#include "PublicFrame/PlistFramework/XMLFile.h"

#include <tinyxml2.h>

#include <charconv>

#include "GameFunction.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

using namespace eng;
using namespace tinyxml2;

namespace {

/// The part of a damaged document up to its last whole element, with the open elements closed.
std::string wholePart(const std::string& text) {
  std::vector<std::string> open, openAtEnd;
  size_t end = 0;
  for (size_t at = 0; (at = text.find('<', at)) != std::string::npos;) {
    const size_t close = text.find('>', at);
    if (close == std::string::npos) break;
    std::string tag = text.substr(at + 1, close - at - 1);
    at = close + 1;
    if (tag.empty() || tag.find('<') != std::string::npos) break;
    if (tag[0] == '?' || tag[0] == '!') continue;
    if (tag[0] == '/') {
      if (open.empty() || tag.substr(1) != open.back()) break;
      open.pop_back();
    } else if (tag.back() != '/') {
      open.push_back(tag.substr(0, tag.find_first_of(" \t\r\n")));
      continue;
    }
    end = at;
    openAtEnd = open;
  }
  std::string whole = text.substr(0, end);
  for (; !openAtEnd.empty(); openAtEnd.pop_back()) whole += "</" + openAtEnd.back() + ">";
  return whole;
}

}  // namespace

XMLFile::XMLFile() = default;
XMLFile::~XMLFile() = default;

bool XMLFile::isXMLFileExist(const std::string& name) {
  path_ = files::writablePath() + name.substr(name.rfind('/') + 1);
  return files::exists(path_);
}

bool XMLFile::openXMLFile(const std::string& name) {
  std::string content;
  if (isXMLFileExist(name)) {
    if (!files::read(path_, content)) return false;
    if (load(content)) return true;
  }
  return (copyXMLFile(name) && files::read(path_, content) && load(content)) || makeEmpty("Root");
}

bool XMLFile::closeXmlFile() {
  return document_ && save();
}

bool XMLFile::createXMLFile(const std::string& name, const std::string& rootName) {
  return isXMLFileExist(name) || makeEmpty(rootName);
}

void XMLFile::clearXMLFile(const std::string& name, const std::string& rootName) {
  isXMLFileExist(name);
  makeEmpty(rootName);
}

bool XMLFile::copyXMLFile(const std::string& name) {
  std::string content;
  if (!files::read(name, content) || content.empty()) return false;
  isXMLFileExist(name);
  return files::write(path_, content);
}

void XMLFile::copyResourcesFile(const std::string& name, bool overwrite) {
  isXMLFileExist(name);
  files::copyFileToWriteablePath(name.substr(name.rfind('/') + 1), overwrite);
}

bool XMLFile::load(const std::string& content) {
  auto document = std::make_unique<XMLDocument>(true, COLLAPSE_WHITESPACE);
  if (document->Parse(content.c_str(), content.size()) != XML_SUCCESS && !content.empty()) {
    log("%s is damaged; a copy is kept as %s.bad", path_.c_str(), path_.c_str());
    files::write(path_ + ".bad", content);
    const std::string whole = wholePart(content);
    document->Parse(whole.c_str(), whole.size());
  }
  if (!document->RootElement()) return false;
  document_ = std::move(document);
  documentPath_ = path_;
  return true;
}

bool XMLFile::makeEmpty(const std::string& rootName) {
  document_ = std::make_unique<XMLDocument>(true, COLLAPSE_WHITESPACE);
  document_->InsertEndChild(document_->NewElement(rootName.c_str()));
  documentPath_ = path_;
  return save();
}

bool XMLFile::save() {
  XMLPrinter printer;
  document_->Print(&printer);
  return files::write(documentPath_, printer.CStr());
}

int XMLFile::getIntegerForKey(const std::string& key, int missing) const {
  const char* value = getValueForKey(SplitString(key, '/'));
  return value ? toInt(value) : missing;
}

std::string XMLFile::getStringForKey(const std::string& key, const std::string& missing) const {
  const char* value = getValueForKey(SplitString(key, '/'));
  return value ? value : missing;
}

double XMLFile::getDoubleForKey(const std::string& key, double missing) const {
  const char* value = getValueForKey(SplitString(key, '/'));
  return value ? toDouble(value) : missing;
}

float XMLFile::getFloatForKey(const std::string& key, float missing) const {
  return float(getDoubleForKey(key, missing));
}

bool XMLFile::getBoolForKey(const std::string& key, bool missing) const {
  return getStringForKey(key, missing ? "true" : "false") == "true";
}

void XMLFile::setIntegerForKey(const std::string& key, int value) {
  setStringForKey(key, std::to_string(value));
}

void XMLFile::setStringForKey(const std::string& key, const std::string& text) {
  setValueForKey(SplitString(key, '/'), text.c_str());
}

void XMLFile::setDoubleForKey(const std::string& key, double value) {
  char text[400];  // not printf: the host's locale may write a comma
  const auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::fixed, 6).ptr;
  setStringForKey(key, std::string(text, end));
}

XMLElement* XMLFile::getXMLNodeForKey(const Pieces& pieces) const {
  XMLElement* node = document_ ? document_->RootElement() : nullptr;
  for (const std::string& piece : pieces) node = node ? node->FirstChildElement(piece.c_str()) : nullptr;
  return node;
}

const char* XMLFile::getValueForKey(const Pieces& pieces) const {
  const XMLElement* node = pieces.empty() ? nullptr : getXMLNodeForKey(pieces);
  return node ? node->GetText() : nullptr;
}

void XMLFile::setValueForKey(const Pieces& pieces, const char* text) {
  XMLElement* node = getXMLNodeForKey({});
  if (!node || pieces.empty() || !text) return;
  for (const std::string& piece : pieces) {
    XMLElement* child = node->FirstChildElement(piece.c_str());
    node = child ? child : node->InsertNewChildElement(piece.c_str());
  }
  if (node->NoChildren() || node->FirstChild()->ToText()) node->SetText(text);
}
