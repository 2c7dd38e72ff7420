/*
 * Plays skill effects over the map, and a boss's close-up apart from them. Each running effect has
 * a record in actionMap under a key that is also its node tag; start makes the record and finish
 * removes it, whether the animation ended or was stopped. While a record is left,
 * history->skillActionPlaying is 1, and an attacker's skillArmature points to his effect. The
 * close-up has no record: it is found by its node name and reports its end by setting the script's
 * flag to 0.
 */
#include "battle/view/ActionLayer.h"

#include "battle/view/MapView.h"
#include "data/GameIds.h"
#include "ui/kit/Labels.h"

namespace {

constexpr const char* kFolder = "skill_effect";
constexpr int kNamedZ = 0, kNumberedZ = 1;
constexpr int kStartInset = 24; // of an effect on a general, until the view scrolls
constexpr float kDegreesPerTurn = 45;
constexpr const char* kCloseUp = "bossCloseUp";
constexpr float kCloseUpSeconds = 2;

std::string numbered(int effectId) { return Fmt("skill_%d", effectId); }
std::string numbered(int effectId, int suffix) { return Fmt("skill_%d_%d", effectId, suffix); }

// Where there is no general to give it a direction.
Armature* undirectedEffect(int effectId, int kind) {
    return playEffect(kFolder, numbered(effectId),
                      kind == ActionLayer::kByFacing ? numbered(effectId, 1) : numbered(effectId));
}

int signOf(int value) { return (value > 0) - (value < 0); }

// Eighths of a turn, clockwise from the right.
int turnsTowards(int right, int down) {
    // Rows run from up to down and columns from left to right. A target two cells right and one up
    // has the signs 1 and -1, which gives 7 and so a rotation of 315 degrees.
    constexpr int kTurns[3][3] = {{5, 6, 7}, {4, 0, 0}, {3, 2, 1}};
    return kTurns[signOf(down) + 1][signOf(right) + 1];
}

int directionSuffix(int right, int down) {
    // The suffixes are 0 for up, 1 for right, 2 for down and 3 for left. A diagonal or the same
    // cell also gets 0.
    if (right == 0) return down > 0 ? 2 : 0;
    if (down == 0) return right > 0 ? 1 : 3;
    return 0;
}

void whenComplete(Armature* effect, std::function<void()> then) {
    effect->getAnimation()->setMovementEventCallFunc(
        [then = std::move(then)](Armature*, MovementEventType event, const std::string&) {
            // Only the end of a movement counts. One that loops reports its rounds by another
            // event, so then would not be called for it.
            if (event == MovementEventType::COMPLETE) then();
        });
}

Vec2 middleOfCell(const Vec2& cell) {
    return nodePoint(cellCorner(static_cast<int>(cell.x), static_cast<int>(cell.y)), kHalfCell, kHalfCell);
}

// Hidden; null when there is no such general.
Node* addBossFace(Node* effect, int actorId) {
    // Searched with find so that asking for an absent general does not add an entry to the map.
    const auto boss = history->actorMap.find(actorId);
    ActorAttr* design = vxData->m_mDicHero[actorId];
    if (boss == history->actorMap.end() || !design) return nullptr;
    Sprite* face = ITools::getInstance()->getSpriteWithPath(boss->second->getBigFacePath());
    if (!face) return nullptr;
    uiAdd(effect, face, {210, -122}, kAtBottom)->setLocalZOrder(10);
    face->setScale(0.8f);
    face->setFlippedX(true);
    face->setVisible(false);
    Sprite* box = addPicture(face, "new_ui/battle/battle_tsbox2.png", {middleOf(face).x, 0}, kAtBottom);
    addLabel(box, design->getActorName(),
             {.size = 32, .color = {252, 226, 162}, .outline = Color4B(255, 0, 0, 100), .outlineWidth = 3},
             middleOf(box));
    return face;
}

} // namespace

// Writes flipX, flipY and rotation only for the kinds that use them, so the caller sets them
// beforehand. Without an attacker he counts as facing right, and without either general the
// distance is 0. An unknown kind gives an empty name, on which RunAction plays nothing.
std::string ActionLayer::getAnimationPlayId(HistoryActor* attacker, HistoryActor* target, int effectId, int kind,
                                            bool& flipX, bool& flipY, int& rotation) {
    const int right = attacker && target ? target->cellX - attacker->cellX : 0;
    const int down = attacker && target ? target->cellY - attacker->cellY : 0;
    const int facing = attacker ? attacker->facing : kFacingRight;
    switch (kind) {
    case kUndirected: return numbered(effectId);
    case kRotated: rotation = turnsTowards(right, down); return numbered(effectId);
    case kByFacing:
        flipX = facing == kFacingLeft;
        flipY = facing == kFacingDown;
        // There is one movement for each axis: left is the horizontal one mirrored, and down the
        // vertical one mirrored.
        return numbered(effectId, facing == kFacingUp || facing == kFacingDown ? 2 : 1);
    case kByDirection: return numbered(effectId, directionSuffix(right, down));
    default: return {};
    }
}

void ActionLayer::RunAction(int effectId, int kind, HistoryActor* attacker, HistoryActor* target,
                            const std::string& name, bool onAttacker) {
    HistoryActor* anchor = onAttacker ? attacker : target;
    // An attacker can hold only one effect, so a second is dropped while the first still plays.
    if (!anchor || (attacker && attacker->skillArmature)) return;
    bool flipX = false, flipY = false;
    int rotation = 0;
    const std::string movement =
        name.empty() ? getAnimationPlayId(attacker, target, effectId, kind, flipX, flipY, rotation) : name;
    if (movement.empty()) return;

    Armature* effect = playEffect(kFolder, name.empty() ? numbered(effectId) : name, movement);
    effect->setPosition(nodePoint(generalCorner(*anchor), kStartInset, kStartInset));
    effect->setRotation(kDegreesPerTurn * static_cast<float>(rotation));
    effect->setScale(flipX ? -1 : 1, flipY ? -1 : 1);
    if (attacker) attacker->skillArmature = effect;
    start(effect, name.empty() ? kNumberedZ : kNamedZ,
          {.ACTOR = anchor, .CenterV = Vec2(anchor->cellX, anchor->cellY), .attacker = attacker});
}

void ActionLayer::ScriptRunAction(int effectId, int kind, int cellX, int cellY, bool centre, const std::string& name) {
    if (centre) history->CenterPos(cellX, cellY);
    Armature* effect = name.empty() ? undirectedEffect(effectId, kind) : playEffect(kFolder, name, name);
    const Vec2 cell(static_cast<float>(cellX), static_cast<float>(cellY));
    effect->setPosition(middleOfCell(cell));
    // With neither a general nor an attacker in the record, the cell alone places the effect when
    // the view scrolls, and finish has no pointer to clear.
    start(effect, name.empty() ? kNumberedZ : kNamedZ, {.CenterV = cell});
}

void ActionLayer::start(Armature* effect, int zOrder, const ActionElem& record) {
    const int key = startedCount++;
    actionMap[key] = record;
    actionMap[key].ARM = effect;
    // The callback holds the key and not the record, because the effect may have been finished by
    // other means; finish ignores a key that it no longer finds.
    whenComplete(effect, [this, key] { finish(key); });
    addChild(effect, zOrder, key);
    history->skillActionPlaying = 1;
}

void ActionLayer::finish(int key) {
    const auto found = actionMap.find(key);
    if (found == actionMap.end()) return;
    // Copied first, since erasing destroys the record in the map.
    const ActionElem record = found->second;
    actionMap.erase(found);
    if (record.attacker) record.attacker->skillArmature = nullptr;
    record.ARM->removeFromParent();
    if (!actionMap.empty()) return;
    // Keys start again from 0 only when no effect is left, so a key in use is never given out
    // twice.
    startedCount = 0;
    history->skillActionPlaying = 0;
}

void ActionLayer::stopSkillAction(HistoryActor* actor) {
    // The tag leads from the armature back to its record.
    if (actor->skillArmature) finish(actor->skillArmature->getTag());
    actor->skillArmature = nullptr;
}

void ActionLayer::stopAllEffects() {
    while (!actionMap.empty()) finish(actionMap.begin()->first);
    // The close-up is not in actionMap and has to be ended separately.
    callback();
}

void ActionLayer::SetActionPosition() {
    for (const auto& [key, record] : actionMap)
        record.ARM->setPosition(record.ACTOR ? nodePoint(generalCorner(*record.ACTOR), kHalfCell, kHalfCell)
                                             : middleOfCell(record.CenterV));
}

// --- a boss's close-up --------------------------------------------------------

void ActionLayer::ScriptRunBossHideAction(int effectId, int kind, int bossNumber, int* doneFlag) {
    // If the same flag is still held from an earlier close-up, the next call would set it to 0 and
    // the script would take the new close-up for done.
    forgetDoneFlag(doneFlag);
    callback(); // one at a time
    bossDoneFlag = doneFlag;
    Armature* effect = undirectedEffect(effectId, kind);
    effect->setPosition(nodePoint({viewRect().width / 2, viewRect().height / 2}));
    addChild(effect, kNumberedZ, kCloseUp);
    // The face is attached at once but stays hidden until the animation completes. The boss number
    // is one higher than his actor id.
    whenComplete(effect, [this, effect, face = addBossFace(effect, bossNumber - 1)] {
        if (!face) return callback();
        face->setVisible(true);
        // The wait runs on the effect itself, so removing the close-up early also drops the wait,
        // and it cannot end a later one.
        effect->runAction(
            Sequence::create(DelayTime::create(kCloseUpSeconds), CallFunc::create([this] { callback(); })));
    });
}

void ActionLayer::forgetDoneFlag(const int* doneFlag) {
    // Lets the owner of a flag withdraw it before it goes away, so that nothing is written to it
    // afterwards. Another flag is left alone.
    if (bossDoneFlag == doneFlag) bossDoneFlag = nullptr;
}

void ActionLayer::callback() {
    // The pointer is emptied as the flag is written, so a second call writes nothing.
    if (bossDoneFlag) *std::exchange(bossDoneFlag, nullptr) = 0;
    if (Node* closeUp = getChildByName(kCloseUp)) closeUp->removeFromParent();
}
