/*
 * Plays two starts of the game in one test, the first with nothing saved and the second with what
 * the first left behind. The second start gets a new History, so the patch, the account in the
 * box, the server and the role can only come from saved data or from the server.
 */
#include "tests/screens/login/JourneyTest.h"

#include "model/PlayerInfo.h"
#include "screens/login/PrivacyAgreementLayer.h"
#include "screens/login/ServerPrecinctLayer.h"

TEST_F(JourneyTest, ANewPlayerComesToTheCityAndTheNextTimeWithOneTap) {
    startGame();
    EXPECT_GT(waitForLogin(), 0) << "the first start brings a patch";
    EXPECT_EQ(history->patchNumber, 1);
    fillInRegistration();
    picture("journey-register");
    tap(find("confirm", shown<EnterLayer>()));
    readNotice();
    EXPECT_FALSE(shown<EnterLayer>());
    picture("journey-servers");

    ASSERT_TRUE(tapText(LL("dianjihuanqu")));
    ASSERT_TRUE(shown<ServerPrecinctLayer>());
    ASSERT_TRUE(tapText("桃园结义"));
    EXPECT_FALSE(shown<ServerPrecinctLayer>());

    tap(find("agreementText", shown<SysLogoLayer>()));
    ASSERT_TRUE(shown<PrivacyAgreementLayer>());
    tap(Vec2(5, 535));
    ASSERT_FALSE(shown<PrivacyAgreementLayer>());
    // An ASSERT inside createRole returns from that helper alone; this wrapper ends the test as
    // well.
    ASSERT_NO_FATAL_FAILURE(createRole());
    EXPECT_FALSE(shown<SysLogoLayer>());
    EXPECT_EQ(history->playerInfo->getName(), "诸葛孔明");
    seconds(1);
    picture("journey-city");

    startGame();
    EXPECT_EQ(waitForLogin(), 0);
    EXPECT_EQ(find<EditBox>("inputuser", shown<EnterLayer>())->getText(), "zhugeliang");
    find<EditBox>("inputpassword", shown<EnterLayer>())->openKeyboard();
    // Return in the password box logs in, though no password was typed this time.
    EditBox::typeReturn();
    readNotice();
    EXPECT_TRUE(label("桃园结义")) << "where he played last";
    ASSERT_TRUE(tapText(LL("jinruyouxi")));
    ASSERT_TRUE(opens<GameMainPage>());
    EXPECT_EQ(history->playerInfo->getName(), "诸葛孔明");
}
