#pragma once

/// How far quest targets are for a lord of level 7 with 2 of the item 20102, 9 swordsmen of whom 4 guard the
/// walls, their research at level 3 and going on, a glory of 11, and two gold mines of the levels 2 and 5 of
/// which the first is worked on. Game and server must measure alike.
struct TargetCase {
  int kind, id, sub, value;
};
inline constexpr TargetCase kTargetCases[] = {
    {0, 5301, 0, 7},     {0, 5001, 0, 0},     {1, 20102, 0, 2}, {2, 1006, 0, 5},
    {3, 1006, 0, 2},     {4, 5101, 11101, 3}, {5, 1006, 0, 1},  {5, 1001, 0, 0},
    {5, 5101, 11101, 1}, {6, 5011, 0, 11},    {6, 5301, 0, 0},  {7, 1006, 3, 1},
    {8, 5101, 0, 9},     {8, 5101, 1, 4},     {9, 5011, 0, 11}, {12, 5011, 0, 0}};
