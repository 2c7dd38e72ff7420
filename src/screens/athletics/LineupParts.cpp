/*
 * Holds what several arena screens share: the name and look of a line-up, its row of faces, and
 * the reading of a fight from the player's side. Line-up numbers count from 1, while the arrays
 * behind them count from 0.
 */
#include "screens/athletics/LineupParts.h"

#include "data/ChessData.h"
#include "model/AthleticsDataManager.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"

namespace {

// Sides are told apart by nickname alone.
bool isReader(const Json::Value& side) { return jsonText(side, "nickname") == history->playerInfo->getName(); }

} // namespace

std::string lineupName(int number) { return Fmt("%s%d", LL("dezhenrong"), number); }

TextLook lineupLook(int number, const Vec2& anchor) {
    struct Colors {
        Color3B text;
        Color4B outline;
    };
    static constexpr Colors kColors[AthleticsDataManager::kLineups] = {
        {{235, 72, 64}, {23, 1, 3, 255}}, {{201, 137, 17}, {27, 18, 1, 255}}, {{207, 199, 11}, {23, 22, 1, 255}}};
    // The number must be from 1 to kLineups; it is not checked here.
    const auto& [text, outline] = kColors[number - 1];
    return {.size = 16, .color = text, .outline = outline, .anchor = anchor};
}

std::string formationName(const std::vector<int>& formations, int number) {
    // A number past the end of the list becomes id 0, but one below 1 is not caught.
    const int id = number <= std::ssize(formations) ? formations[number - 1] : 0;
    const NetPvpFormation* formation = vxData->m_mPvpFormation[id];
    return formation ? formation->name : "";
}

void addLineupFaces(Node* row, const std::vector<int>& heroIds, FaceFrame frame, const Vec2& place, float gap) {
    float x = place.x;
    for (const int heroId : heroIds) {
        SmallFaceSprite* face = uiAdd(row, SmallFaceSprite::create(heroId, frame, false), {x, place.y}, kAtLeft);
        x += face->getContentSize().width + gap;
    }
}

// A reader who is not the fighter is taken for the defender. The sides are references into the
// given JSON, which must outlive this object. The outcome relies on isAttacker being declared, and
// so set, before it.
AthleticsFight::AthleticsFight(const Json::Value& fight)
    : own(jsonMember(fight, isReader(jsonMember(fight, "fighterF")) ? "fighterF" : "defenderF")),
      other(jsonMember(fight, isReader(jsonMember(fight, "fighterF")) ? "defenderF" : "fighterF")),
      isAttacker(isReader(jsonMember(fight, "fighterF"))),
      outcome(isAttacker ? jsonCount(fight, "status") : -jsonCount(fight, "status")) {}
