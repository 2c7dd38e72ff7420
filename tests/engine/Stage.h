// A scene without a window, and a finger on it.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

// Tests work the engine by hand: within this class time passes only in frames(), and the helpers
// send touches straight to the dispatcher, all with the id 0.
class Stage : public testing::Test {
protected:
    void SetUp() override {
        director->reset();
        scene = Scene::create();
        director->runWithScene(scene);
        // The sink holds this, so TearDown has to take it out before the fixture dies.
        setLogSink([this](const std::string& line) { logged.push_back(line); });
    }
    void TearDown() override {
        // The reset comes before the sink goes, so lines logged while the scene ends still reach
        // the list.
        director->reset();
        setLogSink(nullptr);
        if (!folder.empty()) std::filesystem::remove_all(folder);
    }

    void frames(int count) {
        for (int i = 0; i < count; ++i) director->step(1 / 60.0f);
    }
    // The assignment inside the call remembers the point: moveTo starts from it and release ends
    // there. No frame passes, so a tap begins and ends between two frames.
    void press(const Vec2& point) { touches->touchBegan(0, finger = point); }
    // In small steps, a frame each, as a finger goes.
    void moveTo(const Vec2& point) {
        const Vec2 from = finger;
        // One step for 4 units, rounded down but at least one: 100 units take 25 frames, 6 units
        // take one. Positions are worked out from the start instead of added up, so the last step
        // lands on the target.
        const int steps = std::max(1, static_cast<int>(from.distance(point) / 4));
        for (int i = 1; i <= steps; ++i) {
            finger = from + (point - from) * (static_cast<float>(i) / static_cast<float>(steps));
            touches->touchMoved(0, finger);
            frames(1);
        }
    }
    void release() { touches->touchEnded(0, finger); }
    void tap(const Vec2& point) {
        press(point);
        release();
    }
    // The second argument is an offset from the start, not the end point.
    void drag(const Vec2& from, const Vec2& way) {
        press(from);
        moveTo(from + way);
        release();
    }

    std::string fileAt(const std::string& name) {
        if (folder.empty()) {
            // Made at first use, so a test without files leaves the disk alone. The process id
            // keeps test programs that run side by side apart.
            folder = (std::filesystem::temp_directory_path() / ("stage" + std::to_string(getpid()))).string();
            std::filesystem::create_directories(folder);
        }
        return folder + "/" + name;
    }
    std::string file(const std::string& name, const std::string& content) {
        FileUtils::getInstance()->writeFile(fileAt(name), content.data(), content.size());
        return fileAt(name);
    }
    // A plain picture of that size.
    std::string picture(int width, int height) {
        // The name holds just the size, so pictures of one size share a file within a test.
        const std::string path = fileAt(std::to_string(width) + "x" + std::to_string(height) + ".png");
        const size_t bytes = static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
        Image::create(width, height, std::vector<uint8_t>(bytes, 200))->savePNG(path);
        return path;
    }

    Director* director = Director::getInstance();
    // Uses director, so it must stay declared after it.
    EventDispatcher* touches = director->getEventDispatcher();
    Scene* scene = nullptr;
    Vec2 finger;
    std::vector<std::string> logged;
    std::string folder;
};
