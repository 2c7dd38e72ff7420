/*
 * Files a war's grade limits and open rounds in history, and draws the war's battlefield from the
 * vxData tables into a panel.
 */
#include "screens/pvp/PvpParts.h"

#include "data/ChessData.h"
#include "model/History.h"
#include "ui/kit/Kit.h"

// Counts are kept by grade, the list by grade - 1 from the highest down. Grades 3, 5, 3 give
// qualityLimitNum {3: 2, 5: 1} and heroLimitList {0: 4, 1: 2, 2: 2}. Both are cleared first, so no
// limit of an earlier war stays.
void limitGrades(const Json::Value& grades) {
    std::vector<int> places;
    history->qualityLimitNum.clear();
    for (const auto& [place, grade] : jsonIds(grades)) {
        places.push_back(grade - 1);
        ++history->qualityLimitNum[grade];
    }
    std::ranges::sort(places, std::greater());
    history->heroLimitList.clear();
    for (const int grade : places) history->heroLimitList.emplace(history->heroLimitList.size(), grade);
    history->defQualityNum = history->fightQualityNum = history->qualityLimitNum;
}

void addBattlefield(Node* panel, int warId, const BattlefieldLook& look) {
    constexpr const char* kFrame = "img_ui/pvp/map_frame.png";
    constexpr float kMargin = 120;
    constexpr uint8_t kFaded = 153;
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war) return log("war %d has no battlefield to show", warId);
    addLabel(panel, war->name,
             {.size = look.nameSize, .color = {103, 210, 30}, .outline = Color4B(17, 39, 2, 255), .anchor = kAtTop},
             look.name);

    Sprite* frame = addPicture(panel, kFrame, look.picture, kAtTop);
    frame->setScale(look.scale);
    const Size size = frame->getContentSize();
    if (Sprite* map = Sprite::create(getRespath(Fmt("img/HM/%d.jpg", war->map).c_str(), 0, 0))) {
        // The margin is cut off on all four sides, then the rest is stretched to the frame: of
        // 1000 by 800, 760 by 560 remain.
        const Size whole = map->getContentSize();
        const Size cut(whole.width - 2 * kMargin, whole.height - 2 * kMargin);
        map->setTextureRect({kMargin, kMargin, cut.width, cut.height});
        map->setScale(size.width / cut.width, size.height / cut.height);
        map->setOpacity(kFaded);
        addCentred(frame, map);
    }
    // The frame is drawn again over the map, whose edges would otherwise cover it.
    addPicture(frame, kFrame, middleOf(frame))->setName("battlefield");
}

void takeOpenKinds(const Json::Value& round) {
    // Without a "curRound" the -1 matches neither kind, and both count as closed.
    const int open = jsonInt(round, "curRound", -1);
    history->pvpOpenMap = {{0, open == 0}, {1, open == 1}};
}
