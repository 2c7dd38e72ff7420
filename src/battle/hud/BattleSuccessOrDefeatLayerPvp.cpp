// The panel after a battle between players' line-ups.
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/hud/SettlementParts.h"
#include "core/NumberText.h"
#include "core/SpriteGray.h"
#include "data/ArenaRules.h"
#include "model/BattleTypes.h"
#include "model/JsonFields.h"
#include "screens/pvp/Divisions.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

// These x positions serve both victory and defeat, so captions, emblem and score stand in the same
// columns either way.
constexpr float kLinesX = 368, kEmblemX = 364, kScoreX = 551;

// A caption with its points far to the right.
Sprite* addLine(Node* ground, const char* caption, const char* name, int points, float y, const Vec2& anchor) {
    Sprite* line = addPicture(ground, settlementPicture(caption), {kLinesX, y}, anchor);
    // The figure is a child of the caption, so 279 counts from the caption's left edge and the
    // figure moves along with it.
    addSettlementFigure(line, name, IntToString_Sign(points), {279, middleOf(line).y});
    return line;
}

Sprite* addDivision(Node* ground, int score, float y, const Vec2& anchor) {
    // Ranks count from 1 and the pictures from 0, so rank 1 shows division_1_0.png. The flag
    // passed to divisionOf is true for every battle but the arena's.
    const int picture = divisionOf(!isBattleOf({kArenaBattle}), score).rank - 1;
    Sprite* emblem = addPicture(ground, Fmt("img_ui/pvp/division_1_%d.png", picture), {kEmblemX, y}, anchor);
    emblem->setScale(0.5f);
    // As a child of the emblem the text inherits its scale of 0.5; its own scale of 2 brings it
    // back to full size. Its x of 130 likewise counts as 65 on the ground.
    addPicture(emblem, Fmt("img_ui/pvp/text_2_%d.png", picture), {130, middleOf(emblem).y}, kAtLeft)->setScale(2);
    return emblem;
}

void addScore(Node* ground, int score, const char* icon, int points, float y) {
    Label* label = addSettlementFigure(ground, "score", std::to_string(score), {kScoreX, y});
    // Icon and points hang on the score's label and are measured from its right end, so a score
    // with more digits pushes them along. A label 60 wide puts the icon at 88 and the points at
    // 127.
    const Vec2 end(label->getContentSize().width, middleOf(label).y);
    addPicture(label, settlementPicture(icon), end + Vec2(28, 0));
    addSettlementFigure(label, "points", std::to_string(points), end + Vec2(67, 0));
}

void addStreak(Node* ground, int streak) {
    const float width = ground->getContentSize().width;
    // Caption and number are measured from the ground's right edge and meet there: the caption
    // starts at 126 from it, and the right-aligned number ends at 125, growing to the left with
    // more digits.
    addPicture(ground, settlementPicture("text_4"), {width - 126, 334}, kAtBottomLeft);
    const TextLook look{.size = 44, .color = {238, 251, 237}, .outline = Color4B(176, 86, 45, 255), .anchor = kAtRight};
    addLabel(ground, std::to_string(streak), look, {width - 125, 345})->enableItalic();
}

// The won points already contain the streak's bonus, so the second line shows the rest. With 30
// points and a bonus of 5 the lines give 5 and 25, and 30 stands beside the score.
void addLadderVictory(const Json::Value& result, Node* ground, Node* strip) {
    const int score = jsonCount(result, "score"), points = jsonCount(result, "winScore");
    const int streak = jsonCount(result, "contWin"), bonus = streakBonus(streak);
    const float top = middleOf(ground).y + middleOf(strip).y;
    // The height of this line places the parts below it: the next caption is centred 30 under its
    // lower edge, and the emblem follows another line's height further down.
    const float line = addLine(ground, "text_3", "bonus", bonus, top - 54, kAtTop)->getContentSize().height;
    addLine(ground, "text_2", "gain", points - bonus, top - 84 - line, kAtCentre);
    const Sprite* emblem = addDivision(ground, score, top - 90 - 2 * line, kAtTop);
    // The emblem hangs from its top edge and is drawn at half size, so its middle lies a quarter
    // of its unscaled height below its position. At 100 high it shows as 50, with the middle 25
    // down.
    addScore(ground, score, "icon_1", points, emblem->getPositionY() - emblem->getContentSize().height / 4);
    addStreak(ground, streak);
}

void addLadderDefeat(const Json::Value& result, Node* ground) {
    constexpr float kScoreY = 195;
    const int score = jsonCount(result, "score"), loss = jsonFigure(result, "failScore");
    // The line takes the loss with the sign the server gave it, while the figure beside the score
    // takes its size alone: -12 appears there as 12.
    addLine(ground, "text_6", "loss", loss, ground->getContentSize().height - 213, kAtCentre);
    addDivision(ground, score, kScoreY, kAtCentre);
    addScore(ground, score, "icon_2", std::abs(loss), kScoreY);
}

void addRewardIcons(Node* strip, const std::map<int, int>& goods) {
    // The start centres a row of 72 for each kind of goods. On a strip 600 wide three kinds start
    // at 192, and the next icons follow at 266 and 340.
    float x = (strip->getContentSize().width - 72 * static_cast<float>(goods.size())) / 2;
    // The place moves on only when an icon was created, so goods without one leave no gap. The
    // map's order puts lower goods ids first.
    for (const auto& [goodsId, count] : goods)
        if (HumbleGoodsSprite* icon = HumbleGoodsSprite::create(goodsId, count, 1, false, false))
            uiAdd(strip, icon, {std::exchange(x, x + 74), 51}, kAtLeft);
}

void addStanding(const Json::Value& result, Node* ground) {
    // The member's name does double duty: it picks the figure from the answer and names its label.
    const auto addCount = [&](const char* strip, const char* picture, const char* member, float below) {
        const Vec2 corner(418, ground->getContentSize().height - below);
        // The band is added before caption and figure so that it is drawn beneath them. Its place
        // has to wait for the caption's height: on a ground 600 high, 370 below the top gives 230,
        // and a caption 40 high centres the band at 210.
        Sprite* band = addPicture(ground, settlementPicture(strip), {});
        const Sprite* caption = addPicture(ground, picture, corner, kAtTopLeft);
        band->setPosition({middleOf(ground).x, corner.y - middleOf(caption).y});
        addSettlementFigure(ground, member, std::to_string(jsonInt(result, member)),
                            corner + Vec2(123, -middleOf(caption).y));
    };
    addCount("standing_2", "img_ui/pvp/sub_interface/rank/text_2.png", "rank", 370);
    addCount("standing_1", "img_ui/pvp/icon_3_1.png", "winc", 213);
    addCount("standing_1", "img_ui/pvp/icon_3_2.png", "lostc", 253);
}

} // namespace

// Needs rewardGoods to be filled already, because a ladder victory draws its icons from it.
void BattleSuccessOrDefeatLayer::setPvpShow(const Json::Value& result) {
    addBlurBackground();
    Sprite* ground = addSettlementGround(this, !isDefeat);
    ground->setName("ladder");
    addPvpArmature(result, ground, !isDefeat);
}

void BattleSuccessOrDefeatLayer::addPvpArmature(const Json::Value& result, Sprite* ground, bool won) {
    const Size size = ground->getContentSize();
    const float middle = size.width / 2;
    const bool isBare = isBattleOf({kTrialTowerBattle}); // title and foot move closer together
    const float top = size.height - (isBare ? 80 : 0);
    // The head is built for every kind of battle; the branches below add to its strip or hide it.
    const auto [strip, crest] = addSettlementHead(ground, won, top);
    if (!won) ::addSpriteGray(crest);

    // A cross-server battle shows the player's standing whether won or lost, and addStanding
    // brings strips of its own. The trial tower matches none of these branches and keeps just head
    // and foot.
    if (isBattleOf({kCrossServerBattle})) {
        strip->setVisible(false);
        addStanding(result, ground);
    } else if (!isBare && won) {
        addLadderVictory(result, ground, strip);
        addRewardIcons(strip, rewardGoods);
    } else if (!isBare) {
        addLadderDefeat(result, ground);
    }

    addPicture(ground, "img_ui/text/text43.png", {middle, isBare ? 145.0f : 55.0f}, kAtBottom);
    addStatisticsButton(ground, {middle + 390, 275});
    // The button is as large as the ground, so a tap anywhere on the ground confirms. The callback
    // looks the button up by name, since it does not exist yet when the callback is made.
    addButton(ground, "confirm", {.size = size, .press = Press::none, .sound = kSilent}, middleOf(ground),
              [this, ground] { removeLayer(ground->getChildByName("confirm")); });
}
