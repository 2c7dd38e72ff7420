// The month event: its hub with the calendar, and what opens from it.
#include "gallery/Gallery.h"

#include "model/AcLevelData.h"
#include "model/AcMineData.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/limited_events/ActivityLevelMainLayer.h"
#include "screens/limited_events/ActorTrainingLayer.h"
#include "screens/limited_events/LimitedLoopLayer.h"
#include "screens/limited_events/LimitedLoopShopBuyLayer.h"
#include "screens/limited_events/LimitedLoopShopLayer.h"
#include "screens/limited_events/MineNode.h"

namespace {

// The first activities are over, the next are still to come.
Layer* hubOfAllStates() {
    // Fills the shared model, and has to do so before the hub is made, as create() takes no data.
    // The model keeps this made-up event after the hub is closed, until something loads another.
    LimitedLoopDataModel* event = LimitedLoopDataModel::getInstance();
    // The statuses 0, 1 and 2 all occur: 0 for an activity that is over, 1 for one still to come.
    // The fourth activity has neither title nor icon, but does have an entry in activity_data,
    // whose keys are the activities' ids written as strings.
    event->loadJson(parseJson(R"({"acId": 1, "bg_img": "month_ground", "title_img": "month_title",
        "title_pos": [-310, 222], "coin_goodId": 5120, "coin_num": 99999,
        "activityCoin": {"list": [{"goodID": 5120, "count": 99999}]},
        "activityAll": [
            {"id": 1, "type": 1, "status": 0, "title": "坚守城池", "icon": "month_defence", "icon_pos": [-410, 110],
             "startTime": "2026-12-14", "endTime": "2026-12-20"},
            {"id": 2, "type": 2, "status": 1, "title": "寻星之路", "icon": "month_star", "icon_pos": [-270, 130],
             "startTime": "2027-01-04", "endTime": "2027-01-10"},
            {"id": 3, "type": 102, "status": 2, "title": "信物商店", "icon": "month_shop", "icon_pos": [-130, 110],
             "startTime": "2026-12-14", "endTime": "2027-01-10"},
            {"id": 4, "type": 103, "status": 2}], "activity_data": {"4": {}}})"));
    return LimitedLoopLayer::create();
}

// As the hub opens it, with what the server tells of the event.
Gallery::State inEvent(const std::string& caption, std::function<Layer*()> make) {
    // make is kept as a function and not called at once, because the screens take their data from
    // the shared model, which is filled only when the answer has come.
    return Gallery::action(caption, [make] {
        ITools::getInstance()->call("getAllMonthActivity", NetForm::ofPlayer(),
                                    Director::getInstance()->getRunningScene(), [make](const Json::Value& result) {
                                        LimitedLoopDataModel::getInstance()->loadJson(result);
                                        openScreen(make());
                                    });
    });
}

// Floors count from 0, so 0 is captioned the first and 1 the second. The grand prize is reached
// through the same call, with kLastStage as the floor.
Layer* mineAt(int floor) {
    MineNode* mine = MineNode::create();
    mine->setSelectFloor(floor);
    return mine;
}

// The hub goes on to it by itself, as after a battle.
Gallery::State stages(const char* caption, LimitedLoopAcType kind) {
    return Gallery::action(caption, [kind] {
        // Set before the request goes out, so that the hub finds the wanted kind when the answer
        // opens it.
        LimitedLoopDataModel::getInstance()->setShowBtn(kind);
        GetNetDateTool::getInstance()->sendLimitedLoopRequest();
    });
}

Gallery::State level(const char* caption, LimitedLoopAcType kind, int tab, int level) {
    // Goes through inEvent because the level data is looked up in the model by its kind, and that
    // needs the event to be loaded first.
    return inEvent(caption, [=] {
        auto* levels = LimitedLoopDataModel::getInstance()->getData<AcLevelData>(kind);
        // The tab and the level chosen in it are both stored before the layer is made, as create
        // is told only the kind. The level is kept per tab: AC_BREAK with 0 and 4 opens tab 0 at
        // level 4.
        levels->setTabSelectedIndex(tab);
        levels->levelSelectedMap[tab] = level;
        return ActivityLevelMainLayer::create(kind);
    });
}

// A single declaration defines all these pages, so they are separated by commas and built in this
// order. The hub is shown twice, once as the server has it and once with the made-up event. For
// the stages, the first five states let the hub go on by itself, and the others open a chosen tab
// and level directly.
const Gallery::Page hub("LimitedLoopLayer",
                        {Gallery::action("盛会", [] { GetNetDateTool::getInstance()->sendLimitedLoopRequest(); }),
                         Gallery::screen("各种状态", hubOfAllStates)}),
    shop("LimitedLoopShopLayer", {inEvent("信物商店", [] { return LimitedLoopShopLayer::create(); })}),
    purchase("LimitedLoopShopBuyLayer", {inEvent("购买", [] { return LimitedLoopShopBuyLayer::create(); })}),
    mine("MineNode", {inEvent("第一层", [] { return mineAt(0); }), inEvent("第二层", [] { return mineAt(1); }),
                      inEvent("大奖", [] { return mineAt(AcMineData::kLastStage); })}),
    training("ActorTrainingLayer", {inEvent("选择", [] { return ActorTrainingLayer::create(true); }),
                                    inEvent("查看", [] { return ActorTrainingLayer::create(false); })}),
    levels("ActivityLevelMainLayer",
           {stages("守城", AC_DEFENCE), stages("寻星", AC_STAR), stages("演义", AC_ROMANCE), stages("破阵", AC_BREAK),
            stages("争锋", AC_ARMS_CHALLENGE), level("未得星", AC_STAR, 1, 0), level("名将篇", AC_ROMANCE, 1, 0),
            level("已攻破", AC_BREAK, 0, 4), level("神射", AC_ARMS_CHALLENGE, 1, 0)});

} // namespace
