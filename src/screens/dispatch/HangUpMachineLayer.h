#pragma once

#include "screens/dispatch/HangUpStages.h"
#include "ui/kit/ListLayer.h"

class HangUpStateList;
class PictureButton;
class SmallFaceSprite;

// Where the player leaves up to three generals on each side stage for some hours. At the left are the
// maps, in the middle a map's stages, at the right whom the selected stage takes.
class HangUpMachineLayer : public ListLayer {
public:
    // The opener's updateState hears of every change. data: what the server answers to "unonlineHoldOnData".
    static HangUpMachineLayer* create(EventDelegate* opener, int stateId, Json::Value data) {
        return createRef<HangUpMachineLayer>(opener, stateId, data);
    }
    const char* className() const override { return "HangUpMachineLayer"; }
    using ListLayer::init;
    bool init(EventDelegate* opener, int stateId, const Json::Value& data);

    const HangUpStages& getStages() const { return stages; }
    int getWarId(int row) const { return warIds.at(row); }
    // A row's countdown has ended.
    void showStatus();

    // The other map of that number was tapped.
    void updateShow(int stateId) override;
    using ListLayer::updateShow;
    // The roster hands over the team for the selected stage.
    void updateRTDate(std::map<int, int> picks) override;
    using ListLayer::updateRTDate;

private:
    void initBaseShow();
    void initChoiceInfoShow();
    void initInfoShow();
    void addFaces();
    void updateInfoShow();
    void updateCityMenuShow();
    int itemCount() const override { return static_cast<int>(warIds.size()); }
    ListCell* makeCell() override;
    std::string itemId(int row) const override { return std::to_string(warIds.at(row)); }
    void selectionChanged() override;
    void itemTapped(int row) override;

    std::vector<int> stagesWith(HangUpStages::Status status) const;
    void openRoster();
    void startOrStop();
    void startOrStopAll();
    void collectAll();
    void askToWithdraw(const char* question, const std::vector<int>& chosen);
    void offerDispatch(const std::vector<int>& chosen);
    void sendStart(const std::vector<int>& chosen);
    void sendWithdrawal(const std::vector<int>& chosen);
    void sendSettlement(const std::vector<int>& chosen);
    void showReply();

    HangUpStages stages;
    std::vector<int> warIds; // of the shown map
    int curWarId = 0;
    Weak<EventDelegate> parentDelegate;
    Sprite* bgPanel = nullptr;
    std::array<SmallFaceSprite*, 3> faces{};
    CheckBox* ticketBox = nullptr;
    Label* ticketLabel = nullptr;
    PictureButton *fightButton = nullptr, *oneKeyButton = nullptr;
};
