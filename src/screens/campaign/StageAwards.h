// What the player may claim for cleared chapters. An award has a free reward and a luxury
// one, which needs the pack of its group.
#pragma once

enum AwardKind { kNormalAward = 1, kLuxuryAward = 2 };

using StageAward = WarGetItemDifficultyData;

// The map whose stages must all be cleared; null for a stage that the tables lack.
const NetMapName* chapterOf(const StageAward& award);
bool isAwardReached(const StageAward& award);
bool isAwardClaimed(const StageAward& award, AwardKind kind);
bool isPackBought(const WarGetItemStageData& stage);
bool hasAwardToClaim(const WarGetItemStageData& stage);
// Empty for a pack that is not on sale.
std::string packPrice(const WarGetItemStageData& stage);
