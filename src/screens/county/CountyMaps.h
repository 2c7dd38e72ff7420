// What the county map shows: its maps by view, which stages are open, and where the player stands.
#pragma once

// One for each kind of map, 1 to 5 in this order.
enum CountyView { kCityView = 1, kSideView = 2, kWeekView = 5, kDailyView = 6, kEndlessView = 7 };

struct CountyPlace {
    CountyView view = kCityView;
    int mapId = 0;
    int warId = 0; // 0: none in particular
};

class CountyMaps {
public:
    struct StageState {
        bool isOpen = false;
        bool isPassed = false;
    };

    // weekDay: 1 for Monday.
    explicit CountyMaps(int weekDay);

    // In the order of their ids.
    static std::vector<const NetWarInfo*> stagesOf(int mapId);
    // Nothing for a stage that no view shows.
    static std::optional<CountyPlace> placeOf(int warId);

    int getWeekDay() const { return weekDay; }
    size_t countMaps(CountyView view) const { return mapsOf(view).size(); }
    // The map before (step -1) or after (1), round the ends.
    int neighbourOf(CountyView view, int mapId, int step) const;
    StageState stateOf(CountyView view, const NetWarInfo& war) const;

    // Where each view begins.
    CountyPlace startOf(CountyView view) const;
    // The cities, until the last of them is taken.
    CountyView firstView() const;
    bool isWeekEventOpen() const;
    int countOpenDailyStages() const;

private:
    const std::vector<int>& mapsOf(CountyView view) const;
    int firstMapOf(CountyView view) const;
    int weekMap() const;
    CountyPlace startOfCities() const;
    CountyPlace startOfSideStages() const;

    int weekDay;
    std::map<CountyView, std::vector<int>> mapIds;
};
