// Small scenes drawn into a picture, whose pixels tests can ask for.
#pragma once

#include <gtest/gtest.h>

// A node's subtree, drawn on a ground of one colour. One unit is one pixel.
class Drawing {
public:
    Drawing(Node* node, int width, int height, const Color4B& ground = Color4B::BLACK) {
        Renderer* renderer = Director::getInstance()->getRenderer();
        Texture2D* target = Texture2D::createTarget(width, height);
        renderer->pushTarget(target);
        renderer->clear(ground);
        node->visit(renderer, Transform(), 0);
        renderer->popTarget();
        image = target->readImage();
    }

    // x from the left, y from the bottom, as nodes count.
    Color4B at(int x, int y) const {
        if (!image) return {};
        const size_t i = (static_cast<size_t>(image->getHeight() - 1 - y) * image->getWidth() + x) * 4;
        const std::vector<uint8_t>& data = image->getData();
        return {data[i], data[i + 1], data[i + 2], data[i + 3]};
    }
    // One letter a pixel, rows from the top: r, g, b, w (white), y (yellow), . (black), ? (else).
    std::string text() const {
        std::string result;
        for (int y = image ? image->getHeight() - 1 : -1; y >= 0; --y) {
            for (int x = 0; x < image->getWidth(); ++x) result += letterOf(at(x, y));
            if (y) result += '\n';
        }
        return result;
    }

private:
    static char letterOf(const Color4B& c) {
        const auto near = [&](int r, int g, int b) {
            return std::abs(c.r - r) + std::abs(c.g - g) + std::abs(c.b - b) < 24;
        };
        if (near(0, 0, 0)) return '.';
        if (near(255, 0, 0)) return 'r';
        if (near(0, 255, 0)) return 'g';
        if (near(0, 0, 255)) return 'b';
        if (near(255, 255, 0)) return 'y';
        return near(255, 255, 255) ? 'w' : '?';
    }

    RefPtr<Image> image;
};

// A texture from letters as in Drawing::text; '.' is transparent.
inline Texture2D* textureOf(const std::vector<std::string>& rows) {
    std::vector<uint8_t> pixels;
    for (const std::string& row : rows)
        for (char letter : row) {
            const bool red = letter == 'r' || letter == 'y' || letter == 'w';
            const bool green = letter == 'g' || letter == 'y' || letter == 'w';
            const bool blue = letter == 'b' || letter == 'w';
            for (bool on : {red, green, blue, letter != '.'}) pixels.push_back(on ? 255 : 0);
        }
    Texture2D* texture =
        Texture2D::createWithData(pixels.data(), static_cast<int>(rows[0].size()), static_cast<int>(rows.size()));
    texture->setSmooth(false);
    return texture;
}

// Opens the window once for all suites; tidies what a test made.
class DrawingTest : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(Director::getInstance()->openWindow("test", Size(320, 180))); }
    void TearDown() override {
        setLogSink(nullptr);
        Ref::releasePool();
    }
};
