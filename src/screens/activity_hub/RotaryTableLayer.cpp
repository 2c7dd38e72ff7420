#include "screens/activity_hub/RotaryTableLayer.h"

#include "core/SpriteGray.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kSlots = 10;
constexpr float kSlotDegrees = 360.0f / kSlots, kFirstSlotDegrees = 18; // clockwise from the top
constexpr float kRingRadius = 120;
constexpr Color4B kVeil{0, 0, 0, 125};

Vec2 slotPlace(int slot) {
    const float degrees = kFirstSlotDegrees + kSlotDegrees * static_cast<float>(slot);
    const float radians = degrees * std::numbers::pi_v<float> / 180;
    return Vec2(std::sin(radians), std::cos(radians)) * kRingRadius;
}

} // namespace

bool RotaryTableLayer::init(std::function<void()> draw) {
    if (!YxLayer::init()) return false;
    onDraw = std::move(draw);
    addChild(LayerColor::create(kVeil));
    const Vec2 centre = uiScreenCentre();
    addPicture(this, "img_ui/recharge/choujiang/frame_5_1.png", centre);
    plate = addPicture(this, "img_ui/recharge/choujiang/frame_5_2.png", centre);
    plate->setName("_bg2");
    pointer = addButton(this, "_pointBtn",
                        {.picture = "img_ui/recharge/choujiang/frame_5_3.png", .press = Press::tint, .sound = kSilent},
                        centre, [this] { pressPointer(); });
    addPicture(this, "img_ui/recharge/choujiang/text_5.png", centre, kAtBottom);
    addCostPlate(addPicture(this, "img_ui/recharge/choujiang/frame_6.png", centre - Vec2(0, 10)));
    drawsLabel = addLabel(this, "", {.size = 14}, centre - Vec2(0, 32));
    const float top = centre.y * 2;
    addPicture(this, "img_ui/recharge/choujiang/frame_4.png", {centre.x, top - 35}, kAtTop);
    addButton(this, "close", {.picture = kCross, .anchor = kAtTopRight}, {centre.x + 238, top - 82}, [this] {
        if (!rotating) setVisible(false); // he has yet to learn what he has won
    });
    return true;
}

void RotaryTableLayer::addCostPlate(Node* parent) {
    const float middle = middleOf(parent).y;
    costIcon = addPicture(parent, itemPicture(0), {10, middle});
    costIcon->setScale(0.5f);
    costLabel = addLabel(parent, "", {.size = 16, .color = {251, 245, 228}}, {50, middle});
    costLabel->setName("jfLabel");
}

void RotaryTableLayer::updateNewShow(const RotaryTable& offered) {
    if (rotating) return; // it has yet to stop at its prize, and shows what is left then
    pointer->setRotation(0);
    lastStopId = 0;
    showOffer(offered);
}

void RotaryTableLayer::showOffer(const RotaryTable& offered) {
    table = offered;
    showItem(costIcon, table.goodID);
    costLabel->setString(std::to_string(table.cost));
    drawsLabel->setVisible(table.tellsDrawsLeft);
    drawsLabel->setString(Fmt("%s%d", LL("shengyucishu"), table.drawsLeft));
    pointer->setEnabled(table.drawsLeft > 0);
    showSlots();
}

void RotaryTableLayer::showSlots() {
    if (slots) slots->removeFromParent();
    slots = uiAdd(plate, Node::create(), middleOf(plate));
    for (int slot = 0; slot < std::min<int>(kSlots, std::ssize(table.prizes)); ++slot) {
        const ActiveGoods& prize = table.prizes[slot];
        auto* icon =
            uiAdd(slots, HumbleGoodsSprite::create(prize.goodID, prize.count, 0.8f, false, true), slotPlace(slot));
        icon->setName(Fmt("goodSp_%d", prize.id));
        if (!table.drawn.contains(prize.id)) continue;
        addSpriteGrayAndChild(icon, -1);
        const Vec2 half = middleOf(icon);
        addPicture(slots, "img_ui/recharge/choujiang/sign_1.png", icon->getPosition() + Vec2(-half.x, half.y),
                   kAtTopLeft)
            ->setName(Fmt("_icon%d", prize.id));
    }
}

void RotaryTableLayer::pressPointer() {
    if (rotating) return;
    if (history->getGoodsCount(table.goodID) < table.cost) return toast(Fmt(LL("cailiaobuzu"), table.cost));
    DJPopLayer* dialog = DJPopLayer::create();
    dialog->addGoodImg(LL("shifoukaiqizhuanpan"), table.goodID, table.cost);
    dialog->setConfirmCallBack([dialog, alive = Weak<Node>(this), this](Ref*) {
        if (alive) onDraw();
        dialog->removeFromParent();
    });
    openScreen(dialog);
}

float RotaryTableLayer::lastTurn(int stop, int lastStop) {
    if (stop < 1) return 360;
    // The top lies half a slot before the first one.
    if (lastStop < 1) return 360 + kSlotDegrees * static_cast<float>(stop) - kFirstSlotDegrees;
    return 360 + kSlotDegrees * static_cast<float>(stop - lastStop);
}

void RotaryTableLayer::spinTo(int stop, const RotaryTable& after, std::function<void()> ended) {
    constexpr float kRest = 0.5f;
    rotating = true;
    const float angle = lastTurn(stop, lastStopId);
    if (stop > 0) lastStopId = stop;
    pointer->runAction(Sequence::create(RotateBy::create(0.5f, 1440), RotateBy::create(0.5f, 720),
                                        RotateBy::create(0.5f, 360), RotateBy::create(1, 360),
                                        RotateBy::create(angle / 360, angle),
                                        CallFunc::create([this, after] { showOffer(after); }), DelayTime::create(kRest),
                                        CallFunc::create([this, ended = std::move(ended)] {
                                            rotating = false;
                                            ended();
                                        })));
}
