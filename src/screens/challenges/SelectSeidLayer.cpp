#include "screens/challenges/SelectSeidLayer.h"

#include "core/ChessApplication.h"
#include "data/TowerCards.h"
#include "screens/challenges/GameBattleSelectSeidLayer.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kChoices = 3;
constexpr Color3B kTextColor{242, 242, 242};

} // namespace

bool SelectSeidLayer::init(std::map<int, int> offered, EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    addChild(LayerColor::create({0, 0, 0, 175}));
    pPanel = addPicture(this, "img_ui/recharge/bottom_frame_1.png", uiScreenCentre());
    addLabel(pPanel, LL("zyxjnpzrxyg"), {.size = 16, .color = kTextColor, .anchor = kAtTopLeft},
             {89, pPanel->getContentSize().height - 37});
    for (int tag = 1; tag <= kChoices; ++tag) addChoice(tag, offered[tag]);
    addButton(pPanel, "take", {.picture = "img_ui/button/button1.png", .captionPicture = "img_ui/recharge/text_6.png"},
              {middleOf(pPanel).x, 54}, [this] { clickReceiveMenu(); });
    return true;
}

// An offer that the table does not know leaves its card blank.
void SelectSeidLayer::addChoice(int tag, int seid) {
    Sprite* card = addPicture(pPanel, "img_ui/recharge/cont_4.png", {114 + 176.0f * static_cast<float>(tag - 1), 105},
                              kAtBottomLeft);
    const Seid* effect = vxData->m_mSeid[seid];
    if (!effect) return;
    const Vec2 top(middleOf(card).x, card->getContentSize().height);
    SeidElemSprite* icon = uiAdd(card, SeidElemSprite::create(1, 1, 0), top - Vec2(0, 34), kAtTop);
    icon->enableTouch(true);
    icon->updateShowById(seid, 0, false);
    addLabel(card, effect->sename,
             {.size = 16, .color = kTextColor, .outline = Color4B(40, 29, 1, 255), .anchor = kAtTop},
             top - Vec2(0, 120));
    Node* box = addButton(card, Fmt("choice%d", tag), {.picture = "img_ui/recharge/cont_5.png", .press = Press::none},
                          top - Vec2(0, 186), [this, tag] { clickSelectMenu(tag); });
    ticks[tag] = addCentred(box, uiPicture("img_ui/recharge/icon_1.png"));
    ticks[tag]->setVisible(false);
}

void SelectSeidLayer::clickSelectMenu(int tag) {
    iSelectTag = tag;
    for (const auto& [choice, tick] : ticks) tick->setVisible(choice == tag);
}

void SelectSeidLayer::clickReceiveMenu() {
    if (iSelectTag < 1) return toast(LL("qxzjnp"));
    if (std::ssize(history->poolSeidMap) >= kFullCardPool)
        return openScreen(GameBattleSelectSeidLayer::create(iSelectTag, this, GameBattleSelectSeidLayer::kGiveWay));
    connectingCallBack({{0, kTakeOfferedCard}, {1, iSelectTag}, {2, 0}});
}

void SelectSeidLayer::connectingCallBack(std::map<int, int> report) {
    if (EventDelegate* tower = opener; tower && report[0] == kTakeOfferedCard) tower->connectingCallBack(report);
    removeFromParent();
}

bool SelectSeidLayer::onTouchBegan(Touch* touch, Event*) {
    bOutside = !isTouched(pPanel, touch);
    return true;
}

void SelectSeidLayer::onTouchEnded(Touch*, Event*) {
    if (bOutside) removeFromParent();
}
