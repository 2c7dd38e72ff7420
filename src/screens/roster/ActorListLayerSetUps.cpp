// What the ladders, the city war and the battle tower hand to a roster that they have just made.
#include "screens/roster/ActorListLayer.h"

#include "model/AthleticsDataManager.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/OpponentPanel.h"
#include "ui/kit/Kit.h"

namespace {

constexpr std::string_view kGradeLetters = "DCBAS";
constexpr const char* kRollKey = "updateCE";
constexpr int kRollSteps = 20;
constexpr float kRollInterval = 0.075f, kArrowX = 159;

// Each general once: to pick him twice would take him out again.
std::map<int, int> storedTeam(const Json::Value& own) {
    std::vector<int> named;
    for (int place = 1; place <= kFormationPlaces; ++place) named.push_back(jsonInt(own, Fmt("pos%d", place).c_str()));
    for (const int heroId : numbersOf(jsonMember(own, "fightHeroes"))) named.push_back(heroId);
    std::map<int, int> team;
    std::set<int> seen{0};
    for (const int heroId : named)
        if (seen.insert(heroId).second) team.emplace(team.size(), heroId);
    return team;
}

// The battle tower's replies hold each level as the first member, whatever its name.
std::map<int, int> towerFormationLevels(const Json::Value& formations) {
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
    for (const auto& [index, heroId] : team) pickGeneral(heroId);
}

void ActorListLayer::markHeldElsewhere(int heroId) {
    if (m_pActorListTbv->getElemData(heroId))
        m_pActorListTbv->setDefensiveElem(m_pActorListTbv->GetElemInt(heroId), false);
}

// --- the ladders ----------------------------------------------------------

void ActorListLayer::takeStoredLineUp(const Json::Value& own, const Ids& formationLevels) {
    if (own.isObject() && !own.empty()) {
        chooseFormation(jsonInt(own, "type"));
        m_mapFormationLv = formationLevelsOf(own);
    }
    // The opener knows of levels that were bought after the line-up was fetched.
    for (const auto& [formation, level] : formationLevels)
        m_mapFormationLv[formation] = std::max(m_mapFormationLv[formation], level);
    const Ids team = storedTeam(own);
    addPVPActorListData(team);
    updateRightShow();
    if (!rules().has(kLimitsGrades)) return;

    markGradeLimits(team);
    for (int index = 0; index < kFormationPlaces; ++index) {
        const int grade = std::clamp<int>(entryOf(history->heroLimitList, index), 0, kGradeLetters.size() - 1);
        element<Label>(Fmt("teamType%d", index))->setString({kGradeLetters[grade]});
    }
}

void ActorListLayer::childCallBack(Json::Value own, Json::Value opponents, int step, Ids formationLevels) {
    takeStoredLineUp(own, formationLevels);
    if (!rules().has(kFacesOpponent)) return;
    m_sOpponentId = jsonText(opponents, "id");
    m_iStep = step;
    const Json::Value& opponent = jsonMember(opponents, Fmt("step%d", step).c_str());
    OpponentPanel* panel = OpponentPanel::addTo(element("bgSp"));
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
    m_sOpponentId = jsonText(opponents, "id");
    if (!rules().has(kFacesOpponent)) return;
    const Json::Value& offered = jsonMember(opponents, "arr");
    const Json::Value opponent = offered.isArray() && index >= 0 ? offered[index] : Json::Value();
    m_sOpponentName = jsonText(opponent, "nickname");

    OpponentPanel* panel = OpponentPanel::addTo(element("bgSp"));
    panel->addLine("dingfang", m_sOpponentName, 20);
    panel->addLine("qufu", jsonText(opponent, "serverName"), 20, 1);
    if (!jsonMember(opponent, "type").isInt()) return;
    const int formation = jsonInt(opponent, "type");
    panel->showFormation(formation, entryOf(formationLevelsOf(opponent), formation), OpponentPanel::kLevelColor);
    panel->showTeamSoFar(numbersOf(jsonMember(opponent, "heroes")));
}

// --- the city war and the battle tower ------------------------------------

void ActorListLayer::addCityBattleQuicklyPrepare(int index, bool useData, Json::Value data) {
    m_iPos = index;
    m_mapFormationLv = AthleticsDataManager::getInstance()->formationLevels;
    addOwnPower(0);
    const Json::Value& strongpoints = jsonMember(data, "cityNounArr");
    const int count = useData && strongpoints.isArray() ? static_cast<int>(strongpoints.size()) : 0;
    for (int position = 0; position < count; ++position) {
        const Json::Value& strongpoint = strongpoints[position];
        const bool isEdited = position == index;
        if (isEdited) {
            m_iOwnCE = jsonCount(strongpoint, "CE", m_iOwnCE);
            chooseFormation(jsonInt(strongpoint, "formation"));
        }
        for (const int heroId : numbersOf(jsonMember(strongpoint, "nounHeroArr")))
            isEdited ? pickGeneral(heroId) : markHeldElsewhere(heroId);
    }
    updateRightShow();
}

void ActorListLayer::addExpeditionDispatchData(Json::Value data) {
    m_sOpponentId2 = history->getCurWarStringId();
    m_mapFormationLv = towerFormationLevels(jsonMember(data, "formationLvObj"));
    addDefender(data, {.name = "name", .formation = "formationId", .level = "formationLv", .team = "heros"});
    for (const auto& [formationIndex, team] : history->towerTeamMap) {
        chooseFormation(formationIndex + 1);
        for (const auto& [slot, heroId] : team)
            if (!history->deadHeroes.count(heroId)) pickGeneral(heroId);
    }
    updateRightShow();
}

void ActorListLayer::addCityBattleDispatchData(Json::Value data, int cityId, int pos) {
    m_iCityId = cityId;
    m_iPos = pos;
    m_mapFormationLv = AthleticsDataManager::getInstance()->formationLevels;
    addDefender(data, {.name = "nickname", .formation = "type", .level = "lv", .team = "heroArr"});
    updateRightShow();
}

void ActorListLayer::addDefender(const Json::Value& defender, const DefenderKeys& keys) {
    OpponentPanel* panel = OpponentPanel::addTo(element("bgSp"));
    panel->addPower(jsonCount(defender, "CE"));
    keep("enemyName", panel->addLine("dingfang", jsonText(defender, keys.name), 40));
    panel->showFormation(jsonInt(defender, keys.formation), jsonLevel(defender, keys.level),
                         OpponentPanel::kPlainColor);
    panel->showTeam(numbersOf(jsonMember(defender, keys.team)));
    addOwnPower(panel->getContentSize().height);
}

// --- the own team's combat power ------------------------------------------

// It is kept up to date, but no mode shows it: it would lie on the table.
void ActorListLayer::addOwnPower(float y) {
    Sprite* frame = addPicture(element("bgSp"), "img_ui/city_battle/frame_9.png", {0, y}, kAtBottomLeft);
    frame->setVisible(false);
    Label* number = Label::createWithBMFont(getRespath("img_ui/num/num_zhanlibig.fnt", 0, 1), std::to_string(m_iOwnCE));
    keep("ownCENum", uiAdd(frame, number, {149, 10}, kAtBottomLeft));
    Armature* arrow = keep("CEArrow", uiAdd(frame, Armature::create("ani_jiantou"),
                                            {number->getContentSize().width + kArrowX, 10}, kAtLeft));
    arrow->getAnimation()->play("ani_up");
    arrow->setVisible(false);
}

void ActorListLayer::updateOwnActorCE() {
    Armature* arrow = element<Armature>("CEArrow");
    if (!arrow) return;
    int power = 0;
    for (const auto& [index, heroId] : getActorList()) power += entryOf(history->heroCEMap, heroId);
    arrow->setVisible(power != m_iOwnCE);
    if (power != m_iOwnCE) arrow->getAnimation()->play(power > m_iOwnCE ? "ani_up" : "ani_down");
    m_iCEAnimStep = 0;
    unschedule(kRollKey);
    schedule(
        kRollKey, [this, power](float) { rollOwnPower(power); }, kRollInterval);
}

void ActorListLayer::rollOwnPower(int target) {
    Label* number = element<Label>("ownCENum");
    Node* arrow = element("CEArrow");
    const double share = static_cast<double>(++m_iCEAnimStep) / kRollSteps;
    number->setString(std::to_string(static_cast<int>(std::lerp(m_iOwnCE, target, share))));
    arrow->setPosition({number->getContentSize().width / 2 + kArrowX, 15});
    if (m_iCEAnimStep < kRollSteps) return;
    m_iOwnCE = target;
    arrow->setVisible(false);
    unschedule(kRollKey);
}
