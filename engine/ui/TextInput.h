#pragma once

#include <string>

#include "engine/base/Callback.h"

namespace eng {

/// An object that takes typed text. Only one does at a time.
class TextInputClient {
 public:
  virtual ~TextInputClient() = default;
  virtual void insertText(const std::string& text) = 0;
  virtual void deleteBackward() = 0;
  virtual void returnPressed() = 0;
  /// Another client took over, or the input was stopped.
  virtual void inputEnded() = 0;
};

namespace textinput {

/// Opens the keyboard for this client; the former one hears `inputEnded`.
void start(Listener<TextInputClient> client);
/// Does nothing while another client has the keyboard.
void stop(TextInputClient* client);
/// Whom the host gives what is typed; or null.
TextInputClient* current();

}  // namespace textinput
}  // namespace eng
