/*
 * Shows the battle's name and round counter in a box that slides sideways at the top of the
 * screen. init places the texts and schedules the first slide, and updateTitleX moves the box one
 * step a frame and flips fullyShown at the end. A shown box slides away again after a stay, a
 * hidden one waits for a tap.
 */
#include "battle/hud/SceneTitleLayer.h"

#include "battle/hud/HudParts.h"

namespace {

constexpr int kSlideFrames = 41;
constexpr float kFirstStaySeconds = 8, kStaySeconds = 5;

float wholeWidth(const Node* node) { return std::trunc(widthOf(node)); }

} // namespace

bool SceneTitleLayer::init() {
    if (!YxLayer::init()) return false;
    titleBox = addPicture(this, "new_ui/battle/ls_box.png", {}, kAtTopLeft);
    const TextLook look{.size = 16, .anchor = kAtLeft};
    Label* name = addLabel(titleBox, history->battleName, look, {});
    Label* word = addLabel(titleBox, LL("huihe"), look, {});
    countLabel =
        addLabel(titleBox, Fmt("%d/%d", std::max(history->GetCurRound(), 1), history->GetMaxRound()), look, {});

    // The texts keep to the right end of the box, and only that end is on the screen.
    const float end = wholeWidth(titleBox), line = std::trunc(middleOf(titleBox).y);
    const float count = wholeWidth(countLabel), hidable = wholeWidth(name) + wholeWidth(word);
    // With a box of 300, a counter of 30 and hidable 140 the box stands at -80. The name, at 90
    // inside it, then appears at 10 and the counter, at 240, at 160.
    titleBox->setPosition(hidable + count - end + 50, std::trunc(2 * uiScreenCentre().y) - 4);
    name->setPosition(end - count - hidable - 40, line);
    word->setPosition(end - count - wholeWidth(word) - 28, line);
    countLabel->setPosition(end - count - 30, line);
    slideStep = (hidable + 17) / 40;
    slideAfter(kFirstStaySeconds);
    return true;
}

void SceneTitleLayer::UpdateRound() {
    countLabel->setString(Fmt("%d/%d", history->GetCurRound(), history->GetMaxRound()));
}

bool SceneTitleLayer::onTouchBegan(Touch* touch, Event*) {
    if (!touchReady || !isTouched(titleBox, touch)) return false;
    // Blocks further taps until the slide has ended, so that none can restart it halfway.
    touchReady = false;
    slideAfter(0);
    return true;
}

// In place of a slide that is still to come.
void SceneTitleLayer::slideAfter(float seconds) {
    // The repeat count excludes the first run, hence one less for 41 steps; the interval 0 means
    // every frame.
    schedule(&SceneTitleLayer::updateTitleX, 0, kSlideFrames - 1, seconds);
}

void SceneTitleLayer::updateTitleX(float) {
    titleBox->setPositionX(titleBox->getPositionX() + (fullyShown ? -slideStep : slideStep));
    // True only on the last step; until then the slide just goes on.
    touchReady = ++slideCount == kSlideFrames;
    if (!touchReady) return;
    slideCount = 0;
    fullyShown = !fullyShown;
    if (fullyShown) slideAfter(kStaySeconds);
}
