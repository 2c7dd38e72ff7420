// The picture of a unit: his figure on its ground, the item over his head, and which bars he shows.
#include "battle/flow/BattleControler.h"
#include "battle/view/BattleActor.h"
#include "battle/view/MapView.h"
#include "battle/view/UnitGauges.h"
#include "battle/view/UnitPose.h"
#include "core/DBufferGraphics.h"
#include "data/GameIds.h"
#include "model/UnitColour.h"

namespace {

constexpr int kRiver = 13;
constexpr int kShipJob = 139; // needs no boat

// What hides his feet, by terrain.
const std::map<int, int> kCovers = {{1, 17}, {2, 16}, {7, 18}, {9, 15}, {10, 15}};
// By facing; the picture after each is its second phase.
constexpr int kBoats[] = {29, 33, 31, 33}, kBoatCovers[] = {35, 39, 37, 39};
constexpr int kSwayFrames = 10;

const VxImage* markImage(int number) {
    const auto [place, isNew] = history->markImages.try_emplace(number);
    if (isNew) place->second = loadMapPicture(Fmt("Mark/%d.png", number)).release();
    return place->second;
}

const VxImage* sheetOf(HistoryActor& general, const char* kind) {
    const auto actorId = static_cast<short>(general.actorId);
    const int slot = history->getBattleActorImageId(actorId) + sheetColourOf(general);
    std::map<int, VxImage*>& sheets = history->unitSheets[kind];
    if (!sheets.count(slot)) history->LoadBattleActorImage(actorId);
    return sheets[slot];
}

bool needsBoat(const HistoryActor& general) {
    const ActorAttr* design = vxData->m_mDicHero[general.actorId];
    return groundUnder(general) == kRiver && !(design && design->job == kShipJob);
}

// A sheet's squares are larger than a cell, but none reaches over the whole of the next.
bool isInView(DPoint corner) {
    const DRect view = viewRect();
    return corner.x > -2 * kCellPixels && corner.x < view.width + kCellPixels && corner.y > -2 * kCellPixels &&
           corner.y < view.height + kCellPixels;
}

struct ItemLook {
    int below = 0; // the top of his figure
    int flags = kDrawTransparent;
};

std::optional<ItemLook> itemLookOf(int state, int count) {
    const ItemLook rising{16 - count};
    const auto fading = [](int frames) { return kDrawMix << frames / 4; };
    switch (state) {
    case BattleActor::kUsingItem: return rising;
    case BattleActor::kRaisingItem: return count <= 19 ? std::optional(rising) : std::nullopt;
    case BattleActor::kReceivingItem: return ItemLook{count - 16, fading(count)};
    case BattleActor::kDrinking: return count <= 14 ? rising : ItemLook{count - 30, fading(count - 14)};
    default: return std::nullopt;
    }
}

} // namespace

void BattleActor::paintFigure(DBufferGraphics* g) const {
    const int state = actor->battleState, facing = actor->facing & 3;
    const bool walks = state == kWalking;
    const DPoint standing = generalCorner(*actor), offset = walks ? walkOffset() : DPoint{};
    const int shake = actor->actorId == history->shakeActor ? history->shakeOffset : 0;
    const DPoint corner{standing.x + offset.x + shake, standing.y + offset.y};
    if (!isInView(corner)) return;

    const auto cover = kCovers.find(groundUnder(*actor));
    if (needsBoat(*actor)) {
        const int phase = frameCount / kSwayFrames % 2;
        g->drawImage(markImage(kBoats[facing] + phase), corner.x, corner.y, kDrawMirrored);
        g->maskImage = markImage(kBoatCovers[facing] + phase);
    } else if (cover != kCovers.end() && !walks) {
        g->maskImage = markImage(cover->second);
    }

    const UnitPose pose = walks                ? walkingPose(facing, isInFirstHalfOfCell())
                          : state == kStanding ? standingPose(*actor, normal_frame)
                                               : poseOfState(state, frameCount, facing);
    if (const VxImage* sheet = pose.sheet ? sheetOf(*actor, pose.sheet) : nullptr) {
        const int side = sheet->width, margin = (kCellPixels - side) / 2;
        const int flags = pose.flags | kDrawMasked | (facing == kFacingRight ? kDrawMirror : 0);
        g->drawRegion(sheet, 0, pose.frame * side, side, side, flags, corner.x + margin, corner.y + margin);
    }
    g->maskImage = nullptr;
}

void BattleActor::paintItem(DBufferGraphics* g) const {
    const std::optional<ItemLook> look = itemLookOf(actor->battleState, frameCount);
    if (!look || !goodImg) return;
    const DPoint corner = generalCorner(*actor);
    g->drawImage(goodImg, corner.x + (kCellPixels - goodImg->width) / 2, corner.y + look->below, look->flags);
}

void BattleActor::paintBars(DBufferGraphics* g, int controllerState, bool withSkill) {
    const bool aims = controllerState == BattleControler::kChoosingTarget;
    const bool isChoice = aims || controllerState == BattleControler::kChoosingWay;
    const int state = actor->battleState;
    gauges->showRates(state == kStanding && isChoice, aims && withSkill);
    switch (state) {
    case kStanding: return isChoice ? gauges->paintPreview(g) : gauges->paintAtRest(g);
    case kCheering: return gauges->DrawBarGainText(g, false);
    case kGuarding:
    case kPreparing:
    case kStruck:
    case kStriking:
    case kCasting:
    case kWindingUp:
    case kDodging:
    case kCastingDeadly: return gauges->DrawBarGainText(g, true);
    default: return;
    }
}
