// A game root of a test's own, to write table files into.
#pragma once

#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>
#include <unistd.h>

#include "data/ChessData.h"
#include "data/FunctionConst.h"

// Records last as long as the process, and so does the store that leads to them.
inline void keepStore(const ChessData* store) {
    static auto* const kept = new std::vector<const ChessData*>;
    kept->push_back(store);
}

class TableFolder : public testing::Test {
protected:
    TableFolder() {
        std::filesystem::create_directories(root);
        funConst = new FunctionConst;
        funConst->GamePath = root.c_str();
        vxData = new ChessData;
    }
    ~TableFolder() override {
        keepStore(std::exchange(vxData, formerData));
        delete funConst;
        funConst = formerSwitches;
        std::filesystem::remove_all(root);
    }

    void write(const std::string& name, const std::string& text) {
        std::filesystem::create_directories((root / name).parent_path());
        std::ofstream(root / name) << text;
    }

    const std::filesystem::path root =
        std::filesystem::temp_directory_path() / ("vxtables-" + std::to_string(getpid()));

private:
    FunctionConst* formerSwitches = funConst;
    ChessData* formerData = vxData;
};
