/*
 * Puts together a settlement for a win or a defeat from the shared settlement parts. init lays the
 * ground and its head, adds the lines of the one outcome, and ends with the standing, which both
 * outcomes have. Everything but the background hangs in the ground sprite, so places are measured
 * from its lower left corner. After init nothing changes until a touch ends and removes the layer.
 */
#include "screens/pvp/PvpBattleWinOrDefeatLayer.h"

#include "battle/hud/SettlementParts.h"
#include "ui/kit/Kit.h"

namespace {

// Shared by the reward or loss lines and the last figure of the standing, so that the figures line
// up in one column.
constexpr float kCaptionsX = 368, kFiguresX = 618, kStandingY = 195;

void addLine(Node* parent, const char* caption, const char* name, const char* figure, float y) {
    addPicture(parent, settlementPicture(caption), {kCaptionsX, y});
    addSettlementFigure(parent, name, figure, {kFiguresX, y});
}

} // namespace

bool PvpBattleWinOrDefeatLayer::init(bool win) {
    if (!YxLayer::init()) return false;
    addBlurBackground();
    Sprite* ground = addSettlementGround(this, win);
    const Size size = ground->getContentSize();
    uiSetPicture(addSettlementHead(ground, win, size.height).strip, settlementPicture("cont_2"));
    addPicture(ground, "img_ui/text/text43.png", {size.width / 2, 70});
    win ? addRewards(ground) : addLoss(ground);
    addStanding(ground, win);
    return true;
}

void PvpBattleWinOrDefeatLayer::addRewards(Sprite* ground) {
    const Size size = ground->getContentSize();
    // An empty node at the ground's origin: it groups the lines under one name while they keep the
    // ground's coordinates.
    Node* lines = uiAdd(ground, Node::create(), {});
    lines->setName("winNode");
    addLine(lines, "text_2", "rewardLab", "+15", 335);
    addLine(lines, "text_2", "rewardLab1", "+2323", 295);
    const TextLook streak{
        .size = 44, .color = {238, 251, 237}, .outline = Color4B(176, 86, 45, 255), .anchor = kAtRight};
    addLabel(lines, "8", streak, {size.width - 123, size.height - 203})->enableItalic();
    addPicture(lines, settlementPicture("text_4"), {size.width - 75, size.height - 197});
}

void PvpBattleWinOrDefeatLayer::addLoss(Sprite* ground) {
    Node* line = uiAdd(ground, Node::create(), {});
    line->setName("defeatNode");
    addLine(line, "text_6", "scoreNumLab", "-234", ground->getContentSize().height - 213);
}

// The outcome decides just the small icon here; the rest is the same for both.
void PvpBattleWinOrDefeatLayer::addStanding(Sprite* ground, bool win) {
    addPicture(ground, "img_ui/pvp/division_1_9.png", {364, kStandingY})->setScale(0.5f);
    addPicture(ground, "img_ui/pvp/text_2_0.png", {395, kStandingY}, kAtLeft);
    addSettlementFigure(ground, "numLab", "1295", {551, kStandingY});
    addPicture(ground, settlementPicture(win ? "icon_1" : "icon_2"), {579, kStandingY});
    addSettlementFigure(ground, "numLab1", "22", {kFiguresX, kStandingY});
}

// Any tap closes it.
void PvpBattleWinOrDefeatLayer::onTouchEnded(Touch*, Event*) {
    PlayEffect(kCloseSound);
    // Comes last, since the parent may hold the last reference to this layer.
    removeFromParent();
}
