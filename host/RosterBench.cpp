// Whether the roster opens as fast with many generals as with few.
#include "Bench.h"
#include "LaunchedGame.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "screens/roster/ActorListLayer.h"

namespace {

constexpr int kMany = 500, kFew = 30;
constexpr int kSampleHeroes = 30;
constexpr int kFirstCopy = 1000; // an actor id that the tables leave free

// The launched game, whose player may own so many copies of the sample's heroes.
class CrowdedGame : LaunchedGame {
public:
    CrowdedGame() {
        for (int index = 0; index < kMany; ++index) {
            addCopy(kFirstCopy + index, index);
            many[index] = kFirstCopy + index;
            if (index < kFew) few[index] = kFirstCopy + index;
        }
    }
    ~CrowdedGame() {
        history->ownHeroIndexList.clear();
        for (const auto& [position, actorId] : many) {
            delete history->actorMap.extract(actorId).mapped();
            delete vxData->m_mDicHero[actorId];
            vxData->m_mDicHero.erase(actorId);
        }
    }

    void openRoster(History::Ids& owned) {
        history->ownHeroIndexList.swap(owned);
        showOnce(ActorListLayer::create(kGeneralsRoster, true, 0));
        history->ownHeroIndexList.swap(owned);
    }

    History::Ids many, few;

private:
    static void addCopy(int actorId, int index) {
        auto* design = new ActorAttr(*vxData->m_mDicHero[index % kSampleHeroes]);
        design->id = static_cast<uint16_t>(actorId);
        vxData->m_mDicHero.slot(actorId) = design;
        HistoryActor* general = history->actorMap[actorId] = new HistoryActor;
        general->init(actorId);
        general->level = 1 + index * 37 % 79; // in no order
    }
};

const Bench roster("roster_ratio", "times", [] {
    CrowdedGame game;
    return Bench::ratio([&] { game.openRoster(game.many); }, [&] { game.openRoster(game.few); }, 1);
});

} // namespace
