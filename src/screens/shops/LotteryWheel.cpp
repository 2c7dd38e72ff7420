// The wheel's page.
#include "screens/shops/LotteryWheel.h"

#include "data/WheelRules.h"
#include "screens/shops/DrawChest.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr const char* kLightPicture = "img_ui/shop/cont_3.png";
constexpr Color3B kPale{200, 201, 220};
constexpr int kWheelRules = 100;

// zoom is what is added to the full size while pressed: 0.4 gives a scale of 1.4.
ButtonLook growing(const char* picture, float zoom) {
    return {.picture = picture, .pressedScale = 1 + zoom, .anchor = kAtTopLeft};
}

void addSparkle(Node* cell) {
    // The armature's data must be loaded before Armature::create can find it by name.
    ArmatureDataManager::getInstance()->addArmatureFileInfo(
        getRespath("ui_effect/shuijingling/shuijingling.ExportJson", 0, 1));
    addCentred(cell, Armature::create("shuijingling"))->getAnimation()->playWithIndex(0);
}

bool isOwnedGeneral(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item && item->heroid > 0 && history->isOwnActor(item->heroid);
}

} // namespace

// Only keeps the settings; the parts are built when switchtoFashionLayer first runs. Until then
// bgLight is null, and a new day has nothing to refresh.
bool LotteryWheel::init(const Size& frame, WheelHost settings) {
    frameSize = frame;
    host = std::move(settings);
    setName("fashionBg");
    onNewDay(this, [this] {
        if (bgLight) switchtoFashionLayer();
    });
    return Node::init();
}

// The first call builds the page, and every call then brings the numbers, chests and marks up to
// date. The prizes must be in zhuanPanMap before the first call, because the cells are made just
// once.
void LotteryWheel::switchtoFashionLayer() {
    if (!bgLight) {
        addPicture(this, "img_ui/shop/new/cont_3.png", fromTop(4, 4), kAtTopLeft);
        addHead();
        addCentre();
        addLuckDial();
        addChests();
        // Prize ids run from 1 without gaps while cells count from 0, so cells[0] belongs to prize
        // 1.
        for (int i = 0; i < std::ssize(zhuanPanMap); ++i) cells.push_back(createShopCell(i + 1, ringPlace(i)));
        // Made last, as a bgLight that is not null tells later calls and the new day handler that
        // all other parts exist.
        bgLight = addPart(this, uiPicture(kLightPicture), {}, false);
        bgLight->setName("bgLight");
    }
    const PlayerInfo& player = *history->playerInfo;
    luckLab->setString(std::to_string(player.getLuck()));
    // The cast keeps the fraction of the quotient; half of kFullLuck fills the bar to 50.
    luckBar->setPercentage(static_cast<float>(player.getLuck()) / kFullLuck * 100);
    weekCountLab->setString(std::to_string(player.getWeekLotteryCount()));
    pointsLab->setString(std::to_string(history->getConsumeNum(kWheelPoints)));
    for (int i = 0; i < std::ssize(chestBoxes); ++i) {
        // Claimed chests are numbered from 1 in the second half of each entry, so box 0 is open
        // when one of them holds 1.
        const auto isThis = [i](const auto& claimed) { return claimed.second == i + 1; };
        const bool isOpen = std::ranges::any_of(player.weekLotteryChests, isThis);
        chestBoxes[i]->showState(player.getWeekLotteryCount() >= vxData->m_vZhuanPanTimes[i], isOpen);
    }
    // Checked on every call, since a general may have joined since the cells were made.
    for (int i = 0; i < std::ssize(cells); ++i)
        cells[i].ownedMark->setVisible(isOwnedGeneral(zhuanPanMap[i + 1].goodsId));
}

void LotteryWheel::addHead() {
    Sprite* ground = addPicture(this, "img_ui/shop/icon_8.png", fromTop(5, 16), kAtTopLeft);
    weekCountLab = addLabel(ground, "", {.size = 28, .color = {241, 246, 155}, .outline = Color4B(121, 37, 6, 100)},
                            middleOf(ground) + Vec2(30, 0));
    addLabel(this, LL("ewaijiangli"), {.outline = Color4B(97, 46, 4, 100)}, fromTop(47, 41));
    addPicture(this, host.chestLine, fromTop(host.chestLineX, 45));
    addPicture(this, "img_ui/shop/shop_text8.png", fromTop(588, -12));
    // A host that gives no callback gets no button.
    if (host.openCrystalShop)
        addButton(this, "crystalShop", growing("img_ui/shop/icon_6.png", 0.4f), fromTop(676, 15), host.openCrystalShop);
}

void LotteryWheel::addChests() {
    // One box for each entry of m_vZhuanPanTimes, in the same order; switchtoFashionLayer relies
    // on that when it uses one index for both. A chestStep of 100 would put them at 203, 303, 403
    // and so on.
    for (int i = 0; i < std::ssize(vxData->m_vZhuanPanTimes); ++i)
        chestBoxes.push_back(uiAdd(this,
                                   createRef<DrawChest>(i, vxData->m_vZhuanPanTimes[i], [this, i] { tapChest(i); }),
                                   fromTop(203 + host.chestStep * static_cast<float>(i), 37)));
}

void LotteryWheel::addCentre() {
    addPicture(this, "img_ui/shop/cont_4.png", {frameSize.width / 2, frameSize.height / 2 - 40});
    // Each button hands over the number of draws together with its price in points, so the two
    // must be changed as a pair.
    addButton(this, "drawOnce", growing("img_ui/shop/btn_1.png", 0.1f), fromTop(175, 285),
              [this] { startZhuang(1, kOneDrawPoints); });
    addButton(this, "drawTen", growing("img_ui/shop/btn_2.png", 0.1f), fromTop(400, 285),
              [this] { startZhuang(kTenDraws, kTenDrawsPoints); });
    addPicture(this, "img_ui/shop/cont_8.png", fromTop(470, 210));
    addPicture(this, "img_ui/shop/icon_7.png", fromTop(424, 210));
    pointsLab = addLabel(this, "", {.size = 16, .color = kPale}, fromTop(470, 210));
    addButton(this, "help", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopLeft}, fromTop(585, 190),
              [] { openScreen(ActorDetailGuideLayer::create(kWheelRules)); });
    addPicture(this, "img_ui/shop/shop_text9.png", {498, frameSize.height / 2 - 25});
}

void LotteryWheel::addLuckDial() {
    const Vec2 centre = fromTop(285, 240);
    addPicture(this, "img_ui/shop/round_1.png", centre);
    addPicture(this, "img_ui/shop/round_3.png", centre);
    addLabel(this, LL("xingyunzhi"), {.size = 16, .color = kPale}, fromTop(centre.x, 230));
    luckLab = addLabel(this, "", {.size = 20, .color = {252, 184, 0}}, fromTop(centre.x, 255));
    luckLab->enableBold();
    // A ProgressTimer sweeps round its centre unless set otherwise, so this picture fills the dial
    // like a clock hand as luck grows.
    luckBar = uiAdd(this, ProgressTimer::create(uiPicture("img_ui/shop/round_2.png")), centre);
}

// Clockwise from the upper left.
Vec2 LotteryWheel::ringPlace(int index) const {
    // Index 0 is at (85, 135) and 4 at (701, 135), 7 at (701, 405) and 11 at (85, 405). The right
    // edge is the left one plus four steps across, so the corners meet only while these numbers
    // agree.
    constexpr int kLeft = 85, kRight = 701, kTop = 135, kAcross = 154, kDown = 90;
    constexpr int kTopRight = 4, kBottomRight = 7, kBottomLeft = 11;
    if (index <= kTopRight) return fromTop(kLeft + kAcross * index, kTop);
    if (index <= kBottomRight) return fromTop(kRight, kTop + kDown * (index - kTopRight));
    if (index <= kBottomLeft) return fromTop(kRight - kAcross * (index - kBottomRight), kTop + kDown * 3);
    // Counts back from the number of prizes, which closes the ring with 14 of them: index 12 is at
    // height 315 and 13 at 225. Another number would move these places.
    return fromTop(kLeft, kTop + kDown * (static_cast<int>(zhuanPanMap.size()) - index));
}

LotteryWheel::Cell LotteryWheel::createShopCell(int id, const Vec2& place) {
    // at, unlike [], adds no empty prize for an id that is missing, so the id must be in the map.
    const NetZhuanPan& prize = zhuanPanMap.at(id);
    const ButtonLook look{.picture = prize.isRare ? "img_ui/shop/cont_1_1.png" : "img_ui/shop/cont_2.png",
                          .press = Press::none};
    // The handler takes a copy of the goods id and so does not depend on the prize staying in the
    // map.
    PictureButton* button =
        addButton(this, Fmt("prize%d", id), look, place, [goodsId = prize.goodsId] { openGoodsInfo(goodsId); });
    const Size size = button->getContentSize();
    const Vec2 middle = middleOf(button), corner(20, size.height * 0.76f);
    if (prize.isRare) addSparkle(button);
    uiAdd(button, itemSprite(prize.goodsId), middle + Vec2(0, 10));
    const GoodsItem* item = vxData->m_mGoodsItem[prize.goodsId];
    const Color4B outline = prize.isRare ? Color4B(82, 40, 5, 100) : Color4B(21, 37, 69, 100);
    // The name may take up the width of the cell less 8, which leaves 4 free on either side.
    shrinkToWidth(addLabel(button, Fmt("%sx%d", item ? item->name : "", prize.count),
                           {.size = 16, .color = kOfferWhite, .outline = outline}, middle - Vec2(0, 30)),
                  size.width - 8);
    if (prize.isRare) addPicture(button, "img_ui/shop/icon_2_1.png", corner);

    Cell cell{.button = button};
    // Shares the corner with the mark of a rare prize. Whether it is seen is settled at the end of
    // switchtoFashionLayer.
    cell.ownedMark = addPicture(button, "img_ui/shop/icon_2_2.png", corner);
    cell.light = addPart(button, uiPicture(kLightPicture), middle, false);
    // A child of the light, so the count disappears whenever the light is hidden.
    cell.hits = addLabel(cell.light, "1", {.size = 16, .color = kOfferWhite}, {size.width * 0.9f, size.height * 0.88f});
    return cell;
}
