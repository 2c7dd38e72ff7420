// The commands that call generals onto the battle map, give them orders or a job, and send
// them away.
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/records/WinConditionTool.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/Units.h"
#include "script/commands/ActorStateCommands.h"

namespace {

// Keeps the id that the variable held, so that a later run means the same general.
HistoryActor* resolved(short& actorId) {
    // Everything after this line must use the id that is now in actorId, not the one that was
    // read.
    actorId = static_cast<short>(resolveActorId(actorId));
    return scriptGeneral(actorId);
}

// A hidden general appears.
class ScriptSetActorVisible : public Script {
public:
    void initPara(ScriptReader& in) override {
        byIndex = in.shortValue() >= 1;
        actorId = in.shortValue();
        ownIndex = in.lowHalf();
    }

    int HandleScript() override {
        constexpr int kAppearSound = 15, kFrames = 4;
        if (isFirstCall()) {
            // A place in the own list is looked up afresh, while an id is resolved and kept. If
            // nobody is found, the sound and the wait of 4 frames still come.
            if (HistoryActor* general = byIndex ? ownGeneralAt(ownIndex) : resolved(actorId)) show(*general);
            playSound(kAppearSound);
            holdFrames = kFrames;
        }
        return countDown();
    }

private:
    static void show(HistoryActor& general) {
        // He is put on the field first, and his abilities are then set up as for a revived
        // general.
        showOnField(general);
        general.InitAbilityForRevive();
    }

    bool byIndex = false;
    short actorId = 0;
    short ownIndex = 0;
};

// Gives new orders to one general or to those of a group within an area. The orders are the AI
// type, a target general and a target cell, and they replace the old ones together.
class ScriptChangeActorAI : public Script {
public:
    void initPara(ScriptReader& in) override {
        byArea = in.shortValue() > 0;
        actorId = in.shortValue();
        area.read(in);
        aiType = in.shortValue();
        targetId = in.shortValue();
        targetX = in.lowHalf();
        targetY = in.lowHalf();
    }

    int HandleScript() override {
        constexpr int kNoGroup = -1;
        // An area without a group does not count as an area: the command then falls back on the
        // single general.
        if (byArea && area.group != kNoGroup) {
            for (HistoryActor* general : allArmies())
                if (isInGroup(*general) && area.covers(*general)) order(*general);
        } else if (HistoryActor* general = resolved(actorId)) {
            // Called for its effect on targetId alone: the order below must carry the real id and
            // not the one that points to a variable. The general it returns is not needed.
            resolved(targetId);
            order(*general);
        }
        return kDone;
    }

private:
    // Only this command tells the enemy's assist units from his others.
    bool isInGroup(const HistoryActor& general) const {
        // The other groups go by camp alone. For the enemy, the assist flag must be set for the
        // group of assists and clear for the plain enemies, so no unit belongs to both.
        if (area.group != AreaSelection::kEnemies && area.group != AreaSelection::kAssists)
            return area.includes(general.camp);
        return general.camp == kEnemyCamp && (general.assistFlag != 0) == (area.group == AreaSelection::kAssists);
    }

    void order(HistoryActor& general) const {
        general.aiType = aiType;
        general.aiTargetActor = targetId;
        general.aiTargetX = targetX;
        general.aiTargetY = targetY;
    }

    bool byArea = false;
    short actorId = 0;
    AreaSelection area;
    short aiType = 0;
    short targetId = 0;
    short targetX = 0;
    short targetY = 0;
};

// Gives a general another job and brings all that hangs on it up to date: his picture, initial
// job, effects and unit pictures, and on request his base abilities.
class ScriptChangeActorOccu : public Script {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        jobId = in.shortValue();
    }

    int HandleScript() override {
        HistoryActor* const general = resolved(actorId);
        // An unknown job stops the command before anything is changed.
        if (!general || !vxData->m_mOccupationAttr[jobId]) return kDone;
        takePictureOfJob(*general, jobId);
        // A lock keeps only the job itself. The picture is taken from the new job all the same,
        // and the steps below still run.
        if (general->jobLock == 0) general->setJobId(jobId);
        general->scriptChanged = 1;
        // Worked out after the job is set, so that it starts from the job he now has.
        general->initialJob = static_cast<short>(general->GetActorInitialJob());
        rebuildEffects(*general);
        reloadUnitPictures(*general);
        if (scriptVariable(kJobResetsVariable) != 0) general->InitFiveBaseAbility();
        return kDone;
    }

private:
    short actorId = 0;
    short jobId = 0;
};

// Generals leave the battle, one after the other.
class ScriptBattleActorLeave : public Script {
public:
    void initPara(ScriptReader& in) override {
        byArea = in.shortValue() >= 1;
        actorId = in.shortValue();
        area.read(in);
        escapes = in.shortValue() != 0;
    }

    int HandleScript() override {
        if (isFirstCall()) {
            getActorList();
            holdFrames = 0;
        }
        // A loop and not a single test, because a general without a unit takes 0 frames and the
        // next one then goes in the same call. With waits of 0, 0 and 12, three are sent off at
        // once before the script holds. An empty list ends the command right away.
        while (callCount >= holdFrames) {
            if (next == targets.size()) return kDone;
            callCount = 0;
            holdFrames = sendAway(targets[next++]);
        }
        return countDown();
    }

private:
    void getActorList() {
        // resolved writes the real id into actorId, which the next line then puts into the list.
        if (!byArea) resolved(actorId);
        targets = byArea ? area.actorIds() : std::vector<int>{actorId};
        // Lets a command that runs again start from the head of its new list.
        next = 0;
    }

    // Answers the frames that it takes.
    int sendAway(int leaverId) const {
        const HistoryActor* const general = scriptGeneral(leaverId);
        // The retreat is reported only for a general who still has HP; one at 0 has no retreat to
        // count. It comes before his unit changes its state.
        if (general && general->GetCurHp() > 0) {
            WinConditionTool::getInstance()->ActorRetreatCondition(leaverId);
            // The screen and its info layer may both be absent, and then only the icon is left
            // out.
            if (const BattleScreen* screen = battleScreen(); screen && screen->infoLayer)
                screen->infoLayer->updataWeatherIcon();
        }
        BattleActor* const unit = BattleControler::getBattleActor(leaverId);
        // Nothing to show, so nothing to wait for.
        if (!unit) return 0;
        // Generals of an area leave in the same way whatever escapes says. The flag only chooses
        // for a single one: he fades away if it is set and dies if not.
        return unit->setState(byArea    ? BattleActor::kLeaving
                              : escapes ? BattleActor::kFadingAway
                                        : BattleActor::kDying,
                              0);
    }

    bool byArea = false;
    short actorId = 0;
    AreaSelection area;
    bool escapes = false;
    std::vector<int> targets;
    size_t next = 0;
};

// Files put it after a leave; nothing remains to be done by then.
class ScriptBattleLeaveComform : public Script {};

const CommandFamily kFamily{
    command<ScriptSetActorVisible>(76),  command<ScriptChangeActorAI>(78),      command<ScriptChangeActorOccu>(82),
    command<ScriptBattleActorLeave>(83), command<ScriptBattleLeaveComform>(84),
};

} // namespace
