// What tells the player how something went.
#pragma once

enum class News { bad, good };

// A line that floats away by itself.
void toast(const std::string& text, News news = News::bad);

// Books the goods of a reply's result and shows them in the pop-up of received goods,
// unless there are none. Answers them, goods id to count. addBalances: currencies among
// the goods are added even though the reply names no total.
std::map<int, int> showRewards(const Json::Value& result, bool addBalances = false);
// Books a draw that is shown only later: generals join without their card, which would give
// the prize away.
std::map<int, int> bookQuietly(Json::Value result, bool addBalances);
