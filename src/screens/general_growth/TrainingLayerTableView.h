#pragma once

#include "ui/kit/ListLayer.h"

// The types of training with their lengths and prices. Once the player has confirmed one,
// the opener hears popLayerCallBack(its id, its row) and sends the request.
class TrainingLayerTableView : public ListLayer {
public:
    static TrainingLayerTableView* create(EventDelegate* opener) { return createRef<TrainingLayerTableView>(opener); }
    const char* className() const override { return "TrainingLayerTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* opener);

    // Shows how much the player has of what the selected type is paid with.
    void updateMoneyShow() override;

private:
    int itemCount() const override;
    ListCell* makeCell() override;
    void itemTapped(int) override { updateMoneyShow(); }

    void start();

    Weak<EventDelegate> openerDelegate;
    Sprite* balanceIcon = nullptr;
    Label* balanceLabel = nullptr;
};
