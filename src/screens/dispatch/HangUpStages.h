#pragma once

// The generals whom the player leaves on the side stages for some hours: those who are there, as the
// server told it last, and those whom he has chosen and not sent yet. Stages go by war id, generals by
// hero id.
class HangUpStages {
public:
    enum Status { kRunning, kFinished, kSettled, kFree }; // the first three as the server counts them
    using Team = std::vector<int>;

    // member: where the reply's result has the records. The roster hears who is away.
    void loadRecords(const Json::Value& result, const char* member, bool afterSettling = false);

    Status getStatus(int warId) const;
    int64_t getEnd(int warId) const; // on the server's clock
    // It has its stars, was not played today, and nobody is there.
    bool mayStart(int warId) const;

    // Who is there, or is to go. Nobody once it is settled.
    Team getTeam(int warId) const;
    // Takes them from the other choices.
    void choose(int warId, const Team& team);
    void dropChoice(int warId) { teamMap.erase(warId); }
    void dropAllChoices() { teamMap.clear(); }
    // For each of eight stages at most, one of the best who are free and two of the weakest.
    void getActorListData(std::vector<int> warIds);

    bool usesTicket(int warId) const { return sweepBookMap.contains(warId); }
    void setTicket(int warId, bool on);
    int getSweepBook(const std::vector<int>& warIds) const; // tickets that are taken for them
    int getBestGrade(int warId) const;                      // 0 for nobody
    // {"301":[1,2],"302":[5]}, as the start is asked for.
    std::string getWarIdsWithActor(const std::vector<int>& warIds) const;

private:
    struct CityFightData {
        Status status = kRunning;
        int64_t end = 0;
        Team heroes;
    };

    std::map<int, CityFightData> cityFightMap;
    std::map<int, Team> teamMap; // not sent yet
    std::set<int> sweepBookMap;  // with a ticket
};
