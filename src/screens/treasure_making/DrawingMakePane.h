#pragma once

#include "screens/treasure_making/MakingPane.h"

// Forges the treasure of a drawing. The drawing names up to nine materials: counted ones,
// and treasures that the player picks one by one.
class DrawingMakePane : public MakingPane {
public:
    static DrawingMakePane* create(WorkshopPage* page) { return createRef<DrawingMakePane>(page, kDrawingFunction); }
    const char* className() const override { return "DrawingMakePane"; }

    // The answer of the drawings' picker.
    void wield(int goodsId) override;

private:
    void initElemShow() override;
    void refreshShow() override;
    void startAnew() override;
    void takePicks(int group, const TreasurePicks& picked) override; // for the slot that was tapped
    void SendNetRequest() override;

    void addMaterialSlot(int n);
    // Answers whether the slot has what it needs.
    bool showMaterial(int n, const IntMap& need);
    void touchTreasureBoxDrawingCallBack();
    void touchDrawingCallBack(int n);
    void forged(const std::vector<std::string>& used, const Json::Value& result);

    int drawing = 0;      // its goods id
    int drawingSlot = -1; // the one that the picker is open for
    TreasureBoxSprite* drawingBox = nullptr;
    Label* title = nullptr;
    std::vector<Label*> amounts; // of the slots
};
