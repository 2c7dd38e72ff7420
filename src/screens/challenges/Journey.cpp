/*
 * Looks up the journey's maps, stages and rewards in the game's tables and the player's progress,
 * and sends the chosen plan to the server. The stage functions fit together: journeyStages gives
 * the war ids of a difficulty, uncollectedStages keeps those still waiting, and rewardsOfStages
 * adds up their goods.
 */
#include "screens/challenges/Journey.h"

#include "data/JourneyRules.h"
#include "model/PassInfoTool.h"

std::vector<const NetMapName*> journeyMaps() {
    constexpr int kJourneyMapType = 8;
    std::vector<const NetMapName*> maps;
    for (const auto& [_, map] : vxData->m_mNetMapName)
        if (map && map->maptype == kJourneyMapType) maps.push_back(map);
    return maps;
}

// Relies on consecutive map ids: mapId - 1 is the difficulty before.
bool isJourneyMapAvailable(int mapId) {
    return mapId == kFirstJourneyMap || PassInfoTool::getInstance()->isMapPassWar(mapId - 1);
}

JourneyStages journeyStages() {
    JourneyStages stages;
    for (int row = 0; row < std::ssize(vxData->m_mThousandWarIds); ++row) {
        const int warId = vxData->m_mThousandWarIds[row][0];
        // Wars with a negative difficulty are left out, and a difficulty without stages gets no
        // entry.
        if (const int difficulty = journeyDifficultyOf(warId); difficulty >= 0) stages[difficulty].push_back(warId);
    }
    return stages;
}

std::vector<int> uncollectedStages(const std::vector<int>& warIds) {
    const PassInfoTool* progress = PassInfoTool::getInstance();
    std::vector<int> waiting;
    // receiveGoods is a mark within the war ids: at 105, the won stages 104 and 105 count as
    // collected and only 106 waits.
    for (const int warId : warIds)
        if (progress->spacialWeekEvent(warId) && warId > progress->receiveGoods) waiting.push_back(warId);
    return waiting;
}

// Counts of the same goods add up: rewards {5, 10} and {5, 20} give 30 of id 5.
std::map<int, int> rewardsOfStages(const std::vector<int>& warIds) {
    std::map<int, int> goods;
    for (const int warId : warIds)
        if (const NetWarInfo* war = vxData->m_mNetWarInfo[warId])
            for (const auto& [_, reward] : war->reward) goods[reward[0]] += reward[1];
    return goods;
}

void sendJourneyPlan(Node* screen, int mapId, std::function<void()> planned) {
    const auto answered = [planned = std::move(planned)](const Json::Value& result) {
        // A reply without the field leaves the old plan and skips the callback. Otherwise the plan
        // is stored first, so that the callback can read it.
        if (jsonMember(result, "expeditionTypePlan").isNull()) return;
        PassInfoTool::getInstance()->expeditionTypePlan = jsonInt(result, "expeditionTypePlan");
        planned();
    };
    ITools::getInstance()->call("setPlanExpeditionType", NetForm::ofPlayer().add("type", mapId), screen, answered);
}

void addJourneyCloseButton(Node* panel, Press press, std::function<void()> close) {
    const Size size = panel->getContentSize();
    addButton(panel, "close", {.picture = kCross, .press = press, .anchor = kAtTopRight},
              {size.width - 10, size.height - 10}, std::move(close));
}

void addScrolledContent(Node* panel, Node* content, const Size& window, const Vec2& place) {
    ScrollView* view = uiAdd(panel, ScrollView::create(window, content), place, kAtBottomLeft);
    view->setName("scroll");
    view->setDirection(ScrollView::Direction::VERTICAL);
    // A window 300 high over content of 500 gives -200, which brings the upper edges together.
    view->setContentOffset({0, window.height - content->getContentSize().height});
}
