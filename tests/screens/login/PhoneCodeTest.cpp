/*
 * Tests the dialogs that need a code sent to a phone, for binding a number, changing it and
 * replacing a forgotten password, and the page address for deleting an account. The fixture
 * registers one player first, so each test begins logged in with a login count of 1. A code is
 * asked for by button and then read from the server's log. Complaints made by a dialog itself are
 * read at once, while answers from the server are waited for.
 */
#include <gmock/gmock.h>

#include "core/GameSettings.h"
#include "net/ServerTool.h"
#include "screens/login/ChangePassLayer.h"
#include "screens/login/DeleteLayer.h"
#include "screens/login/UserPhoneLayer.h"
#include "tests/screens/login/AccountTest.h"

using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char* kPhone = "13800138000";
constexpr const char* kNewPhone = "13900139000";

class PhoneCodeTest : public AccountTest {
protected:
    void SetUp() override {
        AccountTest::SetUp();
        registerAccount("zhugekongming", "oldpassword");
    }
    UserPhoneLayer* showPhone(int mode) { return show(UserPhoneLayer::create(mode, this)); }
    std::string askForCode(Node* dialog) {
        click("getNum", dialog);
        return receivedCode();
    }
    void bindPhone() {
        UserPhoneLayer* dialog = showPhone(UserPhoneLayer::kBind);
        type("shoujihao", kPhone, dialog);
        // The code is asked for while the arguments are evaluated, before type touches the box.
        // The number must already be in the dialog by then.
        type("yanzhengma", askForCode(dialog), dialog);
        click("confirm", dialog);
        ASSERT_TRUE(until([&] { return !opened<UserPhoneLayer>(); })) << told();
    }
};

} // namespace

TEST_F(PhoneCodeTest, AForgottenPasswordIsReplacedWithACode) {
    bindPhone();
    EXPECT_EQ(history->loginInfo->getUserPhone(), kPhone);
    EXPECT_EQ(told(), LL("shoujihaook"));

    EnterLayer* login = showLogin();
    click("forgot", login);
    auto* dialog = opened<ChangePassLayer>();
    ASSERT_TRUE(dialog);
    type("inputuser", "zhugekongming", dialog);
    type("qsrxmm", "newpassword", dialog);
    type("shoujihaoown", kPhone, dialog);
    const std::string code = askForCode(dialog);
    // One digit too many makes the code wrong. The right one is accepted afterwards, so a failed
    // attempt doesn't use it up.
    type("yanzhengma", "1" + code, dialog);
    click("confirm", dialog);
    ASSERT_TRUE(until([&] { return told() == "验证码有误。"; }));
    EXPECT_TRUE(opened<ChangePassLayer>());
    type("yanzhengma", code, dialog);
    click("confirm", dialog);
    ASSERT_TRUE(until([&] { return !opened<ChangePassLayer>(); })) << told();
    EXPECT_EQ(told(), std::string(LL("czmm")) + LL("chenggong"));
    // The login screen stayed open under the dialog and receives the new password, so the next tap
    // logs in without typing.
    EXPECT_EQ(typed("inputpassword", login), "newpassword");
    click("login", login);
    // The registration in SetUp was the first login, this is the second.
    EXPECT_TRUE(until([&] { return loginCount == 2; }));
    // The old and the new password both contain this word, so one search covers the two.
    for (const std::string& line : logged) EXPECT_THAT(line, Not(HasSubstr("password")));
}

TEST_F(PhoneCodeTest, ABoundPhoneIsReplacedByAnother) {
    bindPhone();
    UserPhoneLayer* dialog = showPhone(UserPhoneLayer::kChange);
    type("shoujihaoold", kPhone, dialog);
    type("yanzhengma", "000000", dialog);
    type("shoujihaonew", kPhone, dialog);
    click("confirm", dialog);
    // Read without waiting, as the dialog itself refuses a new number equal to the old one. The
    // made-up code isn't complained about.
    EXPECT_EQ(told(), LL("shoujihaoagain"));
    type("shoujihaonew", kNewPhone, dialog);
    type("yanzhengma", askForCode(dialog), dialog);
    click("confirm", dialog);
    ASSERT_TRUE(until([&] { return !opened<UserPhoneLayer>(); })) << told();
    EXPECT_EQ(history->loginInfo->getUserPhone(), kNewPhone);
    // bindPhone accounts for two of these and this dialog for the other two; the refused attempt
    // added none.
    EXPECT_EQ(refreshCount, 4); // for two codes and two numbers
}

TEST_F(PhoneCodeTest, TheNextCodeMustWaitAMinute) {
    UserPhoneLayer* dialog = showPhone(UserPhoneLayer::kBind);
    type("shoujihao", kPhone, dialog);
    auto* button = find<MenuItem>("getNum", dialog);
    auto* label = find<Label>("timeLab", dialog);
    click("getNum", dialog);
    EXPECT_FALSE(button->isEnabled());
    const auto pass = [this](int time) {
        // Ten steps of 0.1 make a second.
        for (int i = 0; i < time * 10; ++i) director->step(0.1f);
    };
    // Float steps may add up to slightly less or more than a second, so checks right on its edge
    // could go either way. After this shift the label reads 59s after one second and 0s after
    // sixty, and the button returns after sixty-one.
    frames(3); // past the start of a second
    pass(1);
    EXPECT_EQ(label->getString(), "59s");
    pass(59);
    EXPECT_EQ(label->getString(), "0s");
    pass(1);
    EXPECT_EQ(label->getString(), LL("hqyzm"));
    EXPECT_TRUE(button->isEnabled());
}

TEST_F(PhoneCodeTest, TheFirstWrongFieldOfANewPasswordIsTold) {
    struct Case {
        const char *account, *phone, *code, *password;
        const char* complaint;
    };
    // Each row mends the field the row before was refused for and leaves the next one wrong, which
    // fixes the order of the checks: account, phone, code, password. The third row has ten digits
    // where kPhone has eleven.
    constexpr Case kCases[] = {
        {"abcde", "", "", "", "zhanghaocuowu"},
        {"zhugekongming", "", "", "", "shoujihaoown"},
        {"zhugekongming", "1380013800", "", "", "shoujihaoreal"},
        {"zhugekongming", kPhone, "", "", "yanzhengma"},
        {"zhugekongming", kPhone, "123456", "", "qsrxmm"},
        {"zhugekongming", kPhone, "123456", "short", "mimacuowu"},
    };
    auto* dialog = show(ChangePassLayer::create(nullptr));
    for (const Case& given : kCases) {
        // Old prompts are removed, so that told can't return the complaint of an earlier row.
        forgetTold();
        fill("inputuser", given.account, dialog);
        fill("shoujihaoown", given.phone, dialog);
        fill("yanzhengma", given.code, dialog);
        fill("qsrxmm", given.password, dialog);
        click("confirm", dialog);
        EXPECT_EQ(told(), LL(given.complaint));
    }
    // The boxes still hold the last row. Its number no longer matches the bound one, and this is
    // told before the password that is too short.
    history->loginInfo->setUserPhone(kNewPhone);
    forgetTold();
    click("confirm", dialog);
    EXPECT_EQ(told(), LL("shoujihaoown"));
}

TEST_F(PhoneCodeTest, PasswordsAreNotSentWhereOthersCanReadThem) {
    // Set only now, because SetUp needed the local server to register the player.
    GameSettings::getInstance().set("cloudHost", "http://game.example.com");
    UserPhoneLayer* dialog = showPhone(UserPhoneLayer::kBind);
    type("shoujihao", kPhone, dialog);
    click("confirm", dialog);
    EXPECT_EQ(told(), LL("lianjiebuanquan"));
}

TEST_F(PhoneCodeTest, TheTokenGoesOnlyToAPageInsideTheGameOverAnEncryptedLine) {
    // The plus sign shows whether the token is encoded: left as it is, it could be read as a space
    // in a query.
    ServerTool::getInstance()->setGameToken("a+b");
    const std::string player = "game=2&username=zhugekongming";
    EXPECT_EQ(DeleteLayer::pageAddress("https://a.com", true), "https://a.com/userLogout?token=a%2Bb&" + player);
    EXPECT_EQ(DeleteLayer::pageAddress("https://a.com", false), "https://a.com/userLogout?" + player);
    // Over plain http to the local machine the page may open, but without the token even inside
    // the game. To another host over http there is no address at all.
    EXPECT_EQ(DeleteLayer::pageAddress("http://127.0.0.1:80", true), "http://127.0.0.1:80/userLogout?" + player);
    EXPECT_EQ(DeleteLayer::pageAddress("http://a.com", true), "");

    auto* screen = show(DeleteLayer::create());
    click("btn_re", screen);
    click("btn_close", screen);
    EXPECT_FALSE(opened<DeleteLayer>());
    // Looks for the encoded form, as the token would appear in a logged page address.
    for (const std::string& line : logged) EXPECT_THAT(line, Not(HasSubstr("a%2Bb")));
}
