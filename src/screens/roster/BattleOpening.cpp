#include "screens/roster/BattleOpening.h"

#include "model/ServerRecords.h"

namespace {

constexpr size_t kLeastBoxSlots = 5;

} // namespace

std::map<int, int> bothLineUps(const std::map<int, int>& own, const std::map<int, int>& opponents) {
    std::map<int, int> places;
    const auto addSide = [&places](const std::map<int, int>& side, int firstPlace) {
        for (const auto& [index, heroId] : side)
            if (index >= 0 && index < kLineUpPlaces && vxData->m_mDicHero[heroId - 1])
                places[firstPlace + index] = heroId;
    };
    addSide(own, 0);
    addSide(opponents, kLineUpPlaces);
    return places;
}

std::map<int, int> listedHeroes(const Json::Value& generals) {
    std::map<int, int> heroes;
    if (!generals.isArray()) return heroes;
    for (Json::ArrayIndex index = 0; index < generals.size(); ++index)
        if (const int heroId = jsonCount(generals[index], "heroID")) heroes[index] = heroId;
    return heroes;
}

void forgetBattleComments() {
    for (const auto& [round, comments] : history->barrageMap)
        for (BattleBarrageInfo* comment : comments) delete comment;
    history->barrageMap.clear();
}

void takeBattleComments(const Json::Value& barrage) {
    if (!barrage.isObject()) return;
    for (const std::string& round : barrage.getMemberNames())
        for (const Json::Value& record : barrage[round]) {
            auto* comment = new BattleBarrageInfo;
            comment->loadJson(record);
            history->barrageMap[std::atoi(round.c_str())].push_back(comment);
        }
}

void dealRewardBoxes(const Json::Value& boxes) {
    history->boxSlotMap.clear();
    history->boxGoodsMap.clear();
    if (boxes.isObject())
        for (const std::string& box : boxes.getMemberNames())
            for (const Json::Value& goods : boxes[box])
                if (jsonMember(goods, "goodID").isInt() && jsonMember(goods, "count").isInt())
                    history->boxGoodsMap[std::atoi(box.c_str())][jsonInt(goods, "goodID")] = jsonCount(goods, "count");

    std::vector<int> left;
    for (const auto& [box, goods] : history->boxGoodsMap) left.push_back(box);
    left.resize(std::max(left.size(), kLeastBoxSlots)); // 0 is an empty slot
    for (int slot = 1; !left.empty(); ++slot) {
        const auto drawn = left.begin() + std::rand() % left.size();
        history->boxSlotMap[slot] = *drawn;
        left.erase(drawn);
    }
}

void takeGuildBosses(const Json::Value& result) {
    history->guildBossData = Json::Value();
    for (const Json::Value& fight : jsonMember(result, "fightInfo")) {
        if (jsonInt(fight, "warID") != history->curWarId) continue;
        history->guildBossData["fightInfoTime"] = static_cast<double>(jsonLong(fight, "fightTime"));
        break;
    }
    history->guildBossData["bosses"] = jsonMember(result, "bosses");
}
