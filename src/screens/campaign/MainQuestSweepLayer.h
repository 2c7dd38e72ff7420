#pragma once

#include "core/YxLayer.h"
#include "screens/campaign/SweepDialogParts.h"

// A stage in the server's queue of idle sweeps.
struct WarSweepData {
    int warId = 0;
    double resultTime = 0; // when it is done, in seconds
    int count = 0;         // 0: the queue holds the day's play of it
    int status = 0;        // 0 while it runs
};

// Sweeps whole chapters: the player ticks them, and the opener gets their stages in
// updateRTDate(warIds, screen). While the server has a queue of idle sweeps it counts that
// down instead, and lets the player cancel or collect it.
class MainQuestSweepLayer : public YxLayer {
public:
    // result: of "getWaitWarIDsData". mode: 1 lists the hard chapters.
    static MainQuestSweepLayer* create(const Json::Value& result, EventDelegate* opener, int mode) {
        return createRef<MainQuestSweepLayer>(result, opener, mode);
    }
    const char* className() const override { return "MainQuestSweepLayer"; }

    using YxLayer::init;
    bool init(const Json::Value& result, EventDelegate* delegate, int mode);
    // The answer of the confirmation.
    void updateRTDate(int answer) override;

private:
    enum Ending { kCollect = 0, kCancel = 1 };

    void loadJsonData(const Json::Value& result);
    void initShow(int mode);
    void addButtons();
    Label* addLine(const char* key, const char* valueName, float belowTop);
    void updataShow();
    void showCountdown();
    void updateTime(float);
    void tickAll(bool on);
    void close();
    void SendSweepNetRequest(Ending ending);
    void takeSettled(const Json::Value& result);

    Weak<EventDelegate> opener;
    std::vector<WarSweepData> waitWars; // in the order in which they end; empty without an idle sweep
    size_t current = 0;                 // the one that is counted down; beyond the last when all are done
    double serverTime = 0;              // at the reply
    int elapsedSeconds = 0;

    Sprite* frame = nullptr;
    MapChoice maps;
    Node* choosing = nullptr; // what shows without an idle sweep
    Node* waiting = nullptr;  // and with one
    PictureButton* chooseAllItem = nullptr;
    PictureButton* notChooseAllItem = nullptr;
    Label* timeLab = nullptr;
    Label* warTimeLab = nullptr;
    Label* nameLab = nullptr;
};
