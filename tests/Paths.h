#pragma once

#include <filesystem>
#include <string>

// The checkout that this test program was built in: it lies two folders above it.
inline std::string sourceFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path().parent_path().string();
}
