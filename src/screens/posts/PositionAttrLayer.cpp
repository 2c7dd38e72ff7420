/*
 * Adds up the effects of the open posts that take no general and lists the sums in two columns.
 * getSeidInfo groups them by the post's number, since that decides whether an amount is a
 * percentage, and updateSeidShow writes them into the panel, which init has to create first.
 */
#include "screens/posts/PositionAttrLayer.h"

#include "data/GameIds.h"
#include "model/History.h"
#include "screens/posts/Posts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kPercentages = 0; // a post's "number"

// From the code in an effect's first parameter to the key of its name. Effects with other codes
// are left out of the sums.
const std::map<int, const char*> kAttributes = {
    {kPowerCode, "gongjili"},    {kIntelligenceCode, "jingshenli"}, {kDefenceCode, "fangyuli"},
    {kExplosionCode, "baofali"}, {kFortuneCode, "shiqi"},           {kHpCode, "shengming"},
    {kMpCode, "fali"},
};

} // namespace

bool PositionAttrLayer::init() {
    if (!YxLayer::init()) return false;
    panel = addPicture(this, postPicture("frame_8_1"), uiScreenCentre() - Vec2(180, 54), kAtTopLeft);
    updateSeidShow();
    closeOnTapOutside(this, panel);
    return true;
}

std::map<int, PositionAttrLayer::Sums> PositionAttrLayer::getSeidInfo() {
    std::map<int, Sums> groups;
    for (const auto& [id, _] : history->openPosts) {
        const NetPostActor* post = vxData->m_mPostActor[id];
        if (!post || takesGeneral(*post)) continue;
        for (const Seid* effect : toldPostEffects(post->effect)) {
            // Both the code and the amount are needed. A new sum starts at 0, so amounts of 5 and
            // 8 for one attribute in one group give 13.
            if (effect->para.size() < 2) continue;
            const auto attribute = kAttributes.find(effect->para[0]);
            if (attribute != kAttributes.end()) groups[post->number][LL(attribute->second)] += effect->para[1];
        }
    }
    return groups;
}

// Two columns.
void PositionAttrLayer::updateSeidShow() {
    constexpr float kFirstRow = 31, kRowStep = 25;
    const float top = panel->getContentSize().height - kFirstRow;
    int count = 0;
    for (const auto& [number, sums] : getSeidInfo())
        for (const auto& [attribute, sum] : sums) {
            // Even counts go left, odd ones right, and two share a row. The sixth sum has count 5:
            // right column, row 2, 50 below the top. The background picture comes with counts 0,
            // 4, 8, so every second row has one.
            const bool isLeft = count % 2 == 0;
            const float y = top - kRowStep * static_cast<float>(count / 2);
            if (count % 4 == 0) addPicture(panel, postPicture("frame_8_2"), {3, y + 2}, kAtTopLeft);
            addLabel(panel, attribute, {.size = 16, .color = kPostTextColor, .anchor = kAtTopLeft},
                     {isLeft ? 12.0f : 160.0f, y});
            addLabel(panel, Fmt(number == kPercentages ? "+%d%%" : "+%d", sum),
                     {.size = 16, .color = kPostAmountColor, .anchor = kAtTopRight}, {isLeft ? 126.0f : 286.0f, y});
            ++count;
        }
}
