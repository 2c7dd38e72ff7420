// A player who taps, drags and presses the back key at random. He knows no screen by name, so
// he covers all that the city and the gallery open. What he has done must still be there at the next login, and the
// server must grant what the screens offer him. VX_ACTIONS says how much he does in all, VX_SEED gives him other dice.
#include <random>

#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/MapView.h"
#include "core/Chess.h"
#include "core/YxSprite.h"
#include "server/Veteran.h"
#include "tests/Settings.h"
#include "tests/gallery/GalleryStates.h"

namespace {

#if __has_feature(address_sanitizer)
constexpr int kUsualActions = 5000;
#else
constexpr int kUsualActions = 600;
#endif
constexpr int kLeastActions = 12; // from one state
constexpr int kCityActions = 150; // then the city is opened anew, in case he has left the game
// The most frames that he only looks on. A battle takes no command while a blow is played.
constexpr int kPause = 40, kBattlePause = 300;

bool takesTaps(Node* node) {
    if (auto* item = dynamic_cast<MenuItem*>(node)) return item->isEnabled();
    if (auto* widget = dynamic_cast<Widget*>(node)) return widget->isTouchEnabled();
    // Icons and rows listen by themselves.
    return dynamic_cast<TableViewCell*>(node) || dynamic_cast<YxSprite*>(node) ||
           (dynamic_cast<EventDelegate*>(node) && !dynamic_cast<Layer*>(node));
}

// Whether he lacks gold, goods, generals or a level, as he may. What a screen counts, such as stars and tries, it
// knows.
bool tellsOfWant(const std::string& refusal) { return refusal.ends_with("不足。") && !refusal.ends_with("数不足。"); }

// Some buttons stay active on purpose: their screens, and what they may be refused.
constexpr std::pair<const char*, const char*> kActiveOnPurpose[] = {
    // All members have one list, and learn from the server what their position allows.
    {"GuildMemberTableView", "只有团长和副团长才能这样做。"},
    {"GuildMemberTableView", "只能踢出职位比您低的成员。"},
    {"GuildMemberTableView", "团长须先将职位交给他人。"},
    {"GuildMemberTableView", "请先将团长之位交给他人。"},
    // The faces above the button tell which generals are missing.
    {"TreasureTransformLayer", "所需武将尚未集齐。"},
    // Once the round is over, everybody may ask for a reward, whatever his rank.
    {"OperateConsumptionRankingLayer", "尚未达成领取条件。"},
    // A chest shines as long as the week's draws suffice, also when it has been opened.
    {"ShoppingMallLayer", "此宝箱本周已领取。"},
    {"SjtbLayer", "此宝箱本周已领取。"},
    // The counter above the price tells that he has bought all that he may.
    {"VipShopLayer", "已达到购买上限。"},
};

bool mayBeRefused(const std::string& screens, const std::string& refusal) {
    return tellsOfWant(refusal) || std::ranges::any_of(kActiveOnPurpose, [&](const auto& button) {
               return screens.find(button.first) != std::string::npos && refusal.ends_with(button.second);
           });
}

class RandomPlay : public GalleryStates {
protected:
    // isOffered: by the server, all that he sees. Much in the gallery is made up.
    void play(const std::string& from, int actions, bool isOffered) {
        // Written at once: it must be there after a crash.
        std::printf("%d actions from %s\n", actions, from.c_str());
        std::fflush(stdout);
        dice.seed(static_cast<unsigned>(std::hash<std::string>()(from) + setting("VX_SEED", 1)));
        srand(dice());
        for (int i = 0; i < actions && !director->isEnded(); ++i) {
            const std::string screens = screensBelow(scene);
            const size_t heard = logged.size();
            act();
            pass(below(8) ? below(4) : below(kernel->getCurrentScreen() ? kBattlePause : kPause));
            if (!waitEnds()) {
                picture(Fmt("endless-wait-%d", GetParam()));
                FAIL() << "The wait does not end: " << from << ", action " << i << testing::PrintToString(logged);
            }
            for (size_t line = heard; isOffered && line < logged.size(); ++line)
                if (logged[line].find(" is refused: ") != std::string::npos && !mayBeRefused(screens, logged[line]))
                    ADD_FAILURE() << from << ", action " << i << ", on" << screens << ": " << logged[line];
        }
    }

private:
    int below(size_t limit) { return static_cast<int>(dice() % limit); }
    Vec2 anywhere() { return Vec2(below(director->getWinSize().width), below(director->getWinSize().height)); }

    static std::string screensBelow(const Node* node) {
        if (!node->isVisible()) return "";
        const auto* layer = dynamic_cast<const YxLayer*>(node);
        std::string names = layer ? std::string(" ") + layer->className() : "";
        for (const Node* child : node->getChildren()) names += screensBelow(child);
        return names;
    }

    void collectTargets(Node* node, std::vector<Vec2>& targets) {
        if (!node->isVisible()) return;
        if (takesTaps(node) && Rect(Vec2(), director->getWinSize()).containsPoint(centreOf(node)))
            targets.push_back(centreOf(node));
        for (Node* child : node->getChildren()) collectTargets(child, targets);
    }

    // On whatever lies on top, what he has tapped least there: so he gets further than by chance.
    Vec2 target() {
        constexpr int kOfScene = 4; // what it adds later are dialogs over all screens
        std::vector<Node*> roots = scene->getChildren();
        roots.insert(roots.begin() + kOfScene, container->getChildren().begin(), container->getChildren().end());
        std::vector<Vec2> targets;
        while (targets.empty() && !roots.empty()) {
            collectTargets(roots.back(), targets);
            if (targets.empty()) roots.pop_back();
        }
        if (targets.empty()) return anywhere();
        const std::string screen = screensBelow(roots.back());
        const auto taps = [&](const Vec2& point) -> int& {
            return tapped[{screen, static_cast<int>(point.x), static_cast<int>(point.y)}];
        };
        std::ranges::shuffle(targets, dice);
        const Vec2 chosen = *std::ranges::min_element(targets, {}, taps);
        ++taps(chosen);
        return chosen;
    }

    // Taps all over the map seldom select a general, let alone move him and strike.
    Vec2 nearGeneral(const DList<BattleActor>& units) {
        const HistoryActor* general = units.elementAt(below(units.size()))->actor;
        const auto aside = [this] { return below(3) ? 0 : below(5) - 2; };
        const int x = general->cellX + aside(), y = general->cellY + aside();
        history->CheckPos(general->cellX, general->cellY);
        return nodePoint(cellCorner(x, y), kHalfCell, kHalfCell);
    }

    void act() {
        const auto& screens = container->getChildren();
        for (Node* screen : screens) {
            if (!dynamic_cast<Gallery*>(screen)) continue;
            // Its tabs lead on to other states. A screen above it may let taps through.
            screen->setVisible(screen == screens.back());
            if (screen->isVisible()) changesOneSide();
        }

        const BattleScreen* battle = BattleScreen::current();
        if (battle && battle->controler.units.size() > 0 && below(2))
            return touch(nearGeneral(battle->controler.units));
        const int kind = below(20);
        if (kind == 0 && below(5) == 0) return pressBack(); // it offers to end the game, and he soon accepts
        if (kind <= 2) return drag(target(), anywhere(), 3);
        if (kind == 3) return hold(target());
        touch(kind <= (kernel->getCurrentScreen() ? 11 : 6) ? anywhere() : target());
    }

    // Drawing costs more than all the rest, and most of what he does needs none.
    void touch(const Vec2& point) {
        if (below(8) == 0) return tap(point);
        EventDispatcher* fingers = director->getEventDispatcher();
        fingers->touchBegan(0, point);
        pass(1);
        fingers->touchEnded(0, point);
        pass(1);
    }

    void hold(const Vec2& point) {
        press(point);
        pass(35);
        release(point);
    }

    std::mt19937 dice;
    std::map<std::tuple<std::string, int, int>, int> tapped; // a screen, and a point on it
};

TEST_P(RandomPlay, NeitherCrashesNorWaitsForEver) {
    const int seed = setting("VX_SEED", 1), all = setting("VX_ACTIONS", kUsualActions), actions = all / kShares;
    SCOPED_TRACE(Fmt("VX_SEED=%d VX_ACTIONS=%d", seed, all));
    const int inCity = std::getenv("VX_STATES") ? 0 : actions / 4;
    for (int done = 0; done < inCity && !HasFatalFailure(); done += kCityActions) {
        relaunch();
        enterVeteransCity();
        ASSERT_TRUE(until([&] { return !container->getChildren().empty(); }));
        ASSERT_NO_FATAL_FAILURE(closeOffers());
        play(Fmt("the city, %d.%d", GetParam(), done), std::min(kCityActions, inCity - done), true);
    }

    // Few actions reach only some of the states.
    std::vector<std::string> states = statesOfShare(GetParam());
    std::shuffle(states.begin(), states.end(), std::mt19937(seed));
    states.resize(std::min<size_t>(states.size(), (actions - inCity) / kLeastActions));
    for (const std::string& state : states) {
        relaunch();
        open(state);
        ASSERT_NO_FATAL_FAILURE(play(state, (actions - inCity) / static_cast<int>(states.size()), false));
    }
}
INSTANTIATE_SHARES(RandomPlay);

} // namespace
