#pragma once

#include "screens/treasure_making/WorkshopPane.h"

// Melts one, five or ten treasures, of any stars together, into what the server gives for them.
class MeltingPane : public WorkshopPane {
public:
    static MeltingPane* create(WorkshopPage* page) { return createRef<MeltingPane>(page, kMeltFunction); }
    const char* className() const override { return "MeltingPane"; }

    void clickConfirm() override;
    // The drop-down's answer, and the picker's.
    void updateRTDate(int code, int row) override;
    void updateRTDate(std::map<int, std::map<int, int>> picked) override;
    using WorkshopPane::updateRTDate;

private:
    void initElemShow() override;
    void addBatchChooser();
    void refreshShow() override;
    void touchTreasureBoxCallBack(TreasureBoxSprite* slot) override;
    void SendNetRequest();

    std::vector<TreasureBoxSprite*> meltSlots;
    int batch = 0; // the drop-down's row
};
