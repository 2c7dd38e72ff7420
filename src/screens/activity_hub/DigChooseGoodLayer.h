#pragma once

#include "screens/activity_hub/GoodsPicks.h"
#include "ui/kit/ListLayer.h"

class PictureButton;
class TabBar;

// Asks which goods a floor of the treasure dig shall hide: some of each group, a group at a
// time. Below stand the picks so far.
class DigChooseGoodLayer : public ListLayer {
public:
    // onChosen hears the numbers of the goods, counted from 1, in the order of the picks.
    using Chosen = std::function<void(const std::vector<int>&)>;
    static DigChooseGoodLayer* create(const std::vector<ActiveGoods>& goods, const std::vector<DigGroup>& groups,
                                      Chosen onChosen) {
        return createRef<DigChooseGoodLayer>(goods, groups, std::move(onChosen));
    }
    const char* className() const override { return "DigChooseGoodLayer"; }
    using ListLayer::init;
    bool init(const std::vector<ActiveGoods>& goods, const std::vector<DigGroup>& groups, Chosen onChosen);

    // Null for a place that is still free.
    const ActiveGoods* getPick(int place) const;

private:
    int itemCount() const override { return picks.wantedCount(); }
    ListCell* makeCell() override;

    void addGroupFrame();
    void addPickFrame();
    void addFoot();
    void updateGoodShow();
    void addGoods(int number, const Vec2& place);
    void tapGoods(int number);
    void updateRewardShow();
    void clickChooseMenu(int step);
    void confirm();

    std::vector<ActiveGoods> rewardGoods;
    GoodsPicks picks;
    Chosen onChosen;
    int curGroup = 0;
    bool viewMode = false; // a tap tells about the goods

    Sprite* ground = nullptr;
    Sprite* groupFrame = nullptr;
    Node* goodsNode = nullptr;
    std::map<int, Sprite*> pickMarks; // of the shown group, by the goods' numbers
    Label* upTitleLab = nullptr;
    Label* upTipLab = nullptr;
    PictureButton* mallItem = nullptr;
};
