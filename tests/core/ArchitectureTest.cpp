/*
 * Checks how the architecture creates, orders, connects and deletes its parts, and how events and
 * commands travel through it. The small types below write to the shared list calls when they are
 * initialised, run or destroyed, so a test can compare the order of what happened. SetUp empties
 * the list before each test.
 */
#include "core/KroEvents.h"
#include "core/VxGameArchitecture.h"
#include "core/WNetTool.h"

namespace {

std::vector<std::string> calls;

struct Rules : ISystem {
    void onSystemInit() override { calls.push_back("system"); }
};
struct Wallet : IModel {
    void onModelInit() override { calls.push_back("model"); }
};
// A type of its own, so registering it does not replace the Wallet.
struct LateWallet : Wallet {};
struct Mint : IUtility {
    ~Mint() override { calls.push_back("mint gone"); }
};

struct TestArchitecture : IArchitecture {
    void init() override {}
};

struct Screen : AbstractVxController {};

struct Spend : AbstractCommand {
    explicit Spend(int amount) : amount(amount) {}
    // Writes "lost" if the command was run without being given an architecture.
    void OnExecute() override { calls.push_back((GetArchitecture() ? "spend " : "lost ") + std::to_string(amount)); }
    int amount;
};

class ArchitectureTest : public testing::Test {
protected:
    void SetUp() override { calls.clear(); }
};

} // namespace

TEST_F(ArchitectureTest, ModelsAreReadyBeforeSystems) {
    TestArchitecture architecture;
    auto* rules = new Rules;
    // The system is registered first but must be initialised last. Of the two wallets just the
    // second is left to log "model"; the late one comes after initALLBelong and is initialised at
    // once.
    architecture.RegisterSystem(rules);
    architecture.RegisterModel(new Wallet);
    architecture.RegisterModel(new Wallet); // replaces the first
    EXPECT_TRUE(calls.empty());
    architecture.initALLBelong();
    architecture.RegisterModel(new LateWallet);
    EXPECT_EQ(calls, (std::vector<std::string>{"model", "system", "model"}));
    EXPECT_EQ(rules->GetArchitecture(), &architecture);
    EXPECT_EQ(rules->GetSystem<Rules>(), rules);
    EXPECT_EQ(architecture.getContainer().getInstance<Wallet>()->GetSystem<Rules>(), rules);
}

TEST_F(ArchitectureTest, TheContainerKeepsOneObjectOfAKind) {
    {
        WIOCContainer container;
        Mint* first = container.getInstance<Mint>();
        EXPECT_EQ(container.getInstance<Mint>(), first);
        // Registering the object already held must not delete it.
        container.Register(first);
        EXPECT_TRUE(calls.empty());
        // Held as IUtility, yet it takes the place of the Mint: the kind is that of the object,
        // not of the pointer. The first is deleted here, the second with the container.
        IUtility* second = new Mint;
        container.Register(second);
        EXPECT_EQ(calls.size(), 1u);
        EXPECT_EQ(container.getInstance<Mint>(), second);
    }
    EXPECT_EQ(calls.size(), 2u);
}

TEST_F(ArchitectureTest, EventsReachScreensWhileTheyLive) {
    IArchitecture* game = VxGameArchitecture::MakeSureArchitecture();
    TypeEventSystem& events = game->getEventSystem();
    int sum = 0;
    {
        Screen screen;
        EXPECT_EQ(screen.GetArchitecture(), game);
        screen.EventRegister<EventA>([&](EventA* event) { sum += event->getValue(); });
        screen.EventRegister<EventA>([&](EventA* event) { sum += 10 * event->getValue(); });
        screen.EventRegister<EventB>([&](EventB*) { sum += 1000; });
        // Lives on the stack, so it is sent with false and must not be deleted; the one from new
        // is sent with true. Both listeners hear both events: 2 + 20 + 3 + 30 = 55, and the EventB
        // listener adds nothing.
        EventA kept(2);
        screen.SendEvent(&kept, false);
        screen.SendEvent(new EventA(3), true);
        EXPECT_EQ(sum, 55);
        EXPECT_TRUE(events.hasListeners(TypeEventSystem::nameOf<EventA>()));
    }
    EXPECT_FALSE(events.hasListeners(TypeEventSystem::nameOf<EventA>()));
    // The screen took its listeners along when it went out of scope, so this reaches nobody and
    // the sum stays.
    events.sendEvent(new EventA(1), true);
    EXPECT_EQ(sum, 55);
}

TEST_F(ArchitectureTest, CommandsRunWithTheArchitectureOfTheirSender) {
    Screen().SendCommand<Spend>(5);
    EXPECT_EQ(calls, std::vector<std::string>{"spend 5"});
}
