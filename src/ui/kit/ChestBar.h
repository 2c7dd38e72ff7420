#pragma once

#include "ui/kit/FigureFile.h"

class PictureButton;

// A bar that fills, with a chest at the end of each of its equal parts: what opens it stands below. Its origin is
// the bar's left end.
class ChestBar : public Node {
public:
    enum class State { locked, ready, opened };
    struct Chest {
        int threshold = 0;
        State state = State::locked;
    };

    // onTap hears the chest's place from 1, unless it has been opened.
    static ChestBar* create(std::function<void(int place)> onTap) { return createRef<ChestBar>(std::move(onTap)); }
    using Node::init;
    bool init(std::function<void(int place)> whenTapped);

    // filled: 0 to 1.
    void show(float filled, const std::vector<Chest>& chests);

private:
    struct Box {
        int threshold;
        PictureButton* closed;
        Sprite* opened;
        Node* light;
    };
    void addBoxes(const std::vector<Chest>& chests);

    const FigureFile lights{"box_light"};
    std::function<void(int)> onTap;
    std::vector<Box> boxes;
    Sprite* filling = nullptr;
    Node* boxNode = nullptr;
};
