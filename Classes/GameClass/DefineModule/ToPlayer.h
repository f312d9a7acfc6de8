#pragma once

#include <string>

#include "engine/scene/Node.h"

// What the modules say to the player. The screens define it, in their ToPlayer.cpp.

/// A message that the player only has to read; `read` runs at its OK.
void AlertTell(const std::string& text, eng::Callback<eng::Node*> read = {});
/// A question; `agreed` runs at its OK.
void AlertAsk(const std::string& text, eng::Callback<eng::Node*> agreed);
bool isAlertShown();
/// Shows a text of the game as a line that flies up and goes by itself.
void tellInPassing(const char* text);

// The busy indicator: the player can touch nothing until the waiting stops. It ends by itself when the
// connection is lost, and after 30 seconds. `ask` starts it with a request.

void startWaiting();
/// For what has a time-out of its own.
void startWaitingForHost();
void stopWaiting();

// The loading screen, from the start of a login until the game is there.

/// Covers the window, if it isn't covered yet.
void startLoading(const char* text);
/// Null while nothing is loaded.
eng::Node* loadingScreen();
/// Does nothing without a loading screen.
void showProgress(int percent, const std::string& text);
void stopLoading();
