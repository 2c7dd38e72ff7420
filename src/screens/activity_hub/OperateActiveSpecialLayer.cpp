/*
 * Runs a lucky draw in which each prize can be won once. refresh() sorts the prizes of the entry's
 * first row into levels, one line of the list for each, and the wheel gets a RotaryTable from
 * nextDraw(). A turn of the wheel claims through the host; claimed() then records the prize, lets
 * the wheel spin to it and updates the list when it rests. What has been drawn lies in the
 * player's activityRowSets, not in the panel, so the marks, the price and the number of draws left
 * all follow from that one record.
 */
#include "screens/activity_hub/OperateActiveSpecialLayer.h"

#include "screens/activity_hub/PanelBanner.h"
#include "screens/activity_hub/RotaryTableLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kDrawRow = 1; // what a claim names
constexpr int kRulesPage = 101;
constexpr Size kLine{607, 66};

const SignsInPanel<OperateActiveSpecialLayer> kPanel("SpecialLayer",
                                                     {{kActivityHub, ActivityType::luckyDraw, kStatusRequest}});

// A level and its prizes, around the middle of their column.
class PrizeLevelCell : public ListCell {
public:
    using ListCell::init;
    bool init(const OperateActiveSpecialLayer* owner) {
        panel = owner;
        ground = addPicture(this, "img_ui/recharge/choujiang/frame_2.png", {}, kAtBottomLeft);
        caption = addPicture(this, "img_ui/recharge/choujiang/text_1.png", {0, kLine.height / 2}, kAtLeft);
        icons = uiAdd(this, Node::create(), {378, kLine.height / 2});
        return true;
    }
    // A cell can be given another line later, so all that depends on the line is set anew here,
    // and the old icons are removed.
    void show(int line) override {
        constexpr float kStep = 60;
        uiSetPicture(ground, Fmt("img_ui/recharge/choujiang/frame_%d.png", line % 2 == 0 ? 2 : 3));
        uiSetPicture(caption, Fmt("img_ui/recharge/choujiang/text_%d.png", line + 1));
        caption->setPositionX(line == 0 ? 23 : 37); // the first one is wider
        icons->removeAllChildren();
        const std::vector<ActiveGoods>& prizes = panel->prizesOfLevel(line);
        // Centres the row on the icons node: three prizes stand at -60, 0 and 60. A level exists
        // only if refresh() found a prize for it, so size() - 1 cannot wrap around.
        float x = -kStep * static_cast<float>(prizes.size() - 1) / 2;
        for (const ActiveGoods& prize : prizes) {
            auto* icon = uiAdd(icons, HumbleGoodsSprite::create(prize.goodID, prize.count, 0.8f, false, true), {x, 0});
            icon->setName(Fmt("goodSp_%d", prize.id));
            // The mark starts at the icon's left edge, half an icon before its middle, and is
            // added after the icon so that it lies on top.
            if (panel->isDrawn(prize.id))
                addPicture(icons, "img_ui/recharge/choujiang/sign_1.png", {x - middleOf(icon).x, -10}, kAtBottomLeft)
                    ->setName(Fmt("icon_%d", prize.id));
            x += kStep;
        }
    }

private:
    const OperateActiveSpecialLayer* panel = nullptr;
    Sprite* ground = nullptr;
    Sprite* caption = nullptr;
    Node* icons = nullptr;
};

// A reference into the player's own data: changes outlast the panel. The lookup creates an empty
// set for an activity that has none yet, so callers need no test.
std::map<int, int>& drawnOf(const ActiveElemData& entry) {
    return history->playerInfo->activityRowSets[entry.activeId];
}

} // namespace

bool OperateActiveSpecialLayer::init() {
    if (!ListLayer::init()) return false;
    const PanelHeader header = addDrawHeader(this, "img_ui/recharge/cont_16.png");
    titleLabel = header.text;
    endTimeLabel = header.timeLeft;
    addPrizeBox();
    // host is still null while init() runs; the callback reads it when the wheel asks for a draw,
    // and by then it has been set.
    wheel = RotaryTableLayer::create([this] { host->claim(kDrawRow); });
    wheel->setVisible(false);
    addChild(wheel);
    return true;
}

void OperateActiveSpecialLayer::addPrizeBox() {
    constexpr TextLook kHeading{.size = 16, .color = {233, 247, 255}};
    Sprite* box = addPicture(this, "img_ui/recharge/cont_14.png", {3, 276}, kAtTopLeft);
    Sprite* head = addPicture(this, "img_ui/recharge/choujiang/frame_1.png", {3, 274}, kAtTopLeft);
    const float middle = middleOf(head).y;
    addLabel(head, LL("jiangxiang"), kHeading, {54, middle});
    addLabel(head, LL("jiangliliebiao"), kHeading, {346, middle});
    addButton(head, "rules", {.picture = "img_ui/recharge/choujiang/icon_1.png"}, {420, middle},
              [] { openScreen(ActorDetailGuideLayer::create(kRulesPage)); });
    addPicture(box, "img_ui/recharge/choujiang/line_1.png", {143, box->getContentSize().height - 2}, kAtTop);
    addList(box, {.view = {608, 180}, .cell = kLine}, {2, 64});

    Sprite* foot = addPicture(box, "img_ui/recharge/cont_12.png", {middleOf(box).x, 2}, kAtBottom);
    infoLabel = addLabel(foot, "", {.size = 16, .color = {228, 241, 250}, .anchor = kAtLeft, .width = 200},
                         {20, middleOf(foot).y});
    // Mark and button lie on the same spot, and showDrawn() shows one of them.
    allDrawnMark = addPicture(foot, "img_ui/recharge/choujiang/text_7_2.png", middleOf(foot));
    const ButtonLook look{.picture = kBrownButton,
                          .pressedPicture = kBronzeButton,
                          .captionPicture = "img_ui/recharge/choujiang/text_7_1.png",
                          .press = Press::none};
    drawButton = addButton(foot, "_btn", look, middleOf(foot), [this] { openWheel(); });
}

ListCell* OperateActiveSpecialLayer::makeCell() { return createRef<PrizeLevelCell>(this); }

// The order matters: entry comes first because the helpers read it, levels must be complete before
// forgetFormerPrizes() compares with them, and the former prizes must be gone before the list and
// the wheel are filled.
void OperateActiveSpecialLayer::refresh(ActiveElemData& shown, const HubState& state) {
    entry = &shown;
    titleLabel->setString(shown.contentSTR);
    countToEnd(endTimeLabel, shown);
    infoLabel->setString(shown.rows.empty() ? "" : shown.rows.front().title);
    // The map sorts by level number, so level 1 becomes the first line. Prizes of levels 3, 1, 2
    // and 1 give three lines, the first with two icons, in the order of the reply.
    std::map<int, std::vector<ActiveGoods>> byLevel;
    if (!shown.rows.empty())
        for (const ActiveGoods& prize : shown.rows.front().goods) byLevel[prize.level].push_back(prize);
    levels.clear();
    for (auto& [level, prizes] : byLevel) levels.push_back(std::move(prizes));
    forgetFormerPrizes();
    // For the same entry asked for anew, the player keeps the place in the list.
    state.keepsPlace ? reloadKeepingPlace() : reloadFromStart();
    wheel->updateNewShow(nextDraw());
    showDrawn();
}

// What the activity no longer has does not count towards the ten draws.
void OperateActiveSpecialLayer::forgetFormerPrizes() {
    std::set<int> ids;
    for (const auto& prizes : levels)
        for (const ActiveGoods& prize : prizes) ids.insert(prize.id);
    // With prizes 1 to 10 on offer and 3 and 99 on record, 99 is erased. Left in, it would lower
    // drawsLeft and move the price on by one draw.
    std::erase_if(drawnOf(*entry), [&ids](const auto& drawn) { return !ids.contains(drawn.first); });
}

bool OperateActiveSpecialLayer::isDrawn(int prizeId) const { return drawnOf(*entry).contains(prizeId); }

RotaryTable OperateActiveSpecialLayer::nextDraw() const {
    RotaryTable next;
    for (const auto& prizes : levels) next.prizes.insert(next.prizes.end(), prizes.begin(), prizes.end());
    for (const auto& [id, one] : drawnOf(*entry)) next.drawn.insert(id);
    // Ten prizes with three drawn leave seven draws.
    next.drawsLeft = static_cast<int>(next.prizes.size() - next.drawn.size());
    // Without a row there are no levels either, so what is returned has no prizes and no draws
    // left.
    if (entry->rows.empty()) return next;
    const ActiveElemGoodsData& row = entry->rows.front();
    next.goodID = row.goodID;
    // The number of draws made is the index of the next price: after three draws it is
    // consumeArr[3], the fourth. When the prices run out, cost keeps its initial value.
    if (next.drawn.size() < row.consumeArr.size()) next.cost = row.consumeArr[next.drawn.size()];
    return next;
}

void OperateActiveSpecialLayer::showDrawn() {
    const bool hasPrizes = nextDraw().drawsLeft > 0;
    drawButton->setVisible(hasPrizes);
    allDrawnMark->setVisible(!hasPrizes);
}

// Over the whole screen, wherever the panel stands in it.
void OperateActiveSpecialLayer::openWheel() {
    // Turns the screen's origin into the panel's coordinates. An unscaled panel at (249, 73) puts
    // the wheel at (-249, -73), which cancels its own offset. It is worked out at each opening, so
    // the panel may have moved.
    wheel->setPosition(convertToNodeSpace({}));
    wheel->setVisible(true);
}

void OperateActiveSpecialLayer::claimed(int, const Json::Value& result) {
    std::map<int, int>& drawn = drawnOf(*entry);
    // Records the first id that is not yet known, and no more than one for each claim. With 4 and
    // 7 on record and 4, 7, 2 in the reply, the first two emplace() calls change nothing, 2 is
    // added and the loop ends.
    for (const auto& [place, id] : jsonIds(jsonMember(result, "goodsArr")))
        if (drawn.emplace(id, 1).second) break;
    // nextDraw() runs after the prize was recorded, so the wheel already gets the following price.
    // The goods, the list and the button wait for the callback, or they would give the result away
    // during the spin. The reply is captured by copy because the reference does not last that
    // long.
    wheel->spinTo(jsonInt(result, "id"), nextDraw(), [this, result] {
        showGoodsOf(result);
        reloadKeepingPlace();
        showDrawn();
    });
}
