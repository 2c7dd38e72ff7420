#pragma once

#include "core/YxLayer.h"
#include "ui/kit/Buttons.h"

class HistoryGoods;

// Shows a slot's effect beside the one just rolled, and stays until the player has taken
// one of them. The delegate's updateShow(int) hears the new effect, or 0 for the old.
class EnchantChooseLayer : public YxLayer {
public:
    enum Side { kOld, kNew }; // the keys of `seids`

    static EnchantChooseLayer* create(EventDelegate* delegate, HistoryGoods* goods, std::map<int, int> seids,
                                      int slotIndex) {
        return createRef<EnchantChooseLayer>(delegate, goods, std::move(seids), slotIndex);
    }
    const char* className() const override { return "EnchantChooseLayer"; }
    bool init(EventDelegate* opener, HistoryGoods* goods, std::map<int, int> offered, int slotIndex);

private:
    void addColumn(float x, const char* headerKey, Node* icon, const std::string& name);
    void addEffectColumn(Side side);
    void selectedEvent(Side side, bool ticked);
    void askToConfirm();

    Weak<EventDelegate> delegate;
    std::map<int, int> seids;
    Sprite* panel = nullptr;
    CheckBox* boxes[2] = {};
    PictureButton* showInfo = nullptr;
};
