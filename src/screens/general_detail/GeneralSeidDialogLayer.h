#pragma once

#include "ui/kit/ListLayer.h"

// One level of a vice general's effect.
struct GeneralSeidDataList {
    bool open = false; // it is reached
    std::string name;
    std::string title; // what it asks for
    std::string info;
};

// Lists what one source of the vice generals gives at each level. A tap outside closes it.
class GeneralSeidDialogLayer : public ListLayer {
public:
    // source: from kViceSources on, the assist steps. value: the source's total, or the assist step.
    static GeneralSeidDialogLayer* create(int seidId, int source, int adjutantType, int level, int value) {
        return createRef<GeneralSeidDialogLayer>(seidId, source, adjutantType, level, value);
    }
    const char* className() const override { return "GeneralSeidDialogLayer"; }
    using ListLayer::init;
    bool init(int seidId, int source, int adjutantType, int level, int value);

    const GeneralSeidDataList* getDataByIndex(int index) const {
        return index >= 0 && index < itemCount() ? &rows[index] : nullptr;
    }

private:
    void addHeader(Node* panel, int seidId, int source, int value);
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;

    std::vector<GeneralSeidDataList> rows;
};
