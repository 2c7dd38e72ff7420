#pragma once

#include "screens/treasure_making/WorkshopPane.h"

// Melts one, five or ten treasures, of any stars together, into what the server gives for them.
class MeltingPane : public WorkshopPane {
public:
    static MeltingPane* create(WorkshopPage* page) { return createRef<MeltingPane>(page, kMeltFunction); }
    const char* className() const override { return "MeltingPane"; }

    void clickConfirm() override;

private:
    void initElemShow() override;
    void addBatchChooser();
    void refreshShow() override;
    void touchTreasureBoxCallBack(TreasureBoxSprite* slot) override;
    void takeGroups(const TreasurePickGroups& picked) override;
    void takeRow(int row) override; // of the batches
    void SendNetRequest();

    std::vector<TreasureBoxSprite*> meltSlots;
    int batch = 0; // the drop-down's row
};
