#pragma once

// The rankings of the ranking screen.
enum RankKind {
    kPowerRanking = 1,
    kGuildRanking,
    kSevenStarRanking,
    kPeakRanking,
    kSpiritRanking,
    kArenaRanking,
    kSecondPowerRanking,
    kGloriousRanking,
    kOutfitRanking,
    kCrossServerRanking = 100, // has a page instead of a list
};

// One line of a ranking: a player, or a guild.
class RankDataElem {
public:
    // What is missing or of another type stays as it is.
    void loadJson(const Json::Value& entry);

    int getRank() const { return rank; }
    void setRank(int value) { rank = value; }
    std::string getServerId() const { return serverId; }
    void setServerId(std::string value) { serverId = std::move(value); }
    std::string getNickName() const { return nickName; }
    void setNickName(std::string value) { nickName = std::move(value); }
    std::string getServerName() const { return serverName; }
    void setServerName(std::string value) { serverName = std::move(value); }
    int getLV() const { return lv; }
    void setLV(int value) { lv = value; }
    int getWinc() const { return winc; }
    void setWinc(int value) { winc = value; }
    int getLosec() const { return losec; }
    void setLosec(int value) { losec = value; }
    int getScore() const { return score; }
    void setScore(int value) { score = value; }
    int getBadge() const { return badge; }
    void setBadge(int value) { badge = value; }
    int getType() const { return type; }
    void setType(int value) { type = value; }
    int getGave() const { return gave; }
    void setGave(int value) { gave = value; }
    int getCE() const { return ce; }
    void setCE(int value) { ce = value; }
    int getHid() const { return hid; }
    void setHid(int value) { hid = value; }
    int getGid() const { return gid; }
    void setGid(int value) { gid = value; }
    int getFace() const { return face; }
    void setFace(int value) { face = value; }
    int getFaceBg() const { return faceBg; }
    void setFaceBg(int value) { faceBg = value; }

    std::map<int, int> fashionCounts; // outfits by their category

private:
    int rank = 0;
    std::string serverId;
    std::string nickName; // or the guild's name
    std::string serverName;
    int lv = 0;
    int winc = 0;
    int losec = 0;
    int score = 0;
    int badge = 0;
    int type = 0; // a RankKind
    int gave = 0; // praises received
    int ce = 0;
    int hid = 0; // the general who stands for him
    int gid = 0; // that general's outfit
    int face = 1;
    int faceBg = 1;
};

// By rank. The screen and its pages share the entries, so a praise counts in all of them.
using RankList = std::map<int, std::shared_ptr<RankDataElem>>;
inline constexpr int kOwnEntry = 0; // in a RankList

std::shared_ptr<RankDataElem> readRankEntry(const Json::Value& entry, int kind);
// Of two entries of one rank the later stays. Anything but an array adds nothing.
void addRankEntries(RankList& list, const Json::Value& entries, int kind);
