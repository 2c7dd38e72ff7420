// Messages that change generals: their effects, states and abilities, and who is there.
#include "battle/rules/Figures.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/commands/Messages.h"

// Finds generals by hero id, actor id, camp or cell, and changes the effects, states and abilities
// they hold or their place in the army. A hero id is the actor id plus one, so code that starts
// from a hero id subtracts one before the lookup, or adds one to the actor id before comparing.
// Changes to the acquired effects or to the id list end with rebuildEffects, while states go
// through giveBuffs or removeBuffs and then playBuffs. A lookup by id may give null, which is
// tested before use.
void ScriptMsgTransmit::ActorAcquisitionSeid(int heroId, int mode, std::string_view effects) {
    constexpr size_t kMostEffects = 50;
    HistoryActor* const general = scriptGeneral(heroId - 1);
    if (!general) return;
    std::vector<short>& held = general->acquiredSeids;
    for (const int effect : ChessData::getNumbers(effects)) {
        // The test runs anew for each number, against the list as it stands by then, so 7 given
        // twice in one text is added once.
        const bool isNew = std::find(held.begin(), held.end(), effect) == held.end();
        if (!mode) std::erase(held, effect);
        // Numbers of 0 or less are never added, and a full list drops the rest without notice:
        // with 48 held, the third of three new effects is lost.
        if (mode && effect > 0 && isNew && held.size() < kMostEffects) held.push_back(static_cast<short>(effect));
    }
    general->acquiredSeidCount = static_cast<int>(held.size());
    general->scriptChanged = std::max(general->scriptChanged, 1);
    rebuildEffects(*general);
}

// In a battle everybody in the armies is rebuilt, in a story only the team. Team slots hold actor
// ids, so they go to the lookup unchanged, and a slot without a general is passed over.
void ScriptMsgTransmit::GoodsAcquisitionSeid() {
    if (history->activeScreenId == kBattleScene)
        for (HistoryActor* general : allArmies()) rebuildEffects(*general);
    if (history->activeScreenId != kStoryScene) return;
    for (const auto& [slot, actorId] : history->teamSlots)
        if (HistoryActor* const general = scriptGeneral(actorId)) rebuildEffects(*general);
}

namespace messages {

namespace {

// Whatever is not a digit separates, the minus sign too: "(3,4)-(10,12)" gives 3, 4, 10 and 12,
// and "3,-4" gives 3 and 4.
std::vector<int> runsOfDigits(std::string text) {
    std::replace_if(
        text.begin(), text.end(), [](char letter) { return letter < '0' || letter > '9'; }, ' ');
    std::vector<int> runs;
    for (const std::string& run : split(text, ' '))
        if (!run.empty()) runs.push_back(integer(run));
    return runs;
}

// An id that matches nobody stays in the list as null, so callers must test each entry.
std::vector<HistoryActor*> generalsNamed(const IntMap& heroIds) {
    std::vector<HistoryActor*> generals;
    for (const auto& [place, heroId] : heroIds) generals.push_back(scriptGeneral(heroId - 1));
    return generals;
}

std::vector<HistoryActor*> generalsIn(const GroupMap& rectangle, int sides) {
    enum { kOwn = 1000, kAllies = 2000, kEnemies = 3000, kOurs = 4000, kAll = 5000 };
    const auto passes = [sides](int camp) {
        if (camp == kEnemyCamp) return sides == kEnemies || sides == kAll;
        return sides == (camp == kOwnCamp ? kOwn : kAllies) || sides == kOurs || sides == kAll;
    };
    std::vector<HistoryActor*> generals;
    for (const auto& [x, y] : cellsOf(rectangle)) {
        HistoryActor* const general = history->FindActorPosition(x, y);
        if (general && passes(general->camp)) generals.push_back(general);
    }
    return generals;
}

// A general keeps his states by their effect types.
void removeBuffs(HistoryActor& general, const IntMap& buffIds) {
    // Keyed by type, so two buffs of one type make a single entry with the whole number held, and
    // a type he lacks is left out.
    std::map<int, int> stacks;
    for (const auto& [buffId, place] : buffIds)
        if (const int held = general.getBuffAddNumByType(stateTypeOf(buffId))) stacks[stateTypeOf(buffId)] = held;
    general.CancleActorDebuff(stacks);
}

} // namespace

void setIdList(const Lines& lines) {
    for (HistoryActor* general : armiesOf({kEnemyCamp, kFriendCamp, kOwnCamp})) {
        if (general->actorId + 1 != integer(lines[0])) continue;
        const std::vector<int> ids = ChessData::getNumbers(lines[1]);
        general->scriptIdList.assign(ids.begin(), ids.end());
        return rebuildEffects(*general);
    }
}

// The generals are named by actor id here.
void setScriptRectangle(const Lines& lines) {
    const std::vector<int> corners = runsOfDigits(lines[0]);
    if (corners.size() < 4) return;
    for (const std::string& actorId : split(lines[1], ','))
        for (HistoryActor* general : allArmies()) {
            if (general->actorId != integer(actorId)) continue;
            general->scriptRectScene = static_cast<short>(history->sceneNumber + 1);
            // Corners may come in either order: 9,2,3,8 gives 3 to 9 for x and 2 to 8 for y.
            std::tie(general->scriptRectMinX, general->scriptRectMaxX) = std::minmax(corners[0], corners[2]);
            std::tie(general->scriptRectMinY, general->scriptRectMaxY) = std::minmax(corners[1], corners[3]);
        }
}

// Lines: 1 to give; 1 for hero ids, and the sides otherwise; the ids or a rectangle; the buffs.
void changeBuffs(const Lines& lines) {
    const IntMap selector = numbers(lines[1]), buffIds = ChessData::getMapData(lines[3]);
    const auto targets =
        selector[0] == 1 ? generalsNamed(numbers(lines[2])) : generalsIn(groups(lines[2]), selector[1]);
    for (HistoryActor* target : targets) {
        if (!target || target->hidden == 1) continue;
        if (integer(lines[0]) == 1)
            giveBuffs(*target, buffIds);
        else
            removeBuffs(*target, buffIds);
        if (target == targets.front()) history->CheckPosActor(target);
        playBuffs(*target);
    }
}

void withdrawOwn(const Lines& lines) {
    std::set<int> heroIds;
    for (const std::string& line : lines) heroIds.insert(integer(line));
    for (HistoryActor* general : armyOf(kOwnCamp)) {
        if (!heroIds.count(general->actorId + 1)) continue;
        // Read before recoverState, so that the choice below rests on the state he had when the
        // message came.
        const bool isCaptive = general->controlRounds > 0;
        general->recoverState();
        if (isCaptive) {
            general->delete_controlled_by_enemy();
        } else {
            discharge(*general, kOwnCamp);
            // His unit outlasts his place in the list, and must not be drawn.
            general->hidden = 1;
        }
    }
}

// A line: 0 for listed hero ids, up to 4 for a range of them | 1 percent, 2 flat | the ids | the bonuses.
void addAbilities(const Lines& lines) {
    constexpr int kLastKind = 4;
    for (const std::string& line : lines) {
        const TextMap fields = ChessData::getStringMap(line, '|');
        const int kind = integer(fields[0]);
        const IntMap heroIds = numbers(fields[2]);
        if (kind < 0 || kind > kLastKind) continue;

        // Kind 0 takes the ids one by one. Kinds 1 to 4 are treated alike, with the first two ids
        // as inclusive bounds, so 10 and 12 keep actor ids 9 to 11.
        std::vector<HistoryActor*> targets = kind == 0 ? generalsNamed(heroIds) : allArmies();
        std::erase_if(targets, [&](const HistoryActor* general) {
            if (kind == 0) return !general || !history->FindBattleActor(static_cast<short>(general->actorId));
            return general->actorId + 1 < heroIds[0] || general->actorId + 1 > heroIds[1];
        });
        for (HistoryActor* general : targets)
            general->scriptAddAbility(numbers(fields[3]), integer(fields[1]), integer(fields[4]) > 0);
    }
}

// Lines: the variables that hold their actor ids; the centre's variables and an area; the army file.
void reviveInArea(const Lines& lines) {
    std::set<int> heroIds;
    for (const auto& [place, variable] : numbers(lines[0])) {
        const HistoryActor* const general = variable > 0 ? scriptGeneral(scriptVariable(variable)) : nullptr;
        // Only hidden generals qualify, and the set keeps one entry when two variables name the
        // same man.
        if (general && general->hidden == 1) heroIds.insert(general->actorId + 1);
    }
    const IntMap where = numbers(lines[1]);
    std::vector<Cell> cells = cellsAround(cellInVariables(where), where[2]);
    std::erase_if(cells, [](const Cell& cell) { return !isOnMap(cell.first, cell.second); });
    if (!heroIds.empty()) ScriptMsgTransmit::ResurrectionActorByDisoatchDic(heroIds, integer(lines[2]), cells, 0);
}

} // namespace messages
