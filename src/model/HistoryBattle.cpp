// The running battle: who stands where, whose turn it is, the weather.
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "core/ChessSound.h"
#include "core/Lookup.h"
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "ui/guide/GuideLayer.h"

namespace {

constexpr int kFineWeather = 1;

struct BattleArea {
    int isLimited, x1, y1, x2, y2;

    bool holds(const HistoryActor& general) const {
        return !isLimited || (general.cellX >= x1 && general.cellX <= x2 && general.cellY >= y1 && general.cellY <= y2);
    }
};

bool isVisible(const HistoryActor* general) { return general && general->hidden != 1; }
bool canAct(const HistoryActor* general) {
    return isVisible(general) && !general->action_finished() && !general->isHadSpecial(kConfused) &&
           !general->isHadSpecial(kAsleep);
}

template <class Condition>
int countOf(HistoryActor* const* list, int count, Condition condition) {
    return static_cast<int>(std::count_if(list, list + count, condition));
}

int countIn(HistoryActor* const* list, int count, const BattleArea& area) {
    return countOf(list, count,
                   [&](const HistoryActor* general) { return isVisible(general) && area.holds(*general); });
}

template <class Condition>
HistoryActor* findIn(HistoryActor* const* list, int count, Condition condition) {
    HistoryActor* const* end = list + count;
    HistoryActor* const* found = std::find_if(list, end, condition);
    return found == end ? nullptr : *found;
}

// Starts behind the present general and ends with him.
HistoryActor* nextActive(HistoryActor* const* list, int count, const HistoryActor* present) {
    HistoryActor* const* place = std::find(list, list + count, present);
    const int start = place == list + count ? 0 : static_cast<int>(place - list) + 1;
    HistoryActor* next = findIn(list + start, count - start, canAct);
    return next ? next : findIn(list, start, canAct);
}

// Rain, thunder and snow are heard.
int soundOfWeather(int weather) {
    static const std::map<int, int> sounds = {{3, 106}, {4, 105}, {5, 107}};
    return entryOf(sounds, weather);
}

} // namespace

int History::getBattleOwnNum(int area, int x1, int y1, int x2, int y2) {
    return countIn(ownBattleActors, ownBattleCount, {area, x1, y1, x2, y2});
}

int History::getBattleFriendNum(int area, int x1, int y1, int x2, int y2) {
    return countIn(friendBattleActors, friendBattleCount, {area, x1, y1, x2, y2});
}

int History::getBattleEnemyNum(int area, int x1, int y1, int x2, int y2) {
    return countIn(enemyBattleActors, enemyBattleCount, {area, x1, y1, x2, y2}) -
           getBattleAssistNum(area, x1, y1, x2, y2);
}

int History::getBattleAssistNum(int area, int x1, int y1, int x2, int y2) {
    const BattleArea limits{area, x1, y1, x2, y2};
    return countOf(enemyBattleActors, enemyBattleCount, [&](const HistoryActor* general) {
        return isVisible(general) && general->assistFlag && limits.holds(*general);
    });
}

int History::getActiveOwnNum() { return countOf(ownBattleActors, ownBattleCount, canAct); }

HistoryActor* History::getNextActiveOwn() { return nextActive(ownBattleActors, ownBattleCount, curActor); }
HistoryActor* History::getNextActiveFriend() { return nextActive(friendBattleActors, friendBattleCount, curActor); }
HistoryActor* History::getNextActiveEnemy() { return nextActive(enemyBattleActors, enemyBattleCount, curActor); }

HistoryActor* History::getNextDeadActor() {
    return findBattleActor([](HistoryActor* general) { return isVisible(general) && general->GetCurHp() < 1; });
}

HistoryActor* History::findBattleActor(const std::function<bool(HistoryActor*)>& condition) {
    if (HistoryActor* own = findIn(ownBattleActors, ownBattleCount, condition)) return own;
    if (HistoryActor* ally = findIn(friendBattleActors, friendBattleCount, condition)) return ally;
    return findIn(enemyBattleActors, enemyBattleCount, condition);
}

HistoryActor* History::FindActor(short actorId) {
    if (activeScreenId == kBattleScene || activeScreenId == kOnlineScene) return FindBattleActor(actorId);
    if (activeScreenId == kStoryScene)
        return findIn(storyActors, std::max(storyActorCount, 0),
                      [actorId](const HistoryActor* general) { return general && general->actorId == actorId; });
    const auto found = actorMap.find(actorId);
    return found == actorMap.end() ? nullptr : found->second;
}

HistoryActor* History::FindBattleActor(short actorId) {
    return findBattleActor([actorId](HistoryActor* general) { return general && general->actorId == actorId; });
}

HistoryActor* History::FindBattleRelationActor(HistoryActor* actor, int actorId) {
    return findBattleActor([=](HistoryActor* general) {
        return isVisible(general) && general->actorId == actorId && general->isSameCamp(actor);
    });
}

HistoryActor* History::FindOppoActor(HistoryActor* actor, int actorId) {
    return findBattleActor([=](HistoryActor* general) {
        return isVisible(general) && general->actorId == actorId && !general->isSameCamp(actor);
    });
}

HistoryActor* History::FindActorPosition(int x, int y) { return generalOnCell(x, y); }

HistoryActor* History::FindOwnActorPosition(HistoryActor* actor, int x, int y) {
    return generalOnCell(x, y, sideOfCamp(actor->camp));
}

HistoryActor* History::FindOppoActorPosition(HistoryActor* actor, int x, int y) {
    return isOnMap(x, y) ? generalOnCell(x, y, opponentsOfCamp(actor->camp)) : nullptr;
}

void History::updateWeather(int id, bool sound) {
    if (id == curAir) return;
    curAir = id;
    auto* screen = static_cast<BattleScreen*>(Chess::getInstance()->getScreenByID(kBattleScreen));
    if (screen && screen->infoLayer) screen->infoLayer->updataWeatherIcon();
    if (sound && soundOfWeather(id)) playSound(soundOfWeather(id));
}

void History::changeAir(int value) {
    updateWeather(value >= 0 ? kFineWeather : std::max(GetCurWeather(), kFineWeather), false);
}

int History::GetCurWeather() {
    const NetWarInfo* war = vxData->m_mNetWarInfo[curWarId];
    if (!war) return curAir;
    // The opening weather is chosen before the rounds begin to count.
    const IntMap& group = war->weather[std::max(curRound, 1)];
    if (group.empty()) return curAir;
    if (group[1] >= 1) return group[1];
    std::vector<int> candidates;
    for (const auto& [position, weather] : group)
        if (position >= 2) candidates.push_back(weather);
    return candidates.empty() ? curAir : candidates[rand() % candidates.size()];
}

void History::updateGuide() {
    if (guideActive) GuideLayer::getInstance()->updateGuide();
}
