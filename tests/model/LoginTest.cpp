/*
 * Checks logging in, the files that remember logins, receipts and consent, and the sealing of
 * passwords. A test sends a request and hands the reply to LoginInfo itself, so no server is
 * involved. The files lie in a TestFolder, and a second LoginInfo or UserDate made later stands
 * for a restart: what it knows must have come from there. Failures are expected to end in empty
 * results and not in exceptions.
 */
#include <sys/stat.h>

#include "core/ConfirmLayer.h"
#include "core/DeviceSecret.h"
#include "data/ModConst.h"
#include "model/LocalFile.h"
#include "model/LoginInfo.h"
#include "model/UserDate.h"
#include "screens/login/RealNameAuthenticationLayer.h"
#include "tests/core/ScreenTest.h"
#include "tests/engine/TestFolder.h"
#include "tests/model/Reply.h"

namespace {

// A complete reply: both ids are texts, and isReferCardid is false, which makes the real name form
// open.
const char* const kWelcome =
    R"({"result":{"objID":"7","markCode":"m","isReferCardid":false,"mobilePhoneNumber":"138","validate":""}})";

// The fixture is itself the listener passed to LoginInfo, and it records every result it is called
// with.
class LoginTest : public ScreenTest, public EventDelegate {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        folder = std::make_unique<TestFolder>();
    }
    void TearDown() override {
        folder = nullptr;
        ScreenTest::TearDown();
    }
    void connectingCallBack(int result) override { heard.push_back(result); }

    // The request must be sent first, since the reply itself names neither the account nor the
    // password.
    void logIn(LoginInfo& info, int type, int kind, const std::string& name, const std::string& password,
               const std::string& reply = kWelcome) {
        info.SendLoginOrRegister(type, kind, name, password, this);
        info.onHttpRequestCompleted(nullptr, replyOf(reply).get());
    }
    std::string content(const std::string& name) const {
        return FileUtils::getInstance()->getStringFromFile(*folder / name);
    }

    std::unique_ptr<TestFolder> folder;
    std::vector<int> heard;
};

// An account element has to exist already, because getLoginElem returns null when there is none.
std::vector<std::string> namesOf(LoginInfo& info) {
    std::vector<std::string> names;
    for (auto& [index, account] : info.getLoginElem(LoginInfo::account)->accounts) names.push_back(account["userName"]);
    return names;
}

} // namespace

TEST_F(LoginTest, SavedLoginsSurviveARestartAndHoldNoReadablePassword) {
    {
        // The block ends this object's life, so the one below can know the logins from the files
        // alone.
        LoginInfo info;
        logIn(info, LoginInfo::login, LoginInfo::account, "liubei", "peach-1");
        info.setCurLoginServers(3);
        info.setCurGuideState(11);
        logIn(info, LoginInfo::registering, LoginInfo::guest, "yk12", "guest-2");
        // The same name again replaces the password and adds no second entry, so the list stays at
        // two names.
        logIn(info, LoginInfo::login, LoginInfo::account, "liubei", "peach-3");
        info.saveAgreeLogin();
        EXPECT_EQ(info.getUserPhone(), "138");
        EXPECT_EQ(heard, (std::vector{1, 1, 1}));
    }
    LoginInfo info;
    EXPECT_EQ(namesOf(info), (std::vector<std::string>{"liubei", "yk12"}));
    EXPECT_EQ(info.getLoginElem(LoginInfo::account)->accounts[0]["passWord"], "peach-3");
    EXPECT_EQ(info.getLoginElem(LoginInfo::lastLogin)->getCurPassword(), "peach-3");
    EXPECT_EQ(info.getCurLoginSerVers(), 3);
    EXPECT_TRUE(info.getCurGuideState(11));
    EXPECT_FALSE(info.getCurGuideState(14));
    EXPECT_EQ(info.loadGuestLogin(), (std::map<int, std::string>{{1, "yk12"}, {2, "guest-2"}}));
    EXPECT_TRUE(info.loadMiAgreeLogin());

    // The log is searched together with the files, because a password could leak through either.
    std::string readable = content("login.dat") + content("guestLogin.dat");
    for (const std::string& line : logged) readable += line;
    for (const char* secret : {"peach-1", "peach-3", "guest-2"}) EXPECT_EQ(readable.find(secret), std::string::npos);
    struct stat key;
    ASSERT_EQ(stat((*folder / "device.key").c_str(), &key), 0);
    // The mask drops the file type bits. What remains must let the owner read and write and give
    // nobody else access.
    EXPECT_EQ(key.st_mode & 0777, 0600u);
}

TEST_F(LoginTest, ChannelPlayersAreKnownByTheirOpenId) {
    LoginInfo info;
    // For a channel the name is the channel's and the last argument is the open id, which then
    // also serves as the user name.
    logIn(info, LoginInfo::login, LoginInfo::google, "Google", "g-55");
    EXPECT_EQ(info.getLoginId(), LoginInfo::google);
    EXPECT_EQ(info.GetGuid(), "g-55");
    const LoginElem* last = info.getLoginElem(LoginInfo::lastLogin);
    EXPECT_EQ(last->getOpenId() + last->getCurUserName() + last->typeName, "g-55g-55Google");
    EXPECT_EQ(info.getLoginElem(LoginInfo::google)->accounts[0]["userName"], "g-55");
    EXPECT_EQ(info.getLoginElem(LoginInfo::account), nullptr);
}

TEST_F(LoginTest, TenAccountsAreKeptAndLaterOnesMoveUp) {
    LoginInfo info;
    // The names run from a to k. The eleventh pushes out the oldest, a.
    for (int i = 0; i < 11; ++i) logIn(info, LoginInfo::login, LoginInfo::account, std::string(1, 'a' + i), "p");
    info.removeUserLoginElemByName("nobody");
    info.removeUserLoginElemByName("c");
    EXPECT_EQ(info.getLoginElem(LoginInfo::lastLogin)->getCurUserName(), "k");
    // Removing the account used last also empties the name in lastLogin.
    info.removeUserLoginElemByName("k");
    EXPECT_EQ(info.getLoginElem(LoginInfo::lastLogin)->getCurUserName(), "");
    // Nothing is saved explicitly here, so the new object shows that the removals reached the
    // file: a, c and k are gone.
    LoginInfo next;
    EXPECT_EQ(namesOf(next), (std::vector<std::string>{"b", "d", "e", "f", "g", "h", "i", "j"}));
}

TEST_F(LoginTest, TheReplyDecidesWhatThePlayerSees) {
    // The counts expected after each reply. An error code opens a dialog with or without a
    // message. A result with a numeric objID and no markCode is not accepted, and an empty or
    // unreadable reply stays without any effect.
    const struct {
        const char* reply;
        size_t dialogs, forms, calls, saved;
    } cases[] = {
        {R"({"code":-1,"msg":"no"})", 1, 0, 0, 0},
        {R"({"code":-1})", 1, 0, 0, 0},
        {R"({"result":{"objID":7}})", 0, 0, 0, 0},
        {kWelcome, 0, 1, 1, 1},
        {R"({"result":{"objID":"7","markCode":"m","isReferCardid":true}})", 0, 0, 1, 1},
        {"{}", 0, 0, 0, 0},
        {"broken", 0, 0, 0, 0},
    };
    for (const auto& [reply, dialogs, forms, calls, saved] : cases) {
        SCOPED_TRACE(reply);
        // The old folder has to go first. Otherwise make_unique would build the new one while the
        // old one still exists.
        folder = nullptr;
        folder = std::make_unique<TestFolder>();
        heard.clear();
        LoginInfo info;
        logIn(info, LoginInfo::registering, LoginInfo::registration, "new", "p", reply);
        EXPECT_EQ(heard.size(), calls);
        // A saved login is held twice, in the list of its kind and as lastLogin.
        EXPECT_EQ(info.loginElems.size(), saved * 2);
        EXPECT_EQ(open<ConfirmLayer>().size(), dialogs);
        EXPECT_EQ(open<RealNameAuthenticationLayer>().size(), forms);
        // Dialogs left open would be counted again in the next case.
        for (Node* dialog : open<ConfirmLayer>()) dialog->removeFromParent();
        for (Node* form : open<RealNameAuthenticationLayer>()) form->removeFromParent();
    }
}

TEST_F(LoginTest, ABrokenFileIsEmptyAndLeavesTheOthers) {
    // The order matches the four answers in found below, so an index means the same file in both.
    const char* const files[] = {"login.dat", "guestLogin.dat", "agree.json", "iospay.dat"};
    // Thousands of open brackets test the parser's nesting, not just its syntax.
    const std::string deep(5000, '[');
    LoginInfo saved;
    logIn(saved, LoginInfo::registering, LoginInfo::guest, "yk12", "p");
    saved.saveAgreeLogin();
    UserDate().addReceipt("order", "receipt", "t1");
    for (const char* broken : files) {
        for (const std::string& damage : {std::string("{\"1\":"), std::string("[1]"), deep, std::string()}) {
            SCOPED_TRACE(std::string(broken) + ": " + damage.substr(0, 9));
            // Each damage is done to a copy, so the good files remain for the next round.
            // LoginInfo and UserDate are built after it and read the damaged set.
            const TestFolder copy;
            std::filesystem::copy(folder->path, copy.path);
            copy.write(broken, damage);
            logged.clear();
            LoginInfo info;
            UserDate receipts;
            const bool found[] = {info.getLoginElem(LoginInfo::account) != nullptr, !info.loadGuestLogin().empty(),
                                  info.loadMiAgreeLogin(), receipts.getPayInfo() != nullptr};
            // This compares pointers, which works because broken was taken from the same array.
            // Just the damaged file may come up empty.
            for (int i = 0; i < 4; ++i) EXPECT_EQ(found[i], files[i] != broken) << files[i];
            EXPECT_EQ(logged.size(), 1u);
        }
    }
}

TEST_F(LoginTest, FilesOfOlderVersionsAreReadAndSealedByTheNextSave) {
    // Passwords stand here in plain text. The stray 7, the entry without a name and the number
    // under 5 must not keep the good account from being read.
    folder->write(
        "login.dat",
        R"({"1":{"accounts":[{"userName":"a","passWord":"old-1"},7,{"passWord":"x"}]},"5":3,"guideSteps":[]})");
    folder->write("guestLogin.dat", R"({"gUserName":"yk","gPassWord":"old-2"})");
    LoginInfo info;
    EXPECT_EQ(info.getLoginElem(LoginInfo::account)->accounts.at(0)["passWord"], "old-1");
    EXPECT_EQ(info.loadGuestLogin()[2], "old-2");
    // Storing a guide step writes the whole login file again, and with it the old password in
    // sealed form.
    info.setCurGuideState(10);
    EXPECT_EQ(content("login.dat").find("old-1"), std::string::npos);
}

TEST(DeviceSecret, OpensForItsOwnerOnThisDeviceAlone) {
    TestFolder folder;
    const std::string sealed = sealSecret("口令", "liubei");
    EXPECT_EQ(openSecret(sealed, "liubei"), "口令");
    // Sealing the same text twice gives different results, so sealed texts cannot be compared to
    // see whether two secrets are equal.
    EXPECT_NE(sealSecret("口令", "liubei"), sealed);
    EXPECT_EQ(openSecret(sealSecret("", "liubei"), "liubei"), "");
    // The owner's name is part of the seal. Opening with another name gives an empty string.
    EXPECT_EQ(openSecret(sealed, "caocao"), "");
    // Places near the front, in the middle and near the end. The first lies behind the seven
    // characters of the prefix, so it is the content that changes.
    for (const size_t at : {size_t{10}, sealed.size() / 2, sealed.size() - 6}) {
        std::string changed = sealed;
        // Swapping A and B makes sure that the character really differs.
        changed[at] = changed[at] == 'A' ? 'B' : 'A';
        EXPECT_EQ(openSecret(changed, "liubei"), "") << at;
    }
    for (const char* text : {"", "sealed:", "sealed:AAAA", "plain"}) EXPECT_EQ(openSecret(text, "liubei"), "");
    folder.write("device.key", "short");
    // With an unusable key file the old secret is lost, but sealing and opening work again
    // afterwards.
    EXPECT_EQ(openSecret(sealed, "liubei"), "");
    EXPECT_EQ(openSecret(sealSecret("new", "liubei"), "liubei"), "new");
}

TEST(Receipts, SurviveARestartUntilTheyAreBooked) {
    TestFolder folder;
    // Every call uses a new object, so the second receipt must be added to what the file already
    // holds.
    UserDate().addReceipt("o1", "r1", "t1");
    UserDate().addReceipt("o2", "r2", "t2");
    UserDate receipts;
    // An unknown order must leave both receipts in place.
    receipts.deleteReceipt("unknown");
    receipts.deleteReceipt("o1");
    UserDate next;
    ASSERT_TRUE(next.getPayInfo());
    // With o1 booked, o2 is the next one handed out.
    EXPECT_EQ(next.getPayInfo()->getOrderID() + next.getPayInfo()->receipt, "o2r2");
    next.deleteReceipt("o2");
    EXPECT_EQ(UserDate().getPayInfo(), nullptr);
}
