/*
 * Packs the wish into a JSON command, with keep as 1 or 0, and passes its text over the bridge.
 */
#include "platform/ScreenSleep.h"

#include "platform/JavaCalls.h"

void keepScreenOn(bool keep) {
    Json::Value command;
    command["name"] = "keepScreenOn";
    command["keep"] = keep ? 1 : 0;
    vxUtilsBridgeCall(command.toStyledString().c_str());
}
