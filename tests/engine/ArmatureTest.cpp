/*
 * Follows an animated figure from its text file to movement reports and pixels. SetUp() writes a
 * picture and the figure file and registers the file with the shared ArmatureDataManager;
 * TearDown() takes it out again. figure() creates an Armature that notes its events in reports,
 * and step() advances it by frames without a director. Playing only prepares a movement, and its
 * events come with later updates. The last tests compare drawings and the log lines for damaged
 * files.
 */
#include "engine/Drawing.h"
#include "engine/TestFolder.h"

namespace {

// The numbers are chosen for easy sums: in walk the box moves from x -1 to 1 within 30 frames, and
// hand stays 1 to its right. Movements are numbered in file order, so jump is 2. The wait movement
// has no keys and serves to count loops.
const char* const kFigure = R"(# A square that wanders.
armature walker size 4 4
picture box box.png
bone box at -1 0
bone hand parent box at 1 1

movement walk 30 once
  key box 0 at -1 0
  key box 30 at 1 0
movement wait 10 loop
movement jump 6 once
  key box 0 at 0 1 hold
)";

} // namespace

class ArmatureTest : public DrawingTest {
protected:
    void SetUp() override {
        DrawingTest::SetUp();
        // Four opaque red pixels of four bytes each. The picture lies beside the figure file,
        // which names it without a folder.
        ASSERT_TRUE(
            Image::create(2, 2, std::vector<uint8_t>{255, 0, 0, 255, 255, 0, 0, 255, 255, 0, 0, 255, 255, 0, 0, 255})
                ->savePNG(folder / "box.png"));
        folder.write("walker.ExportJson", kFigure);
        manager->addArmatureFileInfo(file);
    }
    void TearDown() override {
        // The manager outlives the test, so a file left in it would carry its count into the next
        // one.
        manager->removeArmatureFileInfo(file);
        DrawingTest::TearDown();
    }

    // Plays and steps by hand; notes what is reported, as s, c, l and the movement.
    Armature* figure(const std::string& name = "walker") {
        // An unknown name gives a figure as well, one without data, which the cases with "nobody"
        // rely on.
        Armature* armature = Armature::create(name);
        armature->getAnimation()->setMovementEventCallFunc(
            [this](Armature*, MovementEventType type, const std::string& movement) {
                reports += type == MovementEventType::START ? "s" : type == MovementEventType::COMPLETE ? "c" : "l";
                reports += movement + ' ';
            });
        return armature;
    }
    static void step(Armature* armature, int frames) {
        // One frame lasts a sixtieth of a second, the rate in which the file counts its movements.
        for (int i = 0; i < frames; ++i) armature->update(1 / 60.0f);
    }

    // Has to be declared before file, whose initializer uses it.
    const TestFolder folder;
    const std::string file = folder / "walker.ExportJson";
    ArmatureDataManager* manager = ArmatureDataManager::getInstance();
    std::string reports;
};

TEST_F(ArmatureTest, FilesAreCountedAndLivingFiguresKeepTheirData) {
    // SetUp() has added the file once, so the count goes to 2 here and back to 1 below.
    manager->addArmatureFileInfo(file);
    manager->removeArmatureFileInfo(file);
    EXPECT_TRUE(manager->getArmatureData("walker")) << "one screen still needs it";
    RefPtr<Armature> armature = figure();
    manager->removeArmatureFileInfo(file);
    // One removal too many. The count must not drop below zero, or the next addition would not
    // bring the data back.
    manager->removeArmatureFileInfo(file);
    EXPECT_FALSE(manager->getArmatureData("walker"));
    armature->getAnimation()->play("walk");
    step(armature, 31);
    EXPECT_EQ(reports, "swalk cwalk ");
    manager->addArmatureFileInfo(file);
    EXPECT_TRUE(manager->getArmatureData("walker")) << "removing too often does no harm";
}

TEST_F(ArmatureTest, MovementsReportTheirEnd) {
    struct Case {
        const char* name;
        const char* armature;
        std::function<void(ArmatureAnimation*)> play;
        int frames;
        const char* reports;
    };
    // Frames and expected reports follow from the file: wait lasts 10 frames, so 25 steps hold two
    // full loops; at speed 3 the 30 frames of walk take 10 steps; stretched to 60 it isn't over
    // after 59. An unknown movement or figure still reports its start and end in the first step,
    // so code that waits for the end isn't stuck.
    const Case cases[] = {
        {"not yet", "walker", [](auto* a) { a->play("walk"); }, 29, "swalk "},
        {"once", "walker", [](auto* a) { a->play("walk"); }, 100, "swalk cwalk "},
        {"by number", "walker", [](auto* a) { a->playWithIndex(2); }, 6, "sjump cjump "},
        {"faster", "walker",
         [](auto* a) {
             a->setSpeedScale(3);
             a->play("walk");
         },
         10, "swalk cwalk "},
        {"in a time of its own", "walker", [](auto* a) { a->play("walk", 60); }, 59, "swalk "},
        {"a loop never completes", "walker", [](auto* a) { a->play("wait"); }, 25, "swait lwait lwait "},
        {"a loop played once", "walker", [](auto* a) { a->play("wait", -1, 0); }, 25, "swait cwait "},
        {"an unknown movement", "walker", [](auto* a) { a->play("fly"); }, 1, "sfly cfly "},
        {"an unknown figure", "nobody", [](auto* a) { a->play("walk"); }, 1, "swalk cwalk "},
        {"an unknown figure by number", "nobody", [](auto* a) { a->playWithIndex(0); }, 1, "s c "},
        {"paused and resumed", "walker",
         [](auto* a) {
             a->play("walk");
             a->pause();
             a->resume();
         },
         100, "swalk cwalk "},
        {"stopped", "walker",
         [](auto* a) {
             a->play("walk");
             a->stop();
         },
         100, ""},
    };
    for (const Case& c : cases) {
        reports.clear();
        Armature* armature = figure(c.armature);
        c.play(armature->getAnimation());
        // Events wait for the next update, so a caller can finish its own work after play() before
        // a callback runs.
        EXPECT_EQ(reports, "") << c.name << ": never inside the call that plays";
        step(armature, c.frames);
        armature->getAnimation()->resume();
        // Once an end has been reported, neither resuming nor further steps may report it again.
        // Cases without an end are left alone, because a running walk would reach its end here.
        if (reports.find('c') != std::string::npos) step(armature, 3);
        EXPECT_EQ(reports, c.reports) << c.name;
    }
}

TEST_F(ArmatureTest, TheEndOfOneMovementMayPlayTheNextOrTakeTheFigureAway) {
    // The parent owns the figure and the weak pointer only watches it, so taking it from the
    // parent can destroy it.
    RefPtr<Node> parent = Node::create();
    Weak<Armature> armature = figure();
    parent->addChild(armature);
    // Replaces the callback set by figure(), so reports holds only the ends.
    armature->getAnimation()->setMovementEventCallFunc(
        [&](Armature* a, MovementEventType type, const std::string& movement) {
            if (type != MovementEventType::COMPLETE) return;
            reports += movement + ' ';
            if (movement == "jump")
                a->getAnimation()->play("walk");
            else
                a->removeFromParent();
        });
    armature->getAnimation()->play("jump");
    // Drops the pool's hold on the figure; with it the figure would outlive its removal.
    Ref::releasePool();
    // Jump and walk take 6 + 30 = 36 frames. The limit of 60 keeps a figure that never goes away
    // from looping forever.
    for (int i = 0; i < 60 && armature; ++i) step(armature, 1);
    EXPECT_EQ(reports, "jump walk ");
    EXPECT_FALSE(armature);
}

TEST_F(ArmatureTest, TimeRunsOnWhileHiddenAndGoesOnAfterAReturn) {
    Director* director = Director::getInstance();
    Scene* scene = Scene::create();
    director->runWithScene(scene);
    RefPtr<Armature> armature = figure();
    armature->setVisible(false);
    scene->addChild(armature);
    armature->getAnimation()->play("walk");
    // After 15 of 30 frames the box is at x 0 and the hand at 1; half the width of 4 adds 2, which
    // gives 3.
    for (int i = 0; i < 15; ++i) director->step(1 / 60.0f);
    Vec2 place;
    ASSERT_TRUE(armature->getBonePosition("hand", &place));
    EXPECT_NEAR(place.x, 3, 0.01f) << "half way, from the middle of the size";
    // Leaves the scene for a frame. The movement must neither restart nor be lost, since 15 + 15
    // frames are just enough to end it.
    armature->removeFromParent();
    director->step(1 / 60.0f);
    scene->addChild(armature);
    for (int i = 0; i < 15; ++i) director->step(1 / 60.0f);
    EXPECT_EQ(reports, "swalk cwalk ");
    // The director is shared, so the scene must not stay for the next test.
    director->reset();
}

TEST_F(ArmatureTest, FiguresAreDrawnWhereTheirKeysSay) {
    Armature* armature = figure();
    armature->setPosition(2, 2);
    armature->getAnimation()->play("walk");
    // No step has been taken yet: play() alone puts the bones at their first keys. The box centre
    // is at 2 - 1 = 1, so its two columns are 0 and 1; after 30 steps they are 2 and 3.
    EXPECT_EQ(Drawing(armature, 4, 4).text(), "....\nrr..\nrr..\n....");
    step(armature, 30);
    EXPECT_EQ(Drawing(armature, 4, 4).text(), "....\n..rr\n..rr\n....");
    armature->getAnimation()->play("jump");
    // The y axis points up, so a key at y 1 moves the box to the upper rows.
    EXPECT_EQ(Drawing(armature, 4, 4).text(), ".rr.\n.rr.\n....\n....");
}

TEST_F(ArmatureTest, DamagedFilesAreToldWithTheirLine) {
    // The last two cases concern keys: the second key on frame 5 doesn't come after the first, and
    // a key before any movement belongs to none.
    const std::pair<const char*, const char*> cases[] = {
        {"", "no armature"},
        {"{\"armature\": 3}", "line 1"},
        {"armature a\nbone b parent c", "line 2: unknown bone \"c\""},
        {"armature a\nbone b at 3", "line 2: the line ends too early"},
        {"armature a\nbone b\nmovement m 10\nkey b 0 turn much", "line 4: no number: \"much\""},
        {"armature a\nbone b\nmovement m 10\nkey b 5\nkey b 5", "line 5"},
        {"armature a\nbone b\nkey b 5", "line 3"},
    };
    for (const auto& [content, reason] : cases) {
        folder.write("damaged.ExportJson", content);
        // Created before the file is added, so that it catches the message.
        const LogLines log;
        manager->addArmatureFileInfo(folder / "damaged.ExportJson");
        // Removing a file that failed to load adds no message: the single line expected covers
        // both calls.
        manager->removeArmatureFileInfo(folder / "damaged.ExportJson");
        ASSERT_EQ(log.lines.size(), 1u) << content;
        EXPECT_NE(log.lines[0].find(reason), std::string::npos) << log.lines[0];
        EXPECT_NE(log.lines[0].find("damaged.ExportJson"), std::string::npos);
    }
}
