#pragma once

class ServerPrecinctTableView;

// Two servers side by side, each with its name and state. A tap on one chooses it; a
// finger that strays scrolls the list instead.
class ServerPrecinctTableViewCell : public TableViewCell {
public:
    static ServerPrecinctTableViewCell* create(ServerPrecinctTableView* list, int row) {
        return createRef<ServerPrecinctTableViewCell>(list, row);
    }
    using TableViewCell::init;
    bool init(ServerPrecinctTableView* list, int row);
    void UpDateCell(int row);
    // The half whose server a finger is on: 0 left, 1 right.
    static constexpr int kNone = -1;
    int halfAt(const Touch* touch) const;

    bool onTouchBegan(Touch* touch, Event* event);
    void onTouchMoved(Touch* touch, Event* event);
    void onTouchEnded(Touch* touch, Event* event);
    void onTouchCancelled(Touch*, Event*) { pressedHalf = kNone; }

private:
    void addSlot(int half, float x);
    void initTouches();

    ServerPrecinctTableView* list = nullptr; // holds the row
    int row = 0;
    int pressedHalf = kNone;
    std::map<std::string, Node*> namedNodes;
};
