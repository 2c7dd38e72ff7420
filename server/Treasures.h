#pragma once

// What all functions of the treasure workshop need. A treasure is a record of the player's
// "goods", worn when it has a "heroID". Its other members are the ones that the client reads:
// "id", "goodID", "goodSTlv", "goodExpLv" {"lv", "exp"}, "tatter", "m_iReworkedNum",
// "RandomAttr", and the effects "sts" and "attach", arrays by position.

struct ServerCall;

inline constexpr const char* kNoSuchTreasure = "该宝物不存在。";
inline constexpr const char* kTreasureIsBroken = "宝物已破损，请先修复。";

// --- finding --------------------------------------------------------------
// A pointer into the record is good until a treasure is removed.

// In the bag or on a general; null when he has none of that name.
Json::Value* findTreasure(Json::Value& player, const std::string& id);
// Copies of those that a request's array names. Empty when one is missing or named twice.
std::vector<Json::Value> findTreasures(Json::Value& player, const Json::Value& ids);
// Its row of dic_item.
const Json::Value& treasureDesign(const Json::Value& treasure);
// The stars that the client shows and groups by, 1 to 9, for a row of dic_item.
int shownStar(const Json::Value& design);
// The row of dic_star_level for those stars.
const Json::Value& starRules(const Json::Value& treasure);
bool isBroken(const Json::Value& treasure);
int treasureLevel(const Json::Value& treasure);
int highestTreasureLevel(const Json::Value& treasure);

// --- changing -------------------------------------------------------------

// Also from the line-ups and the plans of the quick equipment.
void removeTreasure(Json::Value& player, std::string id);
// Gives him a new one with these members ("goodID" at least), and tells it in the result's "goods".
Json::Value& addTreasure(Json::Value& player, Json::Value treasure, Json::Value& result);
// As replies tell it, with its "CE".
Json::Value describeTreasure(const Json::Value& treasure);

// --- paying ---------------------------------------------------------------

using Cost = std::map<int, int>; // goods id to amount, balances too

// Lowers the silver by the ticket's "reduce" in its table, and adds the ticket to the cost.
// Ticket 0 is none. False for what is no ticket of that table.
bool applyTicket(Cost& cost, const char* table, int ticketId);
// payGoods for the workshop, whose replies always tell "gold" and "silver". False when the call
// has been refused for what he lacks: `if (!pay(call, cost, result)) return Json::Value();`.
bool pay(ServerCall& call, Cost cost, Json::Value& result, const std::set<int>& untold = {});

// --- luck -----------------------------------------------------------------

// 0 to bound - 1.
int rollBelow(int bound);
// One of the rows, each as likely as its weight; null when none has any.
const Json::Value& drawRow(const Json::Value& rows, const std::function<int(const Json::Value&)>& weightOf);
// For tests: the next rolls are these, each modulo its bound.
void fixRolls(std::vector<int> rolls);
