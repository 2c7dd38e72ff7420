#pragma once

#include "core/EventDelegate.h"

// One way to log in, as it was last used on this device.
class LoginElem {
public:
    std::string getCurUserName() const { return curUserName; }
    std::string getCurPassword() const { return curPassword; }
    std::string getOpenId() const { return openId; }

    std::string typeName; // the channel's, for channel logins
    std::string openId;   // the channel's user, "" for accounts
    std::string curUserName;
    std::string curPassword;
    // Saved accounts in the order first saved: "userName", "passWord", "curServers".
    std::map<int, std::map<std::string, std::string>> accounts;
};

// The player's accounts: logs in and registers at the account server, and remembers
// logins, agreements and tutorial steps on this device. The game state owns the one
// object, which reads its saved logins when it is made.
class LoginInfo final : public EventDelegate {
public:
    enum Kind { registration, account, guest, lastLogin = 5, yiJie, huaWei, google, otherChannel };
    enum Request { login = 1, registering };

    LoginInfo();
    ~LoginInfo();

    // The delegate hears connectingCallBack(1) once the player is logged in.
    void SendLoginOrRegister(int type, int kind, std::string name, std::string password, EventDelegate* delegate);
    void onHttpRequestCompleted(Node*, void* response);

    LoginElem* getLoginElem(int kind);
    void removeUserLoginElemByName(std::string name);
    int getLoginId() const { return loginId; }
    int getCurUseId() const { return curUseId; }
    void setCurUseId(int index) { curUseId = index; }
    int getCurLoginSerVers();
    void setCurLoginServers(int serverId);
    bool getCurGuideState(int step);
    void setCurGuideState(int step);

    std::string GetGuid() const { return guid; }
    std::string getUserPhone() const { return userPhone; }
    void setUserPhone(std::string phone) { userPhone = std::move(phone); }
    int getChildren() const { return children; }
    void setChildren(int value) { children = value; }
    int getCert() const { return cert; }
    void setCert(int value) { cert = value; }
    bool getVerification() const { return verification; }
    void setVerification(bool passed) { verification = passed; }

    // --- what this device remembers ---------------------------------------
    std::map<int, std::string> loadGuestLogin(); // 1 name, 2 password; empty without one
    bool loadMiAgreeLogin();
    void saveAgreeLogin();
    void saveAgreeFalseLogin();
    bool loadPerAgreeLogin();

    std::map<int, LoginElem*> loginElems; // by kind; owned

private:
    using Account = std::map<std::string, std::string>;

    struct LastRequest {
        int type = 0;
        int kind = 0;
        std::string name; // of the account, or of the channel
    };

    bool takeLogin(const Json::Value& result); // false without an identity
    void rememberLogin();
    void rememberAccount(const std::string& name, const std::string& password);
    static void removeAccount(std::map<int, Account>& accounts, int index);
    LoginElem& elemOf(int kind);
    std::string accountName() const;                // of the last request
    std::string activeAccount() const;              // of the last login
    int savedServer(const std::string& name) const; // 0 without one
    void load();
    bool save() const;
    static void saveAgreement(bool agreed);

    LastRequest request;
    std::map<std::string, std::map<int, int>> guideSteps; // account to steps done
    int loginId = 0;                                      // kind of the current login
    int curUseId = 0;                                     // account picked in the list
    std::string guid;                                     // second credential of the last request
    std::string userPhone;
    int children = 0;
    int cert = 0;
    bool verification = false; // of the real name
    engine::Weak<EventDelegate> delegate;
};
