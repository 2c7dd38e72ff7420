#include "screens/welfare/OperateWelfareSpecialLayer.h"

#include "screens/activity_hub/PanelBanner.h"
#include "screens/shops/ChestOpening.h"
#include "screens/shops/DrawChest.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kDrawRow = 1;
constexpr int kRulesPage = 111;
constexpr Vec2 kBestPrize{87, 66};

const SignsInPanel<OperateWelfareSpecialLayer> kPanel("OperateWelfareSpecialLayer",
                                                      {{kWelfareHub, ActivityType::luckyDraw, kStatusRequest}});

// Five in a line; each further line lies above and begins half a step to the right.
Vec2 prizePlace(int number) {
    constexpr int kInLine = 5, kLeft = 227, kBottom = 33, kAcross = 80, kUp = 66;
    const int line = number / kInLine;
    return Vec2(static_cast<float>(kLeft + kAcross * (number % kInLine) + kAcross / 2 * line),
                static_cast<float>(kBottom + kUp * line));
}

} // namespace

bool OperateWelfareSpecialLayer::init() {
    if (!YxLayer::init()) return false;
    const PanelHeader header = addDrawHeader(this, "img_ui/recharge/cont_13.png");
    titleText = header.text;
    endTimeLab = header.timeLeft;
    Sprite* area = addPicture(this, "img_ui/recharge/cont_14.png", {3, 276}, kAtTopLeft);
    constexpr Size kBoard{604, 132};
    const Vec2 boardPlace(middleOf(area).x, area->getContentSize().height - 3);
    Scale9Sprite* ground =
        Scale9Sprite::create(getRespath("img_ui/recharge/choujiang/frame_2.png", 0, 1), Rect(20, 5, 100, 15));
    ground->setContentSize(kBoard);
    uiAdd(area, ground, boardPlace, kAtTop);
    addPicture(ground, "img_ui/recharge/fuli/cont_2.png", kBestPrize);
    addPicture(ground, "img_ui/recharge/choujiang/line_1.png", {165, kBoard.height / 2})->setScaleY(0.48f);
    board = uiAdd(ground, Node::create(), {});
    addCounts(area);
    addDrawArea(area);
    return true;
}

void OperateWelfareSpecialLayer::addCounts(Node* area) {
    Sprite* plate = addPicture(area, "img_ui/shop/icon_8.png", {5, 85}, kAtBottomLeft);
    const Vec2 middle = middleOf(plate);
    addLabel(plate, LL("ewaijiangli"), {.outline = Color4B(97, 46, 4, 100)}, {42, middle.y});
    drawsMade = addLabel(plate, "", {.size = 28, .color = {241, 246, 155}, .outline = Color4B(121, 37, 6, 100)},
                         middle + Vec2(30, 0));
    drawsMade->setName("ewjl");
    line = addPicture(area, "img_ui/shop/cont_11.png", plate->getPosition() + Vec2(2 * middle.x, middle.y), kAtLeft);
}

void OperateWelfareSpecialLayer::addDrawArea(Node* area) {
    Sprite* ground = addPicture(area, "img_ui/recharge/cont_12.png", {}, kAtBottomLeft);
    const Vec2 middle = middleOf(ground);
    drawsLeft = addLabel(ground, "", {.size = 14, .anchor = kAtBottomLeft}, {10, 66});
    addDrawButton(ground, 1, LL("dc"), middle.x - 80);
    addDrawButton(ground, 10, LL("slc"), middle.x + 80);
    // Hidden, since the entry's text tells the odds.
    addButton(ground, "rules", {.picture = "img_ui/event/paiqian/icon_2.png", .anchor = kAtRight},
              {2 * middle.x - 10, middle.y}, [] { openScreen(ActorDetailGuideLayer::create(kRulesPage)); })
        ->setVisible(false);
}

void OperateWelfareSpecialLayer::addDrawButton(Node* ground, int times, const std::string& caption, float x) {
    const float spacing = times == 1 ? 10 : 4;
    const ButtonLook look{.picture = "img_ui/actor_info/menu_btn28.png",
                          .pressedPicture = "img_ui/actor_info/menu_btn27.png",
                          .caption = caption,
                          .text = {.size = 20, .outline = Color4B::BLACK, .spacing = spacing},
                          .captionShift = {spacing / 2, 0},
                          .press = Press::none};
    addButton(ground, Fmt("draw%d", times), look, {x, middleOf(ground).y}, [this, times] { askForDraws(times); });
}

// --- what it shows ------------------------------------------------------------------

void OperateWelfareSpecialLayer::refresh(ActiveElemData& shown, const HubState& state) {
    entry = &shown;
    titleText->setString(shown.contentSTR);
    countToEnd(endTimeLab, shown);
    takeTimesClaimed(shown, jsonIds(jsonMember(state.result, "activitiesJson")));
    showPrizes();
    showChests();
    updateState();
}

void OperateWelfareSpecialLayer::claimed(int row, const Json::Value& result) {
    takeTimesClaimed(*entry, jsonIds(jsonMember(result, "activitiesJson")));
    row == kDrawRow ? showCardsOf(result) : showGoodsOf(result);
    updateState();
}

// The best one, of a level below 1, has a place of its own.
void OperateWelfareSpecialLayer::showPrizes() {
    board->removeAllChildren();
    const ActiveElemGoodsData* draw = entry->findRow(kDrawRow);
    if (!draw) return;
    int others = 0;
    for (const ActiveGoods& prize : draw->goods) {
        const bool isBest = prize.level < 1;
        uiAdd(board, HumbleGoodsSprite::create(prize.goodID, prize.count, isBest ? 1 : 0.8f, false, true),
              isBest ? kBestPrize : prizePlace(others++))
            ->setName(Fmt("goodSp_%d", prize.id));
        if (!isBest) continue;
        for (const int movement : {0, 1}) {
            Armature* figure = uiAdd(board, shine.play(), kBestPrize);
            figure->getAnimation()->playWithIndex(movement);
            leaveAtEnd(figure);
        }
        uiAdd(board, light.play("purple"), kBestPrize);
    }
}

// Along the line, the last one at its end.
void OperateWelfareSpecialLayer::showChests() {
    line->removeAllChildren();
    chests.clear();
    const float step = line->getContentSize().width / static_cast<float>(std::max<size_t>(entry->rows.size(), 2) - 1);
    for (const ActiveElemGoodsData& row : entry->rows) {
        if (row.gid == kDrawRow) continue;
        const int index = static_cast<int>(chests.size());
        auto* chest = createRef<DrawChest>(index, row.number, [this, &row] { tapChest(row); });
        const float x = step * static_cast<float>(index + 1) - 25;
        chests.push_back(uiAdd(line, chest, {x, middleOf(line).y}));
    }
}

void OperateWelfareSpecialLayer::updateState() {
    const ActiveElemGoodsData* draw = entry->findRow(kDrawRow);
    const int made = timesClaimed(*entry, kDrawRow);
    drawsMade->setString(std::to_string(made));
    drawsLeft->setString(Fmt("%s%d", LL("shengyucishu"), (draw ? draw->number : 0) - made));
    bool isClaimable = false;
    auto chest = chests.begin();
    for (const ActiveElemGoodsData& row : entry->rows) {
        if (row.gid == kDrawRow) continue;
        const bool isReached = made >= row.number, isOpen = timesClaimed(*entry, row.gid) > 0;
        (*chest++)->showState(isReached, isOpen);
        isClaimable |= isReached && !isOpen;
    }
    host->setClaimable(isClaimable);
}

// --- what the player does -------------------------------------------------------------

void OperateWelfareSpecialLayer::askForDraws(int times) {
    const ActiveElemGoodsData* draw = entry->findRow(kDrawRow);
    if (!draw || draw->consumeArr.empty()) return;
    if (times > draw->number - timesClaimed(*entry, kDrawRow)) return toast(LL("sycsbz"));
    const int price = draw->consumeArr.front();
    if (history->getGoodsCount(draw->goodID) < price * times) return toast(Fmt(LL("cailiaobuzu"), price));
    DJPopLayer* question = askQuestion(this, "", [this, times] { host->claim(kDrawRow, {.time = times}); });
    question->addGoodImg(LL("sfchoujiang"), draw->goodID, price * times);
    question->setPosition(convertToNodeSpace({})); // over the whole screen
}

// One that is not reached yet only tells what is inside; an open one nothing more.
void OperateWelfareSpecialLayer::tapChest(const ActiveElemGoodsData& chest) {
    if (timesClaimed(*entry, chest.gid) > 0) return;
    if (timesClaimed(*entry, kDrawRow) >= chest.number) return host->claim(chest.gid);
    std::map<int, int> goods;
    for (const ActiveGoods& each : chest.goods) goods[each.goodID] = each.count;
    openScreen(TakeGoodsLayer::create(nullptr, goods, false));
}
