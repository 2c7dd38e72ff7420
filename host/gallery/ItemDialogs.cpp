// The confirmation, and the dialogs that tell about items.
#include "host/gallery/Gallery.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "ui/kit/Kit.h"

namespace {

// Draws into the confirmations that leave their middle to the opener.
class Questioner final : public EventDelegate {
public:
    void SetPopLayerElement(Sprite* background) override {
        addLabel(background, "作为材料的宝物将被消耗", {.size = 20}, {middleOf(background).x, 146});
    }
};

Gallery::State confirmation(const char* caption, ActorPopTypeEnum kind, std::map<int, int> params = {}) {
    return Gallery::screen(caption, [kind, params] {
        Questioner opener;
        return ActorPopLayer::create(kind, &opener, params);
    });
}

const Gallery::Page
    kConfirmations("ActorPopLayer",
                   {
                       confirmation("元宝换特技", kBuyEffectPop, {{1, 600}}),
                       confirmation("银币换特技", kBuyEffectPop, {{2, 20000}}),
                       confirmation("提升品阶", kGradeUpPop, {{2, 50000}}),
                       confirmation("武将升级", kLevelUpPop, {{3, 120}}),
                       confirmation("官职", kPostPop, {{2, 3000}}),
                       confirmation("进阶", kAscendPop, {{kSilver, 120000}, {5020, 5}, {5165, 2}}),
                       confirmation("进阶缺材料", kAscendPop, {{kSilver, 120000}, {5020, 5}, {5165, 9999}, {5167, 1}}),
                       confirmation("制作", kMakePop, {{1, 200}, {2, 80000}}),
                       confirmation("金币招募", kRecruitPop, {{1, 400}}),
                       confirmation("银两招募", kRecruitPop, {{2, 80000}, {3, 80}}),
                       confirmation("元宝不足", kShortagePop, {{1, 400}}),
                       confirmation("玉玺不足", kShortagePop, {{3, 80}}),
                       confirmation("装备升级", kItemLevelUpPop, {{3, 16}}),
                       confirmation("工坊", kWorkshopPop),
                       confirmation("分解", kDecomposePop),
                       confirmation("免费特技", kTakeEffectPop, {{1, 0}}),
                       confirmation("合成", kComposePop),
                       confirmation("支付道具", kPayGoodsPop, {{3, 10}, {4, 5021}}),
                   });

Gallery::State consumable(const char* caption, int goodsId, int action = 0, bool preview = false) {
    return Gallery::screen(caption, [=] {
        ConsumeInfoLayer* dialog = ConsumeInfoLayer::create(goodsId, !preview);
        dialog->setIsCanUse(action, nullptr, preview);
        return dialog;
    });
}

const Gallery::Page kConsumables("ConsumeInfoLayer", {consumable("货币", kSilver), consumable("武将碎片", 7001),
                                                      consumable("预览礼盒", 831, 1, true),
                                                      consumable("使用", 841, ConsumeInfoLayer::kUseOnTarget)});

} // namespace
