#pragma once

#include "core/DString.h"
#include "core/EventDelegate.h"

class NetForm;
struct NetReply;

// The bridge between the login screens and the channels' services on the Java side: starts
// their login, has what they report checked, and logs the player in at the account server.
// Afterwards it tells them of the role and leads back to the login. Which channel the
// game runs in is a matter of the build switches. Lives as long as the process; main
// thread only, but for getHuaweiData.
class AndroidChannelTool : public Ref {
public:
    static AndroidChannelTool* getInstance();

    // --- login ------------------------------------------------------------
    // The delegate hears connectingCallBack(1), or RunFunction(1) when the login failed.
    void startGameLogin(EventDelegate* delegate);
    void startGoogleGameLogin(EventDelegate* delegate, int which); // 0 Google, 1 Facebook
    // What the channel's service reports of its player.
    void verificationYiJieLoginState(const char* app, const char* sdk, const char* uin, const char* sess);
    void huaweiLoginSuccess(const char* playerId, const char* playerLevel, const char* playerSSign, const char* ts);
    void verificationLoginState(const char* token);
    void onLoginGoogleSucceed(std::string userData);
    void onHttpRequestCompleted(Node*, void* response);
    void onucHttpRequestCompleted(Node*, void* response);

    // --- logout -----------------------------------------------------------
    void sysYijieLoginout();
    // 1 the login failed, 2 logged out, 3 logged out to log in again
    void channelLoginout(int type);
    // Lets the channel's own dialog ask whether to quit.
    void yijieExitGame();

    // --- the role, for the channel's books ----------------------------------
    void submittingUserInformation(std::string createTime, std::string roleName, std::string level,
                                   std::string serverName, bool newRole);
    void yijieSetData(int code); // 1: the level rose
    void huaweiCertInfo(int children, int cert);

    // --- what others ask ----------------------------------------------------
    std::string getStrChannelId() const { return channelSubId; }
    std::string getStrUserId() const { return userId; }
    std::string getAccountId() const { return accountId; }
    // What the channel gave for the last login, for the account server to check.
    std::string getSession() const { return session; }
    // The channel's name for the analytics; empty until the Java side has named one.
    DString getChannelId() const { return analyticsChannelId; }
    void setChannelId(const char* id) { analyticsChannelId = id; }
    // Whether the player let the game pay by WeChat; Java tells it.
    bool isWeChatGranted() const { return weChatGranted; }
    void setWeChatGranted(bool granted) { weChatGranted = granted; }
    std::string sdkGetPlayerData(int n) const; // 1 gold, 2 VIP level, 3 master level
    // One of the payment account's six settings. From any thread.
    static std::string getHuaweiData(int n);

private:
    AndroidChannelTool() = default;

    void check(const char* function, const NetForm& form, const char* tag, bool waits = true);
    void askAggregator();
    void askUC();
    void takeCheck(const NetReply& reply);
    void takeIdentity(const NetReply& reply, const char* member, std::string& identity);
    void takePlatformLogin(const NetReply& reply);
    void logIn(int kind, const char* channel);
    void fail(const Json::Value& reply, const char* tag);

    Weak<EventDelegate> delegate; // the screen that waits for the login
    std::string app;
    std::string channelSubId;
    std::string userId;
    std::string session;
    std::string accountId; // at UC
    std::string openId;    // at Douyin
    DString analyticsChannelId = "";
    std::string platformData;
    bool weChatGranted = false;
};
