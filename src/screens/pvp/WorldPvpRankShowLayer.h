#pragma once

#include "screens/pvp/WorldPvpClock.h"
#include "screens/pvp/WorldPvpData.h"
#include "ui/kit/ListLayer.h"

class Countdown;

// The cross-server war's ranking, for who cannot fight in it: between two rounds the last one, with
// his own place; while he only watches, the present one. It asks for news every minute.
class WorldPvpRankShowLayer : public ListLayer {
public:
    enum Mode { kClosed, kWatching };

    // season: the result of "highGetInfo".
    static WorldPvpRankShowLayer* create(Json::Value season, int mode) {
        return createRef<WorldPvpRankShowLayer>(season, mode);
    }
    const char* className() const override { return "WorldPvpRankShowLayer"; }

    using ListLayer::init;
    bool init(const Json::Value& season, int mode);

    // Null for the empty line at the end.
    const WorldPvpRankData* getDataByIndex(int index) const;
    Mode getMode() const { return mode; }

private:
    int itemCount() const override;
    ListCell* makeCell() override;

    void initDate(const Json::Value& season);
    void initShow();
    void showAll();
    void showTitles();
    void showOwnLine();
    std::string timeText() const;
    void sendRequest();
    void takeNews(const Json::Value& season);

    Mode mode = kClosed;
    std::optional<WorldPvpRankData> own;
    std::vector<WorldPvpRankData> ranking;
    WorldPvpClock clock;

    Node* titleStrip = nullptr;
    Node* ownStrip = nullptr;
    Countdown* countdown = nullptr;
};
