/*
 * Holds the reward strip and the paid reset of an enemy. A reset runs from the question to the
 * request and on to the reply, which updates the event's record before the caller's `changed`
 * redraws from it.
 */
#include "screens/event_wars/EventFight.h"

#include "net/NetForm.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/GoodsStrip.h"
#include "ui/kit/Kit.h"

void showFightRewards(Sprite* box, const ActivityWarGoodsData& war) {
    constexpr Size kView{366, 66};
    GoodsStrip* strip = GoodsStrip::create({.view = kView, .step = 70, .margin = 10, .scale = 1, .countOnRight = true});
    uiAdd(box, strip, middleOf(box) - Vec2(kView.width, kView.height) / 2, kAtBottomLeft);
    for (const ActivityWarGoodsData::Row& row : war.goodsRows) strip->add(row.goodsId, row.count);
}

void askEnemyReset(Node* screen, const EventWarRecord& event, const char* questionKey, int price,
                   std::function<void()> changed) {
    // The record is captured by value, as a shared pointer, so it is still there when the reply
    // arrives.
    const auto onReply = [event, changed = std::move(changed)](const Json::Value& result) {
        bookQuietly(result, false);
        event->loadBattleState(result);
        // Must follow loadBattleState(), so that the battle is prepared from the new enemy and not
        // from the old one.
        event->prepareBattle();
        changed();
        toast(std::string(LL("chongzhi")) + LL("chenggong"), News::good);
    };
    const auto send = [screen, event, onReply] {
        // The next round's enemy would be paid for, and not shown.
        if (event->secondsLeft() <= 0) return toast(LL("hdwkq"));
        ITools::getInstance()->call("resetActivitiesWarEnemy", NetForm::ofPlayer().add("aid", event->aid), screen,
                                    onReply, {.tag = "Post_resetActivitiesWarEnemy"});
    };
    askQuestion(screen, "", send)->addGoodImg(LL(questionKey), kGold, price);
}
