#pragma once

#include "engine/graphics/NineSlice.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "engine/ui/TextInput.h"

namespace eng {

class EditBox;

class EditBoxDelegate {
 public:
  virtual ~EditBoxDelegate() = default;
  virtual void editBoxEditingDidBegin(EditBox* box) {}
  virtual void editBoxEditingDidEnd(EditBox* box) {}
  virtual void editBoxTextChanged(EditBox* box, const std::string& text) {}
  virtual void editBoxReturn(EditBox* box) {}
};

/// Modes choose the keyboard of a phone; they filter nothing.
enum class InputMode { Any, Decimal, Email };
enum class ReturnKind { Default, Done, Send, Search, Go };

/// A line that the player edits by tapping it; a tap beside it ends the edit. Text set by code calls no
/// listener.
class EditBox : public Layer, public TextInputClient {
 public:
  EditBox();
  ENG_CREATE(EditBox)
  bool init(Size size, NineSlice* background = nullptr);

  void setText(const std::string& text);
  const std::string& getText() const { return text_; }
  void setFont(const std::string& font, float size);
  void setFontColor(Color color);
  void setPlaceholder(const std::string& text);
  void setPlaceholderColor(Color color);
  /// In characters; 0: any number.
  void setMaxLength(int characters) { maxLength_ = characters; }
  void setInputMode(InputMode mode) { inputMode_ = mode; }
  void setPassword(bool password);
  void setReturnKind(ReturnKind kind) { returnKind_ = kind; }
  template <class T>
  void setDelegate(T* delegate) {
    delegate_ = delegate;
  }

  bool isEditing() const;
  void startEditing();
  void stopEditing();

  bool onTouchBegan(Touch* touch, TouchEvent* event) override;
  void onTouchEnded(Touch* touch, TouchEvent* event) override;
  void onExit() override;
  void setVisible(bool visible) override;
  void setContentSize(Size size) override;
  void update(float seconds) override;
  std::optional<Rect> getClipRect() const override;

 private:
  class Caret;
  void insertText(const std::string& text) override;
  void deleteBackward() override;
  void returnPressed() override;
  void inputEnded() override;
  void changeText(std::u32string text);
  void refresh();

  std::string text_, placeholder_;
  Color fontColor_ = colors::white, placeholderColor_ = colors::gray;
  int maxLength_ = 0;
  InputMode inputMode_ = InputMode::Any;
  ReturnKind returnKind_ = ReturnKind::Default;
  bool password_ = false;
  float blink_ = 0;
  Listener<EditBoxDelegate> delegate_;
  Ref<NineSlice> background_;
  Ref<Label> label_;
  Ref<Node> caret_;
};

}  // namespace eng
