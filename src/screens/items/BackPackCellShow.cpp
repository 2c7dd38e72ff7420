#include "screens/items/BackPackCellShow.h"

#include "core/NumberText.h"
#include "model/HistoryGoods.h"
#include "screens/items/BackPackTableView.h"
#include "screens/items/TreasureTransformData.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr Vec2 kFramePlace{36, 35};
constexpr Color3B kPale{240, 240, 240};
constexpr Color4B kOutline{17, 17, 17, 255};

} // namespace

bool BackPackCellShow::init(const BackPackTableView* owner) {
    if (!ListCell::init()) return false;
    list = owner;
    const IconFrame frame = gradedIconFrame(IconSize::LARGE, 0);
    bgSp = addPicture(this, frame.ground, kFramePlace);
    goodSp = addCentred(bgSp, itemSprite(0));
    bgWSp = addCentred(bgSp, uiPicture(frame.rim));
    addMarks();
    addLabels();
    // The light of strengthening is added later, and must leave the item and its figures legible.
    for (Node* part : std::vector(bgSp->getChildren().begin(), bgSp->getChildren().end()))
        if (part != bgWSp) part->setLocalZOrder(1);
    return true;
}

void BackPackCellShow::addMarks() {
    equipIconSp = addCentred(bgSp, uiPicture("img_ui/actor_info/icon14.png"));
    equipIconSp->setName("equipIconSp");
    psSp = addCentred(bgSp, uiPicture(brokenMark(IconSize::LARGE)));
    psSp->setName("psSp");
    starSp = addPicture(bgSp, starPicture(1), {middleOf(bgSp).x, 12});
    selectSp = addCentred(bgSp, uiPicture("img_ui/book_ui/cont12.png"));
    selectSp->setName("selectSp");
}

void BackPackCellShow::addLabels() {
    const Size size = bgSp->getContentSize();
    numLab =
        addLabel(bgSp, "", {.size = 12, .outline = kOutline, .anchor = kAtTopRight}, {size.width - 8, size.height - 8});
    strLvLab = addLabel(bgSp, "", {.size = 14, .color = kPale, .outline = kOutline, .anchor = kAtTopRight},
                        {size.width - 7, size.height - 5});
    const float overStars = starSp->getPositionY() + starSp->getContentSize().height / 2;
    levelPlate = addPicture(bgSp, "img_ui/treasure/levelbg.png", {size.width - 5, overStars}, kAtBottomRight);
    levelLab =
        addLabel(levelPlate, "", {.size = 12, .color = Color3B::GREEN, .outline = kOutline, .anchor = kAtBottomRight},
                 {levelPlate->getContentSize().width, 0});
    levelLab->setName("lab");
}

bool BackPackCellShow::takesTap(const Touch* touch) const { return isTouched(bgSp, touch); }

void BackPackCellShow::show(int position) {
    const BackPackData& entry = *list->getMyAllMapListByIndex(position);
    setName(Fmt("goods%d", entry.goodsId));
    showDesign(*vxData->m_mGoodsItem[entry.goodsId]);
    showGrowth(findOwnedTreasure(entry.netId).goods);
    equipIconSp->setVisible(entry.wearer > 0);
    numLab->setVisible(entry.counted);
    if (entry.counted) numLab->setString(IntToStringEx(history->getConsumeNum(entry.goodsId)));
}

void BackPackCellShow::showDesign(const GoodsItem& item) {
    const IconFrame frame = gradedIconFrame(IconSize::LARGE, item.GetUIBgFrame());
    uiSetPicture(bgSp, frame.ground);
    uiSetPicture(bgWSp, frame.rim);
    showItem(goodSp, item.good_id);
    showStars(starSp, item);
}

void BackPackCellShow::showGrowth(const HistoryGoods* treasure) {
    const int strength = treasure ? treasure->getStrengLv() : 0, level = treasure ? treasure->getTreasureLv() : 0;
    psSp->setVisible(treasure && treasure->getTatter() == 1);
    levelPlate->setVisible(level > 0);
    if (level > 0) levelLab->setString(Fmt("Lv%d", level));
    if (strength > 0 && !armaElem) armaElem = addPart(bgSp, makeStrengthenLight(1), middleOf(bgSp));
    if (armaElem) showStrength(strLvLab, armaElem, strength);
}
