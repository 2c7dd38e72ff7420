/*
 * Turns a general's state and the frame clock into a pose, finds the sheet for that pose and draws
 * one square frame of it with his feet on his stage cell. Sheets are loaded on first use and kept
 * in a map, which remembers misses too, so a missing picture is not looked for again in every
 * frame.
 */
#include "script/scenes/StoryFigures.h"

#include "battle/view/BattleActor.h"
#include "battle/view/UnitPose.h"
#include "core/ChessFile.h"
#include "core/DBufferGraphics.h"
#include "data/GameIds.h"
#include "script/scenes/StoryCast.h"

namespace {

constexpr float kUnitScale = 2;
constexpr int kFeetPercent = 86; // of a frame's height
constexpr int kBodyWidth = 70, kBodyHeight = 115;
// The walk frame changes with every cell, faster than an eye could follow.
constexpr int kStepFrames = 7;

// A script's poses from 1 on, as states of a unit.
constexpr BattleActor::State kPoses[] = {BattleActor::kArmsUp, BattleActor::kPanting, BattleActor::kGuarding,
                                         BattleActor::kBeingAttacked, BattleActor::kPreparing};

UnitPose poseOf(const HistoryActor& general, int clock) {
    const int facing = general.facing & 3;
    // Either step value gives the same walk; the clock alone alternates its two frames, 0 to 6 for
    // the one and 7 to 13 for the other.
    if (general.battleState > 0 && general.battleState <= kLastStoryStep)
        return walkingPose(facing, clock / kStepFrames % 2 == 0);
    // An actionPose above 1 goes before battleState: 3 gives pose 2, kPanting. Otherwise
    // battleState 3 gives 3 - 2 = 1, kArmsUp. One who stands gets 0 - 2 = -2, which is no pose,
    // and so he breathes.
    const int pose = general.actionPose > 1 ? general.actionPose - 1 : general.battleState - kLastStoryStep;
    if (pose >= 1 && pose <= std::ssize(kPoses)) return poseOfState(kPoses[pose - 1], 0, facing);
    return breathingPose(facing, clock / 3);
}

} // namespace

const VxImage* StoryFigures::sheetOf(const HistoryActor& general, const char* kind) {
    const int number = general.scriptImageId > 0 ? general.scriptImageId : general.actorId + 1;
    // Inserts a null pointer if the key is new, and only then is it filled below. The image number
    // is part of the key, so a new number from a script leads to another sheet.
    const auto [place, isNew] = sheets.try_emplace({general.actorId, number, kind});
    if (isNew) {
        const std::string path = Fmt("img/UnitR/%d_%s.png", number, kind);
        place->second.reset(ChessFile::isFileExist(getRespath(path.c_str(), 0, 0))
                                ? VxImage::CreateByFileName(path.c_str(), 0)
                                : history->GetActorScaleImage(static_cast<short>(general.actorId), kind, kUnitScale));
    }
    return place->second.get();
}

void StoryFigures::paint(DBufferGraphics* g, const HistoryActor& general, int clock, int shift) {
    const UnitPose pose = poseOf(general, clock);
    const VxImage* const sheet = pose.sheet ? sheetOf(general, pose.sheet) : nullptr;
    if (!sheet) return;
    const int side = sheet->width;
    const DPoint feet = stagePoint(general.cellX, general.cellY);
    // The frames lie below each other, each as high as the sheet is wide. On a sheet 100 wide
    // frame 2 starts at 200, and the picture's top comes 86 above the feet.
    g->drawRegion(sheet, 0, pose.frame * side, side, side,
                  general.facing == kFacingRight ? kDrawMirrored : kDrawTransparent, feet.x - side / 2 + shift,
                  feet.y - side * kFeetPercent / 100);
}

DRect StoryFigures::bodyOf(const HistoryActor& general) {
    const DPoint feet = stagePoint(general.cellX, general.cellY);
    // A fixed box that stands on the feet and is centred over them, whatever the pose or the size
    // of the sheet.
    return {feet.x - kBodyWidth / 2, feet.y - kBodyHeight, kBodyWidth, kBodyHeight};
}
