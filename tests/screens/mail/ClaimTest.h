#pragma once

#include "core/Fmt.h"
#include "net/ITools.h"
#include "net/NetPromptTool.h"
#include "tests/ServerTest.h"

// For rewards that are claimed on a screen: mails and achievements.
class ClaimTest : public virtual ServerTest {
protected:
    // Past the screens; null when the server refuses.
    Json::Value ask(const char* function, const NetForm& form = NetForm::ofPlayer()) {
        Json::Value answer;
        ITools::getInstance()->call(function, form, scene, [&answer](const Json::Value& result) { answer = result; });
        EXPECT_TRUE(untilAnswered());
        return answer;
    }
    void poll() {
        NetPromptTool::getInstance()->StartSendNetData(0);
        ASSERT_TRUE(untilAnswered());
    }

    void chooseFromChests(const std::vector<int>& choices) {
        Node* chooser = opened("SelectAllTreasureLayer");
        ASSERT_TRUE(chooser);
        for (int chest = 0; chest < std::ssize(choices); ++chest) {
            tapOn(Fmt("goodBg%d", chest), chooser);
            tapOn(Fmt("candidate%d", choices[chest]), opened("SelectTreasureLayer"));
            tapOn("menuSp", opened("SelectTreasureLayer"));
            tapOn("confirm", opened("SelectTreasureNoticeLayer"));
        }
        tapOn("confirm", chooser);
        if (Node* question = opened("SelectTreasureNoticeLayer")) tapOn("confirm", question);
        ASSERT_TRUE(untilAnswered());
    }

    static int owned(int goodsId) {
        int count = 0;
        for (int i = 0; i < history->bagGoods.size(); ++i) count += history->bagGoods.elementAt(i)->goodsId == goodsId;
        return count;
    }
    // As the veteran.
    void logInAgain() {
        application->removeAllFunctionLayer();
        restartServer();
        logInVeteran();
    }
};
