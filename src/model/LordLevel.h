#pragma once

// Books the lord's "EXP" and "LV" of a reply's result, each when it is there. The channel
// hears of a rise. `from` names the screen for the guide.
void takeLordLevel(const Json::Value& result, const char* from);

// Experience that he has gained, with what his VIP level has added: "1200(+20%)".
std::string lordExpText(int amount);
