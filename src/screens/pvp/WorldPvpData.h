// The players of the cross-server war, as its replies list them.
#pragma once

struct WorldPvpRankData {
    void loadJson(const Json::Value& entry);

    int rank = 0;
    int num = 0; // the score
    std::string name;
    std::string server; // its name
    int time = 0;       // seconds that his fights have taken
    int win = 0, fail = 0;
    int round = 0; // of all his fights together
};

struct WorldPvpData : WorldPvpRankData {
    void loadJson(const Json::Value& entry);
    // The player himself. On another server somebody may have his name.
    bool isOwn() const;

    int id = 0;                // his place in the reply's list, by which the roster finds him
    bool done = false;         // the player has beaten him in this round
    std::map<int, int> heroes; // by place
};

std::string victoriesText(const WorldPvpRankData& player);
