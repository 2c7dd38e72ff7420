/*
 * Books experience and level from a reply, and words a gain of experience for display.
 */
#include "model/LordLevel.h"

#include "core/Fmt.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "platform/AndroidChannelTool.h"

void takeLordLevel(const Json::Value& result, const char* from) {
    constexpr int kLevelRose = 1;
    history->setMasterExp(jsonCount(result, "EXP", history->getMasterExp()));
    if (jsonMember(result, "LV").isNull()) return;
    // The former level is read before the new one is set, or no rise could be seen.
    const int former = history->getMasterLv(), level = jsonLevel(result, "LV", former);
    history->setMasterLv(level);
    if (level > former) AndroidChannelTool::getInstance()->yijieSetData(kLevelRose);
    history->playerInfo->handleGuideStep(former, level, from);
}

std::string lordExpText(int amount) {
    const VipData* vip = vxData->m_mVipData[history->playerInfo->getVIP()];
    // expDouble counts the whole: 120 shows as +20%. Less than 100, an amount below 1 or an
    // unknown VIP level shows as +0%.
    return Fmt("%d(+%d%%)", amount, vip && amount >= 1 ? std::max(0, vip->expDouble - 100) : 0);
}
