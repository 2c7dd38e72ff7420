// A battlefield whose generals are infantry: they strike the four cells beside them and walk three steps.
#pragma once

#include "battle/rules/SingleGainRules.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "tests/battle/Battlefield.h"

class AiTest : public Battlefield {
protected:
    using Cell = std::pair<int, int>;
    using Cells = std::vector<Cell>;
    using Generals = std::vector<HistoryActor*>;

    // Of the sample game. Skills by id, ranges and areas as effect parameters name them.
    enum { kInfantryJob = 0, kArcherJob = 10, kStrategistJob = 30 };
    enum { kFire = 1, kFireCross = 3, kHeal = 31 };
    enum {
        kFourBeside = 1,
        kEightAround = 2,
        kWithinTwo = 10,
        kEverywhere = 16,
        kNoAim = 17,
        kOnSpot = 18,
        kFarthest = 19
    };
    enum { kOneCell = 1, kCross = 2, kSquare = 3, kWholeMap = 9, kLongLine = 10, kShortLine = 11 };
    enum { kRiver = 10 }; // costs infantry three steps

    HistoryActor& own(int x, int y) { return infantry(kOwnCamp, x, y); }
    HistoryActor& ally(int x, int y) { return infantry(kFriendCamp, x, y); }
    HistoryActor& enemy(int x, int y) { return infantry(kEnemyCamp, x, y); }

    // Only heroes without a type, so that all take the same damage.
    HistoryActor& infantry(int camp, int x, int y) {
        const auto& heroes = vxData->m_mDicHero;
        while (!heroes[nextHeroId - 1] || heroes[nextHeroId - 1]->hero_type != 0) ++nextHeroId;
        HistoryActor& general = plain(camp, x, y);
        general.setJobId(kInfantryJob);
        general.baseSpeed = 3;
        return general;
    }

    static Cell cellOf(DPoint point) { return {point.x, point.y}; }

    static Generals struckBy(const ActionGain& action) {
        Generals struck;
        for (const auto& entry : action.singleGains) struck.push_back(entry->hitActor);
        return struck;
    }

    Cells aims() const {
        Cells cells;
        for (const GainPtr& candidate : ai.gainList) cells.push_back(cellOf(candidate->hit));
        return cells;
    }

    // A copy of a sample skill with another reach and area.
    static SkillAttr variantOf(int skillId, int reach, int area) {
        SkillAttr skill = *skillOf(skillId);
        skill.atkid = reach - 1;
        skill.mpid = area - 1;
        return skill;
    }
};

// Lets a test change a record of the tables, which all tests of a suite share.
template <class Record>
class Changed {
public:
    explicit Changed(Record* record) : record(record), former(*record) {}
    ~Changed() { *record = former; }
    Record* operator->() const { return record; }

private:
    Record* record;
    Record former;
};
