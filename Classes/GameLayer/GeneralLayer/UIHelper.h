#pragma once

#include <string>

#include "GameClass/LocalDataModule/GoodsTexts.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/ControlButton.h"
#include "engine/ui/ScrollView.h"

class EquipInfo;

// Small functions that the screens share.

// Goods, resources, buildings and equipment by their id

/// The frame behind an item in its cell.
std::string GetGoodsBGImg(int id);
/// The same in the colour of an equipment's quality, as it is or lit.
std::string GetCellFrame(int id, bool chosen);
/// The picture; a stand-in where there is none.
eng::Sprite* GetSpriteById(int id);
/// The picture frame of a soldier class.
std::string GetSoldierFrame(int soldier);
/// A lord's attributes, as equipment tells of them.
struct AttributeText {
  int property;
  const char* text;  ///< takes the value
};
extern const AttributeText kAttributeTexts[5];
/// What the lord wears in the slot, or null.
EquipInfo* getLordEquip(int slot);
/// The tag of the equipment pop-up on the scene.
inline constexpr int kEquipmentPopUp = 174;
/// Closes it, if it is open.
void clearTips();

// Windows

/// The picture behind the login and the loading screen; it fills the window.
eng::Sprite* createLoginBackground();
/// The game's title, which one store has its own of.
eng::Sprite* createGameTitle();
/// A sprite that shows the frames "<name><first>.png" to "<name><last>.png" again and again, also backwards
/// if `andBack`.
eng::Sprite* createMovingSprite(const std::string& name, int first, int last, float secondsPerFrame,
                                bool andBack = false);
/// Opens a window: it grows from nothing, with `ease` a little too far first. Screens give it 0.3 seconds.
void SetPopAnimation(eng::Node* node, float seconds, bool ease);
/// Closes a window: it shrinks and goes.
void SetExitAcimationAndRemoveNode(eng::Node* node);
/// Shows a tip on `parent`, for so many seconds. Kind 1 is cut into lines at its line feeds, kind 2 wraps.
void gShowPopMessage(eng::Node* parent, const std::string& text, eng::Vec2 place, float seconds, int kind);
/// Draws a scene file's close button.
void RepairCloseButton(eng::ControlButton* button);

/// Puts a tip beside a node, in the place of the one with this tag. It goes with the window they are in.
void ShowBeside(eng::Node* tip, const eng::Node* node, int tag);

// Buttons, bars and lists

/// For each control button among the nodes, such as a node's `getChildren()`.
void SetControlBtnSwallowAndPriority(const eng::NodeList& nodes, bool swallow, int priority);
// For all states of a button.
void SetControlButtonTitle(eng::ControlButton* button, const std::string& title);
void SetControlButtonTitleColor(eng::ControlButton* button, eng::Color color);
void UseBMFontForControlButton(eng::ControlButton* button, const std::string& fontFile);
/// 0 where the maximum is 0.
float GetFraction(double value, double maximum);
/// Makes the bar a fraction of its background long, or of its own present length without one; below 0.005 it
/// is hidden.
void SetProgressBarLength(eng::NineSlice* bar, float fraction, const eng::Node* background);
/// Makes the cells the whole content of a list, from the top down, or from the left on where the view scrolls
/// horizontally. A list that is filled again stays where the player had scrolled it.
void SetListCells(eng::ScrollView* view, const std::vector<eng::Node*>& cells);
/// Whether the node's anchor point lies in the view: a cell that is scrolled away takes no taps.
bool IsNodeInScrollViewVisibleRect(const eng::ScrollView* view, const eng::Node* node);

// Texts

/// Turns each "\n" of two characters into a line feed.
std::string& ConvertNewline(std::string& text);
/// "01:02:05"
std::string GetTimeStringBySeconds(int seconds);
/// In words: "1时2分", "5秒".
std::string converSecondsToString(int seconds);
/// "12万" or "120k", after the language.
std::string GetMoneyStringWithK(int amount);

// Opacity from 0 to 1; blur, offset and size in points.
void SetShadowForLabelTTF(eng::Label* label, eng::Vec2 offset, float opacity, float blur);
void SetStrokeForLabelTTF(eng::Label* label, eng::Color color, float size);
void SetShadowForControlButton(eng::ControlButton* button, eng::Vec2 offset, float opacity, float blur);
void SetStrokeForControlButton(eng::ControlButton* button, eng::Color color, float size);
