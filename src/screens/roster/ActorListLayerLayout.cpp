// The roster's frame, and the bar above its table.
#include "screens/roster/ActorListLayer.h"

#include "screens/roster/ActorListTableView.h"
#include "screens/roster/ActorSortSprite.h"
#include "screens/roster/DemandedArms.h"
#include "screens/roster/RosterEntries.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

constexpr const char* kCounterBox = "img_ui/title/cont1.png";
constexpr const char* kFilterOffFace = "img_ui/actor_info/menu_btn17.png";
constexpr float kFilterButtonX = 552, kSortButtonX = 439, kBarHeight = 46, kBarMiddle = kBarHeight / 2;
constexpr float kMargin = 18, kBoxPadding = 10, kCostBoxShift = 177, kArmsBoxWidening = 60;
constexpr int kGradeMarks = 5;
constexpr int kSortPanelZ = 100;
enum ListTab { kGeneralsTab, kRecruitTab };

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

void ActorListLayer::initShowElem() {
    addBlurBackground();
    Sprite* ground = keep("bgSp", addPicture(this, "img_ui/actor_info/full_scr_bg.png", uiScreenCentre()));
    const Size size = ground->getContentSize();

    Sprite* strip = addPicture(ground, "img_ui/actor_info/0_0004_cont14.png", {0, size.height}, kAtTopLeft);
    strip->setLocalZOrder(1);
    uiAdd(ground, TitleShowSprite::create(false, rules().title), {size.width, size.height}, kAtTopRight)
        ->setLocalZOrder(2);
    const ButtonLook back{.picture = "img_ui/event/_0009_button5.png", .anchor = kAtTopLeft, .sound = kBackSound};
    // It lies on the bar's face, and hides it.
    addMenuButton(ground, "back", back, {10, size.height - 4}, kBackButton)->setLocalZOrder(3);

    const float barTop = size.height - strip->getContentSize().height;
    m_fTablePosX = kSortButtonX;
    m_fTablePosY = barTop - kBarHeight;

    Sprite* bar = keep("infoBgSp", addPicture(ground, "img_ui/actor_info/cont2.png", {0, barTop}, kAtTopLeft));
    bar->setLocalZOrder(1);
    addPicture(bar, "img_ui/actor_info/shadow1.png", {0, kBarHeight}, kAtTopLeft);
    const TextLook note{.size = 16, .color = Color3B::RED, .outline = Color4B::BLACK};
    keep("recuritText", addLabel(bar, "", note, {middleOf(bar).x + kMargin, kMargin}))->setVisible(false);
    addTeamCounters(bar);
    addOrderButtons(bar);
    if (m_iMode == kGeneralsRoster) addListTabs(bar);
}

PictureButton* ActorListLayer::addMenuButton(Node* parent, const std::string& name, ButtonLook look, const Vec2& place,
                                             int tag) {
    look.press = Press::tint;
    PictureButton* button = addButton(parent, name, look, place, [this, name] { clickMenuCallBack(element(name)); });
    button->setTag(tag);
    return keep(name, button);
}

void ActorListLayer::addTeamCounters(Node* bar) {
    const bool picksTeam = rules().has(kPicksTeam);

    Sprite* caption = addPicture(bar, "img_ui/title/text3.png", {kMargin, kBarMiddle}, kAtLeft);
    const float countX = kMargin + caption->getContentSize().width + kMargin;
    Label* count = keep("dispatchNumLab", addLabel(bar, "", {.anchor = kAtLeft}, {countX, kBarMiddle}));
    caption->setVisible(picksTeam);
    count->setVisible(picksTeam);

    const Vec2 boxPlace{countX + kCostBoxShift, kBarMiddle};
    Sprite* costBox = keep("costBox", addPicture(bar, kCounterBox, boxPlace));
    const Size box = costBox->getContentSize();
    addPicture(costBox, "img_ui/actor_info/0_0049_icon_cost1.png", {0, box.height / 2});
    keep("valueNumLab",
         addLabel(costBox, "", {.size = 16, .anchor = kAtRight}, {box.width - kBoxPadding, box.height / 2}));
    costBox->setVisible(m_bShowCost && picksTeam && !rules().has(kHidesCost) && !ignoresTeamCost(m_iMode));

    addGradeMarks(bar, {boxPlace.x - box.width / 2, kBarMiddle});
    element("benzhoucc")->setVisible(rules().limitsGradesNow());
    addArmsBox(bar, boxPlace);
    showTeamCounters();
}

// The grades that this week's team must have; the formation page fills them in.
void ActorListLayer::addGradeMarks(Node* bar, const Vec2& place) {
    constexpr float kStep = 22;
    const TextLook look{.size = 16, .color = {242, 242, 242}, .anchor = kAtLeft};
    Label* caption = keep("benzhoucc", addLabel(bar, LL("benzhoucc"), look, place));
    const Size size = caption->getContentSize();
    for (int index = 0; index < kGradeMarks; ++index) {
        const Vec2 at{size.width + kStep * (index + 1), size.height / 2};
        keep(Fmt("teamType%d", index), addLabel(caption, "D", {.size = 16, .color = {238, 238, 238}}, at));
        keep(Fmt("teamTypeicon%d", index), addLabel(caption, "_", {.size = 16, .color = {242, 121, 42}}, at));
    }
}

void ActorListLayer::addArmsBox(Node* bar, const Vec2& place) {
    Node* box = keep("armsBox", Node::create());
    Sprite* ground = addPicture(box, kCounterBox, {}, kAtBottomLeft);
    const Size size{ground->getContentSize().width + kArmsBoxWidening, ground->getContentSize().height};
    ground->setScaleX(size.width / ground->getContentSize().width);
    box->setContentSize(size);
    uiAdd(bar, box, place)->setVisible(m_iMode == kArmsChallengeRoster);

    const std::string names = m_pWarInfo ? demandedClassNames(*m_pWarInfo) : "0/99";
    keep("armsNameLab", addLabel(box, names, {.size = 16, .anchor = kAtLeft}, {kBoxPadding, size.height / 2}));
    keep("armsNumLab",
         addLabel(box, "99/99", {.size = 16, .anchor = kAtRight}, {size.width - kBoxPadding, size.height / 2}));
}

void ActorListLayer::showTeamCounters() {
    element<Label>("dispatchNumLab")->setString(Fmt("%d/%d", m_iSelectNum, m_iMaxNum));
    int cost = 0;
    for (const auto& [place, heroId] : getActorList())
        if (HistoryActor* general = generalOf(heroId)) cost += general->getActorCost();
    element<Label>("valueNumLab")->setString(Fmt("%d/%d", cost, kMostTeamCost));
    if (m_pWarInfo) element<Label>("armsNumLab")->setString(Fmt("%d/%d", m_iArmsNum, m_pWarInfo->armsLimit));
}

void ActorListLayer::addOrderButtons(Node* bar) {
    const Vec2 place{kFilterButtonX, kBarMiddle};
    PictureButton* filter = addMenuButton(bar, "filterMenuItem", {.picture = kFilterOffFace}, place, kFilterButton);
    keep("filterTextSp", addCentred(filter, Sprite::create()));
    showFilterState();

    PictureButton* sort = addMenuButton(bar, "sortMenuItem", {.picture = "img_ui/actor_info/menu_btn18.png"},
                                        {kSortButtonX, kBarMiddle}, kSortButton);
    keep("sortTextNSp", uiAdd(sort, Sprite::create(), {54, middleOf(sort).y}));
    showSortKey();
}

void ActorListLayer::showFilterState() {
    element<PictureButton>("filterMenuItem")
        ->setPicture(m_iFilterState ? "img_ui/actor_info/menu_btn24.png" : kFilterOffFace);
    uiSetPicture(element<Sprite>("filterTextSp"), m_iFilterState ? "img_ui/text/text19.png" : "img_ui/text/text2.png");
}

void ActorListLayer::showSortKey() {
    uiSetPicture(element<Sprite>("sortTextNSp"), Fmt("img_ui/text/sort_text_%d.png", m_iSortType));
}

void ActorListLayer::addConditionSprite() {
    uiAdd(element("bgSp"), ActorSortSprite::create(this), {m_fTablePosX, m_fTablePosY}, kAtTop)
        ->setLocalZOrder(kSortPanelZ);
}

void ActorListLayer::addListTabs(Node* bar) {
    const TabLook look{
        .picture = "img_ui/guanjie/frame_5_2.png", .chosenPicture = "img_ui/guanjie/frame_5_1.png", .step = {104, 0}};
    TabBar* tabs =
        TabBar::create(look, [this](int tab) { showList(tab == kRecruitTab ? kRecruitRoster : kGeneralsRoster); });
    uiAdd(bar, tabs, {60, kBarMiddle});
    tabs->addTab("generalsTab", LL("wujiang"));
    keep("recruitTab", tabs->addTab("recruitTab", LL("zhaomu")));
    tabs->mayChoose = [](int tab) { return tab == kGeneralsTab || mayRecruit(); };
    tabs->choose(m_bRecruit && mayRecruit() ? kRecruitTab : kGeneralsTab);
}

void ActorListLayer::showList(int mode) {
    m_iMode = mode;
    element("recruitTab")->setVisible(hasAnyoneToRecruit());
    if (!m_pActorListTbv) return;
    element("recuritText")->setVisible(false); // it spoke of the pedigree that the roster was opened for
    m_pActorListTbv->reloadDataWithType(mode, mode == kRecruitRoster ? kOrdinaryPedigree : m_iMaxNum);
}

void ActorListLayer::addFindExidBox() {
    Node* holder = keep("exidBoxNode", Node::create());
    element("infoBgSp")->addChild(holder, 3);
    holder->setVisible(!rules().has(kHidesSearch));

    m_pFindEditBox = addTextBox(holder, "findBox", {.picture = kFilterOffFace, .hint = LL("chazhao"), .fontSize = 15},
                                {310, kBarMiddle}, [this] { editBoxReturn(m_pFindEditBox); });
}
