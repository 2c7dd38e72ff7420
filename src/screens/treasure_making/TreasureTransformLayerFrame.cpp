// What stands around the panes of the transform page, and the rules behind its question mark.
#include "screens/treasure_making/TreasureTransformLayer.h"

#include "core/ChessApplication.h"
#include "screens/treasure_making/RuleLayers.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/StrengthenPromptLayer.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kMiddleX = 283;
constexpr float kCircleFromTop = 160;

// Each piece is one bit, so a look is a sum of them: kCircle | kRules | kConfirm is 1 + 32 + 64 =
// 97. A new piece needs the next free bit and a line in showFrame.
enum FramePiece {
    kCircle = 1 << 0,
    kSideArrows = 1 << 1,
    kRoundArrows = 1 << 2,
    kHint = 1 << 3,
    kFilters = 1 << 4,
    kRules = 1 << 5,
    kConfirm = 1 << 6,
    kLateConfirm = 1 << 7, // disabled until the pane has its materials
};

// An entry may stop after its pieces and keep the usual place and caption. A default look has no
// pieces at all, which hides the whole frame for functions missing from the table.
struct FrameLook {
    int pieces = 0;
    Vec2 confirmPlace{281, 38};
    const char* confirmCaption = "img_ui/treasure/new/1/text_7.png";
};

// Further right than the usual x of 281, for making, composing and fragments.
constexpr Vec2 kBesideCounts{392, 38};

// The functions that are not here bring all their own.
const std::map<int, FrameLook> kFrameLooks = {
    {kMakeFunction, {kCircle | kRoundArrows | kFilters | kRules | kConfirm, kBesideCounts}},
    {kComposeFunction, {kCircle | kSideArrows | kHint | kRules | kConfirm, kBesideCounts}},
    {kDecomposeFunction, {kCircle | kRules | kConfirm}},
    {kFragmentFunction, {kCircle | kFilters | kConfirm, kBesideCounts}},
    {kResetFunction, {kCircle | kFilters | kConfirm}},
    {kDrawingFunction, {kRules | kLateConfirm, {285, 38}, "img_ui/treasure/new/1/text_8.png"}},
    {kPowerMakeFunction,
     {kCircle | kRoundArrows | kRules | kLateConfirm, {281, 38}, "img_ui/treasure/Strengthen/text_2_1.png"}},
    {kInheritFunction, {kRules}},
    {kCastingFunction, {kRules | kConfirm, {kMiddleX, 28}}},
    {kWashFunction, {kRules}},
    {kArtificeFunction, {kRules}},
    {kSQDecomposeFunction, {kCircle | kRules | kConfirm}},
    {kEnchantFunction, {kRules}},
};

} // namespace

void TreasureTransformLayer::initElemShow() {
    // Measured down from the top edge: a background 500 high puts the centre at y = 340.
    const Vec2 centre{kMiddleX, bgSp->getContentSize().height - kCircleFromTop};
    circleSp = addPicture(rightNode, "img_ui/treasure/new/1/cont_3.png", centre);
    // Both arrow pictures are children of the circle, so they are placed by its middle and vanish
    // with it. A look with arrows must therefore include kCircle.
    arrowSp = addCentred(circleSp, uiPicture("img_ui/treasure/new/2/pic_1.png"));
    arrow1Sp = addCentred(circleSp, uiPicture("img_ui/treasure/new/1/pic_2.png"));
    infoLab = addLabel(rightNode, LL("qxzxtdjdbwcl"), {.size = 16, .color = kHintColour, .anchor = kAtBottom},
                       {kMiddleX, 144});
    filters = uiAdd(rightNode, ExclusionBar::create(), {kMiddleX, 80}, kAtBottom);
    filters->setName("typeSwitchBgSp");
}

void TreasureTransformLayer::showFrame(int function) {
    const auto listed = kFrameLooks.find(function);
    const FrameLook look = listed == kFrameLooks.end() ? FrameLook() : listed->second;
    // Every piece is set either way, so nothing of the former function's look remains.
    circleSp->setVisible(look.pieces & kCircle);
    arrowSp->setVisible(look.pieces & kSideArrows);
    arrow1Sp->setVisible(look.pieces & kRoundArrows);
    infoLab->setVisible(look.pieces & kHint);
    filters->setVisible(look.pieces & kFilters);
    ruleButton->setVisible(look.pieces & kRules);
    // Either confirm bit makes the button visible, but only kConfirm enables it below. Drawing has
    // 32 + 128 = 160: masked with 192 that leaves 128, so the button shows, and masked with 64 it
    // leaves 0, so it starts disabled.
    confirmButton->setVisible(look.pieces & (kConfirm | kLateConfirm));
    confirmButton->setPosition(look.confirmPlace);
    uiSetPicture(confirmCaption, look.confirmCaption);
    confirmButton->setEnabled(look.pieces & kConfirm);
}

void TreasureTransformLayer::showRules() {
    // The cases must keep step with the kRules bits above. Functions that show the button without
    // a case of their own, such as inheriting and decomposing, get the daily probabilities.
    switch (const int function = getCurFunction()) {
    case kMakeFunction:
    case kComposeFunction: return openScreen(createRef<ProbabilityInfoLayer>());
    case kDrawingFunction: return openScreen(createRef<DrawingRuleInfoLayer>());
    case kPowerMakeFunction: return openScreen(GuidePopLayer::createRules("lwhc", 5));
    case kCastingFunction:
    case kArtificeFunction:
    case kEnchantFunction: return openFunctionHelp(function);
    case kWashFunction: return openScreen(StrengthenPromptLayer::create(function));
    case kSQDecomposeFunction: return openScreen(createRef<SQFJRuleInfoLayer>());
    default: return openScreen(createRef<DailyProbabilityLayer>());
    }
}
