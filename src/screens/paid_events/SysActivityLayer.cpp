/*
 * Shows a pack whose goods are claimed level by level, and sells it if it has a price. init finds
 * the pack in the table, builds the header and one row for each level, and leaves the state of the
 * buttons to updateShow, which derives it from the player's record. A payment and a claim both
 * come back to updateShow. The opener, where there is one, is told after the first display and
 * after each claim.
 */
#include "screens/paid_events/SysActivityLayer.h"

#include "platform/PaymentTool.h"
#include "screens/shops/MallOffers.h"
#include "ui/kit/GoodsStrip.h"

namespace {

constexpr const char* kFreePack = "QDRMBFREE";
constexpr float kHeaderHeight = 100, kLineHeight = 100;
constexpr float kColumns[] = {228, 662};
constexpr Color3B kWhite{254, 254, 254}, kLevelYellow{241, 203, 86};
constexpr Color4B kLevelEdge{22, 3, 0, 255};

const char *const kClaim = "img_ui/activity/activity_text1.png", *const kClaimed = "img_ui/activity/activity_text2.png",
                  *const kLocked = "img_ui/activity/activity_text3.png";

// Ascending, since the first levels come first.
std::map<int, std::vector<std::pair<int, int>>> goodsByLevel(const ActivityData& pack) {
    std::map<int, std::vector<std::pair<int, int>>> levels;
    // Goods with the same condition gather under one level, and so share a row and a claim.
    for (const auto& [_, entry] : pack.goods) levels[entry["condition"]].emplace_back(entry["goodID"], entry["count"]);
    return levels;
}

} // namespace

bool SysActivityLayer::init(EventDelegate* page, std::string packId) {
    pack = vxData->m_mActivityData[packId];
    // A pack that the table lacks ends init before anything is built from it.
    if (!pack || !YxLayer::init()) return false;
    opener = page;
    initControl();
    addElemList();
    updateShow();
    if (opener) opener->updateState();
    return true;
}

void SysActivityLayer::initControl() {
    addChild(LayerColor::create(kDialogVeil));
    background = addPicture(this, "img_ui/activity/activity_bg.png", uiScreenCentre());
    addPicture(background, "img_ui/activity/activity_bg_light.png", middleOf(background));
    addHeader();
}

void SysActivityLayer::addHeader() {
    const Size size = background->getContentSize();
    Sprite* header =
        addPicture(background, "img_ui/activity/activity_border5.png", {size.width / 2, size.height - 3}, kAtTop);
    const float middle = middleOf(header).y;
    addPicture(header, "img_ui/activity/shadow_border5.png", {middleOf(header).x, middle - 3});
    Sprite* title = addPicture(header, "img_ui/activity/activity_decorate1.png", {112, middle});
    addPicture(title, "img_ui/activity/new/icon_1.png", {35, middleOf(title).y});
    // Below 1 the number is left out, and the picture is title_text.png.
    const std::string number = pack->img < 1 ? "" : std::to_string(pack->img);
    addPicture(title, Fmt("img_ui/activity/title_text%s.png", number), {66, middleOf(title).y}, kAtLeft);
    addLabel(header, pack->describe, {.size = 18, .color = kWhite, .anchor = kAtLeft},
             pack->price != 0 ? Vec2(474, middle + 10) : Vec2(274, middle));
    addButton(header, "close", {.picture = "img_ui/sign/btn1.png", .press = Press::tint, .sound = kCloseSound},
              {header->getContentSize().width - 30, middle}, [this] { removeFromParent(); });
    // Without a price the three members set below stay null, and updateShow stops before it would
    // use them.
    if (pack->price <= 0) return;
    buyButton = addButton(header, "buy", {.picture = "img_ui/activity/activity_btn1.png"}, {350, middle},
                          [this] { callbackShop(); });
    priceLine = addPicture(buyButton, "img_ui/activity/line.png", middleOf(buyButton));
    buyCaption = addLabel(buyButton, "", {.size = 22, .color = kWhite}, middleOf(buyButton));
}

// Two to a line, the lowest levels at the top.
void SysActivityLayer::addElemList() {
    const auto levels = goodsByLevel(*pack);
    const Size view(background->getContentSize().width, background->getContentSize().height - kHeaderHeight);
    // Rounds up to whole lines: five levels need (5 + 1) / 2 = 3 lines, a height of 300.
    const float height = kLineHeight * static_cast<float>((levels.size() + 1) / 2);
    ScrollView* scroll = uiAdd(background, ScrollView::create(view), {}, kAtBottomLeft);
    scroll->setDirection(ScrollView::Direction::VERTICAL);
    for (const auto& [condition, goods] : levels) {
        // The size before addRow appends to it is the row's place. With five levels, the third has
        // place 2 and stands in the left column at 300 - 100 * 2 = 100.
        const size_t place = rows.size();
        addRow(scroll, condition, goods,
               {kColumns[place % 2], height - kLineHeight * static_cast<float>(place / 2 + 1)});
    }
    scroll->setContentSize(Size(view.width, height));
    scroll->setContentOffset({0, view.height - height});
    // A list that fits into the view stays fixed.
    scroll->setTouchEnabled(height > view.height);
}

void SysActivityLayer::addRow(Node* list, int condition, const Goods& goods, const Vec2& place) {
    Sprite* ground = addPicture(list, "img_ui/activity/new/cont_2.png", place, kAtBottom);
    addLabel(ground, Fmt(LL("dachengwujiangdengji"), condition),
             {.size = 17, .color = kLevelYellow, .outline = kLevelEdge, .anchor = kAtLeft}, {24, 74});
    // The name takes its number before the row is stored, so the first button is receiveItem1.
    PictureButton* button = addButton(ground, Fmt("receiveItem%d", rows.size() + 1),
                                      {.picture = "img_ui/button/button10.png", .press = Press::tint}, {346, 33},
                                      [this, condition] { SendNetRequest(condition); });
    // The picture here is only a start; updateShow puts in the one that fits the state.
    rows.push_back({condition, button, addCentred(button, uiPicture(kClaim))});

    auto* trough = Scale9Sprite::create(getRespath("img_ui/recharge/btn_unselected.png", 0, 1), Rect(10, 10, 20, 20));
    trough->setContentSize(Size(260, 56));
    uiAdd(ground, trough, {20, 5}, kAtBottomLeft);
    GoodsStrip* strip =
        uiAdd(ground, GoodsStrip::create({.view = {256, 56}, .step = 62, .margin = 2}), {22, 5}, kAtBottomLeft);
    for (const auto& [goodsId, count] : goods) strip->add(goodsId, count);
}

void SysActivityLayer::updateShow() {
    const auto& packs = history->playerInfo->conditionalPackages;
    const auto owned = packs.find(pack->id);
    const bool isOwned = owned != packs.end();
    for (const Row& row : rows) {
        // The level alone is not enough: the pack has to be owned too, except for the free one,
        // which needs no purchase.
        const bool isReached = history->getMasterLv() >= row.condition && (isOwned || pack->id == kFreePack);
        // isOwned is tested first because owned may be the end of the map, which must not be
        // dereferenced. For an owned pack at level 20 with level 10 claimed, the row of 10 shows
        // claimed, that of 20 can be claimed, and that of 30 is locked.
        const bool isClaimed = isOwned && owned->second.contains(row.condition);
        row.button->setEnabled(isReached && !isClaimed);
        uiSetPicture(row.word, !isReached ? kLocked : isClaimed ? kClaimed : kClaim);
    }
    if (!buyButton) return;
    buyButton->setEnabled(!isOwned);
    priceLine->setVisible(!isOwned);
    buyCaption->setString(isOwned ? LL("rmbgiftfinish") : Fmt("%s       %s %d", LL("goumai"), LL("rmb"), pack->price));
}

void SysActivityLayer::callbackShop() {
    if (mayOpenOffer(true, nullptr)) PaymentTool::getInstance()->startPay(pack->id, pack->title, this, 0);
}

// The payment has given him the pack, with nothing of it claimed.
void SysActivityLayer::RunFunction(int payOutcome) {
    if (announcePayment(payOutcome)) updateShow();
}

void SysActivityLayer::SendNetRequest(int condition) {
    const auto claimed = [this, condition](const Json::Value& result) {
        // Only the key is looked up later, so the value merely repeats it. The record has to
        // change before updateShow, which reads it. For the free pack the first claim also creates
        // its entry, and it counts as owned from then on.
        history->playerInfo->conditionalPackages[pack->id][condition] = condition;
        showRewards(result);
        updateShow();
        if (opener) opener->updateState();
    };
    ITools::getInstance()->call("getCPItem", NetForm::ofPlayer().add("id", pack->id).add("condition", condition), this,
                                claimed);
}
