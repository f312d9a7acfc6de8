#pragma once

#include <functional>
#include <string>

class JAVASocketWrapper;

// What the game asks of the Java host. Without a host, or where it lacks a method, the answer is empty.

std::string JNI_GetGameVersion();
/// Whether the text is an e-mail address.
bool checkMail(const char* text);

// The store
void initMarket_JNI();
/// These two tell whether the host took over: only then it ends what waits for it.
bool openLoginInterface_JNI();
bool marketGotoRecharge_JNI(int rechargeID, int serverID, int playerID, float price, float discount);
void openMarketManageInterface_JNI();
int getMarketType_JNI();
void qorinSetRoleInfoServerName_JNI(const std::string& server, const std::string& roleID,
                                    const std::string& roleName);
void openFeedback_JNI();
void openHelpView_JNI();
void PeldaSharetoThirdPlatform_JNI(const std::string& text, int, int, int);

// Advertising: the banner, and the offer wall
void openAdMobJNI();
void showAdsJNI();
void hideAdsJNI();
void openFreeGoldJNI();
void initTapjoyJNI();
void setTapjoyUseridJNI(const std::string& userID);
void showTapjoyJNI();

// The socket that Java carries
void JavaSocket_Connect(const char* host, int port);
void JavaSocket_setPacketLengthSizeAndByteOrder(int size, int order);
void JavaSocket_sendMsg(const char* buffer, int length);
std::string JavaSocket_getReceiveMsg();
void JavaSocket_resetSocketCenter();
/// Who hears of that socket. Once a change has returned, the former one hears nothing more.
void JavaSocket_setSocketWrapper(JAVASocketWrapper* wrapper);
void JavaSocket_resetSocketWrapper();

// What the host told on threads of its own.

void tellSocketWrapper(const std::function<void(JAVASocketWrapper&)>& event);
void storeLoginCameBack(const std::string& userID, const std::string& userName);
/// Takes over the account of a store login that has come back since the last call. False while there is none.
bool takeStoreAccount(std::string& userID, std::string& userName);
