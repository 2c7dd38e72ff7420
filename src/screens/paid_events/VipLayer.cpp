/*
 * Shows the VIP levels as pages that slide sideways under a bar with the player's progress, with a
 * single panel of reward and gift that is refilled for the page at rest. Pages count from 0 and
 * levels from 1, so curPage + 1 is the level wherever one is needed. Drags and arrows both end in
 * moveToPage, which sets isPaging and hides the panel until finishMove clears it. updateMoneyShow,
 * updateRTDate and childCallBack bring in changed data and redraw; rewardStates has to be rebuilt
 * before updateShow reads it.
 */
#include "screens/paid_events/VipLayer.h"

#include "data/FunctionConst.h"
#include "model/AchievementTool.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/GoodsStrip.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kPages = 12;
constexpr float kPageHeight = 370, kPageFoot = 5;
constexpr float kMoveSeconds = 0.25f;
constexpr float kTurningDrag = 100; // a shorter one lets the page slip back

constexpr const char *kVipWord = "img_ui/text/text73.png", *kRowButton = "img_ui/city_battle/btn_4_1.png";
constexpr Color4B kEdge{0, 0, 0, 255};
constexpr Color3B kPageTitleColor{255, 209, 89}, kHeadingColor{255, 255, 166}, kNeedColor{254, 254, 254};
constexpr Color3B kUnreachedColor{100, 100, 100};
constexpr float kPrivilegeStep = 29;
constexpr Size kStripView{200, 52};
constexpr float kStripStep = 54;

PlayerInfo* player() { return history->playerInfo; }

const VipData* levelOf(int vip) { return vxData->m_mVipData[vip]; }

// The last key of the table, which is sorted by level; 0 if the table is empty.
int highestLevel() {
    const auto& levels = vxData->m_mVipData;
    return levels.empty() ? 0 : levels.rbegin()->first;
}

// The middle of the last digit.
float addDigits(Node* parent, int level, const Vec2& single, float ofTens, float ofUnits) {
    const auto add = [&](int digit, float x) {
        addPicture(parent, Fmt("img_ui/num/vip2_%d.png", digit), {x, single.y});
        return x;
    };
    // One digit stands at its own place, two at the places for tens and units: 12 draws 1 at
    // ofTens and 2 at ofUnits. This holds up to 99.
    if (level < 10) return add(level, single.x);
    add(level / 10, ofTens);
    return add(level % 10, ofUnits);
}

// A value of 0 or less gives an empty text, which addPage leaves out.
std::string privilege(const char* key, auto value) { return value > 0 ? LF(key, value) : std::string(); }

// The order here is the order of the rows on the page. Some values are converted first: an
// expDouble of 150 is shown as 50, and one of 100 or less drops its row.
std::vector<std::string> privilegesOf(const VipData& level) {
    constexpr int kWhole = 100, kMilliseconds = 1000;
    return {privilege("jzjyjc", level.expDouble - kWhole),
            privilege("xsydzk", level.shopone_discount / 10),
            privilege("mtzstf", level.crusade),
            privilege("zsdsjjgw", level.collectionTime / kMilliseconds),
            privilege("ybkcsxzj", level.inventoryCeiling),
            privilege("ybmxscczj", level.silverProduce),
            privilege("bwczcs", level.addReworkedNum),
            privilege("meizhoujianglijinbi", level.weekGold)};
}

// In the middle, or from the left where it has to scroll.
void showStrip(GoodsStrip* strip, const IntMap& goods) {
    strip->show({goods.begin(), goods.end()});
    const float width = kStripStep * static_cast<float>(goods.size());
    // Three goods take 162 of the 200 points, so they start at 19. Four take 216, and the maximum
    // keeps the start at 0 instead of -8.
    strip->setContentOffset({std::max(0.0f, (kStripView.width - width) / 2), 0});
}

} // namespace

// --- building ---------------------------------------------------------------

bool VipLayer::init() {
    if (!YxLayer::init()) return false;
    // The order matters: updateShow reads the reward states and writes to the controls, and
    // initLayerTouch needs the scroll view that initControl makes.
    initRewardData();
    initControl();
    initLayerTouch();
    updateShow();
    return true;
}

void VipLayer::onEnter() {
    Layer::onEnter();
    // Paired with the removal in onExit, so the layer is registered only while it is on the stage.
    history->addMoneyShow(this);
}

void VipLayer::onExit() {
    Layer::onExit();
    history->removeMonyShow(this);
}

// The background comes first because its width becomes pageWidth, from which the bar, the pages
// and the arrows are placed. curPage has to be set before addPages, which scrolls to it.
void VipLayer::initControl() {
    addChild(LayerColor::create(kDialogVeil));
    bg = addPicture(this, "img_ui/bg/bg24.png", uiScreenCentre());
    const Size size = bg->getContentSize();
    pageWidth = size.width;
    addPicture(bg, "img_ui/bg/bg_light3.png", middleOf(bg));
    addUpperBar();
    addPicture(bg, "img_ui/bg/bg23.png", {size.width / 2 + 40, size.height - upperBar->getContentSize().height},
               kAtTop);
    // Opens at the player's own level: VIP 5 gives page 4. VIP 0 would give -1 and is held at page
    // 0, and a level above 12 stays on the last page.
    curPage = std::clamp(player()->getVIP() - 1, 0, kPages - 1);
    addPages();
    addPanel();
    addArrows();
}

void VipLayer::addUpperBar() {
    upperBar = addPicture(bg, "img_ui/bg/bg22.png", {pageWidth / 2, bg->getContentSize().height}, kAtTop);
    // Keeps the bar above its siblings in bg, though they are added after it.
    upperBar->setLocalZOrder(1);
    const float middle = middleOf(upperBar).y;
    addPicture(upperBar, kVipWord, {60, middle});
    // The digits have a node of their own so that updateUpShow can clear and redraw them without
    // touching the rest of the bar.
    vipLvNode = Node::create();
    upperBar->addChild(vipLvNode);
    const float left = player()->getVIP() < 10 ? 131 : 146; // beside the level
    Sprite* bar = addPicture(upperBar, "img_ui/main/bg_bar1.png", {left, middle}, kAtLeft);
    // Anchored at its left end, so that scaling it in updateUpShow makes it grow to the right.
    expBarSp = addPicture(bar, "img_ui/main/bar1.png", {1.6f, middleOf(bar).y}, kAtLeft);
    rankExpLab = addLabel(bar, "", {.size = 11, .outline = kEdge}, middleOf(bar));
    needLab = addLabel(upperBar, "", {.size = 14, .color = kNeedColor, .anchor = kAtLeft}, {left, 12});
    // Fills in the digits, the bar and both labels, so it can't run before they exist.
    updateUpShow();

    const float centre = middleOf(upperBar).x;
    addButton(upperBar, "close", {.picture = "img_ui/button/button9.png", .sound = kCloseSound}, {centre + 380, middle},
              [this] { removeFromParent(); });
    if (funConst->GoogleChannel)
        addButton(upperBar, "help", {.picture = "img_ui/dispatch/dispatch_info.png"}, {centre + 330, middle},
                  [] { openScreen(HelpLayer::createImg("vip_info_help", "")); });
}

void VipLayer::addPages() {
    scrollView = ScrollView::create({pageWidth, kPageHeight});
    scrollView->setName("pages");
    scrollView->setDirection(ScrollView::Direction::HORIZONTAL);
    scrollView->setTouchEnabled(false); // a page follows the finger only as far as there is another
    scrollView->setPosition(0, kPageFoot);
    bg->addChild(scrollView);
    scrollView->setContentSize({pageWidth * kPages, kPageHeight});
    for (int page = 0; page < kPages; ++page) addPage(page);
    // Jumps there without a slide, since the layer is just opening.
    scrollView->setContentOffset(offsetOf(curPage));
}

void VipLayer::addPage(int page) {
    const int vip = page + 1;
    Node* node = Node::create();
    // The node stands at the centre of its page, so the places below are relative to that centre.
    // With a pageWidth of 800, page 2 has the offset -1600 and its node stands at x = 2000.
    node->setPosition(-offsetOf(page).x + pageWidth / 2, kPageHeight / 2);
    scrollView->addChild(node);
    addPicture(node, kVipWord, {-300, 120});
    const float lastDigit = addDigits(node, vip, {-250, 120}, -255, -235);
    addLabel(node, LL("viplayerinfo6"), {.size = 28, .color = kPageTitleColor, .outline = kEdge, .anchor = kAtLeft},
             {lastDigit + 16, 120});

    const VipData* level = levelOf(vip);
    // A level that the table lacks keeps its title but lists no privileges.
    if (!level) return;
    const TextLook look{
        .size = 16, .color = player()->getVIP() < vip ? kUnreachedColor : Color3B::WHITE, .anchor = kAtTopLeft};
    float y = 70;
    for (const std::string& text : privilegesOf(*level)) {
        // y moves down only after a row has been added, so a privilege left out makes no gap.
        if (text.empty()) continue;
        addLabel(node, text, look, {-300, y});
        y -= kPrivilegeStep;
    }
}

void VipLayer::addPanel() {
    const Size size = bg->getContentSize();
    panel = Node::create();
    // A child of bg and not of the scroll view: it doesn't slide with the pages, so it is hidden
    // while they move.
    bg->addChild(panel);
    addPicture(panel, "img_ui/bg/bg25.png", middleOf(bg));
    const Vec2 line(size.width * 0.75f - 40, size.height / 2 - 42);
    addPicture(panel, "img_ui/event/_0033_line2.png", line);

    const TextLook heading{.size = 24, .color = kHeadingColor, .outline = kEdge};
    addLabel(panel, LL("viplayerinfo4"), heading, line + Vec2(0, 150));
    addLabel(panel, LL("viplayerinfo5"), heading, line + Vec2(0, -40));
    addLabel(panel, LL("xzqyjff"), {.size = 14, .outline = kEdge, .anchor = kAtLeft}, line + Vec2(-155, -15));
    const StripLook strip{.view = kStripView, .step = kStripStep, .margin = 3, .scale = 0.7f};
    rewardGoods = GoodsStrip::create(strip);
    giftGoods = GoodsStrip::create(strip);
    uiAdd(panel, rewardGoods, line + Vec2(-kStripView.width / 2, 72), kAtBottomLeft);
    uiAdd(panel, giftGoods, line + Vec2(-kStripView.width / 2, -118), kAtBottomLeft);

    const Vec2 reward(568, 225), gift(568, 40);
    const ButtonLook claim{
        .picture = kRowButton, .caption = LL("lingqu"), .text = {.size = 18, .spacing = 10}, .captionShift = {5, 0}};
    getRewardMenu = addButton(panel, "getRewardMenu", claim, reward, [this] { claimReward(); });
    // Shares its place with the claim button; showReward shows one or the other. getBuy and
    // buyMenu share theirs in the same way.
    getReward = addPicture(panel, "img_ui/sevenday/sign_1.png", reward);
    buyMenu = addButton(panel, "buyMenu", {.picture = kRowButton}, gift, [this] { askToBuy(); });
    const Vec2 face = middleOf(buyMenu);
    // face is half the button's size, so the gold stands near a third of its width and the price
    // at two thirds.
    uiAdd(buyMenu, history->getGoodsSprite(kGold), {face.x * 2 / 3 - 10, face.y})->setScale(0.5f);
    buyLab = addLabel(buyMenu, "", {.size = 16}, {face.x * 4 / 3, face.y});
    getBuy = addPicture(panel, "img_ui/sevenday/sign_2.png", gift);
}

void VipLayer::addArrows() {
    const ButtonLook arrow{.picture = "img_ui/qianlixing/new/btn_left.png"};
    const float middle = bg->getContentSize().height / 2 - 30;
    menuUp = addButton(bg, "menuUp", arrow, {44, middle}, [this] { callBackMenuUpDown(-1); });
    menuDown = addButton(bg, "menuDown", arrow, {pageWidth - 44, middle}, [this] { callBackMenuUpDown(1); });
    menuDown->getFace()->setFlippedX(true);
}

// --- pages ------------------------------------------------------------------

void VipLayer::initLayerTouch() {
    TouchListenerOneByOne* listener = TouchListenerOneByOne::create();
    // Taking the touch here is what makes the later moves and the end arrive.
    listener->onTouchBegan = [](Touch*, Event*) { return true; };
    listener->onTouchMoved = [this](Touch* touch, Event*) {
        // Once dragX is set the page keeps following, even if the finger comes back close to where
        // it started. Moves during a slide are ignored.
        if (!isPaging && (dragX != 0 || isDragged(touch))) drag(touch->getLocation().x - touch->getStartLocation().x);
    };
    // A cancelled touch ends like a lifted finger, so the page isn't left between two places.
    listener->onTouchEnded = listener->onTouchCancelled = [this](Touch*, Event*) {
        if (!isPaging) drop();
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, scrollView->getContainer());
}

// Negative, because the content has to move left to bring a later page into view.
Vec2 VipLayer::offsetOf(int page) const { return {-pageWidth * static_cast<float>(page), 0}; }

void VipLayer::drag(float distance) {
    // A drag to the right leads to the page before, one to the left to the page after. Where there
    // is none, dragX stays 0 and the page doesn't move.
    const bool leadsNowhere = distance > 0 ? curPage == 0 : curPage == kPages - 1;
    dragX = leadsNowhere ? 0 : distance;
    panel->setVisible(false);
    scrollView->setContentOffset(offsetOf(curPage) + Vec2(dragX, 0));
}

void VipLayer::drop() {
    // Reads the distance and clears it in one step, so the next touch starts afresh.
    const float distance = std::exchange(dragX, 0.0f);
    // A tap, or a drag that led nowhere. The latter has hidden the panel, and updateShow brings it
    // back.
    if (distance == 0) return updateShow();
    // A distance of -120 turns to the next page and 120 to the one before; 60 gives step 0, and
    // moveToPage slides the same page back. The sum needs no clamp, since drag leaves 0 where
    // there is no neighbour.
    const int step = std::abs(distance) < kTurningDrag ? 0 : distance > 0 ? -1 : 1;
    moveToPage(curPage + step);
}

void VipLayer::callBackMenuUpDown(int step) {
    if (!isPaging) moveToPage(std::clamp(curPage + step, 0, kPages - 1));
}

// curPage changes at once, while the slide still runs. isPaging then holds off arrows and touches,
// and updateShow does no more than disable the arrows until finishMove.
void VipLayer::moveToPage(int page) {
    curPage = page;
    isPaging = true;
    panel->setVisible(false);
    scrollView->setContentOffsetInDuration(offsetOf(page), kMoveSeconds);
    scheduleOnce(
        "Fix", [this](float) { finishMove(); }, kMoveSeconds);
    updateShow();
}

void VipLayer::finishMove() {
    isPaging = false;
    // Sets the exact offset, wherever the animation stands when the timer fires.
    scrollView->setContentOffset(offsetOf(curPage));
    updateShow();
}

// --- what they show -----------------------------------------------------------

void VipLayer::initRewardData() {
    rewardStates.clear();
    const int claimed = AchievementTool::getInstance()->getAchReceiveIndexByType(AchievementTool::kVipRewards);
    int page = 0;
    // Pages are given out in the order of the table: its first step belongs to page 0, which is
    // level 1.
    for (const auto& [id, step] : vxData->m_mNetAchievement[AchievementTool::kVipRewards]) {
        const bool isReached = player()->getVIP() >= step->index;
        // One claimed id covers the steps up to it, because rewards are claimed in order. Being
        // claimed is tested first; the level decides only between claimable and locked.
        rewardStates[page++] = claimed >= id ? kClaimed : isReached ? kClaimable : kLocked;
    }
}

void VipLayer::updateUpShow() {
    const int vip = player()->getVIP();
    // Without this the new digits would be drawn over the old ones.
    vipLvNode->removeAllChildren();
    addDigits(vipLvNode, vip, {110, middleOf(upperBar).y}, 105, 125);

    const VipData *level = levelOf(vip), *next = levelOf(vip + 1);
    const bool isHighest = vip >= highestLevel() || !level || !next;
    // The table's exp are running totals, while the player's counts from the start of his level.
    // With 100 for this level and 300 for the next, the span is 200; having gained 50 he sees
    // 50/200 and still needs 150.
    const int span = isHighest ? 0 : next->exp - level->exp, gained = player()->getVIPExp();
    rankExpLab->setString(isHighest ? "MAX" : Fmt("%d/%d", gained, span));
    needLab->setString(isHighest ? std::string(LL("viplayerinfo3"))
                                 : Fmt("%s%d%s%d", LL("viplayerinfo1"), span - gained, LL("viplayerinfo2"), vip + 1));
    needLab->setVisible(!funConst->GoogleChannel);
    // At the highest level the span is 0: the bar is shown full and nothing is divided by zero.
    expBarSp->setScaleX(span > 0 ? static_cast<float>(gained) / static_cast<float>(span) : 1);
}

void VipLayer::updateShow() {
    menuUp->setEnabled(!isPaging && curPage > 0);
    menuDown->setEnabled(!isPaging && curPage < kPages - 1);
    // The panel stays hidden during a slide; finishMove calls again once the page rests.
    if (isPaging) return;
    panel->setVisible(true);
    showReward();
    if (const VipData* level = levelOf(curPage + 1)) showGift(*level);
}

void VipLayer::showReward() {
    // A page without a step in the table reads as 0, which is kLocked.
    const int state = rewardStates[curPage];
    getReward->setVisible(state == kClaimed);
    getRewardMenu->setVisible(state != kClaimed);
    getRewardMenu->setEnabled(state == kClaimable);
}

void VipLayer::showGift(const VipData& level) {
    // A level without a gold price has no gift for sale, so both the button and the sign are
    // hidden. A gift of a level not yet reached shows its button, but disabled.
    const bool isReached = level.vip_vl <= player()->getVIP(), isSold = level.buygold > 0;
    const bool isBought = isReached && player()->vipGiftLevels.contains(level.vip_vl);
    buyMenu->setVisible(isSold && !isBought);
    buyMenu->setEnabled(isReached);
    getBuy->setVisible(isSold && isBought);
    buyLab->setString(std::to_string(level.buygold));
    showStrip(rewardGoods, level.reword);
    showStrip(giftGoods, level.buyList);
}

void VipLayer::updateMoneyShow(std::string key) {
    if (key != "vipExp") return;
    // More experience may mean a new level, which can unlock rewards, so the states are rebuilt
    // before anything is redrawn.
    initRewardData();
    updateUpShow();
    updateShow();
}

// --- rewards and gifts --------------------------------------------------------

// The levels' rewards are claimed in their order.
void VipLayer::claimReward() {
    // Page 0 has none before it. The request below names no level, so a page is stopped here while
    // the one before it is unclaimed.
    if (curPage > 0 && rewardStates[curPage - 1] != kClaimed) return toast(LL("viplayerinfo7"), News::good);
    AchievementTool::getInstance()->sendReceiveRequest(AchievementTool::kVipRewards, this);
}

void VipLayer::updateRTDate(int type, int) {
    if (type != AchievementTool::kVipRewards) return;
    initRewardData();
    updateShow();
}

void VipLayer::askToBuy() {
    const int vip = curPage + 1;
    // The level is copied when the question is asked, so the purchase doesn't depend on curPage
    // when he answers.
    const auto buy = [this, vip] { GetNetDateTool::getInstance()->sendVipBuyGiftRequest(this, vip); };
    askQuestion(this, "", buy)->addGoodImg(LL("sfzfyxfy"), kGold, levelOf(vip)->buygold);
}

void VipLayer::childCallBack(Json::Value result) {
    showRewards(result);
    const Json::Value& bought = jsonMember(result, "vipGifts");
    // A reply without the list leaves the known gifts as they were; otherwise the list replaces
    // the whole set.
    if (!bought.isArray()) return;
    player()->vipGiftLevels = jsonIdSet(bought);
    updateShow();
}
