#pragma once

#include "core/YxLayer.h"

// The statistics of the battle just fought: what each own general dealt, took and
// regained, the hardest hitter on top. Opened from the settlement screen; closes by its
// button or by a tap beside the panel.
class ActorListHurtLayer : public YxLayer, public ScrollViewDelegate {
public:
    static ActorListHurtLayer* create() { return createRef<ActorListHurtLayer>(); }
    const char* className() const override { return "ActorListHurtLayer"; }

    bool init() override;

private:
    void initDataList();
    void addHeadings();
    void addRows();
    void addRow(Node* container, int actorIndex, float y, bool last);
    void addBar(Node* container, int kind, int value, float x, float y);
    void addCloseButton();

    Sprite* panel = nullptr;
    std::map<int, std::map<int, int>> gainList; // general to kind to value
    std::map<int, int> rowOrder;                // row to general
    std::map<int, int> columnMax;               // kind to its largest value
};
