// Readable scene scripts for tests. They go through the resource tool, so that the
// assembler and the commands are held against each other.
#pragma once

#include <filesystem>
#include <fstream>
#include <sstream>

#include <gtest/gtest.h>
#include <unistd.h>

// The scene file of a script; empty when the tool refuses it, and then `complaint` says why.
inline std::string assembled(const std::string& script, std::string* complaint = nullptr) {
    namespace fs = std::filesystem;
    const fs::path folder = fs::temp_directory_path() / ("vxscenes-" + std::to_string(getpid()));
    const auto contentOf = [&folder](const char* name) {
        std::ifstream file(folder / name, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    fs::create_directories(folder);
    std::ofstream(folder / "script") << script;
    const fs::path tool = fs::read_symlink("/proc/self/exe").parent_path() / "vxresources";
    const std::string call = "cd " + folder.string() + " && " + tool.string() + " --scenes script file 2>complaint";
    const bool isRefused = std::system(call.c_str()) != 0;
    EXPECT_TRUE(complaint || !isRefused) << contentOf("complaint");
    if (complaint) *complaint = contentOf("complaint");
    const std::string file = contentOf("file");
    fs::remove_all(folder);
    return file;
}

// The lines, none of them indented, as the only scene of a script.
inline std::string oneScene(const std::string& lines) {
    std::string script = "scene\n";
    std::istringstream text(lines);
    for (std::string line; std::getline(text, line);) script += ' ' + line + '\n';
    return script;
}
