#pragma once

#include "ui/kit/Buttons.h"

struct TabLook {
    std::string picture, chosenPicture;
    Vec2 step; // from one tab to the next
    TextLook text{};
    std::optional<Color3B> chosenColor{}; // of the caption
    int sound = kClickSound;
};

// A row or column of tabs, of which one is chosen. The first stands with its middle at
// the bar's place, and none is chosen until the screen or the player does so.
class TabBar : public Node {
public:
    static constexpr int kNoTab = -1;
    // onChosen hears the new tab, counted from 0 in the order of adding.
    static TabBar* create(const TabLook& look, std::function<void(int)> onChosen) {
        return createRef<TabBar>(look, std::move(onChosen));
    }
    using Node::init;
    bool init(const TabLook& wanted, std::function<void(int)> heard);

    PictureButton* addTab(const std::string& name, const std::string& caption);
    // With a picture for a caption, and perhaps another while it is chosen.
    PictureButton* addPictureTab(const std::string& name, const std::string& caption,
                                 const std::string& chosenCaption = "");

    // As a tap does, but silently and without asking mayChoose. The chosen tab again does nothing.
    void choose(int index);
    int getChosen() const { return chosen; }
    PictureButton* getTab(int index) const { return tabs.at(index).button; }

    // For tabs that can be locked: asked at a tap, and tells the player why not.
    std::function<bool(int)> mayChoose;

private:
    struct Tab {
        PictureButton* button = nullptr;
        Sprite* caption = nullptr;
        Sprite* chosenCaption = nullptr;
    };
    void showTab(int index);

    TabLook look;
    std::function<void(int)> onChosen;
    std::vector<Tab> tabs;
    int chosen = kNoTab;
};
