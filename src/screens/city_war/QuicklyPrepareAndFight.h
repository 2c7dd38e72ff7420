#pragma once

#include "core/YxLayer.h"

class CityBattleResultLayer;
class PictureButton;
class SmallFaceSprite;

// One of the player's teams for the city war.
struct quickPrepareData {
    static quickPrepareData of(const Json::Value& team);

    std::map<int, int> heroes; // slot to hero id; below 1: nobody stands there
    int CE = 0;
    int formation = 0;
    int formationLv = 0;
    bool isOwn = false; // it holds a strongpoint
};

// The player's five teams for the city war. He forms and changes them here, or sends one of them
// against the strongpoint that he has chosen in a city.
class QuicklyPrepareAndFight : public YxLayer {
public:
    enum Mode { kPreparation, kAttack };
    static constexpr const char* kName = "QuicklyPrepareAndFight";

    // data: the result of "getPlayerCityNoun".
    static QuicklyPrepareAndFight* create(Json::Value data, int mode) {
        return createRef<QuicklyPrepareAndFight>(data, mode);
    }
    const char* className() const override { return "QuicklyPrepareAndFight"; }
    using YxLayer::init;
    bool init(const Json::Value& teamData, int wantedMode);

    // The target: who holds it, its city and its number from 1.
    void addFightInfo(const Json::Value& strongpointJson, int city, int number);
    // Hears after a victory which cities the player holds.
    void setEventDelegate(EventDelegate* map) { eventDelegate = map; }
    // The city's screen, which closes after a fight.
    void setParentEventDelegate(EventDelegate* city) { parentEventDelegate = city; }

    void childCallBack(Json::Value saved) override;          // the roster has saved a team
    void updateParentShow() override { removeFromParent(); } // the same, above a city's screen
    using YxLayer::childCallBack;

private:
    static constexpr int kTeams = 5, kPlaces = 5;
    struct Row {
        Node* oneSign = nullptr;
        Node* otherSign = nullptr;
        std::array<SmallFaceSprite*, kPlaces> faces{};
        Label* formation = nullptr;
        Sprite* ceSp = nullptr;
        Label* ceLabel = nullptr;
        Label* noTeam = nullptr;
        PictureButton* blue = nullptr;
        PictureButton* yellow = nullptr;
    };

    void initData();
    void initBaseShow();
    void addRow(Node* panel, int team);
    void addButtons(Row& row, int team);
    void updateShow();
    void showTeam(const Row& row, const quickPrepareData& team);
    bool isFormed(int team) const;

    void edit(int team, bool isFilled);
    void fight(int team);
    void takeFight(const std::map<int, int>& team, const Json::Value& result);

    Json::Value data;
    Mode mode = kPreparation;
    std::map<int, quickPrepareData> teams; // from 0
    std::array<Row, kTeams> rows;

    std::string targetName;
    int cityID = 0;
    int strongpoint = 0;
    Weak<EventDelegate> eventDelegate;
    Weak<EventDelegate> parentEventDelegate;
    Weak<Node> resultLayer; // covers the screen until the fight is decided
};
