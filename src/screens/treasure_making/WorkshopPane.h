#pragma once

#include "core/YxNode.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/treasure_making/WorkshopPage.h"
#include "screens/treasure_strengthening/TreasurePickRules.h"

class TreasureBoxSprite;

// One function of the workshop, on either page: it draws itself, sends its own request and
// reads the reply. Its origin is the lower left corner of the frame's right side, which is
// 566 x 441. The base keeps which treasures lie in its slots, by their net ids.
//
//     void WashPane::initElemShow() { slot = addTreasureSlot(this, {283, 340}); }
//     void WashPane::refreshShow() { showInSlot(slot, chosenTreasure()); }
class WorkshopPane : public YxNode {
public:
    using YxNode::init;
    bool init(WorkshopPage* owner, int functionId);

    // --- what the page asks -----------------------------------------------
    // Back to the empty pane, when it is shown and when it is left.
    virtual void resetShow();
    // A sub-entry of its menu entry was tapped; follows resetShow when the pane is new on show.
    virtual void chooseChild(int) {}
    // The frame's confirm button.
    virtual void clickConfirm() {}

    // --- the choice -------------------------------------------------------
    // Fills the slots from 0 on, in place of what lay there.
    virtual void choose(const std::vector<std::string>& netIds);
    // That of the lowest slot; null without one, and when the player no longer has it.
    HistoryGoods* chosenTreasure() const;
    // In the order of the slots.
    std::vector<std::string> chosenIds() const;

    // The answers of the pickers and of the drop-down: only the types tell them apart.
    void updateRTDate(TreasurePickGroups picked) final { takeGroups(picked); }
    void updateRTDate(int group, TreasurePicks picked) final { takePicks(group, picked); }
    void updateRTDate(std::map<int, int> picked) final { takeAdditions(picked); }
    void updateRTDate(int, int row) final { takeRow(row); }
    using YxNode::updateRTDate;
    // The confirmation's.
    void popLayerCallBack(int, int) override;
    void SetPopLayerElement(Sprite* background) override;

protected:
    // Builds the nodes, once.
    virtual void initElemShow() = 0;
    // Draws the present choice, which may be empty.
    virtual void refreshShow() = 0;

    // Treasures, from several groups or from one; both end in choose().
    virtual void takeGroups(const TreasurePickGroups& picked);
    virtual void takePicks(int group, const TreasurePicks& picked) { choose(pickedIds(group, picked)); }
    // What a second picker adds to them.
    virtual void takeAdditions(const std::map<int, int>&) {}
    virtual void takeRow(int) {} // of the drop-down

    // A slot whose tap calls touchTreasureBoxCallBack. The nth of a pane is named "treasureBoxSp<n>".
    TreasureBoxSprite* addTreasureSlot(Node* parent, const Vec2& place, bool large = true);
    // Opens the picker for the pane's function, on the star of what is chosen or else on `star`.
    virtual void touchTreasureBoxCallBack(TreasureBoxSprite* slot);
    virtual int pickLimit() const { return 1; }
    // The choice as the picker takes it: index in the page's list of that star, to slot.
    TreasurePicks chosenIndexes(int group) const;
    // The picker's answer as net ids.
    std::vector<std::string> pickedIds(int group, const TreasurePicks& picked) const;

    // Opens the confirmation. prices: by its keys. The question is for the kinds that have none.
    void confirm(ActorPopTypeEnum kind, const std::map<int, int>& prices, const std::string& question,
                 std::function<void()> confirmed);
    bool isOnTransformPage() const { return page->getKind() == WorkshopPage::kTransformPage; }

    WorkshopPage* page = nullptr;
    int function = kNoFunction;
    int star = 1;                      // where the picker opens; the transform page keeps the last choice's
    std::map<int, std::string> chosen; // slot to net id

private:
    int pickerStar() const;

    int slotCount = 0;
    std::string openQuestion;
    std::function<void()> onConfirmed;
};
