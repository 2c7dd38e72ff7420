#pragma once

#include "core/YxLayer.h"
#include "screens/guild/GuildFBElem.h"

class GuildFBSCVLayer;

// The guild's boss war: a strip of cards, one for each war. Opened over the guild hall, which
// hears of the vitality that an opening has cost. A fight leads to the roster, and back to a
// new copy of this screen.
class GuildFBListLayer : public YxLayer {
public:
    // result: of "getGuildBossInfo". What it hands out is booked here and shown on entering.
    static GuildFBListLayer* create(Json::Value result, EventDelegate* opener) {
        return createRef<GuildFBListLayer>(std::move(result), opener);
    }
    const char* className() const override { return "GuildFBListLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& result, EventDelegate* hall);
    void onEnter() override;

    enum Request { kOpenWar = 1, kRanking, kFightStatus };
    void sendNetRequest(int kind, int index);
    // What the cards and the boss details report, by its "type".
    void childCallBack(Json::Value report) override;
    Json::Value getDelegateData(int key) override;
    void loadfightInfoData(const Json::Value& fightInfo);

    const std::map<int, GuildFBElem>& getWars() const { return wars; }

private:
    void initWarData(const Json::Value& result);
    void initElemShow();
    void warOpened(int index, const Json::Value& result);
    void fight(int index);
    void lookAnew();
    void showBossGoods();

    std::map<int, GuildFBElem> wars; // by card
    GuildFBSCVLayer* container = nullptr;
    Weak<EventDelegate> opener;
    std::optional<Json::Value> bossGoods; // until they have been shown
};
