/*
 * Turns one line of a general's jewel socket into an attribute, an amount and a jewel level, and
 * draws such gains. jewelGainOf reads the tables and the general, and JewelLineBar::show puts its
 * result on the nodes that build made, so build has to come first.
 */
#include "screens/general_detail/JewelAttributes.h"

#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/Equipment.h"
#include "model/HistoryActor.h"
#include "screens/items/Jewels.h"

namespace {

// The position in this table is the attribute's type, which also picks its name and icon, so the
// order must not change.
constexpr struct {
    const char* key;
    int code;
} kAttributes[kJewelAttributes] = {{"shengming", 957}, {"gongji", 951}, {"jingshen", 952},
                                   {"fangyu", 953},    {"baofa", 954},  {"shiqi", 955}};

int highestJewelLevel() {
    // Starting at 1 keeps the divisor in JewelLineBar::show above 0 even with an empty table.
    int highest = 1;
    for (const auto& [goodsId, jewel] : vxData->m_mJewelryItem) highest = std::max(highest, jewel->jewelry_lv);
    return highest;
}

} // namespace

int getJewelType(int code) {
    for (int type = 0; type < kJewelAttributes; ++type)
        if (kAttributes[type].code == code) return type;
    return kNoAttribute;
}

// A line's value counts in hundredths for each level above the first.
JewelGain jewelGainOf(int heroId, int element, int line) {
    JewelryPos socket = jewelSocketOf(heroId, element);
    const JewelLine set = jewelLineAt(socket, line);
    if (set.seid == 0 || vxData->m_mSeid[set.seid]->para.empty()) return {};
    // Multiplying before the whole-number division loses less: a value of 250 at level 11 gives
    // 250 * 10 / 100 = 25. At level 1 the amount is 0.
    return {getJewelType(vxData->m_mSeid[set.seid]->para[0]), set.value * (actorOfHero(heroId)->GetActorLv() - 1) / 100,
            socket.stoneLvs[set.seid]};
}

std::string jewelAttributeName(int type) {
    return type >= 0 && type < kJewelAttributes ? LL(kAttributes[type].key) : "";
}

// The pictures count from 1, so type 0 takes icon_1_1.png.
std::string jewelAttributeIcon(int type) { return Fmt("img_ui/actor_info/zhubao/icon_1_%d.png", type + 1); }

Sprite* addJewelAttribute(Node* parent, int type, TextLook name, const Vec2& place, const Vec2& anchor) {
    Sprite* icon = addPicture(parent, jewelAttributeIcon(type), place, anchor);
    // Colour and anchor replace the caller's; the rest of the look, such as its size, is kept.
    name.color = kAttributeNameColor;
    name.anchor = kAtLeft;
    addLabel(icon, jewelAttributeName(type), name, {icon->getContentSize().width + 2, middleOf(icon).y});
    return icon;
}

void JewelLineBar::build(Node* parent, const Vec2& place, float textsY) {
    frame = addPicture(parent, "img_ui/actor_info/zhubao/bar_7bg.png", place, kAtTopLeft);
    // Held at its left edge, so that scaling in show empties it from the right.
    bar = addPicture(frame, "img_ui/actor_info/zhubao/bar_7.png", {0, middleOf(frame).y}, kAtLeft);
    name = addLabel(frame, "", {.size = 16, .color = {233, 247, 255}, .anchor = kAtBottomLeft}, {0, textsY});
    amount = addLabel(frame, "0", {.size = 16, .color = {245, 167, 74}, .anchor = kAtBottomRight},
                      {frame->getContentSize().width, textsY});
}

void JewelLineBar::show(const JewelGain& gain) const {
    // Level 3 of a highest 6 fills half the bar; an empty gain has level 0 and leaves none of it.
    bar->setScaleX(std::min(1.0f, static_cast<float>(gain.jewelLevel) / static_cast<float>(highestJewelLevel())));
    name->setString(jewelAttributeName(gain.type));
    amount->setString(std::to_string(gain.amount));
}
