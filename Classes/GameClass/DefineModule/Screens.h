#pragma once

#include <vector>

struct Award_Struct;
struct BattleReport;

// What the modules have the screens open and show. The screens define it, a line for each in their
// Screens.cpp.

enum SceneType { kSceneLogin = 0, kSceneMainCity = 1, kSceneWorldMap = 2, kSceneBattle = 3 };

/// Opens a scene (a `SceneType`) with its screens.
void showScene(int scene);
/// Starts the screens' view loop.
void startScreens(float interval);
void endScreens();

// By an answer of the server
/// Where a new player chooses who he is; a reconnection finds it open.
void showRoleCreation();
void showChest(const std::vector<Award_Struct>& contents);
void showBattleReport(const BattleReport& report);
void showDailyDraw();
/// Moves the open world map to a cell.
void showOnWorldMap(int x, int y);
/// Fills the boxes of the open relocation dialog.
void showFreeCell(int x, int y);

// What the player needs before he can go on
void showBuildOffer();
void showQuickShop(const std::vector<int>& goods);
void showRelocation();
