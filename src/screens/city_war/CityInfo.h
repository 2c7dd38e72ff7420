#pragma once

#include "screens/city_war/CityData.h"
#include "ui/kit/ListLayer.h"

class PictureButton;

// Who holds a strongpoint.
struct OccupyInfo {
    void load(const Json::Value& record);

    std::string guildName;
    std::string nickname;
    int CE = 0;
    bool isFriend = false;
};

// A city of the war: what it is like, and who holds its strongpoints. The player challenges one of
// their holders, or withdraws his own team.
class CityInfo : public ListLayer {
public:
    // The roster looks for a screen of this name after it has saved a team.
    static constexpr const char* kName = "CityInfoLayer";

    // result: that of "getCityDetails". delegate: the map, which hears which cities the player holds.
    static CityInfo* create(const CityData& city, Json::Value result, EventDelegate* delegate) {
        return createRef<CityInfo>(city, result, delegate);
    }
    const char* className() const override { return "CityInfo"; }
    using ListLayer::init;
    bool init(const CityData& shown, const Json::Value& result, EventDelegate* map);

    // Null for a strongpoint that the server has not told of.
    const OccupyInfo* getCityInfoByIdx(int index) const;
    void updateParentShow() override { removeFromParent(); } // a fight for one of them is over

protected:
    // A strongpoint that the server leaves out, since its holder can't be read, keeps its row.
    int itemCount() const override { return occupyInfos.empty() ? 0 : occupyInfos.rbegin()->first + 1; }
    ListCell* makeCell() override;
    void selectionChanged() override;

private:
    enum class Mode { none, challenge, withdraw };

    void LoadJsonData(const Json::Value& result);
    void initShow();
    void initLeftShow();
    void initRightShow();
    void addReward(Node* frame);
    void UpdateShow();

    void act();
    void challenge();
    void askToWithdraw();
    void takeTeams(const Json::Value& teams, int strongpoint);
    void withdraw();
    void takeWithdrawal(const Json::Value& result);

    CityData city;
    Weak<EventDelegate> delegate;
    std::map<int, Json::Value> strongpointJson; // both by their place from 0
    std::map<int, OccupyInfo> occupyInfos;
    int ownIdx = kNoItem; // the player's own strongpoint
    Mode mode = Mode::none;

    Sprite* panel = nullptr;
    Sprite* leftFrame = nullptr;
    Sprite* rightFrame = nullptr;
    PictureButton* actionButton = nullptr;
    Sprite* stationedSign = nullptr;
};
