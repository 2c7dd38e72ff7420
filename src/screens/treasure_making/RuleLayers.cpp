/*
 * Builds windows that explain rules and odds, each a veil with pictures or text centred over it.
 * The veil is added first, so that the later children lie above it; initVeil does this for all but
 * DailyProbabilityLayer, which adds its own along with a scrolling picture and a close button.
 */
#include "screens/treasure_making/RuleLayers.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kDarkVeil{0, 0, 0, 200}, kWillVeil{0, 0, 0, 155};
constexpr Size kOddsWindow{632, 356};
constexpr Vec2 kOddsOffset{0, -450};

} // namespace

bool RuleInfoLayer::initVeil(const Color4B& colour) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(colour));
    return true;
}

Sprite* RuleInfoLayer::addPanel() {
    return addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
}

bool RuleInfoLayer::initWithPicture(const char* rules) {
    if (!initVeil(kDialogVeil)) return false;
    addPanel();
    addPicture(this, rules, uiScreenCentre());
    return true;
}

bool ProbabilityInfoLayer::init() {
    if (!initVeil(kDarkVeil)) return false;
    addPicture(this, "img_ui/treasure/week.png", uiScreenCentre());
    return true;
}

bool WillRuleInfoLayer::init() {
    if (!initVeil(kWillVeil)) return false;
    Sprite* panel = addPanel();
    const Size size = panel->getContentSize();
    addLabel(panel, LL("hcwjgz"), {.size = 22, .anchor = kAtBottom}, {size.width / 2, size.height - 38});
    addLabel(panel, LL("hcwjnr"),
             {.size = 16, .anchor = kAtTop, .width = size.width - 10, .align = TextHAlignment::CENTER},
             {size.width / 2, size.height - 50});
    return true;
}

bool DailyProbabilityLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/treasure/new/3/frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/treasure/new/3/text_10.png", {size.width / 2, size.height - 14}, kAtTop);

    Layer* content = Layer::create();
    // The content takes the picture's size, so the scroll range follows the picture.
    content->setContentSize(
        addPicture(content, "img_ui/treasure/new/3/pic_2.png", {}, kAtBottomLeft)->getContentSize());
    ScrollView* odds = ScrollView::create(kOddsWindow, content);
    odds->setDirection(ScrollView::Direction::VERTICAL);
    odds->setPosition(12, 6);
    // The offset counts from the content's foot, which would show first at zero. At -450 the
    // window shows heights 450 to 806 (450 + 356).
    odds->setContentOffset(kOddsOffset);
    frame->addChild(odds);

    addButton(frame, "close", {.picture = kCross, .sound = kBackSound}, {size.width - 30, size.height - 26},
              [this] { removeFromParent(); });
    return true;
}
