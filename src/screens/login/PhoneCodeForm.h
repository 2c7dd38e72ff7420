#pragma once

#include "net/NetForm.h"
#include "screens/login/AccountForm.h"

class PictureButton;

// A dialog that changes something about the account once the player has typed the code
// that was sent to his phone. He may ask for another code after a minute.
class PhoneCodeForm : public AccountForm {
public:
    const char* className() const override { return "PhoneCodeForm"; }

protected:
    enum Box { kPhone, kCode };
    enum Request { kSendCode, kConfirm };
    static constexpr size_t kPhoneLength = 11;

    // The handler of both buttons.
    virtual void sendClick(Request request) = 0;
    virtual void SendUserPhone(int type) = 0;

    void addPanel(const char* titleKey);
    EditBox* addPanelBox(int id, const Size& size, float top, const char* hintKey, float hintSize, int longest = 15,
                         bool isPassword = false);
    void addCodeButton(float height, float top, float fontSize);
    void moveCodeRow(float top);
    void addConfirmButton(const char* captionKey);

    // Also that nobody can read on the way what the form sends.
    bool isPhoneFine(const char* emptyComplaint) const;
    void requestCode();
    // The fields that prove the player, as the server reads them.
    static NetForm provingForm(const std::string& account, const std::string& password, int type,
                               const std::string& phone);

    Scale9Sprite* panel = nullptr;

private:
    void updateTime(float elapsed);

    PictureButton* codeButton = nullptr;
    Label* codeLabel = nullptr;
    int countdown = 0; // seconds until the next code may be asked for
};
