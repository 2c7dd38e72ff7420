#pragma once

#include <cstdint>
#include <string>

#include <json/json.h>

// The kinds of activities in the month event.
enum LimitedLoopAcType : int {
    AC_NONE = 0,
    AC_DEFENCE = 1,
    AC_STAR = 2,
    AC_ROMANCE = 3,
    AC_BREAK = 4,
    AC_ARMS_CHALLENGE = 5,
    AC_MINE = 51,
    AC_ANSWER = 52,
    AC_FLIP_CARD = 53,
    AC_SIGN = 101,
    AC_SHOP = 102,
    AC_CALENDAR = 103,
    AC_ACTOR_TRAINING = 104,
};

// One activity of the month event, as the hub and the calendar list it.
struct AcData {
    enum Status { kOver, kComing, kOpen };

    void loadJson(const Json::Value& activity);

    int id = 0;
    std::string startTime; // year.month.day
    std::string endTime;
    int64_t timeZone = 0; // orders the calendar
    std::string title;
    LimitedLoopAcType type = AC_NONE;
    std::string icon;
    std::string tipIcon;
    int status = 0;
    float iconPosX = 0; // from the middle of the hub
    float iconPosY = 0;
};
