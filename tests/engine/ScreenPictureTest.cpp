/*
 * Checks the picture read back from the window, borders included, against a scene whose colours
 * show position and orientation, and then uses the same running scene for a lost renderer and for
 * keys. The fixture gives the shared director a design half as high as the window's shape, draws
 * one frame, and puts the old design size back afterwards. Frames are compared as RGBA bytes, top
 * row first. Keys pass through SDL's queue and one more frame before a test looks at their effect.
 */
#include <SDL.h>

#include "engine/Drawing.h"
#include "engine/TestFolder.h"

namespace {

// Left half red, right half blue, a green strip along the top.
Scene* striped(const Size& size) {
    Scene* scene = Scene::create();
    scene->addChild(LayerColor::create(Color4B::RED, size.width / 2, size.height));
    Node* right = LayerColor::create(Color4B::BLUE, size.width / 2, size.height);
    right->setPosition(size.width / 2, 0);
    scene->addChild(right);
    Node* top = LayerColor::create(Color4B::GREEN, size.width, size.height / 10);
    top->setPosition(0, size.height * 0.9f);
    scene->addChild(top);
    return scene;
}

// Rows follow each other without padding, 4 bytes a pixel: in a picture 400 wide, x 3 in row 2
// starts at byte (2 * 400 + 3) * 4 = 3212. Nothing checks the range, so callers must stay inside
// the picture.
Color4B pixel(const std::string& picture, int width, int x, int fromTop) {
    const auto* p = reinterpret_cast<const uint8_t*>(picture.data()) + (static_cast<size_t>(fromTop) * width + x) * 4;
    return {p[0], p[1], p[2], p[3]};
}

} // namespace

class ScreenPictureTest : public DrawingTest {
protected:
    void SetUp() override {
        DrawingTest::SetUp();
        before = director->getWinSize();
        frame = director->getFrameSize();
        // Half as high as the window's shape: borders above and below.
        design = Size(200, 200 * frame.height / frame.width / 2);
        // A window of 400 x 300 gives a design of 200 x 75. Drawn at twice its size it covers 400
        // x 150, which leaves borders of 75, a quarter of the height, above and below.
        director->setDesignSize(design);
        director->runWithScene(striped(design));
        director->step(1 / 60.0f);
    }
    void TearDown() override {
        director->reset();
        director->setDesignSize(before);
        DrawingTest::TearDown();
    }

    Director* director = Director::getInstance();
    Size before, frame, design;

    void key(SDL_Keycode code, bool pressed) {
        // Zeroed, so no modifier is held and the repeat flag stays 0, even where a test sends a
        // second press for a held key.
        SDL_Event event{};
        event.type = pressed ? SDL_KEYDOWN : SDL_KEYUP;
        event.key.keysym.sym = code;
        SDL_PushEvent(&event);
        director->pollWindow();
        director->step(1 / 60.0f);
    }
};

TEST_F(ScreenPictureTest, TheLastFrameIsReadWithItsBorders) {
    int width = 0, height = 0;
    const std::string picture = director->readFrame(&width, &height);
    ASSERT_EQ(Size(static_cast<float>(width), static_cast<float>(height)), frame);
    EXPECT_EQ(pixel(picture, width, width / 2, 2), Color4B::BLACK);
    // Of 300 rows the design begins at row 75 and its green strip is 15 high, so row 78 lies
    // inside it.
    EXPECT_EQ(pixel(picture, width, width / 2, height / 4 + 3), Color4B::GREEN);
    EXPECT_EQ(pixel(picture, width, 3, height / 2), Color4B::RED);
    EXPECT_EQ(pixel(picture, width, width - 3, height / 2), Color4B::BLUE);
    EXPECT_EQ(pixel(picture, width, width / 2, height - 2), Color4B::BLACK);
    const TestFolder folder;
    ASSERT_TRUE(director->saveFrame(folder / "frame.png"));
    const Image* saved = Image::createWithFile(folder / "frame.png");
    ASSERT_TRUE(saved);
    EXPECT_EQ(std::string(saved->getData().begin(), saved->getData().end()), picture);
    const LogLines log;
    EXPECT_FALSE(director->saveFrame(folder / "no folder/frame.png"));
}

TEST_F(ScreenPictureTest, TheBackdropIsBlurredUprightAndWithoutBorders) {
    // Also while a frame is being drawn, when the new one is still half empty.
    class Asking : public Node {
    public:
        RefPtr<Texture2D> backdrop;
        void draw(Renderer*, const Transform&, uint32_t) override {
            backdrop = Director::getInstance()->createBlurredFrame();
        }
    };
    RefPtr<Asking> asking = createRef<Asking>();
    // Order -1 draws this node before the coloured layers, so it asks when none of them is in the
    // new frame yet. Its backdrop has to pass the same checks as one made between frames, so it
    // must show the finished frame.
    director->getRunningScene()->addChild(asking, -1);
    director->step(1 / 60.0f);
    for (Texture2D* backdrop : {director->createBlurredFrame(), asking->backdrop.get()}) {
        const RefPtr<Image> image = backdrop->readImage();
        const int width = image->getWidth(), height = image->getHeight();
        // Half the size of the picture without its borders: a 400 x 300 window holds 400 x 150 of
        // scene, which gives 200 x 75. One pixel is allowed for rounding.
        EXPECT_NEAR(static_cast<float>(width), frame.width / 2, 1);
        EXPECT_NEAR(static_cast<float>(height), frame.height / 4, 1);
        const std::string picture(image->getData().begin(), image->getData().end());
        EXPECT_GT(pixel(picture, width, width / 2, 0).g, 128);
        EXPECT_GT(pixel(picture, width, 2, height - 5).r, 250);
        const Color4B middle = pixel(picture, width, width / 2, height - 5);
        EXPECT_NEAR(middle.r, 128, 30) << "red and blue run into each other";
        EXPECT_NEAR(middle.b, 128, 30);
    }
    int width = 0;
    const std::string after = director->readFrame(&width, nullptr);
    EXPECT_EQ(pixel(after, width, 3, static_cast<int>(frame.height) / 2), Color4B::RED)
        << "the frame itself is unharmed";
}

TEST_F(ScreenPictureTest, EverythingComesBackAfterALostContext) {
    const TestFolder folder;
    ASSERT_TRUE(Image::create(1, 1, {255, 0, 0, 255})->savePNG(folder / "file.png"));
    Node* root = Node::create();
    RenderTexture* taken = RenderTexture::create(1, 1);
    taken->clear(Color4B::GREEN);
    Sprite* fromFile = Sprite::create(folder / "file.png");
    Sprite* fromData = Sprite::createWithTexture(textureOf({"b"}));
    float x = 0;
    for (Node* node : std::initializer_list<Node*>{taken, fromFile, fromData}) {
        node->setAnchorPoint(Vec2(0, 0));
        node->setPosition(x++, 0);
        root->addChild(node);
    }
    EXPECT_EQ(Drawing(root, 3, 1).text(), "grb");
    int events = 0;
    RefPtr<CustomListener> listener =
        director->getEventDispatcher()->addCustomListener("event_renderer_recreated", [&](EventCustom*) { ++events; });
    // Has to come before the window closes: the green was drawn at run time and, unlike the red
    // sprite, has no file to be read from again.
    director->getRenderer()->saveTargets();
    director->closeWindow();
    ASSERT_TRUE(director->openWindow("again", frame));
    SDL_Event reset{};
    reset.type = SDL_RENDER_DEVICE_RESET;
    SDL_PushEvent(&reset);
    director->pollWindow();
    EXPECT_EQ(events, 1);
    EXPECT_EQ(Drawing(root, 3, 1).text(), "grb");
    director->getEventDispatcher()->removeListener(listener);
}

TEST_F(ScreenPictureTest, TheTabKeyLeadsThroughTheSeenBoxesOfAFormAndBack) {
    Node* form = Node::create();
    director->getRunningScene()->addChild(form);
    std::map<int, EditBox*> boxes; // by height, added out of order
    // Adding them out of order shows that Tab goes by position: from 80 past the hidden 60 to 40,
    // then 20, then round to 80 again.
    for (const int y : {20, 60, 40, 80}) {
        form->addChild(boxes[y] = EditBox::create(Size(50, 15), ""));
        boxes[y]->setPosition(50, static_cast<float>(y));
    }
    boxes[60]->setVisible(false);
    boxes[80]->openKeyboard();
    for (const int y : {40, 20, 80}) {
        key(SDLK_TAB, true);
        key(SDLK_TAB, false);
        EXPECT_EQ(EditBox::getFocused(), boxes[y]) << y;
    }
    boxes[80]->closeKeyboard();
}

// The game hears releases alone: the one of the key that ended the typing is not for it.
TEST_F(ScreenPictureTest, KeysThatEndTheTypingAreNotHeardByTheGame) {
    std::vector<int> heard;
    RefPtr<KeyboardListener> listener = KeyboardListener::create();
    listener->onKeyReleased = [&](int code, Event*) { heard.push_back(code); };
    director->getEventDispatcher()->addListener(listener, 1);
    EditBox* box = EditBox::create(Size(50, 20), "");
    director->getRunningScene()->addChild(box);
    for (const SDL_Keycode code : {SDLK_ESCAPE, SDLK_RETURN}) {
        box->openKeyboard();
        key(code, true);
        EXPECT_FALSE(box->isEditing());
        // The box is no longer editing by now, yet this press must not make the release that
        // follows one of the game's.
        key(code, true); // held, it repeats
        key(code, false);
        EXPECT_TRUE(heard.empty());
    }
    // With no typing to end, the same key is heard. Exactly one entry also shows that no earlier
    // release arrived late.
    key(SDLK_ESCAPE, true);
    key(SDLK_ESCAPE, false);
    EXPECT_EQ(heard, std::vector<int>{KEY_BACK});
    director->getEventDispatcher()->removeListener(listener);
}
