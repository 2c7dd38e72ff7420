/*
 * Tells how far the player has come in each trial and who cleared it first. Progress is worked out
 * on each call from the war ids of the trial's map and the wars already cleared. The first kills
 * come from SendNetRequest, whose reply refills the list and then opens the trial screen.
 */
#include "model/TrialData.h"

#include "model/PassInfoTool.h"
#include "net/NetReply.h"
#include "screens/challenges/TrialLayer.h"

namespace {

// An unknown id yields a blank record, static so that the reference outlives the call.
const TrialBase& trialOf(int trialId) {
    static const TrialBase kNone;
    const TrialBase* trial = vxData->m_mTrialBase[trialId];
    return trial ? *trial : kNone;
}

// By war id.
const IntMap& floorsOf(int trialId) { return vxData->m_mMapWarIds[trialOf(trialId).mapid]; }

bool isCleared(int warId) { return PassInfoTool::getInstance()->isFirstPass(warId); }

bool isReachable(int warId) {
    for (const auto& [_, condition] : vxData->m_mNetWarInfo[warId]->condition_war) {
        // The conditions end at the first 0, so a war whose list starts with 0 is open from the
        // beginning.
        if (condition == 0) break;
        if (!isCleared(condition)) return false;
    }
    return true;
}

} // namespace

TrialData* TrialData::getInstance() {
    static TrialData instance;
    return &instance;
}

void TrialData::SendNetRequest() {
    ITools::getInstance()->call("getFirstKillRecord", NetForm::ofPlayer(), this, &TrialData::onHttpRequestCompleted);
}

void TrialData::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    // A failed reply keeps the old records and opens no screen.
    if (!reply) return;
    clearFirstData();
    for (const Json::Value& record : jsonMember(reply.result, "fk_arr"))
        addFirstData(jsonInt(record, "warID"), std::atoi(jsonText(record, "vipLV").c_str()),
                     jsonText(record, "nickname"));
    openScreen(TrialLayer::create());
}

void TrialData::addFirstData(int warId, int vipLevel, std::string nickname) {
    firstKills.push_back({warId, vipLevel, std::move(nickname)});
}

const FirstData* TrialData::getFirstData(int trialId) const {
    const IntMap& floors = floorsOf(trialId);
    if (floors.empty()) return nullptr;
    // Only the trial's first floor is looked up. The result points into firstKills, so it must not
    // be kept across a refill.
    const auto found = std::ranges::find(firstKills, firstKillKey(floors.begin()->first), &FirstData::warId);
    return found == firstKills.end() ? nullptr : &*found;
}

bool TrialData::isOwnActor(int heroId) const { return history->getOwnHeroList().count(heroId) != 0; }

bool TrialData::isCurWarOpen(int trialId) const {
    // A trial that asks for no heroes counts as open.
    return std::ranges::all_of(trialOf(trialId).open_hero,
                               [this](const auto& hero) { return isOwnActor(hero.second); });
}

bool TrialData::isCurGIdPass(int trialId) const {
    const IntMap& floors = floorsOf(trialId);
    return !floors.empty() && isCleared(floors.rbegin()->first);
}

int TrialData::getCurWarSum(int trialId) const {
    const IntMap& floors = floorsOf(trialId);
    if (floors.empty()) return 1;
    const auto next = std::ranges::find_if_not(floors, [](const auto& floor) { return isCleared(floor.first); });
    // With five floors and two cleared, the third is current. With all five cleared the sum is 6,
    // which the trial's floor count of 5 caps.
    return std::min(static_cast<int>(next - floors.begin()) + 1, trialOf(trialId).floor);
}

int TrialData::getCurWarId(int trialId) const {
    const IntMap& floors = floorsOf(trialId);
    // The war before the first unreachable one is current: if 103 is the first out of reach, the
    // answer is 102. This relies on a trial's war ids being consecutive.
    for (const auto& [warId, _] : floors)
        if (!isReachable(warId)) return warId - 1;
    return floors.empty() ? kNoWar : floors.rbegin()->first;
}
