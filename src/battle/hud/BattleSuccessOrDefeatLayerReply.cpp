// What the server's answer to the report changes.
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/records/WinConditionTool.h"
#include "model/AchievementTool.h"
#include "model/Balances.h"
#include "model/BattleField.h"
#include "model/BattleTypes.h"
#include "model/Equipment.h"
#include "model/JsonFields.h"
#include "model/LordLevel.h"
#include "model/NewPlayerPopGiftData.h"
#include "model/PassInfoTool.h"
#include "model/PayActivityDataModel.h"
#include "model/PlayerInfo.h"
#include "model/ViceGenerals.h"
#include "ui/kit/Kit.h"

namespace {

// A member that is sent as null counts as not sent.
bool has(const Json::Value& result, const char* member) { return !jsonMember(result, member).isNull(); }

// Whatever is no array becomes the null value, over which a loop runs zero times, so callers can
// loop without asking first. The null singleton outlives the call, so the reference stays valid.
const Json::Value& listOf(const Json::Value& result, const char* member) {
    const Json::Value& list = jsonMember(result, member);
    return list.isArray() ? list : Json::Value::nullSingleton();
}

// The server's hero ids are one higher than the keys used here: hero 5 is found under 4. The
// result is null when the general is not in the history or has no record in the hero table.
HistoryActor* generalOf(int heroId) {
    const auto found = history->actorMap.find(heroId - 1);
    return found == history->actorMap.end() || !vxData->m_mDicHero[heroId - 1] ? nullptr : found->second;
}

// The answer carries new totals, not differences: a balance that is sent replaces the old one, and
// one that is left out stays as it is.
void takeBalances(const Json::Value& result, std::initializer_list<int> goodsIds) {
    for (const int goodsId : goodsIds)
        if (const Balance* balance = findBalance(goodsId); has(result, balance->member))
            balance->set(*history, jsonCount(result, balance->member, balance->get(*history)));
}

void bookVictory(int stars) {
    PassInfoTool* progress = PassInfoTool::getInstance();
    // The stars must be read before the victory is booked, for afterwards a first victory can't be
    // told from a repeated one. Going from 0 to 3 stars adds the silver below; going from 2 to 3
    // does not.
    const bool hadStars = progress->getWarStarNumByWarId(history->curWarId) > 0;
    progress->AddBattleWinDate(history->curWarId, stars);
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    // Without a table record the stars stay booked, but silver and weekly counts are passed over.
    if (!war) return;
    // A stage yields silver, and stores it, from its first star on.
    if (!hadStars && progress->getWarStarNumByWarId(history->curWarId) > 0) {
        progress->addSilverCoinProduceNum(war->silverProduce);
        progress->addSilverCoinStockNum(war->inventoryCeiling);
    }
    if (war->battleType != kJourneyBattle) return;
    // Both keys are one higher than the stored values: difficulty 0 and actor 4 count under 1 and
    // 5.
    for (const HistoryActor* general : armyOf(kOwnCamp))
        ++history->playerInfo->weekHeroPlayCounts[history->battleWarDifficulty + 1][general->actorId + 1];
}

void takeWarGift(const Json::Value& gifts) {
    // A missing, null or empty member ends here, before the gift data is touched.
    if (gifts.empty()) return;
    PayActivityDataModel* offers = PayActivityDataModel::getInstance();
    // The data has to be loaded before it is fetched below. The cast gives null if there is none
    // or it is of another type, and then no popup is marked.
    offers->loadJsonByType(ActivityType::newPlayerWarGift, jsonMember(gifts, "201"));
    if (auto* gift = dynamic_cast<NewPlayerPopGiftData*>(offers->getAcSpDataByType(ActivityType::newPlayerWarGift)))
        gift->needPop = true;
}

// Victories further the task that makes a general a main or a vice general.
void takeTaskProgress(const Json::Value& result) {
    // Runs for every answer that gets here; the steps below need a general that the history knows.
    bookGeneralTask(result);
    HistoryActor* general = generalOf(jsonInt(result, "ID"));
    if (!general) return;
    // If the answer names no type, the general is booked with the type he has already.
    bookGeneralType(*general, jsonInt(result, "heroType", general->getGeneralType()));
    bookViceLinks(*general, result, "servantObj");
    toast(LL("wujiangwanchengrenwu"), News::good);
}

} // namespace

void BattleSuccessOrDefeatLayer::onHttpRequestCompleted(const Json::Value& result) {
    // Shared with onReportFailed: whichever of the two comes first settles the battle, and a later
    // answer or failure changes nothing.
    if (std::exchange(isSettled, true)) return;
    // The stage report alone sends the list of consumed goods to the server, so victories under
    // other reports go through giveBackConsumes instead.
    if (!isDefeat && !isStageReport) WinConditionTool::getInstance()->giveBackConsumes();
    if (isBattleOf({kArenaBattle, kGloriousBattle, kCrossServerBattle})) {
        // Rewards come before the panel, since setPvpShow draws them from rewardGoods.
        takeRewards(result);
        takeBalances(result, {kSilver, kGold, kJadeSeal});
        takeTaskProgress(result);
        setPvpShow(result);
    } else if (isBattleOf({kTrialTowerBattle})) {
        // The trial tower takes neither rewards nor balances from its answer.
        isDefeat ? SetFailShow() : setPvpShow(result);
    } else {
        LoadBattleDate(result, !isDefeat);
        // Here task progress is optional, and "percent" tells whether the answer has any. The
        // battles between players take it every time.
        if (has(result, "percent")) takeTaskProgress(result);
        if (!isDefeat && jsonBool(result, "rechargePop")) history->setNewFirstRechargePop(true);
        isDefeat ? SetFailShow() : SetWinShow();
    }
    // Applies after every kind of battle, but only when both members are there.
    if (has(result, "isGift") && has(result, "gifttype"))
        history->playerInfo->setGift(jsonInt(result, "isGift"), jsonInt(result, "gifttype"));
}

// The report was refused, or the player has given it up: the battle counts as lost.
void BattleSuccessOrDefeatLayer::onReportFailed() {
    // Once an answer has been taken, a late failure must not turn the battle into a defeat.
    if (std::exchange(isSettled, true)) return;
    SetFailShow();
    WinConditionTool::getInstance()->BattleFailedSetDate();
    // The loop goes over pointers so that the members themselves are emptied, not copies of them.
    for (std::string* text : {&actorArr, &consumeArr, &achievementArr, &boxArr}) text->clear();
}

void BattleSuccessOrDefeatLayer::LoadBattleDate(const Json::Value& result, bool won) {
    // Feats that the server has not heard of would promise rewards that it refuses.
    if (isStageReport) AchievementTool::getInstance()->battleEndSetAchievementData(!isDefeat);
    // Uses the star count of this layer, not one from the answer.
    if (won) bookVictory(starCount);
    for (const Json::Value& goods : listOf(result, "newGoods")) {
        // The id may come as a number or as text. The parsed text is handed over as the fallback,
        // so "12" gives 12, and text without digits gives 0.
        const int goodsId = jsonInt(goods, "id", std::atoi(jsonText(goods, "id").c_str()));
        // This sets the new total and does not add to the old one.
        history->consumableCounts[goodsId] = jsonCount(goods, "count");
    }
    // Emptied first, because takeGeneral only adds entries, and those of an earlier answer would
    // remain.
    levelledHeroes.clear();
    for (const Json::Value& record : listOf(result, "newHeroes")) takeGeneral(record);
    takeRewards(result);
    // The same "goods" are read twice: takeRewards collects them for the panel, and this call
    // passes the answer on to the history.
    if (has(result, "goods")) history->onHttpGoodsAdd(result, true, false, false);
    takeBalances(result, {kSilver, kGold, kJadeSeal, kGuildCoin});
    takeLordLevel(result, className());
    takeWarGift(jsonMember(result, "popupGift"));
}

void BattleSuccessOrDefeatLayer::takeRewards(const Json::Value& result) {
    // Starting empty keeps a second call from counting the goods twice.
    rewardGoods.clear();
    for (const Json::Value& record : listOf(result, "goods")) AddOneGoods(record);
}

void BattleSuccessOrDefeatLayer::AddOneGoods(const Json::Value& record) {
    ConsumeElem goods;
    goods.loadJson(record);
    // Records with the same id are summed, so 3 and 2 of one kind show as a single icon with 5.
    rewardGoods[goods.getGoodID()] += goods.getCount();
}

// The server's word replaces what he and his gear have learned in the battle, and any level that the war forced
// on him.
void BattleSuccessOrDefeatLayer::takeGeneral(const Json::Value& record) {
    const int heroId = jsonInt(record, "heroID");
    HistoryActor* general = generalOf(heroId);
    if (!general) return;
    // A stored grade above 0 is one to go back to. Taking it out with exchange leaves 0 behind, so
    // it is restored once.
    if (general->oldJobGrade > 0) {
        general->grade = static_cast<unsigned short>(std::exchange(general->oldJobGrade, 0));
        general->updateJobId(general->grade);
    }
    const bool wasForced = general->GetActorOldLv() > 0;
    // The level to compare with is his own, not the forced one. If he was raised from 30 to 50 and
    // the answer says 31, he has gained a level; if it names none, he goes back to 30.
    const int former = wasForced ? general->GetActorOldLv() : general->GetActorLv();
    const int level = jsonLevel(record, "lv", former);
    general->SetActorLv(level, 0);
    // Zero marks that no forced level is left. It must come after the former level has been read.
    general->SetActorOldLv(0, 0);
    general->exp = jsonCount(record, "EXP", general->exp);
    HeroElem told;
    told.loadJson(record);
    // The gear is moved out of the record, so told.gear must not be used after this.
    wearPlainGear(*general, std::move(told.gear));
    if (level > former) levelledHeroes[heroId] = 1;
    // A general who returns from a forced level to his unchanged own needs this as well, since his
    // abilities still belong to the forced level.
    if (level != former || wasForced) {
        general->InitFiveAllAbility();
        general->UpdataGoodEffect(1);
    }
    general->UpdateSkills(0);
}
