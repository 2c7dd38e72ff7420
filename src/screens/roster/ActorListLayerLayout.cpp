// The roster's frame, the bar above its table and the panel beside it.
#include "screens/roster/ActorListLayer.h"

#include "model/PassInfoTool.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/ActorSortSprite.h"
#include "screens/roster/FormationPage.h"
#include "screens/roster/GeneralPage.h"
#include "screens/roster/TeamCounters.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

constexpr const char* kFilterOffFace = "img_ui/actor_info/menu_btn17.png";
constexpr float kFilterButtonX = 552, kSortButtonX = 439, kBarHeight = 46, kBarMiddle = kBarHeight / 2;
constexpr float kNoteY = 215; // in the panel, between what he can do and his effects
constexpr int kSortPanelZ = 100;
enum ListTab { kGeneralsTab, kRecruitTab };
enum PanelTab { kGeneralTab, kFormationTab };

bool hasAnyoneToRecruit() {
    const NetPedigree* pedigree = vxData->m_mPedigree[kOrdinaryPedigree];
    if (!pedigree) return false;
    const std::map<int, int> own = history->getOwnHeroList();
    return !own.count(pedigree->main_hero) || std::any_of(pedigree->hero_list.begin(), pedigree->hero_list.end(),
                                                          [&own](const auto& hero) { return !own.count(hero.first); });
}

// Tells the player why not.
bool mayRecruit() {
    if (hasAnyoneToRecruit()) return true;
    toast(Fmt(LL("mykzmwj"), 1));
    return false;
}

} // namespace

void ActorListLayer::initShowElem(bool showCost) {
    addBlurBackground();
    ground = addPicture(this, "img_ui/actor_info/full_scr_bg.png", uiScreenCentre());
    const Size size = ground->getContentSize();

    Sprite* strip = addPicture(ground, "img_ui/actor_info/0_0004_cont14.png", {0, size.height}, kAtTopLeft);
    strip->setLocalZOrder(1);
    uiAdd(ground, TitleShowSprite::create(false, rules().title), {size.width, size.height}, kAtTopRight)
        ->setLocalZOrder(2);
    const ButtonLook back{.picture = "img_ui/event/_0009_button5.png", .anchor = kAtTopLeft, .sound = kBackSound};
    // It lies on the bar's face, and hides it.
    addMenuButton(ground, "back", back, {10, size.height - 4}, kBackButton)->setLocalZOrder(3);

    const float barTop = size.height - strip->getContentSize().height;
    bar = addPicture(ground, "img_ui/actor_info/cont2.png", {0, barTop}, kAtTopLeft);
    bar->setLocalZOrder(1);
    addPicture(bar, "img_ui/actor_info/shadow1.png", {0, kBarHeight}, kAtTopLeft);
    counters = uiAdd(bar, TeamCounters::create(m_iMode, showCost), {}, kAtBottomLeft);
    addOrderButtons();
    if (m_iMode == kGeneralsRoster) addListTabs();
}

PictureButton* ActorListLayer::addMenuButton(Node* parent, const std::string& name, ButtonLook look, const Vec2& place,
                                             int tag) {
    look.press = Press::tint;
    PictureButton* button = addButton(parent, name, look, place, [this, tag] { click(tag); });
    button->setTag(tag);
    return button;
}

void ActorListLayer::addOrderButtons() {
    const Vec2 place{kFilterButtonX, kBarMiddle};
    filterButton = addMenuButton(bar, "filterMenuItem", {.picture = kFilterOffFace}, place, kFilterButton);
    filterCaption = addCentred(filterButton, Sprite::create());
    showFilterState();

    PictureButton* sort = addMenuButton(bar, "sortMenuItem", {.picture = "img_ui/actor_info/menu_btn18.png"},
                                        {kSortButtonX, kBarMiddle}, kSortButton);
    sortCaption = uiAdd(sort, Sprite::create(), {54, middleOf(sort).y});
    showSortKey();
}

void ActorListLayer::showFilterState() {
    filterButton->setPicture(settings.filterState ? "img_ui/actor_info/menu_btn24.png" : kFilterOffFace);
    uiSetPicture(filterCaption, settings.filterState ? "img_ui/text/text19.png" : "img_ui/text/text2.png");
}

void ActorListLayer::showSortKey() {
    uiSetPicture(sortCaption, Fmt("img_ui/text/sort_text_%d.png", settings.sortType));
}

void ActorListLayer::addConditionSprite() {
    const Vec2 underItsButton(kSortButtonX, bar->getPositionY() - kBarHeight);
    uiAdd(ground, ActorSortSprite::create(this), underItsButton, kAtTop)->setLocalZOrder(kSortPanelZ);
}

void ActorListLayer::addListTabs() {
    const TabLook look{
        .picture = "img_ui/guanjie/frame_5_2.png", .chosenPicture = "img_ui/guanjie/frame_5_1.png", .step = {104, 0}};
    TabBar* tabs =
        TabBar::create(look, [this](int tab) { showList(tab == kRecruitTab ? kRecruitRoster : kGeneralsRoster); });
    uiAdd(bar, tabs, {60, kBarMiddle});
    tabs->addTab("generalsTab", LL("wujiang"));
    recruitTab = tabs->addTab("recruitTab", LL("zhaomu"));
    tabs->mayChoose = [](int tab) { return tab == kGeneralsTab || mayRecruit(); };
    tabs->choose(m_bRecruit && mayRecruit() ? kRecruitTab : kGeneralsTab);
}

void ActorListLayer::showList(int mode) {
    m_iMode = mode;
    recruitTab->setVisible(hasAnyoneToRecruit());
    if (!m_pActorListTbv) return;
    lockedPedigree = 0; // that for which the roster was opened
    m_pActorListTbv->reloadDataWithType(mode, mode == kRecruitRoster ? kOrdinaryPedigree : rules().teamLimit());
}

void ActorListLayer::addFindExidBox() {
    Node* holder = Node::create();
    bar->addChild(holder, 3);
    holder->setVisible(!rules().has(kHidesSearch));

    const TextBoxLook look{
        .picture = kFilterOffFace, .hint = LL("chazhao"), .fontSize = 15, .align = TextHAlignment::CENTER};
    m_pFindEditBox = addTextBox(holder, "findBox", look, {310, kBarMiddle}, [this] { editBoxReturn(m_pFindEditBox); });
}

// --- the panel ------------------------------------------------------------

void ActorListLayer::initRightShow() {
    Sprite* panel =
        addPicture(ground, "img_ui/actor_info/bg12.png", {ground->getContentSize().width, 0}, kAtBottomRight);
    generalPage = uiAdd(panel, GeneralPage::create(this, panel->getContentSize()), {}, kAtBottomLeft);
    const TextLook note{.size = 16, .color = {255, 92, 71}, .outline = Color4B::BLACK};
    recruitNote = addLabel(panel, "", note, {middleOf(panel).x, kNoteY});
    recruitNote->setVisible(false);
    if (rules().has(kOnFormation)) addPvpShow(panel);
}

void ActorListLayer::addPvpShow(Sprite* panel) {
    const auto picture = [](const char* name) { return Fmt("img_ui/pvp/sub_interface/force_editor/%s.png", name); };
    uiSetPicture(panel, picture("cont_0"));
    const Size size = panel->getContentSize();
    formationPage = uiAdd(panel, FormationPage::create(size), {}, kAtBottomLeft);
    formationPage->setConfirmCaption(rules().has(kSavesLineUp) ? "img_ui/text/text32.png" : "img_ui/text/text7.png");
    formationPage->onConfirm = [this] { confirmLineUp(); };
    formationPage->isLocked = [this](const char* refusal) { return refuseIfLocked(refusal); };
    formationPage->onRaised = [this] {
        if (EventDelegate* opener = m_pFormationDelegate.get()) opener->updateRTDate(formationPage->getLevels());
    };

    constexpr float kTabWidth = 160;
    const float y = size.height - 27;
    const TabLook look{.picture = "img_ui/guild/supplies/cont_1.png",
                       .chosenPicture = "img_ui/guild/supplies/cont_2.png",
                       .step = {kTabWidth, 0}};
    TabBar* tabs = uiAdd(panel, TabBar::create(look, [this](int tab) { callbackMenuClick(tab); }), {kTabWidth / 2, y});
    for (const int tab : {kGeneralTab, kFormationTab})
        tabs->addPictureTab(Fmt("ptrItem%d", tab), picture(tab == kGeneralTab ? "text_1_1" : "text_2_1"),
                            picture(tab == kGeneralTab ? "text_1_2" : "text_2_2"));
    addPicture(panel, "img_ui/event/_0018_line3.png", {kTabWidth, y})->setLocalZOrder(1);
    tabs->choose(kFormationTab);
}

void ActorListLayer::callbackMenuClick(int tab) {
    generalPage->setVisible(tab == kGeneralTab);
    formationPage->setVisible(tab == kFormationTab);
}

void ActorListLayer::updateRightShow() {
    showRecruitNote();
    generalPage->show();
    if (formationPage && m_pActorListTbv) formationPage->show(m_pActorListTbv->getTeam());
}

void ActorListLayer::setRecuritInfo(int isOpen, int pedigreeId) {
    lockedPedigree = isOpen ? 0 : pedigreeId;
    updateRightShow();
}

void ActorListLayer::showRecruitNote() {
    const bool recruits = m_iMode == kRecruitRoster || rules().has(kOffersRecruits);
    const NetRecruitData* offer = vxData->m_mRecruit[m_iCurActorId];
    const int warId = recruits && offer && !history->isOwnActor(m_iCurActorId) ? offer->warID : 0;
    const bool awaitsStage = warId != 0 && !PassInfoTool::getInstance()->isFirstPass(warId);
    recruitNote->setVisible(lockedPedigree != 0 || awaitsStage);
    if (const NetPedigree* pedigree = vxData->m_mPedigree[lockedPedigree])
        recruitNote->setString(pedigree->open_info);
    else if (const NetWarInfo* war = vxData->m_mNetWarInfo[warId])
        recruitNote->setString(LF("tghkzm", war->name));
}
