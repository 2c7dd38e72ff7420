// The life of the program: launch, frames, background, end.
#include "Fixture.h"

namespace {

// Writes a word into the diary for each callback, so that one text comparison checks both which
// calls came and in what order. The diary belongs to the test and has to outlive the program.
class Program : public Application {
public:
    explicit Program(std::string* diary) : diary(diary) {}
    void initGLContextAttrs() override { *diary += "attributes "; }
    bool applicationDidFinishLaunching() override {
        *diary += "launched ";
        // Without a function of the test's own the launch counts as successful.
        return !launches || launches();
    }
    void applicationDidEnterBackground() override { *diary += "background "; }
    void applicationWillEnterForeground() override { *diary += "foreground "; }

    std::function<bool()> launches;

private:
    std::string* diary;
};

class ApplicationTest : public Fixture {
protected:
    std::string diary;
};

TEST_F(ApplicationTest, RunsUntilTheDirectorEnds) {
    Program program(&diary);
    // The frame counter belongs to the shared director and may not start at 0, so only the
    // difference is compared.
    unsigned first = 0;
    program.launches = [&] {
        first = director->getTotalFrames();
        Scene* shown = Scene::create();
        director->runWithScene(shown);
        // The count lives in the closure. Frame 1 sleeps for 150 ms, so frame 2 would get a delta
        // of 0.15 without the limit.
        shown->schedule("end", [this, frame = 0](float delta) mutable {
            EXPECT_LE(delta, 0.1f) << "a stall counts a tenth of a second at most";
            if (++frame == 1) std::this_thread::sleep_for(std::chrono::milliseconds(150));
            if (frame != 3) return;
            // Ending takes effect without a fourth frame, and the frame that asks for it still
            // counts.
            director->end();
            diary += "finished ";
        });
        return true;
    };
    EXPECT_EQ(program.run(), 0);
    EXPECT_EQ(diary, "attributes launched finished ");
    EXPECT_EQ(director->getTotalFrames() - first, 3u);
    EXPECT_EQ(director->getRunningScene(), nullptr);
    EXPECT_FALSE(director->hasWindow());

    // A refused launch must show in the exit code.
    program.launches = [] { return false; };
    EXPECT_NE(program.run(), 0);
}

TEST_F(ApplicationTest, IsToldOnceOfTheBackgroundAndOfTheReturn) {
    Program program(&diary);
    // The program starts in front, so this call changes nothing, nor does the second move to the
    // background: four calls leave two words.
    program.enterForeground();
    program.enterBackground();
    program.enterBackground();
    program.enterForeground();
    EXPECT_EQ(diary, "background foreground ");
}

// Addresses come from the network.
TEST_F(ApplicationTest, OpensPagesOnly) {
    EXPECT_TRUE(Application::openURL("https://www.debian.org/"));
    for (const char* address : {"", "file:///etc/passwd", "--help", "javascript:alert(1)", "ftp://host/"}) {
        EXPECT_FALSE(Application::openURL(address)) << address;
    }
}

} // namespace
