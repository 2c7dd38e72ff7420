// What the ladders, the city war, the battle tower and the athletics arena hand to a roster
// that they have just made.
#include "screens/roster/ActorListLayer.h"

#include "model/AthleticsDataManager.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/AttackPanel.h"
#include "screens/roster/FormationPage.h"
#include "screens/roster/OwnPower.h"
#include "ui/kit/Kit.h"

namespace {

// Each general once: to pick him twice would take him out again.
std::map<int, int> storedTeam(const Json::Value& own) {
    // Gathers the generals by place first and then those listed in fightHeroes, so the order by
    // place wins where both name someone.
    std::vector<int> named;
    for (int place = 1; place <= kFormationPlaces; ++place) named.push_back(jsonInt(own, Fmt("pos%d", place).c_str()));
    for (const int heroId : numbersOf(jsonMember(own, "fightHeroes"))) named.push_back(heroId);
    std::map<int, int> team;
    // Starting with 0 as already seen drops the empty places. Places 5, 0, 7 and fightHeroes 7, 9
    // give {0: 5, 1: 7, 2: 9}: the keys count the generals in order and no longer tell their
    // places.
    std::set<int> seen{0};
    for (const int heroId : named)
        if (seen.insert(heroId).second) team.emplace(team.size(), heroId);
    return team;
}

// The battle tower's replies hold each level as the first member, whatever its name.
std::map<int, int> towerFormationLevels(const Json::Value& formations) {
    // Turns {"3": {"x": 5}} into {3: 5}. An entry that is no object, or an empty one, is left out,
    // and a level below 0 is raised to 0.
    std::map<int, int> levels;
    if (!formations.isObject()) return levels;
    for (const std::string& id : formations.getMemberNames()) {
        const Json::Value& formation = formations[id];
        if (formation.isObject() && !formation.empty())
            levels[std::atoi(id.c_str())] = std::max(0, jsonLevel(formation, formation.getMemberNames()[0].c_str()));
    }
    return levels;
}

} // namespace

void ActorListLayer::addPVPActorListData(Ids team) {
    turnFilterOff();
    // The keys serve only to set the order of picking. The ids must differ from each other, since
    // a second pick would undo the first.
    for (const auto& [index, heroId] : team) pickGeneral(heroId);
}

void ActorListLayer::markHeldElsewhere(int heroId) {
    // A general who has no entry in the list is passed over, as there is nothing to mark.
    if (m_pActorListTbv->getElemData(heroId))
        m_pActorListTbv->setDefensiveElem(m_pActorListTbv->GetElemInt(heroId), false);
}

// --- the ladders ----------------------------------------------------------

void ActorListLayer::takeStoredLineUp(const Json::Value& own, const Ids& formationLevels) {
    // With nothing stored the formation stays as it is and the levels start out empty, but those
    // of the opener are still merged in below.
    Ids levels;
    if (own.isObject() && !own.empty()) {
        formationPage->chooseFormation(jsonInt(own, "type"));
        levels = formationLevelsOf(own);
    }
    // The opener knows of levels that were bought after the line-up was fetched.
    for (const auto& [formation, level] : formationLevels) levels[formation] = std::max(levels[formation], level);
    formationPage->setLevels(levels);
    addPVPActorListData(storedTeam(own));
    updateRightShow();
}

void ActorListLayer::childCallBack(Json::Value own, Json::Value opponents, int step, Ids formationLevels) {
    takeStoredLineUp(own, formationLevels);
    // Modes that only save a line-up end here, with the team restored and no target set.
    if (!rules().has(kFacesOpponent)) return;
    // sendChallenge later sends this id and step, so they have to be those of the opponent shown
    // on the panel.
    requests.target.id = jsonText(opponents, "id");
    requests.target.step = step;
    // The step is part of the member's name: step 2 reads "step2" here and "stepScore2" for the
    // stakes.
    const Json::Value& opponent = jsonMember(opponents, Fmt("step%d", step).c_str());
    OpponentPanel* panel = OpponentPanel::addTo(ground);
    panel->addStakes(step, jsonInt(opponents, Fmt("stepScore%d", step).c_str()));
    panel->addLine("dingfang", jsonText(opponent, "nickname"), 40);
    panel->showFormation(jsonInt(opponent, "type"), jsonLevel(opponent, "lv"), OpponentPanel::kLevelColor);
    panel->showTeam(numbersOf(jsonMember(opponent, "pos")));
}

// Differs from the arena's in the limit of grades alone, which the mode knows of.
void ActorListLayer::newChildCallBack(Json::Value own, Json::Value opponents, int step, Ids formationLevels) {
    childCallBack(std::move(own), std::move(opponents), step, std::move(formationLevels));
}

void ActorListLayer::worldPvpCallBack(Json::Value own, Json::Value opponents, int index, Ids formationLevels) {
    takeStoredLineUp(own, formationLevels);
    // Unlike childCallBack, this takes the id before asking whether the mode faces an opponent.
    requests.target.id = jsonText(opponents, "id");
    if (!rules().has(kFacesOpponent)) return;
    const Json::Value& offered = jsonMember(opponents, "arr");
    // An index past the end yields a null value from the constant array, but a negative one must
    // be kept away from it. Either way the opponent is then null, and the test of his type below
    // ends the method early.
    const Json::Value opponent = offered.isArray() && index >= 0 ? offered[index] : Json::Value();
    requests.target.name = jsonText(opponent, "nickname");

    OpponentPanel* panel = OpponentPanel::addTo(ground);
    panel->addLine("dingfang", requests.target.name, 20);
    panel->addLine("qufu", jsonText(opponent, "serverName"), 20, 1);
    // Without a whole number as type there is no formation to draw, so the panel stays with the
    // two lines of name and server.
    if (!jsonMember(opponent, "type").isInt()) return;
    const int formation = jsonInt(opponent, "type");
    // The opponent brings a level for each of his formations, and only that of the one in use is
    // shown.
    panel->showFormation(formation, entryOf(formationLevelsOf(opponent), formation), OpponentPanel::kLevelColor);
    panel->showTeamSoFar(numbersOf(jsonMember(opponent, "heroes")));
}

// --- the city war and the battle tower ------------------------------------

void ActorListLayer::addCityBattleQuicklyPrepare(int index, bool useData, Json::Value data) {
    // Also the place that the later request to save the city team sends as "pos".
    requests.target.place = index;
    formationPage->setLevels(AthleticsDataManager::getInstance()->formationLevels);
    const Json::Value& strongpoints = jsonMember(data, "cityNounArr");
    // Without data, or with no array in it, the count is 0: the power stays 0 and the loop picks
    // nobody.
    const int count = useData && strongpoints.isArray() ? static_cast<int>(strongpoints.size()) : 0;
    const int power = index >= 0 && index < count ? jsonCount(strongpoints[index], "CE") : 0;
    ownPower = OwnPower::addTo(ground, 0, power);
    for (int position = 0; position < count; ++position) {
        const Json::Value& strongpoint = strongpoints[position];
        // Only the place being edited fills the team; the generals of the others are marked as
        // held. With index 1 of three places, those of 1 are picked and those of 0 and 2 are
        // marked.
        const bool isEdited = position == index;
        if (isEdited) formationPage->chooseFormation(jsonInt(strongpoint, "formation"));
        for (const int heroId : numbersOf(jsonMember(strongpoint, "nounHeroArr")))
            isEdited ? pickGeneral(heroId) : markHeldElsewhere(heroId);
    }
    updateRightShow();
}

void ActorListLayer::addExpeditionDispatchData(Json::Value data) {
    // Copied now because freshBattleForm resets the id in history when the battle is asked for,
    // and sendTowerStart still has to send it.
    requests.target.id = history->getCurWarStringId();
    formationPage->setLevels(towerFormationLevels(jsonMember(data, "formationLvObj")));
    addDefender(data, {.name = "name", .formation = "formationId", .level = "formationLv", .team = "heros"});
    for (const auto& [formationIndex, team] : history->towerTeamMap) {
        formationPage->chooseFormation(formationIndex + 1);
        // The remembered team may hold generals who have fallen since. They are left out, so a
        // team of five with two dead comes back as three.
        for (const auto& [slot, heroId] : team)
            if (!history->deadHeroes.count(heroId)) pickGeneral(heroId);
    }
    updateRightShow();
}

void ActorListLayer::addCityBattleDispatchData(Json::Value data, int cityId, int pos) {
    requests.target.cityId = cityId;
    requests.target.place = pos;
    formationPage->setLevels(AthleticsDataManager::getInstance()->formationLevels);
    addDefender(data, {.name = "nickname", .formation = "type", .level = "lv", .team = "heroArr"});
    updateRightShow();
}

// The two replies call the same things by different names, which the caller passes in as keys;
// only the power is "CE" in both. The name is also stored as the target's, and sendCityAttack
// sends it along.
void ActorListLayer::addDefender(const Json::Value& defender, const DefenderKeys& keys) {
    requests.target.name = jsonText(defender, keys.name);
    OpponentPanel* panel = OpponentPanel::addTo(ground);
    panel->addPower(jsonCount(defender, "CE"));
    panel->addLine("dingfang", requests.target.name, 40)->setName("enemyName");
    panel->showFormation(jsonInt(defender, keys.formation), jsonLevel(defender, keys.level),
                         OpponentPanel::kPlainColor);
    panel->showTeam(numbersOf(jsonMember(defender, keys.team)));
    // Passes on the height of the opponent's panel, where addCityBattleQuicklyPrepare, which has
    // no such panel, passes 0.
    ownPower = OwnPower::addTo(ground, panel->getContentSize().height, 0);
}

// --- athletics ------------------------------------------------------------

void ActorListLayer::addAthleticDefensiveData() {
    turnFilterOff();
    const AthleticsDataManager& athletics = *AthleticsDataManager::getInstance();
    const int edited = athletics.defenceLineupNo;
    const std::vector<int>& formations = athletics.defenceFormations;
    // Line-ups are numbered from 1 and the formations stored from 0, so line-up 1 uses
    // formations[0]. A number outside the stored range leaves the formation as it is.
    if (edited >= 1 && edited <= std::ssize(formations)) formationPage->chooseFormation(formations[edited - 1]);
    formationPage->setLevels(athletics.formationLevels);
    // A general can stand in one defence only: the edited line-up is picked, and the members of
    // the others are marked as held elsewhere.
    for (const auto& [number, team] : athletics.defenceLineups)
        for (const int heroId : team) number == edited ? pickGeneral(heroId) : markHeldElsewhere(heroId);
    updateRightShow();
}

void ActorListLayer::addAthleticDispatchData(Json::Value record) {
    formationPage->setLevels(AthleticsDataManager::getInstance()->formationLevels);
    // The record is moved into the panel and must not be read here afterwards.
    attackPanel = AttackPanel::addTo(ground, this, std::move(record));
}
