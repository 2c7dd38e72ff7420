/*
 * Builds the record of the star-and-track war from the server's event and keeps it up to date from
 * later replies. Experience decides which levels of the two reward tracks are reachable, and
 * stars, won or bought, count towards the chests. The loading order matters: levels by experience
 * come before the tracks, the tracks before the marks of what was received, and takeStars last, as
 * it works out what is reachable.
 */
#include "screens/event_wars/ActivityBattleData.h"

#include "core/Lookup.h"
#include "model/JsonFields.h"

namespace {

constexpr int kStarsOfWar = 3;

} // namespace

std::shared_ptr<ActivityBattleData> ActivityBattleData::of(const Json::Value& event) {
    if (!jsonMember(event, "orderStatu").isInt()) return nullptr;
    auto data = std::make_shared<ActivityBattleData>();
    data->exp = jsonCount(event, "exp");
    data->time = jsonInt(event, "time");
    data->lv = jsonLevel(event, "lv");
    data->payId = jsonText(event, "order");
    // The server maps level to experience; this turns it round for loadTrack. {1: 0, 2: 100}
    // becomes {0: 1, 100: 2}.
    for (const auto& [level, needed] : jsonIds(jsonMember(event, "expLv"))) data->expLevels[needed] = level;
    data->loadWars(event);
    data->rewardTracks[kNormal].isOpen = true;
    data->rewardTracks[kHigh].isOpen = jsonInt(event, "orderStatu") > 0;
    data->loadTrack(kNormal, jsonMember(event, "normal"));
    data->loadTrack(kHigh, jsonMember(event, "hight"));
    data->takeReceived(event);
    data->stars.price = jsonCount(event, "star_gold");
    data->takeStars(event);
    return data;
}

void ActivityBattleData::loadWars(const Json::Value& event) {
    for (const auto& [_, warId] : jsonIds(jsonMember(event, "warIDs"))) {
        const std::string name = std::to_string(warId);
        ActivityBattleWarData& war = wars.emplace_back();
        war.warId = warId;
        const Json::Value& progress = jsonMember(jsonMember(event, "curWarID"), name.c_str());
        // Held between 0 and 3, so that a war cannot add more than its share of mostStars.
        war.star = std::clamp(jsonInt(progress, "star"), 0, kStarsOfWar);
        war.openedBoxes = jsonIdSet(jsonMember(progress, "box"));
        int box = 0;
        for (const Json::Value& content : jsonNumbered(jsonMember(jsonMember(event, "box"), name.c_str()))) {
            // Chests are numbered from 1 by their order. One without goods still uses up its
            // number but gets no entry, and of several goods the last one stays.
            ++box;
            for (const Json::Value& goods : jsonMember(content, "goods"))
                war.boxGoods[box] = {jsonInt(goods, "goodID"), jsonCount(goods, "count")};
        }
    }
}

void ActivityBattleData::loadTrack(Track track, const Json::Value& levels) {
    int index = -1;
    for (const Json::Value& row : jsonNumbered(levels)) {
        // Counted before the test, so a row that is no object leaves a gap and the later levels
        // keep their numbers.
        ++index;
        if (!row.isObject()) continue;
        ActivityBattleRewardData::Level& level = rewardTracks[track].levels[index];
        if (jsonMember(row, "exp").isInt()) level.needExp = jsonCount(row, "exp");
        // A level without needed experience looks up -1, so that it is not taken for one that
        // begins at 0.
        level.showLevel = entryOf(expLevels, level.needExp.value_or(-1));
        // Goods without an id are left out.
        for (const Json::Value& goods : jsonMember(row, "goods"))
            if (const int goodsId = jsonInt(goods, "goodID")) level.goods[goodsId] = jsonCount(goods, "count");
    }
}

void ActivityBattleData::markReachable(ActivityBattleRewardData& track) const {
    // All three must hold. With 200 needed, 200 experience is enough, but not on a track that is
    // still closed.
    for (auto& [_, level] : track.levels) level.isReachable = track.isOpen && level.needExp && exp >= *level.needExp;
}

void ActivityBattleData::openHighTrack() {
    rewardTracks[kHigh].isOpen = true;
    markReachable(rewardTracks[kHigh]);
}

void ActivityBattleData::takeReceived(const Json::Value& reply) {
    // The server counts levels from 1 and the record from 0, so its 3 marks level 2. Numbers
    // without a level are passed over, and no mark is ever taken back here.
    for (const auto& [track, member] : {std::pair{kNormal, "normalStatu"}, {kHigh, "hightStatu"}})
        for (const auto& [number, _] : jsonIdSet(jsonMember(reply, member)))
            if (const auto level = rewardTracks[track].levels.find(number - 1);
                level != rewardTracks[track].levels.end())
                level->second.isReceived = true;
}

void ActivityBattleData::takeStars(const Json::Value& reply) {
    // The old value serves as the default, so a reply may leave out what has not changed.
    stars.buyNum = jsonInt(reply, "buyStar", stars.buyNum);
    // Adds to the opened chests, so a reply that names only the new one keeps the others.
    stars.boxStar.merge(jsonIdSet(jsonMember(reply, "boxStar")));
    exp = jsonCount(reply, "exp", exp);
    // Has to follow the new experience, on which the marks depend.
    for (ActivityBattleRewardData& track : rewardTracks) markReachable(track);
}

int ActivityBattleData::mostStars() const { return kStarsOfWar * static_cast<int>(wars.size()); }

int ActivityBattleData::starTotal() const {
    int total = stars.buyNum;
    for (const ActivityBattleWarData& war : wars) total += war.star;
    // Two wars allow 6 stars: with 2 and 2 won and 3 bought the sum is 7, and 6 is returned.
    return std::min(total, mostStars());
}
