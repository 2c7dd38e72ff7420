#include "screens/activity_hub/OperateTurntableLayer.h"

#include "core/Lookup.h"
#include "net/GetNetDateTool.h"
#include "screens/shops/ShoppingMallData.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/TouchVeil.h"

namespace {

constexpr float kTick = 0.016f, kFade = 8 * kTick, kRestOnPrize = 0.416f;
constexpr Color3B kPale{240, 240, 240}, kYellow{255, 255, 166};

const SignsInPanel<OperateTurntableLayer> kPanel("TurntableCode",
                                                 {{kBothHubs, ActivityType::spendingWheel, kStatusRequest}});

// What is spent for one draw.
ActiveGoods priceOf(const ActiveElemData& entry) {
    if (entry.rows.empty() || entry.rows.front().consume.empty()) return {};
    return entry.rows.front().consume.front();
}

} // namespace

bool OperateTurntableLayer::init() {
    if (!YxLayer::init()) return false;
    Sprite* ground = addPicture(this, "img_ui/recharge/bg_4.png", {}, kAtBottomLeft);
    addTexts(ground);
    addBoard(ground);
    return true;
}

void OperateTurntableLayer::addTexts(Node* ground) {
    const float top = ground->getContentSize().height;
    Sprite* banner = addPicture(ground, "img_ui/recharge/cont_6.png", {53, top - 63}, kAtTopLeft);
    conCountLab = addLabel(banner, "", {.size = 20, .color = kPale}, middleOf(banner));
    const float x = 53 + middleOf(banner).x;
    const TextLook info{.size = 20, .color = kYellow, .anchor = kAtTop};
    textInfoLab = addLabel(ground, "", info, {x, top - 116});
    addLabel(ground, LL("hd1ccjjh"), info, {x, top - 146});
    addButton(ground, "mallItem",
              {.picture = "img_ui/actor_info/0_0007_btn6.png",
               .captionPicture = "img_ui/recharge/text_12.png",
               .anchor = kAtTop},
              {x, top - 216}, [this] {
                  GetNetDateTool::getInstance()->sendShoppingMallRequest(kChestTab, nullptr);
                  host->closeHub();
              });
    rules = addButton(ground, "rules", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopLeft},
                      {20, top - 16}, [] { openScreen(GuidePopLayer::createRules("cjgz", 3)); });
    remainingTimeLab = addLabel(ground, "", {.color = kPale, .anchor = kAtTop}, {x, top - 304});
}

void OperateTurntableLayer::addBoard(Node* ground) {
    Sprite* board =
        addPicture(ground, "img_ui/recharge/cont_7.png", {324, ground->getContentSize().height - 26}, kAtTopLeft);
    const Size size = board->getContentSize();
    addPicture(board, "img_ui/recharge/text_13.png", {size.width / 2, size.height - 12}, kAtTop);
    for (int index = 0; index < kBoxes; ++index) addBox(board, index);
    PictureButton* draw = addButton(board, "drawItem", {.picture = "img_ui/recharge/btn_3.png"}, {133, 129}, [this] {
        if (drawsLeft <= 0) return toast(LL("sycsbz"));
        host->claim(entry->rows.front().gid);
    });
    const Vec2 middle = middleOf(draw);
    addPicture(draw, "img_ui/recharge/text_14.png", {middle.x, 2 * middle.y - 6}, kAtTop);
    surplusNumLab = addLabel(draw, "", {.size = 14, .color = {246, 235, 189}, .anchor = kAtTop}, {middle.x, 26});
}

// Clockwise from the upper left, around the button.
void OperateTurntableLayer::addBox(Node* board, int index) {
    constexpr int kCells[kBoxes] = {0, 1, 2, 5, 8, 7, 6, 3}, kColumns = 3;
    constexpr float kStep = 78;
    const Vec2 place(21 + kStep * static_cast<float>(kCells[index] % kColumns),
                     241 - kStep * static_cast<float>(kCells[index] / kColumns));
    Box& box = boxes.emplace_back();
    box.frame = addButton(board, Fmt("box%d", index + 1),
                          {.picture = "img_ui/recharge/wupinkuan_1_1.png", .press = Press::none, .anchor = kAtTopLeft},
                          place, [this, index] {
                              const int goodsId = boxes[index].goodsId;
                              if (goodsId > 0 && !openGeneralOf(HistoryGoods(goodsId))) openGoodsInfo(goodsId);
                          });
    box.picture = addCentred(box.frame, itemSprite(0));
    box.count =
        addLabel(box.frame, "", {.size = 14, .color = kPale, .outline = Color4B(17, 17, 17, 255), .anchor = kAtBottom},
                 {middleOf(box.frame).x, 4});
    box.light = addCentred(box.frame, uiPicture("img_ui/recharge/wupinkuan_selected.png"));
    box.light->setOpacity(0);
}

// --- what it shows ------------------------------------------------------------------

void OperateTurntableLayer::refresh(ActiveElemData& shown, const HubState& state) {
    entry = &shown;
    spent = entryOf(state.progress, 1);
    lastPrize = 0;
    rules->setVisible(host->isWelfareHub());
    countToEnd(remainingTimeLab, shown);
    updateTurntableShow();
}

void OperateTurntableLayer::updateTurntableShow() {
    const ActiveGoods price = priceOf(*entry);
    const GoodsItem* currency = vxData->m_mGoodsItem[price.goodID];
    const std::string name = currency ? currency->name : "";
    const int earned = price.count > 0 ? spent / price.count : 0;
    conCountLab->setString(Fmt(LL("xzxhds"), price.count > 0 ? price.count - spent % price.count : 0, name));
    textInfoLab->setString(Fmt(LL("mzscxhdsjk"), price.count, name));
    drawsLeft = 0;
    if (entry->rows.empty()) return;
    const ActiveElemGoodsData& row = entry->rows.front();
    drawsLeft = earned - timesClaimed(*entry, row.gid);
    surplusNumLab->setString(Fmt(LL("shengyudci"), drawsLeft));
    host->setClaimable(drawsLeft > 0);
    for (Box& box : boxes) box.light->setOpacity(0);
    for (const ActiveGoods& prize : row.goods)
        if (prize.id >= 1 && prize.id <= kBoxes) showPrize(boxes[prize.id - 1], prize);
}

void OperateTurntableLayer::showPrize(Box& box, const ActiveGoods& prize) {
    box.goodsId = prize.goodID;
    box.frame->setPicture(Fmt("img_ui/recharge/wupinkuan_1_%d.png", prize.level));
    showItem(box.picture, prize.goodID);
    box.count->setVisible(prize.count > 1);
    box.count->setString(std::to_string(prize.count));
}

// --- the draw -----------------------------------------------------------------------

float OperateTurntableLayer::restOnStep(int step, int prize) {
    constexpr int kFastSteps = 15;
    const int left = lastStepTo(prize) - step;
    const int ticks = left <= 2 ? 32 : left == 3 ? 16 : step >= kFastSteps ? 8 : 4;
    return kTick * static_cast<float>(ticks);
}

void OperateTurntableLayer::claimed(int, const Json::Value& result) {
    TouchVeil* veil = TouchVeil::cover(getParent()->getParent());
    turnTo(std::clamp(jsonInt(result, "id"), 1, kBoxes), [this, veil, result] {
        veil->removeFromParent();
        showGoodsOf(result);
        updateTurntableShow();
    });
}

// From the box after the last prize.
void OperateTurntableLayer::turnTo(int prize, std::function<void()> ended) {
    std::vector<Action*> steps;
    const int last = lastStepTo(prize);
    for (int step = std::exchange(lastPrize, prize); step < last; ++step) {
        steps.push_back(CallFunc::create([this, step] { lightBox(step, false); }));
        steps.push_back(DelayTime::create(restOnStep(step, prize)));
    }
    steps.push_back(CallFunc::create([this, last] { lightBox(last, true); }));
    steps.push_back(DelayTime::create(kRestOnPrize));
    steps.push_back(CallFunc::create(std::move(ended)));
    runAction(Sequence::create(steps));
}

void OperateTurntableLayer::lightBox(int step, bool stays) {
    Sprite* light = boxes[step % kBoxes].light;
    std::vector<Action*> glow{FadeIn::create(kFade), FadeOut::create(kFade)};
    if (stays) glow.push_back(FadeIn::create(kFade));
    light->stopAllActions();
    light->runAction(Sequence::create(glow));
}
