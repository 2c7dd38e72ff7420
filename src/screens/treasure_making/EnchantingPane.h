#pragma once

#include "screens/treasure_making/WorkshopPane.h"

// One enchantment from the ticket to the animation, for the panes of both pages. The server
// rolls an effect and keeps it under a token; a second request attaches it, at once to an
// empty slot, else when the player has preferred it to the old one.
class EnchantingPane : public WorkshopPane {
public:
    // The ticket picker's answer.
    void updateRTDate(int seid, int kind, int ticketId) override;
    using WorkshopPane::updateRTDate;
    // The answer of the choice between old and new: the new effect, or 0.
    void updateShow(int seid) override;
    using WorkshopPane::updateShow;

protected:
    // Begins with that slot, from 0, of the chosen treasure.
    void openTicketPicker(int slot);

private:
    struct Target {
        std::string netId;
        int slot = 0;
    };

    NetForm formOf(const Target& target) const;
    void requestRoll(int ticketId, int wantedSeid);
    void takeRoll(const Json::Value& result);
    void requestAttach(int seid);
    void takeAttached(const std::string& netId, const Json::Value& result);

    Target enchanted;
    std::string enchantEncrypted; // of the roll that waits; opaque to the client
};
