#pragma once

#include "ui/kit/ListLayer.h"

// One fight of the arena, the glorious war or the cross-server war, as the player has seen it.
struct PvpDataElem {
    struct Side {
        std::string name;
        int formation = 0;
        int score = 0;             // that the fight has changed
        std::map<int, int> team{}; // place to hero id
    };

    void loadJson(const Json::Value& fight, int failBasicScore);

    int index = 0;
    Side own, enemy;
    bool isEnemy = false; // the other one attacked
    bool isWin = false;
    int round = 0, times = 0; // rounds and seconds that it took
    std::string time;         // how long ago it was
};

// The player's latest fights of one kind.
class PvpRecodeTableView : public ListLayer {
public:
    // Of a reply with a "list".
    static PvpRecodeTableView* create(Json::Value result) { return createRef<PvpRecodeTableView>(std::move(result)); }
    const char* className() const override { return "PvpRecodeTableView"; }
    using ListLayer::init;
    bool init(Json::Value result);

    // Null where there is none.
    const PvpDataElem* getElemByIndex(int index) const;

private:
    int itemCount() const override { return static_cast<int>(fights.size()); }
    ListCell* makeCell() override;

    void initElemData(const Json::Value& result);
    void initShowElem();

    std::map<int, PvpDataElem> fights; // by their "indx"
};

// Opens them, or says that there are none.
void openFightRecords(const Json::Value& result);
