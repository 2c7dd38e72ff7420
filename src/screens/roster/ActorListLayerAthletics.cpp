// The athletics arena's three line-ups a side. They live in the AthleticsDataManager; the
// roster's team is the one that is being edited.
#include "screens/roster/ActorListLayer.h"

#include "model/AthleticsDataManager.h"
#include "screens/athletics/AthleticsResultLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/OpponentPanel.h"
#include "screens/roster/RosterTeam.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kLineups = AthleticsDataManager::kLineups;

AthleticsDataManager& athletics() { return *AthleticsDataManager::getInstance(); }

const Json::Value& numbered(const Json::Value& object, const char* name, int number) {
    return jsonMember(jsonMember(object, name), std::to_string(number).c_str());
}

// {"1":[3,7],"2":[],"3":[12]}
std::string lineupsObject(const AthleticsDataManager::Lineups& lineups) {
    std::string members;
    for (const auto& [number, heroIds] : lineups) {
        std::map<int, int> team;
        for (const int heroId : heroIds)
            if (team.size() < kFormationPlaces) team.emplace(team.size(), heroId);
        members += Fmt("%s\"%d\":%s", members.empty() ? "" : ",", number, teamArray(team));
    }
    return "{" + members + "}";
}

} // namespace

// --- the defence ----------------------------------------------------------

void ActorListLayer::addAthleticDefensiveData() {
    turnFilterOff();
    const int edited = athletics().defenceLineupNo;
    const std::vector<int>& formations = athletics().defenceFormations;
    if (edited >= 1 && edited <= std::ssize(formations)) chooseFormation(formations[edited - 1]);
    m_mapFormationLv = athletics().formationLevels;
    for (const auto& [number, team] : athletics().defenceLineups)
        for (const int heroId : team) number == edited ? pickGeneral(heroId) : markHeldElsewhere(heroId);
    updateRightShow();
}

void ActorListLayer::deployAthleticsDefence() {
    NetData lineup;
    lineup.intParam = athletics().defenceLineupNo;
    lineup.observerLimit = m_iFormationId + 1;
    lineup.mainText = teamArray(getActorList());
    athletics().onHttpRequest(AthleticsDataManager::kDeployDefence, &lineup);
}

// --- the attack -----------------------------------------------------------

const Json::Value& ActorListLayer::athleticsOpponent() const {
    return numbered(m_jsonData, "enemy", athletics().enemyIndex);
}

void ActorListLayer::addAthleticDispatchData(Json::Value record) {
    m_jsonData = std::move(record);
    m_iPos = athletics().attackLineupNo = 1;
    const Ids stored = jsonIds(jsonMember(m_jsonData, "fightFormation"));
    for (int tab = 1; tab <= kLineups; ++tab) {
        const int formation = entryOf(stored, tab - 1);
        m_mapDispatch[tab] = vxData->m_mPvpFormation[formation] ? formation - 1 : 0;
    }
    m_iFormationId = m_mapDispatch[m_iPos];
    m_mapFormationLv = athletics().formationLevels;
    // Choosing a tab stores the team on display first, so that must be the stored one already.
    for (const int heroId : athletics().attackLineups[m_iPos]) m_mapSelected.emplace(m_mapSelected.size(), heroId);

    OpponentPanel* panel = keep("opponentPanel", OpponentPanel::addTo(element("bgSp")));
    panel->addLine("dingfang", jsonText(athleticsOpponent(), "name"), 40);
    addAttackTabs(panel);
}

void ActorListLayer::addAttackTabs(Node* panel) {
    TabLook look{.picture = "img_ui/jingjichang/btn_7_2.png",
                 .chosenPicture = "img_ui/jingjichang/btn_7_1.png",
                 .step = {},
                 .text = {.size = 14, .color = {209, 209, 209}},
                 .chosenColor = Color3B(242, 242, 242)};
    const Size size = uiPicture(look.picture)->getContentSize();
    look.step.x = size.width + 6;
    TabBar* tabs = TabBar::create(look, [this](int index) { callbackClickDispatchFormation(index + 1); });
    keep("enemyTabs", uiAdd(panel, tabs, {4 + size.width / 2, 12 + size.height / 2}));
    for (int tab = 1; tab <= kLineups; ++tab) tabs->addTab(Fmt("enemyItem%d", tab), Fmt("%s%d", LL("dezhenrong"), tab));
    tabs->choose(0);
}

void ActorListLayer::storeAttackTab() {
    updateFilterActor();
    m_mapDispatch[m_iPos] = m_iFormationId;
}

void ActorListLayer::callbackClickDispatchFormation(int tab) {
    storeAttackTab();
    m_iPos = athletics().attackLineupNo = tab;
    m_iFormationId = m_mapDispatch[tab];
    uiSetPicture(element<Sprite>("confirmTextSp"),
                 tab == kLineups ? "img_ui/text/text7.png" : "img_ui/jingjichang/text_7.png");
    m_pActorListTbv->reloadData();
    updateState();
    updateRightShow();

    const Json::Value& opponent = athleticsOpponent();
    OpponentPanel* panel = element<OpponentPanel>("opponentPanel");
    if (tab <= concealedLineups(jsonInt(opponent, "rank"))) return panel->conceal();
    panel->showFormation(entryOf(jsonIds(jsonMember(opponent, "formation")), tab - 1),
                         jsonLevel(numbered(opponent, "formationLv", tab), "lv"), OpponentPanel::kPlainColor);
    panel->showTeam(numbersOf(numbered(opponent, "heroObj", tab)));
}

void ActorListLayer::confirmAttackTab() {
    const auto turnTo = [this](int tab) { element<TabBar>("enemyTabs")->choose(tab - 1); };
    if (m_iPos < kLineups) return turnTo(m_iPos + 1);
    storeAttackTab();
    for (int tab = 1; tab <= kLineups; ++tab) {
        if (!athletics().attackLineups[tab].empty()) continue;
        toast(LL("qingxuanzechuzhanzhenrong"));
        return turnTo(tab);
    }
    DJPopLayer* question = DJPopLayer::create();
    question->setTitle(LL("ninquedingchuzhan"));
    question->setConfirmCallBack([question, weak = Weak<ActorListLayer>(this)](Ref*) {
        ActorListLayer* roster = weak.get();
        PlayEffect(kClickSound);
        question->removeFromParent();
        if (roster) roster->startAthleticsFight();
    });
    openScreen(question);
}

void ActorListLayer::startAthleticsFight() {
    Ids formations;
    for (const auto& [tab, index] : m_mapDispatch) formations[tab] = index + 1;
    NetData fight;
    fight.intParam = athletics().enemyIndex;
    fight.roomTitle = jsonText(athleticsOpponent(), "name");
    fight.mainText = lineupsObject(athletics().attackLineups);
    fight.extraText = teamArray(formations);
    athletics().onHttpRequest(AthleticsDataManager::kStartFight, &fight);

    AthleticsResultLayer* overlay = AthleticsResultLayer::create();
    overlay->setTag(AthleticsDataManager::kFightOverlayTag);
    openScreen(overlay);
    removeFromParent();
}
