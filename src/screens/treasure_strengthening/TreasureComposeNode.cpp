/*
 * Lets the player fill the slots of a composing, shows the price and the expected result, and
 * sends the request. The choice lives in chosen, from slot to net id, with the main treasure in
 * slot 0. A tap on a slot opens the picker, whose answer changes chosen and, for the main
 * treasure, star. The main treasure then decides which of the layouts built at the start is
 * visible, and showSlots fills that one and empties the rest. After the reply the used treasures
 * are removed before the page's lists are read anew.
 */
#include "screens/treasure_strengthening/TreasureComposeNode.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/StrengthenParts.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/goods/GoodsSelectElem.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr DataSetType kTickets = DataSetType::TREASURE_COMPOSE;
constexpr int kMainSlot = 0;
constexpr int kResultStyle = 2;
// Rows of the cost table for the modes whose price does not go by the star.
constexpr int kPeakCostRow = 7, kSpiritCostRow = 8;

// A main treasure of star 7 or 8 needs the spirit layout with its four materials; one of star 3,
// say, gets the star layout with a single one.
TreasureComposeNode::TreasureComposeType modeOf(const HistoryGoods* main) {
    if (!main) return TreasureComposeNode::kDefaultMode;
    const int star = main->GetUIStar();
    return star == 7 || star == 8 ? TreasureComposeNode::kSpiritMode : TreasureComposeNode::kStarMode;
}

} // namespace

TreasureComposeNode::TreasureComposeNode() {
    // The callback holds a bare this, so the destructor has to take the observer away again.
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateSilver(); }, kTicketChanged);
}

TreasureComposeNode::~TreasureComposeNode() { NotificationCenter::getInstance()->removeAllObservers(this); }

// --- building -------------------------------------------------------------------

void TreasureComposeNode::placeLayout(Node* root) { placeAtOrigin(root); }

void TreasureComposeNode::initElemShow() {
    addDefaultMode();
    addMode(kStarMode, "TreasureComposeStarNode.csb", {"cailiaoNode"});
    addMode(kPeakMode, "TreasureComposeDianfengNode.csb", {"cailiaoNode_0", "cailiaoNode_1"});
    addMode(kSpiritMode, "TreasureComposeLingweiNode.csb",
            {"cailiaoNode_0", "cailiaoNode_1", "cailiaoNode_2", "cailiaoNode_3"});
    // Comes last, because switchNodes touches the layout of every mode and so needs them all
    // built.
    switchNodes(kDefaultMode);
}

// Each call makes csbRoot the newest layout. The view therefore keeps its own pointers, by which
// the earlier layouts are still reached.
TreasureComposeNode::ModeView TreasureComposeNode::addLayout(const char* file) {
    initCsbNodeAndAction(file);
    uiAdd(findChildNode("costNode", csbRoot), HumbleGoodsSprite::create(kSilver, 1, 0.7f, false, false), kInHolder);
    return {.layout = csbRoot,
            .cost = dynamic_cast<Text*>(findChildNode("costNum", csbRoot)),
            .composeButton = dynamic_cast<Widget*>(findChildNode("btn_compose", csbRoot))};
}

void TreasureComposeNode::addDefaultMode() {
    ModeView& view = views[kDefaultMode] = addLayout("TreasureComposeDefaultNode.csb");
    view.mainBox = addTreasureSlot(findChildNode("spNode", view.layout), kInHolder);

    // The help stays in every mode.
    const RefPtr<Widget> help(dynamic_cast<Widget*>(findChildNode("img_info", view.layout)));
    // Leaving the parent gives up the parent's reference; the RefPtr keeps the widget alive until
    // addChild takes it again.
    help->removeFromParent();
    addChild(help.get(), 1);
    listenSilently(help.get(), [] { openFunctionHelp(kComposePaneFunction); });
}

void TreasureComposeNode::addMode(TreasureComposeType mode, const char* file,
                                  const std::vector<std::string>& materialHolders) {
    ModeView& view = views[mode] = addLayout(file);
    const auto holder = [&view](const std::string& name) { return findChildNode(name, view.layout); };
    view.mainBox = addTreasureSlot(holder("mainNode"), kInHolder, false);
    for (const std::string& name : materialHolders)
        view.materialBoxes.push_back(addTreasureSlot(holder(name), kInHolder, false));
    view.resultBox = uiAdd(holder("resultNode"), TreasureBoxSprite::create(kResultStyle, 0, 1, 1), kInHolder);
    view.ticketSlot = uiAdd(holder("ticketNode"), GoodsSelectElem::create(kTickets), {});
    // The ids are gathered at the press, not when the button is built, so the question names what
    // lies in the slots at that moment.
    listenSilently(view.composeButton, [this] { askToUseUp(this, chosenIds(), [this] { SendNetRequest(); }); });
}

// --- showing --------------------------------------------------------------------

void TreasureComposeNode::refreshShow() { switchNodes(modeOf(chosenTreasure())); }

void TreasureComposeNode::switchNodes(TreasureComposeType mode) {
    curMode = mode;
    for (const ModeView& view : views) view.layout->setVisible(&view == &views[mode]);
    const ModeView& view = views[mode];
    // The default mode has no result box. Elsewhere the box previews the main treasure's type one
    // star higher: a main one of star 3 shows a result of star 4.
    if (const HistoryGoods* main = chosenTreasure(); main && view.resultBox) {
        view.resultBox->resetAndUpdateStar(main->GetUIStar() + 1);
        view.resultBox->updateTypeShow(main->getItId());
        view.ticketSlot->resetShow();
    }
    showSlots();
    updateSilver();
}

// The hidden modes are emptied, so that no slot keeps a treasure that is used up later.
void TreasureComposeNode::showSlots() {
    for (const ModeView& view : views) {
        const bool isShown = &view == &views[curMode];
        const auto treasureIn = [&](int slot) {
            return isShown && chosen.contains(slot) ? findOwnedTreasure(chosen.at(slot)).goods : nullptr;
        };
        showInSlot(view.mainBox, treasureIn(kMainSlot));
        // Materials fill the slots after the main one, in the order of the boxes: four boxes show
        // slots 1 to 4.
        int slot = kMainSlot;
        for (TreasureBoxSprite* box : view.materialBoxes) showInSlot(box, treasureIn(++slot));
        // The button needs every slot filled, so the spirit mode with four materials waits for
        // five treasures. In the default mode one treasure would already satisfy the count, hence
        // the test for a result box.
        setUsable(view.composeButton, isShown && view.resultBox && chosen.size() == view.materialBoxes.size() + 1);
    }
}

// In the star mode the group of the main treasure is itself the row, so star 3 reads row 3. The
// spirit mode takes one row for both of its stars. The ticket chosen for composing then enters
// into the price.
void TreasureComposeNode::updateSilver() {
    const int row = curMode == kPeakMode ? kPeakCostRow : curMode == kSpiritMode ? kSpiritCostRow : star;
    const int price = curMode == kDefaultMode ? 0 : vxData->m_mTreasureComposeCost[row][1];
    showCost(views[curMode].cost, kSilver, priceWithTicket(kTickets, price));
}

// --- the choice -----------------------------------------------------------------

void TreasureComposeNode::touchTreasureBoxCallBack(TreasureBoxSprite* slot) {
    // Picks are indexes into the page's lists, so the lists are renewed before chosen is turned
    // into indexes.
    page->reinputData();
    const bool isMain = slot == views[curMode].mainBox;
    TreasurePicks picked = chosenIndexes(star);
    // Keeps only the picks of the kind that was tapped: the main treasure for its own slot, the
    // materials for the others. The picker thus counts its limit against the right ones.
    std::erase_if(picked, [isMain](const auto& pick) { return (pick.second == kMainSlot) != isMain; });
    const int limit = isMain ? 1 : static_cast<int>(views[curMode].materialBoxes.size());
    openScreen(TreasureSelectGoodsTableView::create(
        page->getTreasures(), this, isMain ? kComposePaneFunction : kComposeMaterialFunction, star, limit, picked, 0));
}

void TreasureComposeNode::takePicks(int group, const TreasurePicks& picked) {
    // Kept for later: updateSilver reads it as the cost row, and takeAdditions looks up the
    // materials' indexes in this group.
    star = group;
    WorkshopPane::takePicks(group, picked);
}

// Replaces all materials but keeps the main treasure, which comes first because the map is ordered
// by slot. Each new id takes the current size as its slot, so two materials land in slots 1 and 2
// without a gap.
void TreasureComposeNode::takeAdditions(const std::map<int, int>& picked) {
    if (chosen.empty()) return;
    chosen.erase(std::next(chosen.begin()), chosen.end());
    for (const std::string& netId : pickedIds(star, picked)) chosen.emplace(static_cast<int>(chosen.size()), netId);
    showSlots();
}

std::string TreasureComposeNode::GetElem(int) { return chosen.empty() ? "" : chosen.begin()->second; }

// --- the request ----------------------------------------------------------------

void TreasureComposeNode::SendNetRequest() {
    // The first id is sent as the main treasure and the rest as materials, so front() needs a
    // choice that is not empty. The compose button is usable only when all slots are filled.
    const std::vector<std::string> usedIds = chosenIds();
    const NetForm form = NetForm::ofPlayer()
                             .add("mid", usedIds.front())
                             .add("otherids", netIdListText({usedIds.begin() + 1, usedIds.end()}), kRawJson)
                             .add("ticketID", usedTicket(kTickets));
    // The ids are captured by value, so the reply removes exactly what was sent, even if the
    // choice has changed since.
    const auto answered = [this, usedIds](const Json::Value& result) { onHttpRequestCompleted(usedIds, result); };
    ITools::getInstance()->call("treasureComposeRandom", form, this, answered, {.tag = "Treasure_Compose_Random"});
}

void TreasureComposeNode::onHttpRequestCompleted(const std::vector<std::string>& usedIds, const Json::Value& result) {
    const WorkshopGains gains = bookReply(result);
    // The used treasures must go before reinputData, or the page's new lists would still offer
    // them. The gains are kept from the booking and shown once the pane is reset.
    for (const std::string& netId : usedIds) removeTreasure(netId);
    page->reinputData();
    resetShow();
    showGains(gains, function);
}
