#pragma once

#include "battle/rules/ActionGain.h"

// A follow-up starts when its mark is set, and clears it. Generals are hero ids unless told.

// He strikes the same one again.
struct SecondBlow {
    enum Occasion { kOtherBlow, kMainBlow, kFollowUp, kBreakThrough, kPursuit, kRepeat };

    bool isEarned() const { return after == kFollowUp || after == kBreakThrough || after == kPursuit; }

    int striker = 0;
    int struck = 0;
    Occasion after = kOtherBlow;
};

// The same for one who has struck back.
struct SecondCounter {
    int striker = 0;
    int struck = 0;
    bool ofMutualStrike = false;
    bool isBeingStruck = false;
};

// He answers the counter.
struct MutualStrike {
    int striker = 0;
    int struck = 0;
};

// As long as he kills, he strikes the next one in his reach.
struct StrikeOn {
    int striker = 0;
    int victim = 0;
    int strikes = 0;
};

// As long as he kills, he walks to the next one and strikes him.
struct BreakThrough {
    int breaker = 0;
    std::map<int, int> struck{}; // keys are actor ids
    int lastStruck = 0;
    int strikes = 0;
    std::optional<int> formerAutoRun{}; // the controller leads him meanwhile
};

// He strikes all in his reach, each once.
struct FightOn {
    int fighter = 0;
    std::map<int, int> fought{}; // keys
};

// A skill that goes on to the opponents around the caster.
struct JumpingCast {
    SkillAttr* skill;
    int firstStruck; // actor id
    int nextNeighbour = 0;
    int jumps = 0;
};

// What the rolls and rules of one action note for each other and for the follow-ups
// that the controller starts afterwards. BattleAI is the battle's one set of marks.
// Between actions all are 0 or empty.
class ActionMarks {
public:
    using Ids = std::map<int, int>;

    enum AttackKind {
        kMainAttack = 0,
        kDoubleAttack = 2,
        kHalfAttack = 4,
        kCounterAttack = 8,
        kMutualAttack = 16,
        kPursuitAttack = 17,
        kFightAttack = 20,
        kSweepAttack = 21,
        kInductAttack = 64,
        kPincerAttack = 128,
    };
    enum CastKind { kMainCast = 0, kSecondCast = 2, kAssistCast = 8, kAnswerCast = 16, kChainedCast = 48 };
    enum { kBlocked = -1, kMovesFirstTarget = 1, kMovesAllTargets = 2 }; // assaultState, dragState
    enum InterceptMode { kUsualRoles, kTargetStruckFirst, kRolesSwapped };
    enum { kListLength = 10 };

    void clearMarks() { *this = ActionMarks(); }

    bool strikesAgainAfter(SecondBlow::Occasion occasion) const {
        return attackTwiceMap && attackTwiceMap->after == occasion;
    }
    bool strikesSecondCounter() const { return specialAttackMap && specialAttackMap->isBeingStruck; }

    int actionType = kMainAttack;
    int skillActionType = kMainCast;

    // --- further blows ----------------------------------------------------------------
    std::optional<SecondBlow> attackTwiceMap;
    std::optional<SecondCounter> specialAttackMap;
    std::optional<MutualStrike> chainAttackMap;
    std::optional<Pincer> carriedAttackMap; // the pincerMap while a follow-up is weighed
    int followUpBonus = 0;                  // percent on a counter
    int followUpBonus2 = 0;
    int noSpecialAttack = 0; // the target struck first: no pursuit, no earned attacks
    int interceptMode = kUsualRoles;
    int interceptCount = 0;
    int repeatCount = 0;
    int repeatChance = 0;

    // --- earned attacks ---------------------------------------------------------------
    std::optional<StrikeOn> inductFollowMap;
    std::optional<BreakThrough> destroyFollowMap;
    std::optional<FightOn> fightFollowMap;
    HistoryActor* splashActor = nullptr;
    std::vector<HistoryActor*> splashTargets;
    int pursued = 0;
    std::vector<int> pursuers; // the last one strikes first
    int consumeCharge1083 = 0; // 1 while a pursuit is resolved

    // --- further casts ----------------------------------------------------------------
    int skillTwice = 0;
    std::optional<CastChain> skillFollowMap;
    std::optional<JumpingCast> jumpingCast;
    int actAgainCount = 0;
    int targetSkillBack = 0;     // the target may answer the blow with a skill
    int specialSkillGiven = 0;   // an entry has a specialSkillId
    int assisted = 0;            // whom the assistants cast at
    std::vector<int> assistants; // the last one casts first
    int strikeListCount = 0;
    int strikeList[kListLength] = {}; // relay: [0] the caster, then his targets (actor ids)

    // --- who is moved -----------------------------------------------------------------
    int assaultState = 0;     // push
    int dragState = 0;        // pull
    int assault105Flag = 0;   // the target is pushed, the caster takes his cell
    int assault113Flag = 0;   // the caster passes to the cell behind the target
    int dragFlag = 0;         // the target is drawn up to the caster
    int effect130ActorId = 0; // hero id of who is moved next
    int swapFlag = 0;
    int shoveSteps = 0;
};
