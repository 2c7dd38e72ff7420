/*
 * Shows the first-purchase reward as a screen of its own and claims it without a PanelHost. init()
 * reads the activity from the record, builds the page around a OneTimeReward and ends in
 * updataMenuState(). That method works out the state from the player's records each time, so the
 * mall's closing, a custom event and a granted claim all lead back to it.
 */
#include "screens/activity_hub/OperateActiveFirstChargeLayer.h"

#include "net/GetNetDateTool.h"
#include "screens/activity_hub/ActiveRows.h"
#include "screens/activity_hub/OneTimeReward.h"
#include "screens/shops/ShoppingMallData.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

// Names the reward in the claim and is also the key under which the claim is counted; the two must
// agree, or the reward would look unclaimed after it was granted.
constexpr int kRow = 1;
constexpr float kButtonX = 207;
constexpr Color4B kVeil{0, 0, 0, 125};

// A few stand in the middle of their part of the page.
float firstIconOf(size_t count) { return count > 4 ? 33.0f : 217.0f - 46.0f * static_cast<float>(count); }

} // namespace

bool OperateActiveFirstChargeLayer::init(const Json::Value& record) {
    if (!YxLayer::init()) return false;
    activity = readActivity(jsonMember(record, "activities"), false);
    addChild(LayerColor::create(kVeil));
    Sprite* page = addPicture(this, "img_ui/recharge/bg_1.png", uiScreenCentre());
    const Size size = page->getContentSize();
    addPicture(page, Fmt("img_ui/recharge/role_%d.png", activity.titleIMG), {382, 0}, kAtBottomLeft);
    reward = OneTimeReward::create(
        page, kButtonX,
        {.picture = "img_ui/actor_info/0_0007_btn6.png", .captionPicture = "img_ui/recharge/text_1.png"},
        [this] { GetNetDateTool::getInstance()->sendShoppingMallRequest(kTopUpTab, this); }, [this] { claim(); });
    if (!activity.rows.empty()) {
        const std::vector<ActiveGoods>& goods = activity.rows.front().goods;
        // Icons stand 92 apart, so each one moves the start 46 to the left: two start at 125,
        // three at 79, four at 33. From there on the start stays at 33, which keeps longer rows
        // from sliding off the left edge.
        reward->showGoods(goods, firstIconOf(goods.size()));
    }
    addButton(page, "close", {.picture = "img_ui/button/button6.png", .sound = kSilent},
              {size.width - 30, size.height - 30}, [this] { removeFromParent(); });
    addTabs(page);
    // The event's content is ignored. Whoever sends it must have updated the purchase record
    // first, since that is what updataMenuState() reads.
    const auto paid = [this](EventCustom*) { updataMenuState(); };
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create("OperateActiveFirstChargeLayer_updataMenuState", paid), this);
    updataMenuState();
    return true;
}

// Above the page, from its left edge on. Only the first has something to show.
void OperateActiveFirstChargeLayer::addTabs(const Node* page) {
    const Size button = uiPicture("img_ui/recharge/btn_unselected.png")->getContentSize();
    // The page is placed by its middle, so half its width to the left and half its height up is
    // its top left corner. Half a button more in both directions then sets the first tab on the
    // edge.
    const Vec2 corner = page->getPosition() + Vec2(-middleOf(page).x, middleOf(page).y);
    TabBar* tabs = uiAdd(this,
                         TabBar::create({.picture = "img_ui/recharge/btn_unselected.png",
                                         .chosenPicture = "img_ui/recharge/btn_selected.png",
                                         .step = {button.width, 0},
                                         .text = {.size = 16}},
                                        nullptr),
                         corner + Vec2(button.width, button.height) / 2);
    for (const char* key : {"shouchong", "liushiba", "yibaiershiba"}) tabs->addTab(key, LL(key));
    // Answers false for each tab, with a toast to tell the player why nothing changes.
    tabs->mayChoose = [](int) {
        toast(LL("jingqingqidai"));
        return false;
    };
    tabs->choose(0);
}

void OperateActiveFirstChargeLayer::updataMenuState() {
    using enum OneTimeReward::State;
    // Any recorded purchase earns the reward, whatever was bought.
    const bool hasBought = !history->playerInfo->purchaseRecord.empty();
    // The claim is tested before the purchase: the purchase record stays filled after claiming, so
    // the other order would offer the reward again.
    reward->showState(timesClaimed(activity, kRow) != 0 ? received : hasBought ? claimable : unearned);
}

void OperateActiveFirstChargeLayer::claim() {
    const auto claimed = [this](const Json::Value& result) {
        showRewards(result, true);
        // No hub counts the claim for this page, so it is written here, and before
        // updataMenuState(), which reads it back.
        history->playerInfo->activityCounters[activity.activeId][kRow] = 1;
        updataMenuState();
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("GameMainPage_updatePosition");
    };
    const NetForm form = NetForm::ofPlayer().add("aid", activity.activeId).add("gid", kRow);
    ITools::getInstance()->call("activitiesItem", form, this, claimed, {.tag = "RECEIVE_ACTIVE_GOODS"});
}
