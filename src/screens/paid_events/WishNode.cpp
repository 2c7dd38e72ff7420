/*
 * Shows ten prize slots, the top-up needed and a claim button. refresh takes the need and the
 * prizes from the first row of the activity, then setActivityStatus marks the prizes already taken
 * and decides whether the claim is open. A successful claim goes through setActivityStatus again
 * with its own reply.
 */
#include "screens/paid_events/WishNode.h"

#include "data/FunctionConst.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

const SignsInPanel<WishNode> kPanel("WishNode", {{kActivityHub, ActivityType::wishGift, kStatusRequest}});

constexpr int kWishActivity = 11481; // whatever the list calls it
constexpr int kSlots = 10;
constexpr Vec2 kIconPlace{20, 20};
constexpr float kIconScale = 0.8f;
constexpr int kNameSize = 14;

// 1250 becomes "12.50" on the Google channel and "12" elsewhere, where the fraction is dropped.
std::string amountText(int hundredths) {
    return funConst->GoogleChannel ? Fmt("%.2f", hundredths / 100.0) : std::to_string(hundredths / 100);
}

} // namespace

bool WishNode::init() {
    if (!YxNode::init()) return false;
    initCsbNodeAndAction("WishNode.csb");
    Widget* helpButton = nullptr;
    if (!assignUINode(helpButton, "Button_2") || !assignUINode(needText, "Text_12") ||
        !assignUINode(claimButton, "btn_get"))
        return false;
    // Slots count from 0 and prize ids from 1, so btn_0 holds prize 1.
    for (int slot = 0; slot < kSlots; ++slot) slots.push_back(cellPart<Widget>(this, Fmt("btn_%d", slot).c_str()));
    helpButton->addClickEventListener([](Ref*) { openScreen(HelpLayer::createImg("wish_help", "")); });
    listenSilently(claimButton, [this] { SendNetRequest(); });
    return true;
}

void WishNode::refresh(ActiveElemData& entry, const HubState& state) {
    if (entry.rows.empty()) return;
    // Has to be set before setActivityStatus, which compares the money with it.
    chargeNeed = entry.rows.front().price;
    needText->setString(Fmt("%s%s%s", LL("mrlc"), amountText(chargeNeed), LL("kqy")));
    showPrizes(entry.rows.front());
    setActivityStatus(state.result);
}

void WishNode::showPrizes(const ActiveElemGoodsData& row) {
    for (const ActiveGoods& prize : row.goods) {
        // An id outside 1 to 10 has no slot and would index past the list.
        if (prize.id < 1 || prize.id > kSlots) continue;
        Widget* slot = slots[static_cast<size_t>(prize.id - 1)];
        Node* place = cellPart(slot, "p_item");
        // refresh may come again, and the icons would pile up.
        place->removeAllChildren();
        uiAdd(place, HumbleGoodsSprite::create(prize.goodID, prize.count, kIconScale, false, false), kIconPlace)
            ->setScale(kIconScale);
        const GoodsItem* item = vxData->m_mGoodsItem[prize.goodID];
        auto* name = cellPart<Text>(slot, "tex_name");
        name->setFontSize(kNameSize);
        name->setString(item ? item->name : "");
    }
}

// The state's reply and the claim's have the same form.
void WishNode::setActivityStatus(const Json::Value& result) {
    const std::map<int, int> taken = jsonIdSet(jsonMember(jsonMember(result, "activitiesJson"), "1"));
    for (int slot = 0; slot < kSlots; ++slot) {
        // A taken prize is covered by its mask and dimmed.
        const bool isTaken = taken.contains(slot + 1);
        cellPart(slots[slot], "img_mask")->setVisible(isTaken);
        slots[slot]->setBright(!isTaken);
    }
    // Despite its name, a true "received" keeps the claim open here; false gives the caption
    // "yilingqu".
    const bool isLeft = jsonBool(result, "received");
    // Both sides are in hundredths, and reaching the need exactly is enough.
    const bool isDue = isLeft && jsonInt(result, "money") >= chargeNeed;
    setUsable(claimButton, isDue);
    cellPart<Text>(claimButton, "Text_11")->setString(LL(isLeft ? "qy" : "yilingqu"));
    host->setClaimable(isDue);
}

void WishNode::SendNetRequest() {
    const auto granted = [this](const Json::Value& result) {
        showRewards(result);
        // Counts the claim in the player's own data as well, without waiting for that to be loaded
        // again.
        ++history->playerInfo->activityCounters[kWishActivity][1];
        setActivityStatus(result);
    };
    ITools::getInstance()->call("activitiesItem", NetForm::ofPlayer().add("aid", kWishActivity).add("gid", 1), this,
                                granted);
}
