#pragma once

#include <map>

/// What one piece of equipment is. It has no number of its own: the game and the server name it by its
/// content, so equal pieces are interchangeable.
struct Equipment {
  int id = 0;
  int level = 0;                 ///< 0 to 10, by strengthening
  int owner = 0;                 ///< the lord who wears it; 0 while it lies in the bag
  int slot = 0;                  ///< where he wears it, 1 to 7; 0 while it lies in the bag
  std::map<int, int> gems = {};  ///< by socket, from 0

  bool operator==(const Equipment&) const = default;

  /// 0 when the socket is empty.
  int GetGemID(int socket) const;
  /// False, and nothing changes, when the socket is taken or a gem of that type is set already.
  bool AddGem(int socket, int gem);
  void RemoveGem(int socket) { gems.erase(socket); }
  bool isExistGemType(int gem) const;
  /// By its quality.
  int SocketCount() const;

  /// What it adds to one of the lord's attributes.
  int GetEquipProperty(int attribute, bool withGems) const;
  /// The same, gems included, with one more level.
  int GetNextLevelEquipProperty(int attribute) const;
  /// The gold that the smith gives for it.
  int SalePrice() const;
};
