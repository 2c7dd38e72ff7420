#pragma once

#include "core/YxLayer.h"

class NewBookListTableView;

// The handbook: the best item of every family, on tabs by the type of item. It reads only
// the tables, not what the player owns.
class NewBookListLayer : public YxLayer {
public:
    const char* className() const override { return "NewBookListLayer"; }
    bool init() override;

private:
    void addTabs(Node* frame);

    NewBookListTableView* list = nullptr;
};
