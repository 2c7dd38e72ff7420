#pragma once

#include "screens/rankings/RankBoard.h"

// An entry of the city war's rankings: a player or a guild, and how many strongpoints he holds in
// large, middle and small cities.
struct RankDataElem1 {
    void loadJson(const Json::Value& record);

    int rank = 0;
    std::string nickName;
    std::array<int, 3> scores{};
};

// Its columns, for the rows of the list and for the own line below them. Its origin is the left
// edge of the list, at the height of the texts.
class DefendRankLine : public Node {
public:
    static constexpr float kColumnX[] = {48, 183, 413};
    // rankShift: of the rank's medal from the texts.
    static DefendRankLine* create(const char* rankNode, const char* nameNode, float rankShift) {
        return createRef<DefendRankLine>(rankNode, nameNode, rankShift);
    }
    using Node::init;
    bool init(const char* rankNode, const char* nameNode, float rankShift);
    void show(const RankDataElem1& entry);

private:
    Label* rankLab = nullptr;
    Label* unranked = nullptr;
    Label* nameLab = nullptr;
    std::array<Label*, 3> numLabs{};
};
