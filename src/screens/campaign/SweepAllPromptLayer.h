#pragma once

#include "core/YxLayer.h"
#include "screens/campaign/SweepDialogParts.h"

// Sweeps the side maps that the player ticks: at once, through the opener's
// updateRTDate(warIds, dialog), or for nothing while he waits, one stage after another,
// with a list of what each has brought.
class SweepAllPromptLayer : public YxLayer {
public:
    static SweepAllPromptLayer* create(EventDelegate* delegate) { return createRef<SweepAllPromptLayer>(delegate); }
    const char* className() const override { return "SweepAllPromptLayer"; }

    using YxLayer::init;
    bool init(EventDelegate* opener);
    void onExit() override;
    void update(float seconds) override;
    // The answer of the confirmation.
    void updateRTDate(int answer) override;

private:
    void addFrame();
    void addTexts();
    void addResultList();
    void addButtons();
    void clickChooseAll();
    void clickCancleMenu();

    std::vector<int> eligibleStages() const;
    void updateTotalTime();
    void startHangUp();
    void startNextStage();
    void showHangUp(bool on);
    void SendNetRequest(const char* function, std::function<void(const Json::Value&)> onReply);
    void takeStage(const Json::Value& result);
    void addCustomWidget(int warId, const std::map<int, int>& goods);

    Weak<EventDelegate> delegate;
    MapChoice maps;
    bool allChosen = false;

    bool hangingUp = false; // from the start of a run to its end, also between two stages
    bool sweeping = false;  // the stage's time runs
    int curWarId = 0;
    std::optional<std::map<int, int>> waiting; // what waits on the server since a run has begun
    int stageSeconds = 0;
    float stageElapsed = 0;
    float hangUpSeconds = 0;
    int resultCount = 0;

    Node* background = nullptr;
    Label* tipLabel = nullptr;
    Label* progressLabel = nullptr;
    Label* estimateLabel = nullptr;
    Sprite* chooseAllCaption = nullptr;
    ListView* resultList = nullptr;
};
