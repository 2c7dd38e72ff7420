// How far the player is in the modes: the journey's stages, posts.
#include "data/ChessData.h"
#include "data/PostRules.h"
#include "model/History.h"
#include "model/JsonFields.h"

// Anything but an object leaves the earlier progress in place.
void History::setQianLiMap(Json::Value progress) {
    if (progress.isObject()) qianLiMap = jsonIdGroups(progress);
}

int History::getPostLv() {
    Ids steps;
    for (const auto& [lv, row] : vxData->m_mPostLv) steps[lv] = row->exp;
    return postLevelOf(steps, postExp);
}

// Adds the steps up to and including the one after the present level: with steps 10, 20, 30 for
// levels 1 to 3, level 1 gives 30. At the last level it is the sum of all.
int History::getPostMaxExp() {
    const int level = getPostLv();
    int total = 0;
    for (const auto& [lv, row] : vxData->m_mPostLv) {
        total += row->exp;
        if (lv > level) break;
    }
    return total;
}

void History::handlePostData() {
    openPosts.clear();
    postHeroMap.clear();
}
