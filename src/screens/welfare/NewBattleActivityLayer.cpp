#include "screens/welfare/NewBattleActivityLayer.h"

#include "core/ChessFile.h"
#include "screens/activity_hub/ActiveRows.h"
#include "screens/welfare/BattleActivityCell.h"
#include "screens/welfare/OfferRewardBuyLayer.h"
#include "screens/welfare/TaskPlaces.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/TabBar.h"

namespace {

const SignsInPanel<NewBattleActivityLayer> kPanel("OfferRewardLayer", {{kWelfareHub, kBountyActive, kStatusRequest}});

enum Page { kTiers, kDailyTasks, kRoundTasks };
constexpr int kScoreTask = 3; // done in the hub itself
constexpr Size kTierRow{592, 98};
constexpr float kTaskHeight = 73;

void openRules() {
    constexpr int kLowPanel = 1, kFontSize = 16;
    GuidePopLayer* rules = GuidePopLayer::create(kLowPanel);
    rules->setTitle(LL("xslgz"), Color3B::WHITE);
    rules->setInfo({{0, LL("xslgz1")}, {1, LL("xslgz2")}, {2, LL("xslgz3")}}, kFontSize);
    openScreen(rules);
}

} // namespace

bool NewBattleActivityLayer::init() {
    if (!ListLayer::init()) return false;
    addHeader();
    constexpr Size kBody{608, 240};
    Scale9Sprite* body = Scale9Sprite::create(getRespath("img_ui/recharge/cont_1.png", 0, 1), Rect(20, 20, 540, 210));
    body->setContentSize(kBody);
    uiAdd(this, body, {3, 0}, kAtBottomLeft);
    addList(body, {.view = {594, 228}, .cell = kTierRow}, {8, 8});

    pages = TabBar::create({.picture = "img_ui/guanjie/frame_5_2.png",
                            .chosenPicture = "img_ui/guanjie/frame_5_1.png",
                            .step = {150, 0},
                            .text = {.size = 16}},
                           [this](int) { reloadFromStart(); });
    uiAdd(body, pages, {55, kBody.height + 22});
    for (const int page : {kTiers, kDailyTasks, kRoundTasks})
        pages->addTab(Fmt("choose%d", page), LL(Fmt("xsjl%d", page + 1).c_str()));
    addButton(body, "rules", {.picture = "img_ui/event/paiqian/icon_2.png", .anchor = kAtBottomRight},
              {kBody.width - 5, kBody.height + 2}, openRules);
    return true;
}

void NewBattleActivityLayer::addHeader() {
    Sprite* header = addPicture(this, "img_ui/recharge/cont_13.png", {3, 284}, kAtBottomLeft);
    const Size size = header->getContentSize();
    const float middle = size.height / 2;
    menuItem = addButton(
        header, "buyPass",
        {.picture = "img_ui/recharge/icon_6.png", .disabledPicture = "img_ui/recharge/icon_6_1.png", .anchor = kAtLeft},
        {0, middle}, [this] { offerPass(); });
    Sprite* bar = addPicture(header, "img_ui/bar/bar_bg6.png", {162, middle}, kAtLeft);
    barSp = addPicture(bar, "img_ui/bar/bar7.png", {2, middleOf(bar).y}, kAtLeft);
    numLab = addLabel(bar, "", {.size = 16, .outline = Color4B(0, 0, 0, 150)}, middleOf(bar));
    Sprite* plate = addPicture(header, "img_ui/recharge/cont_17.png", {size.width - 29, size.height - 4}, kAtTopRight);
    scoreLab = addLabel(plate, "", {.size = 14}, middleOf(plate));
    endTimeLab =
        addLabel(header, "",
                 {.size = 14, .color = {240, 240, 240}, .outline = Color4B(17, 17, 17, 200), .anchor = kAtBottomRight},
                 {size.width - 20, 4});
}

// --- what the server tells ------------------------------------------------------

void NewBattleActivityLayer::refresh(ActiveElemData& shown, const HubState& state) {
    if (entry != &shown) bounty = {};
    entry = &shown;
    if (const int64_t end = jsonLong(state.result, "endTime"); end > 0) shown.endTime = end;
    bounty.take(state.result);
    countToEnd(endTimeLab, shown);
    if (pages->getChosen() == TabBar::kNoTab) pages->choose(kTiers);
    updateShow();
}

void NewBattleActivityLayer::claimed(int, const Json::Value& result) {
    bounty.take(result);
    updateShow();
}

void NewBattleActivityLayer::updateShow() {
    const std::vector<ActiveElemGoodsData>& tiers = entry->rows;
    host->setClaimable(std::ranges::any_of(tiers, [this](const auto& tier) { return bounty.isClaimable(tier); }));
    scoreLab->setString(Fmt(LL("xuanshangling"), bounty.score));
    const int next = bounty.nextTarget(tiers), shownTarget = next > 0 ? next : bounty.score;
    numLab->setString(Fmt("%d/%d", bounty.score, shownTarget));
    barSp->setScaleX(next > bounty.score ? static_cast<float>(bounty.score) / static_cast<float>(next) : 1);
    menuItem->setEnabled(!bounty.hasPass);
    reloadKeepingPlace();
}

// --- the rows -------------------------------------------------------------------

bool NewBattleActivityLayer::showsTiers() const { return pages->getChosen() == kTiers; }

const BountyTask& NewBattleActivityLayer::getTask(int row) const {
    return (pages->getChosen() == kDailyTasks ? bounty.dailyTasks : bounty.roundTasks)[row];
}

int NewBattleActivityLayer::itemCount() const {
    if (!entry) return 0;
    switch (pages->getChosen()) {
    case kTiers: return static_cast<int>(entry->rows.size());
    case kDailyTasks: return static_cast<int>(bounty.dailyTasks.size());
    default: return static_cast<int>(bounty.roundTasks.size());
    }
}

ListCell* NewBattleActivityLayer::makeCell() { return createRef<BattleActivityCell>(this); }

float NewBattleActivityLayer::rowLength(int) const { return showsTiers() ? kTierRow.height : kTaskHeight; }

void NewBattleActivityLayer::tapTier(int row) {
    const ActiveElemGoodsData& tier = getTier(row);
    if (bounty.isClaimable(tier)) host->claim(tier.gid);
    if (bounty.stateOf(tier) != TierState::needsPass) return;
    DJPopLayer* question = askQuestion(this, LL("kqgjxsl"), [this] { offerPass(); });
    question->setPosition(convertToNodeSpace({})); // over the whole screen
}

void NewBattleActivityLayer::tapTask(int row) {
    const int type = getTask(row).type;
    if (type == kScoreTask && host->showEntry(kScoreEntry)) return;
    goToBounty(type);
    host->closeHub();
}

void NewBattleActivityLayer::offerPass() {
    openScreen(OfferRewardBuyLayer::create(entry->rows, [panel = Weak<NewBattleActivityLayer>(this)] {
        if (panel) panel->host->buy(panel->entry->rows.front().gid);
    }));
}
