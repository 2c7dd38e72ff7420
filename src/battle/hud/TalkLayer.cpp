/*
 * Turns speeches into a queue of labels and shows them page by page in one talkCell. labelIndex
 * and pageIndex point at the page to show next, and showNextLabel moves them on, whether a tap, a
 * held finger or the automatic timer asks for it. Going past the last label hides the layer, and
 * the automatic timer stops once it finds the layer hidden.
 */
#include "battle/hud/TalkLayer.h"

#include "battle/flow/BattleControler.h"

namespace {

constexpr float kAutoPageSeconds = 1, kHeldPageSeconds = 0.2f;

// By the whole name, with the number that tells apart generals who appear several times.
const ActorAttr* designNamed(std::string_view name) {
    for (const auto& [id, design] : vxData->m_mDicHero)
        if (design && design->name == name) return design;
    return nullptr;
}

} // namespace

bool TalkLayer::init() {
    if (!YxLayer::init()) return false;
    talkCell = createRef<ActorTalkCell>();
    talkCell->setVisible(false);
    addChild(talkCell);
    return true;
}

void TalkLayer::updateLayer(std::string text) {
    if (initTalkLabel(text)) {
        setVisible(true);
        showNextLabel(false);
    } else {
        clearTalkLabel();
    }
    turnPagesIf(false);
}

void TalkLayer::updateLayer(std::string text, int actorId, bool autoAdvance, bool noCentre) {
    clearTalkLabel();
    setVisible(addLabelOf(actorId, std::move(text)));
    showNextLabel(noCentre);
    callerAuto = autoAdvance;
    turnPagesIf(autoAdvance);
}

bool TalkLayer::initTalkLabel(const std::string& text) {
    clearTalkLabel();
    for (const auto& [index, piece] : ChessData::getStringMap(text, '&')) {
        const size_t lineEnd = piece.find('\n');
        // The first line names the speaker and the rest is his speech, less one closing line
        // break. A piece without any speech is skipped before its name is looked up, so it cannot
        // make the whole text fail.
        std::string speech = lineEnd == std::string::npos ? "" : piece.substr(lineEnd + 1);
        if (speech.ends_with('\n')) speech.pop_back();
        if (speech.empty()) continue;
        const ActorAttr* design = designNamed(std::string_view(piece).substr(0, lineEnd));
        if (!design || !history->FindActor(static_cast<short>(design->id))) return false;
        if (!addLabelOf(design->id, std::move(speech))) return false;
    }
    return true;
}

bool TalkLayer::addLabelOf(int actorId, std::string speech) {
    ActorAttr* design = vxData->m_mDicHero[actorId];
    if (!design || !history->actorMap.count(actorId)) return false;
    labels.push_back({.actorId = actorId, .title = design->getActorName(), .content = std::move(speech)});
    return true;
}

void TalkLayer::clearTalkLabel() {
    labels.clear();
    labelIndex = 0;
    pageIndex = 1;
}

void TalkLayer::showNextLabel(bool noCentre) {
    talkCell->setVisible(false);
    if (labelIndex >= labels.size()) return setVisible(false);
    TalkLabel& label = labels[labelIndex];
    talkCell->updateSprite(&label, pageIndex, noCentre);
    // With two pages, 1 < 2 stays on this label and leaves pageIndex at 2; next time 2 < 2 fails
    // and the following label starts at page 1. totalPage is read after updateSprite, as
    // addLabelOf does not fill it in.
    if (pageIndex++ < label.totalPage) return;
    pageIndex = 1;
    ++labelIndex;
}

void TalkLayer::turnPagesIf(bool asked) {
    if (asked || BattleControler::auto_run || history->autoBattle)
        schedule(&TalkLayer::autoNextLayer, kAutoPageSeconds);
}

void TalkLayer::autoNextLayer(float) {
    showNextLabel(false);
    if (!isVisible()) unschedule(&TalkLayer::autoNextLayer);
    callerAuto = false;
}

void TalkLayer::updateNextLayer(float) {
    tapPending = false;
    showNextLabel(false);
}

bool TalkLayer::onTouchBegan(Touch*, Event*) {
    if (!isVisible()) return false;
    touching = tapPending = true;
    // If the finger stays down for 0.2 seconds, updateNextLayer turns the page and clears
    // tapPending, so that letting go does not turn one more.
    schedule(&TalkLayer::updateNextLayer, kHeldPageSeconds);
    return true;
}

void TalkLayer::onTouchEnded(Touch*, Event*) {
    if (!std::exchange(touching, false)) return;
    if (std::exchange(tapPending, false)) showNextLabel(false);
    unschedule(&TalkLayer::updateNextLayer);
    // A touch stops the automatic turning that the caller asked for, but only before its first
    // turn, when autoNextLayer clears the flag.
    if (std::exchange(callerAuto, false)) unschedule(&TalkLayer::autoNextLayer);
}

void TalkLayer::onTouchCancelled(Touch* touch, Event* event) {
    // A cancelled touch turns no page itself, but its timer must still stop.
    tapPending = false;
    onTouchEnded(touch, event);
}
