#pragma once

#include <json/json.h>

// The rewards of one track, level by level.
struct ActivityBattleRewardData {
    struct Level {
        std::optional<int> needExp; // out of reach without it
        int showLevel = 0;          // 0 when no level begins with that experience
        bool isReachable = false;
        bool isReceived = false;
        std::map<int, int> goods; // id to count
    };

    bool isOpen = false;
    std::map<int, Level> levels; // from 0
};

struct ActivityBattleWarData {
    int warId = 0;
    int star = 0;
    std::map<int, int> openedBoxes;
    std::map<int, std::pair<int, int>> boxGoods; // chest on the battlefield to its goods id and count
};

// What the player has bought or opened with the stars of all wars.
struct StarData {
    int price = 0; // of one star, in gold
    int buyNum = 0;
    std::map<int, int> boxStar; // the thresholds whose chests he has opened
};

// The star-and-track event war as the server tells it. The event's screens share it.
class ActivityBattleData {
public:
    enum Track { kNormal, kHigh };

    // Null when it does not say whether the high track is bought.
    static std::shared_ptr<ActivityBattleData> of(const Json::Value& event);

    void takeReceived(const Json::Value& reply);
    void takeStars(const Json::Value& reply);
    // At once, with the levels that he has reached already.
    void openHighTrack();
    // All stars of its wars, with the bought ones.
    int starTotal() const;
    int mostStars() const;

    int lv = 0;
    int exp = 0;
    int time = 0; // seconds that were left
    std::string payId;
    std::map<int, int> expLevels; // experience to the level that it reaches
    std::vector<ActivityBattleWarData> wars;
    StarData stars;
    ActivityBattleRewardData rewardTracks[2];

private:
    void loadWars(const Json::Value& event);
    void loadTrack(Track track, const Json::Value& levels);
    void markReachable(ActivityBattleRewardData& track) const;
};

using EventBattleRecord = std::shared_ptr<ActivityBattleData>;
