/*
 * Shows an entry as a list of rewards, one row for each, and serves every type that has no panel
 * of its own. refresh() keeps a pointer to the entry and a copy of its progress; the cells hold no
 * data of the row beyond the general's id and ask the panel for the rest. What a row looks like
 * and what its button does both follow from stateOf(). A tap goes from the cell to act(), which
 * has the host buy or claim, at times after a pop-up for a choice. When the claim is granted,
 * claimed() draws the rows again and sets the red point.
 */
#include "screens/activity_hub/OperateActiveTableView.h"

#include "core/Lookup.h"
#include "core/NumberText.h"
#include "screens/activity_hub/OperateSelectLayer.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/shops/MallOffers.h"
#include "screens/welfare/OperateWelfarePopLayer.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/GoodsStrip.h"

namespace {

constexpr Size kRow{592, 98};
constexpr Color3B kPale{242, 242, 242}, kGold{255, 215, 0}, kRed{224, 27, 11};
constexpr Color3B kLacking{215, 20, 21}, kEnough{44, 186, 21};
// Sums and prices of top-ups are kept in hundredths; dividing by this gives whole units for the
// text.
constexpr int kFen = 100;
constexpr int kTenThousand = 10000;
constexpr int kDetailsToLookAt = 2;

void openGeneral(int heroId) {
    PlayEffect(kClickSound);
    // A general the player does not own opens on the details screen, an owned one in the roster
    // with him selected.
    if (!history->isOwnActor(heroId))
        return openScreen(ActorDetailsLayer::create(heroId, nullptr, {}, true, kDetailsToLookAt));
    ActorListLayer* roster = ActorListLayer::create(kGeneralsRoster, true, 0);
    openScreen(roster);
    roster->setCurTeamListHeroId(heroId, 1);
}

std::string ownedText(int owned) {
    // The division drops the rest: 25999 is shown as 2 with the suffix, while exactly 10000 is
    // still written out.
    return owned > kTenThousand ? Fmt("%d%s", owned / kTenThousand, LL("cnwan")) : std::to_string(owned);
}

// From left to right: what an exchange costs or the general that must be raised, the goods, and
// those of which the player takes one.
class OperateActiveCell : public ListCell {
public:
    using ListCell::init;
    // Builds all parts once; show() then changes, hides or shows them for each row. The owner must
    // outlive the cell, which keeps a bare pointer to it.
    bool init(OperateActiveTableView* owner) {
        panel = owner;
        Sprite* ground = addPicture(this, "img_ui/recharge/cont_2.png", {0, 4}, kAtBottomLeft);
        const float middle = middleOf(ground).y;
        addPicture(ground, "img_ui/recharge/cont_2_shadow.png", {0, 2 * middle}, kAtTopLeft);
        title = addLabel(ground, "", {.size = 16, .color = {255, 255, 166}, .anchor = kAtLeft}, {14, 75});
        constexpr Size kStrip{370, 56};
        const bool isFramed = !panel->isInWelfareHub();
        const Vec2 stripPlace(isFramed ? 12 : 0, 5);
        if (isFramed) {
            auto* frame =
                Scale9Sprite::create(getRespath("img_ui/recharge/btn_unselected.png", 0, 1), {10, 10, 106, 28});
            frame->setContentSize(kStrip);
            uiAdd(ground, frame, stripPlace, kAtBottomLeft);
        }
        strip = uiAdd(ground, GoodsStrip::create({.view = kStrip, .margin = 14}), stripPlace, kAtBottomLeft);
        // The general given here is a mere start value; showGoods() sets the real one or hides the
        // face.
        face = uiAdd(strip, SmallFaceSprite::create(1, 2, false), {});
        // The listener reads the member heroId at the time of the tap, so it fits the row that the
        // cell shows then.
        listenToTaps(face, [this](Touch* touch) {
            if (isTouched(face, touch)) openGeneral(heroId);
        });
        marks = uiAdd(strip, Node::create(), {});
        // Lifts arrows, plus signs and labels above the goods icons in the strip.
        marks->setLocalZOrder(1);

        const Vec2 place(522, middle);
        // The index is asked for at the tap and not kept, since the cell may have been given
        // another row by then.
        button = addButton(ground, "", {.picture = "img_ui/recharge/btn_clickable.png"}, place,
                           [this] { panel->act(getIndex()); });
        caption = addCentred(button, uiPicture("img_ui/recharge/text_3.png"));
        price = addLabel(button, "", {.size = 24}, middleOf(button));
        stamp = addPicture(ground, "img_ui/text/text70.png", place);
        progress = addLabel(ground, "", {.size = 14, .outline = Color4B(68, 68, 68, 255)}, {424, middle});
        return true;
    }

    void show(int index) override {
        // index must be below rows.size(); the row is not tested here.
        const ActiveElemGoodsData& row = panel->getEntry().rows[index];
        const RowState state = panel->stateOf(row);
        setName(Fmt("row%d", row.gid));
        title->setString(row.title);
        showGoods(row);
        showButton(row, state);
        showProgress(row, state);
    }

private:
    // Fills the strip from left to right. Each add() or addGap() takes the next free room, so the
    // order of these calls is the order on the screen.
    void showGoods(const ActiveElemGoodsData& row) {
        constexpr float kArrowRoom = 84, kFaceRoom = 60, kPlusRoom = 48;
        strip->clear();
        marks->removeAllChildren();
        heroId = row.heroId;
        for (const ActiveGoods& cost : row.consume) addCost(cost);
        face->setVisible(heroId > 0);
        if (heroId > 0) {
            face->updateShowByid(heroId);
            face->setPosition(strip->addGap(kFaceRoom) - Vec2(6, 0));
        }
        // The arrow needs something on its left: it is left out for rows that have neither a price
        // in goods nor a general.
        if (heroId > 0 || !row.consume.empty())
            addPicture(marks, "img_ui/recharge/icon_3.png", strip->addGap(kArrowRoom));
        for (const ActiveGoods& goods : row.goods) addGoods(goods);
        // The plus sign and the labels are needed only where fixed goods and a choice stand side
        // by side. Two fixed goods and three to choose from give two icons, a plus and three
        // labelled icons; a choice alone is shown without labels.
        const bool isBoth = !row.goods.empty() && !row.selectOne.empty();
        if (isBoth) addPicture(marks, "img_ui/recharge/icon_add.png", strip->addGap(kPlusRoom));
        for (const ActiveGoods& goods : row.selectOne) {
            const HumbleGoodsSprite* icon = addGoods(goods);
            if (!isBoth) continue;
            addLabel(marks, LL("kexuan"), {.size = 14, .color = kGold, .outline = Color4B::BLACK},
                     icon->getPosition() + Vec2(icon->getContentSize().width / 2, 20));
        }
    }

    HumbleGoodsSprite* addGoods(const ActiveGoods& goods) {
        HumbleGoodsSprite* icon = strip->add(goods.goodID, goods.count);
        icon->getCountLab()->setTextColor(Color4B::WHITE);
        return icon;
    }

    void addCost(const ActiveGoods& cost) {
        const int owned = history->getGoodsCount(cost.goodID);
        Label* count = addGoods(cost)->getCountLab();
        // Owned before needed: 3 of 5 reads "3/5" in the lacking colour, 5 of 5 in the other. This
        // replaces the plain count that the icon was made with.
        count->setString(Fmt("%s/%d", ownedText(owned), cost.count));
        count->setTextColor(Color4B(owned < cost.count ? kLacking : kEnough));
        count->setVisible(true);
    }

    struct Action {
        const char* name;
        const char* picture = "img_ui/recharge/btn_clickable.png";
        const char* caption = nullptr; // none: the price
        bool isEnabled = true;
    };

    // The first case that fits wins, so their order counts. Taken rows do not get here, as
    // showButton() returns before. Out of reach means a price button if the row can be paid for, a
    // disabled claim button for the types reached by playing, and the way to the mall for the
    // others.
    Action actionOf(const ActiveElemGoodsData& row, RowState state) const {
        const int type = panel->getEntry().type;
        if (state == RowState::exchange)
            return {.name = "exchangeMI",
                    .caption = "img_ui/recharge/text_11.png",
                    .isEnabled = timesClaimed(panel->getEntry(), row.gid) < row.time};
        if (state == RowState::outOfReach && !row.payName.empty()) return {.name = "receiveItem"};
        const bool isReachedByPlaying =
            type == ActivityType::oneDeed || type == ActivityType::loginDays || type == ActivityType::generalLevel;
        if (state == RowState::claimable || isReachedByPlaying)
            return {.name = "receiveItem",
                    .caption = "img_ui/recharge/text_3.png",
                    .isEnabled = state == RowState::claimable};
        return {.name = "mallItem",
                .picture = "img_ui/recharge/btn_clickable_2.png",
                .caption = "img_ui/recharge/text_1.png"};
    }

    void showButton(const ActiveElemGoodsData& row, RowState state) {
        const bool isTaken = state == RowState::taken, isPaid = !row.payName.empty();
        stamp->setVisible(isTaken);
        button->setVisible(!isTaken);
        // A taken row needs nothing but the stamp, whose picture tells bought rows from claimed
        // ones; the hidden button keeps its old look.
        if (isTaken) return uiSetPicture(stamp, isPaid ? "img_ui/recharge/text_8.png" : "img_ui/text/text70.png");
        const Action action = actionOf(row, state);
        button->setName(action.name);
        button->setPicture(action.picture);
        button->setEnabled(action.isEnabled);
        caption->setVisible(action.caption != nullptr);
        if (action.caption) uiSetPicture(caption, action.caption);
        // Emptied when there is a caption, or the price of the row shown before would lie under
        // it.
        price->setString(action.caption ? "" : productPriceText(row.payName, row.price, " "));
    }

    // Red where more must be done first, or no more can be had.
    void showProgress(const ActiveElemGoodsData& row, RowState state) {
        const ActiveElemData& entry = panel->getEntry();
        const bool isUsedUp = state == RowState::exchange && timesClaimed(entry, row.gid) >= row.time;
        // In rows that are paid for, being out of reach is the normal state before buying, so red
        // there means used up. Elsewhere it also marks what is still missing: 3 of 7 login days is
        // red.
        const bool isRed =
            entry.type == ActivityType::paidRows ? state == RowState::taken : isUsedUp || state == RowState::outOfReach;
        progress->setString(panel->progressText(row));
        progress->setTextColor(Color4B(isRed ? kRed : kPale));
    }

    OperateActiveTableView* panel = nullptr;
    Label* title = nullptr;
    GoodsStrip* strip = nullptr;
    SmallFaceSprite* face = nullptr;
    int heroId = 0; // whose face it is
    Node* marks = nullptr;
    PictureButton* button = nullptr;
    Sprite* caption = nullptr;
    Label* price = nullptr;
    Sprite* stamp = nullptr;
    Label* progress = nullptr;
};

// The first use is the fallback for types that nobody has signed in for; panelOfType() tries exact
// types first, so its place in this list does not matter. Login days and exchanges need no request
// because progressText() takes their numbers from the player's own data.
const SignsInPanel<OperateActiveTableView> kPanel("ActiveTbv", {{kBothHubs, kAnyOtherType, kStatusRequest},
                                                                {kBothHubs, ActivityType::loginDays, kNoRequest},
                                                                {kBothHubs, ActivityType::exchange, kNoRequest},
                                                                {kBothHubs, ActivityType::generalLevel, kNoRequest}});

} // namespace

bool OperateActiveTableView::init() {
    if (!ListLayer::init()) return false;
    header = addPanelHeader(this);
    addList(this, {.view = {kRow.width, 260}, .cell = kRow}, {11, 8});
    return true;
}

ListCell* OperateActiveTableView::makeCell() { return createRef<OperateActiveCell>(this); }

void OperateActiveTableView::refresh(ActiveElemData& shown, const HubState& state) {
    // Points to the caller's entry, which must stay alive while the panel shows it. The progress
    // is copied instead, as state is promised for this call alone.
    entry = &shown;
    progress = state.progress;
    std::string text = shown.contentSTR;
    // The welfare hub tells the sum in each row.
    if (shown.type == ActivityType::topUps && !host->isWelfareHub())
        text += Fmt("(%s%s)", LL("ycz"), amountText(progressOf(1)));
    header.text->setString(text);
    countToEnd(header.timeLeft, shown);
    // Compares the numbers of the types, so a new type numbered below exchange also loses its time
    // in the welfare hub. It follows countToEnd(), so that hiding has the last word.
    if (host->isWelfareHub() && shown.type < ActivityType::exchange) header.timeLeft->setVisible(false);
    state.keepsPlace ? reloadKeepingPlace() : reloadFromStart();
}

// The host has counted the claim already, so stateOf() gives the new states here. With two rows
// claimable and one of them claimed, the red point stays; after the second it goes.
void OperateActiveTableView::claimed(int, const Json::Value&) {
    reloadKeepingPlace();
    host->setClaimable(std::ranges::any_of(
        entry->rows, [this](const ActiveElemGoodsData& row) { return stateOf(row) == RowState::claimable; }));
}

int OperateActiveTableView::progressOf(int key) const { return entryOf(progress, key); }

// Progress lies under key 1 where the whole entry has one number, and under the row's gid where
// rows are counted one by one. Types without a case show no text.
std::string OperateActiveTableView::progressText(const ActiveElemGoodsData& row) const {
    const auto share = [](int reached, int wanted) { return Fmt("%d/%d", reached, wanted); };
    switch (entry->type) {
    // Both numbers are divided as integers: a sum of 1250 towards a price of 3000 reads "12/30".
    case ActivityType::topUps: return host->isWelfareHub() ? share(progressOf(1) / kFen, row.price / kFen) : "";
    // The text of the welfare hub's packs has their limits.
    case ActivityType::paidRows:
        // A time of 0 or less sets no limit to show.
        return row.time > 0 && !host->isWelfareHub() ? share(progressOf(row.gid), row.time) : "";
    case ActivityType::oneDeed: return share(progressOf(1), row.price);
    case ActivityType::loginDays: return share(history->playerInfo->getLoginNum(), row.price);
    case ActivityType::exchange: return Fmt("%s:%s", LL("cishu"), share(timesClaimed(*entry, row.gid), row.time));
    default: return "";
    }
}

// The state is worked out again at the tap instead of being taken from the cell, so a row that has
// changed since it was drawn is treated as what it is now.
void OperateActiveTableView::act(int index) {
    const ActiveElemGoodsData& row = entry->rows[index];
    switch (stateOf(row)) {
    // Reached by the price button and the mall button alike; the host decides between paying and
    // the mall.
    case RowState::outOfReach: return host->buy(row.gid);
    case RowState::claimable: return claim(row);
    case RowState::exchange: return exchange(row);
    case RowState::taken: return;
    }
}

// No choice: the row is claimed as it is. One: it is made for the player, and the claim still
// names it. Two or more: the player is asked, and the claim waits for the answer.
void OperateActiveTableView::claim(const ActiveElemGoodsData& row) {
    if (row.selectOne.empty()) return host->claim(row.gid);
    if (row.selectOne.size() == 1) return host->claim(row.gid, {.goodID = row.selectOne[0].goodID});
    openScreen(OperateSelectLayer::create(row.selectOne,
                                          [panel = Weak<OperateActiveTableView>(this), gid = row.gid](int goodsId) {
                                              if (panel) panel->host->claim(gid, {.goodID = goodsId});
                                          }));
}

void OperateActiveTableView::exchange(const ActiveElemGoodsData& row) {
    // A claim carries one choice at most. If the number of times were chosen here, the host would
    // no longer ask about the choice chests, so rows with chests go straight to it and are
    // exchanged without a number.
    if (!host->isWelfareHub() || !choiceChestsOf(row).empty()) return host->claim(row.gid);
    // The pop-up gets the number of exchanges already made along with the row, which holds the
    // limit.
    openScreen(OperateWelfarePopLayer::create(row, timesClaimed(*entry, row.gid),
                                              [panel = Weak<OperateActiveTableView>(this), gid = row.gid](int times) {
                                                  if (panel) panel->host->claim(gid, {.time = times});
                                              }));
}
