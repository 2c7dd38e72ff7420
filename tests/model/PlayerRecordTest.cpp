/*
 * Checks that one server record fills `PlayerInfo` and the offers that come with it, and that a
 * member of the wrong kind costs only itself. `kRecord` is the full case with a few odd values
 * mixed in: the first test reads it part by part, the second spoils it one member at a time. The
 * later tests drive single methods, up to a gift that runs out and tells its listeners through
 * notices.
 */
#include "model/GuideDataModel.h"
#include "model/NewPlayerPopGiftData.h"
#include "model/PayActivityDataModel.h"
#include "net/ServerTool.h"
#include "tests/model/PlayerTest.h"

namespace {

using Ids = std::map<int, int>;
using IdGroups = std::map<int, Ids>;

const char* const kRecord = R"({
  "nickname": "云长", "uniqueCode": "a1", "IDCard": {"faceID": 7, "faceBG": 3}, "vip": 250, "signNum": 4,
  "LV": 31, "EXP": 12, "silver": 900, "gold": 80, "jadeSeal": 7, "guildCoin": 6, "countryCoin": 5, "challengeCard": 2,
  "heroes": [{"heroID": 1, "lv": 20, "type": 1, "ownSeid": {"1": {"500": 3}}}, {"heroID": 4, "lv": 9}],
  "goods": [{"goodID": 300, "id": "n1", "heroID": 1}],
  "consumes": [{"goodID": 4016, "count": 2}],
  "specialGoods": {"4016": 5, "4022": 1, "5002": 77},
  "postEXP": 40, "postInfo": {"2": 4}, "interiorArr": [1, 3], "trainInfo": {"5": {"lv": 2}, "6": 3},
  "quickGoods": {"1": [{"0": {"id": "n1"}}, {"2": {"id": "n9"}}]}, "weekLimitGoodObj": {"8": 1},
  "record": {"gift_6": 2}, "ykTime": {"card_30": 1790000000123}, "vipGifts": [2, 5],
  "conditionalPackageList": {"p1": [10, 20], "p2": []},
  "activities": {"3": {"1": 4, "drawn": [6, 7]}, "4": [9]}, "activitySignObj": {"3": 2},
  "sure_activities": {"goods": {"1": {"warID": 12}}}, "is_activities": {"1": {"2": 1}},
  "strengthDay": {"isPop": 0, "content": "今日", "strengthUP": [{"range": [1, 3], "number": 5}, {"range": [39, 2000000000], "number": 9}]},
  "mainStartActivity": {"endTime": 600, "img": "march"}, "newPlayerGrowthFund": {"time": 33},
  "newPlayerWeekActivityVerb": {"statu": 0, "old": 1, "heroStatu": 2}, "gloriousIsOpen": true,
  "fiveHeroes": [1, 0, 4], "heroEntryNumObj": {"4": 2}, "collection": {"mapGarrison": {"9": [4, "x", 1]}},
  "warAwardObj": {"received": {"11": [1, 2]}}, "guide_complete": [1],
  "popupGift": {"200": {"key": "login"}, "201": {"key": "war"}}
})";

} // namespace

TEST_F(PlayerTest, AWholeRecordFillsThePlayer) {
    // The totals needed for each VIP level: 250 is past 200 but short of 300, so the player has
    // level 2 and 50 towards the next.
    for (const auto& [level, exp] : Ids{{1, 100}, {2, 200}, {3, 300}}) {
        vxData->m_mVipData.slot(level) = new VipData;
        vxData->m_mVipData[level]->exp = exp;
    }
    PlayerInfo& player = *history->playerInfo;
    player.manualStates = {{1, 2}};
    player.loadJson(json(kRecord));

    EXPECT_EQ(player.getName(), "云长");
    EXPECT_EQ(player.getFaceCircleID(), 3);
    EXPECT_EQ(std::tuple(player.getVIP(), player.getVIPExp(), player.getVIPTotalExp()), std::tuple(2, 50, 250));
    EXPECT_EQ(player.manualStates, (Ids{{1, 2}})) << "no other reply than the task guide's changes them";

    EXPECT_EQ(player.heroes.at(1)->ownSeid, (IdGroups{{1, {{500, 3}}}}));
    // Grouped by type, then by hero id. Hero 4 is sent without a type and lands under 0.
    EXPECT_EQ(player.generalTypeIndex, (IdGroups{{0, {{4, 1}}}, {1, {{1, 1}}}}));
    EXPECT_EQ(player.goods.at(0)->heroID, 1);
    // Added up, so that a material listed twice would show. 4016 comes as 2 in `consumes` and as 5
    // in `specialGoods`; the 5 stands, and not 7. The 5002 is not taken over.
    Ids counts;
    for (const ConsumeElem* elem : player.consumes) counts[elem->goodID] += elem->count;
    EXPECT_EQ(counts, (Ids{{4016, 5}, {4022, 1}}));

    const PlayerInfo::Holdings& held = player.holdings;
    EXPECT_EQ(std::tuple(held.level, held.exp, held.silver, held.gold, held.jadeSeal, held.guildCoin, held.countryCoin),
              std::tuple(31, 12, 900, 80, 7, 6, 5));
    EXPECT_EQ(held.postHeroes, (Ids{{2, 4}}));
    // A training may be an object with `lv` or a bare number.
    EXPECT_EQ(held.trainings, (Ids{{5, 2}, {6, 3}}));
    EXPECT_EQ(held.quickEquipPlans.at(1).at(1).at(2), "n9");

    // Milliseconds, too large for a 32-bit int.
    EXPECT_EQ(player.cardTimes.at("card_30"), 1790000000123);
    EXPECT_EQ(player.conditionalPackages, (std::map<std::string, Ids>{{"p1", {{10, 10}, {20, 20}}}, {"p2", {}}}));
    // A number under a numeric key is a counter. A list becomes a set of row ids, whether it is
    // the `drawn` member or the whole activity.
    EXPECT_EQ(player.activityCounters, (IdGroups{{3, {{1, 4}}}}));
    EXPECT_EQ(player.activityRowSets, (IdGroups{{3, {{6, 1}, {7, 1}}}, {4, {{9, 1}}}}));
    EXPECT_EQ(player.firstRechargeConfig["goods"]["1"]["warID"], 12);
    EXPECT_TRUE(player.strengthDay);
    EXPECT_EQ(player.strengthDayPop, 0);
    // A range is spread over its levels and stops at 40, so 39 to 2000000000 gives two entries and
    // not two billion.
    EXPECT_EQ(player.strengthDayMap, (Ids{{1, 5}, {2, 5}, {3, 5}, {39, 9}, {40, 9}}));
    // The 0 leaves its position out, and the hero after it keeps index 2.
    EXPECT_EQ(player.fiveHeroesMap, (Ids{{0, 1}, {2, 4}}));
    EXPECT_EQ(player.stationActors.at(9), (std::vector{4, 1}));
    EXPECT_EQ(player.awardClaims, (IdGroups{{11, {{1, 1}, {2, 1}}}}));
    EXPECT_TRUE(player.getisLimitedLoopOpen() && player.getGloryIsOpen());
    EXPECT_FALSE(player.getisArmsOpen() || player.getisLuckyTurntableOpen());
    EXPECT_EQ(player.getSevenDaysActivityDayStatu(), 2);

    // The popup gifts land in the shared offers instance, not in the player.
    PayActivityDataModel* offers = PayActivityDataModel::getInstance();
    const auto* war = dynamic_cast<NewPlayerWarPopGiftData*>(offers->getAcSpDataByType(ActivityType::newPlayerWarGift));
    const auto* login =
        dynamic_cast<NewPlayerLoginPopGiftData*>(offers->getAcSpDataByType(ActivityType::newPlayerLoginGift));
    ASSERT_TRUE(war && login);
    EXPECT_EQ(war->key + login->key, "warlogin");
    EXPECT_TRUE(login->needPop && !war->needPop);
}

// Each member in turn is of another kind: the player loads all the same, and the next
// record owes nothing to the last.
TEST_F(PlayerTest, AWrongMemberEmptiesOnlyItsOwnPart) {
    const Json::Value whole = json(kRecord);
    PlayerInfo& player = *history->playerInfo;
    // The same player is loaded again and again without being cleared, so that leftovers of one
    // record can show in the next.
    for (const std::string& name : whole.getMemberNames()) {
        for (const char* wrong :
             {"[[1], {\"a\": null}, \"x\"]", "{\"1\": \"x\", \"y\": [null]}", "\"text\"", "1e99", "true", "null"}) {
            SCOPED_TRACE(name + ": " + wrong);
            Json::Value record = whole;
            record[name] = parseJson(wrong);
            player.loadJson(record);
            EXPECT_TRUE(player.holdings.level == 31 || name == "LV");
            EXPECT_TRUE(player.heroes.size() == 2 || name == "heroes");
        }
    }
    for (const char* none : {"{}", "[]", "7"}) {
        player.loadJson(parseJson(none));
        EXPECT_TRUE(player.heroes.empty() && player.goods.empty() && player.getName().empty()) << none;
        EXPECT_EQ(player.getFaceID(), 1);
        EXPECT_FALSE(player.strengthDay);
    }
}

TEST_F(PlayerTest, AGeneralsNewTypeReplacesTheOld) {
    PlayerInfo& player = *history->playerInfo;
    HeroElem* hero = player.addHero(json(R"({"heroID": 3, "type": 0})"));
    // A known id gives back the same object with the new values.
    EXPECT_EQ(player.addHero(json(R"({"heroID": 3, "type": 2, "lv": 8})")), hero);
    EXPECT_EQ(hero->lv, 8);
    // The old type keeps the hero's key, with 0 in place of 1, so look at the value and not at
    // whether the key is there.
    EXPECT_EQ(player.generalTypeIndex, (IdGroups{{0, {{3, 0}}}, {2, {{3, 1}}}}));
}

TEST_F(PlayerTest, GarrisonsGainByTheirLevels) {
    // Each ten levels begun give 11: level 35 is in its fourth ten, so 44. Level 200 gets no more
    // than level 140, 14 * 11 = 154.
    const std::pair<int, int> gains[] = {{1, 11}, {10, 11}, {11, 22}, {35, 44}, {140, 154}, {200, 154}};
    for (const auto& [level, gain] : gains) EXPECT_EQ(history->playerInfo->getGainByLv(level), gain) << level;
}

TEST_F(PlayerTest, AGiftThatIsOverIsNoLongerShown) {
    listen({"SETUPGIT"});
    PlayerInfo& player = *history->playerInfo;
    // Server time is in seconds and `endtime` in milliseconds, which needs the 64-bit type.
    player.giftInfo["endtime"] = static_cast<Json::Int64>((ServerTool::getInstance()->getServerTime() + 100) * 1000);
    player.setGift(0, 3);
    EXPECT_TRUE(player.getisGift());
    EXPECT_EQ(player.getgiftType(), 3);
    EXPECT_EQ(takeNotices().size(), 1u);
    // One second after the epoch, so long over.
    player.giftInfo["endtime"] = 1000;
    player.setIsGift(0);
    EXPECT_EQ(takeNotices().size(), 0u) << "asks for the gift first";
    // Now the end is looked at: the data of the expired gift is dropped, and the listeners are
    // told once.
    player.setIsGift(1);
    EXPECT_FALSE(player.getisGift());
    EXPECT_TRUE(player.giftInfo.isNull());
    EXPECT_EQ(takeNotices().size(), 1u);
}
