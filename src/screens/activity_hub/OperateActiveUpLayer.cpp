/*
 * Builds a panel on which the player pays goods to open a chest, and sends the request for it.
 * init lays out the fixed parts with empty texts; refresh fills them from the hub's entry and
 * stores activeId and cost, on which a later click works. The click runs through clickOpen, which
 * checks the player's stock and asks him, to SendNetRequest, which hands the form, the price and a
 * counting callback to openTreasureChest. So refresh has to come before the first click.
 */
#include "screens/activity_hub/OperateActiveUpLayer.h"

#include "screens/shops/ChestOpening.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/guide/ActorDetailGuideLayer.h"

namespace {

constexpr int kRulesPage = 102;
constexpr int kRow = 1;
constexpr int kHubBox = 5; // among the kinds of chests
constexpr size_t kPlaces = 6;
constexpr float kIconStep = 54, kIconScale = 0.9f, kNameSize = 12;

const SignsInPanel<OperateActiveUpLayer> kPanel("UpLayer", {{kBothHubs, ActivityType::box, kNoRequest}});

// Two rows of three, filled from the right. The upper right corner of an icon.
Vec2 placeOf(int index, const Size& ground) {
    // Index 4 is row 1, column 1: 82 + 33 + 54 = 169 from the right edge and 82 + 73 = 155 from
    // the top. The lower row starts 33 further left than the upper one.
    const auto row = static_cast<float>(index / 3), column = static_cast<float>(index % 3);
    return {ground.width - 82 - 33 * row - kIconStep * column, ground.height - 82 - 73 * row};
}

} // namespace

bool OperateActiveUpLayer::init() {
    if (!YxLayer::init()) return false;
    ground = addPicture(this, "img_ui/recharge/choujiang/frame_7.png", {3, 0}, kAtBottomLeft);
    const Size size = ground->getContentSize();
    description = addLabel(ground, "", {.outline = Color4B(26, 0, 14, 178), .anchor = kAtTopLeft, .width = 280},
                           {48, size.height - 114});
    // A holder of its own, so that showGoods can clear the icons without touching the description
    // and the buttons.
    goods = uiAdd(ground, Node::create(), {});
    addButton(ground, "details",
              {.picture = "img_ui/recharge/choujiang/btn_1.png",
               .caption = LL("xiangqing"),
               .text = {.color = {255, 254, 249}},
               .anchor = kAtTopRight,
               .sound = kSilent},
              Vec2(size.width, size.height) - Vec2(16, 16),
              [] { openScreen(ActorDetailGuideLayer::create(kRulesPage)); });
    const ButtonLook look{.picture = kBrownButton,
                          .pressedPicture = kBronzeButton,
                          .captionPicture = "img_ui/recharge/choujiang/text_6.png",
                          .press = Press::none,
                          .anchor = kAtTopLeft,
                          .sound = kSilent};
    // The button and the label get no place here, since their height depends on the hub; refresh
    // sets it.
    openButton = addButton(ground, "open", look, {}, [this] { clickOpen(); });
    timeLeft = addLabel(ground, "", {.size = 16, .outline = Color4B::BLACK, .anchor = kAtTop}, {});
    return true;
}

void OperateActiveUpLayer::refresh(ActiveElemData& entry, const HubState&) {
    activeId = entry.activeId;
    description->setString(entry.contentSTR);
    const ActiveElemGoodsData* box = entry.rows.empty() ? nullptr : &entry.rows.front();
    // The last of the goods to be consumed is the price. Without a row or a price a default
    // ActiveGoods takes its place, and the button is enabled only for a count above zero.
    cost = box && !box->consume.empty() ? box->consume.back() : ActiveGoods();
    openButton->setEnabled(cost.count > 0);
    showGoods(box ? box->goodsIds : std::vector<int>());
    // Only the welfare hub tells the time that is left, below the button.
    const float top = ground->getContentSize().height - (host->isWelfareHub() ? 270 : 280);
    openButton->setPosition(128, top);
    timeLeft->setPosition(128 + middleOf(openButton).x, top - 50);
    if (host->isWelfareHub()) countToClaimEnd(timeLeft, entry);
}

void OperateActiveUpLayer::showGoods(const std::vector<int>& goodsIds) {
    goods->removeAllChildren();
    for (size_t i = 0; i < std::min(goodsIds.size(), kPlaces); ++i) {
        const Vec2 place = placeOf(static_cast<int>(i), ground->getContentSize());
        auto* icon = uiAdd(goods, HumbleGoodsSprite::create(goodsIds[i], 1, 0.8f, false, true), place, kAtTopRight);
        icon->setScale(kIconScale);
        // place is the icon's upper right corner; the light is set on the middle, so half of the
        // scaled icon is taken off.
        const Vec2 middle = place - middleOf(icon) * kIconScale;
        uiAdd(goods, light.play(), middle)->setScale(kIconScale);
        const GoodsItem* item = vxData->m_mGoodsItem[goodsIds[i]];
        // Goods that are not in the table keep their icon and light but get no name.
        if (!item) continue;
        // The width of 54 - 2 = 52 keeps the names of neighbouring icons apart.
        const TextLook look{.size = kNameSize,
                            .outline = Color4B(26, 0, 14, 204),
                            .anchor = kAtTop,
                            .width = kIconStep - 2,
                            .align = TextHAlignment::CENTER};
        Label* name = makeLabel(item->name, look);
        name->setLineHeight(kNameSize); // two lines fit between the rows
        uiAdd(goods, name, {middle.x, place.y - icon->getContentSize().height * kIconScale - 1}, kAtTop);
    }
}

void OperateActiveUpLayer::clickOpen() {
    // Too few points end it here with a message, before any question or request.
    if (history->getGoodsCount(cost.goodID) < cost.count) return toast(LF("jifenbuzu", cost.count));
    Node* const hub = getParent()->getParent(); // a question lies on the whole screen
    askQuestion(hub, "", [this] { SendNetRequest(); })->addGoodImg(LL("sfzfyxfy"), cost.goodID, cost.count);
}

void OperateActiveUpLayer::SendNetRequest() {
    // The id is copied into the callback, so the opening is counted for the activity it was
    // requested for, even if refresh has set another activeId by then.
    const auto count = [id = activeId] { ++history->playerInfo->activityCounters[id][kRow]; };
    const NetForm form = NetForm::ofPlayer().add("type", kHubBox).add("aid", activeId);
    openTreasureChest(this, form, {{cost.goodID, cost.count}}, count);
}
