/*
 * Shows rewards by tabs, a row for each reward with its goods and a button that follows its
 * status. Layout, part names and the loading request come in through Names, so the same code
 * serves pages that look different. Titles, rewards and the shown tab are asked for anew at each
 * step and not kept here. The status in a reward is a pointer into the underlying data: a claim
 * writes through it, and the next lookup sees the change.
 */
#include "screens/paid_events/DayRewardsNode.h"

#include "net/GetNetDateTool.h"
#include "platform/PaymentTool.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr Color4B kOtherTab{179, 207, 216, 255};
constexpr Vec2 kIconPlace{28, 28};
constexpr float kIconScale = 0.8f;

struct ButtonState {
    const char *picture, *caption; // the key of the text, or null
};
// Without a caption the picture speaks for itself. A status that is missing here leaves the button
// as it was, see updateGift().
const std::map<int, ButtonState> kButtons = {
    {DayRewardsNode::kOutOfReach, {"img_ui/actor_info/0_0008_icon11.png", nullptr}},
    {DayRewardsNode::kWithinReach, {"img_ui/button/batton1_1.png", "qwcz"}},
    {DayRewardsNode::kClaimable, {"img_ui/button/batton1_2.png", "lingqu"}},
    {DayRewardsNode::kClaimed, {"img_ui/button/sign_1.png", nullptr}},
};

} // namespace

DayRewardsNode::~DayRewardsNode() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool DayRewardsNode::init(const Names& wanted) {
    if (!YxNode::init()) return false;
    // A copy is kept because the names are needed long after init(), for the rows and for the
    // request after a payment.
    names = wanted;
    initCsbNodeAndAction(names.layout);
    if (!assignUINode(tabList, "list_Tab") || !assignUINode(giftList, "list_gift") ||
        !assignUINode(giftCell, "giftCell") || !assignUINode(itemNode, "itemNode") ||
        !assignUINode(tabButton, "btn_tab"))
        return false;
    for (ListView* list : {tabList, giftList}) list->setScrollBarEnabled(false);
    for (Widget* model : {giftCell, itemNode, tabButton}) model->setVisible(false);
    // A payment changes what can be claimed. Another page asks when it is opened.
    const auto paid = [this](Ref*) {
        // The request is a pointer to a member function, so each page has its own data loaded.
        if (isVisible()) (GetNetDateTool::getInstance()->*names.load)();
    };
    NotificationCenter::getInstance()->addObserver(this, paid, kPaymentBooked);
    return true;
}

void DayRewardsNode::refresh(ActiveElemData&, const HubState&) {
    // New data can bring other tabs, so they are rebuilt first, and the page goes back to the
    // first one.
    loadTab(tabTitles());
    switchTab(0);
}

// --- tabs -------------------------------------------------------------------

void DayRewardsNode::loadTab(const std::vector<std::string>& titles) {
    tabList->removeAllItems();
    for (int tab = 0; tab < static_cast<int>(titles.size()); ++tab) {
        Widget* button = appendCopy(tabList, tabButton);
        button->setName(Fmt("tab%d", tab));
        auto* text = cellPart<Text>(button, "btn_text");
        text->setString(titles[tab]);
        addTextShadow(text);
        addBtnEvent(button, ButtonClickEffect::NONE, [this, tab] { switchTab(tab); });
    }
}

void DayRewardsNode::switchTab(int tab) {
    // The pointer leads to where the number of the tab is kept, and is null when there is no such
    // place. The new number has to be written before the three updates, which read it.
    if (int* shown = shownTab()) *shown = tab;
    updateTab();
    showTabInfo();
    updateGiftsList();
}

void DayRewardsNode::updateTab() {
    const int* shown = shownTab();
    // Ends at the first index beyond the list, where getItem() gives null. The shown tab looks
    // dull and takes no taps, so it cannot be reloaded by tapping it again.
    for (int tab = 0; Widget* button = tabList->getItem(tab); ++tab) {
        const bool isShown = shown && *shown == tab;
        button->setBright(!isShown);
        button->setTouchEnabled(!isShown);
        cellPart<Text>(button, "btn_text")->setTextColor(isShown ? Color4B::WHITE : kOtherTab);
    }
}

// --- rows -------------------------------------------------------------------

void DayRewardsNode::updateGiftsList() {
    giftList->removeAllItems();
    // With nothing to show the list stays empty, so no row exists whose handler could follow the
    // null pointer.
    if (!shownTab()) return;
    for (const Reward& reward : rewardsOf(*shownTab())) {
        // Taken before the copy is added, so the first row gets 0. This number is both the place
        // in the list and the index into rewardsOf().
        const int row = static_cast<int>(giftList->getItems().size());
        Widget* cell = appendCopy(giftList, giftCell);
        cell->setName(Fmt("row%d", row));
        showRowText(cellPart<Text>(cell, "text_cellInfo"), reward.text);
        fillGoods(cell, *reward.goods);
        addBtnEvent(cellPart<Widget>(cell, names.button), [this, row] { onClickGiftBtn(row); });
        // Comes last because it finds the row through the list and the button within it.
        updateGift(row);
    }
}

void DayRewardsNode::showRowText(Text* text, const std::string& content) const { text->setString(content); }

void DayRewardsNode::fillGoods(Node* cell, const std::map<int, ItemDataCount>& goods) const {
    auto* list = cellPart<ListView>(cell, "list_item");
    list->setScrollBarEnabled(false);
    // Touches on the goods are passed on, so a drag that begins there can still scroll the list of
    // rows.
    list->setSwallowTouches(false);
    for (const auto& [_, item] : goods) {
        auto* icon = GoodsElemSprite::create(1, 1, kIconScale, false);
        icon->updateSprite(item.goodID, item.count, 0);
        icon->setSupDrag(true);
        uiAdd(appendCopy(list, itemNode), icon, kIconPlace);
    }
}

void DayRewardsNode::updateGift(int row) {
    // The vector is a fresh copy, but its status pointers lead to the live data.
    const std::vector<Reward> rewards = rewardsOf(*shownTab());
    const auto state = kButtons.find(*rewards.at(row).status);
    if (state == kButtons.end()) return;
    auto* button = cellPart<ImageView>(giftList->getItem(row), names.button);
    // Lets the button take the size of each picture; otherwise a new one would be stretched to the
    // old size.
    button->ignoreContentAdaptWithSize(true);
    button->loadTexture(getRespath(state->second.picture, 0, 1));
    // Emptied explicitly, or "lingqu" would remain on the button after the claim.
    cellPart<Text>(button, names.caption)->setString(state->second.caption ? LL(state->second.caption) : "");
}

void DayRewardsNode::onClickGiftBtn(int row) {
    // The status is read at the tap and not when the row is built, so the same handler stays right
    // after a claim. A claimed reward falls to the default and does nothing.
    switch (*rewardsOf(*shownTab()).at(row).status) {
    case kOutOfReach: return toast(LL("wjs"));
    case kWithinReach: return topUp();
    case kClaimable: return claim(row);
    default: return;
    }
}

// Looks through all tabs and not just the shown one, as the host's mark stands for the whole page.
bool DayRewardsNode::hasClaimable() const {
    for (int tab = 0; tab < static_cast<int>(tabTitles().size()); ++tab)
        for (const Reward& reward : rewardsOf(tab))
            if (*reward.status == kClaimable) return true;
    return false;
}

// The player can have gone to another tab before the reply.
void DayRewardsNode::sendClaim(const char* function, const NetForm& form, int row) {
    const auto claimed = [this, tab = *shownTab(), row](const Json::Value& result) {
        history->onHttpConsumeReduce(result);
        showRewards(result);
        // Asked for again because the data may have been reloaded while the claim was under way.
        // If the row no longer exists, there is nothing to mark.
        const std::vector<Reward> rewards = rewardsOf(tab);
        if (row >= static_cast<int>(rewards.size())) return;
        *rewards[row].status = kClaimed;
        // The list holds the rows of the shown tab, so on another tab the same number would mean a
        // different reward. The status is written in any case and shows when the player returns.
        if (*shownTab() == tab) updateGift(row);
        // Follows the change of status, so this reward no longer counts. With two to claim, the
        // mark stays after the first and goes after the second.
        host->setClaimable(hasClaimable());
    };
    ITools::getInstance()->call(function, form, this, claimed);
}
