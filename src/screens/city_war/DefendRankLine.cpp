/*
 * Reads a ranking entry from JSON and writes it into a row of labels. init() makes the labels
 * once, and show() may fill them again for another entry, so it sets each text and both signs of
 * rank anew.
 */
#include "screens/city_war/DefendRankLine.h"

#include "screens/city_war/CityData.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kIconsX = 403, kScoresX[] = {358, 442, 524};

} // namespace

void RankDataElem1::loadJson(const Json::Value& record) {
    // A field that is missing keeps what the entry had, so an empty record leaves rank 0, no name
    // and zero scores.
    rank = jsonInt(record, "rank", rank);
    if (jsonMember(record, "nickname").isString()) nickName = jsonText(record, "nickname");
    for (int size = 0; size < std::ssize(scores); ++size)
        scores[size] = jsonInt(record, Fmt("score%d", size + 1).c_str(), scores[size]);
}

bool DefendRankLine::init(const char* rankNode, const char* nameNode, float rankShift) {
    if (!Node::init()) return false;
    rankLab = addRankMark(this, {kColumnX[0], rankShift});
    unranked = addLabel(this, LL("weishangbang"), {.color = kRankScoreColor}, {kColumnX[0], 0});
    nameLab = addLabel(this, "", {}, {kColumnX[1], 0});
    addPicture(this, cityWarPicture("smallicon_city"), {kIconsX, 0}); // one before each number
    for (int size = 0; size < std::ssize(numLabs); ++size) {
        numLabs[size] = addLabel(this, "", {.color = kRankScoreColor}, {kScoresX[size], 0});
        numLabs[size]->setName(Fmt("numLab%d", size + 1));
    }
    rankLab->setName(rankNode);
    nameLab->setName(nameNode);
    return true;
}

void DefendRankLine::show(const RankDataElem1& entry) {
    showRank(rankLab, nameLab, entry.rank);
    // The medal and the words for no rank share one column: rank 0 shows the words, rank 1 the
    // medal.
    rankLab->setVisible(entry.rank > 0);
    unranked->setVisible(entry.rank <= 0);
    nameLab->setString(entry.nickName);
    for (int size = 0; size < std::ssize(numLabs); ++size) numLabs[size]->setString(std::to_string(entry.scores[size]));
}
