/*
 * Draws small scenes with clipping nodes and compares the pixels with pictures written as letters.
 * The helpers build nodes, a Drawing renders them on black, and a wrong or leftover mask shows as
 * a wrong letter. The clipped fields are larger than the drawing, so the visible edges come from
 * the stencils. Plain rectangles and wrapped ones are both used because the engine treats them
 * differently.
 */
#include "engine/Drawing.h"

namespace {

Node* field(const Color3B& color = Color3B::RED, float side = 8) {
    return LayerColor::create(Color4B(color), side, side);
}

Node* polygon(const std::vector<Vec2>& corners, const Color4B& color = Color4B::WHITE) {
    DrawNode* node = DrawNode::create();
    node->drawPolygon(corners, color);
    return node;
}

Node* placed(Node* node, float x, float y) {
    node->setAnchorPoint(Vec2(0, 0));
    node->setPosition(x, y);
    return node;
}

ClippingNode* clipped(Node* stencil, bool inverted, std::initializer_list<Node*> children) {
    ClippingNode* node = ClippingNode::create(stencil);
    node->setInverted(inverted);
    for (Node* child : children) node->addChild(child);
    return node;
}

Node* rectangle(float x, float y, float width, float height, const Color4B& color = Color4B::WHITE) {
    return polygon({{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}}, color);
}

// The same shape, but no straight rectangle to the engine: needs the stencil buffer.
Node* stencilled(float x, float y, float width, float height) {
    Node* holder = Node::create();
    holder->addChild(rectangle(x, y, width, height));
    return holder;
}

} // namespace

class ClippingTest : public DrawingTest {};

TEST_F(ClippingTest, ShapesCutWhatLiesInThem) {
    // Returns a new sprite at each call; its transparent letters are the holes, and at (1, 1) its
    // 4 by 4 pixels leave a border of one.
    const auto picture = [] {
        return placed(Sprite::createWithTexture(textureOf({"w..w", ".ww.", ".ww.", "w..w"})), 1, 1);
    };
    struct Case {
        const char* name;
        std::function<Node*()> build;
        const char* picture;
    };
    // Pictures list rows from the top while y counts from the bottom: rectangle(1, 1, 3, 2) covers
    // x 1 to 3 and y 1 to 2, hence the fourth and fifth row.
    const Case cases[] = {
        {"rectangle", [] { return clipped(rectangle(1, 1, 3, 2), false, {field()}); },
         "......\n......\n......\n.rrr..\n.rrr..\n......"},
        {"rectangle drawn in no colour",
         [] {
             // A colour with alpha 0 must cut the same shape: for a drawn rectangle the geometry
             // counts, not the colour.
             return clipped(rectangle(1, 1, 3, 2, {0, 0, 0, 0}), false, {field()});
         },
         "......\n......\n......\n.rrr..\n.rrr..\n......"},
        {"stencilled rectangle", [] { return clipped(stencilled(1, 1, 3, 2), false, {field()}); },
         "......\n......\n......\n.rrr..\n.rrr..\n......"},
        {"inverted", [] { return clipped(rectangle(1, 1, 3, 2), true, {field()}); },
         "rrrrrr\nrrrrrr\nrrrrrr\nr...rr\nr...rr\nrrrrrr"},
        {"picture with alpha", [&] { return clipped(picture(), false, {field()}); },
         "......\n.r..r.\n..rr..\n..rr..\n.r..r.\n......"},
        {"inverted picture", [&] { return clipped(picture(), true, {field()}); },
         "rrrrrr\nr.rr.r\nrr..rr\nrr..rr\nr.rr.r\nrrrrrr"},
        {"picture at opacity 0",
         [&] {
             Node* p = picture();
             // The node's opacity must not weaken the mask; the texture's own alpha still decides.
             p->setOpacity(0);
             return clipped(p, false, {field()});
         },
         "......\n.r..r.\n..rr..\n..rr..\n.r..r.\n......"},
        {"no stencil", [] { return clipped(nullptr, false, {field()}); },
         "......\n......\n......\n......\n......\n......"},
        {"stencil scaled to nothing, inverted",
         [&] {
             Node* p = picture();
             // A stencil without area masks nothing, so inverted it lets the whole field through.
             p->setScale(0.0f, 0.0f);
             return clipped(p, true, {field()});
         },
         "rrrrrr\nrrrrrr\nrrrrrr\nrrrrrr\nrrrrrr\nrrrrrr"},
        {"nested",
         [] { return clipped(stencilled(0, 0, 4, 4), false, {clipped(stencilled(2, 2, 4, 4), false, {field()})}); },
         "......\n......\n..rr..\n..rr..\n......\n......"},
        {"inverted in a plain one",
         [] { return clipped(stencilled(0, 0, 4, 4), false, {clipped(stencilled(2, 2, 4, 4), true, {field()})}); },
         "......\n......\nrr....\nrr....\nrrrr..\nrrrr.."},
        {"a plain one in an inverted",
         [] { return clipped(stencilled(0, 0, 4, 4), true, {clipped(stencilled(2, 2, 4, 4), false, {field()})}); },
         "..rrrr\n..rrrr\n....rr\n....rr\n......\n......"},
        {"side by side, then unclipped",
         [] {
             Node* root = Node::create();
             root->addChild(clipped(stencilled(0, 0, 2, 6), false, {field()}));
             // Overlaps the first mask in column 1, where green must win in the lower three rows;
             // the unclipped blue pixel then shows that no mask is still in force.
             root->addChild(clipped(stencilled(1, 0, 3, 3), false, {field(Color3B::GREEN)}));
             root->addChild(placed(field(Color3B::BLUE, 1), 5, 5));
             return root;
         },
         "rr...b\nrr....\nrr....\nrggg..\nrggg..\nrggg.."},
        {"a clipped stencil",
         [] { return clipped(clipped(stencilled(0, 0, 3, 3), false, {rectangle(1, 1, 5, 5)}), false, {field()}); },
         "......\n......\n......\n.rr...\n.rr...\n......"},
    };
    for (const Case& c : cases) EXPECT_EQ(Drawing(c.build(), 6, 6).text(), c.picture) << c.name;
}

TEST_F(ClippingTest, TurnedRectanglesAndCirclesCutToo) {
    ClippingNode* turned = clipped(rectangle(-4, -4, 8, 8), false, {placed(field(Color3B::RED, 40), -20, -20)});
    turned->setPosition(10, 10);
    turned->setRotation(45);
    const Drawing drawing(turned, 20, 20);
    // Half the diagonal is 4 * 1.41 = 5.66. The pixel centre lies 0.5 and 4.5 from the middle, sum
    // 5, so it is inside; for (13, 13) the sum is 7, outside, though the unturned square reached
    // it.
    EXPECT_EQ(drawing.at(10, 14), Color4B::RED) << "a corner of the turned square";
    EXPECT_EQ(drawing.at(13, 13), Color4B::BLACK) << "where its corner was before";
    DrawNode* circle = DrawNode::create();
    circle->drawSolidCircle({10, 10}, 8, 50, Color4B::WHITE);
    const Drawing round(clipped(circle, false, {field(Color3B::RED, 20)}), 20, 20);
    EXPECT_EQ(round.at(10, 3), Color4B::RED);
    EXPECT_EQ(round.at(3, 3), Color4B::BLACK);
}

TEST_F(ClippingTest, MasksNestEightDeepAndLeaveNothingBehind) {
    Node* inner = field(Color3B::RED, 20);
    // Builds from the inside out: the innermost mask is 20 - 8 = 12 wide, the outermost 19, so
    // their overlap is 12 columns of red.
    for (int depth = 8; depth > 0; --depth)
        inner = clipped(stencilled(0, 0, static_cast<float>(20 - depth), 20), false, {inner});
    Node* root = Node::create();
    root->addChild(inner);
    // Each green field is 20 wide but its mask is one pixel, so a mask left over from before would
    // show as missing or extra green.
    for (int i = 0; i < 12; ++i)
        root->addChild(clipped(stencilled(static_cast<float>(i), 0, 1, 1), false, {field(Color3B::GREEN, 20)}));
    const Drawing drawing(root, 20, 2);
    EXPECT_EQ(drawing.text(), "rrrrrrrrrrrr........\ngggggggggggg........") << "every mask was cleared behind the last";
}

// What an opaque picture covers wholly is never drawn; everything else still is.
TEST_F(ClippingTest, OnlyWhatCoversAllHidesWhatLiesBelow) {
    const auto over = [](Node* cover) {
        Node* root = Node::create();
        // The red below lies in column 0. The green pixel on top hides its lower half, so the
        // upper left pixel alone tells whether red was drawn.
        root->addChild(clipped(stencilled(0, 0, 1, 2), false, {field()}));
        root->addChild(cover);
        root->addChild(clipped(stencilled(0, 0, 1, 1), false, {field(Color3B::GREEN)}));
        return root;
    };
    // It reaches all four edges, but not the upper left corner.
    const auto turned = [] {
        Sprite* square = Sprite::createWithTexture(textureOf({"b"}));
        square->setPosition(1.4f, 0.6f);
        // Half the diagonal is 1.06 * 1.41 = 1.5, so the bounding box spans x -0.1 to 2.9 and y
        // -0.9 to 2.1 and takes in the whole 2 by 2 drawing. The centre of the upper left pixel is
        // 0.9 + 0.9 = 1.8 away, thus outside: judging by the bounding box would drop the red
        // wrongly.
        square->setScale(2.12f);
        square->setRotation(45);
        return square;
    };
    struct Case {
        const char* name;
        Node* cover;
        const char* picture;
    };
    const Case cases[] = {
        {"the whole picture", field(Color3B::BLUE), "bb\ngb"},
        {"a part", placed(field(Color3B::BLUE), 1, 0), "rb\ngb"},
        {"through a clip", clipped(stencilled(1, 0, 1, 2), false, {field(Color3B::BLUE)}), "rb\ngb"},
        {"a picture with holes", placed(Sprite::createWithTexture(textureOf({".b", "bb"})), 0, 0), "rb\ngb"},
        {"a turned one", turned(), "rb\ngb"},
    };
    for (const Case& c : cases) EXPECT_EQ(Drawing(over(c.cover), 2, 2).text(), c.picture) << c.name;
}
