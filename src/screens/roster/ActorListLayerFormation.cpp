// The second page of the roster's panel, where a team stands on its formation.
#include "screens/roster/ActorListLayer.h"

#include "screens/city_war/CityBattleResultLayer.h"
#include "screens/general_growth/PvpPopLayer.h"
#include "screens/roster/Formations.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

enum PanelTab { kGeneralTab, kFormationTab };
constexpr float kTabWidth = 160, kCellSize = 50;
constexpr Vec2 kFirstCell{24, 24};
constexpr int kSmallestFrame = 1;
constexpr Color4B kMetColor{242, 121, 42, 255}, kUnmetColor{166, 166, 166, 255};

std::string editorPicture(const std::string& name) { return "img_ui/pvp/sub_interface/force_editor/" + name + ".png"; }

} // namespace

// --- building -------------------------------------------------------------

void ActorListLayer::addPvpShow() {
    Sprite* ground = element<Sprite>("rightBgSp");
    uiSetPicture(ground, editorPicture("cont_0"));
    const Size size = ground->getContentSize();
    Node* page = keep("formationNode", uiAdd(ground, Node::create(), {}, kAtBottomLeft));

    Sprite* plate = addPicture(page, editorPicture("cont_1"), {size.width / 2, size.height - 72});
    keep("formationNameLab", addLabel(plate, "", {}, {103, middleOf(plate).y}));
    addFormationFaces(addPicture(page, editorPicture("cont_3"), middleOf(ground) + Vec2(0, 22)));
    addLabel(page, LL("xiaoguo"), {.size = 16, .color = {255, 255, 166}, .anchor = kAtLeft}, {14, 125});
    keep("effectLab", addLabel(page, "", {.size = 16, .anchor = kAtLeft, .width = 280}, {14, 103}))->setLineHeight(20);
    addFormationButtons(page, size);
    addPanelTabs(ground);
    updatePvpShow();
}

void ActorListLayer::addPanelTabs(Node* ground) {
    const float y = ground->getContentSize().height - 27;
    const TabLook look{.picture = "img_ui/guild/supplies/cont_1.png",
                       .chosenPicture = "img_ui/guild/supplies/cont_2.png",
                       .step = {kTabWidth, 0}};
    TabBar* tabs = uiAdd(ground, TabBar::create(look, [this](int tab) { callbackMenuClick(tab); }), {kTabWidth / 2, y});
    for (const int tab : {kGeneralTab, kFormationTab})
        tabs->addPictureTab(Fmt("ptrItem%d", tab), editorPicture(Fmt("text_%d_1", tab + 1)),
                            editorPicture(Fmt("text_%d_2", tab + 1)));
    addPicture(ground, "img_ui/event/_0018_line3.png", {kTabWidth, y})->setLocalZOrder(1);
    tabs->choose(kFormationTab);
}

void ActorListLayer::addFormationFaces(Node* board) {
    for (int place = 0; place < kFormationPlaces; ++place) {
        Node* face = keep(Fmt("face%d", place), uiAdd(board, SmallFaceSprite::create(1, kSmallestFrame, false), {}));
        Sprite* plate = addPicture(face, editorPicture("cont_2"), {face->getContentSize().width - 6, 6});
        keep(Fmt("numLab%d", place), addLabel(plate, std::to_string(place + 1), {.size = 12}, middleOf(plate)));
    }
}

void ActorListLayer::addFormationButtons(Node* page, const Size& size) {
    const float y = size.height - 69;
    const ButtonLook arrow{.picture = editorPicture("btn_right")};
    addButton(page, "formerFormation", arrow, {21, y}, [this] { clickNextItem(-1); })->getFace()->setFlippedX(true);
    addButton(page, "nextFormation", arrow, {185, y}, [this] { clickNextItem(1); });
    const ButtonLook raise{.picture = editorPicture("btn_1"), .captionPicture = editorPicture("text_3")};
    keep("menuItem0", addButton(page, "", raise, {265, y}, [this] { askToRaiseFormation(); }));

    PictureButton* confirm = keep(
        "menuItem1", addButton(page, "", {.picture = kRedButton}, {size.width / 2, 32}, [this] { confirmLineUp(); }));
    const char* caption = rules().has(kSavesLineUp) ? "img_ui/text/text32.png" : "img_ui/text/text7.png";
    keep("confirmTextSp", addCentred(confirm, uiPicture(caption)));
}

// --- showing --------------------------------------------------------------

void ActorListLayer::callbackMenuClick(int tab) {
    element("intelligenceNode")->setVisible(tab == kGeneralTab);
    element("formationNode")->setVisible(tab == kFormationTab);
}

void ActorListLayer::updatePvpShow() {
    const NetPvpFormation* formation = vxData->m_mPvpFormation[m_iFormationId + 1];
    for (int place = 0; place < kFormationPlaces; ++place) {
        SmallFaceSprite* face = element<SmallFaceSprite>(Fmt("face%d", place));
        const int heroId = entryOf(m_mapSelected, place + 1);
        face->setVisible(formation && heroId > 0);
        if (!face->isVisible()) continue;
        face->updateShowByid(heroId);
        face->setPosition(kFirstCell + boardCell(*formation, place) * kCellSize);
    }
    showFormationCaption();
    if (rules().limitsGradesNow()) markGradeLimits(getActorList());
}

void ActorListLayer::showFormationCaption() {
    const NetPvpFormation* formation = vxData->m_mPvpFormation[m_iFormationId + 1];
    if (!formation) return;
    const int level = entryOf(m_mapFormationLv, formation->id);
    element<Label>("formationNameLab")->setString(Fmt("%s+%d", formation->name, level));
    element<Label>("effectLab")->setString(Fmt(formation->description, formationEffect(*formation, level)));
}

void ActorListLayer::markGradeLimits(const Ids& team) {
    const std::set<int> met = metGradeLimits(team);
    for (int index = 0; index < kFormationPlaces; ++index) {
        element(Fmt("teamTypeicon%d", index))->setVisible(met.count(index));
        element<Label>(Fmt("teamType%d", index))->setTextColor(met.count(index) ? kMetColor : kUnmetColor);
    }
}

// One that the table lacks, 0 among them, leaves the choice as it is.
void ActorListLayer::chooseFormation(int formationId) {
    if (vxData->m_mPvpFormation[formationId]) m_iFormationId = formationId - 1;
}

// --- the buttons ----------------------------------------------------------

void ActorListLayer::clickNextItem(int direction) {
    if (isDefenceLocked()) return toast(Fmt(LL("zsbsyjksbksj1"), 1));
    const int count = std::max(vxData->m_mPvpFormation.size(), 1);
    m_iFormationId = (m_iFormationId + direction + count) % count;
    updatePvpShow();
}

void ActorListLayer::askToRaiseFormation() {
    if (isDefenceLocked()) return toast(Fmt(LL("zsbsyjksbksj"), 1));
    const int level = entryOf(m_mapFormationLv, formationType());
    const NetPvpFormationLvUp* step = vxData->m_mFormationLvUp[level + 1];
    if (!step) return toast(LL("yijingdaodazuidadengji"), News::good);
    const IntMap &books = step->consume[0], &silver = step->consume[1];
    if (history->getMoney() < silver[1]) return toast(Fmt("%s%s", LL("yinbi"), LL("buzu")));
    if (entryOf(history->consumableCounts, books[0]) < books[1]) return toast(Fmt("%s%s", LL("zhenfashu"), LL("buzu")));
    openScreen(PvpPopLayer::create(level, formationType(), &formationRaiser));
}

void ActorListLayer::confirmLineUp() {
    if (m_iMode == kAthleticsDefenceRoster) return deployAthleticsDefence();
    if (m_iMode == kAthleticsAttackRoster) return confirmAttackTab();
    if (isDefenceLocked()) return toast(Fmt(LL("zsbsyjksbkgg"), 1));
    const bool isLeftToServer = m_iMode == kArenaDefenceRoster || m_iMode == kGloriousDefenceRoster;
    const int least = m_iMode == kCityTeamRoster ? kFormationPlaces : isLeftToServer ? 0 : 1;
    if (m_iSelectNum < least) return toast(Fmt(LL("zsczdwj"), least));
    const Ids team = getActorList();
    if (m_iMode == kGloriousAttackRoster && metGradeLimits(team).size() < team.size())
        return toast(Fmt(LL("wjbfhcxxz"), 1));

    onHttpRequest(rules().request);
    if (m_iMode != kCityAttackRoster) return;
    CityBattleResultLayer* waiting = CityBattleResultLayer::create();
    m_pChildLayer = waiting;
    openScreen(waiting);
}
