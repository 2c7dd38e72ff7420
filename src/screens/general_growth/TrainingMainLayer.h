#pragma once

#include "screens/general_growth/TrainingData.h"
#include "ui/kit/ListLayer.h"

class Countdown;
class PictureButton;
class TabBar;

// The three training grounds, each for some job classes, whose generals its level makes
// stronger. The reply to getTrainInfo opens it. Levels and experience are the server's: the
// screen shows what the replies say.
class TrainingMainLayer : public ListLayer {
public:
    static TrainingMainLayer* create(const Json::Value& result) { return createRef<TrainingMainLayer>(result); }
    const char* className() const override { return "TrainingMainLayer"; }
    using ListLayer::init;
    bool init(const Json::Value& result);

    // The job class at that place of the chosen ground; 0 when there is none.
    int getDataByIndex(int position) const;

    // The list of types has chosen one: starts it.
    void popLayerCallBack(int typeId, int row) override;
    // The player has agreed to the price: finishes at once.
    void updateState() override;

private:
    int itemCount() const override;
    ListCell* makeCell() override;

    void addGrounds();
    void addLevelBox();
    void addBonusBox();
    void addButtons();
    void addProgress();

    void takeReport(const Json::Value& result);
    void send(const char* function, const char* tag, const NetForm& form);
    int64_t serverTimeMs() const;

    void updateShow();
    void showGround(const TrainingNetData& ground);
    void showRules() const;
    void offerQuickFinish();

    std::map<int, TrainingNetData> slots;
    int curSlot = 1;
    int quickCount = 0;       // quick finishes left today
    int64_t clockAheadMs = 0; // of the last reply's clock, over the one that the login set

    struct BonusRow {
        Label* percent = nullptr;
        Sprite* arrow = nullptr;
    };
    Sprite* panel = nullptr;
    std::array<Sprite*, kTrainingGrounds> runningMarks{};
    std::array<BonusRow, 2> bonusRows{};
    Label* expLabel = nullptr;
    Label* levelLabel = nullptr;
    Label* capLabel = nullptr;
    PictureButton* trainButton = nullptr;
    PictureButton* quickButton = nullptr;
    Node* progress = nullptr; // the rate and the time left
    Countdown* countdown = nullptr;
};
