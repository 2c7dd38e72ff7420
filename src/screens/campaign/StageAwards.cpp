/*
 * Answers what can be claimed for cleared chapters by joining the static tables with the player's
 * records. hasAwardToClaim combines the other checks and changes nothing, so it can be asked at
 * any time once the player's data is loaded.
 */
#include "screens/campaign/StageAwards.h"

#include "model/PassInfoTool.h"

const NetMapName* chapterOf(const StageAward& award) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[award.warId];
    return war ? vxData->m_mNetMapName[war->mapid] : nullptr;
}

bool isAwardReached(const StageAward& award) {
    const NetMapName* chapter = chapterOf(award);
    return chapter && PassInfoTool::getInstance()->isMapPassWar(chapter->mapid);
}

bool isAwardClaimed(const StageAward& award, AwardKind kind) {
    const PlayerInfo::IdGroups& claims = history->playerInfo->awardClaims;
    const auto found = claims.find(award.id);
    // An award without an entry has had neither of its kinds claimed.
    return found != claims.end() && found->second.count(kind) != 0;
}

bool isPackBought(const WarGetItemStageData& stage) {
    return history->playerInfo->purchaseRecord.count(stage.charge_id) != 0;
}

bool hasAwardToClaim(const WarGetItemStageData& stage) {
    for (const auto& [place, award] : stage.awards) {
        if (!isAwardReached(*award)) continue;
        if (!isAwardClaimed(*award, kNormalAward)) return true;
        // With the free reward already taken, an award still counts if its group's pack is bought
        // and the luxury reward is unclaimed.
        if (isPackBought(stage) && !isAwardClaimed(*award, kLuxuryAward)) return true;
    }
    return false;
}

std::string packPrice(const WarGetItemStageData& stage) {
    const PurchaseData* pack = vxData->m_mVxPayData[stage.charge_id];
    return pack ? pack->getGiftPriceStr() : "";
}
