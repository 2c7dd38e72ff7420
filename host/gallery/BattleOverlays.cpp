// What is shown over the battle map for a while.
#include "battle/hud/BarrageLayer.h"
#include "battle/hud/BattleTitleLayer.h"
#include "battle/hud/SceneTitleLayer.h"
#include "battle/hud/TalkLayer.h"
#include "battle/view/LabelSprite.h"
#include "data/GameIds.h"
#include "gallery/Gallery.h"
#include "ui/kit/Taps.h"

namespace {

// The war whose id the battle title and the barrage put into history, and whose table entry names
// the battle on the scene title. That entry is dereferenced without a check, so the id has to
// exist in m_mNetWarInfo.
constexpr int kWar = 101;

// In a battle only the controller takes these away.
Layer* closedByTap(Layer* layer) {
    // The taps are listened for on a child, which leaves together with the layer. The lambda holds
    // the layer by a plain pointer, so the listener must not outlive it.
    Node* cover = Node::create();
    layer->addChild(cover);
    listenToTaps(cover, [layer](Touch*) { layer->removeFromParent(); });
    return layer;
}

// BattleTitleLayer is created without arguments, so the war, the battle type and the fight's data
// go into history first. The two pos lists differ in length on purpose of the sample, three
// entries against five.
Gallery::State title(const char* caption, int battleType) {
    return Gallery::screen(caption, [battleType] {
        history->curWarId = kWar;
        history->battleType = battleType;
        history->netBattleData = parseJson(R"({"fighterF": {"pos": [1, 2, 3]}, "stepF": {"pos": [4, 5, 6, 7, 8]}})");
        return closedByTap(createRef<BattleTitleLayer>());
    });
}

const Gallery::Page titles("BattleTitleLayer", {title("关卡", kCampaignBattle), title("试炼塔", kTrialTowerBattle),
                                                title("对战", kRoomBattle)});

// The facing of actor 0 is set before updateLayer runs, and it is the one thing that differs
// between the two states: right is captioned as below, left as above.
Gallery::State speech(const char* caption, short facing) {
    return Gallery::screen(caption, [facing] {
        TalkLayer* talk = TalkLayer::create();
        history->actorMap.at(0)->facing = facing;
        talk->updateLayer("贼兵势大，我等须同心协力，先破其前锋，再图主将。二弟、三弟随我来，不可恋战；乡勇们守住村口，"
                          "莫让一个贼兵过去。",
                          0, false, true);
        return talk;
    });
}

const Gallery::Page speeches("TalkLayer", {speech("下方", kFacingRight), speech("上方", kFacingLeft)});

// A LabelSprite is not a layer, so it is wrapped in a plain one that closedByTap can take.
Gallery::State tip(const char* caption, int style, const char* text) {
    return Gallery::screen(caption, [style, text] {
        LabelSprite* box = LabelSprite::create();
        box->updateSprite(text, style, 0);
        Layer* layer = Layer::create();
        layer->addChild(box);
        return closedByTap(layer);
    });
}

const Gallery::Page tips("LabelSprite",
                         {tip("牌匾", LabelSprite::kPlate, "敌军援兵到来"),
                          tip("横幅", LabelSprite::kRibbon, "此策略不能用于己方部队"),
                          tip("书页", LabelSprite::kPage, "点击武将，再点击蓝色的格子，他就会走到那里。")});

const Gallery::Page comments("BarrageLayer", {Gallery::screen("弹幕", [] {
                                 // The entry must stand under the current round before the layer
                                 // is created, since create is given nothing. The map holds a raw
                                 // pointer made with new here.
                                 history->barrageMap[history->GetCurRound()].push_back(
                                     new BattleBarrageInfo{"卧龙书童", 6, 3, "弓兵放在后排，让步兵顶住。"});
                                 history->curWarId = kWar;
                                 return BarrageLayer::create();
                             })});

const Gallery::Page tabs("SceneTitleLayer", {Gallery::screen("回合", [] {
                             // Name and round limit also travel through history, so both are set
                             // before create.
                             history->battleName = vxData->m_mNetWarInfo[kWar]->war_name;
                             history->SetMaxRound(20, 0);
                             return SceneTitleLayer::create();
                         })});

} // namespace
