/*
 * Draws a chapter as a map of stages that scrolls up and down, with lines from each stage to those
 * it depends on. RomanceContentLayer puts up the background and the bar, then wraps the map layer
 * in a scrolling column and acts as its delegate. The map layer fixes its height, places the
 * scenes and joins them, in that order. A tap marks a scene, reports it to the delegate and opens
 * its dialog, while closing the screen builds a new list of chapters.
 */
#include "screens/story_hall/RomanceContentLayer.h"

#include "core/SpriteGray.h"
#include "screens/story_hall/RomanceContentDialog.h"
#include "screens/story_hall/RomanceTableView.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

const Size kMapWindow(960, 490);
constexpr float kMapMargin = 78; // above the first scene's middle, and below the last one's
constexpr Color4B kShade{0, 0, 0, 180};

} // namespace

void addHallBar(Node* background, const char* title, std::function<void()> close, int closeSound) {
    const Size size = background->getContentSize();
    uiAdd(background, TitleShowSprite::create(false, title), {size.width / 2, size.height}, kAtTop)->setLocalZOrder(1);
    const ButtonLook back{
        .picture = "img_ui/event/_0009_button5.png", .press = Press::tint, .anchor = kAtTopLeft, .sound = closeSound};
    // Right over the lord's face, which would peep out from under it.
    addButton(background, "close", back, {10, size.height - 3}, std::move(close))->setLocalZOrder(10);
}

bool RomanceContentSVLayer::init(int shownMapId, EventDelegate* listener) {
    if (!YxLayer::init()) return false;
    mapId = shownMapId;
    delegate = listener;
    std::vector<const NetWarInfo*> stages;
    int deepest = 0;
    for (const auto& [warId, _] : vxData->m_mMapWarIds[mapId]) {
        const NetWarInfo* war = stages.emplace_back(vxData->m_mNetWarInfo[warId]);
        deepest = std::max(deepest, war->y);
        // A startWarId of 0 means that none has been found yet, so the first stage at the origin
        // is kept.
        if (startWarId == 0 && war->x == 0 && war->y == 0) startWarId = warId;
    }
    // Must come before addScene, which measures downwards from this height. A deepest stage at 600
    // gives 600 + 156 = 756 and so lies 78 above the bottom; one at 300 gives 456, raised to the
    // window's 490.
    setContentSize(Size(kMapWindow.width, std::max(kMapWindow.height, deepest + 2 * kMapMargin)));
    for (const NetWarInfo* war : stages) addScene(*war);
    // Needs every scene in elemMap, because a line ends at another scene's frame.
    initLineShow();
    listenToTaps(this, [this](Touch* touch) { tapped(touch); });
    return true;
}

void RomanceContentSVLayer::addScene(const NetWarInfo& war) {
    Sprite* frame = addPicture(this, "img_ui/yyt/bg_yy1.png",
                               {middleOf(this).x + war.x, getContentSize().height - kMapMargin - war.y});
    frame->setName(std::to_string(war.warid));
    // Keeps the frames above the lines, which are added later but stay at order 0.
    frame->setLocalZOrder(1);
    addLabel(frame, war.name, {.size = 14, .color = {245, 220, 120}}, {middleOf(frame).x, 115});
    Sprite* picture = addPicture(frame, Fmt("img_ui/yyt/pic_yy%d.png", war.img), {middleOf(frame).x, 53});
    Sprite* shine = addPicture(frame, "img_ui/yyt/select_yy.png", middleOf(frame));
    shine->setName("selected");
    shine->setVisible(false);
    const bool isOpen = isSceneOpen(war);
    // Entered before the return below, so that locked scenes also get their lines and answer taps.
    elemMap[war.warid] = {frame, shine, isOpen, war.condition_war};
    if (isOpen) return;
    addSpriteGray(frame);
    addSpriteGray(picture);
    addLabel(picture, LL("zanweikaiqi"), {.size = 22, .outline = kShade}, middleOf(picture));
}

// Lines run straight up, so a scene belongs right under the one before it.
void RomanceContentSVLayer::initLineShow() {
    for (const auto& [warId, scene] : elemMap)
        for (const auto& [position, beforeId] : scene.conditionWarMap) {
            // A condition whose stage has no frame on this map gets no line.
            const auto before = elemMap.find(beforeId);
            if (before == elemMap.end()) continue;
            const Vec2 foot = scene.bgSp->getPosition(), way = before->second.bgSp->getPosition() - foot;
            Sprite* line = addPicture(this, "img_ui/yyt/line_1.png", foot, kAtBottomLeft);
            // The strip is as tall as the distance between the two frames: 150 for a scene set 150
            // below the other.
            line->setTextureRect(Rect(0, 0, line->getContentSize().width, std::hypot(way.x, way.y)));
        }
}

void RomanceContentSVLayer::initParentShow() {
    if (delegate.get() && elemMap.count(startWarId)) select(startWarId);
}

void RomanceContentSVLayer::select(int warId) {
    for (const auto& [id, scene] : elemMap) scene.selectSp->setVisible(id == warId);
    // warId must already be a key, as both callers ensure; otherwise [] would add a scene with
    // null sprites, which the loop above would trip over next time.
    if (EventDelegate* listener = delegate.get()) listener->updateRTDate(warId, elemMap[warId].isOpen);
}

void RomanceContentSVLayer::tapped(const Touch* touch) {
    // Locked scenes answer as well, and their dialog opens with the battle button disabled. The
    // first frame hit, in order of stage id, ends the search.
    for (const auto& [warId, scene] : elemMap) {
        if (!isTouched(scene.bgSp, touch)) continue;
        PlayEffect(kClickSound);
        select(warId);
        return openScreen(RomanceContentDialog::create(mapId, warId));
    }
}

bool RomanceContentLayer::init(int mapId) {
    const NetStory* chapter = vxData->m_mNetStory[mapId];
    if (!chapter || !YxLayer::init()) return false;
    addBlurBackground();
    Sprite* background = addPicture(this, "img_ui/bg/full_scr_bg.png", uiScreenCentre());
    addPicture(background, Fmt("img_ui/yyt/bgpic_yy%d.png", chapter->map_img), {}, kAtBottomLeft);
    addHallBar(background, "img_ui/yyt/text_yy2.png", [this] { clickCloseMenu(); });
    RomanceContentSVLayer* scenes = RomanceContentSVLayer::create(mapId, this);
    addColumnView(background, scenes, kMapWindow, {})->setBounceable(true);
    // Reports back through updateRTDate, so selectedWarId is set before any tap if the chapter has
    // a scene at the origin.
    scenes->initParentShow();
    return true;
}

void RomanceContentLayer::clickCloseMenu() {
    // The new list works out locks and progress afresh. Removal comes last because it may destroy
    // this layer.
    openScreen(RomanceTableView::create());
    removeFromParent();
}

void RomanceContentLayer::clickDispatchMenu() {
    PlayEffect(kClickSound);
    chooseTeamForScene(selectedWarId);
}
