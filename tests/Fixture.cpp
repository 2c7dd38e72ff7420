#include "Fixture.h"

#include <filesystem>

#include "Paths.h"

namespace {

constexpr int kFinger = 0;

std::string pictureFolder() { return sourceFolder() + "/build/pictures/"; }

} // namespace

void Fixture::SetUp() {
    setLogSink([this](const std::string& line) { logged.push_back(line); });
    FileUtils* files = FileUtils::getInstance();
    files->setResourceRoot(sourceFolder() + "/build/game/");
    files->setWritablePath(testing::TempDir() + "vxtests-" + std::to_string(getpid()) + "/");
    // A killed run whose process had the same number may have left something there.
    static const bool isFresh = files->removeDirectory(files->getWritablePath());
    static_cast<void>(isFresh);
    ASSERT_TRUE(director->openWindow("tests", {960, 540})) << (logged.empty() ? "" : logged.back());
    director->setDesignSize({960, 540});
    director->reset();
    scene = Scene::create();
    director->runWithScene(scene);
}

void Fixture::TearDown() {
    director->reset();
    FileUtils::getInstance()->removeDirectory(FileUtils::getInstance()->getWritablePath());
    setLogSink(nullptr);
}

void Fixture::frames(int count) {
    for (int i = 0; i < count; ++i) director->step(1 / 60.0f);
}

Node* Fixture::find(const std::string& name, Node* root) {
    if (!root) root = Director::getInstance()->getRunningScene();
    if (!root || root->getName() == name) return root;
    for (Node* child : root->getChildren()) {
        if (Node* found = find(name, child)) return found;
    }
    return nullptr;
}

Vec2 Fixture::centreOf(const Node* node) {
    const Size size = node->getContentSize();
    return node->convertToWorldSpace({size.width / 2, size.height / 2});
}

void Fixture::press(const Vec2& point) {
    director->getEventDispatcher()->touchBegan(kFinger, point);
    frames();
}

void Fixture::moveTo(const Vec2& point) {
    director->getEventDispatcher()->touchMoved(kFinger, point);
    frames();
}

void Fixture::release(const Vec2& point) {
    director->getEventDispatcher()->touchEnded(kFinger, point);
    frames();
}

void Fixture::tap(Vec2 point) {
    // In one frame: a slow one between would make it a long press.
    director->getEventDispatcher()->touchBegan(kFinger, point);
    release(point);
}

void Fixture::drag(const Vec2& from, const Vec2& to, int steps) {
    press(from);
    for (int i = 1; i <= steps; ++i) moveTo(from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
    release(to);
}

void Fixture::pressBack() {
    director->getEventDispatcher()->keyPressed(KEY_BACK);
    director->getEventDispatcher()->keyReleased(KEY_BACK);
    frames();
}

void Fixture::picture(const std::string& name) {
    std::filesystem::create_directories(pictureFolder());
    EXPECT_TRUE(Director::getInstance()->saveFrame(pictureFolder() + name + ".png"));
}

Color4B Fixture::pixel(const Vec2& point) {
    int width = 0, height = 0;
    const std::string pixels = Director::getInstance()->readFrame(&width, &height);
    const Size design = Director::getInstance()->getWinSize();
    const int x = std::clamp(static_cast<int>(point.x * static_cast<float>(width) / design.width), 0, width - 1);
    const int y = std::clamp(static_cast<int>((design.height - point.y) * static_cast<float>(height) / design.height),
                             0, height - 1);
    const size_t place = static_cast<size_t>(y * width + x) * 4;
    if (place + 3 >= pixels.size()) return {};
    const auto byte = [&](size_t i) { return static_cast<uint8_t>(pixels[place + i]); };
    return {byte(0), byte(1), byte(2), byte(3)};
}
