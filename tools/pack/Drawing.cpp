/*
 * Turns a named drawing into a picture in two stages. First Drawings::expand copies the drawing's
 * XML into a new SVG document, working out formulas, conditions, repeats, parts, gradients and
 * texts on the way; place() handles a whole drawing and copy() one element, and they call each
 * other for nested parts. Then render() rasterizes that text in layers, since the looks work on
 * pixels and not on shapes. The stages share the convention that looks stand on groups, which
 * copy() sets up and Renderer relies on.
 */
#include "tools/pack/Drawing.h"

#include <SDL_image.h>
#include <tinyxml2.h>

#include <cstring>
#include <functional>
#include <sstream>
#include <stdexcept>

#include "tools/pack/Workshop.h"

namespace pack {
namespace {

using namespace tinyxml2;

// Attributes that Renderer carries out on pixels; copy() sees to it that they end up on a group.
constexpr const char* kLooks[] = {"clip", "gray", "bevel", "outline", "shadow"};

// A missing attribute and an empty one look the same here; where the difference counts, callers
// ask Attribute() directly.
std::string attribute(const XMLElement& element, const char* name) {
  const char* value = element.Attribute(name);
  return value ? value : "";
}

// Names and url(#...) references pass unchanged. A # colour is split into six digits and an
// opacity attribute: alpha 128 on a fill gives fill-opacity 128/255, about 0.5. For stop-color the
// attribute is stop-opacity, hence the special case.
void setColor(XMLElement& element, const std::string& name, const std::string& value) {
  if (value[0] != '#') {
    element.SetAttribute(name.c_str(), value.c_str());
    return;
  }
  Color c = parseColor(value);
  char text[8];
  snprintf(text, sizeof text, "#%02x%02x%02x", c.r, c.g, c.b);
  element.SetAttribute(name.c_str(), text);
  if (c.a < 255)
    element.SetAttribute((name == "stop-color" ? "stop-opacity" : name + "-opacity").c_str(), c.a / 255.f);
}

bool hasLooks(const XMLElement& element) {
  for (const char* look : kLooks)
    if (element.Attribute(look)) return true;
  return false;
}

bool anyLooks(const XMLElement& element) {
  if (hasLooks(element)) return true;
  for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
    if (anyLooks(*child)) return true;
  return false;
}

}  // namespace

// The point in the output where copying stands. Whoever moves `parent` down puts it back
// afterwards. `count` runs through the whole document, parts included, so gradient ids stay
// unique.
struct Drawings::Canvas {
  XMLElement* parent;
  XMLElement* gradients;
  int count = 0;
  Values forward = {};  // given to the present drawing, which doesn't know them: meant for its parts

  XMLElement* add(const char* name) {
    XMLElement* child = parent->GetDocument()->NewElement(name);
    parent->InsertEndChild(child);
    return child;
  }

  /// "down #fff #ccc@30 #888": a gradient over the shape's own box.
  std::string gradient(const std::string& text) {
    std::istringstream words(text);
    std::string kind, stop;
    words >> kind;
    bool line = kind == "down" || kind == "right";
    XMLElement* made = parent->GetDocument()->NewElement(line ? "linearGradient" : "radialGradient");
    gradients->InsertEndChild(made);
    std::string id = "g" + std::to_string(count++);
    made->SetAttribute("id", id.c_str());
    auto set = [&](std::initializer_list<const char*> pairs) {
      for (auto at = pairs.begin(); at != pairs.end(); at += 2) made->SetAttribute(at[0], at[1]);
    };
    if (line)
      set({"x1", "0%", "y1", "0%", "x2", line && kind == "right" ? "100%" : "0%", "y2",
           kind == "down" ? "100%" : "0%"});
    else if (kind == "round")
      set({"cx", "50%", "cy", "50%", "r", "50%"});
    else
      set({"cx", "38%", "cy", "28%", "r", "75%"});
    std::vector<std::string> stops;
    while (words >> stop) stops.push_back(stop);
    // A single stop would also make the offset below divide by zero.
    if (stops.size() < 2) throw std::runtime_error("a gradient needs two colours: '" + text + "'");
    for (size_t i = 0; i < stops.size(); ++i) {
      size_t sign = stops[i].find('@');
      XMLElement* element = parent->GetDocument()->NewElement("stop");
      made->InsertEndChild(element);
      // Stops without @ are spread evenly by their index, in whole percent: four of them get 0,
      // 33, 66 and 100. In "down #fff #ccc@30 #888" the offsets are 0, 30 and 100.
      std::string offset =
          sign == stops[i].npos ? std::to_string(100 * i / (stops.size() - 1)) : stops[i].substr(sign + 1);
      element->SetAttribute("offset", (offset + "%").c_str());
      setColor(*element, "stop-color", stops[i].substr(0, sign));
    }
    return "url(#" + id + ")";
  }
};

// The key is the file name without folder and extension, so files of the same name in two
// subfolders clash.
Drawings::Drawings(const std::string& folder, Font& font) : font_(font) {
  for (const auto& path : filesBelow(folder))
    if (!paths_.emplace(path.stem().string(), path.string()).second)
      throw std::runtime_error("two drawings are named " + path.stem().string());
}
// Defined here because the header only declares XMLDocument, and destroying the unique_ptrs in
// files_ needs the full type.
Drawings::~Drawings() = default;

// Parses a file at its first use and keeps the document in files_, so the returned element stays
// valid as long as this object lives.
const XMLElement* Drawings::find(const std::string& name) {
  auto& file = files_[name];
  if (!file) {
    file = std::make_unique<XMLDocument>();
    if (!paths_.contains(name)) throw std::runtime_error("no drawing is named '" + name + "'");
    const std::string& path = paths_[name];
    if (file->LoadFile(path.c_str()) || !file->RootElement())
      throw std::runtime_error(path + ": " + file->ErrorStr());
  }
  return file->RootElement();
}

std::string Drawings::expand(const std::string& name, float width, float height, Values values) {
  XMLDocument out;
  XMLElement* svg = out.NewElement("svg");
  out.InsertEndChild(svg);
  Canvas canvas{svg, out.NewElement("defs")};
  svg->InsertEndChild(canvas.gradients);
  // Adding 0 sends the number through the formula's own formatting, so that 12.5 becomes "12.5"
  // and not "12.500000".
  auto text = [](float value) { return fillIn("{" + std::to_string(value) + "+0}", {}); };
  svg->SetAttribute("viewBox", ("0 0 " + text(width) + " " + text(height)).c_str());
  place(name, text(width), text(height), std::move(values), canvas);
  XMLPrinter printer(nullptr, true);
  out.Print(&printer);
  return printer.CStr();
}

// The attributes on a drawing's root are its parameters with their defaults. Given values it has
// no attribute for are also put into `to.forward`, from where the parts used inside it pick them
// up.
void Drawings::place(const std::string& name, const std::string& width, const std::string& height,
                     Values values, Canvas& to) {
  const XMLElement* drawing = find(name);
  Values forward;
  for (const auto& [key, value] : values)
    if (!drawing->Attribute(key.c_str())) forward.insert({key, value});
  // After the swap the local map holds what the enclosing drawing was forwarding; the second swap
  // at the end restores it for the elements that follow there.
  std::swap(forward, to.forward);
  // Without a width, the drawing's own w and h attributes serve as defaults.
  if (!width.empty()) values["w"] = width, values["h"] = height;
  // A given value wins, as try_emplace keeps what is there. Defaults are worked out in the order
  // they are written, so one may use those before it. The formula is evaluated even if a value was
  // given, so its names must be known in either case.
  for (const XMLAttribute* a = drawing->FirstAttribute(); a; a = a->Next())
    if (strcmp(a->Name(), "viewBox") != 0) values.try_emplace(a->Name(), fillIn(a->Value(), values));
  XMLElement* outer = to.parent;
  if (std::string box = attribute(*drawing, "viewBox"); !box.empty()) {
    std::istringstream numbers(box);
    float x, y, w, h;
    numbers >> x >> y >> w >> h;
    float fullWidth = std::stof(values["w"]), fullHeight = std::stof(values["h"]);
    // The smaller scale keeps the proportions and the rest is split evenly. A viewBox of "0 0 10
    // 20" in a space of 100 x 100 gets the scale 5 and moves right by (100 - 50) / 2 = 25.
    float scale = std::min(fullWidth / w, fullHeight / h);
    std::ostringstream transform;
    transform << "translate(" << (fullWidth - w * scale) / 2 - x * scale << ' '
              << (fullHeight - h * scale) / 2 - y * scale << ") scale(" << scale << ")";
    to.parent = to.add("g");
    to.parent->SetAttribute("transform", transform.str().c_str());
  }
  copyChildren(*drawing, to, values);
  to.parent = outer;
  std::swap(forward, to.forward);
}

void Drawings::copyChildren(const XMLElement& from, Canvas& to, const Values& values) {
  for (auto* child = from.FirstChildElement(); child; child = child->NextSiblingElement())
    copy(*child, to, values);
}

void Drawings::copy(const XMLElement& from, Canvas& to, const Values& values) {
  auto get = [&](const char* name) { return fillIn(attribute(from, name), values); };
  // Tested before anything else, so that the formulas of a left out element, and of all below it,
  // are never evaluated.
  if (from.Attribute("if")) {
    std::string condition = get("if");
    if (condition.empty() || condition == "0") return;
  }
  std::string kind = from.Name();
  if (kind == "repeat") {
    // The counter goes into a copy, so it hides an outer value of the same name only within the
    // repeat. A count of 3 gives 0, 1 and 2; zero or less copies nothing.
    Values inner = values;
    for (int i = 0, count = std::stoi(get("count")); i < count; ++i) {
      inner[attribute(from, "as").empty() ? "i" : attribute(from, "as")] = std::to_string(i);
      copyChildren(from, to, inner);
    }
    return;
  }

  XMLElement* outer = to.parent;
  bool group = kind == "use" || kind == "g";
  // Renderer draws an element with looks by drawing its children, so a lone shape with looks would
  // come out empty. It is therefore wrapped in a group that takes the looks, while `use` and `g`
  // become groups anyway and carry them themselves.
  XMLElement* looks = group || !hasLooks(from) ? nullptr : to.parent = to.add("g");
  XMLElement* made = to.add(kind == "use" ? "g" : kind == "text" ? "path" : kind.c_str());
  Values given;  // of a part
  for (const XMLAttribute* a = from.FirstAttribute(); a; a = a->Next()) {
    std::string name = a->Name(), value = fillIn(a->Value(), values);
    bool look = std::any_of(std::begin(kLooks), std::end(kLooks), [&](const char* l) { return name == l; });
    // A look that works out as empty or 0 must vanish, since Renderer asks for some of them only
    // whether the attribute exists. This lets a formula switch a look off.
    if (name == "if" || (look && (value.empty() || value == "0"))) continue;
    if (look)
      (looks ? looks : made)->SetAttribute(a->Name(), value.c_str());
    else if (kind == "use" && name != "transform" && name != "opacity")
      given[name] = value;
    else if (value.starts_with("down ") || value.starts_with("right ") || value.starts_with("round ") ||
             value.starts_with("ball "))
      made->SetAttribute(a->Name(), to.gradient(value).c_str());
    else if (name == "fill" || name == "stroke")
      setColor(*made, name, value);
    else
      made->SetAttribute(a->Name(), value.c_str());
  }
  if (kind == "text") {
    float width, size = std::stof(get("size"));
    std::string data = font_.path(fillIn(from.GetText() ? from.GetText() : "", values), size, width);
    float x = from.Attribute("x") ? std::stof(get("x")) : 0,
          y = from.Attribute("y") ? std::stof(get("y")) : 0;
    std::string align = get("align");
    // Anything but left and right centres the text: 30 wide at x 50, it starts at 50 for left, 20
    // for right and 35 otherwise.
    x -= align == "left" ? 0 : align == "right" ? width : width / 2;
    std::string move = "translate(" + std::to_string(x) + " " + std::to_string(y) + ")";
    made->SetAttribute("transform", (get("transform") + " " + move).c_str());
    made->SetAttribute("d", data.c_str());
  }
  to.parent = made;
  if (kind == "use") {
    std::string x = given["x"], y = given["y"], part = given["part"], w = given["w"], h = given["h"];
    // These steer the placing and are no values for the part. The lookups above also created empty
    // entries for missing ones, which would otherwise suppress the part's defaults.
    for (const char* name : {"x", "y", "part", "w", "h"}) given.erase(name);
    if (!x.empty() || !y.empty())
      made->SetAttribute("transform", (get("transform") + " translate(" + (x.empty() ? "0" : x) + " " +
                                       (y.empty() ? "0" : y) + ")")
                                          .c_str());
    // insert() doesn't overwrite, so what is written on the `use` itself wins over forwarded
    // values.
    given.insert(to.forward.begin(), to.forward.end());
    place(part, w, h.empty() ? w : h, std::move(given), to);
  } else {
    copyChildren(from, to, values);
  }
  to.parent = outer;
}

namespace {

// Draws an expanded document as a stack of pictures. Each layer has the full pixel size, so layers
// can be laid over one another without offsets.
class Renderer {
 public:
  Renderer(const std::string& text, int width, int height) : width_(width), height_(height) {
    if (source_.Parse(text.c_str())) throw std::runtime_error(source_.ErrorStr());
  }

  Image draw() { return draw(*source_.RootElement()); }

 private:
  /// Plain shapes go to the SVG renderer together; a group with looks becomes a picture of its own.
  Image draw(const XMLElement& group) {
    Image out(width_, height_);
    Image mask;
    auto clip = group.Attribute("clip");
    XMLDocument batch;
    XMLElement* parent = nullptr;
    // Keeps the drawing order: the plain shapes gathered so far must be laid down before a child
    // with looks, or they would end up above it. A null `parent` means that no batch is open.
    auto flush = [&] {
      if (parent) out.over(rasterize(batch));
      parent = nullptr;
    };
    for (auto* child = group.FirstChildElement(); child; child = child->NextSiblingElement()) {
      if (strcmp(child->Name(), "defs") == 0) continue;
      if (anyLooks(*child)) {
        flush();
        out.over(draw(*child));
      } else {
        if (!parent) batch.Clear(), parent = open(group, batch);
        parent->InsertEndChild(child->DeepClone(&batch));
      }
      // The first child other than defs is the mask. It is flushed at once, so that no later
      // sibling gets into the mask, and it stays visible in the picture too.
      if (clip && mask.width == 0) flush(), mask = out;
    }
    flush();
    // Cutting comes before the looks, so that an outline or shadow may reach beyond the mask.
    if (clip) out.keepInside(mask);
    applyLooks(group, out);
    return out;
  }

  /// The chain of groups down to `group`, for their transforms, colours and the gradients.
  XMLElement* open(const XMLElement& group, XMLDocument& batch) {
    // The root's parent is the document, which is no element; that ends the climb. The copies are
    // then nested from the root down, and the innermost is returned to take the shapes.
    auto* above = group.Parent() ? group.Parent()->ToElement() : nullptr;
    XMLNode* parent = above ? static_cast<XMLNode*>(open(*above, batch)) : &batch;
    XMLElement* copy = group.ShallowClone(&batch)->ToElement();
    parent->InsertEndChild(copy);
    if (!above) {
      copy->SetAttribute("width", width_);
      copy->SetAttribute("height", height_);
      // References such as url(#g0) resolve only within one document, so each batch gets its own
      // copy of the gradients.
      if (auto* defs = group.FirstChildElement("defs")) copy->InsertEndChild(defs->DeepClone(&batch));
    }
    return copy;
  }

  Image rasterize(XMLDocument& batch) {
    XMLPrinter printer(nullptr, true);
    batch.Print(&printer);
    // The stream reads the printer's buffer without copying it, so the printer has to outlive the
    // loading.
    SDL_RWops* data = SDL_RWFromConstMem(printer.CStr(), int(strlen(printer.CStr())));
    SDL_Surface* loaded = IMG_LoadSizedSVG_RW(data, width_, height_);
    SDL_RWclose(data);
    SDL_Surface* surface = loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    SDL_FreeSurface(loaded);
    if (!surface) throw std::runtime_error(std::string("can't draw: ") + SDL_GetError());
    Image out(width_, height_);
    // The loaded surface may differ in size from the one asked for, so only the shared part is
    // copied.
    for (int y = 0; y < std::min(height_, surface->h); ++y)
      for (int x = 0; x < std::min(width_, surface->w); ++x) {
        const uint8_t* p = static_cast<uint8_t*>(surface->pixels) + y * surface->pitch + x * 4;
        // Colours are stored multiplied by their alpha: 200 at alpha 128 becomes 100.
        out.at(x, y) = {uint8_t(p[0] * p[3] / 255), uint8_t(p[1] * p[3] / 255), uint8_t(p[2] * p[3] / 255),
                        p[3]};
      }
    SDL_FreeSurface(surface);
    return out;
  }

  // The order is fixed here, whatever order the attributes have: an outline isn't turned gray, and
  // the shadow is made from the picture with its outline. Lengths are doubled, so an outline of
  // 1.5 is 3 pixels wide.
  static void applyLooks(const XMLElement& group, Image& out) {
    constexpr float kScale = 2;  // lengths are written in points
    auto with = [&](const char* name, const std::function<void(std::istringstream&)>& apply) {
      if (!group.Attribute(name)) return;
      std::istringstream words(group.Attribute(name));
      apply(words);
    };
    float a = 0, b = 0, c = 0;
    std::string color = "#3a2010";
    with("gray", [&](auto&) { out.gray(); });
    with("bevel", [&](auto& words) { words >> a >> b, out.bevel(a * kScale, b); });
    with("outline", [&](auto& words) { words >> a >> color, out.outline(a * kScale, parseColor(color)); });
    // Reading past the end leaves a string as it was, so a look without a colour keeps its
    // default. This resets what the outline may have read.
    color = "#0006";
    with("shadow", [&](auto& words) {
      words >> a >> b >> c >> color;
      out.shadow(a * kScale, b * kScale, c * kScale, parseColor(color));
    });
  }

  XMLDocument source_;
  int width_, height_;
};

}  // namespace

Image render(const std::string& expanded, int pixelWidth, int pixelHeight) {
  return Renderer(expanded, pixelWidth, pixelHeight).draw();
}

}  // namespace pack
