/*
 * Gathers the tickets the player holds into ticketList, shows them as a grid and keeps the
 * picture, name, price and button in step with the selection. A position in the list is an index
 * into ticketList, which stays unchanged after init. A ticket that lets the player choose opens
 * the list of effects, whose answer comes back through updateRTDate; the others ask for the
 * silver. Both ways end in report, which tells the delegate and closes the layer.
 */
#include "screens/treasure_strengthening/EnchantChooseTicketLayer.h"

#include "core/ChessApplication.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/EnchantParts.h"
#include "screens/treasure_strengthening/EnchantTableViewLayer.h"
#include "ui/goods/GoodsSelectElem.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

// Four columns of 105 fill the view's width of 420, and two rows of 70 its height of 140.
constexpr Size kListFrame{445, 150}, kCell{105, 70};
constexpr Color3B kPlainText{240, 240, 240};

class EnchantChooseTicketCell : public ListCell {
public:
    bool init(const EnchantChooseTicketLayer* picker) {
        owner = picker;
        icon = uiAdd(this, HumbleGoodsSprite::create(kGold, 1, 1, true, false), {kCell.width / 2, kCell.height / 2});
        // The icon itself takes no touch; choosing is left to the list, which answers through
        // showSelected.
        icon->touchEnabled = false;
        mark = addCentred(icon, uiPicture("img_ui/book_ui/cont12.png"));
        return true;
    }
    void show(int index) override {
        const int goodsId = owner->updateCellByIdx(index);
        icon->setName(Fmt("goodSp%d", index));
        icon->updataShow(goodsId, history->getConsumeNum(goodsId));
    }
    void showSelected(bool on) override { mark->setVisible(on); }

private:
    const EnchantChooseTicketLayer* owner = nullptr;
    HumbleGoodsSprite* icon = nullptr;
    Sprite* mark = nullptr;
};

} // namespace

EnchantChooseTicketLayer::~EnchantChooseTicketLayer() {
    // The observer's callback holds a bare `this`, so it must not outlive the layer.
    NotificationCenter::getInstance()->removeObserver(this, kTicketChanged);
}

bool EnchantChooseTicketLayer::init(EventDelegate* opener, int slot) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    enchantSlot = slot;
    for (const EnchantTicket& ticket : kEnchantTickets)
        if (history->getConsumeNum(ticket.goodsId) > 0) ticketList.push_back(ticket);
    // The tickets are gathered before the list is built, and the labels are made before the
    // observer and the selection write to them.
    initBaseShow();
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateSilverShow(); }, kTicketChanged);
    // With no ticket nothing can be selected, so the empty state is drawn by a direct call: no
    // goods, no name, a price of 0 and a disabled button.
    if (ticketList.empty())
        selectionChanged();
    else
        select(0);
    return true;
}

// --- building -------------------------------------------------------------------

void EnchantChooseTicketLayer::initBaseShow() {
    addBlackBackground();
    Sprite* panel = addPicture(this, "img_ui/event/new/frame_1new.png", uiScreenCentre());
    const Vec2 top(middleOf(panel).x, panel->getContentSize().height);
    addLabel(panel, LL("labenchant"), {.size = 24, .color = {255, 255, 177}, .outline = Color4B::BLACK},
             top - Vec2(0, 25));
    addLabel(panel, LL("chantinfo"), {.size = 16, .color = kHintColour}, top - Vec2(0, 70));
    addCornerCross(panel, [this] { removeFromParent(); });

    Scale9Sprite* frame = Scale9Sprite::create(getRespath("img_ui/general/frame1.png", 0, 1), Rect(10, 10, 40, 40));
    frame->setContentSize(kListFrame);
    uiAdd(panel, frame, top - Vec2(0, 95), kAtTop);
    addList(frame, {.view = {420, 140}, .cell = kCell, .columns = 4, .selects = true}, {12, 5});

    const Vec2 chosenPlace = top + Vec2(-60, -315);
    goodFrameSp = uiAdd(panel, HumbleGoodsSprite::create(kGold, 1, 1, false, false), chosenPlace);
    myNameLab = addLabel(panel, "", {.color = kPlainText}, chosenPlace + Vec2(0, 47));
    addLabel(panel, "1/1", {.size = 16, .color = {9, 182, 9}}, chosenPlace - Vec2(0, 45));
    uiAdd(panel, GoodsSelectElem::create(DataSetType::TREASURE_ENCHANT), top + Vec2(70, -315));
    addEnchantButton(panel);
}

void EnchantChooseTicketLayer::addEnchantButton(Node* panel) {
    enchantMenu = addButton(panel, "enchantMenu", {.picture = kRedButton}, {middleOf(panel).x, 40},
                            [this] { clickConfirmMenu(); });
    const float y = middleOf(enchantMenu).y;
    addPicture(enchantMenu, "img_ui/treasure/fumo/text_1.png", {28, y});
    addPicture(enchantMenu, "img_ui/treasure/Strengthen/line_shu_1.png", {49, y});
    addPicture(enchantMenu, "img_ui/actor_info/icon3.png", {62, y})->setScale(0.8f);
    costLabel = addLabel(enchantMenu, "0", {.size = 16, .color = kPlainText}, {105, y});
}

ListCell* EnchantChooseTicketLayer::makeCell() { return createRef<EnchantChooseTicketCell>(this); }

// --- choosing -------------------------------------------------------------------

const EnchantTicket* EnchantChooseTicketLayer::selectedTicket() const {
    return selectedIndex() == kNoItem ? nullptr : &ticketList[static_cast<size_t>(selectedIndex())];
}

void EnchantChooseTicketLayer::selectionChanged() {
    const EnchantTicket* ticket = selectedTicket();
    const GoodsItem* item = ticket ? vxData->m_mGoodsItem[ticket->goodsId] : nullptr;
    goodFrameSp->setShowGoods(ticket != nullptr);
    if (ticket) goodFrameSp->updataShow(ticket->goodsId, 1);
    // A ticket whose goods id has no row in the table can still be chosen; only its name stays
    // blank.
    myNameLab->setString(item ? item->name : "");
    enchantMenu->setEnabled(ticket != nullptr);
    updateSilverShow();
}

int EnchantChooseTicketLayer::silverCost() const {
    const EnchantTicket* ticket = selectedTicket();
    // Worked out anew at each call, because the price can change under the same selection:
    // kTicketChanged has the label written again.
    return ticket ? priceWithTicket(DataSetType::TREASURE_ENCHANT, ticket->silver) : 0;
}

void EnchantChooseTicketLayer::updateSilverShow() { costLabel->setString(std::to_string(silverCost())); }

void EnchantChooseTicketLayer::clickConfirmMenu() {
    // selectedTicket() is not null here, as the button is disabled without a ticket. enchantSlot
    // counts from 1 and fits from 0, so slot 3 is asked about as 2.
    if (!selectedTicket()->fits(enchantSlot - 1)) return toast(LL("enchantTicketUnfit"));
    // No silver is asked for on this way. Closing the list of effects answers 0, which closes this
    // picker too.
    if (selectedTicket()->chooses()) return openScreen(EnchantTableViewLayer::create(this, enchantSlot));
    askToSpend(this, LL("sfzfyxfy"), kSilver, silverCost(), [this] {
        PlayEffect(kClickSound);
        report(0, kRolled);
        return true;
    });
}

void EnchantChooseTicketLayer::report(int seid, Kind kind) {
    // The ticket's id is read while the layer still stands; removing it may free ticketList.
    if (delegate) delegate->updateRTDate(seid, kind, selectedTicket()->goodsId);
    removeFromParent();
}
