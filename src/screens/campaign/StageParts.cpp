/*
 * Collects helpers for stage screens: widget states, enemy levels, reward icons, the clipped map
 * picture and the way to the team choice. They keep no state of their own, so whatever must last,
 * such as the goods behind the icons, is held by the caller.
 */
#include "screens/campaign/StageParts.h"

#include "core/ChessFile.h"
#include "data/GameIds.h"
#include "model/LordLevel.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

void loadPicture(ImageView* view, const std::string& path) { view->loadTexture(getRespath(path.c_str(), 0, 0)); }

void allowButton(Button* button, bool allowed) {
    button->setBright(allowed);
    button->setTouchEnabled(allowed);
}

// The node that shrinks or grows may differ from the one that is touched. Moves are ignored, so
// the pressed scale holds until the touch ends or is cancelled.
void scaleWhilePressed(Widget* widget, Node* shown, float pressed, float released) {
    widget->setTouchEnabled(true);
    widget->addTouchEventListener([=](Ref*, TouchEventType type) {
        if (type != TouchEventType::MOVED) shown->setScale(type == TouchEventType::BEGAN ? pressed : released);
    });
}

// Levels 10 and 15 give "10-15" for a range and "10" for a single level; any other gk_lv gives
// "MAX".
std::string enemyLevelsText(const NetWarInfo& war) {
    enum { kOneLevel = 1, kLevelRange = 2 };
    if (war.gk_lv == kLevelRange) return Fmt("%d-%d", war.enemy_lv[0], war.enemy_lv[1]);
    return war.gk_lv == kOneLevel ? Fmt("%d", war.enemy_lv[0]) : "MAX";
}

// The icon receives a pointer to goods for anything that is not a consumable, so the caller
// provides the object. Consumables are drawn from id and count, and once more with the third value
// if it is not 0.
void showStageReward(GoodsElemSprite* icon, HistoryGoods& goods, const IntMap& reward) {
    const int goodsId = reward[0], count = reward[1], orMore = reward[2];
    goods = HistoryGoods(goodsId);
    if (!goods.isConsume()) return icon->updateSprite(&goods, 0, 0);
    icon->updateSprite(nullptr, goodsId, count);
    if (orMore != 0) icon->updateSprite(goodsId, count, orMore);
}

void listStageRewards(ListView* list, const Widget* cell, const GroupMap& rewards, std::deque<HistoryGoods>& shown) {
    list->removeAllItems();
    for (const auto& [_, reward] : rewards) {
        if (reward[0] == 0) continue;
        GoodsElemSprite* icon = addCentred(appendCopy(list, cell), GoodsElemSprite::create(1, 1, 0.7f, false));
        // A deque does not move its elements when it grows at the end, so the pointers given to
        // earlier icons stay valid. A vector would break them.
        showStageReward(icon, shown.emplace_back(), reward);
        icon->setCallback([icon](Ref*) { icon->addGoodsInfoLayer(); });
    }
}

ClippingNode* addMapWindow(Node* frame) {
    const Size size = frame->getContentSize();
    Sprite* mask = uiPicture("img_ui/bg/mapMask.png");
    // The mask is stretched to one unit less than the frame each way, which keeps the picture
    // inside its edge.
    mask->setScaleX((size.width - 1) / mask->getContentSize().width);
    mask->setScaleY((size.height - 1) / mask->getContentSize().height);
    return uiAdd(frame, ClippingNode::create(mask), middleOf(frame) + Vec2(-1, 1));
}

void showMap(ClippingNode* window, int mapNumber) {
    window->removeAllChildren();
    Sprite* picture = ITools::getInstance()->getSpriteWithPath(Fmt("img/HM/%d.jpg", mapNumber));
    if (!picture) return;
    const Size mask = window->getStencil()->getBoundingBox().size, size = picture->getContentSize();
    // The larger ratio makes the picture cover the window: for a mask of 400x200 and a picture of
    // 800x600 it is 0.5, giving 400x300, and the stencil cuts off the surplus height.
    picture->setScale(std::max(mask.width / size.width, mask.height / size.height));
    window->addChild(picture);
}

void chooseTeamForStage(int warId) {
    openScreen(ActorListLayer::createForBattle(kStageRoster, kCampaignBattle, warId));
}

std::map<int, int> sumOfGoods(const Json::Value& records) {
    std::map<int, int> goods;
    if (!records.isArray()) return goods;
    // Records of the same good are added up: counts of 2 and 3 give one entry of 5.
    for (const Json::Value& record : records) goods[jsonInt(record, "goodID")] += jsonCount(record, "count");
    return goods;
}

// The rewards are booked from the reply itself; the returned sums are for the caller to show and
// must not be booked again.
std::map<int, int> bookStageRewards(const Json::Value& result, const char* place) {
    takeLordLevel(result, place);
    // This also takes the new totals of silver, gold and jade seals.
    history->onHttpGoodsAdd(result, true, false, false);
    return sumOfGoods(jsonMember(result, "goods"));
}
