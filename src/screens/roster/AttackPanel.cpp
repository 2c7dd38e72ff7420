#include "screens/roster/AttackPanel.h"

#include "model/AthleticsDataManager.h"
#include "screens/athletics/AthleticsResultLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/FormationPage.h"
#include "screens/roster/RosterTeam.h"
#include "ui/dialogs/Question.h"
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

AttackPanel* AttackPanel::addTo(Node* ground, ActorListLayer* roster, Json::Value info) {
    return uiAdd(ground, createRef<AttackPanel>(roster, std::move(info)), {}, kAtBottomLeft);
}

bool AttackPanel::init(ActorListLayer* owner, Json::Value info) {
    if (!OpponentPanel::init()) return false;
    roster = owner;
    record = std::move(info);
    const std::map<int, int> stored = jsonIds(jsonMember(record, "fightFormation"));
    for (int tab = 1; tab <= kLineups; ++tab) {
        const int formation = entryOf(stored, tab - 1);
        formations[tab] = vxData->m_mPvpFormation[formation] ? formation : 1;
    }
    addLine("dingfang", jsonText(opponent(), "name"), 40);
    addTabs();
    return true;
}

void AttackPanel::addTabs() {
    TabLook look{.picture = "img_ui/jingjichang/btn_7_2.png",
                 .chosenPicture = "img_ui/jingjichang/btn_7_1.png",
                 .step = {},
                 .text = {.size = 14, .color = {209, 209, 209}},
                 .chosenColor = Color3B(242, 242, 242)};
    const Size size = uiPicture(look.picture)->getContentSize();
    look.step.x = size.width + 6;
    tabs = TabBar::create(look, [this](int index) { callbackClickDispatchFormation(index + 1); });
    uiAdd(this, tabs, {4 + size.width / 2, 12 + size.height / 2});
    for (int tab = 1; tab <= kLineups; ++tab) tabs->addTab(Fmt("enemyItem%d", tab), Fmt("%s%d", LL("dezhenrong"), tab));
    tabs->choose(0);
}

// --- the tabs -------------------------------------------------------------

void AttackPanel::storeTab() {
    if (curTab == 0) return;
    roster->updateFilterActor();
    formations[curTab] = roster->getFormationPage()->getFormation();
}

void AttackPanel::callbackClickDispatchFormation(int tab) {
    storeTab();
    curTab = athletics().attackLineupNo = tab;
    FormationPage* page = roster->getFormationPage();
    page->chooseFormation(formations[tab]);
    page->setConfirmCaption(tab == kLineups ? "img_ui/text/text7.png" : "img_ui/jingjichang/text_7.png");
    roster->getTable()->reloadData();
    roster->updateState();
    roster->updateRightShow();
    showOpponent();
}

const Json::Value& AttackPanel::opponent() const { return numbered(record, "enemy", athletics().enemyIndex); }

void AttackPanel::showOpponent() {
    if (curTab <= concealedLineups(jsonInt(opponent(), "rank"))) return conceal();
    showFormation(entryOf(jsonIds(jsonMember(opponent(), "formation")), curTab - 1),
                  jsonLevel(numbered(opponent(), "formationLv", curTab), "lv"), kPlainColor);
    showTeam(numbersOf(numbered(opponent(), "heroObj", curTab)));
}

// --- the fight ------------------------------------------------------------

void AttackPanel::confirm() {
    if (curTab < kLineups) return tabs->choose(curTab);
    storeTab();
    for (int tab = 1; tab <= kLineups; ++tab) {
        if (!athletics().attackLineups[tab].empty()) continue;
        toast(LL("qingxuanzechuzhanzhenrong"));
        return tabs->choose(tab - 1);
    }
    askQuestion(roster, LL("ninquedingchuzhan"), [this] { startFight(); });
}

void AttackPanel::startFight() {
    athletics().startFight(athletics().enemyIndex, jsonText(opponent(), "name"),
                           lineupsObject(athletics().attackLineups), teamArray(formations));

    AthleticsResultLayer* overlay = AthleticsResultLayer::create();
    overlay->setTag(AthleticsDataManager::kFightOverlayTag);
    openScreen(overlay);
    roster->removeFromParent();
}
