// Everything that the game asks of the Java side: its activity and the wrappers of the
// channels' services. What the running package lacks, or a game without Java, answers 0,
// false or an empty text.
#pragma once

#include "core/DString.h"

// What statGetDeviceParams tells of the device and of the running package.
enum StatDeviceParamType {
    kStatPlatform = 1,
    kStatPackage,
    kStatVersion,
    kStatAdvertisingId,
    kStatReportedPackage, // as Java has it, in every build
};
DString statGetDeviceParams(int param);
// Of the running package; the game's own where none is reported.
std::string packageVersion();

// --- logins ---------------------------------------------------------------
// "huaWei", "yiJie", "google", "facebook" or empty; the login itself comes back later.
int startChannelLogin(std::string channel);
void sdkGameLogout();
void androidYijieSwitchLogin();
// Lets the channel ask whether to quit, and end the game.
void androidYijieExitGame();
void huaweiGetCert();
// Whether the player granted the privacy agreement.
bool vxToGetPermission();

// --- the role, for the channel's books ------------------------------------
void yijieSdkSetData(int code); // 1: the level rose
void x7SdkSetGuid(std::string id);
void savePlayerInfo(std::string json);
// These answer 1 once the role is reported.
int yijieLoginActorInfo(std::string createdAt, std::string name, std::string level, std::string serverId,
                        std::string serverName, bool isNew);
int googleLoginActorInfo(std::string createdAt, std::string name, std::string level, std::string serverId,
                         std::string serverName, bool isNew);
int huaweiLoginActorInfo(std::string name, std::string level, std::string serverName);

// --- payments -------------------------------------------------------------
// Whether the running package has any payment service; a desktop has none.
bool hasPaymentService();
// Opens the payment sheet of a pay type. How the payment ended comes back later; never when
// this answers false, since the running package lacks the service or it could not start.
bool startPurchase(int payType, std::string orderId, std::string productName, std::string productString,
                   std::string amount);
int payStartwxpay(const char* code, const char* orderId, const char* productName, const char* productString,
                  const char* amount);
int payStartAlipay(const char* code, const char* orderId, const char* productName, const char* productString,
                   const char* amount);
int payStartYijiepay(const char* code, const char* orderId, const char* productName, const char* productString,
                     const char* amount);
int payStartGooglepay(const char* code, const char* orderId, const char* productName, const char* productString,
                      const char* amount);
int payStartHuaweipay(const char* orderId, const char* productName, const char* productString, const char* amount);
void toConsumHuaWeiPay(const char* token);
void huaweiCheckPay();
void huaweiGetAllPayReq(std::string request);

// --- commands and questions as JSON ---------------------------------------
void vxUtilsBridgeCall(const char* json);
bool vxBridgeGetBool(const char* json);

// --- the device ------------------------------------------------------------
void copyToClipboard(std::string text);

// --- analytics: the packages of today count nothing ------------------------
inline void vxToSetUserUniqueID(std::string) {}
inline void vxToUploadRegister() {}
inline void vxToUploadPurchase(std::string, std::string, std::string, int, std::string, std::string, bool, int) {}
