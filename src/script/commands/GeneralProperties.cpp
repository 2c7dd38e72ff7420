/*
 * Reads and changes single properties of a general, each chosen by a number from a scene file.
 * Reading tries the trained abilities, the plain figures and the effect types before the remaining
 * cases. Writing stores a figure first and then runs whatever else the number brings with it, such
 * as new pictures, a reset of HP or a change of side. Some numbers stand in more than one table,
 * so the order of the lookups decides the result.
 */
#include "script/commands/GeneralProperties.h"

#include "script/Forces.h"
#include "script/ScriptVariables.h"

namespace {

// The numbers without a name here, such as 2 to 6 or 35 to 40, are served by the maps below.
enum Property {
    kImage = 0,
    kHeadState = 1,
    kBaseHp = 7,
    kBaseMp = 8,
    kFirstValue = 14,
    kSecondValue = 15,
    kCamp = 16,
    kJob = 17,
    kExp = 19,
    kRow = 29,
    kColumn = 30,
    kHasActed = 31,
    kFacing = 32,
};

// Figures that are never negative.
const std::map<int, int HistoryActor::*> kFigures = {
    {2, &HistoryActor::curPower},        {3, &HistoryActor::curDefence},
    {4, &HistoryActor::curIntelligence}, {5, &HistoryActor::curExplosion},
    {6, &HistoryActor::curFortune},      {kBaseHp, &HistoryActor::baseHp},
    {kBaseMp, &HistoryActor::baseMp},    {9, &HistoryActor::basePower},
    {10, &HistoryActor::baseDefence},    {11, &HistoryActor::baseIntelligence},
    {12, &HistoryActor::baseExplosion},  {13, &HistoryActor::baseFortune},
    {18, &HistoryActor::level},          {33, &HistoryActor::curHp},
    {34, &HistoryActor::curMp},
};

// These are read with what his training books add.
const std::map<int, int> kTrainedAbilities = {
    {9, kPower}, {10, kDefence}, {11, kIntelligence}, {12, kExplosion}, {13, kFortune},
};

// Whether he has that type of effect.
const std::map<int, int> kEffectTypes = {{35, 31}, {36, 33}, {37, 32}, {38, 34}, {39, 35}, {40, 36}};

// A locked general or an unknown job id leaves the job as it is, yet the initial job is still
// worked out again, and the five base abilities too if the variable asks for it.
void changeJob(HistoryActor& general, int jobId) {
    if (!general.jobLock && vxData->m_mOccupationAttr[jobId]) general.setJobId(jobId);
    general.initialJob = static_cast<short>(general.GetActorInitialJob());
    if (scriptVariable(kJobResetsVariable)) general.InitFiveBaseAbility();
}

// Two values beyond the facings move him between the allies and the own side.
void turnOrChangeSide(HistoryActor& general, int value) {
    // Neither value is stored as a facing. Orders and the record of who joined change only after
    // transfer has succeeded, so a refused move leaves both as they were.
    enum { kJoinsOwn = 7, kJoinsAllies = 8 };
    enum { kOwnOrders = 1, kAllyOrders = 2 };
    // The record is keyed by the actor id plus one: general 4 has key 5. Adding and erasing must
    // use the same key.
    const int heroId = general.actorId + 1;
    if (value != kJoinsOwn && value != kJoinsAllies) {
        general.facing = static_cast<short>(value);
    } else if (value == kJoinsOwn && transfer(general, kFriendCamp, kOwnCamp)) {
        general.aiType = kOwnOrders;
        history->LoadBattleActorImage(static_cast<short>(general.actorId));
        history->joinedFromFriends[heroId] = 1;
    } else if (value == kJoinsAllies && transfer(general, kOwnCamp, kFriendCamp)) {
        general.aiType = kAllyOrders;
        history->joinedFromFriends.erase(heroId);
    }
}

// The stage of a story is not bound by the battle map.
void moveTo(HistoryActor& general, int x, int y) {
    if (history->activeScreenId != kStoryScene) return putOnCell(general, x, y);
    general.cellX = static_cast<unsigned short>(x);
    general.cellY = static_cast<unsigned short>(y);
}

} // namespace

std::optional<int> readProperty(HistoryActor& general, int property) {
    // Must come before kFigures, which also holds 9 to 13 and would give the base figure without
    // the training.
    if (kTrainedAbilities.count(property)) return general.GetAllBaseAbility(kTrainedAbilities.at(property));
    if (kFigures.count(property)) return general.*kFigures.at(property);
    if (kEffectTypes.count(property)) return general.isHadSpecial(kEffectTypes.at(property));
    switch (property) {
    // Scripts see the stored number plus one, so a stored -1 reads as 0. writeProperty takes the
    // one off again.
    case kImage: return general.scriptImageId + 1;
    case kHeadState: return general.headState + 1;
    case kFirstValue: return general.scriptValue1;
    case kSecondValue: return general.scriptValue2;
    case kCamp: return general.camp;
    case kJob: return general.getJobId();
    case kExp: return general.exp;
    case kRow: return general.cellY;
    case kColumn: return general.cellX;
    case kHasActed: return general.action_finished();
    case kFacing: return general.facing;
    default: return {};
    }
}

void writeProperty(HistoryActor& general, int property, int value) {
    // A negative figure is dropped, but the switch below still runs. For 9 to 13 only the base
    // figure is written, so reading the number back can give another value.
    if (kFigures.count(property) && value >= 0) general.*kFigures.at(property) = value;
    switch (property) {
    case kImage: general.scriptImageId = value - 1; return reloadUnitPictures(general);
    case kHeadState: general.headState = value - 1; return reloadUnitPictures(general);
    // The new base figure is already stored when this reset runs.
    case kBaseHp: return general.resetHpOrMp(kTotalHp, false);
    case kBaseMp: return general.resetHpOrMp(kTotalMp, false);
    case kFirstValue: general.scriptValue1 = value; return;
    case kSecondValue: general.scriptValue2 = value; return;
    case kCamp: general.camp = static_cast<signed char>(value); return;
    case kJob: return changeJob(general, value);
    case kExp: general.exp = value; return;
    // moveTo takes a whole cell, so the coordinate that does not change is passed on as it stands.
    case kRow: return moveTo(general, general.cellX, value);
    case kColumn: return moveTo(general, value, general.cellY);
    case kHasActed: return general.set_action_finished(value);
    case kFacing: return turnOrChangeSide(general, value);
    }
}
