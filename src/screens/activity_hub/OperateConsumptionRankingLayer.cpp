/*
 * Shows who has spent most, what each rank gets, and the button to take the own reward once the
 * countdown has ended. refresh is the entry point: it stores the hub's entry, reads the players
 * out of the reply, reloads the list and fills the podium. It then sets the closed state and
 * starts a countdown whose callback goes over to updateReceiveState. The rows hold no data of
 * their own but ask the panel for players and goods, so entry and rankPlayers must be set before
 * the list is reloaded.
 */
#include "screens/activity_hub/OperateConsumptionRankingLayer.h"

#include "core/NumberText.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kRow{608, 48};
constexpr Color3B kPale{228, 241, 250}, kOwn{255, 255, 101}, kHeading{159, 186, 255}, kRunning{240, 240, 240},
    kEnding{255, 23, 0};
constexpr Color4B kTimeOutline{17, 17, 17, 200};

const SignsInPanel<OperateConsumptionRankingLayer> kPanel("RankingLayer",
                                                          {{kBothHubs, ActivityType::spendingRanking, kStatusRequest}});

// A row of the list. It keeps a pointer to the panel and looks everything up there by index, so it
// must not outlive the panel.
class OperateConsumptionRankingCell : public ListCell {
public:
    using ListCell::init;
    bool init(const OperateConsumptionRankingLayer* owner) {
        panel = owner;
        stripe = addPicture(this, "img_ui/recharge/cont_9.png", {2, 0}, kAtBottomLeft);
        const float middle = middleOf(stripe).y;
        rank = addLabel(this, "", {}, {46, middle});
        name = addLabel(this, "", {}, {163, middle});
        amount = addLabel(this, "", {}, {326, middle});
        icons = uiAdd(this, Node::create(), {512, middle});
        return true;
    }

    // Sets all that depends on the index, also the colours and the stripe, so the same cell can be
    // shown again for another row.
    void show(int index) override {
        const auto& player = panel->getRankPlayerByIdx(index);
        // The own rank is 0 while the player is not in the list, so then no row with a rank from 1
        // on is marked.
        const Color3B colour = player.rank == panel->getOwnRank() ? kOwn : kPale;
        for (Label* label : {rank, name, amount}) label->setTextColor(Color4B(colour));
        stripe->setVisible(index % 2 == 0);
        rank->setString(std::to_string(player.rank));
        name->setString(player.name);
        amount->setString(IntToStringEx(player.spent));
        // The goods go by the player's rank, not by the index of the row, as ranks may have gaps
        // or be shared.
        showGoods(panel->getGoodsList(player.rank));
    }

private:
    void showGoods(const std::vector<ActiveGoods>& goods) {
        constexpr float kStep = 50;
        icons->removeAllChildren();
        // Centres the icons on the node: three goods lie at -50, 0 and 50, two at -25 and 25.
        // ssize is signed, so an empty list gives no huge number, and the loop then adds nothing.
        float x = -kStep * static_cast<float>(std::ssize(goods) - 1) / 2;
        for (const ActiveGoods& each : goods) {
            HumbleGoodsSprite* icon = HumbleGoodsSprite::create(each.goodID, each.count, 0.7f, false, false);
            uiAdd(icons, icon, {x, 0})->setScale(0.9f);
            x += kStep;
        }
    }

    const OperateConsumptionRankingLayer* panel = nullptr;
    Sprite* stripe = nullptr;
    Label *rank = nullptr, *name = nullptr, *amount = nullptr;
    Node* icons = nullptr;
};

// A player without a guild and a place that nobody holds both come in as an empty text and show
// the word for none in brackets.
std::string bracketed(const std::string& guild) { return Fmt("[%s]", guild.empty() ? LL("wu") : guild.c_str()); }

} // namespace

bool OperateConsumptionRankingLayer::init() {
    if (!ListLayer::init()) return false;
    Sprite* header = addPicture(this, "img_ui/recharge/bg_3.png", {3, 289}, kAtBottomLeft);
    const Size size = header->getContentSize();
    titleText = addLabel(header, "",
                         {.size = 16,
                          .color = {242, 242, 242},
                          .outline = Color4B(51, 51, 51, 255),
                          .anchor = kAtTopLeft,
                          .width = size.width - 44},
                         {22, 65});
    endTimeLab =
        addLabel(header, "", {.size = 14, .outline = kTimeOutline, .anchor = kAtBottomRight}, {size.width - 20, 4});
    addPodium();
    addRanking();
    return true;
}

// The plates stand from left to right as second, first and third, at x = 3, 209 and 415, so the
// first is in the middle. Only the first has the picture with number 2. The labels are kept by
// place, which lets showPodium fill them whatever the order on the screen.
void OperateConsumptionRankingLayer::addPodium() {
    float x = 3;
    for (const int place : {2, 1, 3}) {
        Sprite* plate =
            addPicture(this, Fmt("img_ui/recharge/cont_10_%d.png", place == 1 ? 2 : 1), {x, 281}, kAtTopLeft);
        const float middle = middleOf(plate).y;
        addPicture(plate, Fmt("img_ui/recharge/icon_4_%d.png", place), {37, middle});
        podium[place] = {
            addLabel(plate, "", {.size = 16, .color = {255, 223, 155}, .anchor = kAtBottom}, {126, middle + 1}),
            addLabel(plate, "", {.size = 16, .color = kPale, .anchor = kAtTop}, {126, middle - 1})};
        x += 206;
    }
}

void OperateConsumptionRankingLayer::addRanking() {
    constexpr TextLook kTitle{.color = kHeading, .anchor = kAtLeft};
    Sprite* frame = addPicture(this, "img_ui/recharge/cont_8_mid.png", {5, 215}, kAtTopLeft);
    Sprite* head = addPicture(frame, "img_ui/recharge/cont_8_up.png", {-2, frame->getContentSize().height}, kAtTopLeft);
    const float middle = middleOf(head).y;
    addLabel(head, LL("paiming"), kTitle, {30, middle});
    addLabel(head, LL("junzhuming"), kTitle, {134, middle});
    // Kept in a member, since refresh puts the name of the currency into it.
    amountTitle = addLabel(head, LL("jinbixiaohao"), kTitle, {288, middle});
    addLabel(head, LL("jiangli"), kTitle, {492, middle});
    addFoot(frame);
    // The view is 142 high and a row 48, so just under three rows are seen at once.
    addList(frame, {.view = {kRow.width, 142}, .cell = kRow}, {-2, 40});
}

void OperateConsumptionRankingLayer::addFoot(Node* frame) {
    Sprite* foot = addPicture(frame, "img_ui/recharge/cont_8_down.png", {-2, 0}, kAtBottomLeft);
    const float middle = middleOf(foot).y, width = foot->getContentSize().width;
    const Label* caption =
        addLabel(foot, Fmt("%s:", LL("wodepaiming")), {.color = kHeading, .anchor = kAtLeft}, {30, middle});
    // The rank starts 20 after the end of the caption, however long its text is: with a caption 80
    // wide, from 30 to 110, it stands at 130.
    rankLab = addLabel(foot, "", {.anchor = kAtLeft}, {50 + caption->getContentSize().width, middle});
    spendNumLab = addLabel(foot, "", {.color = kPale}, {324, middle});
    const ButtonLook claim{
        .picture = "img_ui/actor_info/btn_1.png", .captionPicture = "img_ui/recharge/text_3.png", .anchor = kAtRight};
    // The entry is read at the click, so the claim is for the one that refresh has set last. An
    // entry without rows sends nothing.
    claimButton = addButton(foot, "rMenuItem", claim, {width - 10, middle}, [this] {
        if (!entry->rows.empty()) host->claim(entry->rows.front().gid);
    });
    receivedMark = addPicture(foot, "img_ui/text/text70.png", {width - 59, middle});
    receivedMark->setScale(0.8f);
    claimHint =
        addLabel(foot, LL("hdjshlq"), {.size = 14, .color = {98, 116, 145}, .anchor = kAtRight}, {width - 134, middle});
}

ListCell* OperateConsumptionRankingLayer::makeCell() { return createRef<OperateConsumptionRankingCell>(this); }

// --- what it shows ------------------------------------------------------------------

void OperateConsumptionRankingLayer::readRanking(const Json::Value& result) {
    const std::string own = history->playerInfo->getName();
    // Both are reset before the reply is looked at, so a reply without a ranking leaves an empty
    // list and the rank 0, not those of the entry before.
    rankPlayers.clear();
    ownRank = 0;
    const Json::Value& ranking = jsonMember(result, "rank");
    if (!ranking.isArray()) return;
    for (const Json::Value& entry : ranking) {
        rankPlayers.push_back({jsonInt(entry, "rank"), jsonText(entry, "nickname"), jsonText(entry, "guild"),
                               jsonCount(entry, "useCount")});
        // The own row is known by the player's name alone. The rank is stored, not the position,
        // so the sorting below does not upset it.
        if (rankPlayers.back().name == own) ownRank = rankPlayers.back().rank;
    }
    // Players of equal rank keep the order of the reply.
    std::ranges::stable_sort(rankPlayers, {}, &Player::rank);
}

// Looks for the first range that holds the rank, with both ends included: a reward from 4 to 10
// serves 4 and 10, but not 11. It reads entry unchecked; the rows can't ask too early, as
// rankPlayers is filled only after refresh has set entry.
std::vector<ActiveGoods> OperateConsumptionRankingLayer::getGoodsList(int rank) const {
    if (entry->rows.empty()) return {};
    for (const ActiveRankReward& reward : entry->rows.front().rankGoods)
        if (rank >= reward.firstRank && rank <= reward.lastRank) return reward.goods;
    return {};
}

void OperateConsumptionRankingLayer::refresh(ActiveElemData& shown, const HubState& state) {
    entry = &shown;
    readRanking(state.result);
    // Comes after readRanking, as itemCount and the rows read rankPlayers.
    state.keepsPlace ? reloadKeepingPlace() : reloadFromStart();
    titleText->setString(shown.contentSTR);
    const bool namesGoods = !shown.rows.empty() && !shown.rows.front().consume.empty();
    // The first good consumed by the first row names the currency in the heading. Without a row, a
    // good or a table entry for it, the fixed heading is used.
    const GoodsItem* currency = namesGoods ? vxData->m_mGoodsItem[shown.rows.front().consume.front().goodID] : nullptr;
    amountTitle->setString(currency ? Fmt("%s%s", currency->name, LL("xiaohao")) : LL("jinbixiaohao"));
    // The own amount stands beside the ranking in the reply, so it is told to players who are not
    // in the list too.
    spendNumLab->setString(IntToStringEx(jsonCount(state.result, "useCount")));
    rankLab->setString(ownRank > 0 ? std::to_string(ownRank) : LL("weishangbang"));
    showPodium();
    // Has to come before the countdown is set up, or it would overwrite what the callback changes.
    showClosed();
    countToClaimEnd(endTimeLab, shown, [this] {
        if (!isVisible()) return; // the red point would be another entry's
        endTimeLab->setTextColor(Color4B(kEnding));
        endTimeLab->enableOutline({55, 8, 3, 150});
        updateReceiveState();
    });
}

void OperateConsumptionRankingLayer::showPodium() {
    for (const auto& [place, labels] : podium) {
        // Searched by rank, not by position: if no one has rank 2, its plate says none and the
        // third still stands on the third plate.
        const auto player = std::ranges::find(rankPlayers, place, &Player::rank);
        const bool isTaken = player != rankPlayers.end();
        labels.name->setString(isTaken ? player->name : LL("wu"));
        labels.guild->setString(bracketed(isTaken ? player->guild : ""));
    }
}

// While the ranking runs.
void OperateConsumptionRankingLayer::showClosed() {
    // The callback of an earlier countdown may have left the ending colours, so they are set back
    // at each refresh.
    endTimeLab->setTextColor(Color4B(kRunning));
    endTimeLab->enableOutline(kTimeOutline);
    claimButton->setVisible(true);
    claimButton->setEnabled(false);
    receivedMark->setVisible(false);
    claimHint->setVisible(true);
    host->setClaimable(false);
}

// Reached from the end of the countdown and from claimed. One claim of the first row is enough to
// put the mark in the button's place.
void OperateConsumptionRankingLayer::updateReceiveState() {
    const bool isReceived = !entry->rows.empty() && timesClaimed(*entry, entry->rows.front().gid) != 0;
    claimButton->setVisible(!isReceived);
    claimButton->setEnabled(!isReceived);
    receivedMark->setVisible(isReceived);
    claimHint->setVisible(false);
    // The hub is told of a claim only if the own rank has goods: with rewards for ranks 1 to 3, a
    // player of rank 5 gives an empty list and false.
    host->setClaimable(!isReceived && !getGoodsList(ownRank).empty());
}
