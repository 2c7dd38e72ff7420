// Placeholder
#pragma once

#include "core/DString.h"

// 1 the platform, 2 the package name, 3 the version, 4 the advertising id.
inline DString statGetDeviceParams(int kind) {
    if (kind == 1) return "android";
    return kind == 2 ? "com.kelvo.plom2" : "";
}

// Tells the channel's service that the game is to end.
inline void androidYijieExitGame() { log("no channel service to end the game"); }

// Whether the player granted the privacy agreement.
inline bool vxToGetPermission() { return false; }

// Tells the channel's service what became of the role, as JSON.
inline void savePlayerInfo(std::string) {}
