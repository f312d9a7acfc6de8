#include "tests/support/JavaHost.h"

#include "JavaCall.h"

extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void* reserved);

/// What a class's `System.loadLibrary("castle")` finds in the program itself.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad_castle(JavaVM* vm, void* reserved) {
  return JNI_OnLoad(vm, reserved) < 0 ? -1 : JNI_VERSION_1_8;
}

extern "C" const char* __lsan_default_suppressions() {
  return "leak:jvm";
}

static JavaVM* startVM() {
  std::string classes = "-Djava.class.path=" HOST_CLASSES;
  JavaVMOption options[] = {{classes.data(), nullptr}};
  JavaVMInitArgs arguments{JNI_VERSION_1_8, 1, options, false};
  JavaVM* vm = nullptr;
  void* env = nullptr;
  JNI_CreateJavaVM(&vm, &env, &arguments);
  return vm;
}

JavaHost::JavaHost(const std::string& settings) {
  static JavaVM* const vm = startVM();
  java::vm = vm;
  java::Frame java;
  java.find(java.find("com/zorvi/renderer/Renderer"), "frame", "()Z");  // loads the game's functions
  std::string name = std::filesystem::temp_directory_path() / "host.XXXXXX";
  folder_ = mkdtemp(name.data());
  callJava<std::string>("java/lang/System", "setProperty", std::string("host.folder"), folder_);
  set(settings);
}

JavaHost::~JavaHost() {
  java::vm = nullptr;
  std::filesystem::remove_all(folder_);
}

void JavaHost::set(const std::string& settings) {
  std::filesystem::copy_file(HOST_SETTINGS, folder_ + "/host.properties",
                             std::filesystem::copy_options::overwrite_existing);
  std::ofstream(folder_ + "/host.properties", std::ios::app) << "\n" << settings << "\n";
}

void JavaHost::setWebHost(const std::string& address) {
  std::ofstream(folder_ + "/GameConfig.txt") << "web-host = " << address << "\n";
}
