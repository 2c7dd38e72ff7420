// The month event: its hub with the calendar, and what opens from it.
#include "gallery/Gallery.h"

#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/limited_events/LimitedLoopLayer.h"

namespace {

// The first activities are over, the next are still to come.
Layer* hubOfAllStates() {
    LimitedLoopDataModel* event = LimitedLoopDataModel::getInstance();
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

const Gallery::Page kHub("LimitedLoopLayer",
                         {Gallery::action("盛会", [] { GetNetDateTool::getInstance()->sendLimitedLoopRequest(); }),
                          Gallery::screen("各种状态", hubOfAllStates)});

} // namespace
