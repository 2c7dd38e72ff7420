#pragma once

#include "core/YxLayer.h"
#include "screens/city_war/CityData.h"

// The map of the city war: which cities the player holds, what they bring him, and how many of his
// teams are out. A tap on a city opens it. It stays open below the war's other screens, which tell
// it what has changed.
class CityBattleMainLayer : public YxLayer {
public:
    // result: that of "getMyCityInfo".
    static CityBattleMainLayer* create(Json::Value result) { return createRef<CityBattleMainLayer>(result); }
    CityBattleMainLayer();
    ~CityBattleMainLayer() override;
    const char* className() const override { return "CityBattleMainLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& result);

    // Of a held city's flag (1) and fire (2).
    static float getAniSize(int sizeClass, int kind);

    void onEnter() override;
    void onExit() override;
    void updateShow(int) override { showBalances(); }
    void updateRTDate(std::map<int, int> held) override; // he holds these cities now
    void updateMoneyShow() override;                     // the poll has come: the held cities pay
    void updateMoneyShow(std::string) override { showBalances(); }
    using YxLayer::updateRTDate;
    using YxLayer::updateShow;

private:
    struct CityNodes {
        Sprite* cityMask = nullptr;
        Sprite* cityName = nullptr;
        Armature* ani = nullptr;
        Node* particle = nullptr;
        Vec2 buttonPosition, namePosition;
    };

    // --- building ---------------------------------------------------------
    void LoadJsonData(const Json::Value& result);
    void initCityData();
    void initBaseShow();
    void addCity(int index);
    void addMoneyRow();
    void addOutputPanel();
    void addFunctionButtons();
    void addClock();
    void showClockAtEnd();
    void addTopAnimature();

    // --- time -------------------------------------------------------------
    void GetEndTime();
    void updateTime();
    void updateCd(float);

    // --- what happens -----------------------------------------------------
    void onEvent(EventCustom* event);
    void requestCity();
    void refresh();
    void showBalances();
    void showTeamsOut();
    void showOutput();
    void showHeld(const CityNodes& city, bool isHeld);
    void showFlyMoney(int index);
    bool isHeld(const CityData& city) const;

    int selectedCity = -1; // its index
    std::map<int, int> heldCities;
    std::map<int, CityData> cities; // by their place in the table
    std::map<int, CityNodes> cityNodes;
    std::vector<RefPtr<CustomListener>> eventListeners;

    Sprite* background = nullptr;
    Label *silverLabel = nullptr, *goldLabel = nullptr, *jadeLabel = nullptr;
    Label* cityBattleTitle = nullptr;
    Label* battleTimeTxt = nullptr;
    Label* timeBattle = nullptr;
    Label* outputLabel = nullptr;
    Label* collectedLabel = nullptr;
    Sprite* clockSp = nullptr;
    Label* clockTime = nullptr;
    Node* coinLayer = nullptr;
    Vec2 coinTarget;
    std::string outputText, collectedText;
    int hours = 0, minutes = 0, seconds = 0; // until the war closes
};
