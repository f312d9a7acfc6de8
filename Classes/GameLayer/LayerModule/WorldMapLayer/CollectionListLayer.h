#pragma once

#include <set>
#include <vector>

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/text/Label.h"
#include "engine/ui/ScrollView.h"

/// The players that the player has bookmarked, to go to their cities. It follows the list; the find dialog is
/// hidden while it is open.
class CollectionListLayer : public WindowLayer {
 public:
  ENG_CREATE(CollectionListLayer)
  bool init() override;
  void onExit() override;

 private:
  struct Entry {
    int player = 0;
    std::string name = {}, place = {};
    bool operator==(const Entry&) const = default;
  };

  std::vector<Entry> findEntries();
  void RefreshView(const std::vector<Entry>& entries);
  static eng::Node* createRow(const Entry& entry);

  eng::Ref<eng::ScrollView> list_;
  eng::Ref<eng::Label> limit_;
  std::set<int> asked_;
};
