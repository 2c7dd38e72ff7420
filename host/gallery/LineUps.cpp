// The athletics arena's set-ups, on what the server offers the veteran, and the widgets of
// the roster's panel.
#include "data/GameIds.h"
#include "host/gallery/Gallery.h"
#include "model/AthleticsDataManager.h"
#include "screens/general_growth/PvpPopLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/generals/ArmyCapabilitySprite.h"
#include "ui/generals/HpMpInfoSprite.h"

namespace {

using SetUp = std::function<void(AthleticsDataManager&, const Json::Value& info)>;

// Does what the arena's main screen does before it opens the roster.
Gallery::State afterInfo(const char* caption, SetUp setUp) {
    // The set-up is copied into both lambdas, because the answer comes after this function and the
    // action itself have returned.
    return Gallery::action(caption, [setUp] {
        AthleticsDataManager* athletics = AthleticsDataManager::getInstance();
        // The roster is made in the answer's handler and not after the call, as its line-ups come
        // from what loadData takes out of the answer.
        ITools::getInstance()->call("getMyBloodInfo", NetForm::ofPlayer().add("flag", 0), athletics,
                                    [athletics, setUp](const Json::Value& info) {
                                        // Set before the set-up runs, so that the roster is not
                                        // made under the type of an earlier battle.
                                        history->battleType = kNoBattle;
                                        athletics->loadData(info);
                                        // Hands on the raw answer beside the loaded manager:
                                        // defence needs only the manager, attack passes the answer
                                        // to the roster as well.
                                        setUp(*athletics, info);
                                    });
    });
}

Gallery::State defence(const char* caption, int number) {
    // The number goes into the shared manager before the roster is made and filled, so the order
    // of these lines matters. Line-ups count from 1 here.
    return afterInfo(caption, [number](AthleticsDataManager& athletics, const Json::Value&) {
        athletics.defenceLineupNo = number;
        ActorListLayer* roster = ActorListLayer::create(kAthleticsDefenceRoster, true, 0);
        roster->addAthleticDefensiveData();
        openScreen(roster);
    });
}

// rank: for which the opponent passes, where it is not to be his own.
Gallery::State attack(const char* caption, int rank) {
    // Takes the answer by value, unlike the SetUp type, so that the rank can be changed in a copy
    // without touching the server's answer.
    return afterInfo(caption, [rank](AthleticsDataManager& athletics, Json::Value info) {
        athletics.enemyIndex = athletics.attackLineupNo = 1;
        // A player who has not yet set an attacking line-up borrows the defending ones. They are
        // written to the shared manager, not only to this roster.
        if (athletics.attackLineups.empty()) athletics.attackLineups = athletics.defenceLineups;
        // The key "1" is the same opponent that enemyIndex has just picked. With 51 his rank
        // becomes 51 before the roster reads the answer; with 0 the server's rank stays.
        if (rank > 0) info["enemy"]["1"]["rank"] = rank;
        ActorListLayer* roster = ActorListLayer::create(kAthleticsAttackRoster, true, 0);
        roster->addAthleticDispatchData(info);
        openScreen(roster);
    });
}

const Gallery::Page kAthletics("AthleticsDataManager", {defence("防守阵容一", 1), defence("防守阵容二", 2),
                                                        attack("挑战", 0), attack("阵容公开", 51)});

// The lowest and the highest step, to show the window at both ends.
const Gallery::Page kRaise("PvpPopLayer",
                           {Gallery::screen("首级", [] { return PvpPopLayer::create(0, 1, nullptr); }),
                            Gallery::screen("末级", [] { return PvpPopLayer::create(19, 6, nullptr); })});

const Gallery::Page kBars("HpMpInfoSprite",
                          {{"简", [] { return HpMpInfoSprite::create(1, true, HpMpInfoSprite::kNarrowBars); }},
                           {"全", [] { return HpMpInfoSprite::create(6, false, 100); }}},
                          3);

// The first two states take their last argument from the sprite's own constants and leave both
// flags off; the third turns both on and passes 100.
const Gallery::Page kValues(
    "ArmyCapabilitySprite",
    {{"最小", [] { return ArmyCapabilitySprite::create(1, false, false, ArmyCapabilitySprite::kSmallestRows); }},
     {"小", [] { return ArmyCapabilitySprite::create(2, false, false, ArmyCapabilitySprite::kSmallRows); }},
     {"全", [] { return ArmyCapabilitySprite::create(3, true, true, 100); }}},
    3);

} // namespace
