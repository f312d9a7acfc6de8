#include "JavaBridge.h"

#include <mutex>
#include <utility>

#include "JavaCall.h"

static std::mutex accountLock;
static std::string AND_UserID, AND_UserName;  // under the lock

static std::mutex socketLock;
static JAVASocketWrapper* socketWrapper = nullptr;  // under the lock

static constexpr const char* kActivity = "com/zorvi/brevantcn/qorin/BrevantAndroidZHCHQorin";
static constexpr const char* kStore = "com/zorvi/MarketInterface/MarketHandler";
static constexpr const char* kHelp = "com/zorvi/WemoWebView/WemoWebView";
static constexpr const char* kSocket = "com/zorvi/socket/StaticMethod";

std::string JNI_GetGameVersion() {
  static constexpr char kContext[] = "Landroid/content/Context;";
  java::Frame frame;
  const jclass activity = frame.find(kActivity);
  if (!activity) return {};
  const jfieldID field = frame.env()->GetStaticFieldID(activity, "staticBrevantActivity",
                                                       "Lcom/zorvi/brevantcn/qorin/BrevantAndroidZHCHQorin;");
  if (frame.threw()) return {};
  const java::Object<kContext> context{frame.env()->GetStaticObjectField(activity, field)};
  return callJava<std::string>(kActivity, "getAppVersionName", context);
}

bool checkMail(const char* text) {
  return callJava<bool>(kActivity, "checkMailRegex", std::string(text));
}

void initMarket_JNI() {
  callJava(kStore, "initMarket");
}
bool openLoginInterface_JNI() {
  return callJava(kStore, "openLoginInterface");
}
void openMarketManageInterface_JNI() {
  callJava(kStore, "openMarketManageInterface");
}
int getMarketType_JNI() {
  return callJava<int>(kStore, "getMarketType");
}
bool marketGotoRecharge_JNI(int rechargeID, int serverID, int playerID, float price, float discount) {
  return callJava(kStore, "marketGotoRecharge", rechargeID, serverID, playerID, price, discount);
}
void qorinSetRoleInfoServerName_JNI(const std::string& server, const std::string& roleID,
                                    const std::string& roleName) {
  callJava(kStore, "qorinSetRoleInfoServerName", server, roleID, roleName);
}
void openFeedback_JNI() {
  callJava(kStore, "openFeedback");
}
void openHelpView_JNI() {
  callJava(kHelp, "openHelpView");
}
void PeldaSharetoThirdPlatform_JNI(const std::string& text, int a, int b, int c) {
  callJava(kStore, "SharetoThirdPlatform", text, a, b, c);
}

void openAdMobJNI() {
  callJava(kStore, "openAdMobInterface");
}
void showAdsJNI() {
  callJava(kStore, "openShowAdsInterface");
}
void hideAdsJNI() {
  callJava(kStore, "openHideAdsInterface");
}
void openFreeGoldJNI() {
  callJava(kStore, "openFreeGoldInterface");
}
void initTapjoyJNI() {
  callJava(kStore, "initTapjoyInterface");
}
void setTapjoyUseridJNI(const std::string& userID) {
  callJava(kStore, "setTapjoyUseridInterface", userID);
}
void showTapjoyJNI() {
  callJava(kStore, "showTapjoyInterface");
}

void JavaSocket_Connect(const char* host, int port) {
  callJava(kSocket, "connect", std::string(host), port);
}
void JavaSocket_setPacketLengthSizeAndByteOrder(int size, int order) {
  callJava(kSocket, "setPacketLengthSizeAndByteOrder", size, order);
}
void JavaSocket_sendMsg(const char* buffer, int length) {
  callJava(kSocket, "sendByteMsg", java::Bytes{buffer, length});
}
std::string JavaSocket_getReceiveMsg() {
  return callJava<std::string>(kSocket, "getReceiveMsg");
}
void JavaSocket_resetSocketCenter() {
  callJava(kSocket, "resetSocketCenter");
}

void JavaSocket_setSocketWrapper(JAVASocketWrapper* wrapper) {
  const std::lock_guard guard(socketLock);
  socketWrapper = wrapper;
}
void JavaSocket_resetSocketWrapper() {
  JavaSocket_setSocketWrapper(nullptr);
}

void tellSocketWrapper(const std::function<void(JAVASocketWrapper&)>& event) {
  const std::lock_guard guard(socketLock);
  if (socketWrapper) event(*socketWrapper);
}

void storeLoginCameBack(const std::string& userID, const std::string& userName) {
  const std::lock_guard guard(accountLock);
  AND_UserID = userID;
  AND_UserName = userName;
}

bool takeStoreAccount(std::string& userID, std::string& userName) {
  const std::lock_guard guard(accountLock);
  if (AND_UserID.empty() || AND_UserName.empty()) return false;
  userID = std::exchange(AND_UserID, {});
  userName = std::exchange(AND_UserName, {});
  return true;
}
