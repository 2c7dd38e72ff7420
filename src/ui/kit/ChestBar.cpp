/*
 * Shows progress as a stretched bar with chests at equal distances. Each call of show passes the
 * whole state: the chests are built anew only if their thresholds have changed, otherwise just the
 * visible parts of each are switched. A tap reports the chest's place to the function given to
 * init.
 */
#include "ui/kit/ChestBar.h"

#include "ui/kit/Kit.h"

namespace {

constexpr int kLength = 445;

std::string picture(const char* name) { return Fmt("img_ui/recharge/fuli/%s.png", name); }

} // namespace

bool ChestBar::init(std::function<void(int place)> whenTapped) {
    if (!Node::init()) return false;
    onTap = std::move(whenTapped);
    addPicture(this, picture("bgline_1"), {-2, 0}, kAtLeft);
    filling = addPicture(this, picture("bgline_2"), {}, kAtLeft);
    // The chests have a node of their own, so they can be cleared without touching the bar, and
    // they lie above it.
    boxNode = uiAdd(this, Node::create(), {});
    return true;
}

void ChestBar::show(float filled, const std::vector<Chest>& chests) {
    filling->setScaleX(std::clamp(filled, 0.0f, 1.0f));
    // Lists of different length aren't equal either, so after this step boxes and chests match one
    // to one and the loop may use one index for both.
    const bool isSame = std::ranges::equal(boxes, chests, {}, &Box::threshold, &Chest::threshold);
    if (!isSame) addBoxes(chests);
    for (size_t i = 0; i < boxes.size(); ++i) {
        const State state = chests[i].state;
        // A ready chest is the closed one with the light added. A locked one can be tapped too, so
        // the receiver has to check the state.
        boxes[i].closed->setVisible(state != State::opened);
        boxes[i].light->setVisible(state == State::ready);
        boxes[i].opened->setVisible(state == State::opened);
    }
}

void ChestBar::addBoxes(const std::vector<Chest>& chests) {
    // The boxes hold plain pointers to these children, so both must be emptied together.
    boxNode->removeAllChildren();
    boxes.clear();
    for (const Chest& chest : chests) {
        const int place = static_cast<int>(boxes.size()) + 1;
        // The division is in whole numbers: three chests stand at 148, 296 and 444 of 445. An
        // empty list never gets here, so nothing is divided by zero.
        const auto x = static_cast<float>(kLength / static_cast<int>(chests.size()) * place);
        Box& box = boxes.emplace_back();
        box.threshold = chest.threshold;
        // Node names count from 0, while the place that is reported counts from 1.
        box.closed = addButton(boxNode, Fmt("boxMenu%d", place - 1),
                               {.picture = "img_ui/activity/new/icon_2_1.png", .anchor = kAtBottom}, {x, 1},
                               [this, place] { onTap(place); });
        box.light = uiAdd(boxNode, lights.play(), {x - 8, 20});
        box.light->setName(Fmt("boxArmature%d", place - 1));
        box.opened = addPicture(boxNode, "img_ui/activity/new/icon_2_2.png", {x, 1}, kAtBottom);
        box.opened->setName(Fmt("boxOpen%d", place - 1));
        addPicture(boxNode, picture("icon_1"), {x, -1}, kAtTop);
        addLabel(boxNode, std::to_string(chest.threshold), {.size = 16, .color = {227, 245, 255}, .anchor = kAtTop},
                 {x, -20});
    }
}
