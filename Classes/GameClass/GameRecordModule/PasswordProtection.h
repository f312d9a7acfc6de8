#pragma once

#include <string>

/// Encrypts the password that the settings file keeps, with a random key of this installation, which lies in
/// a file of its own that only its owner can read.
namespace PasswordProtection {

/// Empty when the text is, or when no key could be stored: then nothing is kept rather than the clear text.
std::string protect(const std::string& text);
/// The text again; empty when the key is not the one it was protected with. A text that was never protected,
/// as older files hold it, is given back.
std::string reveal(const std::string& stored);

}  // namespace PasswordProtection
