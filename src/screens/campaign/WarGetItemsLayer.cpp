/*
 * Shows the award groups of one mode as tabs, with a normal and a luxury cell for every award, and
 * claims the rewards. init builds the tabs and rows once; after that switchTag is the one way to
 * redraw, for a tapped tab as well as for kAwardsChanged. A claim goes to the server, its reply is
 * written to the player's claims, and the notification that follows brings the control back to
 * switchTag. The stages are read by reference from the game's tables, which must outlive the
 * screen.
 */
#include "screens/campaign/WarGetItemsLayer.h"

#include "screens/campaign/Chapters.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/WarGetItemBuyLayer.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kBoxLightScale = 1.5f;
constexpr Vec2 kBoxLightPlace{10, 10};
constexpr Color4B kPriceOutline{125, 70, 43, 255};

constexpr float kIconScale = 0.8f;
constexpr Vec2 kIconPlace{33, 33};
constexpr Size kClaimSize{48, 48};
constexpr Vec2 kClaimPlace{40, 40};

Node* cellOf(const Node* row, AwardKind kind) {
    return kind == kNormalAward ? row->getChildByName("layout_normal") : row->getChildByName("layout_luxury");
}

void offerPack(const WarGetItemStageData& stage) { openScreen(WarGetItemBuyLayer::create(&stage)); }

// Reads an object whose keys are award ids as text and whose values are sets of claimed kinds.
// They are merged into the known claims, so what was claimed before stays. A reply without such an
// object changes nothing.
void takeClaims(const Json::Value& received) {
    if (!received.isObject()) return;
    for (const std::string& awardId : received.getMemberNames())
        history->playerInfo->awardClaims[std::atoi(awardId.c_str())].merge(jsonIdSet(received[awardId]));
}

} // namespace

// The observer's lambda holds this layer, so a notification after its end would reach a dead
// object.
WarGetItemsLayer::~WarGetItemsLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool WarGetItemsLayer::init(int mode) {
    const WarGetItemAwardData* awards = vxData->m_mWarGetItemAward[mode];
    // A mode with at least one group ensures at least one tab, which switchTag(0) and currentStage
    // rely on.
    if (!awards || awards->stages.empty() || !YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("WarGetItemsNode.csb");
    if (!csbRoot) return false;
    initElemShow(mode);
    // The pack area comes before switchTag, which already sets its light and buttons.
    initPackArea();
    initTabs(*awards);
    switchTag(0);
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { switchTag(currentTab); }, kAwardsChanged);
    return true;
}

void WarGetItemsLayer::initElemShow(int mode) {
    bg = csbRoot->getChildByName("bg");
    bg->getChildByName("tip")->getChildByName<Text>("Text_9")->setString(
        Fmt(LL("tkzdndlqjl"), mode == kHardTab ? LL("jingying") : LL("putong")));
    addBtnEvent(bg->getChildByName<Widget>("btn_close"), [this] { removeFromParent(); });
    addBtnEvent(bg->getChildByName<Widget>("btn_info"),
                [] { openScreen(HelpLayer::createImg("war_get_item_help", "")); });
    closeOnTapOutside(this, bg);
}

void WarGetItemsLayer::initPackArea() {
    boxLight = uiAdd(bg->getChildByName("icon_luxury"), boxLights.play(), kBoxLightPlace);
    boxLight->setScale(kBoxLightScale);
    luxuryBox = bg->getChildByName<Widget>("img_luxury");
    buyButton = bg->getChildByName<Widget>("btn_buy");
    for (Widget* offer : {luxuryBox, buyButton}) {
        // The stage is looked up at the tap, not here: no tab exists yet, and the pack on offer
        // changes with the tab.
        addBtnEvent(offer, ButtonClickEffect::NONE, [this] { offerPack(currentStage()); });
        scaleWhilePressed(offer, offer);
    }
    buyButton->getChildByName<Text>("buy_text")->enableOutline(kPriceOutline, 1);
}

void WarGetItemsLayer::initTabs(const WarGetItemAwardData& awards) {
    auto* tabList = bg->getChildByName<ListView>("tagList");
    auto* listTemplate = bg->getChildByName<ListView>("awardList");
    // The references keep both templates alive when removeAllItems takes them out of their lists.
    // The lists are emptied before the cloning, so that a cloned award list starts without rows.
    const RefPtr<Widget> tabTemplate(tabList->getChildByName<Widget>("btn"));
    const RefPtr<Widget> rowTemplate(listTemplate->getChildByName<Widget>("award_layout"));
    for (ListView* list : {tabList, listTemplate}) {
        list->removeAllItems();
        list->setScrollBarEnabled(false);
    }
    for (const auto& [place, stage] : awards.stages) {
        const int index = static_cast<int>(tabs.size());
        const Tab tab{stage, static_cast<Button*>(tabTemplate->clone()), static_cast<ListView*>(listTemplate->clone())};
        tabs.push_back(tab);
        tab.button->setName(Fmt("tab%d", index));
        tab.button->getChildByName<Text>("btn_text")->setString(stage->title);
        addBtnEvent(tab.button, ButtonClickEffect::NONE, [this, index] { switchTag(index); });
        tabList->pushBackCustomItem(tab.button);
        for (const auto& [row, award] : stage->awards)
            tab.list->pushBackCustomItem(makeRow(rowTemplate.get(), *stage, *award));
        bg->addChild(tab.list);
        // The group is already added when its last award is tested, so the first unfinished group
        // is still shown. With the first group finished and the second not, there are two tabs,
        // however many groups follow. This is decided once, when the screen opens. A group without
        // awards does not end the loop.
        if (!stage->awards.empty() && !isAwardReached(*stage->awards.rbegin()->second)) break;
    }
    listTemplate->removeFromParent();
}

Widget* WarGetItemsLayer::makeRow(const Widget* rowTemplate, const WarGetItemStageData& stage,
                                  const StageAward& award) {
    Widget* row = rowTemplate->clone();
    row->setName(Fmt("award%d", award.id));
    // Both kinds of cell are filled alike; which of their parts are seen is left to
    // switchLayoutState.
    for (const AwardKind kind : {kNormalAward, kLuxuryAward}) fillCell(cellOf(row, kind), award, kind);
    addBtnEvent(cellOf(row, kLuxuryAward)->getChildByName<Widget>("img_lock"), [&stage] { offerPack(stage); });
    return row;
}

void WarGetItemsLayer::fillCell(Node* cell, const StageAward& award, AwardKind kind) {
    const WarGetItemGood& goods = kind == kNormalAward ? *award.normal_good : *award.luxury_good;
    uiAdd(cell->getChildByName("iconNode"), HumbleGoodsSprite::create(goods.good_id, goods.count, 1, false, true),
          kIconPlace)
        ->setScale(kIconScale);

    // This widget carries the light and takes the tap that claims. It is named because
    // switchLayoutState finds it as "animation", and a hidden widget takes no touches, so a cell
    // can be claimed only while it is claimable.
    Widget* claim = uiAdd(cell, Widget::create(), kClaimPlace);
    claim->setName("animation");
    claim->ignoreContentAdaptWithSize(false);
    claim->setContentSize(kClaimSize);
    addCentred(claim, claimLights.play("yellow"))->setScale(kIconScale);
    addBtnEvent(claim, ButtonClickEffect::NONE, [this, id = award.id, kind] { SendNetRequest(id, kind); });

    // An award without a chapter record shows the number 0 instead of failing.
    const NetMapName* chapter = chapterOf(award);
    cell->getChildByName("img_condition")
        ->getChildByName<Text>("text_condition")
        ->setString(Fmt("%s%d%s", LL("di"), chapter ? chapter->chapterid : 0, LL("zhang")));
}

// Also called with the current index, to redraw after a claim or a purchase; the list then jumps
// back to its left end. The index must be that of an existing tab.
void WarGetItemsLayer::switchTag(int index) {
    currentTab = index;
    for (const Tab& tab : tabs) {
        const bool isCurrent = &tab == &tabs[index];
        tab.button->setBright(!isCurrent);
        // The current tab's button is dimmed and takes no touch, so it cannot be chosen again.
        tab.button->setTouchEnabled(!isCurrent);
        tab.button->getChildByName("red_point")->setVisible(hasAwardToClaim(*tab.stage));
        tab.list->setVisible(isCurrent);
        tab.list->jumpToLeft();
    }
    refreshList(tabs[index]);
    refreshPackArea();
}

void WarGetItemsLayer::refreshList(const Tab& tab) {
    // The order of the tests decides. A luxury award whose pack is not bought is packNotBought
    // even when its chapter is cleared; after the purchase the same award becomes claimable, and
    // then claimed. A normal award skips the first test.
    const auto stateOf = [&](const StageAward& award, AwardKind kind) {
        if (kind == kLuxuryAward && !isPackBought(*tab.stage)) return LayoutState::packNotBought;
        if (!isAwardReached(award)) return LayoutState::notCleared;
        return isAwardClaimed(award, kind) ? LayoutState::claimed : LayoutState::claimable;
    };
    int index = 0;
    for (const auto& [place, award] : tab.stage->awards) {
        // Rows are found by counting, so they must stay in the order in which initTabs walked the
        // same awards.
        const Widget* row = tab.list->getItem(index++);
        for (const AwardKind kind : {kNormalAward, kLuxuryAward})
            switchLayoutState(cellOf(row, kind), stateOf(*award, kind));
    }
}

// Sets every part for every state, so a cell can go from any state to any other without leftovers.
// packNotBought shows the lock together with the chapter condition; notCleared shows the condition
// alone.
void WarGetItemsLayer::switchLayoutState(Node* cell, LayoutState state) {
    using enum LayoutState;
    cell->getChildByName("img_lock")->setVisible(state == packNotBought);
    cell->getChildByName("img_condition")->setVisible(state == packNotBought || state == notCleared);
    cell->getChildByName("img_can_receive")->setVisible(state == claimable);
    cell->getChildByName("animation")->setVisible(state == claimable);
    cell->getChildByName("img_mask")->setVisible(state == claimed);
    cell->getChildByName("img_has_receive")->setVisible(state == claimed);
}

void WarGetItemsLayer::refreshPackArea() {
    const WarGetItemStageData& stage = currentStage();
    loadPicture(bg->getChildByName<ImageView>("img_mult"), stage.mult);
    loadPicture(bg->getChildByName<ImageView>("img_num"), stage.gold_num);
    const bool isBought = isPackBought(stage);
    // Once the pack is bought, neither the box nor the button takes a tap, and a text replaces the
    // price.
    boxLight->setVisible(!isBought);
    luxuryBox->setTouchEnabled(!isBought);
    buyButton->setTouchEnabled(!isBought);
    buyButton->getChildByName<Text>("buy_text")->setString(isBought ? LL("rmbgiftfinish") : packPrice(stage));
}

void WarGetItemsLayer::SendNetRequest(int awardId, AwardKind goodType) {
    const auto claimed = [this](const Json::Value& result) {
        showRewards(result);
        // The claims are stored before the notification is posted, because its observers, this
        // screen among them, redraw from them at once.
        takeClaims(jsonMember(result, "received"));
        NotificationCenter::getInstance()->postNotification(kAwardsChanged, this);
    };
    const NetForm form = NetForm::ofPlayer().add("id", awardId).add("goodType", static_cast<int>(goodType));
    ITools::getInstance()->call("warAward", form, this, claimed, {.tag = "RecerveAward"});
}
