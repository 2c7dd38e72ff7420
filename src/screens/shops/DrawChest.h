#pragma once

class PictureButton;

// A chest for so many draws, as they stand beside the mall's wheel and a lucky draw. Its place is the
// middle of its ground.
class DrawChest : public Node {
public:
    using Node::init;
    bool init(int index, int draws, std::function<void()> tap);
    // Grey below the draws that it asks for.
    void showState(bool isReached, bool isOpen);

private:
    PictureButton* box = nullptr;
};
