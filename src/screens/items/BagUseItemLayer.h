#pragma once

#include "core/YxLayer.h"
#include "screens/items/TreasureTransformData.h"

class TreasureBoxSprite;

// Uses an item of the backpack that needs a target: a ticket strengthens the treasure in the
// slot, a box gives the goods in it. It stays open for the next ticket, and closes after a box.
class BagUseItemLayer : public YxLayer {
public:
    // Null for goods that are neither.
    static BagUseItemLayer* create(int goodsId) { return createRef<BagUseItemLayer>(goodsId); }
    ~BagUseItemLayer() override;
    const char* className() const override { return "BagUseItemLayer"; }
    using YxLayer::init;
    bool init(int goodsId);
    void onEnter() override;

    // The treasure picker's answer: stars to its picks.
    void updateRTDate(std::map<int, std::map<int, int>> chosen) override;

private:
    enum class Use { toLevel, inRange, choice };
    static std::optional<Use> useOf(int goodsId);

    bool initElemShow();
    void loadDataToShow();
    void updateShow();
    const TreasureTransformData* pickedTreasure() const;
    void touchTreasureBoxCallBack();
    void onCallUpdateSelectShow();
    void onClickConfirmBtn();
    void sendStrenghthenRequest();
    void sendGoodsSelectRequest();
    void onStrengthened(const std::string& netId, const Json::Value& result);

    int ticketId = 0;
    Use use = Use::choice;
    TreasureGroups treasures;
    int starKey = 1;
    std::map<int, int> pick; // a place in the list of starKey, or a box's goods id, to a count
    TreasureBoxSprite* slot = nullptr;
    Text* textTitle = nullptr;
    Text* textRest = nullptr;
    Widget* btnConfirm = nullptr;
};
