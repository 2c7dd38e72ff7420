// What the server is told of the battle.
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/records/WinConditionTool.h"
#include "battle/rules/Figures.h"
#include "core/JsonText.h"
#include "model/AcRomanceData.h"
#include "model/AchievementTool.h"
#include "model/BattleField.h"
#include "model/BattleTypes.h"
#include "model/LimitedLoopDataModel.h"

namespace {

constexpr const char* kStageReport = "warSuccess"; // the only one that tells the feats
constexpr int kBodyJson = kRawJson | kBodyOnly;
// Derived from its neighbour: the two types must stay next to each other in the numbering, or
// warReport picks the wrong report.
constexpr int kChapterBossBattle = kLastChapterBattle - 1;

// The reference is to the history's own records, so battleStats must exist while a report is
// built.
const ActorBattleGainData& stats() { return *history->battleStats; }

std::string generalsReport() {
    const std::map<int, int> weapons = stats().getWeaponExp(), coats = stats().getCoatExp(),
                             own = stats().getActorExp();
    // A set gives each general one entry even if a key occurs twice, and sorts the entries by key.
    std::set<int> keys;
    // Battles against players' line-ups in an event count by the copy's id, the others by the
    // actor's id plus one, as the server numbers heroes.
    for (const HistoryActor* general : armyOf(kOwnCamp))
        keys.insert(isBattleOf({kEventPvpBattle}) ? general->copyId : general->actorId + 1);
    std::string members;
    // Every entry but the first starts with a comma. Generals 3 and 7 give {"3":{...},"7":{...}},
    // and an empty army gives {}.
    for (const int key : keys)
        members += Fmt(R"(%s"%d":{"atkNum":%d,"beAtkNum":%d,"exp":%d})", members.empty() ? "" : ",", key,
                       valueAt(weapons, key), valueAt(coats, key), valueAt(own, key));
    return '{' + members + '}';
}

std::string bossDamageReport() {
    const std::map<int, int> damage = stats().getBattleFunData(ActorBattleGainData::kBossDamage);
    // Declared as an array so that it is written as [] and not as null when the war has no record.
    // The entries carry no ids: a boss is known by his place in the order of bossid, so one
    // without damage still needs his entry.
    Json::Value list(Json::arrayValue);
    if (const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId])
        for (const auto& [_, boss] : war->bossid) list.append(valueAt(damage, boss[0]));
    return jsonToText(list);
}

// The chests themselves: dice have dealt them out to their places on the field.
std::string boxesReport() {
    Json::Value list(Json::arrayValue);
    // The opened boxes are known by their place, and boxSlotMap turns a place into the chest that
    // was dealt there.
    for (const auto& [place, _] : WinConditionTool::getInstance()->openedBoxes)
        list.append(valueAt(history->boxSlotMap, place));
    return jsonToText(list);
}

int romanceTab() {
    auto* romance = LimitedLoopDataModel::getInstance()->getData<AcRomanceData>(AC_ROMANCE);
    // Tabs count from 0 here and from 1 in the report. Without data the first tab is reported, so
    // both cases give 1.
    return (romance ? romance->getTabSelectedIndex() : 0) + 1;
}

NetForm battleForm(int outcome) {
    return NetForm::ofPlayer().add("id", history->getCurWarStringId()).add("s", outcome);
}

// The forms build on one another: eventForm extends this one by the activity's id, and the callers
// add what their report needs besides.
NetForm lineUpForm() { return NetForm::ofPlayer().add("seidList", stats().generateSeidString(), kRawJson); }

NetForm eventForm() { return lineUpForm().add("aid", LimitedLoopDataModel::getInstance()->getAcId()); }

// Besides the two lists of its arguments it adds the kills by actor, so callers must not add a
// "hurtList" of their own.
NetForm withLosses(NetForm form, const std::string& hp, const std::string& mp) {
    return form.add("hurtHeroHpArr", hp, kRawJson)
        .add("hurtHeroMpArr", mp, kRawJson)
        .add("hurtList", stats().getPveKillByActor(), kRawJson);
}

} // namespace

// Gathers the battle's figures as texts in members and then sends them. The report is built from
// these members, so all of them must be set before the request at the end.
void BattleSuccessOrDefeatLayer::InitBattleData() {
    const auto textOf = ActorBattleGainData::idsToText;
    guildHurtText = stats().getGuildHurtList();
    pvpHurtText = stats().getPvpHurtList();
    // The choice made here reaches the server through stageForm, which sends hurtText wherever
    // neither the guild's nor the players' text applies.
    hurtText = isBossHunt() ? stats().getBossHurtByActor() : stats().getPveKillByActor();
    actorArr = generalsReport();
    consumeArr = textOf(WinConditionTool::getInstance()->GetConsumesList());
    killArr = textOf(stats().getBattleFunData(ActorBattleGainData::kKillsByJob));
    casterSkillArr = textOf(stats().getBattleFunData(ActorBattleGainData::kSkillHits));
    achievementArr = textOf(AchievementTool::getInstance()->getBattleEndAchievementData(!isDefeat));
    // Filled just for the guild boss, the one battle whose report sends it.
    if (isBattleOf({kGuildBossBattle})) bossHurtArr = bossDamageReport();
    // Two reports send the boxes: stageForm for the event battle and warReport for the box battle.
    if (isBattleOf({kEventBattle, kBoxBattle})) boxArr = boxesReport();
    onHttpRequest(isDefeat ? kLost : kWon);
}

void BattleSuccessOrDefeatLayer::onHttpRequest(int mode) {
    const Report report = reportOf(mode);
    // Must be set before the call, since the handling of the answer asks for it. Comparing as
    // string_view compares the characters; two plain pointers could differ for the same text.
    isStageReport = std::string_view(report.function) == kStageReport;
    // Success and failure end in different methods, and isSettled lets only the first of them take
    // effect.
    ITools::getInstance()->call(report.function, report.form, this,
                                [this](const Json::Value& result) { onHttpRequestCompleted(result); },
                                {.tag = report.tag, .onFailure = [this] { onReportFailed(); }});
}

BattleSuccessOrDefeatLayer::Report BattleSuccessOrDefeatLayer::reportOf(int mode) const {
    // Here the outcome follows isDefeat. The reports of warReport take theirs from the mode
    // instead.
    const int outcome = isDefeat ? -1 : 1;
    const auto tag = [this](const char* lost, const char* won) { return isDefeat ? lost : won; };
    // Three of the modes below share this form and differ in function and tag.
    const NetForm hits = battleForm(outcome).add("hurtList", pvpHurtText, kRawJson);
    switch (mode) {
    case kArena: return {"arenaWarSuccess", tag("REQ_PVP_BATTLE_FAIL", "REQ_PVP_BATTLE_SUCCESS"), hits};
    case kGlorious: return {"gloriousWarSuccess", tag("REQ_NEWPVP_BATTLE_FAIL", "REQ_NEWPVP_BATTLE_SUCCESS"), hits};
    case kTrialTower:
        return {"successGauntletWars", tag("REQ_DAILYSHILIAN_BATTLE_FAIL", "REQ_DAILYSHILIAN_BATTLE_SUCCESS"), hits};
    case kCrossServer:
        return {"highWarSuccess", tag("REQ_WORLDPVP_BATTLE_FAIL", "REQ_WORLDPVP_BATTLE_SUCCESS"),
                battleForm(outcome)
                    .add("round", history->GetCurRound())
                    .add("time", history->getCurTimer())
                    .add("hurtList", pvpHurtText, kBodyJson)};
    case kTower:
        return {"nounBattleResult", tag("REQ_BATTLE_TOWER_FAIL", "REQ_BATTLE_TOWER_SUCCESS"),
                withLosses(battleForm(outcome), stats().getTowerHPList(), stats().getTowerMPList())};
    case kDefence:
        // The map's index counts from 0 and is sent one higher, so map 0 goes out as 1. The stage
        // goes separately as "warId".
        return {"resultGuardWar", tag("REQ_DEFENSIVEBATTLE_FAIL", "REQ_DEFENSIVEBATTLE_SUCCESS"),
                withLosses(
                    lineUpForm().add("id", history->guardMapId + 1).add("warId", history->curWarId).add("s", outcome),
                    stats().getDefBattleHPList(), stats().getDefBattleMPList())};
    // Takes kWon, kLost and every mode not listed above; whatever is not kWon is reported as lost.
    default: return warReport(mode == kWon);
    }
}

BattleSuccessOrDefeatLayer::Report BattleSuccessOrDefeatLayer::warReport(bool won) const {
    // The battle's type picks the report, while the outcome, 1 or -1, and the tag depend on the
    // argument alone.
    const int outcome = won ? 1 : -1;
    const char* const tag = won ? "REQ_RESULT_BATTLE_SUCCESS" : "REQ_RESULT_BATTLE_FAIL";
    const std::string id = history->getCurWarStringId();
    switch (history->battleType) {
    case kBoxBattle:
        return {"activityWarSuccess", tag,
                eventForm().add("box", boxArr, kRawJson).add("s", outcome).add("id", id).add("star", starCount)};
    case kStoryHallBattle:
        // Here "id" is the chosen tab, while the stage goes as "warID"; in the box battle's report
        // "id" is the stage itself.
        return {"romanceSuccess", tag,
                eventForm().add("warID", history->curWarId).add("s", outcome).add("id", romanceTab())};
    case kEventPvpBattle:
        return {"breakWarSuccess", tag, eventForm().add("warID", history->curWarId).add("s", outcome)};
    // Both chapter battles send the damage done to the boss and share one report.
    case kChapterBossBattle:
    case kLastChapterBattle:
        return {"playerBossWarSuccess", tag,
                lineUpForm().add("id", id).add("hurtBossHp", stats().getBossHurt()).add("s", outcome)};
    default: return {kStageReport, tag, stageForm(outcome)};
    }
}

NetForm BattleSuccessOrDefeatLayer::stageForm(int outcome) const {
    NetForm form = lineUpForm();
    // The calls to add change the form itself, so their result can be dropped here and further
    // down.
    form.add("id", history->getCurWarStringId())
        .add("arr", actorArr, kRawJson)
        .add("consume", consumeArr, kRawJson)
        .add("s", outcome)
        .add("star", starCount)
        .add("a_arr", achievementArr, kRawJson)
        .add("killList", killArr, kRawJson)
        .add("casterSkill", casterSkillArr, kRawJson);
    // The guild boss leaves early with its own "hurtList"; going on would add a second one.
    if (isBattleOf({kGuildBossBattle}))
        return form.add("hurtHP", bossHurtArr, kRawJson).add("hurtList", guildHurtText, kRawJson);
    // Three kinds of battle send the players' damage text, the rest the one that InitBattleData
    // chose.
    form.add("hurtList", isBattleOf({kTrialBattle, kEventBattle, kRankBattle}) ? pvpHurtText : hurtText, kRawJson);
    if (isBattleOf({kEventBattle})) form.add("box", boxArr, kBodyJson);
    // A ranked battle adds the activity, both loss lists and the round to the common fields.
    if (isBattleOf({kRankBattle}))
        form.add("aid", history->getActivityWarId(), kBodyOnly)
            .add("hurtHeroHpArr", stats().getDefBattleHPList(), kBodyJson)
            .add("hurtHeroMpArr", stats().getDefBattleMPList(), kBodyJson)
            .add("round", history->GetCurRound(), kBodyOnly);
    return form;
}
