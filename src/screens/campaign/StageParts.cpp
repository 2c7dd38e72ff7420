#include "screens/campaign/StageParts.h"

#include "core/ChessFile.h"
#include "data/GameIds.h"
#include "model/LordLevel.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/goods/GoodsElemSprite.h"

void loadPicture(ImageView* view, const std::string& path) { view->loadTexture(getRespath(path.c_str(), 0, 0)); }

void allowButton(Button* button, bool allowed) {
    button->setBright(allowed);
    button->setTouchEnabled(allowed);
}

void scaleWhilePressed(Widget* widget, Node* shown, float pressed, float released) {
    widget->setTouchEnabled(true);
    widget->addTouchEventListener([=](Ref*, TouchEventType type) {
        if (type != TouchEventType::MOVED) shown->setScale(type == TouchEventType::BEGAN ? pressed : released);
    });
}

std::string enemyLevelsText(const NetWarInfo& war) {
    enum { kOneLevel = 1, kLevelRange = 2 };
    if (war.gk_lv == kLevelRange) return Fmt("%d-%d", war.enemy_lv[0], war.enemy_lv[1]);
    return war.gk_lv == kOneLevel ? Fmt("%d", war.enemy_lv[0]) : "MAX";
}

void showStageReward(GoodsElemSprite* icon, HistoryGoods& goods, const IntMap& reward) {
    const int goodsId = reward[0], count = reward[1], orMore = reward[2];
    goods = HistoryGoods(goodsId);
    if (!goods.isConsume()) return icon->updateSprite(&goods, 0, 0);
    icon->updateSprite(nullptr, goodsId, count);
    if (orMore != 0) icon->updateSprite(goodsId, count, orMore);
}

void chooseTeamForStage(int warId) {
    history->battleType = kCampaignBattle;
    history->curWarId = warId;
    history->battleWarDifficulty = 0;
    openScreen(ActorListLayer::create(kStageRoster, true, 0));
}

std::map<int, int> bookStageRewards(const Json::Value& result, const char* place) {
    takeLordLevel(result, place);
    // This also takes the new totals of silver, gold and jade seals.
    history->onHttpGoodsAdd(result, true, false, false);
    std::map<int, int> goods;
    const Json::Value& entries = jsonMember(result, "goods");
    if (!entries.isArray()) return goods;
    for (const Json::Value& entry : entries) goods[jsonInt(entry, "goodID")] += jsonCount(entry, "count");
    return goods;
}

