#pragma once

#include "core/YxNode.h"
#include "model/DataSetTool.h"
#include "model/GoodsSelectDataSet.h"

class GoodsElemSprite;

// Posted when a ticket is chosen, or switched on or off.
inline constexpr const char* kTicketChanged = "GOODSSELECT_UPDATE";

// The slot in which a workshop screen offers a ticket: the chosen ticket with the count
// that the player owns, and a check box that says whether the next request spends it. A
// tap on the ticket opens the choice. All slots follow kTicketChanged.
class GoodsSelectElem : public YxNode {
public:
    static GoodsSelectElem* create(DataSetType type) { return createRef<GoodsSelectElem>(type); }
    GoodsSelectElem();
    ~GoodsSelectElem() override;
    const char* className() const override { return "GoodsSelectElem"; }

    bool init(DataSetType type);
    using YxNode::updateShow;
    void updateShow();
    void resetShow();                                       // as the player's goods are now, with no ticket spent
    void setEnabled(bool on) { dataReady = on && dataSet; } // off: it takes no taps

private:
    void onClickSelect();
    void openChoice();

    GoodsElemSprite* itemIcon = nullptr;
    ImageView* selectImg = nullptr;
    Text* numText = nullptr;
    std::string selectedImagePath;
    std::string unselectedImagePath;
    DataSetType dataSetType{};
    RefPtr<GoodsSelectDataSet> dataSet; // null when the type has none: an empty slot
    bool dataReady = false;
};
