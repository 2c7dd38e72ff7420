#pragma once

#include "core/YxLayer.h"

class StageMap;

// A city's stages on its map, ten to a page. A tap on one tells about it; the player can also begin the city anew.
// Once it is held for the week, only that is shown.
class DefensiveBattleChooseLayer : public YxLayer {
public:
    // onReset hears the stage that is fought next.
    static DefensiveBattleChooseLayer* create(int mapId, int curWarId, std::function<void(int)> onReset) {
        return createRef<DefensiveBattleChooseLayer>(mapId, curWarId, std::move(onReset));
    }
    const char* className() const override { return "DefensiveBattleChooseLayer"; }
    using YxLayer::init;
    bool init(int mapId, int currentWar, std::function<void(int)> heard);

private:
    bool isCityDone() const;
    void initBaseData();
    void addFrame();
    void addControls();
    void clickChooseMenu(int pages);
    void upDateShow();
    void sendRequest();
    void takeReset(const Json::Value& result);

    const NetDefensiveMap* city = nullptr;
    int curWarId = 0;
    int curPage = 0; // from 0
    std::vector<std::vector<int>> pageWars;
    std::function<void(int)> onReset;
    Sprite* bgSprite = nullptr;
    StageMap* stageMap = nullptr;
};
