#pragma once

#include "screens/general_detail/SelectSeidData.h"
#include "ui/kit/ListLayer.h"

// Chooses the effect for one slot of a general: a grid at the left, what the highlighted effect
// does, asks and costs at the right. It closes when the server has agreed, and the opener then
// hears RunFunction(slot).
class SelectSeidTableView : public ListLayer {
public:
    // slotPos: from 1. recruitPreview: it only shows. preselectSeid: what the slot shows now.
    static SelectSeidTableView* create(int generalId, int slotPos, EventDelegate* delegate, bool recruitPreview,
                                       int preselectSeid) {
        return createRef<SelectSeidTableView>(generalId, slotPos, delegate, recruitPreview, preselectSeid);
    }
    const char* className() const override { return "SelectSeidTableView"; }
    using ListLayer::init;
    bool init(int generalId, int slotPos, EventDelegate* delegate, bool recruitPreview, int preselectSeid);

    // The price of the effect is agreed to.
    void popLayerCallBack(int kind, int) override;

private:
    int itemCount() const override { return list.rowCount() * SelectSeidList::kColumns; }
    ListCell* makeCell() override;
    float rowLength(int row) const override;
    void itemTapped(int place) override { select(place); }
    void selectionChanged() override { updateRightShow(); }

    void initElemShow(bool recruitPreview);
    void addDetails(Node* panel);
    void addPriceBox();
    void updateRightShow();
    void confirm();
    void sendEquipStunt(const SelectSeidData& entry);
    void sendAddSeid(const SelectSeidData& entry);
    void finish(const std::string& notice);

    int generalId = 0;
    int slotPos = -1;
    Weak<EventDelegate> delegate;
    SelectSeidList list;

    Node* details = nullptr; // all of the right panel that tells of an effect
    Sprite* iconSp = nullptr;
    Label* seidName = nullptr;
    Label* infoLab = nullptr;
    Label* openLevelLab = nullptr;
    Label* openGradeLab = nullptr;
    std::vector<Sprite*> stars;
    Label* silverLab = nullptr;
    Label* goldLab = nullptr;
};
