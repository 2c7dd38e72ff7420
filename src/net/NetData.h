#pragma once

// What a real-time message is made from, and what travels with the events of such
// messages. Lives only for the call: listeners copy what they keep.
struct NetData {
    int intParam = 0;
    int observerLimit = 0;
    int roomScore = 0;
    int roomWarID = 0;
    std::string roomTitle;
    std::string roomPassword;
    std::string mainText;
    std::string extraText;
    Json::Value payload;
};
