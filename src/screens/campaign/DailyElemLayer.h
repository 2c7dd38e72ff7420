#pragma once

#include "core/YxLayer.h"

// The daily battles: a card for each of their maps, three to a page. A card opens its map's
// stages. It asks the server for nothing.
class DailyElemLayer : public YxLayer {
public:
    ~DailyElemLayer() override;
    const char* className() const override { return "DailyElemLayer"; }

    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(Touch* touch, Event*) override;
    void onTouchMoved(Touch* touch, Event*) override;
    void onTouchEnded(Touch*, Event*) override;
    void onTouchCancelled(Touch*, Event*) override { scaleTouchedCard(1); }

    // A page that is not there changes nothing.
    void reloadList(int page);

private:
    static constexpr int kNoCard = -1;

    void initData();
    void addBackground();
    void addArrows();
    Sprite* addCard(const NetMapName& map, int place);
    void scaleTouchedCard(float scale);
    void clickPagingBack(int step) { reloadList(curPage + step); }
    void clickMenuCallBack() { removeFromParent(); }
    void dailyInfoClose() { reloadList(curPage); }

    int curPage = 0;
    int touchedTag = kNoCard;
    std::vector<int> dailyMapIds;
    std::map<int, Node*> elemNodes; // the page's cards by their tags, which count the maps from 1
};
