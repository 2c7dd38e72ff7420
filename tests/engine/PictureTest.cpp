#include "engine/DrawingTest.h"

namespace {

// Corners tell which way up a picture is.
const std::vector<std::string> kFour = {"rg", "by"};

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
    const Case cases[] = {
        {"whole", [](Sprite*) {}, "....\n.rg.\n.by.\n...."},
        {"moved", [](Sprite* s) { s->setPosition(2, 2); }, "..rg\n..by\n....\n...."},
        {"part", [](Sprite* s) { s->setTextureRect(Rect(1, 0, 1, 2)); }, "....\n.g..\n.y..\n...."},
        {"reaching out to the right and below", [](Sprite* s) { s->setTextureRect(Rect(1, 1, 3, 3)); },
         ".y..\n....\n....\n...."},
        {"reaching out to the left and above", [](Sprite* s) { s->setTextureRect(Rect(-1, -1, 3, 3)); },
         "....\n..rg\n..by\n...."},
        {"wholly outside", [](Sprite* s) { s->setTextureRect(Rect(5, 5, 2, 2)); }, "....\n....\n....\n...."},
        {"stretched", [](Sprite* s) { s->setContentSize(Size(3, 1)); s->setTextureRect(Rect(0, 0, 2, 1)); s->setContentSize(Size(2, 3)); },
         ".rg.\n.rg.\n.rg.\n...."},
        {"mirrored", [](Sprite* s) { s->setFlippedX(true); }, "....\n.gr.\n.yb.\n...."},
        {"upside down", [](Sprite* s) { s->setFlippedY(true); }, "....\n.by.\n.rg.\n...."},
        {"on its side in the picture", [](Sprite* s) { s->setTextureRect(Rect(0, 0, 2, 2), true, Size(2, 2)); },
         "....\n.gy.\n.rb.\n...."},
        {"red shows through a red tint", [](Sprite* s) { s->setColor(Color3B::RED); }, "....\n.r..\n..r.\n...."},
        {"at opacity 0", [](Sprite* s) { s->setOpacity(0); }, "....\n....\n....\n...."},
    };
    for (const Case& c : cases) {
        Sprite* sprite = spriteAt(textureOf(kFour), {1, 1});
        c.change(sprite);
        EXPECT_EQ(Drawing(sprite, 4, 4).text(), c.picture) << c.name;
    }
}

TEST_F(PictureTest, TextureSwapsKeepRectangleAndSizeButPathsTakeTheWholePicture) {
    Texture2D* large = textureOf({"rrgg", "rrgg", "bbyy", "bbyy"});
    Sprite* sprite = Sprite::create();
    sprite->setContentSize(Size(7, 7));
    sprite->setTexture(large);
    EXPECT_EQ(sprite->getContentSize(), Size(4, 4)) << "an empty sprite takes the size of its first texture";
    sprite->setTextureRect(Rect(2, 0, 2, 2));
    sprite->setContentSize(Size(1, 1));
    sprite->setTexture(textureOf({"bbww", "bbww"}));
    EXPECT_EQ(sprite->getTextureRect(), Rect(2, 0, 2, 2));
    EXPECT_EQ(sprite->getContentSize(), Size(1, 1));
    sprite->setAnchorPoint(0, 0);
    EXPECT_EQ(Drawing(sprite, 2, 1).text(), "w.");
    setLogSink([](const std::string&) {});
    sprite->setTexture("no such picture.png");
    EXPECT_EQ(sprite->getContentSize(), Texture2D::placeholder()->getContentSize());
}
