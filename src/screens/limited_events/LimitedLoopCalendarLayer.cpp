/*
 * Fills the calendar with one row for each activity in AcCalendarData, showing its title, its time
 * span and a look that depends on its status. The rows are copied from a hidden template and built
 * once, in init; nothing here refreshes them later.
 */
#include "screens/limited_events/LimitedLoopCalendarLayer.h"

#include "model/AcCalendarData.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/limited_events/EventPictures.h"
#include "ui/kit/LayoutParts.h"

namespace {

struct StatusLook {
    Color4B text;
    const char* badge;
};

// By status; others look like the layout's template.
const std::map<int, StatusLook> kLooks = {
    {AcData::kOver, {{71, 70, 68, 255}, "overTime"}},
    {AcData::kComing, {{61, 31, 21, 255}, "arrow_dark"}},
    {AcData::kOpen, {{255, 244, 180, 255}, "arrow_light"}},
};

} // namespace

bool LimitedLoopCalendarLayer::init() {
    if (!YxNode::init()) return false;
    initCsbNodeAndAction("LimitedLoopCalendarNode.csb");
    if (!assignUINode(list, "list_activity") || !assignUINode(rowModel, "activityCell")) return false;
    list->setScrollBarEnabled(false);
    rowModel->setVisible(false);
    loadDataToShow();
    return true;
}

void LimitedLoopCalendarLayer::loadDataToShow() {
    const auto* calendar = LimitedLoopDataModel::getInstance()->getData<AcCalendarData>(AC_CALENDAR);
    // Without calendar data the list stays empty, and init still succeeds.
    if (!calendar) return;
    for (const AcData& activity : calendar->activityList) addActivity(activity);
}

void LimitedLoopCalendarLayer::addActivity(const AcData& activity) {
    Widget* row = appendCopy(list, rowModel);
    auto *title = cellPart<Text>(row, "activityTitle"), *time = cellPart<Text>(row, "activityTime");
    title->setString(activity.title);
    time->setString(Fmt("%s-%s", activity.startTime, activity.endTime));
    const auto look = kLooks.find(activity.status);
    // Title and time are already set here, so a status without an entry loses only the special
    // colour and badge.
    if (look == kLooks.end()) return;
    for (Text* text : {title, time}) text->setTextColor(look->second.text);
    auto* badge = cellPart<ImageView>(row, "img_status");
    // Lets the badge take the size of the picture loaded next, not the one fixed in the layout.
    badge->ignoreContentAdaptWithSize(true);
    showEventPicture(badge, look->second.badge);
}
