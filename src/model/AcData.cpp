#include "model/AcData.h"

#include "model/JsonFields.h"

namespace {

// "2026-03-01 10:00:00" as "2026.03.01".
std::string dayOf(const Json::Value& activity, const char* name) {
    std::string day = jsonText(activity, name).substr(0, 10);
    std::replace(day.begin(), day.end(), '-', '.');
    return day;
}

} // namespace

void AcData::loadJson(const Json::Value& activity) {
    id = jsonInt(activity, "id");
    startTime = dayOf(activity, "startTime");
    endTime = dayOf(activity, "endTime");
    timeZone = jsonLong(activity, "timeZone") / 1000;
    title = jsonText(activity, "title");
    type = static_cast<LimitedLoopAcType>(jsonInt(activity, "type"));
    icon = jsonText(activity, "icon");
    tipIcon = jsonText(activity, "tipIcon");
    status = jsonInt(activity, "status");
    std::map<int, int> place = jsonIds(jsonMember(activity, "icon_pos"));
    iconPosX = static_cast<float>(place[0]);
    iconPosY = static_cast<float>(place[1]);
}
