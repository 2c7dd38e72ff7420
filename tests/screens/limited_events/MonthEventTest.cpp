// The month event from the city's button on: its hub and calendar, and the activities without battles.
#include "model/AcCalendarData.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "server/LimitedLoop.h"
#include "tests/ServerTest.h"

namespace {

LimitedLoopDataModel& event() { return *LimitedLoopDataModel::getInstance(); }

class MonthEvent : public ServerTest {
protected:
    // On a day of the round, from 1.
    void SetUp() override {
        ServerTest::SetUp();
        goToDay(2);
    }
    void goToDay(int day) {
        const long now = options.clock->now();
        options.clock->advance(monthRound(now).end - now + (day - 1) * kDay + kHour);
    }
    void openHub() {
        application->removeAllFunctionLayer();
        GetNetDateTool::getInstance()->sendLimitedLoopRequest();
        settle();
    }
    void press(const std::string& name, Node* root) {
        ASSERT_TRUE(root) << name;
        tapOn(name, root);
        settle();
    }
    void press(const std::string& name, const char* screenName) { press(name, opened(screenName)); }
    void settle() {
        ASSERT_TRUE(untilAnswered());
        frames(20);
    }
    bool isGranted(const char* function, const NetForm& form) {
        bool granted = false;
        ITools::getInstance()->call(function, form, scene, [&](const Json::Value&) { granted = true; });
        EXPECT_TRUE(untilAnswered());
        return granted;
    }
};

} // namespace

TEST_F(MonthEvent, TheCalendarBeginsWithWhatRuns) {
    event().loadJson(parseJson(R"({"activityAll": [
        {"id": 1, "type": 1, "status": 0, "timeZone": 5000}, {"id": 2, "type": 2, "status": 2, "timeZone": 9000},
        {"id": 3, "type": 3, "status": 1, "timeZone": 1000}, {"id": 4, "type": 4, "status": 2, "timeZone": 3000},
        {"id": 5, "type": 5, "status": 2, "timeZone": 9999}, {"id": 6, "type": 103, "status": 2}],
        "activity_data": {"6": {}}})"));
    std::vector<int> ids;
    for (const AcData& activity : event().getData<AcCalendarData>(AC_CALENDAR)->activityList)
        ids.push_back(activity.id);
    EXPECT_EQ(ids, (std::vector{4, 2, 5, 3, 1}));
}
