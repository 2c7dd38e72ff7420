/*
 * Checks the age notice, the real name form, the rule for addresses that may receive passwords,
 * and the sign-in screens for other countries. The fixture is itself the listener handed to the
 * login and to the form, and it gathers their results in one list. A test that uses both has to
 * empty that list in between.
 */
#include "core/GameSettings.h"
#include "model/LoginInfo.h"
#include "net/PrivateAddress.h"
#include "screens/login/AgeChildrenCell.h"
#include "screens/login/AgeChildrenLayer.h"
#include "screens/login/AppleEnterLayer.h"
#include "screens/login/GoogleEnterLayer.h"
#include "screens/login/RealNameAuthenticationLayer.h"
#include "tests/screens/login/LoginScreenTest.h"
#include "ui/dialogs/DJPopLayer.h"

namespace {

class NoticesAndFormsTest : public LoginScreenTest, public EventDelegate {
protected:
    void connectingCallBack(int result) override { heard.push_back(result); }
    std::vector<int> heard;
};

constexpr const char* kCard = "11010519491231002X";

} // namespace

TEST_F(NoticesAndFormsTest, TheAgeNoticeIsReadFromItsFirstLineAndClosesBesideItsPanel) {
    application->AddFunctionLayer(AgeChildrenLayer::create());
    frames();
    const std::string text = LL("morvaneshilingertInfo");
    // The text is cut at its first '&', and the piece before it is expected as a label of its own.
    Label* first = label(text.substr(0, text.find('&')));
    ASSERT_TRUE(first);
    // The sum gives 439 as the upper edge of the first line. A label 20 high would thus have its
    // centre at 429, give or take 1.
    EXPECT_NEAR(centreOf(first).y, 270 - 190 + 360 - 1 - first->getContentSize().height / 2, 1);
    tap(Vec2(480, 270));
    EXPECT_TRUE(shown<AgeChildrenLayer>());
    // The finger comes down on the panel and goes up beside it, and the notice closes, while the
    // tap in the middle left it open.
    press(Vec2(225, 270)); // between the text and the edge
    release(Vec2(20, 270));
    EXPECT_FALSE(shown<AgeChildrenLayer>());

    const float height = AgeChildrenCell::create()->getCellHeight();
    EXPECT_GT(height, 100);
    // The flag is set before the layer is created, which then shows another text.
    funConst->MiChannel = true;
    application->AddFunctionLayer(AgeChildrenLayer::create());
    const std::string other = LL("morvaneshilingertInfo16");
    EXPECT_TRUE(label(other.substr(0, other.find('&'))));
}

TEST_F(NoticesAndFormsTest, ARealNameIsProvedToTheServer) {
    history->loginInfo->SendLoginOrRegister(LoginInfo::registering, LoginInfo::registration, "honest01", "peach01",
                                            this);
    ASSERT_TRUE(until([this] { return !heard.empty(); }));
    // Drops the result of the registration, so that what is heard later comes from the form.
    heard.clear();
    // Starts from false, or the check for true at the end would prove nothing.
    history->loginInfo->setVerification(false);
    application->AddFunctionLayer(RealNameAuthenticationLayer::create(this));
    frames();
    auto* form = shown<RealNameAuthenticationLayer>();
    const std::vector<EditBox*> boxes = boxesIn(form);
    ASSERT_EQ(boxes.size(), 2u);
    const struct {
        const char *name, *card, *fault;
    } refused[] = {
        {"", "?", "mingchengbnk"}, {" ", kCard, "feifazifu"}, {"刘备", "", "errorcode"}, {"刘备", "12 3", "errorcode"}};
    for (const auto& [name, card, fault] : refused) {
        boxes[0]->setText(name);
        boxes[1]->setText(card);
        form->clickConfirm();
        EXPECT_TRUE(label(LL(fault))) << fault;
        passPrompt();
    }
    // The form's own check is loose: it refuses an empty number and one with a space in it, but
    // lets even "***" through. Whether a number is real is for the server to say.
    for (const char* card : {"x", "***", "0", "123X"}) EXPECT_TRUE(RealNameAuthenticationLayer::checkDataUsable(card));

    // The server looks closer.
    boxes[1]->setText("123x");
    form->clickConfirm();
    ASSERT_TRUE(opens<DJPopLayer>());
    shown<DJPopLayer>()->removeFromParent();
    EXPECT_FALSE(history->loginInfo->getVerification());
    // A refusal is shown to the player only; the listener hears nothing until the proof succeeds.
    EXPECT_TRUE(heard.empty());

    // The first box still holds the name from the last row of the table, so only the number
    // changes.
    boxes[1]->setText(kCard);
    form->clickConfirm();
    ASSERT_TRUE(until([this] { return !shown<RealNameAuthenticationLayer>(); }));
    EXPECT_TRUE(history->loginInfo->getVerification());
    EXPECT_EQ(heard, std::vector{1});
    // The password sent with the registration must not turn up in a logged line.
    for (const std::string& line : logged) EXPECT_EQ(line.find("peach01"), std::string::npos);
}

TEST_F(NoticesAndFormsTest, StoredPasswordsGoNowhereInTheClear) {
    const struct {
        const char* url;
        bool isPrivate;
    } cases[] = {
        {"https://game.example.com/api", true},
        {"http://127.0.0.1:8750", true},
        {"http://localhost/x", true},
        {"http://[::1]:80", true},
        {"http://game.example.com", false},
        {"http://127.0.0.1.example.com", false},
        {"http://127.0.0.1@example.com", false},
        {"http://127.0.0.1:1@example.com/", false},
        {"", false},
        {"ftp://127.0.0.1", false},
        {"http://[::1].example.com", false},
        {"http://example.com\\@127.0.0.1", false},
    };
    for (const auto& [url, isPrivate] : cases) EXPECT_EQ(isPrivateAddress(url), isPrivate) << url;

    application->AddFunctionLayer(RealNameAuthenticationLayer::create(nullptr));
    auto* form = shown<RealNameAuthenticationLayer>();
    boxesIn(form)[0]->setText("刘备");
    boxesIn(form)[1]->setText(kCard);
    // Changed before the confirmation. Name and number are both acceptable here, so the complaint
    // can only be about the connection.
    GameSettings::getInstance().set("cloudHost", "http://game.example.com");
    form->clickConfirm();
    EXPECT_TRUE(label(LL("lianjiebuanquan")));
    server->setGameHosts();
}

TEST_F(NoticesAndFormsTest, ScreensOfOtherCountriesOfferTheirSignIns) {
    application->AddFunctionLayer(GoogleEnterLayer::create());
    application->AddFunctionLayer(AppleEnterLayer::create());
    frames(20);
    EXPECT_TRUE(find("img_google"));
    EXPECT_TRUE(find("img_facebook"));
    // Both screens lie on top of each other, and a tap on either button must leave both open.
    tap(find("btn_ap"));
    tap(find("btn_go"));
    EXPECT_TRUE(shown<AppleEnterLayer>());
    EXPECT_TRUE(shown<GoogleEnterLayer>());
}
