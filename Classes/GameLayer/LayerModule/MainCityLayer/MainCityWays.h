#pragma once

/// What a button of the main screen opens, by its tag; null for any other.
using Way = void (*)();
Way wayOf(int buttonTag);
