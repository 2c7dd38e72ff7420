#pragma once

class HistoryActor;
class SkillAttr;

// What the rolls and rules of one action note for each other and for the follow-ups
// that the controller starts afterwards. BattleAI is the battle's one set of marks.
// Between actions all are 0 or empty.
//
// A map that is not empty starts its follow-up, so read it with valueAt, never with [].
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
    enum { kListLength = 10 };

    // The keys of the marks that are maps.
    enum SecondBlowKey { kDue, kStriker, kStruck, kAfterFollowUp, kAfterBreak, kAfterPursuit };
    enum SecondCounterKey { kCounterer, kCountered, kOfMutualStrike, kOfCounter, kBeingStruck };
    enum MutualStrikeKey { kMutualStriker, kMutuallyStruck };
    enum InductKey { kInductor, kInducted, kInductions };
    enum BreakKey { kBreaker, kFirstVictim, kBreaks, kFormerAutoRun, kSurvivor, kFurtherVictims };
    enum FightKey { kFighter };
    enum PursuitKey { kPursued };
    enum ChainKey { kCastsLeft, kChainSkill, kSecondRound, kChainKind };

    // A skill that goes on to the opponents around the caster.
    struct JumpingCast {
        SkillAttr* skill;
        int firstStruck; // actor id
        int nextNeighbour = 0;
        int jumps = 0;
    };

    void clearMarks() { *this = ActionMarks(); }

    int actionType = kMainAttack;
    int skillActionType = kMainCast;

    // --- further blows ----------------------------------------------------------------
    Ids attackTwiceMap;    // by SecondBlowKey; hero ids
    Ids specialAttackMap;  // a counter's second blow, by SecondCounterKey; hero ids
    Ids chainAttackMap;    // by MutualStrikeKey: hero ids
    Ids carriedAttackMap;  // the pincerMap while a follow-up is weighed
    int followUpBonus = 0; // percent on a counter
    int followUpBonus2 = 0;
    int noSpecialAttack = 0; // the target struck first: no pursuit, no earned attacks
    int interceptMode = 0;   // 1 after that first strike, 2 roles swapped
    int interceptCount = 0;
    int repeatCount = 0;
    int repeatChance = 0;

    // --- earned attacks ---------------------------------------------------------------
    Ids inductFollowMap;  // by InductKey; hero ids
    Ids destroyFollowMap; // by BreakKey; actor ids, but the survivor's hero id
    Ids fightFollowMap;   // by FightKey; the fought are keys themselves (hero ids)
    HistoryActor* splashActor = nullptr;
    std::map<int, HistoryActor*> splashTargets; // keys from 0
    int pursuerCount = 0;
    Ids pursuers;              // by PursuitKey, then the pursuers from 1 on (actor ids)
    int consumeCharge1083 = 0; // 1 while a pursuit is resolved

    // --- further casts ----------------------------------------------------------------
    int skillTwice = 0;
    Ids skillFollowMap; // by ChainKey; a skill id and its skillActionType
    std::optional<JumpingCast> jumpingCast;
    int actAgainCount = 0;
    int targetSkillBack = 0;   // the target may answer the blow with a skill
    int specialSkillGiven = 0; // an entry has a specialSkillId
    int assistCount = 0;
    int assistList[kListLength] = {}; // [0] the struck, then the casters (actor ids)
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
