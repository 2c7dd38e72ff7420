/*
 * Holds one repeating notice from the server and decides by the clock whether it is to be shown
 * now.
 */
#include "net/SystemNoticElem.h"

#include "model/JsonFields.h"

void SystemNoticElem::load(const Json::Value& entry, double now) {
    startTime = static_cast<double>(jsonLong(entry, "startTime"));
    endTime = static_cast<double>(jsonLong(entry, "endTime"));
    interval = jsonInt(entry, "interval");
    frontInterval = jsonInt(entry, "frontInterval");
    doActionTime = jsonInt(entry, "doActionTime");
    text = jsonText(entry, "text");
    locaTime = now;
    preShowTime = 0;
}

bool SystemNoticElem::isDue(double now) const {
    if (now <= startTime || now >= endTime) return false;
    // Loaded at 100 with frontInterval 5, it is due from 105; shown at 105 with doActionTime 60,
    // again from 165.
    return preShowTime > 0 ? now >= preShowTime + doActionTime : now >= locaTime + frontInterval;
}
