#pragma once

#include <string>
#include <vector>

#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/ScrollLayer.h"

/// A small window on the login screen that offers choices, four to a page. A choice, or a tap beside the
/// pages, closes it.
class PagedChooser : public eng::Layer {
 public:
  struct Choice {
    int id;
    std::string title;
    eng::Color color = eng::colors::white;
  };
  bool init(const std::vector<Choice>& choices);
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override;

 protected:
  /// Takes the choice with this id.
  virtual void choose(int id) = 0;

 private:
  eng::Node* pageOf(const std::vector<Choice>& choices, size_t first);
  void turn(int pages);
  void clickOnChoice(eng::Node* button);

  int page_ = 0;
  eng::Ref<ScrollLayer> pages_;
  eng::Ref<LabelTTFAutoResize> pageLabel_;
};
