#pragma once

#include <set>
#include <vector>

#include "GameLayer/GeneralLayer/PagedLayer.h"
#include "GameLayer/LayerModule/FriendLayer/SinglePlayerLayer.h"

/// Players on pages: the player's friends, his neighbours, or those that the owner names. The grid follows
/// them.
///
///     auto* grid = PlayerListLayer::create(PlayerListLayer::Neighbours, PlayerListLayer::usualGrid());
///     grid->onChoose(call(this, &MailLayer::writeTo));
class PlayerListLayer : public PagedLayer {
 public:
  enum PLAYER_LIST_TYPE { Friends = 0, Neighbours = 1, Players = 3 };
  /// Eight on a page.
  static Grid usualGrid() {
    return {.view = {0, 0, 395, 203}, .columns = 4, .rows = 2, .first = {47, 57}, .step = {100, 100}};
  }

  ENG_CREATE(PlayerListLayer)
  bool init(PLAYER_LIST_TYPE type, const Grid& grid);

  /// Whom a grid of type `Players` shows.
  void setPlayerList(std::vector<int> players) {
    players_ = std::move(players);
    isTold_ = true;
  }
  /// What is read where there is nobody.
  void setNoneText(const char* text) { none_->setString(text); }
  /// Receives the player that was tapped.
  void onChoose(eng::Callback<int> handler) { handler_ = std::move(handler); }
  /// A tap asks whether the friend is to be deleted, instead of choosing him.
  void setDeletes(bool deletes);

 private:
  struct Shown {
    std::vector<PlayerTile> tiles;
    bool deletes = false;
    bool isNone = false;
    bool operator==(const Shown&) const = default;
  };
  Shown read();
  void showPlayers(const Shown& shown);
  eng::Node* makeCell(int index) override;
  void tap(int player);

  PLAYER_LIST_TYPE type_ = Friends;
  std::vector<int> players_;
  Shown shown_;
  bool deletes_ = false;
  bool isTold_ = false;  ///< before that, nobody says that there is none
  std::set<int> asked_;
  eng::Callback<int> handler_;
  eng::Ref<eng::Label> none_;
};
