/*
 * Shows an enemy's face, name and level above a scrolled list of his effects. The list is stacked
 * from the bottom: addEffect places one entry at the given height and answers how much it took,
 * which tells where the next one goes. The hero is read only while the panel is built, so the
 * caller's record need not outlive init.
 */
#include "screens/challenges/ThousandHeroInfoLayer.h"

#include "data/Seid.h"
#include "screens/challenges/Journey.h"
#include "screens/challenges/ThousandActorElem.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kWindow{296, 310};
constexpr Color3B kTextColor{240, 240, 240};

void addHead(Node* panel, const ThousandActorElem& hero) {
    constexpr int kLargeFrame = 3;
    const float top = panel->getContentSize().height - 14;
    const Size face = uiAdd(panel, SmallFaceSprite::create(hero.ActorId, kLargeFrame, false), {14, top}, kAtTopLeft)
                          ->getContentSize();
    // Level with the middle of the face; the name stands just above this point and the level just
    // below.
    const Vec2 beside(face.width + 26, top - face.height / 2);
    addLabel(panel, vxData->m_mDicHero[hero.ActorId - 1]->getActorName(),
             {.size = 16, .color = {150, 255, 40}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtBottomLeft},
             beside + Vec2(0, 3));
    addLabel(panel, Fmt("%s %d", LL("dengji"), hero.Level), {.size = 14, .color = kTextColor, .anchor = kAtTopLeft},
             beside - Vec2(0, 3));
}

// Answers the height that it takes.
float addEffect(Node* list, int seidId, const Seid& effect, float y) {
    // Info is measured in bytes, at three to a letter as for Chinese in UTF-8. Up to 92 bytes
    // count as 30 letters and keep size 14; from 93 on the text shrinks to 12.
    constexpr size_t kBytesOfLetter = 3, kMostLargeLetters = 30;
    SeidElemSprite* icon = uiAdd(list, SeidElemSprite::create(seidId, 0.8f, 0), {14, y + 8}, kAtBottomLeft);
    icon->updateShowById(seidId, 0, false);
    const Size size = icon->getContentSize();
    const float letters = effect.Info.size() / kBytesOfLetter <= kMostLargeLetters ? 14 : 12;
    addLabel(list, effect.Info, {.size = letters, .color = kTextColor, .anchor = kAtLeft, .width = 214},
             {size.width + 22, y + 8 + size.height / 2});
    Sprite* plate =
        addPicture(list, "img_ui/qianlixing/sub_interface/cont_1.png", {149, y + 14 + size.height}, kAtBottom);
    addLabel(plate, effect.sename,
             {.size = 16, .color = {255, 255, 166}, .outline = Color4B(33, 33, 1, 255), .anchor = kAtLeft},
             {10, middleOf(plate).y});
    // The plate's foot is at y + 14 + the icon's height, so this sum reaches its top edge, where
    // the entry above begins.
    return size.height + 14 + plate->getContentSize().height;
}

// Stacked from the last upwards. A short list has room below it, so that it stays at the top.
Node* makeEffectList(const IntMap& effects) {
    constexpr float kRoomOfEffect = 114;
    Node* list = Layer::create();
    // Two effects start at 310 - 228 = 82; three would need 342, so they start at 0 and the list
    // scrolls.
    float y = std::max(kWindow.height - kRoomOfEffect * effects.size(), 0.0f);
    // Going backwards puts the first place on top. Effects that the table lacks are skipped and
    // take no height.
    for (auto entry = effects.rbegin(); entry != effects.rend(); ++entry)
        if (const Seid* effect = vxData->m_mSeid[entry->second]) y += addEffect(list, entry->second, *effect, y);
    list->setContentSize({kWindow.width, y});
    return list;
}

} // namespace

bool ThousandHeroInfoLayer::init(const ThousandActorElem& hero) {
    // Checked before anything is built, because addHead uses the hero's entry without a check.
    if (!vxData->m_mDicHero[hero.ActorId - 1] || !YxLayer::init()) return false;
    addChild(LayerColor::create(kJourneyPopUpVeil));
    Sprite* panel = addPicture(this, "img_ui/qianlixing/sub_interface/frame_1.png", uiScreenCentre());
    addHead(panel, hero);
    addScrolledContent(panel, makeEffectList(hero.seidMap), kWindow, {0, 4});
    closeOnTapOutside(this, panel, [this] { removeFromParent(); });
    return true;
}
