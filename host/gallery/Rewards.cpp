#include "gallery/Gallery.h"

#include "battle/records/ActorBattleGainData.h"
#include "core/ChessApplication.h"
#include "model/History.h"
#include "ui/generals/ActorLevelIncrease.h"
#include "ui/generals/ActorListHurtLayer.h"
#include "ui/generals/JobWalkOrPkOrTerrainLayer.h"
#include "ui/generals/LevelOrTacticsIncrease.h"
#include "ui/generals/SeidElemDialogLayer.h"
#include "ui/generals/SeidElemDialogNewLayer.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/goods/LotteryLayer.h"
#include "ui/goods/LottoGoodShow.h"
#include "ui/goods/TakeGoodsLayer.h"

namespace {

Gallery::State received(const char* caption, std::map<int, int> goods, bool corner = false) {
    return Gallery::screen(
        caption, [goods = std::move(goods), corner] { return TakeGoodsLayer::create(nullptr, goods, corner); });
}

// Taps the button below the cards once they are dealt.
void turnAll(Layer* chest) {
    const Weak<MenuItem> button(chest->getChildren()[0]->getChildByName<MenuItem>("open"));
    const auto turn = [button] {
        if (button.get()) button.get()->activate(); // it goes with the first tap
    };
    chest->runAction(Sequence::create(DelayTime::create(2.2f), CallFunc::create(turn)));
}

// Treasures of rising stars between plain things.
template <class Show = LotteryLayer>
Gallery::State chest(const char* caption, int cards, bool turned = false) {
    return Gallery::screen(caption, [cards, turned] {
        constexpr int kGoods[] = {5002, 101, 112, 5013, 118, 130, 12, 221, 144, 226, 136};
        std::map<int, std::map<int, int>> goods;
        for (int card = 0; card < cards; ++card) goods[card] = {{kGoods[card], card + 1}};
        Show* layer = Show::create(std::move(goods));
        if (turned) turnAll(layer);
        return layer;
    });
}

Gallery::State effect(const char* caption, float scale, int level, std::function<void(SeidElemSprite*)> setUp) {
    return {caption, [=]() -> Node* {
                SeidElemSprite* icon = SeidElemSprite::create(1, scale, level);
                setUp(icon);
                return icon;
            }};
}

void shown(SeidElemSprite* icon) {
    icon->updateShowById(3111, 0, false);
    icon->enableTouch(true);
}

Layer* battleStatistics() {
    history->battleStats->clearData();
    for (int general = 0; general < 5; ++general) {
        history->battleStats->setActorGainList(general, 1, -320 * (general * 3 % 5));
        history->battleStats->setActorGainList(general, 2, -150 * general);
    }
    return ActorListHurtLayer::create();
}

const Gallery::Page kTakeGoodsPage(
    "TakeGoodsLayer",
    {
        received("几样", {{5002, 12000}, {101, 1}, {5013, 20}}),
        received("很多", {{11, 1}, {101, 1}, {102, 1}, {5001, 50}, {5002, 900}, {5005, 1000}, {5013, 3}}, true),
        received("没有", {}),
    });

const Gallery::Page kLottoPage("LottoGoodShow",
                               {chest<LottoGoodShow>("五张", 5), chest<LottoGoodShow>("翻开十一张", 11, true)});

const Gallery::Page kLotteryPage("LotteryLayer", {
                                                     chest("一张", 1),
                                                     chest("三张", 3),
                                                     chest("十张", 10),
                                                     chest("十一张", 11),
                                                     chest("翻开一张", 1, true),
                                                     chest("翻开十张", 10, true),
                                                     chest("翻开十一张", 11, true),
                                                 });

const Gallery::Page kSeidElemPage(
    "SeidElemSprite",
    {
        effect("六十", 1, 0, shown),
        effect("四十八", 0.8f, 0, shown),
        effect("四十二", 0.7f, 0, shown),
        effect("高亮", 1, 1, [](SeidElemSprite* icon) { icon->updateShowById(3121, 1, false); }),
        effect("未开启", 1, 0, [](SeidElemSprite* icon) { icon->updateShowById(3111, 0, true); }),
        effect("可添加", 1, 0, [](SeidElemSprite* icon) { icon->setMaskVisible(false), icon->setAddVisible(true); }),
        effect("锁", 1, 0, [](SeidElemSprite* icon) { icon->setIconTrue(0); }),
        effect("灰", 1, 0, [](SeidElemSprite* icon) { shown(icon), icon->setIconGray(true); }),
        effect("副将", 1, 0,
               [](SeidElemSprite* icon) {
                   icon->updateSpecialShowById(0, 1, 1, 1, 0);
                   icon->setMaskVisible(false);
                   icon->enableTouch(true);
               }),
    });

const Gallery::Page
    kSeidElemDialogPage("SeidElemDialogLayer",
                        {Gallery::screen("说明", [] { return SeidElemDialogLayer::create(3, 1, 2, 0); }),
                         Gallery::screen("有数值的说明", [] { return SeidElemDialogLayer::create(3141, 0, 0, 250); })});

const Gallery::Page kSeidElemDialogNewPage("SeidElemDialogNewLayer", {Gallery::screen("战场说明", [] {
                                               return SeidElemDialogNewLayer::create(3111);
                                           })});

const Gallery::Page kActorLevelIncreasePage("ActorLevelIncrease", {Gallery::screen("武将升级", [] {
                                                return ActorLevelIncrease::create(1);
                                            })});

const Gallery::Page kLevelOrTacticsIncreasePage(
    "LevelOrTacticsIncrease", {Gallery::screen("装备升级", [] { return LevelOrTacticsIncrease::create(11, 5); }),
                               Gallery::screen("习得策略", [] { return LevelOrTacticsIncrease::createSkill(1, 5); })});

const Gallery::Page kActorListHurtPage("ActorListHurtLayer", {Gallery::screen("战斗统计", battleStatistics)});

const Gallery::Page
    kJobWalkOrPkOrTerrainPage("JobWalkOrPkOrTerrainLayer",
                              {
                                  Gallery::screen("移动消耗", [] { return JobWalkOrPkOrTerrainLayer::create(1); }),
                                  Gallery::screen("地形能力", [] { return JobWalkOrPkOrTerrainLayer::create(2); }),
                                  Gallery::screen("兵种相克", [] { return JobWalkOrPkOrTerrainLayer::create(3); }),
                              });

} // namespace
