#include "engine/map/TileMap.h"

#include <tinyxml2.h>

#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

namespace eng {

namespace {

using tinyxml2::XMLElement;

constexpr int kMostTiles = 2000;  // in one direction

std::string attribute(const XMLElement& element, const char* name) {
  const char* text = element.Attribute(name);
  return text ? text : "";
}

bool readSize(const XMLElement& element, const char* name, int& width, int& height) {
  return std::sscanf(attribute(element, name).c_str(), "%d %d", &width, &height) == 2 && width > 0 &&
         height > 0;
}

TileProperties readProperties(const XMLElement& parent) {
  TileProperties properties;
  for (auto* e = parent.FirstChildElement("property"); e; e = e->NextSiblingElement("property")) {
    properties[attribute(*e, "name")] = attribute(*e, "value");
  }
  return properties;
}

/// "id" or "id*count", separated by blanks.
bool readCells(const char* text, size_t most, std::vector<int>& ids) {
  while (*(text += std::strspn(text, " \t\r\n"))) {
    char* end;
    const long id = std::strtol(text, &end, 10);
    long count = 1;
    if (end != text && *end == '*') count = std::strtol(text = end + 1, &end, 10);
    const bool isNumber = end != text && (*end == 0 || std::isspace(uint8_t(*end)));
    if (!isNumber || id != int(id) || count < 0 || size_t(count) > most - ids.size()) return false;
    ids.insert(ids.end(), size_t(count), int(id));
    text = end;
  }
  return true;
}

}  // namespace

TileMap* TileMap::create(const std::string& file) {
  return eng::create<TileMap>(file);
}

bool TileMap::init(const std::string& file) {
  std::string text;
  if (!files::read(file, text)) {
    log("tile map \"%s\" is missing", file.c_str());
    return false;
  }
  const auto broken = [&](const std::string& what) {
    log("tile map \"%s\" is broken: %s", file.c_str(), what.c_str());
    return false;
  };
  tinyxml2::XMLDocument document;
  if (document.Parse(text.data(), text.size()) != tinyxml2::XML_SUCCESS) return broken(document.ErrorStr());
  const XMLElement* root = document.FirstChildElement("map");
  const auto grid = std::make_shared<TileGrid>();
  int width = 0, height = 0;
  if (!root || !readSize(*root, "size", grid->width, grid->height) ||
      !readSize(*root, "tile", width, height) || std::max(grid->width, grid->height) > kMostTiles) {
    return broken("it has no sizes that make sense");
  }
  grid->tile = {float(width), float(height)};
  grid->oblique = attribute(*root, "kind") == "oblique";
  for (auto* e = root->FirstChildElement("tiles"); e; e = e->NextSiblingElement("tiles")) {
    const int first = e->IntAttribute("first", 1);
    if (first < 1 || !readSize(*e, "tile", width, height)) return broken("tiles without a number or size");
    const std::string image = file.substr(0, file.rfind('/') + 1) + attribute(*e, "image");
    // Without its picture a map still tells the places of its cells.
    grid->sets.push_back({first, {float(width), float(height)}, TextureCache::shared()->add(image)});
  }
  grid_ = grid;
  properties_ = readProperties(*root);
  setContentSize(Size{grid->width * grid->tile.width, grid->height * grid->tile.height} *
                 (1 / Director::shared()->getContentScaleFactor()));

  int z = 0;
  for (auto* e = root->FirstChildElement("layer"); e; e = e->NextSiblingElement("layer")) {
    const XMLElement* cells = e->FirstChildElement("cells");
    const std::string name = attribute(*e, "name");
    std::vector<int> ids;
    if (cells && cells->GetText() && !readCells(cells->GetText(), size_t(grid->width) * grid->height, ids)) {
      return broken("the cells of layer \"" + name + "\"");
    }
    TileLayer* layer = eng::create<TileLayer>(grid_, readProperties(*e), std::move(ids));
    layer->setName(name);
    layer->setContentSize(getContentSize());
    layer->setVisible(e->BoolAttribute("visible", true));
    addChild(layer, ++z);
  }
  return true;
}

TileLayer* TileMap::getLayer(const std::string& name) const {
  for (Node* child : getChildren()) {
    auto* layer = dynamic_cast<TileLayer*>(child);
    if (layer && layer->getName() == name) return layer;
  }
  return nullptr;
}

std::string TileMap::getProperty(const std::string& name) const {
  const auto found = properties_.find(name);
  return found == properties_.end() ? "" : found->second;
}

}  // namespace eng
