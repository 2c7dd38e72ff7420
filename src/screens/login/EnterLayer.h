#pragma once

#include "screens/login/AccountForm.h"

class PictureButton;
class AgreementTick;
class UserNameTableView;

// Logs the player into an account of the game's own, or registers one in the same panel.
// Accounts that were used on this device are offered to pick. The opener hears
// updateState() once the player is logged in.
class EnterLayer : public AccountForm {
public:
    static EnterLayer* create(EventDelegate* opener) { return createRef<EnterLayer>(opener); }
    const char* className() const override { return "EnterLayer"; }
    EnterLayer();

    using YxLayer::init;
    virtual bool init(EventDelegate* delegate);

    // 1 and 2: the player is logged in.
    void connectingCallBack(int result) override;
    // The list of accounts was closed.
    void ChildCloseLayer(int) override;
    // An account to fill in: 0 its name, 1 its password.
    void updateRTDate(std::string account) override;
    void updateRTDate(std::map<int, std::string> login) override;

    // --- without a button of their own ------------------------------------
    void callBackGuest(Ref*);  // an account that is made for him
    void callBackGuest2(Ref*); // takes the account's field for an open id
    void callBackUserClean(Ref*);
    void callBackPassClean(Ref*);
    void onHttpRequestCompleted(Node*, void* response);
    void removeWaitLayer(float); // as a timer

private:
    enum Box { kAccount, kPassword };
    enum Request { kLogIn, kRegister };

    void initControl();
    void addFields();
    void addButtons();
    void addLinks();
    void addSavedAccounts();

    void callBackRequest(Request request);
    void callBackRegister();
    void callBackScene();
    static bool isRegistrationOpen();
    void updateMenu();
    void clear(Box box, const char* hint);
    void showRegistration(bool shown);
    void fillIn(const std::string& account, const std::string& password);
    void closeSavedAccounts();
    void finish(); // tells the opener and closes

    Sprite* panel = nullptr;
    Sprite* divider = nullptr;
    PictureButton* registerButton = nullptr;
    PictureButton* loginButton = nullptr;
    PictureButton* guestButton = nullptr;
    PictureButton* confirmButton = nullptr;
    PictureButton* backButton = nullptr;
    PictureButton* pullDownButton = nullptr;
    AgreementTick* agreement = nullptr;
    UserNameTableView* savedAccounts = nullptr;
    bool hasRegistered = false; // was in the registration once
    bool hasReturned = false;   // and left it
};
