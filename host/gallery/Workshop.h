// The workshop, opened at one of its functions, for the gallery and the tests.
#pragma once

#include "Gallery.h"
#include "screens/treasure_making/WorkshopPage.h"

class TreasureFunLayer;

struct WorkshopVisit {
    int function;
    std::vector<int> chosen{}; // goods ids of the veteran's treasures that lie in its slots
    WorkshopPage::Kind page = WorkshopPage::kTransformPage;
    int child = 0; // of a function with a sub-entry for each star or general
};

// Not yet opened.
TreasureFunLayer* workshopAt(const WorkshopVisit& visit);
//     const Gallery::Page wash("WashPane", {workshopState("已选", {kWashFunction, {120}})});
Gallery::State workshopState(const std::string& caption, const WorkshopVisit& visit);
// The net ids of the player's treasures with these goods ids, each another one, the most grown first.
std::vector<std::string> treasuresOf(const std::vector<int>& goodsIds);
