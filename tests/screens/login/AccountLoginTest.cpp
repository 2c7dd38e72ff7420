/*
 * Plays through the login form as a player would, against a test server, and looks at what he is
 * told, which fields stay filled and how many logins went through. A registration counts in
 * loginCount like a login, so the expected numbers include the accounts a test registers first.
 * Later steps of a test build on what earlier ones saved on the device: the last login fills the
 * form, and saved accounts bring up the button that opens their list.
 */
#include <gmock/gmock.h>

#include "core/ChessFile.h"
#include "core/ConfirmLayer.h"
#include "core/GameSettings.h"
#include "model/LocalFile.h"
#include "screens/login/PromptLayer.h"
#include "screens/login/UserNameTableView.h"
#include "tests/screens/login/AccountTest.h"

using testing::HasSubstr;
using testing::Not;

namespace {

class AccountLoginTest : public AccountTest {
protected:
    // Looks only at the last child of the scene and gives an empty string when that is no
    // ConfirmLayer, so a test can ask it again and again while it waits.
    std::string dialogText() const {
        const auto* dialog = dynamic_cast<ConfirmLayer*>(scene->getChildren().back());
        return dialog ? find<Text>("text", const_cast<ConfirmLayer*>(dialog))->getString() : "";
    }
    static std::string accountNamed(Node* list, int row) {
        return static_cast<UserNameTableView*>(list)->getMapName(row).getName();
    }
};

} // namespace

TEST_F(AccountLoginTest, ANewPlayerRegistersAndLaterLogsInWithOneTap) {
    EnterLayer* screen = showLogin();
    // No account is saved yet, so there is no list to pull down.
    EXPECT_FALSE(find("pullDown", screen)->isVisible());
    click("register", screen);
    EXPECT_EQ(told(), LL("noagree"));
    click("agreementBox", screen);
    click("register", screen);
    EXPECT_FALSE(find("login", screen)->isVisible());
    type("inputuser", "zhaozilong", screen);
    type("inputpassword", "Changban_208", screen);
    click("confirm", screen);
    ASSERT_TRUE(until([&] { return loginCount == 1; })) << told();
    frames();
    EXPECT_FALSE(opened<EnterLayer>());
    EXPECT_EQ(told(), LL("registersucceed"));

    screen = showLogin();
    EXPECT_EQ(typed("inputuser", screen), "zhaozilong");
    EXPECT_TRUE(find("pullDown", screen)->isVisible());
    click("login", screen);
    ASSERT_TRUE(until([&] { return loginCount == 2; })) << told();
    frames();
    EXPECT_FALSE(opened<EnterLayer>());
    // A piece of the password is enough here: it must not be found in any logged line.
    for (const std::string& line : logged) EXPECT_THAT(line, Not(HasSubstr("Changban")));
}

TEST_F(AccountLoginTest, TheFirstWrongFieldIsToldAndNothingIsSent) {
    struct Case {
        const char *account, *password;
        const char* complaint;
    };
    // The account is checked first, then the password, and the consent last: the final case passes
    // both fields and fails only because the agreement was never ticked. Five characters are too
    // few for either field, while six are enough.
    constexpr Case kCases[] = {
        {"", "", "zhanghaocuowu"},
        {"abcde", "123456", "zhanghaocuowu"},
        {"abc-def", "123456", "zhanghaocuowu"},
        {"abcdef", "12345", "mimacuowu"},
        {"abcdef", "12 456", "mimacuowu"},
        {"刘备玄德", "123456", "zhanghaocuowu"},
        {"[abc_def]", "123456", "noagree"},
    };
    EnterLayer* screen = showLogin();
    for (const Case& given : kCases) {
        // Otherwise a message left from the case before could pass for this one's.
        forgetTold();
        fill("inputuser", given.account, screen);
        fill("inputpassword", given.password, screen);
        click("login", screen);
        EXPECT_EQ(told(), LL(given.complaint)) << given.account << " " << given.password;
    }
    EXPECT_TRUE(readLocalFile("agree.json").empty());
}

TEST_F(AccountLoginTest, AWrongPasswordLeavesTheFormAsItWas) {
    registerAccount("guanyunchang", "greendragon");
    EnterLayer* screen = showLogin();
    type("inputpassword", "wrongpassword", screen);
    click("login", screen);
    ASSERT_TRUE(until([&] { return !dialogText().empty(); }));
    EXPECT_EQ(dialogText(), "账号或密码有误。");
    EXPECT_EQ(opened<EnterLayer>(), screen);
    EXPECT_EQ(typed("inputpassword", screen), "wrongpassword");
    // The one login counted is that of the registration.
    EXPECT_EQ(loginCount, 1);
}

TEST_F(AccountLoginTest, ThePasswordIsNotSentWhereOthersCanReadIt) {
    registerAccount("guanyunchang", "greendragon");
    EnterLayer* screen = showLogin();
    // An address without encryption: the client has to stop by itself, before any request is
    // opened.
    GameSettings::getInstance().set("cloudHost", "http://game.example.com");
    click("login", screen);
    EXPECT_EQ(told(), LL("lianjiebuanquan"));
    EXPECT_EQ(HttpClient::getInstance()->getOpenRequests(), 0);
    // With the test server's hosts set again the same form goes through; the first of the two
    // logins was the registration.
    server->setGameHosts();
    click("login", screen);
    ASSERT_TRUE(until([&] { return loginCount == 2; })) << told();
}

TEST_F(AccountLoginTest, RegistrationIsAskedForConsentAnewWhereTheBuildWantsIt) {
    funConst->XieyiSelectCancel = true;
    // Consent is saved beforehand, yet with XieyiSelectCancel set the step to registration must
    // drop it, so even valid fields end in noagree.
    history->loginInfo->saveAgreeLogin();
    EnterLayer* screen = showLogin();
    click("register", screen);
    EXPECT_FALSE(history->loginInfo->loadMiAgreeLogin());
    type("inputuser", "zhangyide", screen);
    type("inputpassword", "serpentspear", screen);
    click("confirm", screen);
    EXPECT_EQ(told(), LL("noagree"));

    // Without a login to go back to, what was typed stays.
    click("back", screen);
    EXPECT_TRUE(find("login", screen)->isVisible());
    EXPECT_FALSE(find("pullDown", screen)->isVisible());
    EXPECT_EQ(typed("inputuser", screen), "zhangyide");
}

TEST_F(AccountLoginTest, GuestsGetAPasswordThatNobodyCanGuess) {
    history->loginInfo->saveAgreeLogin();
    std::set<std::string> passwords;
    for (int guest = 1; guest <= 2; ++guest) {
        // Without the saved guest the next one is registered anew.
        ChessRemoveFile("guestLogin.dat");
        std::srand(1); // what a guess could start from
        EnterLayer* screen = showLogin();
        screen->callBackGuest(nullptr);
        ASSERT_TRUE(until([&] { return loginCount == guest; })) << dialogText();
        frames();
        passwords.insert(history->loginInfo->loadGuestLogin()[2]);
    }
    // Both guests started from the same seed, so passwords drawn from std::rand would be equal and
    // the set would hold one.
    EXPECT_EQ(passwords.size(), 2u);
    EXPECT_EQ(passwords.begin()->size(), 16u);

    showLogin()->callBackGuest(nullptr); // with what was saved
    EXPECT_TRUE(until([&] { return loginCount == 3; }));
}

// --- the accounts of this device ------------------------------------------------

TEST_F(AccountLoginTest, ASavedAccountIsPickedFromTheList) {
    registerAccount("liuxuande", "peachgarden1");
    registerAccount("guanyunchang", "peachgarden2");
    EnterLayer* screen = showLogin();
    auto* password = find<EditBox>("inputpassword", screen);
    auto* list = find<UserNameTableView>("savedAccounts", screen);
    click("pullDown", screen);
    EXPECT_TRUE(list->isVisible());
    // The list and the password field exclude each other: the field is off while the list is open
    // and on again however the list closes.
    EXPECT_FALSE(password->isEnabled());
    click("pullDown", screen);
    EXPECT_FALSE(list->isVisible());
    EXPECT_TRUE(password->isEnabled());

    click("pullDown", screen);
    tap(Vec2(20, 20)); // beside it
    EXPECT_FALSE(list->isVisible());
    EXPECT_TRUE(password->isEnabled());

    click("pullDown", screen);
    // Rows keep the order of registration, so row0 is not the last login that the form starts
    // with; picking it fills in both fields.
    tap(find("row0", list)->getChildren().front()); // its name
    EXPECT_FALSE(list->isVisible());
    EXPECT_EQ(typed("inputuser", screen), "liuxuande");
    EXPECT_EQ(password->getText(), "peachgarden1");
    click("login", screen);
    EXPECT_TRUE(until([&] { return loginCount == 3; }));
}

TEST_F(AccountLoginTest, ADeletedAccountIsForgottenOnceThePlayerConfirms) {
    for (const char* name : {"liuxuande", "guanyunchang", "zhangyide"}) registerAccount(name, "peachgarden");
    EnterLayer* screen = showLogin();
    auto* list = find<UserNameTableView>("savedAccounts", screen);
    click("pullDown", screen);
    click("delete", find("row1", list));
    ASSERT_TRUE(opened<PromptLayer>());
    click("cancel", opened<PromptLayer>());
    EXPECT_FALSE(opened<PromptLayer>());
    EXPECT_TRUE(list->isVisible());
    EXPECT_EQ(list->itemCount(), 3);

    // The middle account goes this time, and the form keeps the last login, which was another one.
    click("delete", find("row1", list));
    click("confirm", opened<PromptLayer>());
    EXPECT_FALSE(opened<PromptLayer>());
    EXPECT_FALSE(list->isVisible());
    EXPECT_EQ(typed("inputuser", screen), "zhangyide"); // the last login
    ASSERT_EQ(list->itemCount(), 2);
    EXPECT_EQ(accountNamed(list, 0), "liuxuande");
    EXPECT_EQ(accountNamed(list, 1), "zhangyide");

    click("pullDown", screen);
    // Now row1 is the last login itself, so the form has to be emptied.
    click("delete", find("row1", list));
    click("confirm", opened<PromptLayer>());
    EXPECT_EQ(typed("inputuser", screen), "");
    // A new LoginInfo shows what was saved, not what the running game still holds in memory.
    EXPECT_EQ(LoginInfo().getLoginElem(LoginInfo::account)->accounts.size(), 1u); // on the device, too
}
