#pragma once

#include "core/Chess.h"
#include "model/LoginInfo.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "platform/AutoUpdateScene.h"
#include "screens/login/AntiAddictionLayer.h"
#include "screens/login/EnterLayer.h"
#include "screens/login/NoticeLayer.h"
#include "screens/login/RoleCreateLayer.h"
#include "screens/login/SysLogoLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "tests/screens/login/LoginScreenTest.h"

// A player with nothing but his finger and his keyboard, from the game's start.
class JourneyTest : public LoginScreenTest {
protected:
    void SetUp() override {
        LoginScreenTest::SetUp();
        UserDefault::getInstance()->reload();
        options.patchMilliseconds = 1000; // long enough to be seen
        restartServer();
    }

    // As in a new process: only what is saved is left of the former game.
    void startGame() {
        NetPromptTool::getInstance()->StopGetNetPrompt();
        untilAnswered(); // a call that was cut off would keep its wait over the login
        application->removeAllFunctionLayer();
        frames(2);
        delete std::exchange(history, new History);
        ServerTool* servers = ServerTool::getInstance();
        servers->setCurServer(999);
        for (auto forget : {&ServerTool::setObjID, &ServerTool::setMarkCode, &ServerTool::setGameToken})
            (servers->*forget)("");
        kernel->didFinishLaunching();
        ASSERT_TRUE(shown<AntiAddictionLayer>());
        seconds(4.1f);
        ASSERT_FALSE(shown<AntiAddictionLayer>());
    }
    // How far the update's bar came until the login opened, in percent.
    float waitForLogin() {
        float furthest = 0;
        EXPECT_TRUE(until([&] {
            if (AutoUpdateScene* update = shown<AutoUpdateScene>())
                furthest = std::max(furthest, update->getLodingPercent());
            return shown<EnterLayer>() != nullptr;
        }));
        return furthest;
    }
    void type(const std::string& box, const std::string& text) { type(find<EditBox>(box, shown<EnterLayer>()), text); }
    void type(EditBox* box, const std::string& text) {
        tap(box);
        EditBox::typeText(text);
        EditBox::typeReturn();
    }
    void readNotice() {
        ASSERT_TRUE(opens<NoticeLayer>());
        tap(Vec2(480 + 220, 270 + 200));
        ASSERT_FALSE(shown<NoticeLayer>());
    }
    void fillInRegistration() {
        tap(find("agreementBox", shown<EnterLayer>()));
        tap(find("register", shown<EnterLayer>()));
        type("inputuser", "zhugeliang");
        type("inputpassword", "longzhong207");
    }
    // From the choice of a server to the city.
    void createRole() {
        ASSERT_TRUE(tapText(LL("jinruyouxi")));
        ASSERT_TRUE(opens<RoleCreateLayer>());
        type(boxesIn(shown<RoleCreateLayer>())[0], "诸葛孔明");
        tap(Vec2(480, 270 - 165 + 55));
        ASSERT_TRUE(opens<GameMainPage>());
    }
};
