#include "JavaCall.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace java {

static constexpr int kLocalReferences = 16;

Frame::Frame() {
  if (!vm) return;
  void* env = nullptr;
  if (vm->GetEnv(&env, JNI_VERSION_1_4) != JNI_OK) {
    eng::log("Failed to get the environment using GetEnv()");
    return;
  }
  env_ = static_cast<JNIEnv*>(env);
  if (env_->PushLocalFrame(kLocalReferences) != 0) {
    threw();
    env_ = nullptr;
  }
}

Frame::~Frame() {
  if (env_) env_->PopLocalFrame(nullptr);
}

jclass Frame::find(const char* className) {
  const jclass type = env_ ? env_->FindClass(className) : nullptr;
  if (env_ && threw()) eng::log("Failed to find class of %s", className);
  return type;
}

jmethodID Frame::find(jclass type, const char* method, const std::string& signature) {
  const jmethodID id = type ? env_->GetStaticMethodID(type, method, signature.c_str()) : nullptr;
  if (type && threw()) eng::log("get method id of %s error", method);
  return id;
}

bool Frame::threw() {
  if (!env_->ExceptionCheck()) return false;
  env_->ExceptionDescribe();
  env_->ExceptionClear();
  return true;
}

// Java's own UTF-8 writes characters beyond the first 65536 in a way that nobody else reads, so texts go over
// in UTF-16.

std::string toText(JNIEnv* env, jstring text) {
  if (!text) return {};
  std::u16string units(env->GetStringLength(text), u'\0');
  env->GetStringRegion(text, 0, jsize(units.size()), reinterpret_cast<jchar*>(units.data()));
  std::u32string characters;
  for (size_t i = 0; i < units.size(); ++i) {
    char32_t character = units[i];
    const bool pair =
        (character & 0xFC00) == 0xD800 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
    if (pair) character = 0x10000 + ((character & 0x3FF) << 10) + (units[++i] & 0x3FF);
    characters += character;
  }
  return eng::encodeUtf8(characters);
}

jstring toJava(JNIEnv* env, const std::string& text) {
  std::u16string units;
  for (char32_t character : eng::decodeUtf8(text)) {
    if (character >= 0x10000) {
      units += char16_t(0xD800 + ((character - 0x10000) >> 10));
      character = 0xDC00 + (character & 0x3FF);
    }
    units += char16_t(character);
  }
  return env->NewString(reinterpret_cast<const jchar*>(units.data()), jsize(units.size()));
}

jvalue argument(JNIEnv* env, const Bytes& value) {
  const jbyteArray array = env->NewByteArray(value.length);
  if (array) env->SetByteArrayRegion(array, 0, value.length, reinterpret_cast<const jbyte*>(value.data));
  return {.l = array};
}

}  // namespace java
