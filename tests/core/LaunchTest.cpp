/*
 * Launches the whole game inside a test and checks what a player meets first: the opening screens,
 * the files a patch replaces, the layering of painted screens and dialogs, and the way touches
 * become pointer events. PaintedScreen fills the screen with one colour and logs its events as
 * text, so the tests can compare pixels as well as input. Time passes only where a test runs
 * frames, which is why waits for fades, messages and texture removal are given as frame counts.
 */
#include <filesystem>
#include <fstream>

#include <gmock/gmock.h>

#include "battle/view/ActionLayer.h"
#include "core/Chess.h"
#include "core/ChessLayer.h"
#include "core/ChessViewTool.h"
#include "core/DBufferGraphics.h"
#include "core/UnusedTexturesNode.h"
#include "core/VxImage.h"
#include "net/ITools.h"
#include "platform/AutoUpdateScene.h"
#include "platform/QdAVKit.h"
#include "screens/login/AntiAddictionLayer.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class LaunchTest : public GameTest {};

// A picture over the whole screen, and the touches that reach it.
class PaintedScreen : public Screen {
public:
    explicit PaintedScreen(int rgb) : Screen(9), rgb(rgb) {}
    void onPaint(DBufferGraphics* g) override {
        g->setColor_RGB(rgb);
        // Far larger than the 960 by 540 buffer on purpose: the clip has to cut the fill down to
        // what is there.
        g->fillRect(0, 0, 9999, 9999);
    }
    int pointerPressed(int x, int y) override { return tell("press", x, y); }
    int pointerReleased(int x, int y) override { return tell("release", x, y); }
    int pointerPressDragged(int x, int y) override { return tell("drag", x, y); }
    int RpointerPressed(int x, int y) override { return tell("long", x, y); }
    int pointerClicked(int x, int y) override { return tell("click", x, y); }

    std::vector<std::string> heard;

private:
    int tell(const char* event, int x, int y) {
        // The brackets make the right side a std::string first. Without them two plain character
        // pointers would be added, which doesn't compile.
        heard.push_back(event + (" " + std::to_string(x)) + "," + std::to_string(y));
        return 0;
    }
    int rgb;
};

} // namespace

TEST_F(LaunchTest, RemovesWhatAKilledWriteLeft) {
    const std::filesystem::path folder = FileUtils::getInstance()->getWritablePath();
    // The leftovers have to lie there before the launch, but the fixture has launched already. So
    // it is taken down and set up again, which also leaves it up for the TearDown that the
    // framework calls at the end.
    TearDown();
    // File names, and whether they outlive the launch. The parent's process id stands for a writer
    // that is alive, while 999999999 is more than Linux hands out. notes.part has the ending but
    // no number before it, and has to stay.
    const std::map<std::string, bool> stays = {
        {"login.dat.999999999-3.part", false},
        {"update/patch.zip.1.part", false},
        {"login.dat." + std::to_string(getppid()) + "-0.part", true}, // its writer is still at work
        {"notes.part", true},
        {"login.dat", true},
    };
    std::filesystem::create_directories(folder / "update");
    for (const auto& [name, kept] : stays) std::ofstream(folder / name) << "{";
    SetUp();
    for (const auto& [name, kept] : stays) EXPECT_EQ(std::filesystem::exists(folder / name), kept) << name;
}

TEST_F(LaunchTest, TheSceneHasItsFourChildrenInOrder) {
    const std::vector<Node*>& children = scene->getChildren();
    // Stops the test on a wrong count, since the indices below would reach past the end.
    ASSERT_EQ(children.size(), 4u);
    // The order decides what covers what: the layer with the painted screen comes first, so the
    // action layer and the dialogs in `container` are drawn over it.
    EXPECT_TRUE(dynamic_cast<ChessLayer*>(children[0]));
    EXPECT_EQ(children[1], application->GetActionLayer());
    EXPECT_EQ(children[2], container);
    EXPECT_TRUE(dynamic_cast<UnusedTexturesNode*>(children[3]));
    EXPECT_EQ(kernel->graphics->width, 960);
    EXPECT_EQ(kernel->graphics->height, 540);
}

TEST_F(LaunchTest, TheFirstScreenDependsOnTheChannel) {
    // Runs the launch step anew at each call and names what then lies in the container, bottom
    // first. It relies on finding nothing but YxLayer screens there.
    const auto opened = [&] {
        kernel->didFinishLaunching();
        std::vector<std::string> names;
        for (Node* screen : container->getChildren()) names.push_back(dynamic_cast<YxLayer*>(screen)->className());
        return names;
    };
    EXPECT_THAT(opened(), ElementsAre("AntiAddictionLayer"));
    // A second launch over an open full screen must still leave one AntiAddictionLayer, not two.
    kernel->appendScreen(new PaintedScreen(0));
    EXPECT_THAT(opened(), ElementsAre("AntiAddictionLayer"));
    kernel->removeAllScreen();
    funConst->GoogleChannel = true;
    EXPECT_THAT(opened(), ElementsAre("AntiAddictionLayer", "AutoUpdateScene"));
}

TEST_F(LaunchTest, APatchWinsOverTheShippedFiles) {
    FileUtils* files = FileUtils::getInstance();
    const std::string own = files->getWritablePath() + "patch_dir/";
    // The later one wins.
    for (const char* folder : {"GameResources/", "GameResources/globalres/uieditor/", "globalres/uieditor/",
                               "globalres/uieditor/warSelectMap/", "GameResources/globalres/uieditor/warSelectMap/"}) {
        // The folders of earlier rounds stay, so each new one has to win against all before it: in
        // the third round function.txt lies in three patch folders and in the shipped files.
        std::filesystem::create_directories(own + folder);
        ASSERT_TRUE(files->writeFile(own + folder + "function.txt", "", 0));
        // Paths once found are remembered. Without the purge the lookup could answer with the
        // folder of the round before.
        files->purgeCachedEntries();
        EXPECT_EQ(files->fullPathForFilename("function.txt"), own + folder + "function.txt");
    }
    // With the patch gone both names lead back to the shipped files, one right in the root and one
    // in the layout folder below it.
    std::filesystem::remove_all(own);
    files->purgeCachedEntries();
    EXPECT_EQ(files->fullPathForFilename("function.txt"), files->getResourceRoot() + "function.txt");
    EXPECT_EQ(files->fullPathForFilename("ConfirmNode.csb"),
              files->getResourceRoot() + "globalres/uieditor/ConfirmNode.csb");
}

TEST_F(LaunchTest, FullScreensShowUnderTheOtherLayers) {
    kernel->appendScreen(new PaintedScreen(0x2040a0));
    // Covers 100 by 100 from the lower left corner, so (50, 50) lies inside and (50, 200) above
    // it. (959, 539) is the last pixel of the opposite corner.
    LayerColor* dialog = LayerColor::create({200, 0, 0, 255}, 100, 100);
    application->AddFunctionLayer(dialog);
    frames();
    EXPECT_EQ(pixel({50, 50}), Color4B(200, 0, 0, 255));
    EXPECT_EQ(pixel({50, 200}), Color4B(0x20, 0x40, 0xa0, 255));
    EXPECT_EQ(pixel({959, 539}), Color4B(0x20, 0x40, 0xa0, 255));
    // What was painted last stays when nobody paints any more.
    kernel->removeAllScreen();
    frames(2);
    EXPECT_EQ(pixel({50, 200}), Color4B(0x20, 0x40, 0xa0, 255));
}

// A sanitizer sees what is read beyond the buffer's end.
TEST_F(LaunchTest, PostingReadsNoMoreThanTheBufferHas) {
    ChessViewTool::getInstance()->setScreenDefaultSize();
    DBufferGraphics small(20, 10);
    // Opens the clip to the whole buffer, so clipRight becomes the width, 20.
    small.resetClip();
    EXPECT_EQ(small.clipRight, 20);
    small.setColor_RGB(0xff0000);
    small.fillRect(0, 0, 9999, 9999);
    // All 20 * 10 = 200 pixels are red. The colour was given as 0xRRGGBB, but the buffer keeps red
    // in the lowest byte and alpha in the highest: 0xff0000 becomes 0xff0000ff.
    EXPECT_EQ(std::count(small.pixels.begin(), small.pixels.end(), 0xff0000ffu), 200);
    director->getRenderer()->beginFrame(director->getWinSize(), director->getFrameSize());
    small.postScreen();
    director->getRenderer()->endFrame();
}

TEST_F(LaunchTest, TouchesBecomePointerEvents) {
    auto* screen = new PaintedScreen(0);
    kernel->appendScreen(screen);
    // Hands over the log and empties it, so each check sees only what came since the last one.
    const auto heard = [&] { return std::exchange(screen->heard, {}); };
    EventDispatcher* dispatcher = director->getEventDispatcher();
    // Touches count y from the bottom, pointer events from the top: 540 - 490 = 50.
    const Vec2 place(100, 540 - 50);

    tap(place);
    EXPECT_THAT(heard(), ElementsAre("press 100,50", "release 100,50", "click 100,50"));

    // Held for 18 frames, then for 19.
    dispatcher->touchBegan(0, place);
    frames(18);
    dispatcher->touchEnded(0, place);
    EXPECT_THAT(heard(), ElementsAre("press 100,50", "release 100,50", "click 100,50"));
    frames(30);
    dispatcher->touchBegan(0, place);
    // The long press is told once, while the finger is still down, and doesn't replace the release
    // and the click.
    frames(50);
    dispatcher->touchEnded(0, place);
    EXPECT_THAT(heard(), ElementsAre("press 100,50", "long 100,50", "release 100,50", "click 100,50"));

    // A finger may stray by 19, from 20 on it drags, and it can't press long any more.
    dispatcher->touchBegan(0, place);
    // The two axes are judged apart: (19, 19) is almost 27 away in a straight line and still no
    // drag.
    dispatcher->touchMoved(0, place + Vec2(19, 19));
    EXPECT_THAT(heard(), ElementsAre("press 100,50"));
    // Down on the screen means a greater pointer y: 540 - 470 = 70.
    dispatcher->touchMoved(0, place + Vec2(0, -20));
    frames(50);
    // The way back is 20 as well but brings no second drag, so the distance counts from where the
    // touch began. Having dragged once, the touch ends without a click.
    dispatcher->touchMoved(0, place);
    dispatcher->touchEnded(0, place);
    EXPECT_THAT(heard(), ElementsAre("drag 100,70", "release 100,50"));

    // A cancelled touch is over: neither click nor long press.
    dispatcher->touchBegan(0, place);
    // A cancel names no place, so the release is told at the last known one.
    dispatcher->touchCancelled(0);
    frames(50);
    EXPECT_THAT(heard(), ElementsAre("press 100,50", "release 100,50"));

    // Dialogs keep their touches.
    application->AddFunctionLayer(AntiAddictionLayer::create());
    tap(place);
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(LaunchTest, FunctionLayersAreFoundAndClosed) {
    const auto add = [&](const char* name, int tag) {
        Layer* layer = Layer::create();
        layer->setName(name);
        layer->setTag(tag);
        application->AddFunctionLayer(layer, tag);
        return layer;
    };
    Layer* mail = add("mail", 3);
    add("bag", 1);
    add("shop", 2);
    // Not a Layer: the lookups must pass it over by name as well as by tag.
    Node* plain = Node::create();
    plain->setName("plain");
    plain->setTag(9);
    application->AddFunctionNode(plain);
    EXPECT_EQ(application->getFounctionLayerByTag(3), mail);
    EXPECT_EQ(application->getFounctionLayerByName("mail"), mail);
    EXPECT_FALSE(application->getFounctionLayerByTag(4));
    EXPECT_FALSE(application->getFounctionLayerByName("plain"));
    EXPECT_FALSE(application->getFounctionLayerByTag(9));
    // The keys name what stays. Of four children mail and shop are left, the plain node goes along
    // with bag, and a name that nobody bears does no harm.
    application->removeAllLayerIgnoreMap({{"mail", 0}, {"shop", 0}, {"other", 0}});
    EXPECT_EQ(container->getChildrenCount(), 2);
    EXPECT_FALSE(application->getFounctionLayerByName("bag"));
    application->removeAllFunctionLayer();
    EXPECT_EQ(container->getChildrenCount(), 0);
}

TEST_F(LaunchTest, ChatMessagesArriveOneAFrame) {
    std::vector<std::string> heard;
    CustomListener* listener =
        director->getEventDispatcher()->addCustomListener("NET_MESSAGE_EVENT", [&](EventCustom* event) {
            heard.push_back(static_cast<NetMessage*>(event->getUserData())->content);
        });
    for (const char* text : {"你好", "再见"}) {
        // Both messages are queued before a frame runs, so the first frame has a choice and must
        // take the older one.
        NetMessage* message = qdavkit->employ();
        message->content = text;
        qdavkit->addNetMessage(message);
    }
    frames();
    EXPECT_THAT(heard, ElementsAre("你好"));
    // More frames than messages: the second is heard once, and the idle frames bring nothing.
    frames(3);
    EXPECT_THAT(heard, ElementsAre("你好", "再见"));
    // The callback refers to the local `heard`, so it must not outlive this test.
    director->getEventDispatcher()->removeListener(listener);
}

TEST_F(LaunchTest, TexturesGoAMomentAfterTheyWereGivenUp) {
    TextureCache* cache = director->getTextureCache();
    const auto load = [&] {
        cache->addImage("img_ui/war_ui/war_btn1.png");
        return cache->getTextureForKey("img_ui/war_ui/war_btn1.png") != nullptr;
    };
    // Only asks. Going through `load` would bring the texture back and hide that it was gone.
    const auto kept = [&] { return cache->getTextureForKey("img_ui/war_ui/war_btn1.png") != nullptr; };
    ASSERT_TRUE(load());
    application->removeUnusedTextures();
    frames(3);
    application->removeUnusedTextures(); // joins the first
    EXPECT_TRUE(kept());
    // 3 + 4 = 7 frames after the first request, but only 4 after the second: asking again doesn't
    // start the wait anew.
    frames(4);
    EXPECT_FALSE(kept());
    load();
    // The earlier request is used up, so a texture loaded afterwards stays until somebody asks
    // again.
    frames(10);
    EXPECT_TRUE(kept());
    application->removeUnusedTextures();
    frames(7);
    EXPECT_FALSE(kept());
}

TEST_F(LaunchTest, TheBackgroundStopsTheFrames) {
    application->enterBackground();
    EXPECT_FALSE(director->isAnimating());
    application->enterForeground();
    EXPECT_TRUE(director->isAnimating());
}

// The whole way of the first minute: a painted map, a dialog from a layout over it that
// fades in and answers, and the question whether to quit.
TEST_F(LaunchTest, DialogsOpenOverAPaintedMap) {
    // Screen and delegate in one, so the dialog's answer lands in the same log as the touches.
    struct MapScreen : PaintedScreen, EventDelegate {
        MapScreen() : PaintedScreen(0), map(CreateLocalImageFile("img/HM/1.jpg")) {}
        void onPaint(DBufferGraphics* g) override { g->drawImage(map.get(), 0, 0, kDrawCopy); }
        void callBackConfirm() override { heard.push_back("confirmed"); }
        std::unique_ptr<VxImage> map;
    };
    auto* screen = new MapScreen;
    ASSERT_TRUE(screen->map);
    kernel->appendScreen(screen);
    frames();
    // Taken before the dialog opens. The pixel has to differ under the dialog and be exactly this
    // again once it has closed.
    const Color4B bright = pixel({480, 270});
    ITools::getInstance()->createConfirmNode("准备出征？", 22, screen);
    // Gives the fade time to end; the same wait after the tap lets the dialog go.
    frames(30);
    EXPECT_NE(pixel({480, 270}), bright);
    picture("core_dialog_over_map");
    tap(find("btn_confirm"));
    frames(30);
    EXPECT_THAT(screen->heard, ElementsAre("confirmed"));
    EXPECT_FALSE(find("btn_confirm"));
    EXPECT_EQ(pixel({480, 270}), bright);

    // Two presses ask one question: the scene has its four children and one more, and the game
    // goes on.
    pressBack();
    pressBack();
    EXPECT_EQ(scene->getChildrenCount(), 5);
    picture("core_exit_question");
    EXPECT_FALSE(director->isEnded());
}
