/*
 * Draws sprites into pictures a few pixels wide and compares them, as rows of letters from top to
 * bottom, with what is expected. Textures are made from such rows too, so where a part lands or
 * which way up it lies can be read from the strings. A dot stands for black, be it the bare ground
 * or a pixel that turned black. Later tests go through files and caches and catch the log, to
 * check that damage is reported once and that shared textures are dropped when unused. Caches,
 * search paths and atlas frames are shared beyond one test, so their changes are undone where they
 * would matter.
 */
#include "engine/Drawing.h"
#include "engine/TestFolder.h"

namespace {

// Corners tell which way up a picture is.
const std::vector<std::string> kFour = {"rg", "by"};

// With the anchor in the lower left corner, the place is the lower left pixel the sprite covers,
// and whole sizes meet the pixel grid exactly.
Sprite* spriteAt(Texture2D* texture, const Vec2& place) {
    Sprite* sprite = Sprite::createWithTexture(texture);
    sprite->setAnchorPoint(Vec2(0, 0));
    sprite->setPosition(place);
    return sprite;
}

} // namespace

class PictureTest : public DrawingTest {};

TEST_F(PictureTest, PartsOfPicturesLieWhereTheyShould) {
    struct Case {
        const char* name;
        std::function<void(Sprite*)> change;
        const char* picture;
    };
    // The sprite starts on the middle four of sixteen pixels. A rectangle reaching out of the
    // texture keeps its full size and leaves the outer part empty: (1, 1, 3, 3) holds only the
    // yellow pixel, in its upper left corner, which lands in the top row of the picture. A red
    // tint keeps red, turns yellow to red, and turns green and blue to black, hence the dots.
    const Case cases[] = {
        {"whole", [](Sprite*) {}, "....\n.rg.\n.by.\n...."},
        {"moved", [](Sprite* s) { s->setPosition(2, 2); }, "..rg\n..by\n....\n...."},
        {"part", [](Sprite* s) { s->setTextureRect(Rect(1, 0, 1, 2)); }, "....\n.g..\n.y..\n...."},
        {"reaching out to the right and below", [](Sprite* s) { s->setTextureRect(Rect(1, 1, 3, 3)); },
         ".y..\n....\n....\n...."},
        {"reaching out to the left and above", [](Sprite* s) { s->setTextureRect(Rect(-1, -1, 3, 3)); },
         "....\n..rg\n..by\n...."},
        {"wholly outside", [](Sprite* s) { s->setTextureRect(Rect(5, 5, 2, 2)); }, "....\n....\n....\n...."},
        {"stretched",
         [](Sprite* s) {
             s->setContentSize(Size(3, 1));
             s->setTextureRect(Rect(0, 0, 2, 1));
             // The last size counts: the row "rg" is one pixel high in the texture and is
             // stretched over three.
             s->setContentSize(Size(2, 3));
         },
         ".rg.\n.rg.\n.rg.\n...."},
        {"mirrored", [](Sprite* s) { s->setFlippedX(true); }, "....\n.gr.\n.yb.\n...."},
        {"upside down", [](Sprite* s) { s->setFlippedY(true); }, "....\n.by.\n.rg.\n...."},
        {"on its side in the picture", [](Sprite* s) { s->setTextureRect(Rect(0, 0, 2, 2), true, Size(2, 2)); },
         "....\n.gy.\n.rb.\n...."},
        {"red shows through a red tint", [](Sprite* s) { s->setColor(Color3B::RED); }, "....\n.r..\n..r.\n...."},
        {"at opacity 0", [](Sprite* s) { s->setOpacity(0); }, "....\n....\n....\n...."},
    };
    for (const Case& c : cases) {
        // A fresh sprite and texture for each case, so that no change carries over into the next.
        Sprite* sprite = spriteAt(textureOf(kFour), {1, 1});
        c.change(sprite);
        EXPECT_EQ(Drawing(sprite, 4, 4).text(), c.picture) << c.name;
    }
}

TEST_F(PictureTest, TextureSwapsKeepRectangleAndSizeButPathsTakeTheWholePicture) {
    Texture2D* large = textureOf({"rrgg", "rrgg", "bbyy", "bbyy"});
    Sprite* sprite = Sprite::create();
    // Without a texture this size has no standing; the first texture replaces it.
    sprite->setContentSize(Size(7, 7));
    sprite->setTexture(large);
    EXPECT_EQ(sprite->getContentSize(), Size(4, 4)) << "an empty sprite takes the size of its first texture";
    sprite->setTextureRect(Rect(2, 0, 2, 2));
    sprite->setContentSize(Size(1, 1));
    sprite->setTexture(textureOf({"bbww", "bbww"}));
    // The rectangle is kept as it is, even though the new texture is only two rows high. It now
    // selects the white half.
    EXPECT_EQ(sprite->getTextureRect(), Rect(2, 0, 2, 2));
    EXPECT_EQ(sprite->getContentSize(), Size(1, 1));
    sprite->setAnchorPoint(0, 0);
    EXPECT_EQ(Drawing(sprite, 2, 1).text(), "w.");
    // The missing file is meant to be logged, so the line is swallowed here.
    setLogSink([](const std::string&) {});
    sprite->setTexture("no such picture.png");
    // A path sets the size anew, here to that of the placeholder, where a texture swap had kept 1
    // by 1.
    EXPECT_EQ(sprite->getContentSize(), Texture2D::placeholder()->getContentSize());
}

TEST_F(PictureTest, AnimationsShowFilesWhole) {
    const TestFolder folder;
    ASSERT_TRUE(textureOf(kFour)->readImage()->savePNG(folder / "four.png"));
    Animation* animation = Animation::create();
    animation->addSpriteFrameWithFile(folder / "four.png");
    animation->setDelayPerUnit(1);
    Sprite* sprite = Sprite::create();
    Animate* action = Animate::create(animation);
    action->start(sprite);
    // Half of the one second that the only frame lasts, so that frame is still showing.
    action->advance(0.5f);
    EXPECT_EQ(sprite->getContentSize(), Size(2, 2));
    action->stop();
}

TEST_F(PictureTest, ColourOpacityAndAlphaMultiply) {
    const uint8_t half[4] = {200, 100, 0, 128};
    struct Case {
        const char* name;
        uint8_t opacity;
        Color3B color;
        BlendMode blend;
        Color4B expected; // on a ground of (100, 100, 100)
    };
    // On the ground of 100, red comes out as 200 × 0.5 + 100 × 0.5 = 150. With half opacity the
    // share falls to a quarter: 50 + 75 = 125. The colour halves red to 100 before blending, which
    // gives 100. Brightening adds without weakening the ground: 100 + 200 × 0.5 = 200.
    const Case cases[] = {
        {"half-transparent pixel", 255, Color3B::WHITE, BlendMode::NORMAL, {150, 100, 50, 255}},
        {"and half opacity", 128, Color3B::WHITE, BlendMode::NORMAL, {125, 100, 75, 255}},
        {"and a colour", 255, {127, 255, 255}, BlendMode::NORMAL, {100, 100, 50, 255}},
        {"brightening", 255, Color3B::WHITE, BlendMode::ADDITIVE, {200, 150, 100, 255}},
    };
    for (const Case& c : cases) {
        Sprite* sprite = spriteAt(Texture2D::createWithData(half, 1, 1), {0, 0});
        sprite->setContentSize(Size(2, 2));
        sprite->setOpacity(c.opacity);
        sprite->setColor(c.color);
        sprite->setBlendMode(c.blend);
        const Color4B drawn = Drawing(sprite, 2, 2, {100, 100, 100, 255}).at(1, 1);
        // Two steps of tolerance, since 128 of 255 is not exactly a half and each product is
        // rounded.
        EXPECT_NEAR(drawn.r, c.expected.r, 2) << c.name;
        EXPECT_NEAR(drawn.g, c.expected.g, 2) << c.name;
        EXPECT_NEAR(drawn.b, c.expected.b, 2) << c.name;
    }
}

TEST_F(PictureTest, EnlargedEdgesDoNotDarken) {
    // Transparent pixels are black underneath, as painters leave them.
    const std::array<uint8_t, 8> pixels{255, 255, 255, 255, 0, 0, 0, 0};
    Sprite* sprite = spriteAt(Texture2D::createWithData(pixels.data(), 2, 1), {0, 0});
    sprite->setContentSize(Size(16, 1));
    const Drawing drawing(sprite, 16, 1, Color4B::WHITE);
    // Were colour and alpha blended apart from each other, the point midway would be grey 128 at
    // half alpha and show about 191 on white. The limit of 252 leaves room for rounding only.
    for (int x = 0; x < 16; ++x) EXPECT_GE(drawing.at(x, 0).r, 252) << x;
}

TEST_F(PictureTest, ATextureChangedWithinAFrameShowsWhatItHeldAtEachDraw) {
    class Twice : public Node {
    public:
        RefPtr<Texture2D> texture = textureOf({"r"});
        void draw(Renderer* renderer, const Transform& transform, uint32_t) override {
            const Color4B white = Color4B::WHITE;
            // The texture's second coordinate runs downward while y runs upward, so the lower
            // corners carry 1 there.
            const Vertex left[4] = {{0, 0, 0, 1, white}, {1, 0, 1, 1, white}, {0, 1, 0, 0, white}, {1, 1, 1, 0, white}};
            renderer->drawQuad(texture, left, transform);
            const uint8_t blue[4] = {0, 0, 255, 255};
            // The first quad has been handed over but perhaps not yet drawn. It must still show
            // red, so the change may not overtake it.
            texture->updateWithData(blue, 1, 1);
            // The last two numbers are the shift, so this quad lies one pixel to the right and the
            // next one two.
            renderer->drawQuad(texture, left, transform * Transform{1, 0, 0, 1, 1, 0});
            texture->updateArea(std::array<uint8_t, 4>{0, 255, 0, 255}.data(), 0, 0, 1, 1);
            renderer->drawQuad(texture, left, transform * Transform{1, 0, 0, 1, 2, 0});
        }
    };
    EXPECT_EQ(Drawing(createRef<Twice>(), 4, 1).text(), "rbg.");
}

TEST_F(PictureTest, GreyLooksStayWhateverHappensToTheTextureAndSpareTheChildren) {
    Sprite* parent = spriteAt(textureOf({"r"}), {0, 0});
    Sprite* child = spriteAt(textureOf({"r"}), {1, 0});
    parent->addChild(child);
    parent->setShading(Shading::GREY);
    // The texture is swapped after the shading was set, and the look has to survive the swap.
    parent->setTexture(textureOf({"b"}));
    const Drawing grey(parent, 2, 1);
    EXPECT_EQ(grey.at(0, 0).r, grey.at(0, 0).b);
    // Black has equal channels as well, so this makes sure that the blue pixel really turned into
    // a visible grey.
    EXPECT_GT(grey.at(0, 0).r, 10);
    EXPECT_EQ(grey.at(1, 0), Color4B::RED);
    parent->setShading(Shading::NORMAL);
    EXPECT_EQ(Drawing(parent, 2, 1).text(), "br");
}

TEST_F(PictureTest, NodesShareAShaderWithUniformsOfTheirOwn) {
    class Tinted : public Sprite {
    public:
        float red = 0;
        void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override {
            // All three sprites use one shader object, so the value is set right before each draw
            // and must stay with that draw, even though the next sprite overwrites it.
            getShader()->setUniform("u_red", red);
            Sprite::draw(renderer, transform, flags);
        }
    };
    RefPtr<Shader> shader =
        Shader::create("uniform float u_red; void main() { gl_FragColor = vec4(u_red, 0.0, 0.0, 1.0); }");
    ASSERT_TRUE(shader->isValid());
    Node* root = Node::create();
    for (int i = 0; i < 3; ++i) {
        auto* sprite = createRef<Tinted>();
        sprite->setTexture(textureOf({"w"}));
        sprite->setAnchorPoint(0, 0);
        sprite->setPosition(static_cast<float>(i), 0);
        sprite->setShader(shader);
        // Gives 0, 0.5 and 1, read back as 0, about 128 and 255.
        sprite->red = static_cast<float>(i) / 2;
        root->addChild(sprite);
    }
    const Drawing drawing(root, 3, 1);
    EXPECT_EQ(drawing.at(0, 0).r, 0);
    EXPECT_NEAR(drawing.at(1, 0).r, 128, 1);
    EXPECT_EQ(drawing.at(2, 0).r, 255);
    int lines = 0;
    setLogSink([&](const std::string&) { ++lines; });
    Sprite* plain = spriteAt(textureOf({"g"}), {0, 0});
    plain->setShader(Shader::create("no shader"));
    EXPECT_EQ(Drawing(plain, 1, 1).text(), "g") << "a faulty shader draws the normal way";
    // The source that does not compile is reported once, whether at its creation or when it is
    // drawn.
    EXPECT_EQ(lines, 1);
}

TEST_F(PictureTest, NineSlicedPicturesKeepTheirCorners) {
    const std::vector<std::string> framed = {"rbg", "bwb", "yby"};
    struct Case {
        const char* name;
        Rect insets;
        Size size;
        const char* picture;
    };
    // Insets are cut to the picture. (1, 1, 9, 9) becomes (1, 1, 2, 2), which leaves no right or
    // lower border, so the last two pixels share the stretched four. (-3, -3, 5, 5) becomes (0, 0,
    // 2, 2) and leaves no left or upper one. At size 2 by 2 the borders use up all the room and
    // only the four corners remain.
    const Case cases[] = {
        {"grown", Rect(1, 1, 1, 1), Size(5, 5), "rbbbg\nbwwwb\nbwwwb\nbwwwb\nybbby"},
        {"the middle third unless told", Rect(), Size(5, 5), "rbbbg\nbwwwb\nbwwwb\nbwwwb\nybbby"},
        {"insets that reach too far", Rect(1, 1, 9, 9), Size(5, 5), "rbbgg\nbwwbb\nbwwbb\nybbyy\nybbyy"},
        {"insets from before the picture", Rect(-3, -3, 5, 5), Size(5, 5), "rrbbg\nrrbbg\nbbwwb\nbbwwb\nyybby"},
        {"smaller than the corners", Rect(1, 1, 1, 1), Size(2, 2), ".....\n.....\n.....\nrg...\nyy..."},
    };
    for (const Case& c : cases) {
        Scale9Sprite* sprite = Scale9Sprite::createWithTexture(textureOf(framed), c.insets);
        // Before any size is set, the sprite has that of its picture.
        EXPECT_EQ(sprite->getContentSize(), Size(3, 3));
        sprite->setAnchorPoint(0, 0);
        sprite->setContentSize(c.size);
        EXPECT_EQ(Drawing(sprite, 5, 5).text(), c.picture) << c.name;
    }
    Scale9Sprite* part = Scale9Sprite::createWithTexture(textureOf(framed));
    part->setScale9Enabled(false);
    // Only the last column of the picture lies inside this rectangle. The other two columns stay
    // empty and are not filled by stretching.
    part->setTexture(part->getTexture(), Rect(2, 0, 3, 3));
    part->setAnchorPoint(0, 0);
    EXPECT_EQ(Drawing(part, 3, 3).text(), "g..\nb..\ny..") << "a part that reaches out of its picture";
}

TEST_F(PictureTest, DamagedPicturesAreTold) {
    const TestFolder folder;
    Image* image = Image::create(2, 1, {255, 0, 0, 255, 0, 255, 0, 100});
    const std::string whole = folder / "whole.png";
    ASSERT_TRUE(image->savePNG(whole));
    std::string bytes = FileUtils::getInstance()->getStringFromFile(whole);
    const Image* again = Image::decode(bytes.data(), bytes.size());
    ASSERT_TRUE(again);
    EXPECT_TRUE(again->hasAlpha());
    // The second pixel has alpha 100, so equality also shows that its colour is not changed by its
    // transparency on the way through the file.
    EXPECT_EQ(again->getData(), image->getData());

    std::string flipped = bytes;
    // Four bytes hold the chunk's type and four more are passed over, so the flipped bits lie
    // inside the compressed data. The header stays readable.
    flipped[bytes.find("IDAT") + 8] ^= 0x55;
    std::string huge = bytes;
    // Both numbers take four bytes, highest first, so a width of 2 becomes 0x7f000002, more than
    // two thousand million.
    huge[16] = huge[20] = 0x7f; // the header's width and height
    const struct {
        const char* name;
        std::string content;
        bool hasSize = false; // then the damage shows when it is drawn
    } cases[] = {{"empty", ""},
                 {"text", "no picture at all"},
                 {"cut", bytes.substr(0, bytes.size() / 2), true},
                 {"flipped", flipped, true},
                 {"huge", huge},
                 {"JPEG start only", "\xff\xd8\xff\xe0 and no more"},
                 {"JPEG header only", std::string("\xff\xd8\xff\xc0\0\x11\x08\0\1\0\2\3", 12), true}};
    std::vector<std::string> lines;
    setLogSink([&](const std::string& line) { lines.push_back(line); });
    TextureCache* cache = Director::getInstance()->getTextureCache();
    for (const auto& [name, content, hasSize] : cases) {
        EXPECT_FALSE(Image::decode(content.data(), content.size())) << name;
        const std::string file = folder / (std::string(name) + ".png");
        folder.write(std::string(name) + ".png", content);
        // Forgets what the direct decoding may have logged, so that only the cache and the drawing
        // are counted below.
        lines.clear();
        // The second round must add no line: a damaged file is reported once, however often it is
        // asked for and drawn.
        for (int i = 0; i < 2; ++i) {
            Texture2D* texture = cache->addImage(file);
            // A file whose header still gives a size gets a texture of its own; the others get the
            // shared placeholder at once. Either way something visible is drawn.
            EXPECT_EQ(texture == Texture2D::placeholder(), !hasSize) << name;
            EXPECT_NE(Drawing(spriteAt(texture, {0, 0}), 1, 1).text(), ".") << name;
        }
        ASSERT_EQ(lines.size(), 1u) << name;
        EXPECT_NE(lines[0].find(file), std::string::npos);
    }
    lines.clear();
    for (int i = 0; i < 2; ++i) EXPECT_EQ(cache->addImage("nowhere.png"), Texture2D::placeholder());
    EXPECT_EQ(lines.size(), 1u);
}

TEST_F(PictureTest, TheCacheHoldsAFileOnceAndDropsWhatNobodyUses) {
    const TestFolder folder;
    const std::string file = folder / "a.png";
    ASSERT_TRUE(Image::create(1, 1, {255, 0, 0, 255})->savePNG(file));
    TextureCache* cache = Director::getInstance()->getTextureCache();
    RefPtr<Sprite> sprite = Sprite::create(file);
    // The search paths belong to a shared object, so they are kept here and put back once the
    // short name has been tried.
    const std::vector<std::string> paths = FileUtils::getInstance()->getSearchPaths();
    FileUtils::getInstance()->addSearchPath(folder.path, true);
    // The sprite was made with the full path and this asks by the short name, yet both must lead
    // to one and the same texture.
    EXPECT_EQ(sprite->getTexture(), cache->addImage("a.png")) << "found by the search paths";
    FileUtils::getInstance()->setSearchPaths(paths);
    cache->removeUnusedTextures();
    // The sprite still uses the texture, so the cleaning has to spare it.
    EXPECT_TRUE(cache->getTextureForKey(file));
    Drawing(sprite, 1, 1);
    sprite = nullptr;
    // The pool still holds the sprite, and the sprite its texture. Without this step the cleaning
    // would find the texture in use.
    Ref::releasePool();
    cache->removeUnusedTextures();
    EXPECT_FALSE(cache->getTextureForKey(file));
}

TEST_F(PictureTest, AtlasFramesShowTheirPart) {
    const TestFolder folder;
    std::vector<uint8_t> pixels(4 * 2 * 4, 255);
    // Clearing green and blue leaves red at full alpha.
    for (int i : {0, 1}) pixels[i * 4 + 1] = pixels[i * 4 + 2] = 0; // the first two of the upper row are red
    ASSERT_TRUE(Image::create(4, 2, pixels)->savePNG(folder / "atlas.png"));
    // The first frame is 1 wide and 2 high but stored on its side, so in the atlas it covers the
    // two red pixels lying next to each other. Drawn upright they stand one above the other. The
    // second starts at x = 1 and covers one red and one white pixel.
    const std::string plist =
        "<plist><dict><key>frames</key><dict>"
        "<key>lying.png</key><dict><key>frame</key><string>{{0,0},{1,2}}</string><key>rotated</key><true/></dict>"
        "<key>right.png</key><dict><key>frame</key><string>{{1,0},{2,1}}</string></dict>"
        "</dict></dict></plist>";
    folder.write("atlas.plist", plist);
    SpriteFrameCache* frames = SpriteFrameCache::getInstance();
    frames->addSpriteFramesWithFile(folder / "atlas.plist");
    Sprite* sprite = Sprite::createWithSpriteFrameName("lying.png");
    sprite->setAnchorPoint(0, 0);
    EXPECT_EQ(Drawing(sprite, 2, 2).text(), "r.\nr.");
    sprite->setSpriteFrame("right.png");
    EXPECT_EQ(Drawing(sprite, 2, 2).text(), "..\nrw");
    // The frames' cache is shared, so this keeps the names out of later tests. The lookup below
    // must then find nothing.
    frames->removeSpriteFramesFromFile(folder / "atlas.plist");
    setLogSink([](const std::string&) {});
    EXPECT_FALSE(frames->getSpriteFrameByName("right.png"));
}
