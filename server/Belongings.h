#pragma once

// What a player's stored record holds, as the features' handlers read and change it.
// Balances, counted goods and items of their own are all named by goods ids.

// Adds to a number of a record, which begins at 0.
void countUp(Json::Value& record, const std::string& name, int by = 1);

// Whether goods of this row of dic_item are a number, not items of their own.
bool isCounted(const Json::Value& item);
int countOf(const Json::Value& player, int goodsId);
// The first of which he has too little; a negative amount is never covered.
std::optional<int> firstLacking(const Json::Value& player, const std::map<int, int>& goods);
// All of them or none; false when the player has too little of one. Items of their own
// are taken by their id, not here. Gold and jade count as the deeds "spendGold"
// and "spendJade" (Deeds.h).
bool takeGoods(Json::Value& player, const std::map<int, int>& goods);
// The same, and puts into the result what the client books: the new totals of the balances,
// and the other goods under "consume", but for those that the client takes off by itself.
bool payGoods(Json::Value& player, const std::map<int, int>& goods, Json::Value& result,
              const std::set<int>& untold = {});
// Tells what there is now of an item, for screens that take no price off by themselves. `giveGoods` does
// so for the month event's coin.
void tellCount(const Json::Value& player, int goodsId, Json::Value& result);
// Adds them, generals too, and puts into the result what the client books: "goods", the
// "hero" records of those who join, and the new totals of the balances. A general whom the
// player has already comes as soul stones.
void giveGoods(Json::Value& player, const std::map<int, int>& goods, Json::Value& result);
// "5002,300|5005,20" as tables write it.
std::map<int, int> goodsOfText(const std::string& text);
// What a claim names as "idArr", one for each chest, or as a single "goodID".
std::vector<int> chestChoicesOf(const Json::Value& fields);
// As replies list goods that are only shown: "goodID" and "count".
Json::Value goodsRecords(const std::map<int, int>& goods);
// Puts in the place of each chest whose content the player chooses what he chose: one goods
// id a chest, in the order of the chests' ids. False, and nothing changed, when a choice is
// missing or not in its chest.
bool openChoiceChests(std::map<int, int>& goods, const std::vector<int>& choices);

// Null when the player does not have him.
const Json::Value* findGeneral(const Json::Value& player, int heroId);
Json::Value* findGeneral(Json::Value& player, int heroId);
// A general as he joins; he is had once, whoever brings him again.
void addGeneral(Json::Value& player, int heroId, int level);
bool isSpecialGeneral(const Json::Value& general);
// His row of dic_job_class.
const Json::Value& jobClassOf(const Json::Value& general);
// As often as it takes to reach his level, at no price.
void promoteToHisLevel(Json::Value& general);
// What he is worth in battle with his plain gear, jewels and effects; the client adds his
// treasures and outfits.
int combatPower(const Json::Value& general);
// By hero id.
std::map<int, int> combatPowers(const Json::Value& player);
// Tells in "adminInfo" those of the generals whose worth is no longer what it was.
void tellChangedPowers(const Json::Value& player, const std::map<int, int>& former, Json::Value& result);
// The ratings of a treasure's "sts" or "attach", summed.
int ratingOf(const Json::Value& effects);
int itemPower(const Json::Value& item);
// All his generals with what they wear, and with all outfits that are theirs.
int totalPower(const Json::Value& player);
// Writes their worth into the generals and items of a record that is sent out.
void tellPower(Json::Value& record);

int vipLevel(const Json::Value& player);
