#pragma once

#include <string>

#include "engine/base/Callback.h"

namespace eng {

/// Somebody who takes typed text. Only one does at a time.
class TextInputClient : public Object {
 public:
  virtual void insertText(const std::string& text) = 0;
  virtual void deleteBackward() = 0;
  virtual void returnPressed() = 0;
  /// Another client took over, or the input was stopped.
  virtual void inputEnded() = 0;
};

namespace textinput {

/// Opens the keyboard for this client; the former one hears `inputEnded`.
void start(TextInputClient* client);
void stop(TextInputClient* client);
TextInputClient* current();

}  // namespace textinput
}  // namespace eng
