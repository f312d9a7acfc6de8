#include <algorithm>
#include <memory>
#include <vector>

#include "GameApplication.h"
#include "GameClass/CGameManageModule.h"
#include "GameClass/CGamePlayer.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "JavaBridge.h"
#include "JavaCall.h"
#include "LocalizedString.h"
#include "PublicFrame/NetworkFramework/NetCenter/JAVASocketWrapper.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

// What the Java host calls. Only the renderer's calls come on the main thread.

#define NATIVE(Result, name) extern "C" JNIEXPORT Result JNICALL Java_com_zorvi_##name

static std::unique_ptr<GameApplication> game;

extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void*) {
  eng::log("YTest Process JNI_OnLoad");
  void* env = nullptr;
  if (vm->GetEnv(&env, JNI_VERSION_1_4) != JNI_OK) {
    eng::log("JNI_OnLoad JNI_VERSION != JNI_OK");
    return -1;
  }
  java::vm = vm;
  return JNI_VERSION_1_4;
}

// The renderer

/// False where the window can't be opened.
NATIVE(jboolean, renderer_Renderer_init)(JNIEnv*, jclass, jint width, jint height) {
  if (eng::application::isStarted()) return true;
  game = std::make_unique<GameApplication>();
  return eng::application::start(*game, width, height, "城堡与领主");
}

/// False once the game has ended.
NATIVE(jboolean, renderer_Renderer_frame)(JNIEnv*, jclass) {
  return eng::application::frame();
}

NATIVE(void, renderer_Renderer_stop)(JNIEnv*, jclass) {
  eng::application::stop();
  game.reset();
}

// The store

NATIVE(void, MarketInterface_MarketInterface_LoginCallBack)
(JNIEnv* env, jclass, jstring userID, jstring userName) {
  storeLoginCameBack(java::toText(env, userID), java::toText(env, userName));
  // At once: the player would wonder at an uncovered screen where nothing happens.
  eng::runOnMainThread([] { CGameManageModule::SharedIntance()->LoginLoop(); });
}

// It is the server that tells the game what was paid.
NATIVE(void, MarketInterface_MarketInterface_RechargeSucessBack)(JNIEnv*, jclass) {}
NATIVE(void, MarketInterface_MarketInterface_RechargeCancelBack)(JNIEnv*, jclass) {}

// The activity

NATIVE(void, brevantcn_qorin_BrevantAndroidZHCHQorin_ExitGame)(JNIEnv*, jclass) {
  eng::log("***********ExitGame!!*************");
  eng::runOnMainThread([] { CGamePlayer::SharedIntance()->exitGame(); });
}

NATIVE(void, brevantcn_qorin_BrevantAndroidZHCHQorin_startLoading)(JNIEnv*, jclass) {
  eng::runOnMainThread([] { CustomIndicator::sharedInstance()->StartRunningForHost(); });
}

NATIVE(void, brevantcn_qorin_BrevantAndroidZHCHQorin_cancleLoading)(JNIEnv*, jclass) {
  eng::runOnMainThread([] { CustomIndicator::sharedInstance()->StopRunning(); });
}

NATIVE(void, brevantcn_qorin_BrevantAndroidZHCHQorin_showMessage)(JNIEnv* env, jclass, jstring text) {
  eng::runOnMainThread([message = java::toText(env, text)] { AlertTell(message); });
}

NATIVE(jstring, brevantcn_qorin_BrevantAndroidZHCHQorin_NSLocalizedString)
(JNIEnv* env, jclass, jstring key, jstring comment) {
  return java::toJava(env,
                      LocalizedString(java::toText(env, key).c_str(), java::toText(env, comment).c_str()));
}

// The socket that Java carries

NATIVE(void, socket_SocketCenter_socketConnected)(JNIEnv*, jclass) {
  eng::log("javasocket连接成功，回调函数");
  tellSocketWrapper([](JAVASocketWrapper& socket) { socket.socketConnected(); });
}

NATIVE(void, socket_SocketCenter_socketDisconnected)(JNIEnv*, jclass) {
  eng::log("javasocket连接断开，回调函数");
  tellSocketWrapper([](JAVASocketWrapper& socket) { socket.socketDisconnected(); });
}

NATIVE(void, socket_SocketCenter_ReceiveMsg)(JNIEnv* env, jclass, jbyteArray data, jint size) {
  const jsize length = data ? std::min(size, env->GetArrayLength(data)) : 0;
  if (length < 1) return;
  std::vector<char> buffer(length);
  env->GetByteArrayRegion(data, 0, length, reinterpret_cast<jbyte*>(buffer.data()));
  tellSocketWrapper([&](JAVASocketWrapper& socket) { socket.receivedBuf(buffer.data(), length); });
}
