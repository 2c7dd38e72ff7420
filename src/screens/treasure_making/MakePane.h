#pragma once

#include "screens/treasure_making/MakingPane.h"

// Makes random treasures of five counted materials. The menu has no entry for it.
class MakePane : public MakingPane {
public:
    static MakePane* create(WorkshopPage* page) { return createRef<MakePane>(page, kMakeFunction); }
    const char* className() const override { return "MakePane"; }

private:
    void initElemShow() override;
    void refreshShow() override;
    void SendNetRequest() override;
    void addMaterial(int goodsId, int position);

    std::map<int, Label*> amounts; // by goods id
};
