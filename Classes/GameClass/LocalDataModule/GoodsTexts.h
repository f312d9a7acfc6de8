#pragma once

#include <string>

#include "engine/base/Geometry.h"

// What the player reads of goods, resources, buildings and equipment, by their id.

std::string GetGoodsName(int id);
std::string GetGoodsDescribe(int id);
eng::Color GetEquipNameColor(int equipmentID);
