#pragma once

#include "core/YxLayer.h"

// The arena, or the glorious war: the player's division, the battlefield, and three opponents of whom he
// challenges one. From here he also sets his defence, buys challenges and reads rankings, records and rules.
// It shows one reply of the server; after a fight it is opened anew.
class PvpMainLayer : public YxLayer {
public:
    enum Kind { kArena = 0, kGloriousWar = 1 };

    // Of the reply to "arenaGetInfo" or "gloriousGetInfo".
    static PvpMainLayer* create(Json::Value info, int kind) { return createRef<PvpMainLayer>(std::move(info), kind); }
    const char* className() const override { return "PvpMainLayer"; }
    using YxLayer::init;
    bool init(Json::Value result, int wantedKind);

    // The ball of the generals' task is tapped.
    void updateShow(int what) override;
    // The roster has raised a formation.
    void updateRTDate(std::map<int, int> levels) override { formationLevels = std::move(levels); }
    // What it costs to buy challenges, and the player's consent.
    void SetPopLayerElement(Sprite* question) override;
    void RunFunction(int) override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    static constexpr int kCards = 3, kNoCard = -1;

    // --- building ---------------------------------------------------------
    void initElemShow();
    void addDivision(Node* panel);
    void addOpponents(Node* panel);
    void addOpponent(Node* panel, int index);
    void addOwnRecord(Node* panel);
    void addFunctions(Node* panel);
    void showChallengesLeft();

    // --- what the buttons do ----------------------------------------------
    void openDefence();
    void challenge();
    void openRoster(int mode, const Json::Value& own);
    void openRecords();
    void openShop();
    void openRules();

    Json::Value info;
    int kind = kArena;
    std::map<int, int> formationLevels;
    int dayLeftCount = 0, basicCount = 0, buyCount = 0;
    int pressedCard = kNoCard, selectedCard = 1;

    Label* countLabel = nullptr;
    Sprite* cards[kCards] = {};
    Sprite* cardMarks[kCards] = {}; // around the selected one
};
