#pragma once

class HistoryActor;
class SeidElemSprite;

// The trial tower's cards that a general holds. A tap on a place offers those of the pool for
// it, and the roster, which it was created for, hears the choice by connectingCallBack.
class TowerCards : public Node {
public:
    static TowerCards* create(EventDelegate* roster) { return createRef<TowerCards>(roster); }
    using Node::init;
    bool init(EventDelegate* listener);

    void show(const HistoryActor& general);

private:
    void choose(int slot);

    EventDelegate* roster = nullptr;
    std::array<SeidElemSprite*, 3> cards{};
    std::array<int, 3> effects{}; // 0 where there is no card
};
