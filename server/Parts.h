#pragma once

#include <nlohmann/json.hpp>

#include "GameFunction.h"
#include "server/Feature.h"

// For the files of features that keep something: NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT names the
// members of a struct, `part` the place of the whole.

template <class Value>
struct nlohmann::adl_serializer<server::ById<Value>> {
  static void to_json(json& object, const server::ById<Value>& values) {
    object = json::object();
    for (const auto& [id, value] : values) object[std::to_string(id)] = value;
  }
  static void from_json(const json& object, server::ById<Value>& values) {
    values.clear();
    for (const auto& [id, value] : object.get<json::object_t>())
      values[StringToInteger(id)] = value.template get<Value>();
  }
};

namespace server {

template <class Owner, class Value>
Part<Owner> part(const char* name, Value Owner::*member) {
  return {name, [member](nlohmann::json& json, const Owner& owner) { json = owner.*member; },
          [member](const nlohmann::json& json, Owner& owner) { json.get_to(owner.*member); }};
}

}  // namespace server
