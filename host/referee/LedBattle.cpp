/*
 * Plays a battle command by command for people who aren't at this machine, and halts at each point
 * where one of them or the computer has to decide. leadBattle begins a battle, applies a tap or
 * plays one computer turn; then it passes undrawn frames up to the next question and describes
 * steps, field and choices as JSON. The battle lives in shared state: history, the current
 * BattleScreen with its controller, and actedThisRound, so there is one at a time. follow has to
 * name the leaders before input is given or a frame passes.
 */
#include "referee/LedBattle.h"

#include "battle/flow/Armies.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/TalkLayer.h"
#include "battle/records/BattleRepelData.h"
#include "battle/records/BattleRepelRecord.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "core/UndrawnFrame.h"
#include "data/GameIds.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "referee/UnwatchedBattle.h"

namespace {

using enum BattleControler::State;

// Indexes into People, and the numbers answered as "side": the first is the own camp, the second
// the enemy's.
enum Side { kFirst, kSecond };
using People = std::array<bool, 2>;

// Needs an open battle; isRunning asks for the screen before it touches the controller.
BattleScreen& screen() { return *BattleScreen::current(); }
BattleControler& controler() { return screen().controler; }
bool isRunning() { return BattleScreen::current() && controler().state != kAbandoned && !isDecided(); }

// --- time -----------------------------------------------------------------

void follow(const People& people) {
    // autoBattle depends on the first side alone. The controller leads the enemy camp just during
    // that camp's turn, and only if a person leads it; otherwise it leads the own camp.
    history->autoBattle = !people[kFirst];
    controler().ledCamp = people[kSecond] && history->turnSide == kEnemyCamp ? kEnemyCamp : kOwnCamp;
}

bool isLedByPerson(const People& people) { return people[history->turnSide == kEnemyCamp ? kSecond : kFirst]; }

// Whether the leader of the acting side has to say how it goes on.
bool awaitsLeader(const People& people) {
    // Friends are played by the game itself, so their turn raises no question.
    if (screen().isPaused() || history->turnSide == kFriendCamp) return false;
    if (controler().state == kFreeCommand) {
        const bool isEnemyTurn = history->turnSide == kEnemyCamp;
        // With nobody left who can act there is nothing to ask, and frames pass until the turn
        // changes.
        const bool canAct = isEnemyTurn ? history->getNextActiveEnemy() != nullptr : history->getActiveOwnNum() > 0;
        // A side without a person halts here too, and waits for "play". A person's side halts
        // unless auto_run plays it.
        return canAct && (!BattleControler::auto_run || !isLedByPerson(people));
    }
    // In the middle of a general's turn only a person is asked; the computer goes on by itself.
    const int state = controler().state;
    return isLedByPerson(people) && !BattleControler::auto_run &&
           (state == kChoosingWay || state == kChoosingTarget || state == kMenuOnly || state == kDispatching);
}

// Nobody is here to turn a page or to choose in a dialog.
void dismissDialogs() {
    TalkLayer* talk = screen().talkLayer;
    // The touch ends only if the layer accepted its beginning. This happens once a frame, so a
    // longer talk takes several.
    if (talk->isVisible() && talk->onTouchBegan(nullptr, nullptr)) talk->onTouchEnded(nullptr, nullptr);
    if (screen().tipBox->isVisible()) screen().tipBox->setVisible(false);
}

void passFrame(const People& people) {
    // Renewed each frame, since the last one may have changed the side. The frame can also close
    // the battle, hence the second look at the screen.
    follow(people);
    passUndrawnFrame(*Chess::getInstance());
    if (BattleScreen::current()) dismissDialogs();
}

void runToNextQuestion(const People& people) {
    while (isRunning() && !awaitsLeader(people)) passFrame(people);
}

// --- commands -------------------------------------------------------------

bool leadsCurrentGeneral() {
    // Guards the commands that name no cell: the general must be of the led camp, awake, not done,
    // and already picked.
    const HistoryActor* general = history->curActor;
    return general && general->camp == controler().ledCamp && !general->action_finished() && isAwake(general) &&
           controler().state != kFreeCommand;
}

// A cancelled choice of a skill opens the picker again.
void closePicker() {
    // The screen forgets the picker before it is removed. SelectSkill without a skill then ends
    // the choice that the picker stood for.
    Layer* picker = std::exchange(screen().openLayer, nullptr);
    if (!picker) return;
    picker->removeFromParent();
    controler().SelectSkill(nullptr, 0);
}

void tapCell(int x, int y) {
    if (!isOnMap(x, y)) return;
    history->CheckPos(x, y);
    // The click wants a place on the screen, not on the map: with cells 50 wide and a scroll of
    // 120, column 4 is clicked at 80.
    screen().pointerClicked(x * History::kCellSize - history->mapScrollX, y * History::kCellSize - history->mapScrollY);
    closePicker();
}

// As his picker offers them: his own, and those that he imitates.
void castSkill(int skillId) {
    HistoryActor& general = *history->curActor;
    SkillAttr* skill = vxData->skillById(skillId);
    if (!skill || !skill->BeingAbleToCastSpells(&general)) return;
    // A skill of his own counts unless it is nulled. One that is both his own and imitated is cast
    // as his own, with 0 as second argument; a merely imitated one passes 1.
    const bool isOwn = skillLevelsOf(general).count(skillId) && !general.skillIsNuLL(skillId);
    if (isOwn || general.getActorImitateSkill(-1, -1).count(skillId)) controler().SelectSkill(skill, !isOwn);
}

void obey(const std::string& tap) {
    enum { kCell, kSkill, kStandBy = 3 };
    int first = 0, second = 0, kind = kCell;
    // "5_7" leaves the kind at kCell and taps column 5, row 7; "0_12_1" casts skill 12. Fewer than
    // two numbers are ignored.
    if (std::sscanf(tap.c_str(), "%d_%d_%d", &first, &second, &kind) < 2) return;
    // Cells come before the check of the general, since with kFreeCommand a tap is what picks one.
    if (kind == kCell) return tapCell(first, second);
    if (!leadsCurrentGeneral()) return;
    if (kind == kSkill) castSkill(second);
    if (kind == kStandBy) controler().SelectAction(BattleControler::kStandBy);
}

// What its leader had begun is taken back, though he may have left the general to the computer since then: that
// would wait for ever with a choice open.
void dropChoice() {
    constexpr int kDeepest = 4;
    // Both sides count as led for the moment, so that the controller takes the presses for
    // whichever camp is acting.
    follow({true, true});
    // Each round takes back a step. The limit ends the loop even if the state never returns to
    // kFreeCommand.
    for (int i = 0; i < kDeepest && isRunning() && controler().state != kFreeCommand; ++i) {
        screen().RpointerPressed(0, 0);
        closePicker();
    }
}

// How far the battle has come: another round, another side, or one more general who has acted.
std::tuple<int, int, int> progress() {
    const auto acted = [](const HistoryActor* general) { return general->action_finished(); };
    const int side = history->turnSide;
    // Compared as a whole: {3, side, 2} differs from {3, side, 3}, and a new side or round differs
    // as well.
    return {history->GetCurRound(), side, static_cast<int>(std::ranges::count_if(armyOf(side), acted))};
}

// One general's whole turn.
void letComputerAct(People people) {
    dropChoice();
    // people is a copy, so the side is the computer's for this turn only.
    people[history->turnSide == kEnemyCamp ? kSecond : kFirst] = false;
    const auto before = progress();
    // A frame has to pass first: the question that led here is still open, and runToNextQuestion
    // would return at once. Halts without progress are passed over.
    do {
        passFrame(people);
        runToNextQuestion(people);
    } while (isRunning() && progress() == before);
}

// --- answers --------------------------------------------------------------

// Who has acted in this round, by hero id. The controller makes a side ready for its next turn when the other's
// begins; the players' screens do so with the next round.
std::set<int> actedThisRound;

void noteWhoHasActed(const Json::Value& steps) {
    for (const Json::Value& step : steps) {
        const int kind = jsonInt(step, "state");
        // A weather step opens a round. Read in order, "5 ends, weather, 7 ends" leaves just 7 in
        // the set.
        if (kind == BattleRepelData::kWeather) actedThisRound.clear();
        if (kind == BattleRepelData::kActionEnd) actedThisRound.insert(jsonInt(step, "curActorId"));
    }
}

bool hasActed(const HistoryActor& general) {
    // The acting side's own flags are up to date; for the other side the recorded steps decide.
    return general.camp == history->turnSide ? general.action_finished() : actedThisRound.contains(heroIdOf(&general));
}

Json::Value cell(int x, int y) {
    Json::Value json;
    json["x"] = x;
    json["y"] = y;
    return json;
}

Json::Value describeForecasts() {
    Json::Value list(Json::arrayValue);
    for (int i = 0; i < controler().units.size(); ++i) {
        const BattleActor& unit = *controler().units.elementAt(i);
        // Only units with a forecast change of HP or MP are listed.
        if (!unit.hpPreview && !unit.mpPreview) continue;
        Json::Value& entry = list.append(Json::objectValue);
        entry["actorId"] = unit.actor->actorId;
        entry["gain_hp"] = unit.hpPreview;
        entry["gain_mp"] = unit.mpPreview;
        entry["probability"] = unit.hitRate;
    }
    return list;
}

Json::Value describeClick() {
    Json::Value click;
    const int state = controler().state;
    click["battle_state"] = state;
    // With kFreeCommand nobody is picked, whatever curActor still holds: the answer is -1 with
    // empty lists of cells.
    HistoryActor* general = state == kFreeCommand ? nullptr : history->curActor;
    click["curActorId"] = general ? general->actorId : -1;
    click["movePoint"] = click["atk_are_point"] = Json::arrayValue;
    click["mostGain"] = describeForecasts();
    // Skills are told by id, one above skid: skid 11 is answered as 12.
    if (controler().selectedSkill) click["skillId"] = controler().selectedSkill->skid + 1;
    if (!general) return click;
    click["curDestination"]["pointX"] = general->cellX;
    click["curDestination"]["pointY"] = general->cellY;
    const DList<MovePath>* ways = BattleActor::moveList;
    // The shared list of ways is told only while a way is being chosen; it may also be null.
    for (int i = 0; state == kChoosingWay && ways && i < ways->size(); ++i)
        click["movePoint"].append(cell(ways->elementAt(i)->x, ways->elementAt(i)->y));
    for (const auto& [index, offset] : general->getAttackAreaPoint())
        click["atk_are_point"].append(cell(offset.first, offset.second));
    return click;
}

Json::Value describeField() {
    Json::Value field;
    field["air"] = history->getCurAir();
    field["curRound"] = history->GetCurRound();
    for (HistoryActor* general : allArmies()) {
        Json::Value& entry = field["actorInfo"].append(Json::objectValue);
        entry["actorId"] = general->actorId;
        // A general who is off the field is told with 0 HP.
        entry["curHp"] = isOnField(general) ? general->GetCurHp() : 0;
        entry["curMp"] = general->GetCurMp();
        entry["actionFinished"] = hasActed(*general) ? 1 : 0;
        // A walk counts once he has acted.
        const bool maySetOff = general == history->curActor && controler().state != kFreeCommand && !isDecided();
        // If he has walked from column 3 to 6 and not yet acted, the field still has him at 3,
        // while "curDestination" in the click says 6.
        entry["pointX"] = maySetOff ? controler().lastX : general->cellX;
        entry["pointY"] = maySetOff ? controler().lastY : general->cellY;
        entry["buffList"] = Json::arrayValue;
        // A buff of three stacks is listed three times under the same id.
        for (const auto& [type, buff] : general->buffs)
            for (int stack = 0; buff && stack < buff->stacks; ++stack)
                entry["buffList"].append(Json::objectValue)["iBuffId"] = buff->buffId;
    }
    return field;
}

Json::Value describeBattle() {
    Json::Value answer;
    answer["steps"] = BattleRepelRecord::getInstance()->takeSteps();
    // Has to come before describeField, where hasActed reads the set that this updates.
    noteWhoHasActed(answer["steps"]);
    answer["field"] = describeField();
    // A decided battle is told without "side" and "click", as nobody has to choose any more.
    if (isDecided()) {
        answer["won"] = controler().state == kVictory;
        return answer;
    }
    answer["side"] = history->turnSide == kEnemyCamp ? kSecond : kFirst;
    answer["click"] = describeClick();
    return answer;
}

} // namespace

Json::Value leadBattle(const Json::Value& command) {
    const People people{command["people"][0].asBool(), command["people"][1].asBool()};
    if (command.isMember("battle")) {
        // Whatever battle was open goes first, and its notes with it, so a new one can begin at
        // any time.
        clearRefereed();
        actedThisRound.clear();
        // In the arena the player's own research counts for the first side.
        history->interiorData = jsonIdSet(jsonMember(jsonMember(command["battle"], "fighterF"), "interiorArr"));
        beginRefereed(command["battle"], kArenaBattle);
    }
    if (!isRunning()) return {};
    // obey checks the general against the led camp, so the leaders must be set for this command
    // before it.
    follow(people);
    if (command.isMember("tap"))
        obey(jsonText(command, "tap"));
    else if (command.isMember("play"))
        letComputerAct(people);
    runToNextQuestion(people);
    // isRunning is false for a decided battle too, which still gets its answer; only an abandoned
    // one gives null.
    if (!isRunning() && !isDecided()) return {};
    return describeBattle();
}
