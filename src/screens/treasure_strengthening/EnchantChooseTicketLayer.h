#pragma once

#include "data/EnchantRules.h"
#include "ui/kit/Buttons.h"
#include "ui/kit/ListLayer.h"

class HumbleGoodsSprite;

// Lists the player's enchant tickets with the silver that each costs. It sends nothing: the
// delegate's updateRTDate(int, int, int) hears the named effect, the kind and the ticket.
class EnchantChooseTicketLayer : public ListLayer {
public:
    // With kNamed the effect is 0 when the player has closed the list of effects.
    enum Kind { kRolled, kNamed };

    // enchantSlot counts from 1.
    static EnchantChooseTicketLayer* create(EventDelegate* delegate, int enchantSlot) {
        return createRef<EnchantChooseTicketLayer>(delegate, enchantSlot);
    }
    ~EnchantChooseTicketLayer() override;
    const char* className() const override { return "EnchantChooseTicketLayer"; }
    bool init(EventDelegate* opener, int slot);

    // The goods id at that position of the list.
    int updateCellByIdx(int position) const { return ticketList[static_cast<size_t>(position)].goodsId; }
    // The answer of the list of effects.
    void updateRTDate(int seid) override { report(seid, kNamed); }
    using ListLayer::updateRTDate;

private:
    int itemCount() const override { return static_cast<int>(ticketList.size()); }
    ListCell* makeCell() override;
    void selectionChanged() override;

    void initBaseShow();
    void addEnchantButton(Node* panel);
    // Null when the player has none.
    const EnchantTicket* selectedTicket() const;
    int silverCost() const;
    void updateSilverShow();
    void clickConfirmMenu();
    void report(int seid, Kind kind);

    Weak<EventDelegate> delegate;
    int enchantSlot = 0;
    std::vector<EnchantTicket> ticketList;
    HumbleGoodsSprite* goodFrameSp = nullptr;
    Label* myNameLab = nullptr;
    Label* costLabel = nullptr;
    PictureButton* enchantMenu = nullptr;
};
