// Holds what the sample game asks of a player against what it gives one who pays no money.
// Nothing leads to the silver shop, nor to the glorious war's.
#include "data/EnchantRules.h"
#include "data/GameIds.h"
#include "data/MakingRules.h"
#include "data/PostRules.h"
#include "data/StrengthenOdds.h"
#include "data/TreasureRules.h"
#include "data/WheelRules.h"
#include "model/JsonFields.h"
#include "model/ViceGenerals.h"
#include "server/LimitedLoop.h"
#include "server/LuckyWheel.h"
#include "server/Treasures.h"
#include "tests/data/SampleGame.h"

namespace {

using Goods = std::set<int>;

// One column of a table whose cells name goods. The reads member tells which numbers of a cell are
// taken as goods, since some cells mix them with counts.
struct Column {
    const char* table;
    const char* name;
    Reads reads = heads;
};
using Columns = std::vector<Column>;

// Sources that pay time after time. They are where the search for obtainable goods starts, so a
// source listed here by mistake would make everything that can be bought with its goods look
// obtainable.
const Columns kWonAgain = {{"net_map_war", "reward"},
                           {"net_story_war", "reward"},
                           {"thousand_miles_walk", "reward"},
                           {"dic_huangtian_war", "reward"},
                           {"dic_yellowsky_preBossWar", "reward"},
                           {"net_def_war", "reward"},
                           {"net_def_war", "first_reward"},
                           {"net_bosswar_rank", "reward"},
                           {"dic_paiqian", "reward"},
                           {"net_jushachengta_war", "reward"},
                           {"net_chuangguan_war", "reward"},
                           {"server_floorRanks", "reward"},
                           {"server_starChests", "goods"},
                           {"net_jtfb_reward", "reward"},
                           {"server_signIn", "goods"},
                           {"server_dailyBoxes", "goods"},
                           {"server_wishes", "goods"},
                           {"server_athletics_reward", "reward"},
                           {"server_monthRewards", "goods"},
                           {"server_monthSignIn", "goods"},
                           {"net_guild_mission", "personal_reward"},
                           {"honor_reward", "reward"},
                           {"server_guildChests", "goods"}};
// These pay a single time, so they are counted only towards things to wear, and never as the price
// of something in a shop.
const Columns kWonOnce = {{"server_newPlayer", "goods"},        {"server_giftCode", "goods"},
                          {"net_map_war", "first_reward"},      {"net_map_name", "reward1"},
                          {"net_map_name", "reward2"},          {"net_map_name", "reward3"},
                          {"net_story_war", "first_reward"},    {"dic_huangtian_war", "first_reward"},
                          {"net_wujin_war", "reward"},          {"dic_zhumota", "reward"},
                          {"gauntlet_map_war", "reward"},       {"dic_target_main", "reward"},
                          {"dic_target_branch_hero", "reward"}, {"dic_target_branch_treasure", "reward"},
                          {"dic_target_branch_war", "reward"}};

// Costs that a table names. A new column of costs belongs here: it makes the supply test demand a
// lasting source for its goods, and tells the last use test that something takes them.
const Columns kSpent = {{"net_hero_gradeup", "currency"},
                        {"net_hero_seid", "currency"},
                        {"net_jobclass_seid", "currency"},
                        {"dic_ActorEffect_GoldTicket", "good_id"},
                        {"dic_traintype", "good"},
                        {"net_jewelry_item", "good_id"},
                        {"net_exp_item", "good_id"},
                        {"formation_lvup", "consume"},
                        {"net_str", "consume"},
                        {"net_str", "special_consume", pairs},
                        {"net_str", "extra_consume"},
                        {"dic_strengthen_item", "good_id"},
                        {"dic_risingstar_expend", "consume1"},
                        {"dic_risingstar_expend", "consume2"},
                        {"dic_compose_expend", "consume"},
                        {"net_synthesis", "paper_id"},
                        {"net_synthesis", "need"},
                        {"dic_wjhc", "target_item_id_1"},
                        {"dic_wjhc", "target_item_id_2"},
                        {"dic_strengthen_silverTicket", "good_id"},
                        {"dic_promotion_silverTicket", "good_id"},
                        {"dic_cast_silverTicket", "good_id"},
                        {"dic_compose_silverTicket", "good_id"},
                        {"dic_enchant_silverTicket", "good_id"}};
const Columns kWorn = {{"dic_shizhuang", "item"}, {"dic_facebg", "itid"}};

constexpr int kFirstCounted = 4001; // of the goods whose numbers are too high for levels, places and their like
constexpr int kExchangeToken = 4022, kWishStone = 5189, kLimitedWishStone = 5199;
constexpr int kFirstBookEffect = 8, kTicketUse = 2, kBattleItemType = 999;
constexpr int kOfferForGold = 2;
constexpr int kArtifactStar = 8;

// Who has all that it takes can have any of what it gives.
struct Trade {
    // Sets without amounts. A trade says whether a thing can be had at all, not how long it takes
    // to pay for it.
    Goods takes, gives;
};
using Trades = std::vector<Trade>;

// The left set is passed by value, so the sum grows in a copy and the caller's set stays as it is.
Goods operator+(Goods goods, const Goods& more) {
    goods.insert(more.begin(), more.end());
    return goods;
}

// Repeats all trades until a pass adds nothing, so their order doesn't matter. With 2 for 3 listed
// before 1 for 2, and goods 1 at hand, the first pass adds 2, the second 3, and the third finds no
// change and ends. Starting without goods ends at once. The check for what a trade takes needs
// sorted ranges, which sets are.
Goods closedUnder(const Trades& trades, Goods goods) {
    for (size_t known = 0; std::exchange(known, goods.size()) != goods.size();)
        for (const Trade& trade : trades)
            if (std::ranges::includes(goods, trade.takes)) goods.insert(trade.gives.begin(), trade.gives.end());
    return goods;
}

// Turns the tables into sets of goods and into trades, from which the tests work out what a player
// can reach. Most tests compare namesOf with an empty text, so that a failure lists the goods
// concerned by number and name.
class SampleEconomy : public SampleGame {
protected:
    // The items are indexed before any helper runs, because nearly all of them look goods up by
    // number.
    SampleEconomy() {
        for (const Json::Value& item : table("dic_item")) items[jsonInt(item, "good_id")] = item;
    }

    // Without "any weapon" and its like, which are no goods.
    Goods goodsOf(const Json::Value& cell, Reads reads = heads) {
        Goods goods;
        // Numbers of 0 and below are skipped before the lookup. A positive number without an item
        // makes at() throw, so a table that names unknown goods fails the test instead of being
        // overlooked. Drawings are kept even when they have the type of "any of a kind".
        for (const int id : numbers(cell, reads))
            if (id > 0 && (jsonInt(items.at(id), "itid") != kAnyOfKindItem || isDrawing(id))) goods.insert(id);
        return goods;
    }
    Goods goodsIn(const Columns& columns) {
        Goods goods;
        for (const Column& column : columns)
            for (const Json::Value& row : table(column.table)) goods.merge(goodsOf(row[column.name], column.reads));
        return goods;
    }
    Goods itemsWhere(const std::function<bool(const Json::Value&)>& holds) {
        Goods goods;
        for (const auto& [id, item] : items)
            if (holds(item)) goods.insert(id);
        return goods;
    }
    bool isDrawing(int id) { return keys("net_synthesis", "paper_id").contains(id); }
    Goods treasures() {
        return itemsWhere([](const Json::Value& item) { return jsonInt(item, "treasure") > 0; });
    }
    // Those that lots are drawn among: peak treasures only when they are fully refined.
    Goods treasuresOfStar(int star) {
        // Below and above kArtifactStar a peak treasure is left out, so one that shows fewer stars
        // never counts as a prize or as material of that star.
        return itemsWhere([star](const Json::Value& item) {
            return jsonInt(item, "treasure") > 0 && shownStar(item) == star &&
                   (star == kArtifactStar || !jsonInt(item, "dianfeng"));
        });
    }
    // Of columns that are named for goods, and of texts that list them with their counts.
    void readGoods(const Json::Value& value, const std::string& column, std::map<std::string, Goods>& columns) {
        // Goods are filed under the nearest member name; arrays pass on the name they stand under.
        // In {"goods": [{"goodID": 5}]} the 5 is filed under goodID.
        if (value.isObject())
            for (const std::string& member : value.getMemberNames()) readGoods(value[member], member, columns);
        if (value.isArray())
            for (const Json::Value& entry : value) readGoods(entry, column, columns);
        // Leaving out the first letter matches both "goods" and "Goods". A plain number counts
        // only in such a column, while a list of pairs counts under any name.
        const bool isNamedSo = value.isInt() && column.find("ood") != std::string::npos;
        if (!isNamedSo && !(value.isString() && isListOfPairs(value.asString()))) return;
        // Unlike goodsOf, this skips numbers without an item, since a column found by its name or
        // form may hold something else.
        for (const int id : numbers(value, heads))
            if (items.contains(id)) columns[column].insert(id);
    }
    static bool isListOfPairs(const std::string& text) {
        // "5,1|6,2" is such a list. "5,1|6" is not, because its second group has one number, nor
        // is a text with any other character in it.
        const auto groups = CellText::getMapJsonData(text);
        return text.find_first_not_of("0123456789,|") == std::string::npos && !groups.empty() &&
               std::ranges::all_of(groups, [](const auto& group) { return group.second.size() == 2; });
    }
    // By the columns that give, sell or take them.
    std::map<std::string, Goods> goodsInUse() {
        const std::set<std::string> givesNone = {"dic_item", "dic_flipCard", "net_general_compose", "net_honor_shop"};
        std::map<std::string, Goods> found;
        for (const auto& [name, rows] : tables) {
            if (givesNone.contains(name)) continue;
            std::map<std::string, Goods> columns;
            readGoods(rows, "", columns);
            // The highest number decides for the whole column: one that stays below kFirstCounted
            // probably counts levels or places, while a single higher number brings in all the
            // others beside it. A column is created only when goods are put in, so its last
            // element exists.
            for (const auto& [column, goods] : columns)
                if (*goods.rbegin() >= kFirstCounted) found[name + " " + column] = goods;
        }
        return found;
    }
    // Empty when except covers all the goods, which is what the tests hope for.
    std::string namesOf(const Goods& goods, const Goods& except) {
        std::string names;
        for (const int id : goods)
            if (!except.contains(id)) names += std::to_string(id) + jsonText(items.at(id), "name") + " ";
        return names;
    }

    // Gathers costs from the columns of kSpent, from goods named by constants, from the prices of
    // activities and from items that are used up by themselves. Whatever it returns must have a
    // source that never runs dry.
    Goods spent() {
        Goods goods = goodsIn(kSpent) + Goods{kGold,          kSilver,      kJadeSeal,    kRoleToken, kCastingStone,
                                              kArtificeStone, kQuenchStone, kSweepTicket, kPostToken, kBreakTally};
        for (const EnchantTicket& ticket : kEnchantTickets) goods.insert(ticket.goodsId);
        // Only what an activity takes is added; its prizes are no cost.
        for (const Trade& trade : activities()) goods = goods + trade.takes;
        for (const Json::Value& recipe : table("net_general_compose"))
            if (jsonInt(recipe, "type") != kMakeRecipes) goods.merge(goodsOf(recipe["item"])); // no menu leads there
        // Of each ability's books only the plainest is read.
        for (int effect = kFirstBookEffect; effect < kFirstBookEffect + kFiveAbilities; ++effect)
            goods.insert(*itemsWhere([=](const Json::Value& item) { return jsonInt(item, "ueid") == effect; }).begin());
        // Items with this use need no table to name them as a price: being used is what they are
        // for.
        return goods + itemsWhere([](const Json::Value& item) { return jsonInt(item, "canUse") == kTicketUse; });
    }
    // Treasures have no column in kWorn and are added from the item table.
    Goods worn() { return goodsIn(kWorn) + treasures(); }
    // His cities pay, too, and the month event's stages in each of its rounds.
    Goods wonAgain() { return goodsIn(kWonAgain) + Goods{kCountryCoin, kMonthCoin}; }

    // Exchanges, draws and the treasure dig.
    Trades activities() {
        // Everything that a payment may bring is put on the giving side, prizes of a draw
        // included, because only the possibility matters here and not the odds.
        Trades trades;
        for (const Json::Value& activity : table("server_activities"))
            for (const Json::Value& row : activity["rows"]) {
                // Prizes of these two lists are drawn for a wish stone. The row may have a price
                // as well, and then adds a second trade below.
                for (const char* prizes : {"bigPrize", "normalGoods"})
                    for (const Json::Value& prize : row[prizes])
                        trades.push_back({{kWishStone}, goodsOf(prize["goodID"])});
                // goodID has two meanings: in a row with consumeArr it is the price, otherwise the
                // price stands in consume.
                const Json::Value& price = row[row.isMember("consumeArr") ? "goodID" : "consume"];
                // A trade that takes nothing is open to everyone, so a row without a price must
                // not become one, or its goods would seem free.
                if (price.isNull()) continue;
                Goods gives = goodsOf(row["common"]);
                // goods is either a text with a list or an array of prizes, each with a goodID of
                // its own. The two forms need separate readers.
                if (!row["goods"].isArray()) gives.merge(goodsOf(row["goods"]));
                if (row["goods"].isArray())
                    for (const Json::Value& prize : row["goods"]) gives.merge(goodsOf(prize["goodID"]));
                for (const Json::Value& group : row["groups"]) gives.merge(goodsOf(group["goods"]));
                trades.push_back({goodsOf(price), gives});
            }
        return trades;
    }
    Trades shops() {
        // These shops have a single currency each, so all their wares fit into one trade. The
        // shops below name a currency for each ware and need a trade for each.
        Trades trades = {
            {{kGold}, goodsIn({{"server_dayShop", "goods", each}, {"net_vip", "buyList"}})},
            {{kWheelPoints}, goodsIn({{"net_zhuanpan", "goodid"}, {"net_zhuanpan_xiangzi", "goods"}})},
            {{kWheelCharm}, goodsIn({{"server_luckyWheel", "goodid"}, {"server_luckyWheelChests", "goods"}})},
        };
        // Only offers for gold count. The rest are left out, so that nothing is taken as
        // obtainable here that asks for another payment.
        for (const Json::Value& offer : table("net_mall"))
            if (jsonInt(offer, "type") == kOfferForGold) trades.push_back({{kGold}, goodsOf(offer["goods"])});
        // A chest may hold any treasure of its star, so the token gives access to all of them.
        for (const int star : keys("net_mall_chest", "star"))
            trades.push_back({{kExchangeToken}, treasuresOfStar(star)});
        for (const char* shop : {"server_crystalShop", "pvp_shop", "guogong_shop", "server_guildShop"})
            for (const Json::Value& ware : table(shop))
                trades.push_back({goodsOf(ware["currency"]), goodsOf(ware["good_id"])});
        for (const Json::Value& ware : table("net_duiyishop"))
            trades.push_back({goodsOf(ware["consume"]), goodsOf(ware["goodID"])});
        trades.push_back({{kMonthCoin}, goodsIn({{"server_monthShop", "goodID"}})});
        // A floor of the mine takes its own goods and may give both its special and its common
        // finds.
        for (const Json::Value& floor : table("server_monthMine"))
            trades.push_back({goodsOf(floor["consume"]), goodsOf(floor["goods"]) + goodsOf(floor["common"])});
        // Activities are part of the result, so callers must not add them again to reach their
        // goods.
        std::ranges::copy(activities(), std::back_inserter(trades));
        return trades;
    }
    Trades backpack() {
        Trades trades;
        // An item opens only if canUse is not 0. A chest or fragment that has contents in a table
        // but can't be used adds no trade, and its contents need another source.
        const auto add = [&](const Json::Value& used, const Goods& gives) {
            if (jsonInt(items.at(used.asInt()), "canUse") != 0) trades.push_back({goodsOf(used), gives});
        };
        for (const Json::Value& chest : table("dic_goodsSelect_item")) add(chest["good_id"], goodsOf(chest["goods"]));
        for (const Json::Value& recipe : table("net_suipian_make")) add(recipe["before"], goodsOf(recipe["after"]));
        return trades;
    }
    Trades workshop() {
        Trades trades;
        // Drawing and materials are both required; having one of them opens nothing.
        for (const Json::Value& drawing : table("net_synthesis"))
            trades.push_back({goodsOf(drawing["paper_id"]) + goodsOf(drawing["need"]), goodsOf(drawing["good_id"])});
        // Each row leads to the one after it for an artifice stone. A row at kLastRefiningLevel
        // ends its chain, so the last form of one item is not linked to the first form of the
        // next. The very last row has no successor, hence the bound.
        const Json::Value& steps = table("net_refining");
        for (int step = 0; step + 1 < static_cast<int>(steps.size()); ++step)
            if (jsonInt(steps[step], "refining_lv") < kLastRefiningLevel)
                trades.push_back(
                    {{jsonInt(steps[step], "good_id"), kArtificeStone}, goodsOf(steps[step + 1]["good_id"])});
        // Any two of a star make one of the next; the last step takes an artifact of each type.
        for (int star = 1; star < kArtifactStar; ++star)
            for (const int id : treasuresOfStar(star)) trades.push_back({{id}, treasuresOfStar(star + 1)});
        // Stands outside the loop because it takes the whole set: if a single artifact can't be
        // had, the highest treasures can't either.
        trades.push_back({treasuresOfStar(kArtifactStar), treasuresOfStar(kArtifactStar + 1)});
        return trades;
    }

    // Keyed by good_id and filled once by the constructor.
    std::map<int, Json::Value> items;
};

// A first victory's gift runs out: it may be a thing to wear, but neither a material nor a shop's currency.
TEST_F(SampleEconomy, AllThatIsSpentOrWornCanBeHadWithoutMoney) {
    // Two lists, because gifts won once may be opened and worked on, but not spent in shops:
    // making holds backpack and workshop, and all adds the shops and activities to them.
    Trades making = backpack(), all = shops();
    std::ranges::copy(workshop(), std::back_inserter(making));
    std::ranges::copy(making, std::back_inserter(all));
    // Begins with repeated winnings only and follows every trade, shops included. What is spent
    // must be found in this set.
    const Goods again = closedUnder(all, wonAgain());
    EXPECT_EQ(namesOf(spent(), again), "") << "can't be had again and again";
    // Things to wear need to be had just once, so single winnings join in here, after the shops
    // have been gone through. From then on only opening and making can add to them.
    EXPECT_EQ(namesOf(worn(), closedUnder(making, again + goodsIn(kWonOnce))), "") << "can't be had";
}

// Whoever reports victories without fighting would have as much of it as he likes.
TEST_F(SampleEconomy, VictoriesWithoutALimitPayOnlySilver) {
    constexpr int kRepeatable = 5;
    // Maps of these kinds are taken as limited even when startWarCnt is 0.
    const std::set<int> wonOnceADay = {1, 2, 6, 7};
    // Story maps are unlimited from the start; the loop adds others. Kind 5 is always added. Kind
    // 3 is added with startWarCnt 0 but not with 10, and kind 1 not even with 0.
    std::set<int> unlimited = keys("net_story", "mapid");
    for (const Json::Value& map : table("net_map_name")) {
        const int kind = jsonInt(map, "maptype");
        if (kind == kRepeatable || (!wonOnceADay.contains(kind) && jsonInt(map, "startWarCnt") == 0))
            unlimited.insert(jsonInt(map, "mapid"));
    }
    for (const char* stages : {"net_map_war", "net_story_war"})
        for (const Json::Value& stage : table(stages))
            if (unlimited.contains(jsonInt(stage, "mapid")))
                EXPECT_EQ(namesOf(goodsOf(stage["reward"]), {kSilver}), "") << jsonText(stage, "name");
}

// Only opening posts brings the prestige that the next ones ask for.
TEST_F(SampleEconomy, EveryPostCanBeOpened) {
    std::map<int, int> steps;
    for (const Json::Value& level : table("net_post_lv")) steps[jsonInt(level, "lv")] = jsonInt(level, "exp");
    std::map<int, Json::Value> tiers;
    for (const Json::Value& tier : table("net_post_consume")) tiers[jsonInt(tier, "postId")] = tier;
    std::vector<Json::Value> closed(table("net_post_actors").begin(), table("net_post_actors").end());
    int experience = 0;
    // Opening a post raises experience at once, so posts later in the same pass already profit
    // from it. The state is captured by reference and erase_if asks once for each post, so none is
    // counted twice.
    const auto opens = [&](const Json::Value& post) {
        // An unknown postId yields a null tier, and the post stays closed and is reported at the
        // end.
        const Json::Value& tier = tiers[jsonInt(post, "postId")];
        if (tier.isNull() || postLevelOf(steps, experience) < jsonInt(tier, "lv")) return false;
        experience += jsonInt(tier, "getExp");
        return true;
    };
    // Passes go on while at least one post opens. Each removes something, so the loop ends; what
    // remains can't be opened in any order.
    while (std::erase_if(closed, opens) > 0) {
    }
    EXPECT_THAT(closed, testing::IsEmpty());
}

TEST_F(SampleEconomy, EveryResearchCanBeDone) {
    const std::set<int> lordLevels = keys("rank_exp", "rank_lv");
    // The 0 stands for no condition, so the first researches can begin.
    std::set<int> done = {0};
    std::map<int, int> reached; // the level of each line
    std::vector<Json::Value> open(table("net_interior_seid").begin(), table("net_interior_seid").end());
    const auto isDone = [&](const Json::Value& level) {
        // A reference into the map, so raising it below moves the line itself. Levels go in steps
        // of one: index 3 has to wait until index 2 is done, even if its rank and condition are
        // met.
        int& line = reached[jsonInt(level, "group")];
        if (!lordLevels.contains(jsonInt(level, "rank")) || !done.contains(jsonInt(level, "condition")) ||
            jsonInt(level, "index") != line + 1)
            return false;
        ++line;
        done.insert(jsonInt(level, "id"));
        return true;
    };
    while (std::erase_if(open, isDone) > 0) {
    }
    EXPECT_THAT(open, testing::IsEmpty());
}

// A shop's stock is a matter of luck, and generals need these every day.
TEST_F(SampleEconomy, WhatRaisesGeneralsIsWonInRepeatedWars) {
    constexpr int kLastGearType = 3;
    // The two goods are needed besides what the recipes list. Of the recipes only types up to
    // kLastGearType and those for fragments count, and only the regular reward of map wars is
    // accepted as a source.
    Goods needed{kJadeSeal, kSilver};
    for (const Json::Value& recipe : table("net_general_compose"))
        if (const int type = jsonInt(recipe, "type"); type <= kLastGearType || type == kFragmentRecipes)
            needed.merge(goodsOf(recipe["item"]));
    EXPECT_EQ(namesOf(needed, goodsIn({{"net_map_war", "reward"}})), "");
}

// Whichever table names it: one that is new, too.
TEST_F(SampleEconomy, SomethingTakesAllThatIsSoldOrPaid) {
    constexpr int kChoiceChest = 995; // opened where it is given
    // Adds goods that have a use outside costs and equipment: points and experience, items for
    // battle, placeholders for a kind, items that belong to a general, and choice chests. A new
    // sort of good passes when a cost, a trade or this list accounts for it.
    Goods taken = spent() + worn() + Goods{kVipExp, kLordExp, kGuildExperience, kLimitedWishStone} +
                  itemsWhere([](const Json::Value& item) {
                      const int type = jsonInt(item, "itid");
                      return type == kBattleItemType || type == kAnyOfKindItem || jsonInt(item, "heroid") > 0 ||
                             jsonInt(item, "type") == kChoiceChest;
                  });
    // Currencies count as used through what the trades take.
    for (const Trades& trades : {backpack(), shops()})
        for (const Trade& trade : trades) taken = taken + trade.takes;
    for (const auto& [column, goods] : goodsInUse()) EXPECT_EQ(namesOf(goods, taken), "") << column;
}

// Lists of rewards show pictures, stars and counts, and no names.
TEST_F(SampleEconomy, GoodsThatRewardsShowDifferInTheirPictures) {
    std::map<std::string, std::string> nameByLook;
    for (const auto& [column, goods] : goodsInUse())
        for (const int id : goods) {
            const Json::Value& item = items.at(id);
            std::ifstream picture(
                Fmt("%s/build/game/globalres/img/Items/%d.png", sourceFolder(), jsonInt(item, "image_id")));
            std::stringstream look;
            look << picture.rdbuf() << shownStar(item);
            const std::string name = jsonText(item, "name");
            // The first good with a look sets its name, and later ones must match it. Two goods
            // with the same picture and four stars need the same name; with four and five stars
            // they may differ.
            EXPECT_EQ(nameByLook.try_emplace(look.str(), name).first->second, name) << column << " " << id;
        }
}

TEST_F(SampleEconomy, EveryWareHasAPrice) {
    // Shops keep their price in different columns, so each is listed with its own. The mall
    // follows separately, because only its offers for gold are checked for one.
    constexpr std::pair<const char*, const char*> kPrices[] = {
        {"server_dayShop", "gold"},      {"server_silverShop", "price"},  {"server_crystalShop", "consume"},
        {"server_guildShop", "consume"}, {"pvp_shop", "consume"},         {"net_honor_shop", "price"},
        {"guogong_shop", "consume"},     {"net_duiyishop", "consumeNum"}, {"vxpay", "price"},
        {"server_monthShop", "price"}};
    for (const auto& [shop, price] : kPrices)
        for (const Json::Value& ware : table(shop)) EXPECT_GT(jsonInt(ware, price), 0) << shop << ware;
    for (const Json::Value& offer : table("net_mall"))
        if (jsonInt(offer, "type") == kOfferForGold) EXPECT_GT(jsonInt(offer, "price"), 0) << offer;
}

// Composing takes only treasures of the highest level.
TEST_F(SampleEconomy, EveryTreasureHasLevelsAndAPageInTheHandbook) {
    EXPECT_EQ(namesOf(treasures(), keys("dic_canLevelUp", "good_id")), "");
    EXPECT_EQ(namesOf(treasures(), keys("dic_handbook", "good_id")), "");
}

TEST_F(SampleEconomy, TheGuideAndTheDailyMapsPromiseOnlyWhatIsThere) {
    // Keys are the way numbers found in taskType, each with the goods its place offers. Ways that
    // are not listed are not checked.
    const std::map<int, Goods> byWay = {{2, goodsIn({{"net_mall", "goods"}})},
                                        {6, goodsIn({{"net_zhuanpan", "goodid"}, {"net_zhuanpan_xiangzi", "goods"}})},
                                        {7, goodsIn({{"net_vip_shop", "goods"}})}};
    for (const Json::Value& entry : table("dic_manual_good"))
        for (const int way : numbers(entry["taskType"], each))
            if (byWay.contains(way)) EXPECT_EQ(namesOf(goodsOf(entry["goods"]), byWay.at(way)), "") << "way " << way;

    // Rewards of all wars on a map are put together, so an item shown for the map may come from
    // any of them. A map without wars gets an empty set, and any item it shows is reported.
    std::map<int, Goods> byMap;
    for (const char* wars : {"net_map_war", "thousand_miles_walk"})
        for (const Json::Value& war : table(wars)) byMap[jsonInt(war, "mapid")].merge(goodsOf(war["reward"]));
    for (const Json::Value& map : table("net_map_name"))
        EXPECT_EQ(namesOf(goodsOf(map["items"], each), byMap[jsonInt(map, "mapid")]), "") << jsonText(map, "name");
}

} // namespace
