/*
 * Shows one card for each kind of battle between players and lets an open one be entered. The
 * reply is taken in first, then each card reads its own state from the game state and keeps it. A
 * tap on an open card sends the request for that kind; on a closed one it merely shows a message.
 * The rules are a separate layer over this one.
 */
#include "screens/pvp/PvpChooseMainLayer.h"

#include "net/GetNetDateTool.h"
#include "screens/challenges/TowerParts.h"
#include "screens/pvp/PvpParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kNames[] = {"jjc", "newjjc"}; // by kind
constexpr float kCardStep = 216;
constexpr Size kStrip{580, 300};
constexpr Color3B kOpenColor{255, 210, 129}, kClosedColor{196, 196, 196};

} // namespace

bool PvpChooseMainLayer::init(Json::Value result) {
    if (!YxLayer::init()) return false;
    // Has to come before the cards: addCard reads pvpOpenMap once, and both the look and the tap
    // of a card rest on that reading.
    takeOpenKinds(result);
    addChild(LayerColor::create(kTowerVeil));
    Sprite* panel = addPicture(this, "img_ui/qianlixing/zhumota/pannel_1.png", uiScreenCentre());
    addPicture(panel, "img_ui/pvp/text_9.png", {middleOf(panel).x, panel->getContentSize().height - 14}, kAtTop);
    addCornerClose(panel, 10, [this] { removeFromParent(); });
    addRulesButton(panel, [] { openScreen(PvpChooseRuleLayer::create()); });

    Node* strip = uiAdd(panel, Node::create(), {28, 26}, kAtBottomLeft);
    strip->setContentSize(kStrip);
    for (int kind = 0; kind < std::ssize(kNames); ++kind) addCard(strip, kind, kNames[kind]);
    return true;
}

void PvpChooseMainLayer::addCard(Node* strip, int kind, const char* nameKey) {
    const bool isOpen = history->pvpOpenMap[kind] != 0;
    const std::string picture = Fmt("img_ui/pvp/pic_%d.png", kind + 1);
    const float width = uiPicture(picture)->getContentSize().width;
    // Centres the row of cards in the strip and each picture in its step. For pictures 200 wide
    // this is (580 - 432 + 16) / 2 = 82 for kind 0 and 82 + 216 = 298 for kind 1.
    const float x = (kStrip.width - kCardStep * std::size(kNames) + (kCardStep - width)) / 2 + kCardStep * kind;
    // The lambda copies isOpen and kind, so it needs neither this layer nor a second look at the
    // game state.
    PictureButton* card =
        addButton(strip, Fmt("kind%d", kind), {.picture = picture, .anchor = kAtLeft}, {x, kStrip.height / 2}, [=] {
            if (isOpen)
                GetNetDateTool::getInstance()->sendPvpRequest(kind);
            else
                toast(LL("timehasnotime"));
        });
    const Vec2 middle = middleOf(card);
    Sprite* shade = addPicture(card, "img_ui/guild/duplicate/cont_2.png", {middle.x, 0}, kAtBottom);
    Sprite* plate = addPicture(card, "img_ui/guild/duplicate/cont_1.png", {middle.x, 2 * middle.y - 38}, kAtTop);
    addLabel(plate, LL(nameKey), {.size = 24, .color = isOpen ? kOpenColor : kClosedColor}, middleOf(plate));
    if (!isOpen) markClosed({card, shade, plate});
}

bool PvpChooseRuleLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 155}));
    Sprite* panel = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
    addPicture(panel, "img_ui/pvp/pic_rule.png", middleOf(panel));
    closeOnTapOutside(this, panel);
    return true;
}
