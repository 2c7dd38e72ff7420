#pragma once

#include "screens/items/TreasureTransformData.h"
#include "ui/kit/ListLayer.h"

// A bare grid of materials, four in a row, for a page to put beside its slots. It keeps no
// choice of its own: a tap goes to the owner's elemCallBack, with a node whose tag is the
// entry's index + 1.
class TreasureTransformTableView : public ListLayer {
public:
    static TreasureTransformTableView* create(TreasureList entries, EventDelegate* delegate, int functionType) {
        return createRef<TreasureTransformTableView>(std::move(entries), delegate, functionType);
    }
    const char* className() const override { return "TreasureTransformTableView"; }
    using ListLayer::init;
    bool init(TreasureList listed, EventDelegate* owner, int function);

    void updateTbvData(TreasureList listed, bool keepOffset, int function);
    void updateCellSelect(int entryIndex, bool on);
    // Null where there is none.
    const TreasureTransformData* getElemDataByIndex(int position) const;
    int getFunctionType() const { return functionType; }

private:
    int itemCount() const override { return static_cast<int>(entries.size()); }
    ListCell* makeCell() override;
    void itemTapped(int position) override;

    TreasureList entries;
    Weak<EventDelegate> delegate;
    int functionType = 0; // decomposing and resetting mark what they cannot take
};
