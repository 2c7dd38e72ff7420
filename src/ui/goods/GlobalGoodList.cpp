/*
 * Builds a box with a picture and a name, and for items a count, that opens, rises, fades and then
 * removes the whole layer. Both init() methods call addBox() first, which already starts the
 * actions, and then fill the box. An unknown id leaves the box empty but still lets it run its
 * course and clean up.
 */
#include "ui/goods/GlobalGoodList.h"

#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kBoxZ = 10;
constexpr float kFontSize = 14;
constexpr float kInterval = 0.5f;
constexpr Rect kFace{82, 30, 120, 120}; // of a general's portrait
constexpr float kFaceScale = 0.35f;
constexpr float kItemScale = 0.6f;
constexpr float kCountGap = 10;

bool isTreasureKind(int kind) {
    return kind == GoodsItem::weapon || kind == GoodsItem::armour || kind == GoodsItem::accessory;
}

// "三星宝物青釭剑"
std::string fullName(const GoodsItem& item) {
    // Other goods go by their bare name. Among treasures a dianfeng above 0 takes the place of the
    // star count, so the two prefixes do not appear together.
    if (!isTreasureKind(item.goodsKind)) return item.name;
    if (item.dianfeng > 0) return LL("dianfengshenqi") + item.name;
    return LF("xing", item.star) + LL("baowu") + item.name;
}

Label* addLeftLabel(Node* box, const std::string& text, const Vec2& position) {
    return addLabel(box, text, {.size = kFontSize, .anchor = kAtLeft}, position);
}

} // namespace

GlobalGoodList* GlobalGoodList::create(int goodsId, int count, int queueIndex) {
    return createRef<GlobalGoodList>(goodsId, count, queueIndex);
}

GlobalGoodList* GlobalGoodList::create(int generalId, int queueIndex) {
    return createRef<GlobalGoodList>(generalId, queueIndex);
}

bool GlobalGoodList::init(int goodsId, int count, int queueIndex) {
    if (!YxLayer::init()) return false;
    Sprite* box = addBox(queueIndex);
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    if (!item) return true;
    Sprite* picture = ITools::getInstance()->getSpriteWithPath(Fmt("img/Items/%d.png", item->image_id));
    picture->setScale(kItemScale);
    uiAdd(box, picture, picturePlace(box));
    const Label* name = addName(box, picture, fullName(*item));
    // A single item carries no "x1".
    if (count <= 1) return true;
    const Vec2 behindName = name->getPosition() + Vec2(name->getContentSize().width + kCountGap, 0);
    addLeftLabel(box, Fmt("x%s", IntToStringEx(count)), behindName);
    return true;
}

bool GlobalGoodList::init(int generalId, int queueIndex) {
    if (!YxLayer::init()) return false;
    Sprite* box = addBox(queueIndex);
    // The map counts generals from 0: id 1 is found under key 0. The picture files count from 1
    // again, hence face + 1 below.
    const ActorAttr* general = vxData->m_mDicHero[generalId - 1];
    if (!general) return true;
    Sprite* face = ITools::getInstance()->getSpriteWithPath(Fmt("img/Face/%d.png", general->face + 1));
    face->setTextureRect(kFace);
    face->setScale(kFaceScale);
    uiAdd(box, face, picturePlace(box));
    addName(box, face, general->name);
    return true;
}

Sprite* GlobalGoodList::addBox(int queueIndex) {
    Sprite* box = uiPicture("img_ui/event/secret/tips.png");
    box->setPosition(middleOf(this));
    // Lets the picture and labels fade together with the box.
    box->setCascadeOpacityEnabled(true);
    // Flat until its turn comes, so waiting boxes in the same place stay unseen.
    box->setScaleY(0);
    addChild(box, kBoxZ);
    // Place 0 waits 0.5 s and place 2 waits 1.5 s. With 0.15 s to open, 0.3 s to stand and 2 s to
    // float, place 0 is gone after 2.95 s.
    const float wait = static_cast<float>(queueIndex + 1) * kInterval;
    box->runAction(Sequence::create(DelayTime::create(wait), ScaleTo::create(0.15f, 1), DelayTime::create(0.3f),
                                    Spawn::create(FadeOut::create(2), MoveBy::create(2, Vec2(0, 200))),
                                    CallFuncN::create([this](Node* node) { removeSelf(node); })));
    return box;
}

Vec2 GlobalGoodList::picturePlace(const Sprite* box) {
    const Size size = box->getContentSize();
    return {size.width / 2 - 40, size.height / 2 - 2};
}

Label* GlobalGoodList::addName(Sprite* box, const Sprite* picture, const std::string& name) {
    // The content size ignores the scale, which leaves a gap: a portrait cut to 120 is drawn 42
    // wide, so it ends 21 right of its centre while the name begins at 60.
    return addLeftLabel(box, name, picture->getPosition() + Vec2(picture->getContentSize().width / 2, 0));
}
