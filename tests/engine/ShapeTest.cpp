/*
 * Draws progress timers, shapes, render textures and particles off screen and compares the pixels
 * with small expected pictures. Drawing renders a node into an area of the given size. Its text()
 * has one letter per pixel with the top row first, while node coordinates and at() count upwards
 * from the lower left. Timers and sprites get their anchor at (0, 0), so that their lower left
 * corner lies on their position. The particle test feeds time to its systems itself, without a
 * director.
 */
#include "engine/Drawing.h"
#include "engine/TestFolder.h"

class ShapeTest : public DrawingTest {};

TEST_F(ShapeTest, ProgressShowsItsPart) {
    struct Case {
        const char* name;
        std::function<void(ProgressTimer*)> change;
        const char* picture;
    };
    // The inner lambda copies its values, those passed by reference included: it runs in the loop
    // below, when the temporaries of the table are gone.
    const auto bar = [](float percent, const Vec2& middle, const Vec2& rate) {
        return [=](ProgressTimer* timer) {
            timer->setType(ProgressTimer::Type::BAR);
            timer->setMidpoint(middle);
            timer->setBarChangeRate(rate);
            timer->setPercentage(percent);
        };
    };
    // Type and midpoint are left alone here, so the pie cases also check what a new timer starts
    // with.
    const auto pie = [](float percent, bool reversed = false) {
        return [=](ProgressTimer* timer) {
            timer->setReverseDirection(reversed);
            timer->setPercentage(percent);
        };
    };
    // The change rate names the axis the bar grows along, the midpoint where it starts: 50 percent
    // of 4 columns around x 0.5 fills the two middle ones. Percentages beyond 0 to 100 must act
    // like the nearer limit. A pie opens clockwise from the top, so 25 percent is the upper right
    // quarter, or the upper left when reversed.
    const Case cases[] = {
        {"bar from the left", bar(50, {0, 0}, {1, 0}), "rr..\nrr..\nrr..\nrr.."},
        {"bar from the right", bar(25, {1, 0}, {1, 0}), "...r\n...r\n...r\n...r"},
        {"bar from below", bar(75, {0, 0}, {0, 1}), "....\nrrrr\nrrrr\nrrrr"},
        {"bar from its middle", bar(50, {0.5f, 0}, {1, 0}), ".rr.\n.rr.\n.rr.\n.rr."},
        {"too much", bar(170, {0, 0}, {1, 0}), "rrrr\nrrrr\nrrrr\nrrrr"},
        {"less than nothing", bar(-3, {0, 0}, {1, 0}), "....\n....\n....\n...."},
        {"quarter of a pie", pie(25), "..rr\n..rr\n....\n...."},
        {"three quarters", pie(75), "..rr\n..rr\nrrrr\nrrrr"},
        {"a quarter the other way", pie(25, true), "rr..\nrr..\n....\n...."},
        {"a whole pie", pie(100), "rrrr\nrrrr\nrrrr\nrrrr"},
    };
    for (const Case& c : cases) {
        ProgressTimer* timer =
            ProgressTimer::create(Sprite::createWithTexture(textureOf({"rrrr", "rrrr", "rrrr", "rrrr"})));
        timer->setAnchorPoint(0, 0);
        c.change(timer);
        EXPECT_EQ(Drawing(timer, 4, 4).text(), c.picture) << c.name;
    }
}

TEST_F(ShapeTest, DrawnShapesFillTheirOutline) {
    DrawNode* node = DrawNode::create();
    // Two corners, not a corner and a size: (1, 1) to (3, 2) is two pixels wide and one high.
    node->drawSolidRect({1, 1}, {3, 2}, Color4B::RED);
    EXPECT_EQ(Drawing(node, 4, 3).text(), "....\n.rr.\n....");
    node->clear();
    EXPECT_EQ(Drawing(node, 4, 3).text(), "....\n....\n....");

    // An L with its notch at the upper right, both ways round.
    std::vector<Vec2> corners = {{0, 0}, {20, 0}, {20, 10}, {10, 10}, {10, 20}, {0, 20}};
    // The reversal stands in the loop's step, so it runs after the first pass and the second pass
    // sees the other winding. (15, 15) lies in the notch and stays black only if the fill respects
    // the inward corner at (10, 10).
    for (int way = 0; way < 2; ++way, std::reverse(corners.begin(), corners.end())) {
        node->clear();
        node->drawPolygon(corners, Color4B::RED, 2, Color4B::GREEN);
        const Drawing drawing(node, 24, 24);
        EXPECT_EQ(drawing.at(5, 15), Color4B::RED);
        EXPECT_EQ(drawing.at(15, 5), Color4B::RED);
        EXPECT_EQ(drawing.at(15, 15), Color4B::BLACK);
        // This pixel spans heights 9 to 10, right under the notch's edge, where a border of width
        // 2 hides the red fill.
        EXPECT_GT(drawing.at(15, 9).g, 200) << "the border";
    }
    node->clear();
    // Just the outline: radius 8 around x 10 ends at 18, the far side of pixel 17, and the middle
    // stays black.
    node->drawCircle({10, 10}, 8, 40, Color4B::GREEN);
    const Drawing ring(node, 20, 20);
    EXPECT_GT(ring.at(17, 10).g, 80);
    EXPECT_EQ(ring.at(10, 10), Color4B::BLACK);
}

TEST_F(ShapeTest, ARenderTextureTakesNodesTheRightWayUp) {
    RenderTexture* texture = RenderTexture::create(4, 2);
    texture->clear(Color4B::BLUE);
    Sprite* sprite = Sprite::createWithTexture(textureOf({"rg", "yw"}));
    sprite->setAnchorPoint(0, 0);
    sprite->setPosition(1, 0);
    texture->render(sprite);
    // The area is one row higher than the texture, so the empty row on top shows where the texture
    // sits. The sprite's four colours all differ, so a flip in either direction would change the
    // text.
    EXPECT_EQ(Drawing(texture, 4, 3).text(), "....\nbrgb\nbywb");
    const TestFolder folder;
    ASSERT_TRUE(texture->saveToFile(folder / "taken.png"));
    Sprite* again = Sprite::create(folder / "taken.png");
    again->setAnchorPoint(0, 0);
    EXPECT_EQ(Drawing(again, 4, 2).text(), "brgb\nbywb");
}

TEST_F(ShapeTest, ParticlesComeAndGo) {
    const TestFolder folder;
    const std::string plist =
        "<plist><dict><key>maxParticles</key><integer>20</integer>"
        "<key>particleLifespan</key><real>1</real><key>duration</key><real>0.5</real>"
        "<key>startParticleSize</key><real>8</real><key>finishParticleSize</key><real>-1</real>"
        "<key>startColorRed</key><real>1</real><key>startColorAlpha</key><real>1</real>"
        "<key>finishColorRed</key><real>1</real><key>finishColorAlpha</key><real>1</real></dict></plist>";
    folder.write("spark.plist", plist);
    RefPtr<Node> parent = Node::create();
    ParticleSystem* system = ParticleSystem::create(folder / "spark.plist");
    system->setAutoRemoveOnFinish(true);
    system->setPosition(5, 5);
    parent->addChild(system);
    // Twenty particles living 1 second mean 20 births a second, so 30 frames, half a second, bring
    // about 10. That is also the whole duration, so no more follow.
    for (int i = 0; i < 30; ++i) system->update(1 / 60.0f);
    EXPECT_NEAR(system->getParticleCount(), 10, 1);
    EXPECT_GT(Drawing(parent, 10, 10).at(5, 5).r, 150);
    // The last particles are born at about 0.5 seconds and die at about 1.5; 92 frames in all
    // reach 1.53. The system then leaves its parent, so its pointer must not be used from here on.
    for (int i = 0; i < 62; ++i) system->update(1 / 60.0f);
    EXPECT_EQ(parent->getChildrenCount(), 0);
    // Lives that are far too short, and no number at all.
    folder.write("wild.plist", "<plist><dict><key>maxParticles</key><integer>20</integer><key>particleLifespan</key>"
                               "<real>1e-12</real><key>angle</key><real>nan</real></dict></plist>");
    // At such a life one frame would owe some 3e11 births, so the limit of 20 has to hold by
    // itself.
    ParticleSystem* wild = ParticleSystem::create(folder / "wild.plist");
    wild->update(1 / 60.0f);
    EXPECT_LE(wild->getParticleCount(), 20);
    setLogSink([](const std::string&) {});
    EXPECT_TRUE(ParticleSystem::create("nowhere.plist"));
}
