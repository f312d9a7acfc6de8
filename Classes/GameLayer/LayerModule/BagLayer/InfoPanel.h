#pragma once

#include "engine/text/Label.h"
#include "engine/ui/ControlButton.h"

/// What the panels beside the bag's cells share.
namespace InfoPanel {

constexpr eng::Size kSize{209, 245};

void addBackground(eng::Node* panel);
/// The place is the text box's lower-left corner.
eng::Label* addText(eng::Node* panel, float size, eng::Size box, eng::Align align, eng::Vec2 place);
eng::ControlButton* addButton(eng::Node* panel, const char* title, float x, eng::ControlHandler handler);

}  // namespace InfoPanel
