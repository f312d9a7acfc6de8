#pragma once

#include "GameLayer/GeneralLayer/WindowFrame.h"
#include "engine/scenefile/SceneReader.h"

/// Makes a `T` of "ccbi/<name>.ccbi"; null, and a log line, where that fails.
///
///     readScene<ShopLayer>("ShopLayer")->open();
template <class T>
T* readScene(const std::string& name) {
  eng::LoaderLibrary::shared()->registerLoader("WindowFrame", eng::LoaderOf<WindowFrame>::loader());
  eng::LoaderLibrary::shared()->registerLoader(name, eng::LoaderOf<T>::loader());
  return dynamic_cast<T*>(eng::SceneReader::create()->read("ccbi/" + name + ".ccbi"));
}

/// For rows of alike members: the child with the name, null when absent or of another class.
template <class T>
T* childNamed(const eng::Node* parent, const std::string& name) {
  for (eng::Node* child : parent->getChildren())
    if (child->getName() == name) return dynamic_cast<T*>(child);
  return nullptr;
}

/// The "onClick" that the buttons of most scene files call: each has its method, by its tag, and clicks.
///
///     clicks({{9, &MainCityLayer::expedition}, {13, &MainCityLayer::bag}})
eng::SceneEntry clicks(std::vector<eng::TaggedMethod> methods);
