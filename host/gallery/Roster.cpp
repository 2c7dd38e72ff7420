// The roster in each of its modes. What the modes' own screens hand in is made here of the
// records of the veteran and the rivals.
#include "data/GameIds.h"
#include "host/gallery/Gallery.h"
#include "model/AthleticsDataManager.h"
#include "net/ServerTool.h"
#include "screens/roster/ActorListLayer.h"
#include "server/BossHunts.h"
#include "server/Equipment.h"
#include "server/LineUps.h"
#include "server/SamplePlayers.h"

namespace {

using Ids = std::map<int, int>;
using SetUp = std::function<void(ActorListLayer*)>;

constexpr int kArenaWar = 4000, kRoomWar = 50000;
constexpr int kSteps = 3;

const Json::Value& veteran() {
    static const Json::Value record = veteranRecord(0, 0);
    return record;
}

// Those whom the server offers the veteran, by step from 1.
const Json::Value& opponent(int step) {
    static const std::vector<Json::Value> offered = [] {
        std::vector<Json::Value> rivals, found;
        for (int index = 0; index < kRivals; ++index) rivals.push_back(rivalRecord(index, 0, 0));
        std::vector<const Json::Value*> everybody;
        for (const Json::Value& rival : rivals) everybody.push_back(&rival);
        for (const Json::Value* rival : opponentsOf(veteran(), everybody)) found.push_back(*rival);
        return found;
    }();
    return offered.at(step - 1);
}

Json::Value defence(const Json::Value& player) { return describeSide(player, defenceOf(player, "arena"), "arena"); }

Json::Value ownLineUp() {
    const Json::Value side = defence(veteran());
    Json::Value own;
    own["fightHeroes"] = side["pos"];
    own["type"] = side["type"];
    return own;
}

// As the arena tells them by step, and the cross-server war in a list.
Json::Value opponents() {
    Json::Value info;
    info["id"] = "gallery";
    for (int step = 1; step <= kSteps; ++step) {
        Json::Value side = info[Fmt("step%d", step)] = defence(opponent(step));
        info[Fmt("stepScore%d", step)] = 5 * (kSteps + 1 - step);
        side["heroes"] = side["pos"];
        side["serverName"] = "群雄逐鹿";
        info["arr"].append(side);
    }
    return info;
}

// Under the names that the towers and the city war give the members.
Json::Value defender(const Json::Value& player) {
    Json::Value side = defence(player);
    side["name"] = side["nickname"];
    side["heros"] = side["heroArr"] = side["pos"];
    side["formationId"] = side["type"];
    side["formationLv"] = side["lv"];
    return side;
}

// The grades of the veteran's five strongest, so that his line-up meets them.
void limitGrades() {
    std::multiset<int, std::greater<>> grades;
    for (const int heroId : defenceOf(veteran(), "arena").heroIds)
        grades.insert(vxData->m_mDicHero[heroId - 1]->quality);
    history->heroLimitList.clear();
    history->qualityLimitNum.clear();
    for (const int grade : grades) {
        history->heroLimitList.emplace(history->heroLimitList.size(), grade - 1);
        ++history->qualityLimitNum[grade];
    }
    history->defQualityNum = history->fightQualityNum = history->qualityLimitNum;
}

void lendGenerals() {
    Ids lent;
    for (int heroId = 19; heroId <= 30; ++heroId) lent.emplace(lent.size(), heroId);
    vxData->initActivityActorDicData(lent);
    for (const auto& [index, card] : jsonIds(veteran()["trialTower"]["poolSeids"]))
        history->poolSeidMap[index + 1] = card;
}

struct Opening {
    const char* caption;
    int mode;
    int battleType = kNoBattle;
    int warId = 0;
    SetUp setUp = nullptr;
    void (*prepare)() = nullptr; // what must be known before the roster is made
};

ActorListLayer* open(const Opening& opening) {
    history->battleType = opening.battleType;
    history->curWarId = opening.warId;
    if (opening.prepare) opening.prepare();
    if (rosterRules(opening.mode).has(kLendsGear)) {
        Json::Value record = veteran();
        AthleticsDataManager::getInstance()->loadNetActorEquip(lineUpGoods(record, "arena"));
    }
    ActorListLayer* roster = ActorListLayer::create(opening.mode, true, kOrdinaryPedigree);
    if (opening.setUp) opening.setUp(roster);
    return roster;
}

SetUp picks(std::vector<int> team) {
    return [team](ActorListLayer* roster) {
        for (const int heroId : team) roster->pickGeneral(heroId);
    };
}

std::vector<Gallery::State> states() {
    const SetUp arena = [](ActorListLayer* roster) { roster->childCallBack(ownLineUp(), opponents(), 1, {}); };
    const SetUp glorious = [](ActorListLayer* roster) { roster->newChildCallBack(ownLineUp(), opponents(), 2, {}); };
    const SetUp crossServer = [](ActorListLayer* roster) { roster->worldPvpCallBack(ownLineUp(), opponents(), 0, {}); };
    const SetUp tower = [](ActorListLayer* roster) {
        roster->addExpeditionDispatchData(defender(rivalRecord(2, 0, 0)));
        picks({1, 2, 3})(roster);
    };
    const SetUp city = [](ActorListLayer* roster) {
        roster->addCityBattleDispatchData(defender(opponent(kSteps)), 1, 1);
        picks({1, 2, 3, 4})(roster);
    };
    const SetUp lent = picks({2801, 2802, 2803});
    const Opening openings[] = {
        {"武将", kGeneralsRoster},
        {"招募", kRecruitRoster},
        {"关卡", kStageRoster, kCampaignBattle, 101, picks({1, 2, 3})},
        {"排序", kGeneralsRoster, kNoBattle, 0, &ActorListLayer::addConditionSprite},
        {"查找", kGeneralsRoster, kNoBattle, 0, &ActorListLayer::addFindExidBox},
        {"竞技防守", kArenaDefenceRoster, kArenaBattle, kArenaWar, arena},
        {"竞技挑战", kArenaAttackRoster, kArenaBattle, kArenaWar, arena},
        {"攻打据点", kCityAttackRoster, kNoBattle, kArenaWar, city,
         [] {
             history->usedHero = {{0, 5}};
         }},
        {"诛魔塔", kBattleTowerRoster, kTowerBattle, 8001, tower},
        {"城战编队", kCityTeamRoster, kNoBattle, kArenaWar,
         [](ActorListLayer* roster) { roster->addCityBattleQuicklyPrepare(0, false, {}); }},
        {"派遣", kHangUpRoster, kNoBattle, 0,
         [](ActorListLayer* roster) {
             roster->addHangUpActorListData({{0, 4}, {1, 5}});
         }},
        {"保卫战", kDefensiveWarRoster, kDefensiveBattle, 6101, picks({1, 2}), [] { history->guardMapId = 61; }},
        {"荣耀防守", kGloriousDefenceRoster, kGloriousBattle, kArenaWar, glorious, limitGrades},
        {"荣耀挑战", kGloriousAttackRoster, kGloriousBattle, kArenaWar, glorious, limitGrades},
        {"强敌", kBossWarRoster, kBossBattle, bossOfWeek(ServerTool::getInstance()->getServerTime()), picks({1, 2})},
        {"任命", kPostRoster, kNoBattle, 0, nullptr, [] { history->curPostId = 2; }},
        {"对战房间", kRoomRoster, kRoomBattle, kRoomWar,
         [](ActorListLayer* roster) {
             roster->addPVPActorListData({{0, 2}, {1, 4}});
         }},
        {"奇袭战", kEventBattleRoster, kEventBattle, 7001, lent, lendGenerals},
        {"跨服防守", kCrossServerDefenceRoster, kCrossServerBattle, kArenaWar, crossServer, limitGrades},
        {"跨服挑战", kCrossServerAttackRoster, kCrossServerBattle, kArenaWar, crossServer, limitGrades},
        {"展示队伍", kShowcaseRoster, kNoBattle, 0, [](ActorListLayer* roster) { roster->setCurTeamListHeroId(6, 1); }},
        {"试炼塔", kTrialTowerRoster, kTrialTowerBattle, 9005, lent, lendGenerals},
        {"兵种演武", kArmsChallengeRoster, kArmsChallengeBattle, 2101, picks({2, 12})},
        {"章节首领", kChapterBossRoster, kFirstChapterBattle + 1, 24201, picks({1, 2})},
        {"天命首领", kChapterLastBossRoster, kLastChapterBattle, 24205, picks({1, 2})},
        {"军团首领", kStageRoster, kGuildBossBattle, 200201, picks({1, 2})},
    };
    std::vector<Gallery::State> all;
    for (const Opening& opening : openings)
        all.push_back(Gallery::screen(opening.caption, [opening] { return open(opening); }));
    return all;
}

const Gallery::Page kRoster("ActorListLayer", states);

} // namespace
