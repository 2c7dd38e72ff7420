#pragma once

#include "battle/rules/ActionSingleGain.h"

class GoodsItem;
class HistoryActor;
class SkillAttr;

// The entries of an action. Each keeps its address while others are appended, and a
// copy of the list copies the entries.
class SingleGainList : public std::vector<std::unique_ptr<ActionSingleGain>> {
public:
    SingleGainList() = default;
    SingleGainList(const SingleGainList& other);
    SingleGainList(SingleGainList&&) = default;
    SingleGainList& operator=(const SingleGainList& other) { return *this = SingleGainList(other); }
    SingleGainList& operator=(SingleGainList&&) = default;

    int count() const { return static_cast<int>(size()); }
    ActionSingleGain& add(std::unique_ptr<ActionSingleGain> entry) { return *emplace_back(std::move(entry)); }
    // A new entry that does nothing yet.
    ActionSingleGain& addFor(HistoryActor* general);
};

// The partners strike the leader's target as well, one after another. All are hero ids.
struct Pincer {
    bool isJoinedBy(const HistoryActor* general) const;
    bool operator==(const Pincer&) const = default;

    int leader = 0;
    int target = 0;
    std::vector<int> partners{};
    int partnersDone = 0;
};

// A skill that stands for several casts, each of a skill drawn from its list.
struct CastChain {
    bool operator==(const CastChain&) const = default;

    int skillId = 0;
    int castsLeft = 0;
    int kind = 0;            // ActionMarks::CastKind
    bool startsAnew = false; // the skill itself is cast a second time
};

// One action of one general: a candidate while it is weighed, then the chosen action,
// and at last the resolved one with its real result. With neither skill nor item it is a
// normal attack, or a mere walk when it has no entries. Copies are deep.
class ActionGain {
public:
    using Ids = std::map<int, int>;

    static constexpr int kNothingFound = -1; // as pointIndex

    // Both null when there is no entry.
    ActionSingleGain* firstEntry() const { return singleGains.empty() ? nullptr : singleGains.front().get(); }
    HistoryActor* firstTarget() const { return singleGains.empty() ? nullptr : singleGains.front()->hitActor; }

    // Does and forgets what waits in whenChosen. BattleAI's rolls and its resolution call it.
    void runWhenChosen();

    // The record of the replay file. What a cut record lacks keeps its value.
    void saveGain(DMemoryWriter* out) const;
    void readGain(DMemoryReader* in);

    int pointIndex = 0; // place of his cell in the move list
    DPoint move;        // where he stands
    DPoint hit;         // where he aims
    SkillAttr* skill = nullptr;
    GoodsItem* good = nullptr;
    SingleGainList singleGains;
    // What the rules would write on generals; merely weighing an action must not harm anyone.
    std::vector<std::function<void()>> whenChosen;

    // --- what candidates are ranked by ----------------------------------------------
    int killCount = 0;
    int hitHp = 0;     // loss of the main target
    int totalGain = 0; // loss of all entries
    int bonusGain = 0;
    int stateScore = 0; // worth of the states that a skill gives and removes
    int canCounter = 0; // the first target strikes back
    int cellTaken = 0;  // another general stands on the move cell

    // --- what it does to himself -------------------------------------------------------
    int gain_mp = 0;
    int gain_hp = 0;
    int selfHpLoss = 0; // returned damage, positive
    int mpCost = 0;
    Ids reboundBuffId; // these three: buff id to stacks
    Ids takenBuffs;
    Ids supportBuffs;
    int gainExp = 0;
    int weaponExp = 0;

    // --- how it is carried out -----------------------------------------------------------
    int hasDeadly = 0; // a blow was critical
    int hasSkillDeadly = 0;
    int selectMark = 0;
    int skipIntro = 0;        // no pose and no banner before the skill
    int skillMark = 0;        // id of the skill when it is imitated
    bool isBossSkill = false; // costs no action and is never cast twice
    std::optional<Pincer> pincerMap;
    std::optional<CastChain> skillFollowSource;
    std::map<std::string, int> roleMap; // "fight", "destroys", "induct" to the hero id of who strikes so

    // --- whom the wider forms of a blow reach: actor ids, keys from 0 -------------------------
    Ids hitActorIds;
    Ids aroundActorIds; // around the striker
    Ids spreadActorIds; // also in hitActorIds
};

using GainPtr = std::unique_ptr<ActionGain>;
