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

    // Puts the treasure into the first free slot, or takes it out of its own.
    void toggle(const std::string& netId);
    MakingOrder getOrder() const;
    int getStar() const { return star; }

protected:
    // The middle of the frame's circle, and five places around it.
    static constexpr Vec2 kCirclePlace{283, 281};
    static constexpr Vec2 kRingPlaces[] = {{283, 393}, {152, 316}, {414, 316}, {181, 200}, {385, 200}};
    static constexpr float kNarrowSlotScale = 0.84f; // for slots that stand close together

    virtual void SendNetRequest() = 0;
    // Once the materials are complete; opens the confirmation with the price.
    virtual void askToMake();
    // Empties the slots and the filters; the count and the star stay.
    virtual void startAnew();
    int pickLimit() const override;
    void takeRow(int row) override; // of the counts

    TreasureBoxSprite* addProductSlot();
    // The drop-down of counts; its entries begin with the text of that key.
    void addCountMenu(const char* verbKey, const Vec2& place = {86, 12});
    // For refreshShow: the slots that the count needs show what is chosen, the others hide.
    void showSlots();
    // "WQExclude", "FJExclude" and "FZExclude".
    void addExclusions(NetForm& form) const;
    // Sends the order, which uses up what is chosen, and ends it when the server has agreed.
    void send(const char* cloudFunction, const NetForm& form, const char* tag);
    void onHttpRequestCompleted(const MakingOrder& order, const std::vector<std::string>& used,
                                const Json::Value& result);
    // After bookReply: takes the used treasures and the recipe's materials off the player,
    // starts anew and shows the gains.
    void maskSuccessReduceGoods(const MakingOrder& order, const std::vector<std::string>& used,
                                const WorkshopGains& gains);
    // The part of that which takes the treasures and starts anew.
    void useUp(const std::vector<std::string>& used);
    TreasureTransformLayer& transformPage() const;

    std::vector<TreasureBoxSprite*> slots; // for materials, in the order of their names
    int count = 1;                         // how many are made at once
    bool enough = true;                    // of the counted materials; refreshShow says it
};
