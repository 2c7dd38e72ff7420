#pragma once

#include "model/AcSpecificData.h"

// The hero training of the month event: the generals on offer, and the one who is being trained.
class AcActorTrainingData : public AcSpecificData {
public:
    static constexpr int kNobody = -1;

    void loadJson(const Json::Value& data) override;
    // A second tap on the same general takes the first back.
    void onClickActor(int index) { clickedHeroIndex = clickedHeroIndex == index ? kNobody : index; }
    void selectHero(int heroId);
    int heroAt(int index) const; // 0 for nobody

    int64_t trainingEndTime = 0;  // in server seconds
    std::map<int, int> heroIdMap; // position to hero id
    int clickedHeroIndex = kNobody;
    int selectedHeroIndex = kNobody; // who is being trained
};
