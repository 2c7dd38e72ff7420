// The event wars of the city's list, with the list itself.
#include "gallery/Gallery.h"

#include "core/ChessApplication.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "net/ServerTool.h"
#include "screens/event_wars/ActivitiesRankLayer.h"
#include "screens/event_wars/ActivitiesRanklRewardLayer.h"
#include "screens/event_wars/ActivitiesReliveHeroLayer.h"
#include "screens/event_wars/ActivitiesWarRankRewardLayer.h"
#include "screens/event_wars/ActivityBattleMainLayer.h"
#include "screens/event_wars/ActivityBattleRewardBuyLayer.h"
#include "screens/event_wars/ActivityBoxWarLayer.h"
#include "screens/event_wars/ActivityPvpInfoLayer.h"
#include "screens/event_wars/ActivityPvpWarLayer.h"
#include "screens/event_wars/ActivtiesWarRank.h"
#include "screens/event_wars/GetStarLayer.h"
#include "screens/event_wars/NewActivityBattleLayer.h"
#include "screens/event_wars/SecretMainLayer.h"
#include "screens/event_wars/ShowActivityWarPopLayer.h"
#include "screens/guild/GuildTributeBoxLayer.h"

namespace {

using Kind = ActivitiesWarBaseData::Kind;
constexpr int kDay = 86400;

// Gives a moment counted from the server's clock, so end times agree with it even if the device's
// clock is off. A negative number gives a moment in the past.
int64_t in(int seconds) { return ServerTool::getInstance()->getServerTime() + seconds; }

// One has ended, and the last is still to come.
SecretMainLayer* longList() {
    Json::Value result;
    // Pairs of event kind and days left. Kind 3 with -1 gets an end time 86400 seconds ago, and
    // kind 4 with 5 gets one 432000 seconds ahead.
    for (const auto& [kind, days] : {std::pair{2, 3}, {3, -1}, {4, 5}, {0, 5}}) {
        // append returns a reference to the new element inside the array, so the two fields set
        // below land in the result itself.
        Json::Value& event = result["arr"].append(Json::objectValue);
        event["contentIMG"] = kind;
        event["endTime"] = Json::Int64(in(days * kDay));
    }
    return SecretMainLayer::create(result);
}

// The veteran's own event, as `change` would have it.
Gallery::State event(const char* caption, int kind, void (*change)(Json::Value& record),
                     Layer* (*open)(const EventWarRecord& event)) {
    // Asks for the veteran's events and opens a screen for those of the wanted kind. Nothing opens
    // if the reply holds none.
    return Gallery::action(caption, [=] {
        const auto onReply = [=](const Json::Value& result) {
            // The record is copied on purpose: the reply is const, and `change` has to write to
            // what it is given.
            for (Json::Value record : jsonMember(result, "arr")) {
                if (jsonInt(record, "contentIMG") != kind) continue;
                // The change must come before the event is built from the record, or the event
                // would not contain it.
                change(record);
                const auto event = std::make_shared<ActivitiesWarBaseData>(record);
                // Done before the screen is created, so that the screen gets an event already
                // prepared for battle.
                event->prepareBattle();
                openScreen(open(event));
            }
        };
        ITools::getInstance()->call("getActivitiesWarData", NetForm::ofPlayer(),
                                    Director::getInstance()->getRunningScene(), onReply);
    });
}

// Gives a screen's create the signature that event expects. A function pointer returning a derived
// type does not convert to one returning Layer*, so create cannot be passed by itself.
template <class Screen>
Layer* opened(const EventWarRecord& event) {
    return Screen::create(event);
}

// event calls its change function without testing for null, so a state that wants the server's
// record untouched passes this.
void leaveAsItIs(Json::Value&) {}

void winNormalStages(Json::Value& record) {
    int stars = 0;
    // The stars run 3, 2, 1 and start again: 7201 gets 3, 7202 gets 2, 7203 gets 1, 7204 gets 3,
    // and 7207 ends with 3. Stages with full and with partial stars thus appear together.
    for (int warId = 7201; warId <= 7207; ++warId) record["war_star"][std::to_string(warId)] = 3 - stars++ % 3;
    record["reward_star"] = parseJson(R"({"9998": [3, 6]})");
    // This writes to the shared history and not to the record, so the value remains after the
    // screen is closed.
    history->curWarId = 7205;
}
void winAllStages(Json::Value& record) {
    // Starts from the seven normal stages, then adds 7211 to 7213 with three stars each. The
    // current war set by the first step is replaced below by 7213, so the order matters.
    winNormalStages(record);
    for (int warId = 7211; warId <= 7213; ++warId) record["war_star"][std::to_string(warId)] = 3;
    history->curWarId = 7213;
}
void beatSomeTeams(Json::Value& record) { record["max_war"] = 50014; }
// Sets a high floor, a camp with three ids and seven fallen heroes. The revival page uses it as
// well, for the sake of hero_die.
void climb(Json::Value& record) {
    record["max_war"] = 50490;
    record["seid_war"] = parseJson(R"({"camp": 3, "seidArr": [3121, 3122, 3126]})");
    record["hero_die"] = parseJson("[1, 2, 3, 5, 8, 13, 21]");
}
void finishClimb(Json::Value& record) {
    record["max_war"] = 50509;
    // Half a day ahead, 43200 seconds, so the event is in its last hours and not yet past its end
    // time.
    record["endTime"] = Json::Int64(in(kDay / 2));
}

// Shows the ranking either during the event or at the time of rewards. The list comes from the
// server, but the event is made here and carries just the two fields set below.
Gallery::State ranking(const char* caption, bool isOver) {
    return Gallery::action(caption, [isOver] {
        // The reply is taken by value because the finished state writes its own rank into it.
        const auto onReply = [isOver](Json::Value result) {
            const auto event = std::make_shared<ActivitiesWarBaseData>(Json::Value());
            // A finished ranking still has half a day before its end time, a running one has three
            // days. The rank flag, not the time, is set directly from isOver.
            event->endTime = in(isOver ? kDay / 2 : 3 * kDay);
            event->rank = isOver;
            // The fourth entry of the list stands in as the player's own, which gives the reward
            // state a rank to show.
            if (isOver) result["myRank"] = result["arr"][3];
            openScreen(ActivitiesRankLayer::create(result, event));
        };
        ITools::getInstance()->call("getActivitiesRank", NetForm::ofPlayer().add("aid", 503),
                                    Director::getInstance()->getRunningScene(), onReply);
    });
}

// The star-and-track war, which nothing in the game opens.
Gallery::State starTrack(const char* caption, bool isAdvanced, Layer* (*open)(const Json::Value& event)) {
    return Gallery::action(caption, [=] {
        // Taken by value, so the advanced state can change the reply before it is opened.
        const auto onReply = [=](Json::Value result) {
            if (isAdvanced) {
                int stars = 3;
                // The wars are changed in place through the reference, in the order of the list:
                // the first gets 3 stars, the second 2 and the third 1.
                for (Json::Value& war : result["curWarID"]) war["star"] = stars--;
                result["exp"] = 650;
                result["lv"] = 6;
                // These fields and the two arrays describe a player at level 6 who has bought or
                // collected part of the rewards. They go in before open, which reads the finished
                // reply.
                result["orderStatu"] = 1;
                result["normalStatu"] = parseJson("[1, 2]");
                result["boxStar"] = parseJson("[3]");
            }
            openScreen(open(result));
        };
        ITools::getInstance()->call("getStarTrackWar", NetForm::ofPlayer(), Director::getInstance()->getRunningScene(),
                                    onReply);
    });
}
Layer* openTrack(const Json::Value& event) { return NewActivityBattleLayer::create(event); }
Layer* openTrackWars(const Json::Value& event) {
    // The layer takes the pointer made by ActivityBattleData::of, while the sale below takes the
    // object it points to. The empty function is a callback with nothing to do in the gallery.
    return ActivityBattleMainLayer::create(ActivityBattleData::of(event), [] {});
}
Layer* openTrackSale(const Json::Value& event) {
    return ActivityBattleRewardBuyLayer::create(*ActivityBattleData::of(event), [] {});
}

// The first state lets the server fill the list, the second fills it from longList without a
// request.
const Gallery::Page list("SecretMainLayer",
                         {Gallery::action("战役", [] { GetNetDateTool::getInstance()->sendActivityWarRequest(0); }),
                          Gallery::screen("多页", longList)});
// Three stages of progress over the same server record: untouched, normal stages won, and the
// advanced ones won too.
const Gallery::Page starBoxes("ActivityBoxWarLayer",
                              {event("初入", Kind::kStarBoxWar, leaveAsItIs, opened<ActivityBoxWarLayer>),
                               event("普通", Kind::kStarBoxWar, winNormalStages, opened<ActivityBoxWarLayer>),
                               event("精英", Kind::kStarBoxWar, winAllStages, opened<ActivityBoxWarLayer>)});
// The same war, 7201, is shown twice; only the second argument tells conditions from progress.
const Gallery::Page stars("GetStarLayer", {Gallery::screen("条件", [] { return GetStarLayer::create(7201, 0); }),
                                           Gallery::screen("进度", [] { return GetStarLayer::create(7201, 1); })});
const Gallery::Page chest("GuildTributeBoxLayer", {Gallery::screen("预览", [] {
                              return GuildTributeBoxLayer::create({{5001, 50}, {5002, 20000}, {5013, 3}, {101, 1}});
                          })});
const Gallery::Page teams("ActivityPvpWarLayer",
                          {event("初入", Kind::kPvpWar, leaveAsItIs, opened<ActivityPvpWarLayer>),
                           event("次页", Kind::kPvpWar, beatSomeTeams, opened<ActivityPvpWarLayer>)});
// The opponent is taken from the event's current war, read after prepareBattle has run. The return
// type is spelled out so that the lambda converts to the plain function pointer.
const Gallery::Page team("ActivityPvpInfoLayer",
                         {event("对手", Kind::kPvpWar, leaveAsItIs, [](const EventWarRecord& event) -> Layer* {
                             return ActivityPvpInfoLayer::create(event, event->curWarid);
                         })});
// The last two differ in floor and time: climb stops at 50490 and keeps the server's end time,
// finishClimb reaches 50509 and sets its own.
const Gallery::Page floors("ActivtiesWarRank", {event("初入", Kind::kRankWar, leaveAsItIs, opened<ActivtiesWarRank>),
                                                event("高层", Kind::kRankWar, climb, opened<ActivtiesWarRank>),
                                                event("关闭", Kind::kRankWar, finishClimb, opened<ActivtiesWarRank>)});
const Gallery::Page track("NewActivityBattleLayer",
                          {starTrack("初入", false, openTrack), starTrack("进阶", true, openTrack)});
const Gallery::Page trackWars("ActivityBattleMainLayer",
                              {starTrack("初入", false, openTrackWars), starTrack("得星", true, openTrackWars)});
const Gallery::Page trackSale("ActivityBattleRewardBuyLayer", {starTrack("购买", false, openTrackSale)});
// The callback takes the number bought and drops it, so nothing is paid from here.
const Gallery::Page starSale("ShowActivityWarPopLayer", {Gallery::screen("购买星", [] {
                                 return ShowActivityWarPopLayer::create(5, 50, [](int) {});
                             })});
// The first state has the seven fallen heroes put in by climb, the second shows the record as the
// server sends it.
const Gallery::Page revival("ActivitiesReliveHeroLayer",
                            {event("阵亡", Kind::kRankWar, climb, opened<ActivitiesReliveHeroLayer>),
                             event("无人", Kind::kRankWar, leaveAsItIs, opened<ActivitiesReliveHeroLayer>)});
const Gallery::Page ranks("ActivitiesRankLayer", {ranking("进行中", false), ranking("领奖", true)});
const Gallery::Page floorRewards("ActivitiesRanklRewardLayer",
                                 {event("楼层", Kind::kRankWar, leaveAsItIs, opened<ActivitiesRanklRewardLayer>)});
// The rank 12 is fixed here, while the rewards come from the event built from the server's record.
const Gallery::Page rankRewards("ActivitiesWarRankRewardLayer",
                                {event("名次", Kind::kRankWar, leaveAsItIs, [](const EventWarRecord& event) -> Layer* {
                                    return ActivitiesWarRankRewardLayer::create(12, event->rankRewardJson);
                                })});

} // namespace
