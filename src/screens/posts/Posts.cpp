/*
 * Answers questions about posts and records who holds them. A holder is noted twice, by post in
 * postHeroMap and as postId in the general, and bookPostHolder changes both together. Effects are
 * looked up by id and filtered by type.
 */
#include "screens/posts/Posts.h"

#include "core/Lookup.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

constexpr int kGroupOfEffects = 999;
constexpr int kToldTypes[] = {251, 321, 322, 426, 441, 442, 457, 501, 502};

// Does nothing for an id without a general, as when a post is vacant.
void holdPost(int heroId, int postId) {
    const auto general = history->actorMap.find(heroId - 1);
    if (general == history->actorMap.end()) return;
    general->second->postId = postId;
    general->second->UpdataGoodEffect(1);
}

} // namespace

std::string postPicture(const std::string& name) { return "img_ui/guanjie/" + name + ".png"; }

const NetPostConsume& postCost(int tier) {
    static const NetPostConsume kNone;
    const NetPostConsume* cost = vxData->m_mPostConsume[tier];
    return cost ? *cost : kNone;
}

int postHolder(int postId) { return entryOf(history->postHeroMap, postId); }

// If general 7 moves from post 2 to post 5, held by 9, then 9 gets postId 0, post 2 becomes 0, and
// post 5 and general 7 are joined.
void bookPostHolder(int postId, int heroId) {
    holdPost(postHolder(postId), 0);
    for (auto& [other, holder] : history->postHeroMap)
        if (heroId > 0 && holder == heroId) holder = 0;
    history->postHeroMap[postId] = heroId;
    holdPost(heroId, postId);
}

std::vector<const Seid*> toldPostEffects(const IntMap& effects) {
    std::vector<const Seid*> told;
    const auto tell = [&told](const Seid* effect) {
        if (effect && std::ranges::count(kToldTypes, effect->type)) told.push_back(effect);
    };
    for (const auto& [place, id] : effects) {
        const Seid* effect = vxData->m_mSeid[id];
        // Groups are opened one level deep.
        if (effect && effect->type == kGroupOfEffects)
            for (const int member : effect->para) tell(vxData->m_mSeid[member]);
        else
            tell(effect);
    }
    return told;
}
