/*
 * Turns an XML scene file into a tree of nodes. SceneReader::read() counts how deep files nest and
 * hands each one to a Reading, which has the class library make the root, sets its properties and
 * walks the child elements depth first. Nodes with a name or a click handler are gathered on the
 * way and bound on the root only when the tree is complete; the root's listener hears of it last.
 * Each element is read through an Attributes object, which on its destruction logs what was not
 * asked for, so it has to outlive the last question put to it.
 */
#include "engine/scenefile/SceneReader.h"

#include <tinyxml2.h>

#include <algorithm>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/scene/Director.h"
#include "engine/ui/Menu.h"

namespace eng {

// Built at the first call, so loaders may also be registered while other static objects are being
// set up.
LoaderLibrary* LoaderLibrary::shared() {
  static const Ref<LoaderLibrary> it = new LoaderLibrary();
  return it;
}

void LoaderLibrary::registerLoader(const std::string& className, NodeLoader* loader) {
  loaders_[className] = loader;
}

void LoaderLibrary::unregisterLoader(const std::string& className) {
  loaders_.erase(className);
}

// The library keeps ownership. A caller that holds the loader past a later register or unregister
// of the same name needs its own Ref.
NodeLoader* LoaderLibrary::find(const std::string& className) const {
  const auto it = loaders_.find(className);
  return it == loaders_.end() ? nullptr : it->second.get();
}

namespace {

/// An element's attributes. What nobody asked for is a slip of the pen, and is logged.
class Attributes {
 public:
  Attributes(const tinyxml2::XMLElement& element, const std::string& file) : element_(element), file_(file) {}
  ~Attributes() {
    // Reads the element once more, so the XML document must still exist here;
    // SceneReader::Reading::read() declares it before its Attributes for that order of
    // destruction.
    for (auto* it = element_.FirstAttribute(); it && !ignored_; it = it->Next())
      if (!used_.count(it->Name())) complain(std::string("no attribute ") + it->Name() + " here");
  }

  // For an element that gave no node: its attributes went unread for that reason, and logging each
  // would bury the real message.
  void ignore() { ignored_ = true; }
  // Asking this does not count as use; only text() marks a name. An attribute that is tested but
  // not read is still logged.
  bool has(const char* name) const { return element_.Attribute(name); }
  std::string text(const char* name, const char* absent = "") {
    used_.insert(name);
    const char* value = element_.Attribute(name);
    return value ? value : absent;
  }
  float number(const char* name, float absent) { return has(name) ? float(toDouble(text(name))) : absent; }
  /// The numbers between blanks; `count` of them, or zeros.
  std::vector<float> numbers(const char* name, size_t count) {
    std::vector<float> result;
    for (const std::string& word : split(text(name), ' '))
      if (!word.empty()) result.push_back(float(toDouble(word)));
    // An absent attribute gives zeros silently; a wrong count is logged, then cut or filled up
    // with zeros, so callers can index up to `count` unchecked.
    if (has(name) && result.size() != count)
      complain(std::string(name) + " takes " + std::to_string(count) + " numbers");
    result.resize(count);
    return result;
  }
  Vec2 point(const char* name) {
    const auto n = numbers(name, 2);
    return {n[0], n[1]};
  }
  Size size(const char* name) {
    const auto n = numbers(name, 2);
    return {n[0], n[1]};
  }
  /// Two lengths that may count from the whole's: "100%-20 50%".
  Vec2 within(Size whole, const char* name) {
    // For a whole of 200 by 100, the word "100%-20" in first place gives 200 * 100 / 100 - 20 =
    // 180. The second word takes its percentage from the height. A word without a percent sign is
    // a plain length.
    float result[2] = {};
    size_t count = 0;
    for (const std::string& word : split(text(name), ' ')) {
      // Two blanks in a row yield an empty word, which must not take a place; the test of `count`
      // keeps the write below inside `result`.
      if (word.empty() || count == 2) continue;
      const size_t percent = word.find('%');
      const bool counts = percent != std::string::npos;
      const float length =
          counts ? (count ? whole.height : whole.width) * float(toDouble(word.substr(0, percent))) / 100 : 0;
      result[count++] = length + float(toDouble(counts ? word.substr(percent + 1) : word));
    }
    if (count != 2) complain(std::string(name) + " takes 2 numbers");
    return {result[0], result[1]};
  }

  void complain(const std::string& what) const {
    log("%s:%d: %s", file_.c_str(), element_.GetLineNum(), what.c_str());
  }

 private:
  // References, not copies: the element belongs to the document and the file name to the Reading,
  // and both must outlive this object.
  const tinyxml2::XMLElement& element_;
  const std::string& file_;
  std::set<std::string> used_;
  bool ignored_ = false;
};

// An empty or unknown name also gives the centre, which is why makeBitmapText() passes "left" as
// its own default.
Align alignOf(const std::string& name) {
  return name == "left" ? Align::Left : name == "right" ? Align::Right : Align::Center;
}

/// Null, and a log line, for a name that no atlas has.
Ref<SpriteFrame> frame(const std::string& name) {
  // An empty name stands for an absent attribute and is not looked up, so leaving a picture out
  // causes no log line.
  return name.empty() ? nullptr : SpriteFrameCache::shared()->find(name);
}

// A file wins over a frame. With both given, `frame` is never asked for and is logged as an
// unknown attribute.
Node* makeSprite(Attributes& from) {
  if (from.has("file")) return Sprite::createWithFile(from.text("file"));
  return Sprite::createWithFrame(frame(from.text("frame")));
}

Node* makeNine(Attributes& from) {
  // Read ahead of the branch because both kinds of picture need it; without the attribute the
  // rectangle is all zeros.
  const auto n = from.numbers("insets", 4);
  const Rect centre(n[0], n[1], n[2], n[3]);
  if (from.has("file")) return NineSlice::createWithFile(from.text("file"), centre);
  return NineSlice::createWithFrame(frame(from.text("frame")), centre);
}

Node* makeText(Attributes& from) {
  TextStyle style;
  style.font = from.text("font", style.font.c_str());
  style.size = from.number("font-size", style.size);
  style.align = alignOf(from.text("align"));
  style.box = from.size("box");
  return Label::create(from.text("text"), style);
}

Node* makeBitmapText(Attributes& from) {
  return BitmapLabel::create(from.text("text"), from.text("font"), from.number("width", 0),
                             alignOf(from.text("align", "left")));
}

Node* makeItem(Attributes& from) {
  // A state without an attribute is passed on as null rather than as a sprite with no frame.
  const auto picture = [&](const char* name) {
    return from.has(name) ? Sprite::createWithFrame(frame(from.text(name))) : nullptr;
  };
  return MenuItemImage::create(picture("normal"), picture("selected"), picture("disabled"));
}

Node* makeButton(Attributes& from) {
  ControlButton* button = ControlButton::create();
  const TextStyle usual;
  const std::string font = from.text("font", usual.font.c_str());
  // The ending of the name picks the kind of font. A bitmap font does not ask for `font-size`, so
  // giving one there is logged.
  if (font.ends_with(".fnt"))
    button->setTitleBitmapFontForState(font, ControlState::Normal);
  else
    button->setTitleFont(font, from.number("font-size", usual.size));
  if (from.has("title")) button->setTitleForState(from.text("title"), ControlState::Normal);
  const std::pair<const char*, ControlState> backgrounds[] = {{"frame", ControlState::Normal},
                                                              {"highlighted", ControlState::Highlighted},
                                                              {"disabled", ControlState::Disabled}};
  // A background that is absent or not found leaves the button's state as create() made it.
  for (const auto& [name, state] : backgrounds)
    if (const auto picture = frame(from.text(name))) button->setBackgroundFrameForState(picture, state);
  button->setSwallowTouches(from.text("swallow", "1") != "0");
  return button;
}

uint8_t toByte(float number) {
  // Clamped first, since converting a float outside the byte's range is undefined. Fractions are
  // cut: 300 gives 255, 127.9 gives 127.
  return uint8_t(std::clamp(number, 0.f, 255.f));
}

// Touches only what the element gives, so the values a class sets in its own create() survive. It
// has to run before the node's children are read, as their percentages count from the size set
// here, and before addChild(), which takes z and tag from the node.
void setCommon(Node* node, Attributes& from, Size parent) {
  if (from.has("size")) {
    const Vec2 size = from.within(parent, "size");
    node->setContentSize({size.x, size.y});
  }
  if (from.has("tag")) node->setTag(toInt(from.text("tag")));
  if (from.has("z")) node->setZOrder(toInt(from.text("z")));
  if (from.has("pos")) node->setPosition(from.within(parent, "pos"));
  if (from.has("anchor")) node->setAnchorPoint(from.point("anchor"));
  if (from.has("scale")) {
    // A blank inside the value means separate factors: "2 0.5" doubles the width and halves the
    // height, while "2" gives 2 for both.
    const bool both = from.text("scale").find(' ') != std::string::npos;
    const Vec2 scale = both ? from.point("scale") : Vec2{1, 1} * from.number("scale", 1);
    node->setScale(scale.x, scale.y);
  }
  if (from.has("rotation")) node->setRotation(from.number("rotation", 0));
  if (from.has("visible")) node->setVisible(from.text("visible") != "0");
  if (from.has("color")) {
    const auto n = from.numbers("color", 3);
    node->setColor({toByte(n[0]), toByte(n[1]), toByte(n[2])});
  }
  if (from.has("opacity")) node->setOpacity(toByte(from.number("opacity", 255)));
}

}  // namespace

/// One file on its way to a tree of nodes.
class SceneReader::Reading {
 public:
  Reading(SceneReader* reader, const std::string& file) : reader_(reader), file_(file) {}

  Node* read() {
    std::string content;
    if (!files::read(file_, content)) return fail("no such file");
    tinyxml2::XMLDocument document;
    if (document.Parse(content.data(), content.size()) != tinyxml2::XML_SUCCESS)
      return fail("broken at line " + std::to_string(document.ErrorLineNum()));
    const auto* element = document.FirstChildElement("scene");
    if (!element) return fail("it holds no scene");

    Attributes attributes(*element, file_);
    const std::string name = attributes.text("class");
    const Ref<Node> root = makeOfClass(name);
    if (!root) {
      // Keeps a failed read to the single line that fail() writes.
      attributes.ignore();
      return fail("nothing makes the class " + name);
    }
    root->setName(name);
    // The root has no parent yet, so its percentages count from the window.
    setCommon(root, attributes, Director::shared()->getWinSize());
    addChildren(root, *element);
    bind(root);
    if (auto* listener = dynamic_cast<NodeLoaderListener*>(root.get())) listener->onNodeLoaded(root, reader_);
    // The local Ref lets go on return; this keeps the root for the caller until the end of the
    // frame. Whoever needs it longer must hold a Ref.
    releaseLater(root);
    return root;
  }

 private:
  Node* fail(const std::string& why) {
    log("Can't read the scene %s: %s", file_.c_str(), why.c_str());
    return nullptr;
  }

  Node* makeOfClass(const std::string& name) {
    NodeLoader* loader = reader_->library_->find(name);
    return loader ? loader->createNode() : nullptr;
  }

  Node* make(const std::string& kind, Attributes& from) {
    if (kind == "node" || kind == "layer") {
      // Unlike the root, a child whose class cannot be made becomes a plain node or layer after
      // the log line, so what lies below it is still read.
      if (Node* node = from.has("class") ? makeOfClass(from.text("class")) : nullptr) return node;
      if (from.has("class")) from.complain("nothing makes the class " + from.text("class"));
      return kind == "node" ? Node::create() : Layer::create();
    }
    if (kind == "sprite") return makeSprite(from);
    if (kind == "nine") return makeNine(from);
    if (kind == "text") return makeText(from);
    if (kind == "bmtext") return makeBitmapText(from);
    if (kind == "menu") return Menu::create();
    if (kind == "item") return makeItem(from);
    if (kind == "button") return makeButton(from);
    // The inner file gets its own Reading, so its names are bound on its own root and its listener
    // has already run when this element's attributes are set on that root, over the inner file's
    // values.
    if (kind == "scene") return reader_->read(from.text("file"));
    from.complain("no node is called " + kind);
    return nullptr;
  }

  void addChildren(Node* parent, const tinyxml2::XMLElement& element) {
    for (auto* it = element.FirstChildElement(); it; it = it->NextSiblingElement()) {
      Attributes attributes(*it, file_);
      const Ref<Node> node = make(it->Name(), attributes);
      // Skips the whole element, its descendants included; its siblings are still read.
      if (!node) {
        attributes.ignore();
        continue;
      }
      setCommon(node, attributes, parent->getContentSize());
      if (attributes.has("name")) {
        node->setName(attributes.text("name"));
        // Kept in file order, a parent before its children. If a name occurs twice, both nodes are
        // assigned in turn.
        members_.push_back(node);
      }
      if (attributes.has("onclick")) handlers_.emplace_back(attributes.text("onclick"), node);
      parent->addChild(node);
      addChildren(node, *it);
    }
  }

  void bind(Node* root) {
    // Members come before handlers, so a root may use them while it resolves a handler. The result
    // is not looked at: a name the root does not know passes without a log line.
    if (auto* assigner = dynamic_cast<MemberAssigner*>(root))
      for (Node* node : members_) assigner->onAssignMemberVariable(root, node->getName(), node);
    auto* resolver = dynamic_cast<SelectorResolver*>(root);
    for (const auto& [name, node] : handlers_) {
      // Stays false when the root resolves no handlers, when it returns an empty one, or when the
      // node is neither a control button nor a menu item; all three end in the same log line.
      bool bound = false;
      if (auto* button = dynamic_cast<ControlButton*>(node.get()); button && resolver) {
        const ControlHandler handler = resolver->onResolveControlSelector(root, name);
        if ((bound = bool(handler))) button->onClick(handler);
      } else if (auto* item = dynamic_cast<MenuItem*>(node.get()); item && resolver) {
        const MenuHandler handler = resolver->onResolveMenuItemSelector(root, name);
        if ((bound = bool(handler))) item->onClick(handler);
      }
      if (!bound) log("%s: nothing handles %s", file_.c_str(), name.c_str());
    }
  }

  SceneReader* reader_;
  const std::string file_;
  std::vector<Ref<Node>> members_;
  std::vector<std::pair<std::string, Ref<Node>>> handlers_;
};

// One closure serves control buttons and menu items. The tag is compared at the press, not at
// binding, so a later setTag() counts. With tags 98 and 99 listed, a sender tagged 99 runs the
// second method; the first match wins, and an unlisted tag does nothing.
SceneEntry handler(std::string name, std::vector<TaggedMethod> methods) {
  const auto press = [methods = std::move(methods)](Object* root) {
    return call(root, [root, methods](Node* sender) {
      for (const TaggedMethod& method : methods)
        if (method.tag == sender->getTag()) return method.run(root, sender);
    });
  };
  return {std::move(name), {}, press, press};
}

bool SceneReader::init(LoaderLibrary* library) {
  library_ = library;
  // Without a library the reader could make no root, so null makes init() fail.
  return library;
}

Node* SceneReader::read(const std::string& file) {
  constexpr int kDeepest = 20;
  // Files at depths 0 to 19 are read and the next one down is refused. This returns before the
  // count goes up, so the count stays balanced.
  if (depth_ == kDeepest) {
    log("Can't read the scene %s: it holds itself", file.c_str());
    isEndless_ = true;
  }
  // Once the limit is hit, further nested reads fail at once until the outermost file is done.
  // Without this, a file that holds itself twice would be tried again at each level, about 2^20
  // reads in all.
  if (isEndless_) return nullptr;
  ++depth_;
  Node* root = Reading(this, file).read();
  // Back at the outermost file the mark is cleared, so the same reader can go on to other files.
  if (--depth_ == 0) isEndless_ = false;
  return root;
}

}  // namespace eng
