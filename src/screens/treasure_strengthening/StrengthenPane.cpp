/*
 * Strengthens one chosen treasure, an attempt at a time. refreshShow reads the treasure's level
 * and the table row of the next one into members, and the show methods draw the level, the costs
 * and the aids from these. The chosen aid lives in a single member, changed through setAid, which
 * also redraws the odds. Confirming sends the treasure's id with that aid; the answer books what
 * was spent and the new state, then refreshes the pane so that the next attempt starts from
 * current values.
 */
#include "screens/treasure_strengthening/StrengthenPane.h"

#include "core/NumberText.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/StrengthenParts.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

// Goods from the first to the last of these ids share the one stone icon.
constexpr int kFirstStone = 5013, kLastStone = 5015;
// Child 0 of the menu entry selects star 5, child 1 star 6.
constexpr int kFirstChildStar = 5;
constexpr int kFirstAidedLevel = 6;
constexpr int kMarks = 5, kFirstMarkPicture = 2, kHighestMarkPicture = 4;
constexpr int kShownCosts = 3;
// Level outweighs goods id in the sort key as long as ids stay below this factor: level 7 of goods
// 1200 gives 701200.
constexpr int kSortKeyOfLevel = 100000;
constexpr float kCountSize = 12;

std::string markPath(int picture) { return Fmt("img_ui/treasure/Strengthen/icon_1_%d.png", picture); }
bool isBalance(int goodsId) { return goodsId == kGold || goodsId == kSilver; }

// Answers whether it suffices.
bool showCount(Label* label, int goodsId, int needed) {
    // Owning 3 of 5 answers false. A need of 0 is met by an empty stock too, which is how callers
    // show goods with nothing to pay.
    const int owned = history->getGoodsCount(goodsId);
    const std::string ownedText = IntToStringEx(owned);
    label->setString(ownedText + "/" + (isBalance(goodsId) ? IntToStringEx(needed) : std::to_string(needed)));
    label->setTextColor(countColour(owned >= needed));
    return owned >= needed;
}

int extraCost(const HistoryGoods& treasure, const NetStrengthen& row, int goodsId) {
    int extra = 0;
    // Applies only to treasures with dianfeng set. Each group holds a goods id and an amount; if
    // several name the same goods, the last amount counts and they are not added up.
    for (const auto& [position, group] : row.extra_consume)
        if (treasure.getGoodAttr()->dianfeng && group[0] == goodsId) extra = group[1];
    return extra;
}

Label* named(Label* label, const char* name) {
    label->setName(name);
    return label;
}

} // namespace

// Each full five levels give every mark one round, and the remainder gives one more to the first
// marks. Level 7 is one round plus two: marks 0 and 1 have two rounds and picture 3, marks 2 to 4
// have one round and picture 2. At level 0 no mark has a round, so the answer is 0.
int StrengthenPane::markPicture(int level, int mark) {
    const int rounds = level / kMarks + (mark < level % kMarks);
    return rounds == 0 ? 0 : kFirstMarkPicture + rounds - 1;
}

// --- building -------------------------------------------------------------------

void StrengthenPane::initElemShow() {
    const float top = page->getBackground()->getContentSize().height;
    addTreasurePanel(top);
    Sprite* rate = addPicture(this, "img_ui/treasure/Strengthen/cont_1.png", {104, top - 14}, kAtTopLeft);
    const TextLook rateLook{.size = 16, .color = {233, 247, 255}, .outline = Color4B(96, 19, 11, 255)};
    rateLabel = named(addLabel(rate, "", rateLook, middleOf(rate)), "proNumLab");
    bonusNow = named(addBonusColumn("dangqiandengji", {40, top - 100}), "curComNumLab");
    bonusNext = named(addBonusColumn("xiayidengji", {416, top - 100}), "nextComNumLab");

    Sprite* costs = addPicture(this, "img_ui/treasure/Strengthen/cont_3.png", {0, top - 248}, kAtTopLeft);
    // The goods given to the cost icons here are only initial ones; showCosts sets the real goods
    // and hides the third icon when it isn't needed.
    stoneCost = addCost(costs, 140, kFirstStone, "rlNumLab");
    silverCost = addCost(costs, 254, kSilver, "silverGNumLab");
    otherCost = addCost(costs, 368, kSilver, "otherGNumLab");
    quenchRow = addAidRow(kQuenchStoneAid, 12, "syctssbbjj", "cuitieshiMenu");
    ticketRow = addAidRow(kTicketAid, 407, "syzdqhq", "strengTickMenu");
}

void StrengthenPane::addTreasurePanel(float top) {
    Sprite* panel = addPicture(this, "img_ui/treasure/Strengthen/cont_2.png", {187, top - 36}, kAtTopLeft);
    const Vec2 centre = middleOf(panel);
    slot = addTreasureSlot(panel, centre - Vec2(0, 6));
    levelLabel =
        named(addLabel(panel, "", {.outline = Color4B::BLACK, .anchor = kAtBottom}, centre + Vec2(0, 39)), "strLvLab");
    for (int mark = 0; mark < kMarks; ++mark) {
        // Five marks, 27 apart, spread evenly about the centre: offsets -54, -27, 0, 27 and 54.
        const Vec2 place = centre + Vec2(27.f * mark - 54, -50);
        Sprite* frame = addPicture(panel, "img_ui/treasure/Strengthen/icon_1_1.png", place, kAtTop);
        // The frame stays in view at every level; showLevel hides or changes only this picture
        // inside it.
        marks[mark] = addCentred(frame, uiPicture(markPath(kFirstMarkPicture)));
    }
}

Label* StrengthenPane::addBonusColumn(const char* heading, const Vec2& topLeft) {
    Sprite* plate = addPicture(this, "img_ui/treasure/Strengthen/btn_1.png", topLeft, kAtTopLeft);
    addLabel(plate, LL(heading), {.color = {244, 222, 174}}, middleOf(plate));
    addPicture(plate, "img_ui/treasure/Strengthen/line_1.png", {middleOf(plate).x, -4}, kAtTop);
    // The caption and the figure hang on a node of their own, so showLevel can hide both through
    // the figure's parent while the plate and its heading stay.
    Node* bonus = uiAdd(plate, Node::create(), {middleOf(plate).x, -18});
    const TextLook look{.size = 16, .color = {156, 193, 80}, .anchor = kAtTop};
    addLabel(bonus, LL("zongheshuxing"), look, {});
    return addLabel(bonus, "", look, {0, -22});
}

StrengthenPane::CostIcon StrengthenPane::addCost(Node* panel, float x, int goodsId, const char* countName) {
    const Vec2 topLeft{x, panel->getContentSize().height - 16};
    HumbleGoodsSprite* icon =
        uiAdd(panel, HumbleGoodsSprite::create(goodsId, 1, 0.8f, false, false), topLeft, kAtTopLeft);
    // Taken after the icon has been placed, since the count is centred under its final box in the
    // panel's coordinates.
    const Rect box = icon->getBoundingBox();
    Label* count = addLabel(panel, "", {.size = kCountSize, .anchor = kAtTop}, {box.getMidX(), box.getMinY() - 6});
    return {icon, named(count, countName)};
}

StrengthenPane::AidRow StrengthenPane::addAidRow(OlderAid offered, float x, const char* text, const char* toggleName) {
    const int goodsId = offered == kTicketAid ? kStrengthTicket : kQuenchStone;
    const GoodsItem* goods = vxData->m_mGoodsItem[goodsId];
    const TextLook look{.size = 14, .anchor = kAtLeft};
    Node* row = uiAdd(this, Node::create(), {x, 0});
    addLabel(row, LL(text), {.size = 14, .color = kHintColour, .anchor = kAtLeft}, {0, 78});
    Sprite* box = addPicture(row, "img_ui/treasure/Strengthen/cont_4.png", {0, 39}, kAtLeft);
    addCentred(box, uiPicture("img_ui/treasure/Strengthen/cont_4_w.png"));
    addCentred(box, HumbleGoodsSprite::create(goodsId, 1, 0.7f, false, false));
    addLabel(row, goods ? goods->name : "", look, {60, 50});
    Label* count = addLabel(row, "", {.size = kCountSize, .anchor = kAtLeft}, {60, 28});
    // Pressing the chosen aid again clears it, and pressing the other one replaces it, so at most
    // one aid is ever in force.
    PictureButton* toggle =
        addButton(row, toggleName, {.picture = "img_ui/treasure/Strengthen/icon_2_1.png", .press = Press::none},
                  {128, 39}, [this, offered] { setAid(aid == offered ? kNoAid : offered); });
    return {row, count, toggle, addCentred(toggle, uiPicture("img_ui/treasure/Strengthen/icon_2_2.png"))};
}

// --- showing --------------------------------------------------------------------

void StrengthenPane::chooseChild(int child) { star = kFirstChildStar + child; }

void StrengthenPane::refreshShow() {
    HistoryGoods* treasure = chosenTreasure();
    // The level and the row must be set before the show methods run, because these read the
    // members and not the treasure's own level.
    curStrengLevel = treasure ? treasure->getStrengLv() : 0;
    nextRow = treasure ? vxData->m_mNetStrengthen[curStrengLevel + 1] : nullptr;
    showInSlot(slot, treasure);
    showLevel(treasure);
    showCosts(treasure);
    showAids();
}

void StrengthenPane::showLevel(const HistoryGoods* treasure) {
    // The last level is known by the missing next row, not by a fixed number.
    const bool isHighest = treasure && !nextRow;
    const int goodsId = treasure ? treasure->getGoodsId() : 0;
    levelLabel->setVisible(treasure);
    levelLabel->setString(Fmt("%s+%d", LL("qiangh"), curStrengLevel));
    bonusNow->setString(Fmt("%d%%", strengthenBonus(curStrengLevel, goodsId)));
    bonusNext->setString(Fmt("%d%%", nextRow ? nextRow->getAllPlus(goodsId) : 0));
    // At the last level there is nothing to compare with. Without a treasure the column stays and
    // reads 0%.
    bonusNext->getParent()->setVisible(!isHighest);
    for (int mark = 0; mark < kMarks; ++mark) {
        // At the last level all five marks get the highest picture, whatever the count of rounds
        // would give.
        const int picture = isHighest ? kHighestMarkPicture : markPicture(curStrengLevel, mark);
        marks[mark]->setVisible(picture > 0);
        // A hidden mark keeps its former picture, as there is none with the number 0.
        if (picture > 0) uiSetPicture(marks[mark], markPath(picture));
    }
}

void StrengthenPane::showCosts(const HistoryGoods* treasure) {
    // The third icon is hidden first, because the loop below only ever shows it; otherwise goods
    // of the treasure chosen before would remain.
    otherCost.icon->setVisible(false);
    otherCost.count->setVisible(false);
    // Without a treasure the pane returns early, so these two calls leave stone and silver
    // standing with a need of 0.
    showCostIcon(stoneCost, kFirstStone, 0);
    showCostIcon(silverCost, kSilver, 0);
    // Stays true unless a stone entry in the row falls short.
    strengMaterialsEnough = true;
    // At the table's end the last level's goods are shown, with nothing to pay.
    const NetStrengthen* row = nextRow ? nextRow : vxData->m_mNetStrengthen[curStrengLevel];
    if (!treasure || !row) return;
    for (int position = 0; position < kShownCosts; ++position) {
        const int goodsId = row->consume[position][0];
        // For a treasure with an extra cost, a basic amount of 20 and an extra of 5 make 25.
        const int needed = nextRow ? row->consume[position][1] + extraCost(*treasure, *row, goodsId) : 0;
        // Gold and silver share one icon, which takes the picture of whichever the row names. A
        // goods id of 0 marks an unused position and matches no branch.
        if (isBalance(goodsId))
            showCostIcon(silverCost, goodsId, needed);
        else if (goodsId >= kFirstStone && goodsId <= kLastStone)
            strengMaterialsEnough = showCostIcon(stoneCost, goodsId, needed);
        else if (goodsId != 0 && nextRow)
            showCostIcon(otherCost, goodsId, needed);
    }
}

bool StrengthenPane::showCostIcon(const CostIcon& cost, int goodsId, int needed) {
    cost.icon->updataShow(goodsId, 1);
    cost.icon->setVisible(true);
    cost.count->setVisible(true);
    return showCount(cost.count, goodsId, needed);
}

// The quench stone stays chosen from one attempt to the next; the ticket never does.
void StrengthenPane::showAids() {
    // Without a treasure the level is 0, so the rows are hidden then as well.
    const bool areOffered = curStrengLevel >= kFirstAidedLevel;
    quenchRow.node->setVisible(areOffered);
    ticketRow.node->setVisible(areOffered);
    showCount(quenchRow.count, kQuenchStone, nextRow ? nextRow->special_consume[1] : 0);
    // The ticket can be ticked only if one is owned. Without a next row the need is 0 and the
    // button stays enabled.
    ticketRow.toggle->setEnabled(showCount(ticketRow.count, kStrengthTicket, nextRow ? 1 : 0));
    // A chosen quench stone is dropped too when the treasure now shown is below the first aided
    // level, where its row is hidden and could not be unticked. The call is made even if the aid
    // stays the same, as it also redraws the odds for the new row.
    setAid(areOffered && aid == kQuenchStoneAid ? aid : kNoAid);
}

void StrengthenPane::setAid(OlderAid wanted) {
    aid = wanted;
    quenchRow.check->setVisible(aid == kQuenchStoneAid);
    ticketRow.check->setVisible(aid == kTicketAid);
    // The plate with the odds disappears when there is no next level to try for.
    rateLabel->getParent()->setVisible(nextRow);
    // Only the ticket changes the odds shown; with a quench stone they remain those of the row.
    if (nextRow) rateLabel->setString(Fmt("%s : %d%%", LL("qianghuagailv"), aid == kTicketAid ? 100 : nextRow->pct));
}

// --- the attempt ----------------------------------------------------------------

void StrengthenPane::clickConfirm() {
    if (!chosenTreasure()) return toast(LL("qxzyrldbw"));
    // This limit holds even if the table has further rows.
    if (curStrengLevel >= kOlderHighestLevel) return toast(LL("gzbyqhdzgj"));
    if (aid == kNoAid && curStrengLevel > kOlderSafeLevel)
        return confirm(kWorkshopPop, {}, LL("wxyctsqhsbhjj"), [this] { SendNetRequest(); });
    if (!strengMaterialsEnough) return toast(LL("cailiaobuzu"));
    SendNetRequest();
}

void StrengthenPane::SendNetRequest() {
    // The request may start from a prompt answered later, so the choice is tested again; front()
    // on an empty list would be undefined.
    if (chosen.empty()) return;
    const std::string netId = chosenIds().front();
    // The id is captured by value, so the answer is booked to the treasure that was sent and not
    // to whichever is chosen by then.
    const auto answered = [this, netId](const Json::Value& result) { onHttpRequestCompleted(netId, result); };
    ITools::getInstance()->call("goodStrength", NetForm::ofPlayer().add("id", netId).add("useCts", aid), this, answered,
                                {.tag = "Treasure_Strengthen"});
}

void StrengthenPane::onHttpRequestCompleted(const std::string& netId, const Json::Value& result) {
    // The stock is reduced by what the answer reports, not by the costs that the pane has shown.
    for (const Json::Value& spent : jsonMember(result, "special_consume"))
        history->packGoodsReduce(jsonInt(spent, "goodID"), "", jsonCount(spent, "count"));
    // The aid is read from the answer as well, since the player may have changed the toggle while
    // waiting.
    if (jsonInt(result, "useCts") == kTicketAid) history->packGoodsReduce(kStrengthTicket, "", 1);
    // If no treasure comes back, the sorting and the messages are skipped, but the goods spent
    // above stay booked.
    if (HistoryGoods* treasure = bookStrengthening(netId, result)) {
        // The sort key contains the level, so it is renewed when the answer carries one, and only
        // after the booking.
        if (result.isMember("goodSTlv"))
            treasure->setGoodsSort(treasure->getStrengLv() * kSortKeyOfLevel + treasure->getGoodsId());
        if (jsonBool(result, "success"))
            toastStrengthened(*treasure);
        else
            toast(LL("strengfailed"), News::good);
    }
    // Also runs after a failure, since the level and the stock may have changed; it clears a used
    // ticket from the toggles.
    refreshShow();
}
