/*
 * Shows the windows for sweeping wars: the prompt with and without free sweeps, the main quest's
 * sweep list, the prompt for sweeping all, and the choice of a garrison. The sweep list is built
 * from JSON, either empty or with a queue under way.
 */
#include "gallery/Gallery.h"

#include "screens/campaign/ActorStationSelectLayer.h"
#include "screens/campaign/Chapters.h"
#include "screens/campaign/MainQuestSweepLayer.h"
#include "screens/campaign/SweepAllPromptLayer.h"
#include "screens/campaign/SweepPromptLayer.h"
#include "screens/campaign/Sweeps.h"

namespace {

// Measured against curTime, war 101 was due 10000 earlier and has status 1, while 102 is due in
// 50000 and 501 in 170000, both with status 0.
constexpr const char* kQueue = R"({"waitWarIDs": {"curTime": 1000000, "data": {
    "101": {"resultTime": 990000, "status": 1, "count": 1}, "102": {"resultTime": 1050000, "status": 0, "count": 1},
    "501": {"resultTime": 1170000, "status": 0, "count": 1}}}})";

Layer* promptWithoutFreeSweeps() {
    const int used = history->getVipSweepWarNum();
    // Adding what is left to what is used takes up the whole allowance: with 1 used and 2 left,
    // the count becomes 3.
    history->setVipSweepWarNum(used + freeSweepsLeft());
    Layer* prompt = SweepPromptLayer::create(nullptr);
    // The prompt is already built, so the real count can come back without changing how it was
    // made.
    history->setVipSweepWarNum(used);
    return prompt;
}

Gallery::State chapters(const char* caption, const char* result, CurrentTab mode) {
    return Gallery::screen(caption, [=] { return MainQuestSweepLayer::create(parseJson(result), nullptr, mode); });
}

const Gallery::Page prompt("SweepPromptLayer",
                           {Gallery::screen("免费", [] { return SweepPromptLayer::create(nullptr); }),
                            Gallery::screen("讨伐券", promptWithoutFreeSweeps)});

const Gallery::Page idle("MainQuestSweepLayer", {chapters("普通", "{}", kNormalTab), chapters("精英", "{}", kHardTab),
                                                 chapters("挂机中", kQueue, kNormalTab)});

const Gallery::Page hangUp("SweepAllPromptLayer",
                           {Gallery::screen("外传", [] { return SweepAllPromptLayer::create(nullptr); })});

const Gallery::Page garrison("ActorStationSelectLayer", {Gallery::screen("第一章", [] {
                                 return ActorStationSelectLayer::create(Chapters::ofTables().chapterRecords[1]);
                             })});

} // namespace
