#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/base/Log.h"
#include "engine/ui/ControlButton.h"
#include "engine/ui/MenuItem.h"

namespace eng {

class SceneReader;

/// The root of a scene file implements those of these that it needs; `SceneFileRoot` does it with a table.
class MemberAssigner {
 public:
  virtual ~MemberAssigner() = default;
  /// True once the name is known, also when the node was of the wrong kind.
  virtual bool onAssignMemberVariable(Object* target, const std::string& name, Node* node) = 0;
};
class SelectorResolver {
 public:
  virtual ~SelectorResolver() = default;
  virtual ControlHandler onResolveControlSelector(Object* target, const std::string& name) { return {}; }
  virtual MenuHandler onResolveMenuItemSelector(Object* target, const std::string& name) { return {}; }
};
class NodeLoaderListener {
 public:
  virtual ~NodeLoaderListener() = default;
  /// Everything is read and bound; may add children and read other files.
  virtual void onNodeLoaded(Node* node, SceneReader* reader) = 0;
};

/// Makes the node for a class that a scene file names.
class NodeLoader : public Object {
 public:
  virtual Node* createNode() = 0;
};

/// The loader of a class with a plain `create()`.
template <class T>
class LoaderOf : public NodeLoader {
 public:
  static LoaderOf* loader() {
    auto* it = new LoaderOf();
    releaseLater(it);
    return it;
  }
  Node* createNode() override { return T::create(); }
};

/// Loaders by class name.
class LoaderLibrary : public Object {
 public:
  static LoaderLibrary* shared();
  /// Replaces the loader of a taken name.
  void registerLoader(const std::string& className, NodeLoader* loader);
  void unregisterLoader(const std::string& className);
  NodeLoader* find(const std::string& className) const;

 private:
  std::map<std::string, Ref<NodeLoader>> loaders_;
};

/// Reads scene files; docs/formats.md has the format. The order: the root from its loader, the children with
/// their properties, members and handlers bound on the root, `onNodeLoaded`.
class SceneReader : public Object {
 public:
  ENG_CREATE(SceneReader)
  bool init(LoaderLibrary* library = LoaderLibrary::shared());

  /// The root, kept until the end of the frame; null, with one log line, for a missing or broken file.
  Node* read(const std::string& file);

 private:
  class Reading;
  Ref<LoaderLibrary> library_;
  int depth_ = 0;  // of files in files
  bool isEndless_ = false;
};

/// A name of a scene file and where it goes on the root. `member` and `handler` make them.
struct SceneEntry {
  std::string name;
  std::function<void(Object* root, Node*)> assign;
  std::function<ControlHandler(Object* root)> control;
  std::function<MenuHandler(Object* root)> menu;
};

/// Names of a scene file and where they go; a screen that derives from `SceneFileRoot` lists them once:
///
///     const SceneBinding<ShopLayer>& ShopLayer::sceneBinding() {
///       static const SceneBinding<ShopLayer> binding = {
///           member("m_pLabelGold", &ShopLayer::labelGold_),
///           handler("onClick", {{98, &ShopLayer::back}, {99, &ShopLayer::close}}),  // by the button's tag
///       };
///       return binding;
///     }
///
/// Members are `Ref`s; a node of another kind leaves its member null, with an assertion line. Handlers may be
/// virtual.
template <class T>
class SceneBinding {
 public:
  SceneBinding(std::initializer_list<SceneEntry> entries) {
    for (const SceneEntry& entry : entries) entries_[entry.name] = entry;
  }

  bool assign(T* root, Object* target, const std::string& name, Node* node) const {
    const auto it = entries_.find(name);
    if (target != root || it == entries_.end() || !it->second.assign) return false;
    it->second.assign(root, node);
    return true;
  }
  ControlHandler control(T* root, Object* target, const std::string& name) const {
    const auto it = entries_.find(name);
    return target == root && it != entries_.end() && it->second.control ? it->second.control(root)
                                                                        : ControlHandler();
  }
  MenuHandler menu(T* root, Object* target, const std::string& name) const {
    const auto it = entries_.find(name);
    return target == root && it != entries_.end() && it->second.menu ? it->second.menu(root) : MenuHandler();
  }

 private:
  std::map<std::string, SceneEntry> entries_;
};

/// Binds by `T::sceneBinding()`: `class ShopLayer : public eng::Layer, public eng::SceneFileRoot<ShopLayer>`.
template <class T>
class SceneFileRoot : public MemberAssigner, public SelectorResolver {
 public:
  bool onAssignMemberVariable(Object* target, const std::string& name, Node* node) override {
    return T::sceneBinding().assign(static_cast<T*>(this), target, name, node);
  }
  ControlHandler onResolveControlSelector(Object* target, const std::string& name) override {
    return T::sceneBinding().control(static_cast<T*>(this), target, name);
  }
  MenuHandler onResolveMenuItemSelector(Object* target, const std::string& name) override {
    return T::sceneBinding().menu(static_cast<T*>(this), target, name);
  }
};

template <class T, class N>
SceneEntry member(std::string name, Ref<N> T::*field) {
  return {name,
          [name, field](Object* root, Node* node) {
            Ref<N>& member = static_cast<T*>(root)->*field;
            member = dynamic_cast<N*>(node);
            ENG_CHECK(member, ("wrong kind of node for " + name).c_str());
          },
          {},
          {}};
}
/// For control buttons and menu items alike; the method may leave out trailing arguments.
template <class T, class R, class... Args>
SceneEntry handler(std::string name, R (T::*method)(Args...)) {
  SceneEntry entry{std::move(name), {}, {}, {}};
  entry.control = [method](Object* root) { return ControlHandler(call(static_cast<T*>(root), method)); };
  if constexpr (sizeof...(Args) < 2)
    entry.menu = [method](Object* root) { return MenuHandler(call(static_cast<T*>(root), method)); };
  return entry;
}

/// What the button with this tag does; the method may take the button.
struct TaggedMethod {
  template <class T, class R, class... Args>
  TaggedMethod(int tag, R (T::*method)(Args...))
      : tag(tag), run([method](Object* root, Node* sender) {
          MenuHandler(call(static_cast<T*>(root), method))(sender);
        }) {}
  int tag;
  std::function<void(Object* root, Node* sender)> run;
};
/// A handler that several buttons share: each has its own method, by its tag.
SceneEntry handler(std::string name, std::vector<TaggedMethod> methods);

}  // namespace eng
