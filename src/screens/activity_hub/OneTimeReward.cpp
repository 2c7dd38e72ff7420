/*
 * Shows one reward in three states on a page that belongs to someone else. The page creates it
 * with the two callbacks, hands it the goods, and calls showState() whenever the player's progress
 * changes. It neither works out the state nor talks to a server.
 */
#include "screens/activity_hub/OneTimeReward.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"

void addNamedGoods(Node* parent, const std::vector<ActiveGoods>& goods, Vec2 topLeft, float step) {
    for (const ActiveGoods& each : goods) {
        const auto* icon =
            uiAdd(parent, HumbleGoodsSprite::create(each.goodID, each.count, 1, false, false), topLeft, kAtTopLeft);
        // topLeft is a copy that moves on with each icon; half an icon further right is the
        // middle, where the name goes.
        const Vec2 namePlace = topLeft + Vec2(middleOf(icon).x, -85);
        // Goods without an item record get no name but still take up their step. The name stays 4
        // narrower than the step, 88 for a step of 92, so that neighbours do not touch; std::abs
        // lets a row run leftwards too.
        if (const GoodsItem* item = vxData->m_mGoodsItem[each.goodID])
            shrinkToWidth(addLabel(parent, item->name, {.size = 14, .color = {251, 235, 200}}, namePlace),
                          std::abs(step) - 4);
        topLeft.x += step;
    }
}

OneTimeReward* OneTimeReward::create(Node* page, float buttonX, const ButtonLook& wayThere,
                                     std::function<void()> goThere, std::function<void()> claim) {
    return uiAdd(page, createRef<OneTimeReward>(buttonX, wayThere, std::move(goThere), std::move(claim)), {},
                 kAtBottomLeft);
}

bool OneTimeReward::init(float buttonX, const ButtonLook& wayThere, std::function<void()> goThere,
                         std::function<void()> claim) {
    // Both buttons and the mark share this place, so showState() has to run before the page is
    // seen.
    const Vec2 place(buttonX, 47);
    icons = uiAdd(this, Node::create(), {});
    claimButton = addButton(this, "receiveItem",
                            {.picture = "img_ui/recharge/btn_2.png", .captionPicture = "img_ui/recharge/text_7.png"},
                            place, std::move(claim));
    goButton = addButton(this, "mallItem", wayThere, place, std::move(goThere));
    receivedMark = addPicture(this, "img_ui/recharge/text_9.png", place);
    receivedMark->setName("receivedSp");
    return true;
}

void OneTimeReward::showGoods(const std::vector<ActiveGoods>& goods, float left) {
    // Makes a second call replace the icons instead of adding to them.
    icons->removeAllChildren();
    addNamedGoods(icons, goods, {left, 186}, 92);
}

void OneTimeReward::showState(State state) {
    goButton->setVisible(state == State::unearned);
    claimButton->setVisible(state == State::claimable);
    receivedMark->setVisible(state == State::received);
}
