// What an action teaches the general. The lead is how many levels its first target is above him.
#include "battle/ai/Aiming.h"
#include "battle/rules/Hit.h"

namespace {

int experienceOfBlow(int lead) { return std::clamp(lead + 8, 1, 17); }

int experienceOfSkill(const Resolution& whole, int lead) {
    constexpr int kImitated = 2, kPlain = 10;
    const SkillAttr& skill = *whole.action.skill;
    const int imitated = whole.action.skillMark;
    const auto& chain = whole.marks.skillFollowMap;
    if (imitated > 0 && (imitated == skill.skid + 1 || (chain && imitated == chain->skillId))) return kImitated;
    if (vxData->m_aAtkRange[skill.atkid].count == aiming::kAimless) return kPlain;
    return skill.power ? std::clamp(kPlain + lead * 4, kPlain, 80) : std::clamp(kPlain + lead * 2, 2, 25);
}

// Of a skill that stands for several casts, only the skill itself teaches.
bool isLinkOfChain(const Resolution& whole) {
    const auto& chain = whole.marks.skillFollowMap;
    return whole.action.skill && chain && chain->skillId != whole.action.skill->skid + 1;
}

} // namespace

void upDateExp(Resolution& whole) {
    constexpr int kLearnsFaster = 804;
    ActionGain& action = whole.action;
    const HistoryActor* target = action.firstTarget();
    if (!target || target->GetCurHp() == 0 || action.good) return;
    if (whole.attacker.GetActorOldLv() > 0 || isLinkOfChain(whole)) return;

    const int lead = target->GetActorLv() - whole.attacker.GetActorLv();
    int experience = action.skill ? experienceOfSkill(whole, lead) : experienceOfBlow(lead);
    experience += percentOf(experience, Params(whole.attacker, kLearnsFaster)[0]);
    action.gainExp = std::max(action.gainExp, experience + history->experienceBonus);
}
