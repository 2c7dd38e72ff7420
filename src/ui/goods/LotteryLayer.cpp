/*
 * Plays a box animation, then deals one card for each non-empty entry of goods and lets touches
 * turn the cards over. init builds everything up front in a fixed order: pictures by star, card
 * data, hidden sprites, then the box, and the later steps read what the earlier ones filled. After
 * that the end of the box animation and the touches drive the show, sharing boxOpened,
 * revealedCards and keepOpen. A card is known by its number in cardMap, and the same number leads
 * to its back and face in spriteMap.
 */
#include "ui/goods/LotteryLayer.h"

#include "core/ChessSound.h"
#include "core/SpriteGray.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "data/GoodsItem.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

// Both counts are also the sizes of the place tables in placeAmongOthers, so a place added there
// needs its count changed here.
constexpr int kRingCards = 11;
constexpr int kOvalCards = 10;
constexpr int kBigCard = 10; // on top in the middle, when there are eleven

constexpr const char* kArmatures[] = {
    "icon", "box_ani", "gold_itemlight", "violet_itemlight", "white_itemlight", "yellow_itemlight"};

std::string armatureFile(const char* name) {
    return getRespath(Fmt("ui_effect/%s/%s.ExportJson", name, name).c_str(), 0, 1);
}

// The look of a card by its item's star.
struct Look {
    int star;
    const char* light;
    int picture;
};
// Ordered by star, because LoadCardData takes the star of the last row as the highest one allowed.
// Star 0 has no light, so it gets no entry in lightNames.
constexpr Look kLooks[] = {
    {0, nullptr, 2},           {1, "yellow_itemlight", 2}, {2, "yellow_itemlight", 2}, {3, "yellow_itemlight", 2},
    {4, "white_itemlight", 3}, {5, "white_itemlight", 3},  {6, "gold_itemlight", 4},   {7, "violet_itemlight", 5}};
constexpr int kPlainPicture = 1; // of what is no treasure

std::string backPicture(int number) { return Fmt("img_ui/shop/card_back%d.png", number); }
std::string facePicture(int number) { return Fmt("img_ui/shop/card_open%d.png", number); }
std::string backKey(int card) { return Fmt("backSprite%d", card); }
std::string faceKey(int card) { return Fmt("frontSprite%d", card); }

} // namespace

LotteryLayer* LotteryLayer::create(std::map<int, std::map<int, int>> goods) {
    return createRef<LotteryLayer>(std::move(goods));
}

// Armature::create looks its data up by name, so the files must be registered before init builds
// the first light or the box.
LotteryLayer::LotteryLayer() {
    for (const char* name : kArmatures) ArmatureDataManager::getInstance()->addArmatureFileInfo(armatureFile(name));
}

LotteryLayer::~LotteryLayer() {
    for (const char* name : kArmatures) ArmatureDataManager::getInstance()->removeArmatureFileInfo(armatureFile(name));
}

bool LotteryLayer::init(std::map<int, std::map<int, int>> goods) {
    if (!YxLayer::init()) return false;
    goodsMap = std::move(goods);
    addBlurBackground();
    bgSprite = addPicture(this, "img_ui/shop/box_open_bg.png", uiScreenCentre());
    boxNode = Node::create();
    cardNode = Node::create();
    cardNode->setVisible(false);
    bgSprite->addChild(boxNode);
    bgSprite->addChild(cardNode);
    LoadTextureData();
    LoadCardData();
    InitShow();
    OpenBoxArmature();
    return true;
}

// --- the cards ---------------------------------------------------------------

void LotteryLayer::LoadTextureData() {
    for (const Look& look : kLooks) {
        if (look.light) lightNames[look.star] = look.light;
        backPictures[look.star] = backPicture(look.picture);
        facePictures[look.star] = facePicture(look.picture);
    }
}

void LotteryLayer::LoadCardData() {
    // Goes first: the loop below reads the first goods of each card, and the number of cards left
    // decides the layout and the size.
    std::erase_if(goodsMap, [](const auto& card) { return card.second.empty(); });
    // Must come before the cards are numbered, since it only moves goods between the keys of
    // goodsMap. It is virtual and runs from init, not from the constructor, so an override is
    // reached.
    showBestCardLast();
    for (const auto& [place, goods] : goodsMap) {
        // The size is read before the insertion below, so cards are numbered from 0 without gaps:
        // the keys 0, 3 and 7 become the cards 0, 1 and 2.
        const int card = static_cast<int>(cardMap.size());
        CardMessage& message = cardMap[card];
        message.pos = placeOf(card);
        message.goodID = goods.begin()->first;
        message.count = goods.begin()->second;
        if (const GoodsItem* item = vxData->m_mGoodsItem[message.goodID]) {
            // Keeps the star within kLooks, so that pictures are found for it: a star of 9 is
            // shown as 7. An item that the table does not know keeps star 0 and an empty name.
            message.star = std::clamp(item->star, 0, std::prev(std::end(kLooks))->star);
            message.treasure = item->treasure;
            message.name = item->name;
        }
        // Only a card that is alone, or the one numbered 10, goes on to the larger sizes below.
        // With five cards all keep the defaults of CardMessage.
        if (goodsMap.size() > 1 && card != kBigCard) continue;
        message.iconTop = 65;
        message.iconScale = 1;
        message.fontSize = 16;
        message.cardScale = 1.26f;
        message.nameOffset = -13;
    }
}

// An unknown item counts as star 0, so it cannot win a comparison that asks for more than the
// highest so far.
int LotteryLayer::starOf(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item ? item->star : 0;
}

// Swaps the goods of the best card with those of the last key; the keys stay. Of equal stars the
// first card wins: with 3, 6, 6 on three cards, the second is chosen and changes places with the
// third. When no star is above 0, the first card is taken.
void LotteryLayer::showBestCardLast() {
    if (goodsMap.empty()) return;
    auto best = goodsMap.begin();
    int highest = 0;
    for (auto card = goodsMap.begin(); card != goodsMap.end(); ++card)
        for (const auto& [goodsId, amount] : card->second)
            if (starOf(goodsId) > highest) {
                highest = starOf(goodsId);
                best = card;
            }
    const auto last = std::prev(goodsMap.end());
    if (best != last) std::swap(best->second, last->second);
}

// Cards that the table has no place for lie on the others.
Vec2 LotteryLayer::placeAmongOthers(int card) const {
    constexpr Vec2 kRing[kRingCards] = {{660, 435}, {825, 412}, {855, 224}, {712, 210}, {557, 196},    {408, 196},
                                        {260, 210}, {108, 224}, {130, 412}, {300, 435}, {kMiddle, 435}};
    constexpr Vec2 kOval[kOvalCards] = {{660, 435}, {825, 412}, {825, 224}, {660, 210}, {kMiddle, 196},
                                        {300, 210}, {130, 224}, {130, 412}, {300, 435}, {kMiddle, 435}};
    // The oval is used only when there are exactly ten cards, so its index runs from 0 to 9 and
    // needs no remainder. In the ring the remainder brings card 11 back to place 0.
    return goodsMap.size() == kOvalCards ? kOval[card] : kRing[card % kRingCards];
}

// A single card goes to the middle without asking the virtual table. For the others an x of
// kMiddle is a marker and not a coordinate, and must be replaced before the place is used.
Vec2 LotteryLayer::placeOf(int card) const {
    if (goodsMap.size() == 1) return middleOf(bgSprite);
    Vec2 place = placeAmongOthers(card);
    if (place.x == kMiddle) place.x = middleOf(bgSprite).x;
    return place;
}

void LotteryLayer::InitShow() {
    for (const auto& [card, message] : cardMap) addCard(card, message);
    addOpenButton();
}

void LotteryLayer::addCard(int card, const CardMessage& message) {
    // Later cards of that star look the same, treasures too.
    if (message.treasure == 0) {
        backPictures[message.star] = backPicture(kPlainPicture);
        facePictures[message.star] = facePicture(kPlainPicture);
    }
    // All backs start at scale 0 in the middle, where the box stands; CloseBoxArmature sends them
    // to their places. cardNode lies at the background's origin, so the background's coordinates
    // hold in it.
    Sprite* back = addPicture(cardNode, backPictures[message.star], middleOf(bgSprite));
    back->setScale(0);
    spriteMap[backKey(card)] = back;
    addFace(card, message);
}

void LotteryLayer::addFace(int card, const CardMessage& message) {
    const std::string& picture = facePictures[message.star];
    Sprite* face = addPicture(cardNode, picture, message.pos);
    // Opacity does not pass to children by default, so only the sprite itself vanishes. What is
    // seen is the scaled copy added below, while the sprite keeps its unscaled size as the measure
    // for icon, light and name.
    face->setOpacity(0);
    face->setVisible(false);
    spriteMap[faceKey(card)] = face;
    const Size size = face->getContentSize();
    const float middle = size.width / 2;

    addPicture(face, picture, middleOf(face))->setScale(message.cardScale);
    addLight(face, message);
    // Puts the icon 10 above the light: with an iconTop of 70 it lies 60 below the upper edge,
    // with 65 it lies 55 below.
    const float iconY = size.height - static_cast<float>(message.iconTop) + 10;
    uiAdd(face, HumbleGoodsSprite::create(message.goodID, message.count, message.iconScale, true, true),
          Vec2(middle, iconY))
        ->setThisSwallow(true);
    addLabel(
        face, message.name,
        {.size = static_cast<float>(message.fontSize), .color = {242, 242, 242}, .outline = Color4B{17, 17, 17, 255}},
        Vec2(middle, 28 + static_cast<float>(message.nameOffset)));
}

// Expects the face to have its size already, and does nothing for a star without a light.
void LotteryLayer::addLight(Node* face, const CardMessage& message) {
    const auto name = lightNames.find(message.star);
    if (name == lightNames.end()) return;
    const Size size = face->getContentSize();
    Armature* light = uiAdd(face, Armature::create(name->second),
                            Vec2(size.width / 2, size.height - static_cast<float>(message.iconTop)));
    // COMPLETE comes only from a movement that does not loop. Such a light removes itself at its
    // end, a looping one stays on the card.
    light->getAnimation()->setMovementEventCallFunc([](Armature* armature, MovementEventType type, const std::string&) {
        if (type == MovementEventType::COMPLETE) armature->removeFromParent();
    });
    light->getAnimation()->playWithIndex(0);
}

void LotteryLayer::addOpenButton() {
    const ButtonLook look{
        .picture = "img_ui/login/btn6.png", .captionPicture = "img_ui/shop/box_open_text.png", .captionShift = {0, 4}};
    // Hidden until showCards, so the cards cannot be turned by the button while the box is still
    // closed.
    openItem = addButton(bgSprite, "open", look, {middleOf(bgSprite).x, 42}, [this] { callbackOpen(); });
    openItem->setVisible(false);
}

// --- the box -----------------------------------------------------------------

void LotteryLayer::OpenBoxArmature() {
    boxOpened = false;
    PlayEffect(kBoxSound);
    // The normal way to the cards: when the box has finished, they are dealt.
    addBoxArmature("box_ani")->getAnimation()->setMovementEventCallFunc(
        [this](Armature* armature, MovementEventType type, const std::string&) {
            if (type != MovementEventType::COMPLETE) return;
            // A tap may have dealt them already. It only hides boxNode, so this animation still
            // reaches its end, and without the check the cards would fly a second time.
            if (!boxOpened) showCards();
            // Stays last, because the removal can free the armature and this callback with it.
            armature->removeFromParent();
        });
    Armature* shine = addBoxArmature("icon");
    shine->setScale(1.4f);
    shine->getAnimation()->setMovementEventCallFunc([](Armature* armature, MovementEventType type, const std::string&) {
        if (type == MovementEventType::COMPLETE) armature->removeFromParent();
    });
}

Armature* LotteryLayer::addBoxArmature(const char* name) {
    Armature* armature = Armature::create(name);
    armature->setPosition(middleOf(bgSprite));
    // The last 0 plays the movement once whatever its data says. Looping, it would not report
    // COMPLETE, and the cards would wait for a tap.
    armature->getAnimation()->playWithIndex(0, -1, 0);
    boxNode->addChild(armature, 1);
    return armature;
}

// Reached from the end of the box animation or from the first tap, whichever comes first. Both
// look at boxOpened before, so setting it here makes the dealing happen once.
void LotteryLayer::showCards() {
    boxOpened = true;
    cardNode->setVisible(true);
    openItem->setVisible(true);
    CloseBoxArmature();
}

void LotteryLayer::CloseBoxArmature() {
    for (const auto& [card, message] : cardMap) {
        Sprite* back = spriteMap[backKey(card)];
        back->runAction(OpenCardArmature(message.pos, message.cardScale));
        // Runs beside the flight. The wiggle begins with a second of waiting and the flight takes
        // 0.4 seconds, so the two do not turn the card at the same time.
        lureToTouch(back);
    }
}

// Flies from the box to its place.
Action* LotteryLayer::OpenCardArmature(const Vec2& target, float scale) {
    // One duration for all three actions, so that the card arrives, reaches its size and stops
    // turning together. 720 degrees are whole turns, which leaves it upright.
    constexpr float kSeconds = 0.4f;
    return Spawn::create(MoveTo::create(kSeconds, target), ScaleTo::create(kSeconds, scale),
                         RotateTo::create(kSeconds, 720));
}

// Wiggles every now and then, to be touched.
Action* LotteryLayer::CloseCardArmature() {
    // The angles add up to zero (-1 + 2 - 2 + 2 - 2 + 1), so the card does not drift however often
    // this repeats. One round takes 1.8 seconds, 1 of waiting and ten beats of 0.08.
    constexpr float kBeat = 0.08f;
    return Sequence::create(DelayTime::create(1), RotateBy::create(kBeat, -1), RotateBy::create(2 * kBeat, 2),
                            RotateBy::create(2 * kBeat, -2), RotateBy::create(2 * kBeat, 2),
                            RotateBy::create(2 * kBeat, -2), RotateBy::create(kBeat, 1));
}

// --- turning them over -------------------------------------------------------

bool LotteryLayer::onTouchBegan(Touch* touch, Event*) {
    PlayEffect(kClickSound);
    // Each touch starts as one that leaves the show open. Only a touch that begins with all cards
    // turned clears this, so the touch that turns the last card does not close the show as well.
    keepOpen = true;
    if (!boxOpened) {
        boxNode->setVisible(false);
        showCards();
    } else if (allTurned()) {
        // The closing itself waits for onTouchEnded. Without any cards this holds as soon as the
        // box is open, so the second tap closes an empty show.
        keepOpen = false;
    } else {
        turnTouchedCards(touch);
    }
    return true;
}

void LotteryLayer::onTouchMoved(Touch* touch, Event*) { turnTouchedCards(touch); }

void LotteryLayer::onTouchEnded(Touch*, Event*) {
    if (!keepOpen) removeFromParent();
}

void LotteryLayer::turnTouchedCards(const Touch* touch) {
    if (!boxOpened) return;
    for (const auto& [card, message] : cardMap) {
        const Sprite* back = spriteMap[backKey(card)];
        // Cards already turned are passed over, so a finger resting on one or coming back to it
        // changes nothing.
        if (revealedCards.count(card) || !back->isVisible()) continue;
        if (!Rect(Vec2(), back->getBoundingBox().size).containsPoint(back->convertTouchToNodeSpace(touch))) continue;
        // The loop goes on after a hit, so cards that overlap under the finger turn together.
        turnCard(card);
        keepOpen = true;
    }
    if (allTurned()) offerToClose();
}

// May be called repeatedly, as on each move after the last card was turned. The old pictures are
// removed first, so the captions do not pile up.
void LotteryLayer::offerToClose() {
    openItem->getFace()->removeAllChildren();
    addCentred(openItem->getFace(), uiPicture("img_ui/text/text14.png"));
}

void LotteryLayer::turnCard(int card) {
    // Only the key matters. allTurned compares the sizes of the two maps, so nothing but card
    // numbers from cardMap may be entered here.
    revealedCards[card] = 1;
    spriteMap[backKey(card)]->setVisible(false);
    spriteMap[faceKey(card)]->setVisible(true);
}

void LotteryLayer::callbackOpen() {
    // The first press turns the remaining cards and the next one closes. The removal can free the
    // layer, so no member may be touched after it.
    if (allTurned()) return removeFromParent();
    offerToClose();
    for (const auto& [card, message] : cardMap)
        if (!revealedCards.count(card)) turnCard(card);
}
