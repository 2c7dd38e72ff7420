#pragma once

// One game server in the player's list.
class ServerElem {
public:
    enum State { preferred = 2, second = 4 }; // the first two groups of the list

    int getIndex() const { return index; }
    void setIndex(int id) { index = id; }
    std::string getName() const { return name; }
    void setName(std::string text) { name = std::move(text); }
    int getState() const { return state; }
    void setState(int value) { state = value; }

private:
    int index = 0; // its id
    std::string name;
    int state = 0;
};
