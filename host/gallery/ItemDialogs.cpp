// The confirmation, and the dialogs that tell about items.
#include "host/gallery/Gallery.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/items/AddTreasureLayer.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/items/NewBookListLayer.h"
#include "screens/items/TreasureFunction.h"
#include "ui/kit/Kit.h"

namespace {

// Draws into the confirmations that leave their middle to the opener.
class Questioner final : public EventDelegate {
public:
    // The dialog calls back into its opener here, handing over the background to draw on. The
    // label is centred across it at a height of 146.
    void SetPopLayerElement(Sprite* background) override {
        addLabel(background, "作为材料的宝物将被消耗", {.size = 20}, {middleOf(background).x, 146});
    }
};

Gallery::State confirmation(const char* caption, ActorPopTypeEnum kind, std::map<int, int> params = {}) {
    return Gallery::screen(caption, [kind, params] {
        // The opener lives only until this lambda returns, so it serves the dialog just while
        // create() runs.
        Questioner opener;
        return ActorPopLayer::create(kind, &opener, params);
    });
}

// What a key stands for depends on the kind. Beside the captions about ingots the key is 1 and
// beside those about silver it is 2, while the ascend entries use goods ids such as kSilver and
// 5020 as keys. The state that lacks material asks for 9999 of 5165, where the one before it asks
// for 2.
const Gallery::Page
    kConfirmations("ActorPopLayer",
                   {
                       confirmation("元宝换特效", kBuyEffectPop, {{1, 600}}),
                       confirmation("银两换特效", kBuyEffectPop, {{2, 20000}}),
                       confirmation("提升品阶", kGradeUpPop, {{2, 50000}}),
                       confirmation("武将升级", kLevelUpPop, {{3, 120}}),
                       confirmation("官职", kPostPop, {{2, 3000}}),
                       confirmation("进阶", kAscendPop, {{kSilver, 120000}, {5020, 5}, {5165, 2}}),
                       confirmation("进阶缺材料", kAscendPop, {{kSilver, 120000}, {5020, 5}, {5165, 9999}, {5167, 1}}),
                       confirmation("制作", kMakePop, {{1, 200}, {2, 80000}}),
                       confirmation("元宝招募", kRecruitPop, {{1, 400}}),
                       confirmation("银两招募", kRecruitPop, {{2, 80000}, {3, 80}}),
                       confirmation("元宝不足", kShortagePop, {{1, 400}}),
                       confirmation("玉玺不足", kShortagePop, {{3, 80}}),
                       confirmation("装备升级", kItemLevelUpPop, {{3, 16}}),
                       confirmation("工坊", kWorkshopPop),
                       confirmation("分解", kDecomposePop),
                       confirmation("免费特效", kTakeEffectPop, {{1, 0}}),
                       confirmation("合成", kComposePop),
                       confirmation("支付道具", kPayGoodsPop, {{3, 10}, {4, 5021}}),
                   });

Gallery::State consumable(const char* caption, int goodsId, int action = 0, bool preview = false) {
    return Gallery::screen(caption, [=] {
        // A preview is passed on twice, inverted here and as it is below. The gift box 831 is thus
        // created with false and then gets action 1 with preview true, while plain silver is
        // created with true and gets action 0 with false.
        ConsumeInfoLayer* dialog = ConsumeInfoLayer::create(goodsId, !preview);
        dialog->setIsCanUse(action, nullptr, preview);
        return dialog;
    });
}

const Gallery::Page kConsumables("ConsumeInfoLayer", {consumable("货币", kSilver), consumable("武将", 7501),
                                                      consumable("预览礼盒", 831, 1, true),
                                                      consumable("使用", 841, ConsumeInfoLayer::kUseOnTarget)});

using Dialog = GoodsInfoDialogLayer;
constexpr int kSword = 105, kPeakSword = 221, kOutfit = 311;

// Cast and enchanted in part. It outlives the dialog, as the player's own items do.
HistoryGoods* sample(int goodsId, int tatter = 0, int boxId = 0) {
    // One static item serves every state. Each call overwrites it and returns the same pointer, so
    // a dialog that is still open would then point to the newer item.
    static HistoryGoods item;
    // Assigning a fresh item first clears what an earlier sample left, such as the cast and
    // enchanted effects.
    item = HistoryGoods(goodsId);
    item.tatter = tatter;
    item.boxId = boxId;
    // Anything but a treasure stops here and gets no strength, cast or enchanted effects.
    if (!item.isTreasure()) return &item;
    item.strengLv = 20;
    item.strSeids = {{6, 3301}, {12, 3302}, {18, 3318}};
    item.enchantSeids = {{10, 3321}, {30, 3333}};
    return &item;
}

Layer* withPanels(Dialog* dialog) {
    // Replaces the kind that the dialog was created with, before the attached panels are switched
    // on.
    dialog->viewKind = Dialog::kGeneralView;
    dialog->setGoodAttachVisible(true);
    return dialog;
}

// The list that a docked dialog belongs to would close it.
Layer* docked(Dialog* dialog) {
    // A bare layer stands in for that list. It takes the dialog as its child and is what the
    // gallery receives, so the dialog goes when the layer goes.
    Layer* list = Layer::create();
    dialog->updateGoodAttach();
    // Offset from the centre of the screen: 82 to the right and 230 down.
    dialog->setPosition(uiScreenCentre() + Vec2(82, -230));
    list->addChild(dialog);
    return list;
}

// sample() is called inside each lambda, so the shared item is filled when a state is opened and
// not when the page is built. With the calls made at startup, all states would show whichever
// sample came last.
const Gallery::Page kItems(
    "GoodsInfoDialogLayer",
    {
        Gallery::screen("宝物栏位", [] { return Dialog::create(sample(kSword), 1, nullptr, Dialog::kGeneralView); }),
        Gallery::screen("装备栏位",
                        [] {
                            // The player's real item and not a sample, so actor 0 has to be there
                            // with something in slot 3.
                            return Dialog::create(history->actorMap.at(0)->equipSlots.at(3), 1, nullptr,
                                                  Dialog::kGeneralView);
                        }),
        Gallery::screen("战场", [] { return Dialog::create(sample(kPeakSword), 1, nullptr, Dialog::kBattleView); }),
        Gallery::screen("列表旁", [] { return docked(Dialog::create(sample(103), nullptr, 2)); }),
        Gallery::screen("停靠", [] { return docked(Dialog::create(sample(kSword), Dialog::kDocked)); }),
        Gallery::screen("选择材料", [] { return withPanels(Dialog::create(sample(101), nullptr, 3, true, false)); }),
        Gallery::screen("取消选择", [] { return Dialog::create(501, nullptr, false); }),
        Gallery::screen("查看", [] { return Dialog::create(sample(kPeakSword, 0, 4045), Dialog::kViewOnly); }),
        Gallery::screen("时装", [] { return Dialog::create(sample(kOutfit), Dialog::kViewOnly); }),
        Gallery::screen("背包",
                        [] { return withPanels(Dialog::create(sample(170, 1), Dialog::kInBackpack, 5, nullptr)); }),
        Gallery::screen("图鉴", [] { return Dialog::create(sample(kSword), Dialog::kInHandbook); }),
    });

Gallery::State made(const char* caption, TreasureFunction kind, int goodsId, AddTreasureLayer::Extras extras = {}) {
    return Gallery::screen(caption, [=] {
        // Unlike sample(), this item ends with the lambda, so the layer has it only while create()
        // runs.
        HistoryGoods item(goodsId);
        return AddTreasureLayer::create({{0, &item}}, extras, kind);
    });
}

// Each inner map is one leftover, with the goods id under 0 and the count under 1: the second is
// 8000 of kSilver. It must stay above kMade, whose constructor arguments copy it while the file's
// constants are initialized in order.
const AddTreasureLayer::Extras kLeftovers = {{0, {{0, 5012}, {1, 20}}}, {1, {{0, kSilver}, {1, 8000}}}};
const Gallery::Page kMade("AddTreasureLayer",
                          {made("制作", kMakeFunction, kSword), made("分解", kSQDecomposeFunction, kSword, kLeftovers),
                           made("灵威", kPowerMakeFunction, 227, kLeftovers)});

const Gallery::Page kHandbook("NewBookListLayer",
                              {Gallery::screen("全部", [] { return createRef<NewBookListLayer>(); })});

} // namespace
