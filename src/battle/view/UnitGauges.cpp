/*
 * Paints the bars and shields of one unit into the frame buffer and keeps its numbers as labels on
 * the map layer. Bars are painted anew at each call, but labels stay between calls, so show() has
 * to be called to hide a figure as well as to show it. While HP or MP change, DrawBarGainText
 * takes the unit's gain, cuts it in place and remembers it, so that the bar can go on running
 * after the gain is back at 0. The remembered change lasts until another gain replaces it or
 * forgetChange clears it.
 */
#include "battle/view/UnitGauges.h"

#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/MapView.h"
#include "core/DBufferGraphics.h"
#include "data/GameIds.h"
#include "ui/kit/Labels.h"

struct UnitGauges::Pictures {
    using Picture = std::unique_ptr<VxImage>;
    static Picture load(const char* name) { return loadMapPicture(Fmt("img_ui/hp_gain/%s.png", name)); }

    static std::shared_ptr<const Pictures> shared() {
        // Only a weak pointer is kept here, so the pictures are freed with the last unit that uses
        // them and loaded again for the next.
        static std::weak_ptr<const Pictures> inUse;
        std::shared_ptr<const Pictures> pictures = inUse.lock();
        // The strong pointer is assigned first. With inUse alone the new pictures would be gone at
        // the end of the statement.
        if (!pictures) inUse = pictures = std::make_shared<Pictures>();
        return pictures;
    }

    Picture hpGround = load("hp_bg"), green = load("hp_green"), blue = load("hp_blue"), red = load("hp_hpred");
    Picture loss[2] = {load("hp_red_lost"), load("hp_red_lost1")};
    Picture gain = load("hp_yellow_lost");
    Picture mpGround = load("mp_bg"), mp = load("mp_blue");
};

namespace {

constexpr int kBarWidth = 52, kTileWidth = 2;
constexpr int kMpBarBelow = 6;
constexpr int kBlinkFrames = 30;
constexpr int kRunFrames = 4;
constexpr int kShieldPictures = 8, kFramesPerShieldPicture = 5;

// One bar over a unit.
class Bar {
public:
    // Constructing a bar already paints its ground, so fills come on top of it. The maximum is at
    // least 1 because widthOf divides by it.
    Bar(DBufferGraphics* g, const HistoryActor& general, const VxImage* ground, int maximum, int below = 0)
        : g(g), corner(generalCorner(general)), maximum(std::max(maximum, 1)) {
        corner.y += below;
        g->drawImage(ground, corner.x + 2, corner.y - 1, kDrawTransparent);
    }

    void fill(const VxImage* tile, int from, int to) const {
        if (!tile) return;
        // Both ends go through widthOf, so neighbouring fills meet without a gap. With a maximum
        // of 200, 0 to 100 covers pixels 0 to 26, and 100 to 150 starts at 26 and is 14 wide.
        const int left = widthOf(from);
        g->drawTileImage(tile, 0, 0, kTileWidth, tile->height, corner.x + 3 + left, corner.y, widthOf(to) - left,
                         tile->height);
    }

private:
    // In whole tiles.
    int widthOf(int value) const {
        const float share = static_cast<float>(std::clamp(value, 0, maximum)) / static_cast<float>(maximum);
        const int pixels = static_cast<int>(share * kBarWidth);
        // An odd width grows by one pixel to a whole tile: 150 of 200 gives 39, then 40. The full
        // 52 is even, so the bar can't run over its ground.
        return pixels + pixels % kTileWidth;
    }

    DBufferGraphics* g;
    DPoint corner;
    int maximum;
};

const VxImage* shieldPicture(std::map<int, VxImage*>& loaded, const char* kind, int frame) {
    // Frame 12 gives number 2, whose file ends in 3. After 40 frames the round starts again.
    const int number = frame / kFramesPerShieldPicture % kShieldPictures;
    const auto [place, isNew] = loaded.try_emplace(number);
    // The map takes over the raw pointer. A picture that failed to load stays in it as null and
    // isn't tried again.
    if (isNew) place->second = loadMapPicture(Fmt("Mark/shield_%s%d.png", kind, number + 1)).release();
    return place->second;
}

} // namespace

UnitGauges::UnitGauges(BattleActor& unit) : unit(unit), general(*unit.actor), pictures(Pictures::shared()) {
    // In a room the guest, whose room type is 0, leads the enemy camp.
    if (history->battleType == kRoomBattle)
        barSide = jsonInt(jsonMember(history->netBattleData, "pvpData"), "roomType") ? kOwnCamp : kEnemyCamp;
}

UnitGauges::~UnitGauges() {
    for (const Figure& figure : figures)
        if (figure.label) figure.label->removeFromParent();
}

// --- bars ---------------------------------------------------------------------

const VxImage* UnitGauges::getHpBarImage() const {
    if (history->battleType != kRoomBattle) return pictures->green.get();
    return (general.camp == kEnemyCamp ? pictures->blue : pictures->red).get();
}

void UnitGauges::paintAtRest(DBufferGraphics* g) const {
    if (!history->settingFlags[kBarSetting] || general.camp != (barSide < 0 ? history->turnSide : barSide)) return;
    Bar(g, general, pictures->hpGround.get(), general.getTotalAbility(kTotalHp))
        .fill(getHpBarImage(), 0, general.GetCurHp());
}

void UnitGauges::paintPreview(DBufferGraphics* g) const {
    const int chooser = history->curActor ? history->curActor->camp : kDisplayCamp;
    // The hostile side depends on who looks: for a player who leads the enemy camp it is the own
    // camp, and only while the enemy camp chooses.
    const bool isHostile = barSide == kEnemyCamp ? chooser == kEnemyCamp && general.camp == kOwnCamp
                                                 : chooser <= kFriendCamp && general.camp == kEnemyCamp;
    // A unit with an expected loss or gain shows its bar even when the setting is off.
    if (unit.hpPreview == 0 && !(isHostile && history->settingFlags[kBarSetting])) return;

    const Bar bar(g, general, pictures->hpGround.get(), general.getTotalAbility(kTotalHp));
    const int hp = general.GetCurHp(), then = hp + unit.hpPreview;
    const int phase = BattleActor::normal_frame / kBlinkFrames % 2;
    // The plain part ends at the lower of the two values. At 80 HP a preview of -30 fills 0 to 50
    // and lets 50 to 80 alternate between two pictures; one of +30 fills 0 to 80 and lets the rest
    // come and go.
    bar.fill(getHpBarImage(), 0, std::min(hp, then));
    if (then < hp) bar.fill(pictures->loss[phase].get(), then, hp);
    if (then > hp && phase == 0) bar.fill(pictures->gain.get(), hp, then);
}

int UnitGauges::shownValue(Change& change, int& figure, int current, int maximum) const {
    if (figure) {
        // At 80 of 100, a figure of 50 becomes 20 and one of -90 becomes -80. `figure` refers to
        // the unit's own gain, so whoever reads that afterwards gets the cut value.
        figure = std::max(std::min(figure, maximum - current), -current);
        change = {current, figure};
    }
    // As soon as the general's value differs from the one the run started at, the change has been
    // booked. Adding it again would count it twice.
    if (change.from != current) return current;
    // From 80 with -20 the frames 0 to 3 give 75, 70, 65 and 60, and later ones stay at 60.
    return current + change.by * std::min(unit.frameCount + 1, kRunFrames) / kRunFrames;
}

void UnitGauges::DrawBarGainText(DBufferGraphics* g, bool withMp) {
    const int maxHp = general.getTotalAbility(kTotalHp), maxMp = general.getTotalAbility(kTotalMp);
    Bar(g, general, pictures->hpGround.get(), maxHp)
        .fill(getHpBarImage(), 0, shownValue(hpChange, unit.hpGain, general.GetCurHp(), maxHp));
    if (!withMp || general.camp == kEnemyCamp) return;
    Bar(g, general, pictures->mpGround.get(), maxMp, kMpBarBelow)
        .fill(pictures->mp.get(), 0, shownValue(mpChange, unit.mpGain, general.GetCurMp(), maxMp));
}

// --- figures ------------------------------------------------------------------

void UnitGauges::show(FigureKind kind, bool shown, int value) {
    // The rows must stand in the order of FigureKind, which is the index. The rates hang by their
    // right edge and so grow to the left.
    static const struct {
        const char* pattern;
        Color3B color;
        Vec2 anchor;
        int right, down;
    } looks[kFigures] = {{"%d%%", Color3B::WHITE, kAtTopRight, 56, 0},
                         {"%d%%", {255, 255, 0}, kAtTopRight, 56, 11},
                         {"%d", Color3B::WHITE, kAtBottomLeft, 4, kCellPixels},
                         {"%d", Color3B::WHITE, kAtBottomLeft, 45, kCellPixels}};
    const auto& look = looks[kind];
    Figure& figure = figures[kind];
    if (figure.label) figure.label->setVisible(shown);
    if (!shown) return;

    if (!figure.label) {
        BattleScreen* screen = BattleScreen::current();
        // The value isn't stored on this path, and the next call tries again to make the label.
        if (!screen) return;
        figure.label =
            addLabel(screen->mapLayer, Fmt(look.pattern, value),
                     {.size = 12, .color = look.color, .outline = Color4B::BLACK, .anchor = look.anchor}, {});
    } else if (figure.value != value) {
        // A text is laid out anew only when its number has changed.
        figure.label->setString(Fmt(look.pattern, value));
    }
    figure.value = value;
    // This is done at each call because both the general and the map may have moved.
    figure.label->setPosition(nodePoint(generalCorner(general), look.right, look.down));
}

void UnitGauges::showRates(bool isChoice, bool withSkill) {
    const bool hasRate = unit.hitRate != -1;
    // -1 stands for no hit rate. Without a skill, the rate also needs an expected loss of HP.
    const bool showsRate = isChoice && hasRate && (withSkill || unit.hpPreview < 0);
    show(kHitRate, showsRate, unit.hitRate);
    // Beside a hit rate the second follows the first: at 85 and 30 without a skill and with a
    // preview of 0, both are hidden. Alone it needs only a choice.
    show(kSecondRate, unit.secondRate > 0 && (hasRate ? showsRate : isChoice), unit.secondRate);
}

void UnitGauges::paintShields(DBufferGraphics* g) {
    const DPoint corner = generalCorner(general);
    int total = 0;
    const auto paint = [&](int shield, std::map<int, VxImage*>& loaded, const char* kind) {
        if (shield <= 0) return;
        total += shield;
        g->drawImage(shieldPicture(loaded, kind, unit.frameCount), corner.x, corner.y, kDrawTransparent);
    };
    paint(general.getBloodShield(), history->bloodShieldImages, "blood");
    paint(general.getDefShield(), history->defShieldImages, "defence");
    // The maps are keyed by the picture's number alone, so a map must go with the same kind each
    // time, as in the first call.
    paint(general.getAvoidShield(), history->bloodShieldImages, "blood");
    // One number stands for all three shields: 30, 20 and 0 show 50.
    show(kShields, total > 0, total);
    show(kTimes, general.getTypeTimes() > 0, general.getTypeTimes());
}

void UnitGauges::hideLabels() {
    for (const Figure& figure : figures)
        if (figure.label) figure.label->setVisible(false);
}
