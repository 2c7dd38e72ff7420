/*
 * Shows the campaign screens in the gallery: chapter selection, the main quest, the dialog of a
 * stage, and the awards with their previews. The chapter states are generated from the game's
 * tables, while the others are written out with fixed war ids and goods. Small helpers bind the
 * arguments into lambdas, so a layer is created only when its state is opened.
 */
#include "gallery/Gallery.h"

#include "screens/campaign/Chapters.h"
#include "screens/campaign/MainQuestDialogLayer.h"
#include "screens/campaign/MainQuestLayer.h"
#include "screens/campaign/WarGetItemBuyLayer.h"
#include "screens/campaign/WarGetItemsLayer.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/welfare/AccumulateShowReward.h"

namespace {

// Makes one state per chapter, first the normal ones and then the hard ones, in the order
// chaptersOf gives.
std::vector<Gallery::State> everyChapter() {
    std::vector<Gallery::State> states;
    const Chapters chapters = Chapters::ofTables();
    for (const CurrentTab mode : {kNormalTab, kHardTab})
        for (const auto& [position, mapId] : chapters.chaptersOf(mode)) {
            // Entry 0 of the chapter's war order stands for the whole chapter, so a chapter
            // without wars would have nothing to open.
            const int warId = vxData->m_mMapWarOrder[mapId][0];
            // Hard chapters get a prefix meaning elite, which tells them from normal chapters in
            // the list of captions.
            states.push_back(Gallery::screen((mode == kHardTab ? "精英" : "") + vxData->m_mNetMapName[mapId]->name,
                                             [warId] { return WarSelectLayer::create(warId); }));
        }
    return states;
}

Gallery::State stage(const char* caption, int warId, int kind, bool canSweep, bool canFight) {
    return Gallery::screen(caption,
                           [=] { return MainQuestDialogLayer::create(warId, kind, nullptr, canSweep, canFight); });
}

// The goods are copied into the lambda, as the map passed in is a temporary. Being map keys, ids
// must differ: a second pair with the same id would be dropped.
Gallery::State box(const char* caption, std::map<int, int> goods, bool claims, bool locked) {
    return Gallery::screen(caption, [=] { return AccumulateShowReward::create(goods, claims, locked); });
}

// The function itself is passed, not its result, so the tables need not be loaded when this
// constant is initialised.
const Gallery::Page selection("WarSelectLayer", everyChapter);

const Gallery::Page mainQuest("MainQuestLayer",
                              {Gallery::screen("当前进度", [] { return MainQuestLayer::create(kNoWarId); }),
                               Gallery::screen("讨伐董卓", [] { return MainQuestLayer::create(501); })});

// The flags cover three of the four combinations: sweep and fight, neither, and fight alone.
const Gallery::Page dialog("MainQuestDialogLayer",
                           {stage("可扫荡", 104, MainQuestDialogLayer::kCampaignStage, true, true),
                            stage("未开启", 606, MainQuestDialogLayer::kCampaignStage, false, false),
                            stage("外传", 301, MainQuestDialogLayer::kEventStage, false, true)});

const Gallery::Page awards("WarGetItemsLayer",
                           {Gallery::screen("普通", [] { return WarGetItemsLayer::create(kNormalTab); }),
                            Gallery::screen("精英", [] { return WarGetItemsLayer::create(kHardTab); })});

// Reads the table inside the lambda and shows the first pack of the normal tab, so that award list
// must have at least one stage.
const Gallery::Page pack("WarGetItemBuyLayer", {Gallery::screen("礼包", [] {
                             return WarGetItemBuyLayer::create(vxData->m_mWarGetItemAward[kNormalTab]->stages[0]);
                         })});

// The first state only previews. The other two share their goods and differ in the last flag,
// which turns a claimable box into one not yet reached.
const Gallery::Page preview("AccumulateShowReward",
                            {box("预览", {{101, 1}, {801, 5}, {5001, 100}, {5002, 30000}}, false, false),
                             box("可领取", {{5001, 100}, {5013, 5}}, true, false),
                             box("未达成", {{5001, 100}, {5013, 5}}, true, true)});

} // namespace
