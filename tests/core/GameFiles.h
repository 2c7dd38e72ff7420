// A game root and a writable folder of a test's own.
#pragma once

#include <filesystem>
#include <fstream>

#include "Paths.h"
#include "core/GameSettings.h"
#include "data/FunctionConst.h"

// Works by swapping process-wide state: SetUp saves the FileUtils paths and the funConst pointer,
// and TearDown puts them back. A derived fixture that overrides either must call the one here as
// well.
class GameFiles : public testing::Test {
protected:
    void SetUp() override {
        FileUtils* files = FileUtils::getInstance();
        oldPaths = files->getSearchPaths();
        oldRoot = files->getResourceRoot();
        oldWritable = files->getWritablePath();
        root = std::filesystem::temp_directory_path() / ("vxgame-files-" + std::to_string(getpid()));
        std::filesystem::remove_all(root); // of a run that crashed under the same process id
        std::filesystem::create_directories(root / "res");
        std::filesystem::create_directories(root / "own");
        files->setSearchPaths({});
        files->setResourceRoot((root / "res").string());
        files->setWritablePath((root / "own").string());
        // The settings are read once a process: whoever comes first finds the real ones.
        std::filesystem::copy_file(sourceFolder() + "/resources/core/files/settings.json", root / "res/settings.json");
        GameSettings::getInstance();
        oldSwitches = funConst;
        // Each test gets fresh switches, so one flipped by a test, such as EncryptResource, is
        // gone for the next. TearDown deletes this object before the saved pointer returns.
        funConst = new FunctionConst;
        funConst->GamePath = "game";
    }

    void TearDown() override {
        delete funConst;
        funConst = oldSwitches;
        FileUtils* files = FileUtils::getInstance();
        files->setSearchPaths(oldPaths);
        files->setResourceRoot(oldRoot);
        if (!oldWritable.empty()) files->setWritablePath(oldWritable);
        std::filesystem::remove_all(root);
    }

    // A shipped file, such as "game/json/const.json".
    void ship(const std::string& name, const std::string& content) const {
        const std::filesystem::path path = root / "res" / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << content;
        // FileUtils may remember earlier lookups, so a file added or replaced in the middle of a
        // test could be missed without this.
        FileUtils::getInstance()->purgeCachedEntries();
    }

    // Builds a property list whose entries follow the sorted order of the map. Keys and texts go
    // in unescaped, so an ampersand or a less-than sign must already be escaped by the caller.
    void shipTexts(const char* name, const std::map<std::string, std::string>& texts) const {
        std::string list = R"(<?xml version="1.0" encoding="UTF-8"?><plist version="1.0"><dict>)";
        for (const auto& [key, text] : texts) list += "<key>" + key + "</key><string>" + text + "</string>";
        ship(std::string("globalres/") + name, list + "</dict></plist>");
    }

    std::filesystem::path root;

private:
    std::vector<std::string> oldPaths;
    std::string oldRoot;
    std::string oldWritable;
    FunctionConst* oldSwitches = nullptr;
};
