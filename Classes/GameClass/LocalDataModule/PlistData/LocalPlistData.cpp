/*
 * Answers text look-ups in three steps: the dictionary by its name, the entry by the id written as
 * a decimal string, then the field. The getters for names and descriptions differ only in the
 * field that they pass to `text`.
 */
#include "GameClass/LocalDataModule/PlistData/LocalPlistData.h"

#include "engine/base/Log.h"

using namespace eng;

std::string LocalPlistData::GetPropertyName(int id, const std::string& dictionary) const {
  return text(id, dictionary, "Name");
}

std::string LocalPlistData::GetPropertyDescribe(int id, const std::string& dictionary) const {
  return text(id, dictionary, "Describe");
}

std::string LocalPlistData::GetPropertyOther(int id, const std::string& dictionary) const {
  return text(id, dictionary, "Other");
}

std::string LocalPlistData::GetPropertyOutPutName(int id, const std::string& dictionary) const {
  return text(id, dictionary, "OutPutName");
}

std::string LocalPlistData::text(int id, const std::string& dictionary, const char* key) const {
  const Dictionary* entry = GetPlistDescribe(id, dictionary);
  return entry ? entry->text(key) : "";
}

Dictionary* LocalPlistData::GetPlistDescribe(int id, const std::string& dictionary) const {
  // The cast turns an entry of another kind into null, so `text` treats it like a missing one.
  return dynamic_cast<Dictionary*>(GetPlistDictionary(std::to_string(id), dictionary));
}

Object* LocalPlistData::GetPlistDictionary(const std::string& key, const std::string& dictionary) const {
  const auto found = dictionaries_.find(dictionary);
  // An unknown name ends here, before `found` is dereferenced.
  if (!ENG_CHECK(found != dictionaries_.end(), "")) return nullptr;
  return found->second->object(key);
}

Object* LocalPlistData::getVipDic(const std::string& key, const std::string& dictionary) const {
  // Unlike in GetPlistDictionary, a missing entry fails a check too; the caller still gets null.
  Object* object = GetPlistDictionary(key, dictionary);
  ENG_CHECK(object, "");
  return object;
}
