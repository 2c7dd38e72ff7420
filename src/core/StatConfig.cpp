/*
 * Builds the account line from a fixed id, the channel and device parameters. Parameter 2 precedes
 * 1 because the package name precedes the platform.
 */
#include "core/StatConfig.h"

#include "data/FunctionConst.h"
#include "platform/JavaCalls.h"

DString StatConfig::getGameAccountInfo() const {
    constexpr const char* kAccountId = "VX100001";
    return DString::format("account_id=%s&package_name=%s&platform=%s&channel_id=%s&version_name=%s", kAccountId,
                           statGetDeviceParams(2), statGetDeviceParams(1), funConst->getChannelId(),
                           statGetDeviceParams(3));
}
