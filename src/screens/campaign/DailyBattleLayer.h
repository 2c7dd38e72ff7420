#pragma once

#include "core/YxLayer.h"
#include "screens/campaign/StageMapFrame.h"
#include "screens/campaign/StageSlot.h"
#include "screens/county/CountyMaps.h"

using DailyBattleElem = StageSlot;

// The stages of one kind of daily map, a map at a time.
class DailyBattleLayer : public YxLayer {
public:
    // The types of their maps.
    enum Kind {
        kWeekly = 3,   // a map for each weekday, of whose stages one is fought
        kOnceADay = 4, // every stage once a day, after the one before it
        kUnlimited = 5,
    };

    // The stage is selected when the map that opens has it.
    static DailyBattleLayer* create(int kind, int warId) { return createRef<DailyBattleLayer>(kind, warId); }
    const char* className() const override { return "DailyBattleLayer"; }
    using YxLayer::init;
    bool init(int kind, int warId);

    // From the stage's dialog.
    void childCallBack(Json::Value report, Node* sender) override;
    // The answer of the sweep's confirmation.
    void updateRTDate(int confirmed) override;
    // Opens the current war's story or battle.
    void ChildCloseLayer(int) override;

private:
    static constexpr size_t kSlots = 8;

    void initDataElem();
    void initShowElem();
    void initBattleElemShow();

    CountyMaps::StageState stateOf(const NetWarInfo& war) const;
    void updateBattleMap(int warId);
    void showExtraTries();
    void select(size_t index);

    void clickPageBack(int step);
    void tapped(const Touch* touch);
    void SendNetRequest();

    int mapKind = 0;
    int weekDay = 1;
    std::vector<int> kindMaps;
    int curMapId = 0; // none when the kind has no map
    std::array<DailyBattleElem, kSlots> battleElems;
    size_t selectedIndex = 0;
    Weak<Node> keptDialog; // stays while its sweep is being confirmed

    StageMapFrame view;
    Label* extraLabel = nullptr;
};
