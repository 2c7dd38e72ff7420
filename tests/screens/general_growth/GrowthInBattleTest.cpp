// What the detail screen sells is there in the next battle, on the general's card and after a login.
#include "model/CombatPower.h"
#include "model/GeneralLimits.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/roster/RosterMode.h"
#include "server/SampleWars.h"
#include "tests/battle/BattleTest.h"
#include "ui/kit/Kit.h"

namespace {

using Details = ActorDetailsLayer;

constexpr int kMaChao = 8, kHisVice = 7; // the veteran's main general
constexpr int kWar = 201;

// Equality compares all the fields, so two equal records mean the same abilities, life and combat
// power.
struct Figures {
    std::array<int, kFiveAbilities> abilities{};
    int life = 0;
    int combatPower = 0;
    bool operator==(const Figures&) const = default;
};

// Each raise is bought on a page of the detail screen and then measured in a drill war. The
// figures of one fight are the yardstick for the next, so the order of the steps in the test
// matters.
class GrowthInBattle : public BattleTest {
protected:
    // General ids count from 1, the map from 0. He is looked up at each call, so no reference has
    // to outlive the login that ends a fight.
    static HistoryActor& him() { return *history->actorMap.at(kMaChao - 1); }

    void open(Details::Page page) {
        Details* details = Details::create(kMaChao, nullptr, {}, false, kGeneralsRoster);
        openScreen(details);
        details->updateCurScenesShow(page);
        frames();
    }
    void press(std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) {
            // Searches only the topmost child of the container, so that a pop-up's button is
            // pressed and not one of the same name beneath it.
            tapOn(button, container->getChildren().back());
            ASSERT_TRUE(untilAnswered());
            run(70); // the screen takes one agreed price a second
        }
    }
    void slideToEnd(const std::string& name) {
        const Node* slider = find(name);
        // Stops 0.1 short of the right edge, so that the tap still falls inside the slider.
        tap(slider->convertToWorldSpace({slider->getContentSize().width - 0.1f, middleOf(slider).y}));
    }

    // Of his unit at the player's first command, in a war that the server has let him into.
    Figures fight() {
        // Combat power is read from the general before the war, abilities and life from his unit
        // during it.
        Figures figures{.combatPower = shownCombatPower(him())};
        application->removeAllFunctionLayer();
        startWarOfTables(kWar, {kMaChao}, Entry::drill);
        EXPECT_TRUE(untilAnswered());
        skipStory();
        // Throws because a function that returns a value cannot use ASSERT, and reading the unit
        // without a battle would make no sense.
        if (!runUntil(awaitsPlayer)) throw std::runtime_error("the battle has not begun");
        HistoryActor& unit = *unitOf(him()).actor;
        for (int ability = 0; ability < kFiveAbilities; ++ability)
            figures.abilities[ability] = unit.getRealAbility(ability, true, true, -1, -1, -1, false, false);
        figures.life = unit.GetCurHp();
        kernel->removeAllScreen();
        kernel->OnTimer();
        // The login comes last, so the next purchase starts from what the server has kept.
        logInVeteran();
        return figures;
    }
};

TEST_F(GrowthInBattle, EveryWayOfRaisingAGeneralMakesHisUnitStronger) {
    Figures figures = fight();
    const auto expectRise = [&](const char* cause, int ability) {
        // The new fight runs first, then its figures take the place of the old ones, which become
        // the former. Each cause is thus compared with the state just before it, not with the
        // start.
        const Figures former = std::exchange(figures, fight());
        EXPECT_GT(figures.abilities[ability], former.abilities[ability]) << cause;
        EXPECT_GT(figures.combatPower, former.combatPower) << cause;
        EXPECT_EQ(shownCombatPower(him()), figures.combatPower) << cause << ", after a login";
    };

    // Copied now, because expectRise overwrites the figures.
    const int life = figures.life;
    open(Details::kAscend);
    press({"levelUp"});
    slideToEnd("slider");
    press({"menuSureItem", "confirm"});
    expectRise("levels", kPower);
    EXPECT_GT(figures.life, life);

    open(Details::kTrainingBooks);
    slideToEnd("ptrSlider13");
    press({"useMenuItem"});
    expectRise("books", kDefence);

    open(Details::kAscend);
    const HistoryGoods& weapon = *him().equipSlots.at(kWeaponSlot);
    // One purchase for each level still missing: from 7 with a limit of 10 it would be three. The
    // limit belongs to the weapon and is not written into the test.
    for (int level = weapon.getLevel(); level < weapon.GetMaxLv(); ++level) press({"upgrade3", "confirm"});
    expectRise("a raised weapon", kPower);
    open(Details::kAscend);
    press({"advance3", "confirm"});
    expectRise("an advanced weapon", kPower);

    open(Details::kEffects);
    for (int time = 0; time < 2; ++time) // a main general buys it first and places it then
        press({"effectSlot0_0", "seid1", "confirm", "confirm"});
    expectRise("an effect", kExplosion);

    open(Details::kOutfits);
    press({"jhMenuItem"});
    EXPECT_EQ(him().getHistoryImageFight(true), 508);
    // Compared by hand, since expectRise would also demand a higher combat power, which wearing
    // the outfit does not bring.
    const int undressed = figures.abilities[kPower];
    figures = fight(); // owning it has counted for his combat power all along
    EXPECT_GT(figures.abilities[kPower], undressed) << "an outfit";

    open(Details::kViceGenerals);
    // The formatted name is a temporary that lives until the whole call is over, so its characters
    // stay valid while press runs.
    press({"assignVice1", Fmt("candidate%d", kHisVice).c_str(), "assign", "sure"});
    expectRise("a vice general", kPower);

    // Nothing is bought before this last fight, so every figure has to equal the one before.
    EXPECT_TRUE(fight() == figures) << "all of it comes back with a login";
}

} // namespace
