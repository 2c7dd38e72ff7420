// A mode that leads from its screen through the roster into a battle and back, on the veteran's account.
#pragma once

#include "model/BattleField.h"
#include "model/JsonFields.h"
#include "net/NetForm.h"
#include "screens/roster/ActorListLayer.h"
#include "server/Clock.h"
#include "tests/battle/BattleTest.h"

class ModeTest : public BattleTest {
protected:
    // On a Monday: what a mode offers often follows from the week.
    void SetUp() override {
        constexpr long kMondayNoon = 1799035200;
        ServerTest::SetUp();
        options.clock->advance(kMondayNoon - options.clock->now());
        logInVeteran();
    }
    // Null when it is refused.
    Json::Value ask(const char* function, const NetForm& form = NetForm::ofPlayer()) {
        Json::Value answer;
        ITools::getInstance()->call(function, form, scene, [&answer](const Json::Value& result) { answer = result; });
        EXPECT_TRUE(untilAnswered());
        return answer;
    }
    void press(const std::string& name, const char* screenName) {
        ASSERT_TRUE(opened(screenName)) << screenName;
        tapOn(name, opened(screenName));
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
    void goToWeekday(int weekday) {
        options.clock->advance(leftOf(kWeek, options.clock->now()) + (weekday - 1) * kDay + kHour);
    }
    ActorListLayer& roster() const { return *static_cast<ActorListLayer*>(opened("ActorListLayer")); }
    static std::string text(const char* name) { return find<Label>(name)->getString(); }

    void enterBattle(const std::map<int, int>& team) {
        roster().addHangUpActorListData(team);
        tapOn("battleBtn", &roster());
        ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
        skipStory();
        ASSERT_TRUE(runUntil(awaitsPlayer));
        frames(2);
        picture(Fmt("battle-%d", history->battleType));
    }
    void winBattle(const char* panel) {
        history->autoBattle = 1;
        ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 90000));
        ASSERT_TRUE(until([panel] { return find(panel) != nullptr; }));
        run(120);
        frames(2);
        picture(Fmt("battle-%d-%s", history->battleType, panel));
        tapOn("confirm", find(panel));
        ASSERT_TRUE(runUntil([this] { return opened("GameMainPage"); }, 200));
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
    int mailsTitled(const std::string& title) {
        const Json::Value mails = ask("getAllEmail")["allEmail"];
        return static_cast<int>(
            std::count_if(mails.begin(), mails.end(), [&](const Json::Value& mail) { return mail["title"] == title; }));
    }
};
