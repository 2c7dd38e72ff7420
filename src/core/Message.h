#pragma once

class VxControl;

// What a control tells its screen. It ends with the call that hands it over.
struct Message {
    int code;
    int param;
    VxControl* sender;
};

inline Message* CreateMessage(int code, VxControl* sender) { return new Message{code, 0, sender}; }
inline void DelMessage(Message* message) { delete message; }
