// The card of the selected general along the lower edge.

#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/HudParts.h"
#include "battle/rules/Figures.h"
#include "ui/generals/SmallFaceSprite.h"

namespace {

// Builds the general's card once, from left to right, and afterwards only refills the labels, bars
// and icons it has kept. Each section is placed from the end of the one before it, and the rows
// are aligned with the level label, so the building order is fixed. updataActorShow is the way in
// for another general: it stores him, fills identity, gauges and states, and ends with the action
// menu, which refreshes the terrain as well. Everything that fills the card needs initBattleShow
// to have run.
constexpr int kOverTabs = 1, kDividerZ = 3;
constexpr Vec2 kFacePlace{24, 30};
// Height of the lower row: 30 - 9 = 21. The upper row is not a constant but is taken from the
// level label.
constexpr float kLowerRow = kFacePlace.y - 9;
constexpr float kFirstDivider = 212;
constexpr float kStateIndent = 9, kStatesWidth = 191;
// The scale of the experience bar when full; half the experience gives 142.5.
constexpr float kFullExpScale = 285;
constexpr int kLongestPlainHp = 9999, kTenThousand = 10000;

template <class T>
T* overTabs(T* node, const std::string& name = "") {
    // The tabs are added later at order 0, so without this a lit tab would cover the card's
    // contents. The dividers lie higher still.
    node->setLocalZOrder(kOverTabs);
    node->setName(name);
    return node;
}

void addDivider(Node* card, float x) {
    addPicture(card, "img_ui/war_ui/war_menu_bg_line1.png", {x, 0}, kAtBottom)->setLocalZOrder(kDividerZ);
}

// Returns the label and not the badge, since only the text changes later. The badge is the label's
// parent, which addPortrait uses to place the second badge beside the first.
Label* addBadge(Node* card, const char* picture, float x, const std::string& name, const char* key, Color3B color) {
    Sprite* badge = overTabs(addPicture(card, picture, {x, kLowerRow}, kAtLeft));
    Label* label = addLabel(badge, LL(key), outlinedText(12, kAtCentre, color), middleOf(badge));
    label->setName(name);
    return label;
}

// The level label is anchored at its bottom, so half its height leads to its middle. It must exist
// and hold text before this is asked.
float upperRowOf(const Label* level) { return level->getPositionY() + heightOf(level) / 2; }

// Whole ten thousands only, rounded down: 9999 stays as it is, while 10000 and 19999 both show 1
// with the suffix.
std::string shortHp(int hp) {
    return hp > kLongestPlainHp ? Fmt("%d%s", hp / kTenThousand, LL("cnwan")) : Fmt("%d", hp);
}

const char* jobKindKey(const OccupationType* jobClass) {
    // A general without a class counts as type 0, and a type not named below falls to "wustr".
    const int type = jobClass ? jobClass->job_type : 0;
    if (type == kCasterJobs) return "wenstr";
    return type == kOtherJobs ? "wenwu" : "wustr";
}

float expShare(const HistoryActor& general) {
    const int heroId = general.actorId + 1;
    // At the highest level the bar is simply full, and no experience is looked up for a further
    // level.
    if (general.level >= vxData->getMaxHeroLv(heroId)) return 1;
    return filledShare(general.exp, vxData->getHeroGeneraExpData(heroId, general.level).exp);
}

} // namespace

// --- building -------------------------------------------------------------

void BattlefieldInfoLayer::initBattleShow() {
    // With the card at the visible origin, its children count from the lower left corner of what
    // the player sees.
    unitCard = uiAdd(this, Node::create(), Director::getInstance()->getVisibleOrigin());
    unitCard->setName("unitCard");
    unitCard->setVisible(false);
    addHint();
    Sprite* ground = addPicture(unitCard, "img_ui/war_ui/war_menu_bg.png", {}, kAtBottomLeft);
    // The width is read before the scale is set, so the strip spans exactly the visible width.
    ground->setScaleX(Director::getInstance()->getVisibleSize().width / widthOf(ground));

    // The order matters beyond the positions: addPortrait makes the level label, from which the
    // other two take their upper row.
    const float first = addPortrait(), second = addGauges(first), third = addStateCells(second);
    for (const float x : {first, second, third}) addDivider(unitCard, x);
    const TextLook land{.size = 16, .anchor = kAtLeft};
    landName = overTabs(addLabel(unitCard, "", land, {third + 6, upperRowOf(levelLabel)}), "landName");
    landNum = overTabs(addLabel(unitCard, "", land, {third + 6, kLowerRow}), "landNum");
    addTab(0, 0);
    addTab(1, first + 1);
    addTab(2, second + 1);
    addActions();
}

void BattlefieldInfoLayer::addHint() {
    const float top = Director::getInstance()->getVisibleSize().height;
    hintBar = addPicture(unitCard, "img_ui/war_ui/txt_bg.png", {0, top}, kAtTopLeft);
    // Lets the title, a child of the bar, fade in with it. The text below belongs to the card and
    // neither slides nor fades.
    hintBar->setCascadeOpacityEnabled(true);
    hintTitle = addLabel(
        hintBar, LL("yidong"),
        {.size = 20, .color = {255, 0, 0}, .outline = Color4B(0, 255, 0, 255), .outlineWidth = 2, .anchor = kAtLeft},
        leftMiddleOf(hintBar, 20));
    hintTitle->setName("hintTitle");
    // The text's top lies 6 above the bar's lower edge, so the two overlap slightly.
    hintText = addLabel(unitCard, LL("dbdxdml"), outlinedText(16, kAtTopLeft), {10, top - heightOf(hintBar) + 6});
    hintText->setName("hintText");
}

// This and the next two answer where their section ends.
float BattlefieldInfoLayer::addPortrait() {
    face = overTabs(uiAdd(unitCard, SmallFaceSprite::create(1, 1, false), kFacePlace), "face");
    // The texts run between 4 beyond half the face's width and 6 before the divider, which puts
    // the right edge at 206.
    const float left = kFacePlace.x + widthOf(face) / 2 + 4, right = kFirstDivider - 6;
    ActorAttr* first = vxData->m_mDicHero[0];
    nameLabel = overTabs(addLabel(unitCard, first ? first->getActorName() : "", outlinedText(16, kAtLeft, {0, 0, 255}),
                                  {left, kFacePlace.y + 14}),
                         "name");
    strengthLabel = addBadge(unitCard, "img_ui/war_ui/txt_bg1.png", left, "strLv", "shier", {201, 116, 44});
    jobKindLabel = addBadge(unitCard, "img_ui/war_ui/txt_bg2.png", left + widthOf(strengthLabel->getParent()) + 2,
                            "jobType", "wenwu", Color3B::WHITE);

    Sprite* expGround = overTabs(addPicture(unitCard, "img_ui/war_ui/war_xp_bg1.png", {}, kAtBottomLeft));
    // Anchored at the left, so that scaling makes the bar grow to the right only.
    expBar = addPicture(expGround, "img_ui/war_ui/war_xp_bar.png", leftMiddleOf(expGround), kAtLeft);
    expBar->setName("actorExp");

    // The sample text is needed: its height fixes the upper row for the gauges, state cells and
    // terrain name while the card is built.
    levelLabel = overTabs(addLabel(unitCard, Fmt("%s.%d", LL("dengji"), 99), outlinedText(14, kAtBottomRight),
                                   {right, nameLabel->getPositionY() - heightOf(nameLabel) / 2}),
                          "actorLv");
    jobLabel = overTabs(addLabel(unitCard, "", outlinedText(14, kAtRight), {right, kLowerRow}), "jobName");
    return kFirstDivider;
}

float BattlefieldInfoLayer::addGauges(float left) {
    const float x = left + 5;
    hpGauge =
        addGauge("hp", "img_ui/war_ui/icon99_1.png", "img_ui/war_ui/war_state1_bar1.png", {x, upperRowOf(levelLabel)});
    mpGauge = addGauge("mp", "img_ui/war_ui/icon99_2.png", "img_ui/war_ui/war_state1_bar2.png", {x, kLowerRow});
    const Node* ground = hpGauge.bar->getParent();
    // The frame's parent is the icon, so this adds both widths. Of the 8, 2 are the gap between
    // them and 6 remain before the divider.
    return x + widthOf(ground->getParent()) + widthOf(ground) + 8;
}

BattlefieldInfoLayer::Gauge BattlefieldInfoLayer::addGauge(const std::string& name, const char* icon,
                                                           const char* filling, const Vec2& place) {
    Sprite* sign = overTabs(addPicture(unitCard, icon, place, kAtLeft));
    // The frame hangs on the icon, and the bar and number on the frame, so their places are local
    // to their parents. addGauges relies on this nesting to find the widths.
    Sprite* ground =
        addPicture(sign, "img_ui/war_ui/war_state1_bg.png", leftMiddleOf(sign, widthOf(sign) + 2), kAtLeft);
    const Gauge gauge{addPicture(ground, filling, leftMiddleOf(ground, 1), kAtLeft),
                      addLabel(ground, "600/600", outlinedText(12), middleOf(ground))};
    gauge.bar->setName(name + "Bar");
    gauge.number->setName(name + "Num");
    return gauge;
}

float BattlefieldInfoLayer::addStateCells(float left) {
    // The kind serves both as index into stateIcons and as row number, so the two kinds have to be
    // 0 and 1. Kind 1 lies one cell height below the upper row.
    for (const int kind : {kEffectKind, kBuffKind}) {
        for (int column = 0; column < kStateCells; ++column) {
            Sprite* cell = overTabs(addPicture(unitCard, "img_ui/war_ui/war_state_bg.png", {}, kAtLeft));
            cell->setPosition(left + kStateIndent + widthOf(cell) * column,
                              upperRowOf(levelLabel) - heightOf(cell) * kind);
            // The icon starts without a picture; showStates gives it one.
            stateIcons[kind][column] = addCentred(cell, Sprite::create());
            stateIcons[kind][column]->setName(Fmt(kind == kEffectKind ? "seidSp%d" : "buffSp%d", column));
        }
    }
    // A fixed width, whatever the cells measure: the section ends 200 after its start, and nine
    // cells have to fit into it.
    return left + kStateIndent + kStatesWidth;
}

// A tab is seen only while it is pressed or its panel is open.
void BattlefieldInfoLayer::addTab(int index, float left) {
    const std::string picture = Fmt("img_ui/war_ui/war_menu_xz%d.png", index + 1);
    const int command = kAttributesTab + index;
    Sprite* unlit = uiPicture(picture);
    // Made transparent instead of left out, because the item takes its size, and so its touch
    // area, from this picture.
    unlit->setOpacity(0);
    MenuItem* tab =
        MenuItemSprite::create(unlit, uiPicture(picture), [this, command](Ref*) { clickMenuBack(command); });
    tab->setAnchorPoint(kAtBottomLeft);
    tab->setPosition(left, 0);
    tab->setTag(command);
    tab->setName(Fmt("unitTab%d", index + 1));
    unitCard->addChild(Menu::create(tab));
    addPicture(unitCard, "img_ui/war_ui/war_menu_jt.png", {left + widthOf(tab) / 2, heightOf(tab)});
    tabs[index] = tab;
}

void BattlefieldInfoLayer::addActions() {
    constexpr float kMargin = 6;
    // The group sits at the right edge of the visible area, so its buttons have negative x.
    actionMenu = overTabs(uiAdd(unitCard, Node::create(), {Director::getInstance()->getVisibleSize().width, 0}));
    for (int command = kStandBy; command >= kPincerAttack; --command) {
        // Pictures and names count from 1: kPincerAttack gives 1 and kStandBy gives 5.
        const int number = command - kPincerAttack + 1;
        Node* button =
            addCommand(actionMenu, Fmt("clickBtn_%d", number), Fmt("img_ui/war_ui/icon3_%d.png", number), command);
        // Stand-by is outermost and each lower command lies one width further left. With a width
        // of 50, stand-by is centred at -31 and the pincer attack at -231.
        button->setPosition(widthOf(button) * (command - kStandBy - 0.5f) - kMargin, heightOf(button) / 2 + kMargin);
    }
}

// --- filling --------------------------------------------------------------

void BattlefieldInfoLayer::updataActorShow(HistoryActor* general) {
    // Null leaves the former general on the card.
    if (!general) return;
    // The pointer is kept and read again by later refreshes, so the general must outlive his time
    // on the card.
    shownGeneral = general;
    showIdentity();
    showGauges();
    showStates();
    updateActionMenu();
}

void BattlefieldInfoLayer::showIdentity() {
    HistoryActor& general = *shownGeneral;
    ActorAttr* design = vxData->m_mDicHero[general.actorId];
    const OccupationAttr* job = vxData->m_mOccupationAttr[general.getJobId()];
    nameLabel->setString(design ? design->getActorName() : "");
    strengthLabel->setString(LL(Fmt("shuzi%d", general.getActorStrengLv()).c_str()));
    // The face counts heroes from 1, while actorId and the hero table start at 0.
    face->updateShowByid(general.actorId + 1);
    jobKindLabel->setString(LL(jobKindKey(general.getOccupationType())));
    levelLabel->setString(Fmt("%s.%d", LL("dengji"), general.GetActorLv()));
    jobLabel->setString(job ? job->name : "");
    expBar->setScaleX(kFullExpScale * expShare(general));
}

void BattlefieldInfoLayer::showGauges() {
    HistoryActor& general = *shownGeneral;
    // For a general whose health is hidden both bars are drawn full, so that their length gives
    // nothing away either.
    const auto show = [hidden = hidesHealth(general)](const Gauge& gauge, float share, const std::string& text) {
        gauge.bar->setScaleX(hidden ? 1 : share);
        gauge.number->setString(hidden ? "???" : text);
    };
    const int hp = general.GetCurHp(), maxHp = general.getTotalAbility(kTotalHp);
    const int mp = general.GetCurMp(), maxMp = general.getTotalAbility(kTotalMp);
    // Only the text is shortened; the bar's share comes from the exact numbers. 12999 of 25000
    // reads as 1 and 2 with the suffix, yet the bar is a little over half full.
    show(hpGauge, filledShare(hp, maxHp), Fmt("%s/%s", shortHp(hp), shortHp(maxHp)));
    show(mpGauge, filledShare(mp, maxMp), Fmt("%d/%d", mp, maxMp));
}

void BattlefieldInfoLayer::showStates() {
    for (const int kind : {kEffectKind, kBuffKind}) {
        const std::vector<int> ids = statesOf(*shownGeneral, kind);
        for (int column = 0; column < kStateCells; ++column) {
            Sprite* icon = stateIcons[kind][column];
            // Cells beyond the list are emptied, which also clears the former general's icons.
            // States after the ninth are not shown.
            Texture2D* picture = column < std::ssize(ids) ? stateIcon(ids[column], kind) : nullptr;
            icon->setOpacity(picture ? 255 : 0);
            uiSetTexture(icon, picture);
            // Scaled only after the picture is set, since the factor depends on that picture's own
            // width.
            scaleToWidth(icon, widthOf(icon->getParent()));
        }
    }
}

void BattlefieldInfoLayer::updateLandInfo() {
    constexpr int kEvenGround = 100;
    if (!shownGeneral) return;
    const int terrain = terrainUnder(*shownGeneral);
    const LandformAttr* land = vxData->m_mLandformAttr[terrain];
    // Without a terrain entry the percentage counts as 100, so both labels go blank and white.
    const int percent = land ? shownGeneral->getLandAbilityGain(terrain) : kEvenGround;
    landName->setString(land ? land->name : "");
    landNum->setString(land ? Fmt("%d%%", percent) : "");

    Color3B color = Color3B::WHITE;
    // Cyan marks ground that favours him and red ground that hinders him: 120 is cyan, 80 is red,
    // and exactly 100 stays white.
    if (percent > kEvenGround) color = {0, 255, 255};
    if (percent < kEvenGround) color = {255, 0, 0};
    landName->setColor(color);
    landNum->setColor(color);
}
