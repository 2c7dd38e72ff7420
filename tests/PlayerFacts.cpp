#include "tests/PlayerFacts.h"

#include "core/JsonText.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/AchievementTool.h"
#include "model/Balances.h"
#include "model/CombatPower.h"
#include "model/GuideDataModel.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/NewPlayerPopGiftData.h"
#include "model/PassInfoTool.h"
#include "model/PayActivityDataModel.h"
#include "model/PlayerInfo.h"
#include "server/Achievements.h"

namespace {

using Facts = std::map<std::string, std::string>;

std::string textOf(int value) { return value == 0 ? "" : std::to_string(value); }
std::string textOf(int64_t value) { return value == 0 ? "" : std::to_string(value); }
std::string textOf(const std::string& value) { return value; }
std::string textOf(const JewelryPos& jewel);
std::string textOf(const std::vector<int>& values);
std::string nameOf(int key) { return std::to_string(key); }
std::string nameOf(const std::string& key) { return key; }
template <class Key, class Value>
std::string textOf(const std::map<Key, Value>& values) {
    std::string text;
    for (const auto& [key, value] : values) {
        const std::string told = textOf(value);
        if (told.empty()) continue;
        const bool isGroup = told.find('=') != std::string::npos;
        text += (text.empty() ? "" : " ") + nameOf(key) + "=" + (isGroup ? "(" + told + ")" : told);
    }
    return text;
}
template <class Value, size_t count>
std::string textOf(const Value (&values)[count]) {
    std::map<int, Value> byIndex;
    for (size_t i = 0; i < count; ++i) byIndex[static_cast<int>(i)] = values[i];
    return textOf(byIndex);
}
std::string textOf(const std::vector<int>& values) {
    std::string text;
    for (const int value : values) text += Fmt("%d ", value);
    return text;
}
std::string textOf(const JewelryPos& jewel) {
    return jewel.goodID <= 0
               ? ""
               : Fmt("goods=%d effects=(%s) values=(%s)", jewel.goodID, textOf(jewel.seids), textOf(jewel.numbers));
}

template <class Value>
void tell(Facts& facts, const char* what, const Value& value) {
    if (const std::string text = textOf(value); !text.empty()) facts[what] = text;
}

// --- goods --------------------------------------------------------------------

std::string goodsName(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return Fmt("goods %d %s", goodsId, item ? item->name : "?");
}

void tellItem(PlayerFacts& all, HistoryGoods& item, const std::string& place) {
    if (!item.isGoods()) return;
    // Plain gear has no name of its own: it belongs to its place.
    const std::string name = item.netId.empty() ? place : "item " + item.netId;
    Facts& facts = all[name + ", " + goodsName(item.goodsId)];
    facts["place"] = place;
    tell(facts, "level", item.level);
    tell(facts, "experience", item.goodsExp);
    tell(facts, "strengthened", item.strengLv);
    tell(facts, "treasure level", item.treasureLv);
    tell(facts, "treasure experience", item.treasureExp);
    tell(facts, "broken", item.tatter);
    tell(facts, "reset", item.reworkedNum);
    tell(facts, "random values", item.randomAttrs);
    tell(facts, "cast effects", item.strSeids);
    tell(facts, "enchantments", item.enchantSeids);
    tell(facts, "power", item.getGoodCE());
}

void tellGoods(PlayerFacts& all) {
    for (const Balance& balance : allBalances()) tell(all["balances"], balance.member, balance.get(*history));
    for (const auto& [goodsId, count] : history->consumableCounts) tell(all["bag"], goodsName(goodsId).c_str(), count);
    for (int i = 0; i < history->bagGoods.size(); ++i) tellItem(all, *history->bagGoods.elementAt(i), "bag");
}

// --- generals -------------------------------------------------------------------

void tellGeneral(PlayerFacts& all, HistoryActor& general) {
    ActorAttr* hero = vxData->m_mDicHero[general.actorId];
    const std::string name = Fmt("general %d %s", general.actorId + 1, hero ? hero->getActorName() : "?");
    Facts& facts = all[name];
    tell(facts, "level", general.level);
    tell(facts, "experience", general.exp);
    tell(facts, "quality", int(general.grade));
    tell(facts, "job", general.jobId);
    tell(facts, "stars", general.actorStrengLv);
    tell(facts, "soul box", general.soulBox);
    tell(facts, "type", general.generalType);
    tell(facts, "post", general.postId);
    tell(facts, "hides the outfit", general.fashionState);
    tell(facts, "outfits", general.outfitItems);
    tell(facts, "books", general.trainingBooks);
    tell(facts, "open passives", general.openPassives);
    tell(facts, "chosen passives", general.equipPassives);
    tell(facts, "main general's effects", general.ownSeids);
    tell(facts, "outfit's effects", general.fashionSeids);
    tell(facts, "vice generals", general.servantMap);
    tell(facts, "vice generals' effects", general.servantSeids);
    tell(facts, "jewels", general.jewels);
    tell(facts, "skills", general.skills);
    tell(facts, "power", shownCombatPower(general));
    for (int ability = 0; ability <= kMpAbility; ++ability)
        tell(facts, Fmt("ability %d", ability).c_str(),
             general.getRealAbility(ability, false, false, -1, -1, -1, false, false));
    for (const auto& [slot, item] : general.equipSlots) tellItem(all, *item, Fmt("%s, slot %d", name, slot));
}

// --- progress -------------------------------------------------------------------

void tellProgress(PlayerFacts& all) {
    const PassInfoTool& progress = *PassInfoTool::getInstance();
    for (const auto& [warId, war] : vxData->m_mNetWarInfo) {
        Facts facts;
        tell(facts, "won", int(progress.isFirstPass(warId)));
        tell(facts, "played", int(progress.nomalWarIsPassWar(warId)));
        tell(facts, "stars", progress.getWarStarNumByWarId(warId));
        tell(facts, "played today", progress.dayWarPassWarNum(warId));
        tell(facts, "done today", int(progress.dayWarIsPassWar(warId)));
        tell(facts, "tries bought today", progress.getDayBuyWarNum(warId));
        tell(facts, "won this week", int(progress.spacialWeekEvent(warId)));
        if (!facts.empty()) all[Fmt("stage %d", warId)] = facts;
    }
    Facts& facts = all["progress"];
    for (const auto& [mapId, map] : vxData->m_mNetMapName)
        tell(facts, Fmt("star boxes of map %d", mapId).c_str(), progress.getWarStarItemRecord(mapId));
    tell(facts, "silver output", progress.getSilverOrigin());
    tell(facts, "silver an hour", progress.getSilverCoinProduceNum());
    tell(facts, "silver ceiling", progress.getSilverCoinStockNum());
    tell(facts, "journey's chest", progress.receiveGoods);
    tell(facts, "journey's map", progress.expeditionType);
    tell(facts, "journey's plan", progress.expeditionTypePlan);
    tell(facts, "thousand miles", history->qianLiMap);
    tell(facts, "sweeps by VIP level", history->getVipSweepWarNum());
    for (const auto& [guideId, isFinished] : GuideDataModel::getInstance()->finished)
        tell(facts, Fmt("guide %d", guideId).c_str(), int(isFinished));
    // Other counts are the server's own; the client hears of them once a minute.
    for (auto [type, counts] : AchievementTool::getInstance()->getAchievementData()) {
        if (!isBattleFeat(type)) counts.erase(0);
        tell(all["achievements (0: count, 1: claimed)"], std::to_string(type).c_str(), counts);
    }
}

void tellPlayer(PlayerFacts& all) {
    const PlayerInfo& player = *history->playerInfo;
    Facts& facts = all["lord"];
    tell(facts, "name", player.getName());
    tell(facts, "level", history->getMasterLv());
    tell(facts, "experience", history->getMasterExp());
    tell(facts, "days signed in", player.getLoginNum());
    tell(facts, "face", player.getFaceID());
    tell(facts, "frame", player.getFaceCircleID());
    tell(facts, "team on his card", player.fiveHeroesMap);
    tell(facts, "trainings", history->trainings);
    tell(facts, "gear presets", history->quickEquipPlans);
    tell(facts, "posts", history->postHeroMap);
    tell(facts, "post experience", history->postExp);
    tell(facts, "interior", history->interiorData);
    tell(facts, "garrisons", player.stationActors);
    tell(facts, "bought this week", history->weekLimitGoods);
    tell(facts, "bought in the cross-server shop", history->highShopBought);
    tell(facts, "generals' victories of the week", player.weekHeroPlayCounts);
    tell(facts, "last week's wars", player.lastWeekWars);
    tell(facts, "payments", player.purchaseRecord);
    tell(facts, "cards", player.cardTimes);
    tell(facts, "packs", player.conditionalPackages);
    tell(facts, "war awards", player.awardClaims);
    tell(facts, "VIP gifts", player.vipGiftLevels);
    tell(facts, "activities", player.activityCounters);
    tell(facts, "top-up rewards", player.firstRechargeTiers);
    tell(facts, "activities' rows", player.activityRowSets);
    tell(facts, "activities' signs", player.activitySignCounts);
    tell(facts, "luck", player.getLuck());
    tell(facts, "wheel's turns", player.getWeekLotteryCount());
    tell(facts, "wheel's chests", player.weekLotteryChests);
    tell(facts, "challenge card", player.getChallengeCard());
    tell(facts, "day's gift", player.getDayGive());
}

// --- events and offers ------------------------------------------------------------

// To the minute: most are told as the time that is left, and a reply takes a moment.
int64_t minuteOf(int64_t time) { return (time + 30) / 60; }

void tellPack(Facts& facts, const char* what, PayActivityType type) {
    auto* pack = dynamic_cast<NewPlayerPopGiftData*>(PayActivityDataModel::getInstance()->getAcSpDataByType(type));
    if (pack && !pack->isSold()) tell(facts, what, Fmt("%s until %lld", pack->key, minuteOf(pack->endTime)));
}

// Not whether the wars against other divisions and servers are open: they open with a login.
void tellEvents(PlayerFacts& all) {
    const PlayerInfo& player = *history->playerInfo;
    Facts& facts = all["events"];
    tell(facts, "arms challenge", minuteOf(player.getArmsChallengeTime()));
    tell(facts, "month event", minuteOf(player.getLimitedLoopTime()));
    tell(facts, "lucky wheel", minuteOf(player.getLuckyTurntableTime()));
    tell(facts, "first week is over", player.getSevenDaysActivityOpen()); // it ends at no full minute
    if (player.strengthDay) tell(facts, "strengthening day", player.strengthDayMap);
    tell(facts, "top-ups are sold", player.getrechargeSwitch());
    tell(facts, "first top-up", int(history->getNewFirstRecharge()));
    tell(facts, "first top-ups' rewards", jsonToText(player.firstRechargeConfig));
    tellPack(facts, "pack after a stage", ActivityType::newPlayerWarGift);
    tellPack(facts, "pack of the second day", ActivityType::newPlayerLoginGift);
}

std::string valueOf(const Facts& facts, const std::string& what) {
    const auto found = facts.find(what);
    return found == facts.end() ? "none" : found->second;
}

} // namespace

PlayerFacts playerFacts() {
    PlayerFacts all;
    tellPlayer(all);
    tellEvents(all);
    tellGoods(all);
    for (const auto& [position, actorId] : history->ownHeroIndexList) tellGeneral(all, *history->actorMap.at(actorId));
    tellProgress(all);
    return all;
}

std::set<std::string> changedThings(const PlayerFacts& before, const PlayerFacts& after) {
    std::set<std::string> things;
    for (const auto& [facts, others] : {std::pair(&before, &after), std::pair(&after, &before)})
        for (const auto& [thing, said] : *facts)
            if (const auto other = others->find(thing); other == others->end() || other->second != said)
                things.insert(thing);
    return things;
}

std::string differences(const PlayerFacts& held, const PlayerFacts& sent) {
    std::string lines;
    for (const auto& [thing, facts] : held) {
        const auto found = sent.find(thing);
        if (found == sent.end()) {
            lines += Fmt("%s: gone (%s)\n", thing, textOf(facts));
            continue;
        }
        Facts both = facts;
        both.insert(found->second.begin(), found->second.end());
        for (const auto& [what, value] : both)
            if (valueOf(facts, what) != valueOf(found->second, what))
                lines += Fmt("%s, %s: %s before, %s after\n", thing, what, valueOf(facts, what),
                             valueOf(found->second, what));
    }
    for (const auto& [thing, facts] : sent)
        if (!held.count(thing)) lines += Fmt("%s: new (%s)\n", thing, textOf(facts));
    return lines;
}
