#pragma once

// Who was first to pass a trial.
struct FirstData {
    int warId = 0; // the trial's key, see firstKillKey
    int vipLevel = 0;
    std::string nickname;
};

// The hundred after that of the trial's first war.
constexpr int firstKillKey(int firstWarId) { return firstWarId / 100 * 100 + 100; }

// The trials: how far the player has come in each, and who passed it first. A trial's
// floors are the wars of its map. Every way into the mode leads through SendNetRequest.
class TrialData : public Ref {
public:
    static constexpr int kNoWar = -1;
    static TrialData* getInstance();

    // The reply opens the trial screen.
    void SendNetRequest();
    void onHttpRequestCompleted(Node*, void* response);

    void clearFirstData() { firstKills.clear(); }
    void addFirstData(int warId, int vipLevel, std::string nickname);
    // Null while nobody has passed it.
    const FirstData* getFirstData(int trialId) const;

    bool isOwnActor(int heroId) const;
    // The player has all its generals.
    bool isCurWarOpen(int trialId) const;
    // Its last floor is cleared.
    bool isCurGIdPass(int trialId) const;
    // The floor that he stands on, from 1.
    int getCurWarSum(int trialId) const;
    // The war of the next battle, or kNoWar.
    int getCurWarId(int trialId) const;

private:
    std::vector<FirstData> firstKills;
};
