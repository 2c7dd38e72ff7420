#pragma once

#include "ui/kit/ListLayer.h"

class GameBattleSelectSeidInfo;

struct GameBattleSelectSeidData {
    int iIndex = 0; // its place in the pool, or its key among the war cards
    int iSeid = 0;
    bool iIsSelected = false;
};

// The trial tower's cards, four to a row. A confirmed choice goes to the opener as a CardReport,
// and the list closes; the opener sends the request.
class GameBattleSelectSeidLayer : public ListLayer {
public:
    enum Kind {
        kForSlot,  // a card of the pool for a general; the value is his slot
        kNewPool,  // the war cards that make the new pool
        kGiveWay,  // the card that leaves a full pool; the value is the key of the offer
        kViewPool, // nothing to choose
    };

    static GameBattleSelectSeidLayer* create(int value, EventDelegate* delegate, int kind) {
        return createRef<GameBattleSelectSeidLayer>(value, delegate, kind);
    }
    const char* className() const override { return "GameBattleSelectSeidLayer"; }
    using ListLayer::init;
    bool init(int value, EventDelegate* delegate, int kind);

    // The card that the slot holds now, to compare with.
    void setCurSeidShow(int seid);
    // Null where there is none.
    const GameBattleSelectSeidData* getElemDataByIndex(int index) const;
    void cellTouchBack(int index);

private:
    int itemCount() const override { return static_cast<int>(cards.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override { cellTouchBack(index); }

    void initBaseData();
    void initBaseShow();
    void addHeader(Node* window);
    void updateRightShow();
    void mark(int index, bool chosen);
    void askToReport();
    std::map<int, int> report() const;

    int iValue = 0;
    int iKind = kViewPool;
    int iCurIdx = 0; // the card that the right side shows
    Weak<EventDelegate> opener;
    std::vector<GameBattleSelectSeidData> cards;
    GameBattleSelectSeidInfo* infoPanel = nullptr;
};
