#pragma once

#include "engine/ui/EditBox.h"

/// What the pages for reading and for writing a mail have in common.
namespace mailparts {

/// A line with its caption; it can't be edited until its touches are switched on.
eng::EditBox* line(eng::Node* page, const char* caption, float y, float width);
/// The ground of the mail's text.
void textFrame(eng::Node* page);

}  // namespace mailparts
