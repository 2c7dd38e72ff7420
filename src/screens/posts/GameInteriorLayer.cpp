/*
 * Shows the player's research lines as a grid and spends silver on the next level of the selected
 * one. The lines are read before anything is built, and the grid and the right side are built
 * before the first selection, which touches both. A tap on the grid leads to updateRightShow; a
 * tap on the button goes through clickResearchMenu and SendNetRequest to takeResearch, which
 * enters the result in history, reads the lines anew and redraws from them. curLine keeps the
 * selection across such redraws.
 */
#include "screens/posts/GameInteriorLayer.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

constexpr int kHelp = 10; // as a step of the guide, and among the help's pictures
// The bar and the back button share this depth, so they are drawn above the strip; between the
// two, the button wins because it is added later.
constexpr int kBarDepth = 1;

constexpr Vec2 kLargeElem{48, 445};
constexpr float kFirstBlock = 382, kLineOfHeading = 24;
constexpr float kWrap = 296;
constexpr Color3B kHeadingColor{255, 255, 166}, kNameColor{150, 255, 40}, kLackingColor{224, 17, 11};

// Tells the level's first effect alone. An id without an effect gives an empty text instead of a
// null access.
std::string effectOf(const NetInteriorSeid& level) {
    const Seid* effect = vxData->m_mSeid[level.seid[0]];
    return effect ? effect->Info : "";
}

void showCondition(Label* label, const std::string& text, bool isMet) {
    label->setString(text);
    label->setTextColor(Color4B(isMet ? Color3B::WHITE : kLackingColor));
}

// Where a block ends that begins there and has this text under its heading.
float below(const Label* text, float gap) {
    // These labels hang from their top left corner and y grows upwards, so the height is
    // subtracted. A text at 358 that is 40 high, with a gap of 12, ends at 306. The text must be
    // set before this is called, or the old height counts.
    return std::trunc(text->getPositionY() - text->getContentSize().height - gap);
}

} // namespace

// Research may have fulfilled a goal of the first week.
GameInteriorLayer::~GameInteriorLayer() {
    NotificationCenter::getInstance()->postNotification("UI_NEWPLAYER_SEVENDAY_EVENT", this);
}

bool GameInteriorLayer::init() {
    if (!YxLayer::init()) return false;
    lines = GameInteriorElemData::linesOfPlayer();
    initShowElem();
    return true;
}

void GameInteriorLayer::onEnter() {
    YxLayer::onEnter();
    // The layer can enter the scene more than once. The state is set before the guide opens, so a
    // later entry finds it and returns.
    if (history->loginInfo->getCurGuideState(kHelp)) return;
    history->loginInfo->setCurGuideState(kHelp);
    openScreen(ActorDetailGuideLayer::create(kHelp));
}

// --- building ---------------------------------------------------------------

void GameInteriorLayer::initShowElem() {
    addBlurBackground();
    bgSprite = addPicture(this, "img_ui/bg/bg11.png", uiScreenCentre());
    addHeading();
    // Without lines the screen stays a heading: the steps below read lines.begin(), which must not
    // be dereferenced on an empty map.
    if (lines.empty()) return;
    addGrid();
    addRightSide();
    updateRightShow(lines.begin()->first);
}

void GameInteriorLayer::addHeading() {
    const Vec2 corner{0, bgSprite->getContentSize().height};
    TitleShowSprite* bar = TitleShowSprite::create(false, "img_ui/text/text64.png");
    bar->setLocalZOrder(kBarDepth);
    uiAdd(bgSprite, bar, corner, kAtTopLeft);
    const ButtonLook back{
        .picture = "img_ui/event/_0009_button5.png", .press = Press::tint, .anchor = kAtTopLeft, .sound = kBackSound};
    const Vec2 overFace = corner + Vec2(10, -4); // the bar has the lord's face there
    addButton(bgSprite, "close", back, overFace, [this] { clickBackMenu(); })->setLocalZOrder(kBarDepth);

    Sprite* strip =
        addPicture(bgSprite, "img_ui/bg/bg12.png", corner - Vec2(0, bar->getContentSize().height), kAtTopLeft);
    addPicture(strip, "img_ui/text/text65.png", middleOf(strip));
    openNumLab = addLabel(strip, "", {.anchor = kAtRight}, {632, middleOf(strip).y});
    openNumLab->setName("openNumLab");
    showOpenCount();
}

void GameInteriorLayer::addGrid() {
    // The keys of elements are exactly those of lines, which takeResearch relies on when it
    // updates the icons by number.
    for (const auto& [number, line] : lines) {
        GameInteriorElemSprite* element = GameInteriorElemSprite::create(line, true, GameInteriorElemSprite::kOfGrid);
        element->setName(Fmt("line%d", number));
        bgSprite->addChild(element);
        elements[number] = element;
    }
    // One listener serves the whole grid. The first element under the finger in the order of the
    // numbers is selected; a tap beside them all leaves the selection as it is.
    listenToTaps(bgSprite, [this](Touch* touch) {
        const auto tapped =
            std::ranges::find_if(elements, [&](const auto& one) { return isTouched(one.second, touch); });
        if (tapped != elements.end()) updateRightShow(tapped->first);
    });
}

void GameInteriorLayer::addRightSide() {
    rightBg = addPicture(bgSprite, "img_ui/bg/bg10.png", {bgSprite->getContentSize().width, 0}, kAtBottomRight);
    largeElem = GameInteriorElemSprite::create(lines.begin()->second, false, GameInteriorElemSprite::kLarge);
    uiAdd(rightBg, largeElem, kLargeElem);
    intNameLab = addLabel(rightBg, "", {.color = kNameColor, .outline = Color4B(13, 25, 0, 255), .anchor = kAtLeft},
                          kLargeElem + Vec2(46, 0));
    intNameLab->setName("intNameLab");

    // Aligns the texts with the left edge of the large icon: with a width of 60 that is 48 - 30 =
    // 18.
    const float left = kLargeElem.x - middleOf(largeElem).x;
    const auto addHeadingLine = [&](const char* key) {
        return addLabel(rightBg, LL(key), {.size = 16, .color = kHeadingColor, .anchor = kAtTopLeft},
                        {left, kFirstBlock});
    };
    // Every text starts at the place of the first block. Those of the next level get their real
    // height in showNextLevel, once the wrapped texts above them are known.
    const auto addText = [&](const char* name) {
        Label* text = addLabel(rightBg, "", {.size = 14, .anchor = kAtTopLeft, .width = kWrap},
                               {left, kFirstBlock - kLineOfHeading});
        text->setName(name);
        return text;
    };
    effectTextLab = addHeadingLine("muqianxiaoguo");
    effectLab = addText("effectLab");
    nextEffectTextLab = addHeadingLine("xiayigexiaoguo");
    nextEffectLab = addText("nextEffectLab");
    conditionTextLab = addHeadingLine("yanjiutiaojian");
    condition1Lab = addText("condition1Lab");
    condition2Lab = addText("condition2Lab");
    addResearchButton();
}

void GameInteriorLayer::addResearchButton() {
    // The button and the sign for a fully researched line share this place; updateRightShow shows
    // one or the other. The price is a child of the button and so disappears with it.
    constexpr Vec2 kPlace{160, 38};
    menuItem = addButton(rightBg, "menuItem", {.picture = "img_ui/button/button5.png", .press = Press::tint}, kPlace,
                         [this] { clickResearchMenu(); });
    consumeLab = addLabel(menuItem, "", {}, {174, 28});
    consumeLab->setName("consumeLab");
    fullLvSp = addPicture(rightBg, "img_ui/text/text66.png", kPlace);
    fullLvSp->setName("fullLvSp");
}

// --- showing ----------------------------------------------------------------

void GameInteriorLayer::showOpenCount() {
    openNumLab->setString(Fmt("%d/%d", history->getInteriorData().size(), vxData->m_mInteriorSeid.size()));
}

void GameInteriorLayer::updateRightShow(int number) {
    // kSelected redraws the current line and leaves the selection frame alone. Before the first
    // selection curLine is 0, which need not be a line; the count keeps operator[] from adding a
    // null element for it.
    if (number != kSelected) {
        if (elements.count(curLine)) elements[curLine]->setSelectSpVisible(false);
        curLine = number;
        elements[curLine]->setSelectSpVisible(true);
    }
    const GameInteriorElemData& line = lines[curLine];
    largeElem->updateShow(line);
    intNameLab->setString(line.shownLevel()->name);
    const float top = showCurrentEffect(line);

    const NetInteriorSeid* next = line.nextLevel();
    fullLvSp->setVisible(!next);
    // No next level means the line is complete. This loop has to run before showNextLevel, which
    // may hide the second condition again.
    for (Node* part : std::initializer_list<Node*>{nextEffectTextLab, nextEffectLab, conditionTextLab, condition1Lab,
                                                   condition2Lab, menuItem})
        part->setVisible(next != nullptr);
    if (next) showNextLevel(*next, top);
}

float GameInteriorLayer::showCurrentEffect(const GameInteriorElemData& line) {
    // At index 0 nothing is in effect yet, so the first block is left out and the next level's
    // block moves up into its place.
    const bool hasAny = line.getCurIndex() > 0;
    effectTextLab->setVisible(hasAny);
    effectLab->setVisible(hasAny);
    if (!hasAny) return kFirstBlock;
    effectLab->setString(effectOf(*line.shownLevel()));
    return below(effectLab, 12);
}

// Stacks the blocks downwards from top, each placed by the measured height of the text before it.
// With top at 382 the effect stands at 358; if it is 34 high, the heading of the conditions comes
// to 358 - 34 - 12 = 312 and the first condition to 288.
void GameInteriorLayer::showNextLevel(const NetInteriorSeid& next, float top) {
    nextEffectTextLab->setPositionY(top);
    nextEffectLab->setPositionY(top - kLineOfHeading);
    nextEffectLab->setString(effectOf(next));
    conditionTextLab->setPositionY(below(nextEffectLab, 12));

    condition1Lab->setPositionY(conditionTextLab->getPositionY() - kLineOfHeading);
    showCondition(condition1Lab, Fmt(LL("junzhudengjidyishang"), next.rank), hasLordLevelFor(next));
    // A level without such a predecessor asks for the lord's level alone, and the second line is
    // hidden.
    const NetInteriorSeid* other = vxData->m_mInteriorSeid[next.condition];
    condition2Lab->setVisible(other != nullptr);
    condition2Lab->setPositionY(below(condition1Lab, 6));
    if (other)
        showCondition(condition2Lab, Fmt("%s(%d/%d)%s", other->name, other->index, other->max_index, LL("yishang")),
                      hasResearchFor(next));
    consumeLab->setString(std::to_string(next.consume));
    // Silver is left out here: the button stays enabled without enough of it, and the tap answers
    // with a message.
    menuItem->setEnabled(hasLordLevelFor(next) && hasResearchFor(next));
}

// --- researching ------------------------------------------------------------

void GameInteriorLayer::clickResearchMenu() {
    const NetInteriorSeid* next = lines[curLine].nextLevel();
    // At the last level there is nothing to buy. Silver equal to the price is enough below.
    if (!next) return;
    if (history->getMoney() < next->consume) return toast(Fmt("%s%s", LL("yinbi"), LL("buzu")));
    SendNetRequest(*next);
}

void GameInteriorLayer::SendNetRequest(const NetInteriorSeid& level) {
    // The callback gets its own copy of the id, since the answer comes after the reference to the
    // level has gone out of use.
    ITools::getInstance()->call("interior", NetForm::ofPlayer().add("id", level.id), this,
                                [this, id = level.id](const Json::Value& result) { takeResearch(id, result); });
}

void GameInteriorLayer::takeResearch(int id, const Json::Value& result) {
    // An answer without a whole number for the silver changes nothing, neither the money nor the
    // research.
    if (!jsonMember(result, "silver").isInt()) return;
    history->setMoney(jsonCount(result, "silver"));
    history->openInteriorById(id);
    history->updateMoneyShow("updateActor"); // it counts for all generals from now on
    showOpenCount();
    // The lines are a snapshot, so they are taken again after the new level is in history. The
    // icons and the right side then read the fresh ones, and the selection stays.
    lines = GameInteriorElemData::linesOfPlayer();
    for (const auto& [number, element] : elements) element->updateShow(lines[number]);
    updateRightShow(kSelected);
}
