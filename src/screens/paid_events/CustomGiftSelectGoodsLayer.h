#pragma once

class CustomGiftData;
class GoodsElemSprite;

// Posted when the choice for the present gift has been confirmed.
inline constexpr const char* kGiftChosen = "ACTIVITY_CUSTOMGIFT_SINGLE_UPDATE";

// Where the player picks the goods of a gift's three slots. The gift and the slot to begin with stand in the
// record. Only the confirm button takes his choices over, be they complete or not.
class CustomGiftSelectGoodsLayer : public YxLayer {
public:
    static CustomGiftSelectGoodsLayer* create() { return createRef<CustomGiftSelectGoodsLayer>(); }
    const char* className() const override { return "CustomGiftSelectGoodsLayer"; }
    bool init() override;
    void onEnter() override;

private:
    bool initElemShow();
    void loadDataToShow();
    void updateMyChoiceShow();
    void updateChooseTextShow();
    void updateChooseListViewShow();
    void addOption(Widget* row, int option, int goodsId, int count);
    void updateChooseStatus();
    void onClickSwitchGoods(int slot);
    void onClickSelectGood(int option);
    void onClickConfrimBtn();
    void destroyThis();

    // Null when the gifts have been reloaded by another type's reply; the dialog closes then.
    static CustomGiftData* data();

    Node* bg = nullptr;
    Text* titleText = nullptr;
    ListView* itemList = nullptr;
    Widget *listCell = nullptr, *itemCell = nullptr;
    std::vector<GoodsElemSprite*> choices; // by slot
    std::vector<GoodsElemSprite*> options; // of the present slot
};
