#pragma once

#include <memory>
#include <string>
#include <vector>

namespace tinyxml2 {
class XMLDocument;
class XMLElement;
}  // namespace tinyxml2

/// Values by key in a small XML file of the writable folder. A key is a path of element names below the root:
/// "Server_3/ServerName".
///
/// Files are named by their template among the resources ("LocalPlists_General/GameSetting.xml"), of which
/// they are a copy at first. The setters change only what is held in memory; `closeXmlFile` writes it.
class XMLFile {
 public:
  XMLFile();
  ~XMLFile();

  /// Notes the file's path in any case.
  bool isXMLFileExist(const std::string& name);
  /// Reads the file, or makes it when there is none. Of a damaged one, what can be parsed is used, and a copy
  /// is kept as "<name>.bad". False for one that is there and can't be read: it stays.
  bool openXMLFile(const std::string& name);
  /// Saves; the values stay readable. False where it can't.
  bool closeXmlFile();
  /// Changes nothing when the file exists.
  bool createXMLFile(const std::string& name, const std::string& rootName);
  void clearXMLFile(const std::string& name, const std::string& rootName);
  /// Copies the template over the file.
  bool copyXMLFile(const std::string& name);
  void copyResourcesFile(const std::string& name, bool overwrite);

  void setCurrentPath(const std::string& path) { path_ = path; }
  const char* getCurrentFullPath() const { return path_.empty() ? nullptr : path_.c_str(); }
  tinyxml2::XMLDocument* getCurrentDocument() const { return document_.get(); }

  int getIntegerForKey(const std::string& key, int missing) const;
  std::string getStringForKey(const std::string& key, const std::string& missing) const;
  double getDoubleForKey(const std::string& key, double missing) const;
  float getFloatForKey(const std::string& key, float missing) const;
  /// Only the text "true" is true.
  bool getBoolForKey(const std::string& key, bool missing) const;

  void setIntegerForKey(const std::string& key, int value);
  void setStringForKey(const std::string& key, const std::string& text);
  void setDoubleForKey(const std::string& key, double value);
  void setFloatForKey(const std::string& key, float value) { setDoubleForKey(key, value); }
  void setBoolForKey(const std::string& key, bool value) { setStringForKey(key, value ? "true" : "false"); }

  using Pieces = std::vector<std::string>;
  tinyxml2::XMLElement* getXMLNodeForKey(const Pieces& pieces) const;
  /// Null when there is no such element or it holds no text.
  const char* getValueForKey(const Pieces& pieces) const;
  /// An element that holds others stays as it is.
  void setValueForKey(const Pieces& pieces, const char* text);

 private:
  /// Holds what the file at the current path contains; false when that has no root element.
  bool load(const std::string& content);
  bool makeEmpty(const std::string& rootName);
  bool save();

  std::string path_;
  std::unique_ptr<tinyxml2::XMLDocument> document_;
  std::string documentPath_;
};
