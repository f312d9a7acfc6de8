#include "GameLayer/GeneralLayer/SceneFile.h"

#include "GameFunction.h"

using namespace eng;

SceneEntry clicks(std::vector<TaggedMethod> methods) {
  for (TaggedMethod& method : methods)
    method.run = [run = std::move(method.run)](Object* root, Node* sender) {
      playWAV("Sound/btn_click.wav");
      run(root, sender);
    };
  return handler("onClick", std::move(methods));
}
