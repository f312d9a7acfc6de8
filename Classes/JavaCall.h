#pragma once

#include <jni.h>

#include <string>

/// Static Java methods called from C++: `callJava<int>("com/…/Class", "method", 5, "text")`. The method's
/// signature follows from the types. Whatever is missing, or throws, gives the empty result.
namespace java {

/// Kept since the host loaded the library; null without a host.
inline JavaVM* vm = nullptr;

struct Bytes {
  const char* data;
  int length;
};
/// An object of the class that `signature` names.
template <const char* signature>
struct Object {
  jobject object;
};

template <class T>
struct Signature;
template <>
struct Signature<void> {
  static constexpr const char* text = "V";
};
template <>
struct Signature<int> {
  static constexpr const char* text = "I";
};
template <>
struct Signature<float> {
  static constexpr const char* text = "F";
};
template <>
struct Signature<bool> {
  static constexpr const char* text = "Z";
};
template <>
struct Signature<std::string> {
  static constexpr const char* text = "Ljava/lang/String;";
};
template <>
struct Signature<Bytes> {
  static constexpr const char* text = "[B";
};
template <const char* signature>
struct Signature<Object<signature>> {
  static constexpr const char* text = signature;
};

std::string toText(JNIEnv* env, jstring text);
jstring toJava(JNIEnv* env, const std::string& text);

/// The calling thread's way into Java for a few calls: what they make is let go at its end.
class Frame {
 public:
  Frame();
  ~Frame();
  Frame(const Frame&) = delete;

  JNIEnv* env() const { return env_; }
  /// Null, with a log line, where there is none.
  jclass find(const char* className);
  jmethodID find(jclass type, const char* method, const std::string& signature);
  /// Clears an exception and tells whether there was one.
  bool threw();

 private:
  JNIEnv* env_ = nullptr;
};

inline jvalue argument(JNIEnv*, int value) {
  return {.i = value};
}
inline jvalue argument(JNIEnv*, float value) {
  return {.f = value};
}
inline jvalue argument(JNIEnv* env, const std::string& value) {
  return {.l = toJava(env, value)};
}
jvalue argument(JNIEnv* env, const Bytes& value);
template <const char* signature>
jvalue argument(JNIEnv*, const Object<signature>& value) {
  return {.l = value.object};
}

}  // namespace java

/// A call without a result tells whether the method was there and didn't throw.
template <class Result = void, class... Args>
std::conditional_t<std::is_void_v<Result>, bool, Result> callJava(const char* className, const char* method,
                                                                  const Args&... args) {
  java::Frame frame;
  JNIEnv* env = frame.env();
  const jclass type = frame.find(className);
  const jmethodID id = frame.find(
      type, method,
      (std::string("(") + ... + java::Signature<Args>::text) + ")" + java::Signature<Result>::text);
  if (!id) return {};
  const jvalue values[] = {java::argument(env, args)..., {}};
  if constexpr (std::is_void_v<Result>) {
    env->CallStaticVoidMethodA(type, id, values);
    return !frame.threw();
  } else {
    Result result{};
    if constexpr (std::is_same_v<Result, int>) result = env->CallStaticIntMethodA(type, id, values);
    if constexpr (std::is_same_v<Result, bool>) result = env->CallStaticBooleanMethodA(type, id, values);
    if constexpr (std::is_same_v<Result, std::string>) {
      const auto text = static_cast<jstring>(env->CallStaticObjectMethodA(type, id, values));
      if (!frame.threw()) result = java::toText(env, text);
    }
    return frame.threw() ? Result() : result;
  }
}
