#pragma once

#include <set>

#include "GameLayer/GeneralLayer/HeadedList.h"

/// Players to march against: the player's enemies, those he is at war with (who declared it first or last),
/// or the wars that he has declared, with the time they still take. The list follows the player's relations.
class PlayerList : public eng::Node {
 public:
  enum Kind { Enemies, Wars, Battles };

  static PlayerList* create(Kind kind) { return eng::create<PlayerList>(kind); }
  bool init(Kind kind);

 private:
  enum Relation { Peace, Declared, AtWar, Challenged };
  struct Entry {
    int player = 0;
    Relation relation = Peace;
    bool known = false;  ///< has a public record, with these:
    int level = 0, x = 0, y = 0;
    bool operator==(const Entry&) const = default;
  };

  static Relation relationTo(int player);
  std::vector<Entry> findEntries() const;
  void update();
  void showTimes();

  eng::Node* createRow(const Entry& entry);
  void press(int player);
  void choose(int player);
  /// Why the player can't be attacked; null when he can, "" when there is nothing to tell.
  const char* refusal(int player) const;

  Kind kind_ = Enemies;
  eng::Ref<HeadedList> list_;
  std::vector<Entry> entries_;
  std::vector<eng::Ref<eng::Label>> times_;  // left to the wars, of each entry
  std::set<int> asked_;
};
