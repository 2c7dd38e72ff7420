#pragma once

// One real-time room, as the list and the settings show it.
struct RoomInfo {
    // Only the members that the message has; the others stay.
    void read(const Json::Value& room);
    bool isLocked() const { return !password.empty(); }

    std::string id;
    std::string name;     // the owner's
    std::string password; // in a list only a sign that there is one
    std::string roomName;
    int sum = 0;        // who is in it, observers too
    bool state = false; // they are fighting
    int score = -1;
    int warID = -1;
    int observerSum = -1; // how many may watch; -1 any number
    int curObserverSum = 0;
};
