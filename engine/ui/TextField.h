#pragma once

#include "engine/text/Label.h"
#include "engine/ui/TextInput.h"

namespace eng {

class TextField;

/// Each may return true to refuse.
class TextFieldDelegate {
 public:
  virtual ~TextFieldDelegate() = default;
  virtual bool onTextFieldAttach(TextField* field) { return false; }
  virtual bool onTextFieldDetach(TextField* field) { return false; }
  virtual bool onTextFieldInsertText(TextField* field, const std::string& text) { return false; }
  virtual bool onTextFieldDeleteBackward(TextField* field, const std::string& deleted) { return false; }
};

/// A text of several lines that is edited between `attach` and `detach`. It takes no touches itself.
class TextField : public Label, public TextInputClient {
 public:
  static TextField* create(const std::string& placeholder, const TextStyle& style);
  bool init(const std::string& placeholder, const TextStyle& style) override;

  bool attach();
  bool detach();
  bool isAttached() const;
  /// The typed text, never the placeholder.
  const std::string& getString() const { return typed_; }
  void setString(const std::string& text) override;
  const std::string& getText() const { return typed_; }
  void setText(const std::string& text) { setString(text); }
  void setColor(Color color) override;
  void setPlaceholderColor(Color color);
  template <class T>
  void setDelegate(T* delegate) {
    delegate_ = delegate;
  }
  void onExit() override;

 private:
  void insertText(const std::string& text) override;
  void deleteBackward() override;
  void returnPressed() override { insertText("\n"); }
  void inputEnded() override;
  void showText();

  std::string typed_, placeholder_;
  Color textColor_ = colors::white, placeholderColor_ = colors::gray;
  Listener<TextFieldDelegate> delegate_;
};

}  // namespace eng
