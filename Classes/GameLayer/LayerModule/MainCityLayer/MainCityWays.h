#pragma once

/// What a button of the main screen opens, by its tag. Null while that is still to come: the button is
/// disabled.
using Way = void (*)();
Way wayOf(int buttonTag);
