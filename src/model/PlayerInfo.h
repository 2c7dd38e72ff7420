// Placeholder
#pragma once

// The player's record on the server.
class PlayerInfo {
public:
    bool getGloryIsOpen() { return false; }
};
