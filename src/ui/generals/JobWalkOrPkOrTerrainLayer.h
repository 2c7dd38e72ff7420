#pragma once

#include "core/YxLayer.h"

// A grid to look things up in: how jobs fare on each terrain, or against each other.
// Green helps, red hinders. Closes by its button.
class JobWalkOrPkOrTerrainLayer : public YxLayer, public ScrollViewDelegate {
public:
    enum TableKind { movementCost = 1, terrainAbility = 2, jobAgainstJob = 3 };

    static JobWalkOrPkOrTerrainLayer* create(int tableKind) { return createRef<JobWalkOrPkOrTerrainLayer>(tableKind); }
    const char* className() const override { return "JobWalkOrPkOrTerrainLayer"; }

    bool init(int kind);
    void callBackClose();

private:
    void initData();
    void initShowElem();
    void addLegend(Node* panel);
    void addCloseButton(Node* bar);
    void addRows();
    void addRow(int rowKey, float y, bool dim);
    void addCell(Node* row, int columnKey, int rowKey, float x);
    int valueOf(int columnKey, int rowKey) const;
    std::optional<Color4B> colorOf(int value) const;

    int tableKind = movementCost;
    Layer* rowContainer = nullptr;
    std::map<int, int> rowKeys;    // terrains, or classes
    std::map<int, int> columnKeys; // jobs to how many classes begin with them
};
