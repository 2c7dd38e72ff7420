/*
 * Holds the parts from which the screens that lead into a fight are put together: the panel with
 * its title and close button, the side with a description, the strip for buttons and the boxes for
 * details. Each builder answers the node that the caller fills further. Effects are gathered from
 * history by effectsOfEventWar and drawn by showFightEffects as icons or as one text. The way into
 * the roster goes through chooseFighters, which first looks for a general of the level the stage
 * demands.
 */
#include "screens/defence_wars/FightInfo.h"

#include "data/Seid.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/generals/SeidElemDialogLayer.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr Size kEffectView{370, 60};
constexpr Color4B kEffectOutline{13, 25, 0, 255};

std::string warPicture(const char* name) { return Fmt("img_ui/Defensive_war/%s.png", name); }

// Sides count from 1, so side 1 takes the first text. Anything outside 1 to 3 gives an empty text
// instead of reading past the array.
const char* sideText(int side) {
    constexpr const char* kSides[] = {"wofang", "dingfang", "dwfang"};
    return side >= 1 && side <= std::ssize(kSides) ? LL(kSides[side - 1]) : "";
}

// Three layers: the frame, the effect's picture at 0.8 of its size, and a second frame on top. The
// lowest is answered, so its size and touch area stand for the whole icon.
Sprite* addEffectIcon(Node* parent, const Seid& effect, const Vec2& place, const Vec2& anchor) {
    Sprite* frame = addPicture(parent, "img_ui/bg_frame/eq_frame48.png", place, anchor);
    addCentred(frame, ITools::getInstance()->getSpriteWithPath(Fmt("img/Seid/%d.png", effect.img)))->setScale(0.8f);
    addCentred(frame, uiPicture("img_ui/bg_frame/se_frame48.png"));
    return frame;
}

ScrollView* addEffectView(Sprite* box, const Size& content, ScrollView::Direction direction) {
    ScrollView* view = ScrollView::create(kEffectView);
    view->setDirection(direction);
    view->setContentSize(content);
    // A scroll view starts at the bottom of its content. This shift brings the top into sight:
    // content 100 high in a view of 60 gets -40, and content as high as the view gets 0.
    view->setContentOffset({0, kEffectView.height - content.height});
    return uiAdd(box, view, {2, middleOf(box).y - kEffectView.height / 2}, kAtBottomLeft);
}

// Lays the icons side by side in one scrolling row. Each effect must have data, as its entry is
// used without a test.
void addEffectRow(Sprite* box, const std::vector<FightEffect>& effects) {
    constexpr float kStep = 64, kMargin = 10;
    // Three effects make 3 * 64 + 10 = 202, with the icons at x = 10, 74 and 138.
    const Size content{kStep * static_cast<float>(effects.size()) + kMargin, kEffectView.height};
    ScrollView* view = addEffectView(box, content, ScrollView::Direction::HORIZONTAL);
    std::vector<Node*> icons;
    for (const FightEffect& effect : effects)
        icons.push_back(addEffectIcon(view, *vxData->m_mSeid[effect.seid],
                                      {kStep * static_cast<float>(icons.size()) + kMargin, kEffectView.height / 2},
                                      kAtLeft));
    // The lambda copies both vectors, because effects belongs to the caller and may be gone by the
    // time of a tap. An icon and its effect share the same index.
    listenToTaps(view, [=](Touch* touch) {
        for (size_t i = 0; i < icons.size(); ++i)
            if (isTouched(icons[i], touch))
                return openScreen(SeidElemDialogLayer::create(effects[i].seid, 0, effects[i].side, 0));
    });
}

// Tells about a single effect in words: the icon on the left, name and side beside it, and the
// description below the name.
void addEffectText(Sprite* box, const FightEffect& shown) {
    constexpr float kMargin = 5, kGap = 10, kTextWidth = 290;
    const Seid& effect = *vxData->m_mSeid[shown.seid];
    Label* name = makeLabel(effect.sename, {.size = 16, .color = {150, 255, 40}, .outline = kEffectOutline});
    Label* text = makeLabel(effect.Info, {.size = 14, .width = kTextWidth});
    const Size nameSize = name->getContentSize();
    // The labels are made before the view because their heights decide its content. A name 20 high
    // and a text 56 high give 86, which scrolls; anything below 60 is raised to 60, so that short
    // text still starts at the top.
    const float height = std::max(kEffectView.height, nameSize.height + text->getContentSize().height + 2 * kMargin);
    ScrollView* view = addEffectView(box, {kEffectView.width, height}, ScrollView::Direction::VERTICAL);
    const Node* icon = addEffectIcon(view, effect, {kMargin, height - kMargin}, kAtTopLeft);
    const float x = kMargin + icon->getContentSize().width + kGap;
    uiAdd(view, name, {x, height - kMargin}, kAtTopLeft);
    addLabel(view, Fmt("(%s%s)", sideText(shown.side), LL("wujiang")),
             {.size = 14, .color = {255, 100, 100}, .outline = kEffectOutline, .anchor = kAtTopLeft},
             {x + nameSize.width + 15, height - kMargin});
    uiAdd(view, text, {x, height - nameSize.height - kMargin}, kAtTopLeft);
}

} // namespace

// Puts a veil and the panel on the screen and answers the panel. Its close button removes the
// whole screen, not just the panel.
Sprite* addFightPanel(Node* screen, const std::string& title) {
    screen->addChild(LayerColor::create(kVeil));
    Sprite* panel = addPicture(screen, "img_ui/city_battle/pannel_2.png", uiScreenCentre());
    // Order 10 keeps this frame above parts that are added later with the default order; the close
    // button gets 11 to stay above the frame.
    addCentred(panel, uiPicture("img_ui/city_battle/frame_8.png"))->setLocalZOrder(10);
    const Size size = panel->getContentSize();
    addLabel(panel, title, kFightTitle, {size.width / 2, size.height - 14})->setName("title");
    addButton(panel, "close", {.picture = "img_ui/sign/btn1.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 5, size.height - 5}, [screen] { screen->removeFromParent(); })
        ->setLocalZOrder(11);
    return panel;
}

Sprite* addFightSide(Sprite* panel, const std::string& name) {
    Sprite* side = addPicture(panel, warPicture("frame_3"), {2, 2}, kAtBottomLeft);
    const Size size = side->getContentSize();
    Sprite* plate = addPicture(side, warPicture("frame_4"), {size.width / 2, size.height - 12}, kAtTop);
    addLabel(plate, name, {.color = {240, 220, 103}, .outline = Color4B(0, 0, 0, 153)}, middleOf(plate));
    return side;
}

// The box hangs 168 below the side's top edge, so side should be the one from addFightSide, whose
// picture sets that height.
void addFightDescription(Sprite* side, const std::string& text) {
    Sprite* box =
        addPicture(side, warPicture("frame_6"), {middleOf(side).x, side->getContentSize().height - 168}, kAtTop);
    const float top = box->getContentSize().height;
    addLabel(box, LL("miaosu"), {.size = 16, .color = {241, 207, 150}, .anchor = kAtTop}, {middleOf(box).x, top - 7});
    addLabel(box, text, {.size = 14, .color = {227, 245, 255}, .anchor = kAtTopLeft, .width = 200}, {7, top - 36});
}

Sprite* addFightButtons(Sprite* panel) {
    return addPicture(panel, warPicture("frame_10"), {panel->getContentSize().width - 2, 2}, kAtBottomRight);
}

// Two headings stand at 0 and 112 below topLeft, each with its box 38 lower, at 38 and 150. The
// answer names the upper box, for effects, first and the lower one second.
FightDetails addFightDetails(Node* panel, const Vec2& topLeft, const std::string& effectHeading,
                             const std::string& lowerHeading) {
    const auto addBox = [&](const char* picture, float below) {
        return addPicture(panel, warPicture(picture), topLeft - Vec2(0, below), kAtTopLeft);
    };
    for (const auto& [text, below] : {std::pair{effectHeading, 0.0f}, {lowerHeading, 112.0f}}) {
        Sprite* strip = addBox("frame_7", below);
        addLabel(strip, text, kFightHeading, {12, middleOf(strip).y});
    }
    return {addBox("frame_8", 38), addBox("frame_9", 150)};
}

// Flattens the effects kept by side into one list, with the outer key as the side. Ids of 0 or
// less and ids without data are dropped, which the drawing functions rely on.
std::vector<FightEffect> effectsOfEventWar() {
    std::vector<FightEffect> effects;
    for (const auto& [side, seids] : history->warSeids)
        for (const auto& [_, seid] : seids)
            if (seid > 0 && vxData->m_mSeid[seid]) effects.push_back({seid, side});
    return effects;
}

// Empties the box first, so it can be called again for the same box. With tellsOne a lone effect
// is told in words; two or more are a row of icons, and none leaves the box empty.
void showFightEffects(Sprite* effectBox, const std::vector<FightEffect>& effects, bool tellsOne) {
    effectBox->removeAllChildren();
    if (tellsOne && effects.size() == 1) return addEffectText(effectBox, effects.front());
    if (!effects.empty()) addEffectRow(effectBox, effects);
}

// True if the stage demands no level, or if an owned general reaches it: for 30, one of level 30
// will do and one of 29 won't. Entries missing from actorMap are passed over. A failure also shows
// a toast, so call this only in answer to the player.
bool hasFighterFor(const NetWarInfo& war) {
    const bool isThere = war.allow_lv <= 0 || std::ranges::any_of(history->ownHeroIndexList, [&war](const auto& entry) {
                             const auto general = history->actorMap.find(entry.second);
                             return general != history->actorMap.end() && general->second->GetActorLv() >= war.allow_lv;
                         });
    if (!isThere) toast(Fmt(LL("mydddwj"), war.allow_lv));
    return isThere;
}

void chooseFighters(int warId, int battleType, int rosterMode) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    // The test for data comes first because hasFighterFor needs a stage. Without data nothing
    // happens; without a fit general only the toast appears.
    if (war && hasFighterFor(*war)) openScreen(ActorListLayer::createForBattle(rosterMode, battleType, warId));
}
