/*
 * Builds a popup once, in init, from fixed texts and a fixed table of goods; the one changing
 * value is the time taken from the player's info. Everything hangs on bgSprite, which therefore
 * has to exist before addTexts and addGoods run. A tap on an icon opens the goods' details, and a
 * tap beside the picture removes the layer.
 */
#include "screens/welfare/NovicePursuedLayer.h"

#include "core/NumberText.h"
#include "core/Texts.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "ui/goods/ItemIconParts.h"

namespace {

// Pairs of goods id and amount, in the order of display. They are shown and not booked, so a
// change here alters the picture alone.
constexpr std::pair<int, int> kCompensation[] = {{4001, 12}, {4003, 12}, {4004, 12},       {4005, 4},
                                                 {4006, 4},  {4007, 1},  {kSilver, 60000}, {kLordExp, 40}};
constexpr int kIconsInRow = 6;
constexpr float kIconStep = 60, kMargin = 20;
constexpr Color3B kPale{233, 247, 255}, kHeading{255, 223, 155};

} // namespace

bool NovicePursuedLayer::init() {
    if (!YxLayer::init()) return false;
    const Size screen = Director::getInstance()->getVisibleSize();
    bgSprite = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", {screen.width / 2, screen.height / 2});
    addTexts();
    const Vec2 first(kMargin, bgSprite->getContentSize().height - 210);
    int position = 0;
    for (const auto& [goodsId, amount] : kCompensation) {
        // Eight goods make a row of six and one of two. Position 7 is in row 1, column 1, which
        // puts it 60 to the right of the first icon and 60 below it; the row is negated because y
        // grows upwards.
        const auto [row, column] = std::div(position++, kIconsInRow);
        addGoods(goodsId, amount, first + Vec2(static_cast<float>(column), static_cast<float>(-row)) * kIconStep);
    }
    return true;
}

void NovicePursuedLayer::addTexts() {
    const Size size = bgSprite->getContentSize();
    addLabel(bgSprite, LL("xinyonghushuoming"), {.color = kPale, .anchor = kAtTop}, {size.width / 2, size.height - 18});
    // fromTop counts down from the picture's upper edge. The width leaves a margin on both sides,
    // at which long texts wrap.
    const auto addLine = [&](const std::string& text, const Color3B& color, float fromTop) {
        addLabel(bgSprite, text, {.size = 16, .color = color, .anchor = kAtTopLeft, .width = size.width - 2 * kMargin},
                 {kMargin, size.height - fromTop});
    };
    // The localized text is itself the format, so each translation must keep a placeholder that
    // fits the value of getJzTimeAt.
    addLine(Fmt(LL("jiezhishijian"), history->playerInfo->getJzTimeAt()), kPale, 65);
    addLine(LL("buchangjihua"), kHeading, 95);
    addLine(LL("xinshouzhuiganjizhi"), kPale, 128);
}

void NovicePursuedLayer::addGoods(int goodsId, int amount, const Vec2& place) {
    // The frame is a button without press effect or sound. Its top left anchor matches the grid,
    // whose places are the icons' upper left corners.
    const ButtonLook look{
        .picture = "img_ui/bg_frame/eq_frame42.png", .press = Press::none, .anchor = kAtTopLeft, .sound = kSilent};
    PictureButton* frame =
        addButton(bgSprite, Fmt("goods%d", goodsId), look, place, [goodsId] { openGoodsInfo(goodsId); });
    addCentred(frame, itemSprite(goodsId))->setScale(0.65f);
    addLabel(frame, IntToStringEx(amount), {.size = 14, .color = kPale, .outline = Color4B::BLACK},
             {middleOf(frame).x, 10});
}

void NovicePursuedLayer::onTouchEnded(Touch* touch, Event*) {
    // Taps on the picture are ignored, so that reading or touching the goods does not close it.
    if (!isTouched(bgSprite, touch)) removeFromParent();
}
