#pragma once

#include "screens/challenges/Journey.h"
#include "ui/kit/ListLayer.h"

// The road on the journey's screen, with a city for each stage of one difficulty. A city shows
// who waits in it, and is grey once it was won this week. The whole road is one cell.
class ThousandCityListTableView : public ListLayer {
public:
    static ThousandCityListTableView* create(JourneyStages stages, int hardMode) {
        return createRef<ThousandCityListTableView>(std::move(stages), hardMode);
    }
    static ThousandCityListTableView* create(const std::vector<int>& first, const std::vector<int>& second,
                                             const std::vector<int>& third, int hardMode) {
        return create({{0, first}, {1, second}, {2, third}}, hardMode);
    }
    ThousandCityListTableView() : ListLayer(false) {}
    const char* className() const override { return "ThousandCityListTableView"; }

    using ListLayer::init;
    bool init(JourneyStages stages, int hardMode);
    // The tutorial opens the journey's first stage.
    void childCallBack(Json::Value message) override;

    void selHardMode(int hardMode, bool reload);
    void resetTableView() { reloadFromStart(); }
    const std::vector<int>& shownStages() { return mHardWarMap[iHardMode]; }

private:
    int itemCount() const override { return 1; }
    ListCell* makeCell() override;

    JourneyStages mHardWarMap;
    int iHardMode = 0;
};
