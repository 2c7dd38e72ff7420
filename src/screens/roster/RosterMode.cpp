/*
 * Holds the fixed rules of each roster mode in one table: team size, button, request, title and
 * traits. rosterRules hands out a row, and callers ask it through has, teamLimit and
 * limitsGradesNow. The last two also look at the current war or at history, so their answers can
 * change while the row stays the same.
 */
#include "screens/roster/RosterMode.h"

#include "data/ChessData.h"
#include "model/History.h"

namespace {

using enum RosterButton;

constexpr const char* kPlainTitle = "img_ui/text/text81.png";
constexpr const char* kTeamTitle = "img_ui/text/text82.png";
constexpr const char* kGeneralsTitle = "img_ui/text/text83.png";
constexpr const char* kPostTitle = "img_ui/guanjie/text_3.png";

// Stands in the team column where the size is not fixed; teamLimit replaces it with the war's
// number.
constexpr int kByWar = RosterRules::kAsTheWarSays;
// Shared sets of traits for the table. Each set below contains this one, so a mode built on them
// hides the search unless its row takes the bit out again, as the cross-server attack does with &
// ~kHidesSearch.
constexpr int kTeam = kPicksTeam | kHidesSearch;
// Differs from kAttack in that the formation page saves the line-up, the generals wear its gear,
// and no opponent is shown.
constexpr int kDefence = kTeam | kOnFormation | kSavesLineUp | kLendsGear | kCountsEntries;
constexpr int kAttack = kTeam | kOnFormation | kFacesOpponent | kCountsEntries;
// Has no kOnFormation, unlike the two sets above: the modes that use it send the team off with the
// dispatch button.
constexpr int kStage = kTeam | kOffersRecruits | kCountsEntries | kKeepsTeam;

// clang-format off
const std::map<int, RosterRules> kRules{
    // mode                      team    button           request                   title           traits
    {kStageRoster,              {kByWar, dispatch,        kStartWarRequest,         kTeamTitle,     kStage}},
    {kRecruitRoster,            {0,      details,         kStartWarRequest,         kPlainTitle,    0}},
    {kGeneralsRoster,           {0,      details,         kAsksNothing,             kGeneralsTitle, kOutsideBattles}},
    {kArenaDefenceRoster,       {5,      details,         kSaveArenaRequest,        kTeamTitle,     kDefence}},
    {kArenaAttackRoster,        {5,      details,         kStartArenaRequest,       kTeamTitle,     kAttack}},
    {kAthleticsDefenceRoster,   {5,      details,         kAsksNothing,             kTeamTitle,     kDefence | kOutsideBattles}},
    {kAthleticsAttackRoster,    {5,      details,         kAsksNothing,             kTeamTitle,     kAttack | kOutsideBattles}},
    {kCityAttackRoster,         {5,      details,         kAttackCityRequest,       kTeamTitle,     kAttack}},
    {kBattleTowerRoster,        {5,      details,         kStartTowerRequest,       kTeamTitle,     kAttack}},
    {kCityTeamRoster,           {5,      details,         kSaveCityTeamRequest,     kTeamTitle,     kTeam | kOnFormation | kSavesLineUp | kOutsideBattles}},
    {kHangUpRoster,             {3,      handOverTeam,    kAsksNothing,             kTeamTitle,     kTeam | kOutsideBattles}},
    {kDefensiveWarRoster,       {kByWar, dispatch,        kStartDefenceRequest,     kTeamTitle,     kTeam | kKeepsTeam}},
    {kGloriousDefenceRoster,    {5,      details,         kSaveGloriousRequest,     kTeamTitle,     kDefence | kLimitsGrades}},
    {kGloriousAttackRoster,     {5,      details,         kStartGloriousRequest,    kTeamTitle,     kAttack | kLimitsGrades}},
    {kBossWarRoster,            {kByWar, dispatch,        kStartWarRequest,         kTeamTitle,     kTeam | kKeepsTeam}},
    {kPostRoster,               {1,      handOverGeneral, kAsksNothing,             kPostTitle,     kHidesSearch | kOutsideBattles}},
    {kRoomRoster,               {kByWar, dispatch,        kAsksNothing,             kTeamTitle,     kTeam | kOutsideBattles}},
    {kEventBattleRoster,        {kByWar, dispatch,        kStartWarRequest,         kTeamTitle,     kTeam | kHidesCost}},
    {kCrossServerDefenceRoster, {5,      details,         kSaveCrossServerRequest,  kTeamTitle,     kDefence | kLimitsGrades}},
    {kCrossServerAttackRoster,  {5,      details,         kStartCrossServerRequest, kTeamTitle,     (kAttack | kLimitsGrades) & ~kHidesSearch}},
    {kShowcaseRoster,           {1,      showcase,        kSaveShowcaseRequest,     kGeneralsTitle, kOutsideBattles}},
    {kTrialTowerRoster,         {5,      enterAlone,      kStartTrialTowerRequest,  kTeamTitle,     kPicksTeam | kLendsGear | kHidesCost}},
    {kSpareTeamRoster,          {5,      dispatch,        kStartWarRequest,         kTeamTitle,     0}},
    {kArmsChallengeRoster,      {kByWar, dispatch,        kStartWarRequest,         kTeamTitle,     kPicksTeam | kOffersRecruits | kHidesCost}},
    {kChapterBossRoster,        {kByWar, dispatch,        kStartChapterBossRequest, kTeamTitle,     kStage}},
    {kChapterLastBossRoster,    {kByWar, dispatch,        kStartChapterBossRequest, kTeamTitle,     kTeam}},
};
// clang-format on

} // namespace

const RosterRules& rosterRules(int mode) {
    // What is not set here keeps the defaults of RosterRules: a team of 0, no traits, and the
    // dispatch button with kStartWarRequest. The numbers 18, 23 and 25, which no mode uses, end up
    // here. Being static, it can be returned by reference like the rows of the table.
    static const RosterRules kEmptyList{.title = kPlainTitle};
    const auto found = kRules.find(mode);
    return found != kRules.end() ? found->second : kEmptyList;
}

// Looked up anew on each call, so the answer follows curWarId. Callers have to test for null.
const NetWarInfo* currentWar() { return vxData->m_mNetWarInfo[history->curWarId]; }

int RosterRules::teamLimit() const {
    // A fixed 5 is returned as it is, even if the current war names another number; only -1 leads
    // on to number_limit. A result of 0 can mean a mode without a team as well as a missing war.
    if (teamSize != kAsTheWarSays) return teamSize;
    const NetWarInfo* war = currentWar();
    return war ? war->number_limit : 0;
}

// highCost lifts the limit in the cross-server modes alone; the glorious modes keep it.
// isCrossServer goes by the request in the row, so giving such a mode another request would change
// this answer too.
bool RosterRules::limitsGradesNow() const { return has(kLimitsGrades) && !(isCrossServer() && history->highCost); }
