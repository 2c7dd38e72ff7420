/*
 * Shows the bounty as three pages of one list, with the score on a bar above. The chosen tab is
 * the state that the row methods share: it decides how many rows there are, how high they are and
 * which tasks they read. A tab's choice reloads the list from its start, while updateShow
 * refreshes the header and leaves the rows to BountyPanel. A tap on a task leads to another entry
 * of the hub or closes the hub.
 */
#include "screens/welfare/NewBattleActivityLayer.h"

#include "core/ChessFile.h"
#include "screens/welfare/BattleActivityCell.h"
#include "screens/welfare/TaskPlaces.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/TabBar.h"

namespace {

const SignsInPanel<NewBattleActivityLayer> kPanel("OfferRewardLayer",
                                                  {{kWelfareHub, ActivityType::bounty, kStatusRequest}});

// The values also form the tab names choose0 to choose2 and, with 1 added, the text keys xsjl1 to
// xsjl3, so a new order moves the captions too.
enum Page { kTiers, kDailyTasks, kRoundTasks };
constexpr int kScoreTask = 3; // done in the hub itself
constexpr Size kTierRow{592, 98};
constexpr float kTaskHeight = 73;

} // namespace

bool NewBattleActivityLayer::init() {
    if (!ListLayer::init()) return false;
    Sprite* header = addHeader(29);
    Sprite* bar = addPicture(header, "img_ui/bar/bar_bg6.png", {162, middleOf(header).y}, kAtLeft);
    barSp = addPicture(bar, "img_ui/bar/bar7.png", {2, middleOf(bar).y}, kAtLeft);
    numLab = addLabel(bar, "", {.size = 16, .outline = Color4B(0, 0, 0, 150)}, middleOf(bar));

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
              {kBody.width - 5, kBody.height + 2}, [] { openScreen(GuidePopLayer::createRules("xslgz", 3)); });
    return true;
}

void NewBattleActivityLayer::updateShow() {
    // The first page is chosen here and not in init, and just while no tab is chosen, so later
    // updates leave the player on his page.
    if (pages->getChosen() == TabBar::kNoTab) pages->choose(kTiers);
    // A target of 0 or less means that none is left; the score then stands on both sides. A score
    // of 30 with the next target 40 gives "30/40" and a scale of 0.75; without a target it gives
    // "30/30" and a full bar.
    const int next = bounty.nextTarget(entry->rows), shownTarget = next > 0 ? next : bounty.score;
    numLab->setString(Fmt("%d/%d", bounty.score, shownTarget));
    barSp->setScaleX(next > bounty.score ? static_cast<float>(bounty.score) / static_cast<float>(next) : 1);
    BountyPanel::updateShow();
}

// --- the rows -------------------------------------------------------------------

bool NewBattleActivityLayer::showsTiers() const { return pages->getChosen() == kTiers; }

// Valid on the two task pages: on the tier page it would read the round's tasks. The row is not
// checked and must lie below itemCount.
const BountyTask& NewBattleActivityLayer::getTask(int row) const {
    return (pages->getChosen() == kDailyTasks ? bounty.dailyTasks : bounty.roundTasks)[row];
}

int NewBattleActivityLayer::itemCount() const {
    // The list can ask before the panel has its entry, and is empty then.
    if (!entry) return 0;
    switch (pages->getChosen()) {
    case kTiers: return static_cast<int>(entry->rows.size());
    case kDailyTasks: return static_cast<int>(bounty.dailyTasks.size());
    default: return static_cast<int>(bounty.roundTasks.size());
    }
}

// One cell class serves all pages, so a cell must ask showsTiers for what to draw.
ListCell* NewBattleActivityLayer::makeCell() { return createRef<BattleActivityCell>(this); }

float NewBattleActivityLayer::rowLength(int) const { return showsTiers() ? kTierRow.height : kTaskHeight; }

void NewBattleActivityLayer::tapTask(int row) {
    const int type = getTask(row).type;
    // The score task stays within the hub, so a successful switch returns before closeHub. If the
    // hub cannot show that entry, the task is treated like the others.
    if (type == kScoreTask && host->showEntry(ActivityType::dailyScore)) return;
    goToBounty(type);
    host->closeHub();
}
