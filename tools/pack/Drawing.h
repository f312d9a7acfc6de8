#pragma once

#include <map>
#include <memory>
#include <string>

#include "tools/pack/Font.h"
#include "tools/pack/Formula.h"

namespace tinyxml2 {
class XMLDocument;
class XMLElement;
}  // namespace tinyxml2

namespace pack {

/// The drawings in a folder and those below it, told apart by their names: SVG with additions, which
/// resources/README.md describes.
class Drawings {
 public:
  Drawings(const std::string& folder, Font& font);
  ~Drawings();

  /// A drawing with its formulas, parts, texts and colours worked out: plain SVG but for the looks of groups.
  /// Sizes in points.
  std::string expand(const std::string& name, float width, float height, Values values);

 private:
  struct Canvas;
  const tinyxml2::XMLElement* find(const std::string& name);
  void copy(const tinyxml2::XMLElement& from, Canvas& to, const Values& values);
  void copyChildren(const tinyxml2::XMLElement& from, Canvas& to, const Values& values);
  void place(const std::string& name, const std::string& width, const std::string& height, Values values,
             Canvas& to);

  std::map<std::string, std::string> paths_;  // by name
  Font& font_;
  std::map<std::string, std::unique_ptr<tinyxml2::XMLDocument>> files_;
};

Image render(const std::string& expanded, int pixelWidth, int pixelHeight);

}  // namespace pack
