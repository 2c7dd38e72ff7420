/*
 * Shows a treasure's casting rows with their locks and prices, sends the roll, then settles
 * whether its result is kept. A confirmed press runs sendCasting; onCast books the reply, and
 * updateNewCastingEffect puts the rolled effects beside the old ones and opens the choice layer.
 * That layer answers through childCallBack, which either sends a second request to save or just
 * clears the new column. lockedRows and openChoice carry the state between these steps, and
 * refreshShow resets both. The treasure's stored effects are replaced in onSaved, not when the
 * roll arrives.
 */
#include "screens/treasure_making/CastingPane.h"

#include "core/NumberText.h"
#include "model/HistoryGoods.h"
#include "model/IdLists.h"
#include "model/JsonFields.h"
#include "model/ServerRecords.h"
#include "net/ITools.h"
#include "screens/campaign/StageParts.h"
#include "screens/treasure_making/CastingConfirmLayer.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/GoodsSelectElem.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kOpenLock = "img_ui/treasure/Strengthen/icon_3_1.png";
constexpr const char* kShutLock = "img_ui/treasure/Strengthen/icon_3_2.png";
constexpr DataSetType kTickets = DataSetType::TREASURE_CASTING;

constexpr float kFirstRowFromTop = 110, kRowStep = 28;
constexpr float kFirstCostX = 110, kCostGap = 58, kCostScale = 0.8f;
constexpr int kChoiceZ = 100;
constexpr TextLook kEffectLook{.size = 14, .color = {240, 240, 240}};

// The map goes from strengthen level to effect id, so the row is first turned into its level. A
// level missing from the map and an id with a null record both give an empty text.
std::string effectText(const std::map<int, int>& effects, int row) {
    const auto found = effects.find(kCastingLevels[row]);
    const Seid* effect = found == effects.end() ? nullptr : vxData->m_mSeid[found->second];
    return effect ? effect->Info : "";
}

// Rows open from the top: a count of 2 means rows 0 and 1. Without a treasure the count is 0, so a
// caller that finds a row open also knows that the treasure is not null.
int openRowsOf(const HistoryGoods* treasure) { return treasure ? reachedCastingRows(treasure->getStrengLv()) : 0; }

// Writes owned/price. The colour compares the raw numbers, and strictly: 3 held against a price of
// 5 is lacking, 5 against 5 is enough.
void showPrice(Label* label, int goodsId, int price) {
    const int count = history->getGoodsCount(goodsId);
    const std::string owned = IntToStringEx(count);
    label->setString(Fmt("%s/%s", owned, IntToStringEx(price)));
    label->setTextColor(Color4B(count < price ? kLackingColour : kEnoughColour));
}

} // namespace

// The observer's callback captures this, so it has to go before the pane does.
CastingPane::~CastingPane() { NotificationCenter::getInstance()->removeObserver(this, kTicketChanged); }

// --- building -------------------------------------------------------------------

void CastingPane::initElemShow() {
    const float top = page->getBackground()->getContentSize().height;
    Sprite* panel = addPicture(this, "img_ui/treasure/Strengthen/cont_7.png", {13, top}, kAtTopLeft);
    // The panel hangs from its top edge, so this is the y of its lower edge. With a background 460
    // high and a panel 300 high, foot is 160, the second picture hangs from 155 and the prices
    // from 148.
    const float foot = top - panel->getContentSize().height;
    addPicture(this, "img_ui/treasure/Strengthen/cont_8.png", {0, foot - 5}, kAtTopLeft);
    slot = addTreasureSlot(this, {246, top - 34});
    slot->setAnchorPoint(kAtTopLeft);
    for (int row = 0; row < kCastingRows; ++row) addRow(panel, row);

    Label* caption =
        addLabel(this, LL("nysdlddsx"), {.size = 15, .color = kHintColour, .anchor = kAtTopLeft}, {248, foot + 22});
    // A child of the caption, so its place counts from the caption's corner and not from the
    // pane's.
    lockCountLabel = addLabel(caption, "", {.size = 16}, {52, middleOf(caption).y});
    lockCountLabel->setName("clockNumLab");
    addCosts(foot - 12);
}

void CastingPane::addRow(Node* panel, int row) {
    const int number = row + 1;
    // Measured down from the panel's top: row 2 lies 110 + 2 * 28 = 166 below it.
    const float y = panel->getContentSize().height - kFirstRowFromTop - kRowStep * row;
    Row& nodes = rows[row];
    // The mark and the effect share one place; showEffects shows one of them at a time.
    nodes.closedMark = addPicture(panel, Fmt("img_ui/treasure/Strengthen/lock_%d.png", number), {134, y});
    nodes.closedMark->setName(Fmt("cinfoSp%d", number));
    nodes.effect = addLabel(panel, "", kEffectLook, {130, y});
    nodes.effect->setName(Fmt("cseidNameLab%d", number));
    nodes.lock = addButton(panel, Fmt("cmenuItem%d", number), {.picture = kOpenLock}, {218, y},
                           [this, row] { clickCastingLockMenu(row); });
    nodes.newEffect = addLabel(panel, "", kEffectLook, {424, y});
    nodes.newEffect->setName(Fmt("cnewSeidNameLab%d", number));
}

void CastingPane::addCosts(float top) {
    float x = kFirstCostX;
    // Each call moves x, captured by reference, past the icon it has just placed, so the order of
    // the calls is the order on screen. An icon that spans 110 to 140 puts the next one at 198.
    const auto addCost = [&](int goodsId, const char* labelName) {
        Node* icon = uiAdd(this, HumbleGoodsSprite::create(goodsId, 1, kCostScale, false, false), {x, top}, kAtTopLeft);
        const Rect box = icon->getBoundingBox();
        Label* label = addLabel(this, "", {.size = 12, .anchor = kAtTop}, {box.getMidX(), box.getMinY() - 3});
        label->setName(labelName);
        x = box.getMaxX() + kCostGap;
        return label;
    };
    stoneLabel = addCost(kCastingStone, "czNumLab");
    silverLabel = addCost(kSilver, "csilverSNumLab");
    goldLabel = addCost(kGold, "cgoldCNumLab");

    // castingTicketElem stays null on this page. The rest of the pane tests that pointer to decide
    // on the ticket price and on the ticketID field.
    if (!isOnTransformPage()) {
        const TextLook heading{
            .size = 16, .color = kLackingColour, .outline = Color4B(17, 17, 17, 255), .anchor = kAtLeft};
        addLabel(this, LL("xuyaoxiaohao"), heading, {24, top - 30});
        return;
    }
    castingTicketElem = uiAdd(this, GoodsSelectElem::create(kTickets), {x + 40, top - 27});
    castingTicketElem->setName("castingTicketElem");
    // A change of ticket moves the silver price alone; stones and gold depend on the locks.
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateSilverShow(); }, kTicketChanged);
}

// --- showing --------------------------------------------------------------------

void CastingPane::refreshShow() {
    HistoryGoods* treasure = chosenTreasure();
    showInSlot(slot, treasure);
    resetNewCastingEffect();
    showEffects();
    // Must come before showLocks, which reads the set for the pictures, the count and two prices.
    // Locks are row numbers, so left in place they would apply to whichever treasure is shown
    // next.
    lockedRows.clear();
    showLocks();
    if (castingTicketElem) {
        castingTicketElem->resetShow();
        castingTicketElem->setEnabled(treasure != nullptr);
    }
    // updateSilverShow does not look at the treasure and would name the full price for an empty
    // slot, so 0 is written here instead.
    if (treasure)
        updateSilverShow();
    else
        showPrice(silverLabel, kSilver, 0);
}

void CastingPane::showEffects() {
    const HistoryGoods* treasure = chosenTreasure();
    for (int row = 0; row < kCastingRows; ++row) {
        const bool isOpen = row < openRowsOf(treasure);
        rows[row].closedMark->setVisible(!isOpen);
        rows[row].lock->setVisible(isOpen);
        rows[row].effect->setVisible(isOpen);
        // A closed row keeps its former text, but hidden.
        if (isOpen) rows[row].effect->setString(effectText(treasure->getStrSeidArr(), row));
    }
}

// With the two prices that depend on them.
void CastingPane::showLocks() {
    for (int row = 0; row < kCastingRows; ++row)
        rows[row].lock->setPicture(lockedRows.contains(row) ? kShutLock : kOpenLock);
    const int locks = static_cast<int>(lockedRows.size());
    lockCountLabel->setString(std::to_string(locks));
    showPrice(goldLabel, kGold, locks * (isOnTransformPage() ? kTransformLockPrice : kStrengthenLockPrice));
    // The table is indexed by the number of locks, so it needs an entry for every count from 0 to
    // kMostCastingLocks, the limit kept by clickCastingLockMenu. Gold above is a plain product
    // instead: two locks cost twice the page's lock price.
    showPrice(stoneLabel, kCastingStone, chosenTreasure() ? kCastingStonesByLocks[locks] : 0);
}

void CastingPane::updateSilverShow() {
    showPrice(silverLabel, kSilver, castingTicketElem ? priceWithTicket(kTickets, kCastingSilver) : kCastingSilver);
}

void CastingPane::clickCastingLockMenu(int row) {
    // Unlocking is tried first, so that a locked row can still be released when the limit is
    // reached.
    if (lockedRows.contains(row))
        lockedRows.erase(row);
    else if (lockedRows.size() < kMostCastingLocks)
        lockedRows.insert(row);
    else
        toast(LL("zdsd3tsx"));
    showLocks();
}

// --- the roll -------------------------------------------------------------------

void CastingPane::clickConfirm() {
    if (!chosenTreasure()) return toast(LL("qxzyrldbw"));
    // With all open rows locked there is nothing left to roll. This also turns away a treasure
    // without open rows, as 0 equals 0.
    if (std::ssize(lockedRows) == openRowsOf(chosenTreasure())) return toast(LL("zslytbsd"));
    confirm(kWorkshopPop, {}, LL("sfqrzz"), [this] { sendCasting(); });
}

void CastingPane::sendCasting() {
    // Asked again because this runs on the answer to the question, by which time the choice may
    // have changed.
    if (!chosenTreasure()) return;
    NetForm form = NetForm::ofPlayer();
    form.add("id", chosenTreasure()->getNetIdS());
    // Rows count from 0 here, unlike the picture and node names, and the set hands them over in
    // ascending order.
    form.add("lockIndxes", idListText({lockedRows.begin(), lockedRows.end()}), kRawJson);
    if (castingTicketElem) form.add("ticketID", usedTicket(kTickets));
    ITools::getInstance()->call("goodCasting", form, this, [this](const Json::Value& result) { onCast(result); },
                                {.tag = "Treasure_Casting"});
}

void CastingPane::onCast(const Json::Value& result) {
    // Booked ahead of the check, so that the reply counts even if no treasure is chosen any more.
    bookReply(result);
    if (!chosenTreasure()) return;
    updateNewCastingEffect(strengthenEffectsOf(jsonMember(result, "sts")));
    // The roll may have cost a ticket as well as goods, so all the figures are drawn again. The
    // locks stay as they were, ready for another roll.
    if (castingTicketElem) castingTicketElem->updateShow();
    updateSilverShow();
    showLocks();
}

void CastingPane::updateNewCastingEffect(const std::map<int, int>& castingEffectMap) {
    // Takes away the choice layer of a former roll, which would otherwise stay under the new one.
    resetNewCastingEffect();
    for (int row = 0; row < openRowsOf(chosenTreasure()); ++row) {
        rows[row].newEffect->setString(effectText(castingEffectMap, row));
        rows[row].newEffect->setVisible(true);
    }
    Node* choice = CastingConfirmLayer::create(this);
    // Hung on the page's background and not on this pane, so resetNewCastingEffect has to remove
    // it explicitly.
    page->getBackground()->addChild(choice, kChoiceZ);
    openChoice = choice;
    page->getConfirmButton()->setVisible(false);
    page->setCIsSelectLayer(1);
}

void CastingPane::resetNewCastingEffect() {
    for (const Row& row : rows) row.newEffect->setVisible(false);
    // The button and the page's mark were changed together with the opening of a choice, so
    // without one there is nothing to restore.
    if (!openChoice) return;
    openChoice->removeFromParent();
    openChoice = nullptr;
    page->getConfirmButton()->setVisible(true);
    page->setCIsSelectLayer(0);
}

// --- the choice -----------------------------------------------------------------

void CastingPane::childCallBack(Json::Value message, Node*) {
    if (jsonText(message, "type") != "CastingConfirmLayer") return;
    // The mark falls at once on either answer. With a save, the layer and the hidden confirm
    // button remain until onSaved.
    page->setCIsSelectLayer(0);
    if (jsonInt(message, "tag") == CastingConfirmLayer::kSave)
        saveCasting();
    else
        resetNewCastingEffect();
}

// The choice stays until the reply, so that it is still there after a refusal.
void CastingPane::saveCasting() {
    if (!chosenTreasure()) return;
    // Copied into the callback, so that the reply reaches the treasure that was saved even if
    // another has been chosen meanwhile.
    const std::string netId = chosenTreasure()->getNetIdS();
    ITools::getInstance()->call("saveGoodCasting", NetForm::ofPlayer().add("id", netId), this,
                                [this, netId](const Json::Value& result) { onSaved(netId, result); },
                                {.tag = "Treasure_Save_Casting"});
}

void CastingPane::onSaved(const std::string& netId, const Json::Value& result) {
    if (HistoryGoods* treasure = findOwnedTreasure(netId).goods) {
        treasure->setStrSeidArr(strengthenEffectsOf(jsonMember(result, "sts")));
        // The present value is the fallback for a reply without CE.
        treasure->setGoodCE(jsonCount(result, "CE", treasure->getGoodCE()));
        refreshWearer(netId);
    }
    // Outside the condition, so that the choice closes even when the treasure is no longer owned.
    showEffects();
    resetNewCastingEffect();
}
