// How far the player is in the modes: the journey's stages, posts.
#include "data/ChessData.h"
#include "model/History.h"
#include "model/JsonFields.h"

void History::setQianLiMap(Json::Value progress) {
    if (progress.isObject()) qianLiMap = jsonIdGroups(progress);
}

int History::getPostLv() {
    // Each level's experience counts on top of those before it.
    int level = 1;
    int needed = 0;
    for (const auto& [lv, row] : vxData->m_mPostLv) {
        needed += row->exp;
        if (needed > postExp) return level;
        level = lv;
    }
    return level;
}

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
