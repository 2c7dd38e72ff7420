// The two tables of rewards: of the divisions, and of the cross-server war's ranks.
#include "screens/pvp/PvpRankInfoLayer.h"

#include "screens/pvp/Divisions.h"
#include "screens/pvp/WorldPvpRankInfoLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

// The window shows a little under five rows, 315 / 65, and the rest is scrolled to.
constexpr float kRowHeight = 65, kListHeight = 315;
constexpr int kFramedGoods = 5450;
constexpr Color3B kCaptionColor{136, 146, 173}, kValueColor{240, 240, 240}, kOwnColor{241, 246, 155};
constexpr TextLook kCaption{.color = kCaptionColor, .anchor = kAtLeft};

// Lays the veil before the frame, so that it darkens only what is behind. The frame is returned
// for the caller to add its header and rows, all placed relative to it.
Sprite* addFrame(YxLayer* screen, const char* picture) {
    screen->addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(screen, picture, uiScreenCentre());
    const Size size = frame->getContentSize();
    addButton(frame, "close", {.picture = kCross, .sound = kCloseSound}, {size.width - 27, size.height - 30},
              [screen] { screen->removeFromParent(); });
    return frame;
}

// Each record of the table fills one row, whose middle line it is told.
template <class Records, class Fill>
void addRows(Sprite* frame, const Records& records, Fill fill) {
    const float width = frame->getContentSize().width;
    // The layer is never lower than the window, so a short table still begins at its top: three
    // rows need 195 but get 315, while ten get 650.
    const float height = std::max(kRowHeight * static_cast<float>(records.size()), kListHeight);
    Layer* rows = Layer::create();
    rows->setContentSize({width, height});
    float top = height;
    for (const auto& [number, record] : records) {
        // With top at 315 the first row's middle is 282. Then top drops to 250, the row's lower
        // edge, where the dividing line goes and the next row begins.
        fill(rows, *record, top - kRowHeight + 32);
        top -= kRowHeight;
        addPicture(rows, "img_ui/guild/member/line_1.png", {width / 2, top});
    }
    ScrollView* view = ScrollView::create({width, kListHeight}, rows);
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setPosition({0, 7});
    // The layer is taller than the window by height - kListHeight and has to be pushed down by
    // that much to show its first row: ten rows give 315 - 650 = -335, a short table 0.
    view->setContentOffset({0, kListHeight - height});
    frame->addChild(view);
}

} // namespace

bool PvpRankInfoLayer::init(int score, int kind) {
    if (!YxLayer::init()) return false;
    Sprite* frame = addFrame(this, "img_ui/pvp/sub_interface/frame_1.png");
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/pvp/sub_interface/text_1.png", {size.width / 2, size.height - 27});
    addPicture(frame, "img_ui/pvp/sub_interface/text_2.png", {size.width - 12, size.height - 76}, kAtRight);
    addLabel(frame, std::to_string(score), {.color = kOwnColor, .anchor = kAtLeft}, {70, size.height - 73});

    const auto& divisions = divisionsOf(kind);
    addRows(frame, divisions, [&](Node* rows, const NetPvpRewardData& division, float y) {
        const TextLook value{.color = kValueColor, .anchor = kAtLeft};
        // Ranks count from 1, the numbers in the picture names from 0.
        addPicture(rows, Fmt("img_ui/pvp/division_1_%d.png", division.rank - 1), {32, y}, kAtLeft)->setScale(0.5f);
        addPicture(rows, Fmt("img_ui/pvp/sub_interface/text_3_%d.png", division.rank - 1), {92, y}, kAtLeft);
        addLabel(rows, LL("rankscore"), kCaption, {249, y});
        // A division reaches to one point below the next one's limit: limits of 1000 and 1200 give
        // "1000~1199". The highest has no successor and shows its limit with an open end. The
        // lookup by rank + 1 needs the table to be keyed by rank.
        const NetPvpRewardData* next = divisions[division.rank + 1];
        addLabel(rows,
                 next ? Fmt("%d~%d", division.limit, next->limit - 1) : Fmt("%d%s", division.limit, LL("yishang")),
                 value, {295, y});
        addLabel(rows, Fmt("%s:", LL("jiangli")), kCaption, {487, y});
        addPicture(rows, kind == 1 ? "img_ui/pvp/icon4_26.png" : "img_ui/pvp/sub_interface/red_coin.png", {549, y});
        addLabel(rows, Fmt("x%d", coinsOf(division)), {.color = kValueColor, .anchor = kAtRight}, {621, y});
    });
    return true;
}

// Builds on the same addFrame and addRows as the division table; only the header and the filling
// of a row differ. The rows come in the order of m_mWorldPvpRankReward.
bool WorldPvpRankInfoLayer::init(int rank) {
    if (!YxLayer::init()) return false;
    Sprite* frame = addFrame(this, "img_ui/pvp/sub_interface/frame_2.png");
    const Size size = frame->getContentSize();
    addLabel(frame, LL("paimingjiangli1"), {.size = 22, .color = {245, 242, 196}}, {size.width / 2, size.height - 27});
    addLabel(frame, Fmt("%s:%d", LL("dqpm"), rank), {.color = kOwnColor, .anchor = kAtLeft}, {12, size.height - 73});

    addRows(frame, vxData->m_mWorldPvpRankReward, [](Node* rows, const NetPvpRewardData& band, float y) {
        constexpr Vec2 kMark{93, 0};
        // Bands with a rank from 1 up have a picture of their own; the others are written out by
        // name.
        if (band.rank >= 1)
            addPicture(rows, Fmt("img_ui/pvp/sub_interface/rank/icon_1_%d.png", band.rank), kMark + Vec2(0, y));
        else
            addLabel(rows, band.name, {.size = 24, .color = {233, 195, 80}, .outline = Color4B(88, 66, 7, 255)},
                     kMark + Vec2(0, y));
        addLabel(rows, Fmt("%s:", LL("jiangli")), kCaption, {310, y});
        float x = 360;
        for (const auto& [group, goods] : band.reward) {
            HumbleGoodsSprite* icon = HumbleGoodsSprite::create(goods[0], goods[1], 0.8f, false, true);
            // x moves on only after an icon is placed, so goods without one leave no gap: if the
            // second of three is missing, the third stands at 420 instead of 480.
            if (!icon) continue;
            uiAdd(rows, icon, {x, y}, kAtLeft);
            if (goods[0] == kFramedGoods) icon->setSpecialShow(true);
            x += 60;
        }
    });
    return true;
}
