// How fast frames are drawn.
#include "FrameBench.h"

#include <GLES2/gl2.h>
#include <SDL.h>

#include "Bench.h"

namespace {

constexpr int kMovingSprites = 300;
constexpr int kSpriteSize = 48;

// What both sides draw: the bytes of a full-screen picture that differ each frame,
// and where the sprites are.
class Show {
public:
    // Also moves the time that placeOf() reads, so it is called once a frame and before the
    // sprites are placed. The buffer returned is the same each time and is overwritten by the next
    // call.
    const std::vector<uint8_t>& nextPicture() {
        ++frame;
        // A band of it changes, all of it is sent.
        const size_t row = static_cast<size_t>(frame % kHeight) * kWidth * 4;
        // Fills the row's four channels with the frame's low byte; the loop below makes alpha
        // opaque again. Frame 541 writes to row 1 with the value 29.
        std::memset(&pixels[row], frame & 255, kWidth * 4);
        for (size_t i = row + 3; i < row + kWidth * 4; i += 4) pixels[i] = 255;
        return pixels;
    }
    Vec2 placeOf(int sprite) const {
        // All sprites follow one path, each seven frames ahead of the one before. Centres stay
        // within 80 to 880 and 50 to 490, so a sprite of 48 never leaves the picture.
        const float t = static_cast<float>(frame + sprite * 7) * 0.02f;
        return {480 + 400 * std::sin(t), 270 + 220 * std::cos(t * 1.3f)};
    }

    static constexpr int kWidth = 960, kHeight = 540;

private:
    int frame = 0;
    std::vector<uint8_t> pixels = std::vector<uint8_t>(kWidth * kHeight * 4, 255);
};

std::vector<uint8_t> spritePicture() {
    std::vector<uint8_t> pixels(kSpriteSize * kSpriteSize * 4);
    for (int i = 0; i < kSpriteSize * kSpriteSize; ++i) {
        // Counted from the middle, -24 to 23, which makes an opaque disc of radius 24 on a
        // transparent square. The corner has 576 + 576, not below 576, and so alpha 0.
        const int x = i % kSpriteSize - kSpriteSize / 2, y = i / kSpriteSize - kSpriteSize / 2;
        const uint8_t pixel[4] = {200, static_cast<uint8_t>(100 + x), 40,
                                  static_cast<uint8_t>(x * x + y * y < kSpriteSize * kSpriteSize / 4 ? 255 : 0)};
        std::copy(pixel, pixel + 4, &pixels[static_cast<size_t>(i) * 4]);
    }
    return pixels;
}

// The same pictures with as little as OpenGL needs: one buffer, two calls.
class BareLoop {
public:
    // Needs a current OpenGL context. With 0 sprites only the full-screen picture is left, which
    // is how bareUpload() uses it.
    explicit BareLoop(int sprites = kMovingSprites) : sprites(sprites) {
        program = glCreateProgram();
        // Turns 960 x 540 coordinates into OpenGL's -1 to 1: x = 480 becomes 0, x = 960 becomes 1.
        attach(GL_VERTEX_SHADER,
               "attribute vec2 place; attribute vec2 part; varying vec2 v;"
               "void main() { v = part; gl_Position = vec4(place.x / 480.0 - 1.0, place.y / 270.0 - 1.0, 0, 1); }");
        attach(GL_FRAGMENT_SHADER, "precision mediump float; varying vec2 v; uniform sampler2D picture;"
                                   "void main() { gl_FragColor = texture2D(picture, v); }");
        // Locations count only from the next link on, so they are bound before it. frame() relies
        // on 0 and 1.
        glBindAttribLocation(program, 0, "place");
        glBindAttribLocation(program, 1, "part");
        glLinkProgram(program);
        glGenBuffers(1, &buffer);
        // Without pixels this only reserves the storage; each frame fills it.
        screen = makeTexture(Show::kWidth, Show::kHeight, nullptr);
        sprite = makeTexture(kSpriteSize, kSpriteSize, spritePicture().data());
    }

    void frame() {
        corners.clear();
        addQuad({0, 0}, Show::kWidth, Show::kHeight);
        // Has to come before placeOf() below, which reads the frame number advanced here.
        const std::vector<uint8_t>& pixels = show.nextPicture();
        for (int i = 0; i < sprites; ++i) {
            addQuad(show.placeOf(i) - Vec2(kSpriteSize, kSpriteSize) / 2, kSpriteSize, kSpriteSize);
        }
        const Size size = Director::getInstance()->getFrameSize();
        // The context is shared with the engine, so whatever target, clipping or viewport it left
        // is set anew. A leftover scissor would cut off part of the picture.
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glDisable(GL_SCISSOR_TEST);
        glDisable(GL_STENCIL_TEST);
        glViewport(0, 0, static_cast<int>(size.width), static_cast<int>(size.height));
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        glUseProgram(program);
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(float)), corners.data(),
                     GL_STREAM_DRAW);
        glEnableVertexAttribArray(0);
        glEnableVertexAttribArray(1);
        // A corner takes 16 bytes, four floats: its place first, then from byte 8 on its point in
        // the texture.
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 16, nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, 16, reinterpret_cast<void*>(8));
        // The shader's sampler is never set and so keeps its initial value 0, which means this
        // unit.
        glActiveTexture(GL_TEXTURE0);
        // The picture covers everything and needs no blending; the sprites do, for their
        // transparent corners.
        glDisable(GL_BLEND);
        glBindTexture(GL_TEXTURE_2D, screen);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, Show::kWidth, Show::kHeight, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        glDrawArrays(GL_TRIANGLES, 0, 6);
        glEnable(GL_BLEND);
        glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
        glBindTexture(GL_TEXTURE_2D, sprite);
        // The first six corners are the full-screen picture, the rest the sprites: 1,800 for 300
        // of them.
        glDrawArrays(GL_TRIANGLES, 6, sprites * 6);
        SDL_GL_SwapWindow(SDL_GL_GetCurrentWindow());
    }

private:
    void attach(GLenum kind, const char* source) const {
        const GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
    }
    static GLuint makeTexture(int width, int height, const void* pixels) {
        GLuint name = 0;
        glGenTextures(1, &name);
        glBindTexture(GL_TEXTURE_2D, name);
        for (GLenum what : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, what, GL_LINEAR);
        // OpenGL ES 2 needs clamping, and a filter without mipmaps, for sizes that are no powers
        // of two such as 960 x 540. Otherwise the texture would be sampled as black.
        for (GLenum what : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, what, GL_CLAMP_TO_EDGE);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        return name;
    }
    void addQuad(const Vec2& corner, float width, float height) {
        const float x0 = corner.x, y0 = corner.y, x1 = x0 + width, y1 = y0 + height;
        // Two triangles of three corners, each as x, y, u, v. The lower edge gets v = 1, as the
        // pixels' first row is the top of the picture.
        const float quad[] = {x0, y0, 0, 1, x1, y0, 1, 1, x0, y1, 0, 0, x0, y1, 0, 0, x1, y0, 1, 1, x1, y1, 1, 0};
        corners.insert(corners.end(), std::begin(quad), std::end(quad));
    }

    int sprites;
    Show show;
    std::vector<float> corners;
    GLuint program = 0, buffer = 0, screen = 0, sprite = 0;
};

Scene* emptyScene() {
    Director* director = Director::getInstance();
    director->reset();
    // The same size as the picture, so that placeOf() means the same points here as in the bare
    // loop.
    director->setDesignSize({Show::kWidth, Show::kHeight});
    Scene* scene = Scene::create();
    director->runWithScene(scene);
    return scene;
}

const Bench frameRatio("frame_ratio", "times", [] {
    Scene* scene = emptyScene();
    Show show;
    // This uses up one picture, so the engine's show runs one frame ahead of the bare loop's. Both
    // advance equally from there.
    Texture2D* screen = Texture2D::createWithData(show.nextPicture().data(), Show::kWidth, Show::kHeight);
    Sprite* background = Sprite::createWithTexture(screen);
    background->setPosition(Show::kWidth / 2, Show::kHeight / 2);
    scene->addChild(background);
    Texture2D* picture = Texture2D::createWithData(spritePicture().data(), kSpriteSize, kSpriteSize);
    std::vector<Sprite*> sprites;
    for (int i = 0; i < kMovingSprites; ++i) {
        sprites.push_back(Sprite::createWithTexture(picture));
        scene->addChild(sprites.back());
    }
    // Same order as in BareLoop::frame(): first the new picture, then the places that depend on
    // its frame number.
    const auto throughTheLayer = [&] {
        screen->updateWithData(show.nextPicture().data(), Show::kWidth, Show::kHeight);
        for (int i = 0; i < kMovingSprites; ++i) sprites[static_cast<size_t>(i)]->setPosition(show.placeOf(i));
        Director::getInstance()->step(1 / 60.0f);
    };
    // Made after emptyScene() has reset the director, and destroyed only when the measuring is
    // over.
    BareLoop bare;
    return Bench::ratio(
        throughTheLayer, [&] { bare.frame(); }, 20);
});

const Bench frame2000Nodes("frame_2000_nodes", "ms", [] {
    constexpr int kNodes = 2000, kMoving = 100;
    Scene* scene = emptyScene();
    Texture2D* picture = Texture2D::createWithData(spritePicture().data(), kSpriteSize, kSpriteSize);
    // Panels of ten, as screens have them.
    Node* panel = nullptr;
    for (int i = 0; i < kNodes; ++i) {
        // Scatters the panels without chance, so each run draws the same: i = 10 gives (370, 10).
        // Only panels use it.
        const Vec2 place(static_cast<float>(i * 37 % 940), static_cast<float>(i * 53 % 520));
        if (i % 10 == 0) {
            panel = Node::create();
            panel->setPosition(place);
            scene->addChild(panel);
            continue;
        }
        Sprite* sprite = Sprite::createWithTexture(picture);
        sprite->setScale(0.4f);
        sprite->setPosition(static_cast<float>(i % 10) * 8, 0);
        panel->addChild(sprite);
        // Lets i = 1, 21, 41 and so on pass, 100 in all. None of them is a panel, whose i ends in
        // 0.
        if (i % (kNodes / kMoving) != 1) continue;
        // The two moves cancel out, so a sprite does not drift however long it repeats them.
        Action* there = MoveBy::create(1, {0, 30});
        Action* back = MoveBy::create(1, {0, -30});
        sprite->runAction(RepeatForever::create(Sequence::create(there, back)));
    }
    return Bench::milliseconds([] { Director::getInstance()->step(1 / 60.0f); }, 20);
});

// --- rows ---------------------------------------------------------------------

class Rows : public TableViewDataSource {
public:
    explicit Rows(long count) : count(count) {}
    long numberOfCellsInTableView(TableView*) override { return count; }
    Size tableCellSizeForIndex(TableView*, long) override { return {400, 40}; }
    TableViewCell* tableCellAtIndex(TableView* table, long index) override {
        TableViewCell* cell = table->dequeueCell();
        if (!cell) {
            cell = TableViewCell::create();
            cell->addChild(Label::createWithSystemFont("", "", 20), 0, 1);
        }
        // Set on every call, as a reused cell still shows its former row. The remainder gives both
        // tables the same hundred texts: row 9973 shows 73.
        cell->getChildByTag<Label>(1)->setString(std::to_string(index % 100));
        return cell;
    }

private:
    long count;
};

constexpr int kScrollFrames = 60;

// Frames of a table that scrolls back and forth over its first rows.
std::function<void()> scrolling(Scene* scene, const RefPtr<TableView>& table) {
    // The frame number lives in the closure, one for each table. The RefPtr keeps a table alive
    // while the other one has taken its place in the scene.
    return [scene, table, frame = 0]() mutable {
        // Bench::ratio() takes turns by rounds, so the tables change places in the first call of
        // each round.
        if (!table->getParent()) {
            scene->removeAllChildren();
            scene->addChild(table);
        }
        frame = (frame + 1) % kScrollFrames;
        // Goes up to 30 and back, one row of 40 a frame: frame 45 gives 15 rows, an offset of 600.
        // Even the table of 100 rows never reaches its end.
        const int step = std::min(frame, kScrollFrames - frame);
        table->setContentOffset(table->minContainerOffset() + Vec2(0, static_cast<float>(step) * 40));
        Director::getInstance()->step(1 / 60.0f);
    };
}

const Bench tableRowsRatio("table_rows_ratio", "times", [] {
    Scene* scene = emptyScene();
    // Declared before the tables, which hold pointers to them, and thus destroyed after them.
    Rows few(100), many(10000);
    const RefPtr<TableView> small = TableView::create(&few, {400, 500}), large = TableView::create(&many, {400, 500});
    const double ratio = Bench::ratio(scrolling(scene, large), scrolling(scene, small), kScrollFrames);
    // Takes the last table shown out of the scene, which would otherwise keep it beyond the life
    // of its rows.
    scene->removeAllChildren();
    return ratio;
});

} // namespace

std::function<void()> bareUpload() {
    // Copies of the function share one loop with its OpenGL objects. It is built right here, so
    // the window must be open at this call and not just at the first frame.
    return [loop = std::make_shared<BareLoop>(0)] { loop->frame(); };
}
