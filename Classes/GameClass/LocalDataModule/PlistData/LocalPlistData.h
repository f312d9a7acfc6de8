/*
 * Keeps the loaded dictionaries by name and finds entries in them. Ids are looked up as decimal
 * strings, so 5114 is asked for as "5114". The text getters share one path, through
 * GetPlistDescribe and GetPlistDictionary.
 */
#pragma once

#include <map>
#include <string>

#include "GameClass/DefineModule/BaseManager.h"
#include "engine/base/Dictionary.h"

/// Names and descriptions of ids, in dictionaries: "GameIDName", "Tools", "EquipDescribe", "Monster",
/// "TalentDesc".
class LocalPlistData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::PlistDictionary;
  LocalPlistData() : BaseManager(kModuleID) {}

  // A second dictionary under the same name replaces the first.
  void SetPlistDictionary(const std::string& name, eng::Dictionary* dictionary) {
    dictionaries_[name] = dictionary;
  }

  // Empty when absent.
  std::string GetPropertyName(int id, const std::string& dictionary) const;
  std::string GetPropertyDescribe(int id, const std::string& dictionary) const;
  std::string GetPropertyOther(int id, const std::string& dictionary) const;
  std::string GetPropertyOutPutName(int id, const std::string& dictionary) const;

  // Null when absent.
  eng::Dictionary* GetPlistDescribe(int id, const std::string& dictionary) const;
  // Takes the key as text, so it can also find entries whose keys aren't numbers.
  eng::Object* GetPlistDictionary(const std::string& key, const std::string& dictionary) const;
  eng::Object* getVipDic(const std::string& key, const std::string& dictionary) const;

 private:
  // `key` is the field within the entry, not the entry's own key.
  std::string text(int id, const std::string& dictionary, const char* key) const;

  std::map<std::string, eng::Ref<eng::Dictionary>> dictionaries_;
};
