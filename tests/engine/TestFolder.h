/*
 * Ties two engine-wide settings to a scope: the writable path to a new temporary folder, and the
 * log sink to a list of lines. Destruction restores the earlier path, but leaves no sink at all,
 * whatever was set before.
 */
#pragma once

#include <filesystem>
#include <string>
#include <unistd.h>

// A folder of one test's own, gone with it; the engine writes there meanwhile.
class TestFolder {
public:
    TestFolder() : old(engine::FileUtils::getInstance()->getWritablePath()) {
        // mkdtemp writes the real name over the X's in place, hence a string that can be changed.
        // The slash added next lets operator/ simply join.
        std::string name = (std::filesystem::temp_directory_path() / "vxtest-XXXXXX").string();
        path = std::string(mkdtemp(name.data())) + "/";
        engine::FileUtils::getInstance()->setWritablePath(path);
    }
    ~TestFolder() {
        engine::FileUtils::getInstance()->setWritablePath(old);
        std::filesystem::remove_all(path);
    }
    std::string operator/(const std::string& name) const { return path + name; }
    void write(const std::string& name, const std::string& content) const {
        engine::FileUtils::getInstance()->writeFile(path + name, content.data(), content.size());
    }

    std::string path;

private:
    std::string old;
};

// What the engine logs while this lives.
class LogLines {
public:
    LogLines() {
        engine::setLogSink([this](const std::string& line) {
            // Lines may arrive from several threads; the list itself is read without this lock.
            std::lock_guard guard(lock);
            lines.push_back(line);
        });
    }
    ~LogLines() { engine::setLogSink(nullptr); }

    std::vector<std::string> lines;

private:
    std::mutex lock;
};
