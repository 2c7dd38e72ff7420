#pragma once

#include "screens/treasure_making/MakingCost.h"
#include "screens/treasure_making/WorkshopPane.h"

class NetForm;
class TreasureTransformLayer;
struct WorkshopGains;

// The panes of the transform page that turn materials into something new behind the frame's
// confirm button: make, compose, decompose, fragments, reset, drawings and power make. The
// base has their count, their slots, the checks and the price before the request, and the
// end of a success.
class MakingPane : public WorkshopPane {
public:
    void resetShow() override;
    // Compose, decompose and fragments have a sub-entry for each star.
    void chooseChild(int child) override;
    void clickConfirm() override;
    // The drop-down of counts answers here.
    void updateRTDate(int code, int option) override;
    using WorkshopPane::updateRTDate;

    // Puts the treasure into the first free slot, or takes it out of its own.
    void toggle(const std::string& netId);
    MakingOrder getOrder() const;
    int getStar() const { return star; }

protected:
    virtual void SendNetRequest() = 0;
    // Once the materials are complete; opens the confirmation with the price.
    virtual void askToMake();
    // Empties the slots and the filters; the count and the star stay.
    virtual void startAnew();
    int pickLimit() const override;

    // For refreshShow: the slots that the count needs show what is chosen, the others hide.
    void showSlots();
    // "WQExclude", "FJExclude" and "FZExclude".
    void addExclusions(NetForm& form) const;
    // After bookReply: takes the used treasures and the recipe's materials off the player,
    // starts anew and shows the gains.
    void maskSuccessReduceGoods(const MakingOrder& order, const std::vector<std::string>& used,
                                const WorkshopGains& gains);
    TreasureTransformLayer& transformPage() const;

    std::vector<TreasureBoxSprite*> slots; // for materials, in the order of their names
    int count = 1;                         // how many are made at once
    bool enough = true;                    // of the counted materials; refreshShow says it
};
