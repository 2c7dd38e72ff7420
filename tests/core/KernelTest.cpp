/*
 * Checks the kernel that keeps the screen stack and hands touches, keys, messages, responses,
 * timer ticks and painting to it, and then the painted buttons a screen holds. The kernel tests
 * read a shared story in which each screen writes down its calls, so order and absence are checked
 * together. Removing and deleting are separate steps: a removed screen or control lives on until
 * the next timer call, because it may be removed from inside its own handler. Chess is one object
 * for the whole process, so KernelTest empties it after each test, while the button tests use
 * screens of their own.
 */
#include <gmock/gmock.h>

#include "battle/flow/BattleControler.h"
#include "core/Button.h"
#include "core/Chess.h"
#include "core/DBufferGraphics.h"
#include "core/Message.h"
#include "core/ScreenResponse.h"
#include "tests/core/PaintedPicture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Story = std::vector<std::string>;

// Writes down what happens to it; `reaction` is called with each entry.
class ToldScreen : public Screen {
public:
    // The story is held by reference and must outlive the screen, whose destructor still writes to
    // it.
    ToldScreen(std::string name, Story& story, SCREEN_ID id = 1) : Screen(id), name(std::move(name)), story(story) {}
    ~ToldScreen() override { tell("deleted"); }

    void onAppend() override { tell("appended"); }
    void onRemove() override { tell("removed"); }
    void onPaint(DBufferGraphics*) override { tell("painted"); }
    int handleTimer() override {
        tell("ticked");
        return Screen::handleTimer();
    }
    int pointerPressed(int x, int y) override { return tell("press", x, y); }
    int pointerReleased(int x, int y) override { return tell("release", x, y); }
    int pointerPressDragged(int x, int y) override { return tell("drag", x, y); }
    int RpointerPressed(int x, int y) override { return tell("long", x, y); }
    int pointerClicked(int x, int y) override { return tell("click", x, y); }
    int onKeyReleased(int key) override { return tell("key", key, 0); }
    int onResponse(ScreenResponse*) override { return tell("response"); }
    void onMessage(Message* message) override { tell("message " + std::to_string(message->code)); }

    // The entry is written before the reaction runs, so whatever the reaction causes, such as a
    // removal, appears after it. Its result becomes the handler's return value, where nonzero
    // means taken; without a reaction nothing is taken.
    int tell(const std::string& entry) {
        story.push_back(name + " " + entry);
        return reaction ? reaction(entry) : 0;
    }
    int tell(const std::string& event, int x, int y) {
        return tell(event + " " + std::to_string(x) + "," + std::to_string(y));
    }

    std::string name;
    Story& story;
    std::function<int(const std::string&)> reaction;
};

class KernelTest : public testing::Test {
protected:
    // Removing only puts the screens aside; the timer call deletes them. Both must happen here,
    // while the story still exists for their destructors to write to.
    void TearDown() override {
        kernel->removeAllScreen();
        kernel->OnTimer();
    }
    // The kernel deletes the screen later, so the returned pointer is good only until the first
    // OnTimer after its removal.
    ToldScreen* open(const std::string& name, SCREEN_ID id) {
        auto* screen = new ToldScreen(name, story, id);
        kernel->appendScreen(screen);
        return screen;
    }
    // Hands over the entries so far and leaves the story empty, so each check sees only what
    // happened since the last one. A bare call throws away the entries of the preparation.
    Story told() { return std::exchange(story, {}); }

    Story story;
    Chess* kernel = Chess::getInstance();
};

} // namespace

TEST_F(KernelTest, OneTouchIsOneSequence) {
    // Each touch follows a press at 0,0. A click comes after the release unless the screen took
    // the release, a drag came between or the touch was cancelled; a long press does not prevent
    // it.
    const struct {
        std::function<void(Chess*)> touch;
        const char* taken; // what the screen takes for itself
        Story heard;
    } cases[] = {
        {[](Chess* c) { c->OnPointerReleased(1, 2); }, "", {"release 1,2", "click 1,2"}},
        {[](Chess* c) { c->OnPointerReleased(1, 2); }, "release 1,2", {"release 1,2"}},
        {[](Chess* c) {
             c->OnPointerPressDragged(9, 9);
             c->OnPointerReleased(1, 2);
         },
         "",
         {"drag 9,9", "release 1,2"}},
        {[](Chess* c) {
             c->OnRPointerPressed(0, 0);
             c->OnPointerReleased(0, 0);
         },
         "",
         {"long 0,0", "release 0,0", "click 0,0"}},
        {[](Chess* c) { c->OnPointerCancelled(1, 2); }, "", {"release 1,2"}},
    };
    ToldScreen* screen = open("s", 1);
    for (const auto& c : cases) {
        // With an empty name the entries keep only the space in front, hence the leading blanks in
        // the expected story.
        screen->name = "";
        screen->reaction = [taken = std::string(c.taken)](const std::string& entry) { return entry == taken; };
        told();
        kernel->OnPointerPressed(0, 0);
        EXPECT_EQ(kernel->pointerDown, 1);
        c.touch(kernel);
        Story expected{" press 0,0"};
        for (const std::string& entry : c.heard) expected.push_back(" " + entry);
        EXPECT_EQ(told(), expected) << &c - cases;
        // All three marks must be back at zero, or one case would change how the next touch is
        // read.
        EXPECT_EQ(kernel->pointerDown + kernel->longPressed + kernel->dragged, 0);
    }
}

TEST_F(KernelTest, ScreensMayRemoveThemselvesAnywhere) {
    // Each moment is an entry at which the upper screen removes itself while the kernel is still
    // inside a call to it. Removed on the tick, it leaves the touches to the screen below; removed
    // while painting, it has already had them.
    for (const char* moment : {"ticked", "painted", "press 0,0", "release 0,0", "click 0,0"}) {
        ToldScreen* below = open("below", 1);
        ToldScreen* above = open("above", 2);
        above->reaction = [&](const std::string& entry) {
            // With 1 as second argument the screen below becomes the current one; with 0 a removed
            // current screen leaves nobody current.
            if (entry == moment) kernel->removeScreen(above, 1);
            return 0;
        };
        const auto frame = [&] {
            kernel->OnTimer();
            kernel->OnPointerPressed(0, 0);
            kernel->OnPointerReleased(0, 0);
            kernel->OnPaint();
        };
        told();
        frame();
        EXPECT_EQ(kernel->getCurrentScreen(), below);
        // The object must survive the rest of the frame, since its own handler is still running
        // when it is removed.
        EXPECT_THAT(told(), testing::Not(testing::Contains("above deleted"))) << moment;
        kernel->OnTimer();
        // The next timer call deletes removed screens first and only then ticks the current one.
        EXPECT_THAT(told(), ElementsAre("above deleted", "below ticked")) << moment;
        // The screen below goes before the next round, which opens new screens under the same ids.
        kernel->removeAllScreen();
        kernel->OnTimer();
    }
}

TEST_F(KernelTest, AClosedScreenHandsNoClickToTheNext) {
    open("below", 1);
    ToldScreen* above = open("above", 2);
    above->reaction = [&](const std::string& entry) {
        // The release is not taken and would normally lead to a click. As its screen is gone by
        // then, neither that screen nor the one below may hear of it.
        if (entry == "release 0,0") kernel->removeScreen(above, 1);
        return 0;
    };
    told();
    kernel->OnPointerPressed(0, 0);
    kernel->OnPointerReleased(0, 0);
    EXPECT_THAT(told(), ElementsAre("above press 0,0", "above release 0,0", "above removed"));
}

TEST_F(KernelTest, TheStackKeepsItsOrder) {
    ToldScreen* first = open("1", 1);
    open("2", 2);
    ToldScreen* third = open("3", 3);
    EXPECT_THAT(told(), ElementsAre("1 appended", "2 appended", "3 appended"));
    kernel->OnPaint();
    EXPECT_THAT(told(), ElementsAre("1 painted", "2 painted", "3 painted"));

    // A screen that goes while it paints leaves none out.
    first->reaction = [this, first](const std::string& entry) {
        if (entry == "painted") kernel->removeScreen(first, 0);
        return 0;
    };
    kernel->OnPaint();
    EXPECT_THAT(told(), ElementsAre("1 painted", "1 removed", "2 painted", "3 painted"));
    EXPECT_EQ(kernel->getCurrentScreen(), third);

    kernel->removeAllScreen(2); // the current one stays, too
    EXPECT_THAT(told(), IsEmpty());
    open("4", 4);
    // Screen 3 is kept by its id and screen 4 because it is current, so only screen 2 goes.
    kernel->removeAllScreen(3);
    EXPECT_EQ(kernel->getScreenByID(2), nullptr);
    EXPECT_EQ(kernel->getScreenByID(3), third);
    told();
    kernel->removeAllScreen();
    EXPECT_EQ(kernel->getCurrentScreen(), nullptr);
    kernel->OnTimer();
    // Screens are removed from the top down and deleted from the last removed to the first. They
    // were removed in the order 1, 2, 4, 3, so they are deleted as 3, 4, 2, 1.
    EXPECT_THAT(told(), ElementsAre("4 removed", "3 removed", "3 deleted", "4 deleted", "2 deleted", "1 deleted"));

    // This screen lives on the stack and was never appended. Were its removal accepted, the kernel
    // would later delete an object that did not come from new.
    ToldScreen stranger("stranger", story, 77);
    kernel->removeScreen(&stranger, 1);
    kernel->appendScreen(nullptr);
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(KernelTest, ResponsesGoDownTheStackUntilTaken) {
    ScreenResponse response(kPaymentResponse);
    open("1", 1);
    ToldScreen* second = open("2", 2);
    open("3", 3);
    second->reaction = [](const std::string& entry) { return entry == "response"; };
    told();
    kernel->OnResponse(&response);
    // The walk starts at the top and ends with the first screen that returns nonzero, so screen 1
    // hears nothing.
    EXPECT_THAT(told(), ElementsAre("3 response", "2 response"));
    // Without a current screen the response still goes down the stack, now starting at screen 2.
    kernel->removeScreen(kernel->getCurrentScreen(), 0); // nobody is current now
    told();
    kernel->OnResponse(&response);
    EXPECT_THAT(told(), ElementsAre("2 response"));
}

TEST_F(KernelTest, KeysWaitWhileTheComputerPlays) {
    open("s", 1);
    told();
    kernel->OnKeyUp(5);
    // The flag is static and outlasts the test, so it has to be cleared again. Key 6 is not heard
    // after that either.
    BattleControler::auto_run = 1;
    kernel->OnKeyUp(6);
    BattleControler::auto_run = 0;
    EXPECT_THAT(told(), ElementsAre("s key 5,0"));
    kernel->OnMsg(CreateMessage(12, nullptr));
    EXPECT_THAT(told(), ElementsAre("s message 12"));
}

TEST_F(KernelTest, DeferredWorkRunsInOneGoBeforePainting) {
    struct Work : DRunnable {
        // deleteAfterRun leaves the deletion to the queue, so the test keeps no pointer to its
        // work.
        Work(std::function<void()> work) : work(std::move(work)) { deleteAfterRun = true; }
        void run() override { work(); }
        std::function<void()> work;
    };
    open("s", 1);
    told();
    DThreadRun* queue = kernel->getThreadRun();
    // addRunnable returns how many pieces are waiting, first 1 and then 2.
    EXPECT_EQ(queue->addRunnable(new Work([&] {
        story.push_back("first");
        // Work added while the queue runs joins its end and is still done in the same go, so it
        // comes after the second piece and before the painting.
        queue->addRunnable(new Work([&] { story.push_back("third"); }));
    })),
              1);
    EXPECT_EQ(queue->addRunnable(new Work([&] { story.push_back("second"); })), 2);
    kernel->OnPaint();
    EXPECT_THAT(told(), ElementsAre("first", "second", "third", "s painted"));
}

// --- painted buttons ----------------------------------------------------------

namespace {

// Collects message codes and is never given to the kernel, so a test calls its handlers and
// onSysTimer itself.
class ButtonScreen : public Screen {
public:
    ButtonScreen() : Screen(9) {}
    void onMessage(Message* message) override { codes.push_back(message->code); }
    std::vector<int> codes;
};

} // namespace

TEST(PaintedButton, TellsOfPressAndReleaseOnItself) {
    // Position, then size: x from 10 to 29 is inside and 30 is not, while y reaches 20 inclusive.
    const DRect rect{10, 10, 20, 10};
    const struct {
        DPoint press, drag, release;
        std::vector<int> codes;
        int pressed;
    } cases[] = {
        {{15, 15}, {16, 16}, {29, 20}, {50, 51}, 0}, // the lower edge belongs to it,
        {{30, 15}, {30, 15}, {30, 15}, {}, 0},       // the right one does not
        {{15, 15}, {99, 15}, {15, 15}, {50}, 0},
        {{15, 15}, {15, 15}, {99, 15}, {50}, 1},
    };
    // A press sends the button's code, 50, and a release on it sends 51. Dragging off ends the
    // press, so coming back brings no 51. A release outside without such a drag sends nothing
    // either, and leaves pressed at 1. The button stays the active control in each case where it
    // was pressed.
    for (const auto& c : cases) {
        ButtonScreen screen;
        auto* button = new ::Button(&rect, "出征", 50);
        screen.appendControl(button);
        screen.pointerPressed(c.press.x, c.press.y);
        screen.pointerPressDragged(c.drag.x, c.drag.y);
        screen.pointerReleased(c.release.x, c.release.y);
        EXPECT_EQ(screen.codes, c.codes) << &c - cases;
        EXPECT_EQ(button->pressed, c.pressed);
        EXPECT_EQ(screen.getActiveControl(), c.codes.empty() ? nullptr : button);
    }
}

TEST(PaintedButton, OnlyTheFirstThatReactsIsPressed) {
    const DRect rect{0, 0, 10, 10};
    ButtonScreen screen;
    ::Button* buttons[4];
    // All four share one rectangle and have the codes 0, 10, 20 and 30, so the code heard tells
    // which one reacted. The disabled and the hidden button are passed over, and the third gets
    // the press.
    for (int i = 0; i < 4; ++i) screen.appendControl(buttons[i] = new ::Button(&rect, "", 10 * i));
    buttons[0]->enabled = false;
    buttons[1]->visible = false;
    EXPECT_EQ(screen.pointerPressed(5, 5), 1);
    EXPECT_THAT(screen.codes, ElementsAre(20));
    screen.removeControl(buttons[2]);
    EXPECT_EQ(screen.getActiveControl(), nullptr);
    // A second entry for the same button among the removed ones would have it deleted twice by
    // onSysTimer.
    screen.removeControl(buttons[2]); // once is enough
    EXPECT_EQ(screen.pointerPressed(5, 5), 1);
    EXPECT_THAT(screen.codes, ElementsAre(20, 30));
    screen.onSysTimer();
    EXPECT_EQ(screen.removedControls.size(), 0);
    // The hidden button is ticked all the same.
    EXPECT_EQ(buttons[1]->frameCount, 1);
}

TEST(PaintedButton, MayBeRemovedByItsOwnPress) {
    struct Closing : ButtonScreen {
        // The sender is the button whose press is still being handled, so it may not be deleted
        // before onSysTimer.
        void onMessage(Message* message) override { removeControl(message->sender); }
    } screen;
    const DRect rect{0, 0, 10, 10};
    screen.appendControl(new ::Button(&rect, "", 1));
    EXPECT_EQ(screen.pointerPressed(5, 5), 1);
    EXPECT_EQ(screen.getActiveControl(), nullptr);
    screen.onSysTimer();
    // With its only control gone, the screen has nobody to give the key to and returns 0.
    EXPECT_EQ(screen.onKeyPressed(1), 0);
}

TEST(PaintedButton, PaintsItsStateIntoTheFrameBuffer) {
    const DRect rect{1, 1, 12, 8};
    const auto picture = pictureOf(2, std::vector<uint32_t>(4, rgba(200, 0, 0)), Alpha::NONE);
    const auto other = pictureOf(2, std::vector<uint32_t>(4, rgba(0, 0, 200)), Alpha::NONE);
    ::Button button(&rect, "", 1, picture.get(), picture.get());
    // Paints into a new buffer for each probe, so nothing is left of an earlier state. The mask
    // drops alpha; red is the lowest byte, so 200 is the red picture and 200 shifted by 16 the
    // blue one.
    const auto painted = [&](int x, int y) {
        DBufferGraphics g(14, 10);
        button.onPaint(&g);
        return g.pixels[static_cast<size_t>(y * 14 + x)] & 0xffffff;
    };
    EXPECT_EQ(painted(4, 4), 200u); // x + 3
    // The button spans x 1 to 12, so its right edge is at 13. A picture 2 wide that ends 2 before
    // it starts at 13 - 2 - 2 = 9.
    EXPECT_EQ(painted(9, 4), 200u); // 2 before the right edge
    EXPECT_EQ(painted(7, 4), 0xffffffu);
    EXPECT_EQ(painted(12, 8), 0x8c8684u); // shaded edge
    button.enabled = false;
    EXPECT_EQ(painted(4, 4), 0xa0a0a0u);
    // The replacement is for the left side only; the right picture has none and stays a grey
    // shape.
    button.setLeftDisableImage(other.get());
    EXPECT_EQ(painted(4, 4), 200u << 16);
    EXPECT_EQ(painted(9, 4), 0xa0a0a0u);
    button.active = true;
    EXPECT_EQ(painted(12, 8), 0u);
    button.setDrawButtonRect(false);
    EXPECT_EQ(painted(12, 8), 0u);
    // Without its rectangle the button does not fill the middle, and the buffer shows its initial
    // 0 there.
    EXPECT_EQ(painted(7, 4), 0u);
}

TEST(PaintedButton, SlidesToItsEnds) {
    const DRect rect{5, 7, 10, 10};
    ::Button left(&rect, "", 1), down(&rect, "", 2);
    down.slideForward = down.slideVertical = true;
    down.slideStep = 4;
    // The first 302 calls leave the left button where it is, and the next one moves it by a single
    // step from 5 to 4.
    for (int i = 0; i < 302; ++i) {
        left.UpdateBtnState(2, 0);
        down.UpdateBtnState(0, 14);
    }
    EXPECT_EQ(left.x, 5);
    left.UpdateBtnState(2, 0);
    EXPECT_EQ(left.x, 4);
    for (int i = 0; i < 10; ++i) {
        left.UpdateBtnState(2, 0);
        down.UpdateBtnState(0, 14);
    }
    EXPECT_EQ(left.x, 2);
    // Steps of 4 lead from 7 to 11 and then to 15, which is past the end, so the button is held at
    // 14. A vertical slide leaves x alone, although 0 is passed for it.
    EXPECT_EQ(down.y, 14);
    EXPECT_EQ(down.x, 5);
}
