#pragma once

#include "core/YxLayer.h"

// Shows the game's shared widgets in each of their states, to be looked at and to compare
// screens with: tabs at the left choose a page, a page shows its states with captions.
// `./play --gallery PAGE/CAPTION` opens one state at once.
class Gallery : public YxLayer {
public:
    // One state of a widget. What `make` returns stands in the page; a state that opens a
    // dialog by itself returns null and gets a button.
    struct State {
        std::string caption;
        std::function<Node*()> make;
        bool opensItself = false;
    };
    // A state that is a screen.
    static State screen(const char* caption, std::function<Layer*()> make);
    // Adds a page, from its widgets' own file in this folder:
    //     static const Gallery::Page dialogs("对话框", 4, {{"一个按钮", [] { … }, true}, …});
    struct Page {
        Page(const char* title, int columns, std::vector<State> states);
        std::string title;
        int columns;
        std::vector<State> states;
    };

    static Gallery* create(const std::string& wanted);
    const char* className() const override { return "Gallery"; }

    bool init(const std::string& wanted);

private:
    void addTabs();
    void showPage(size_t index);
    void addState(const State& state, int columns, size_t position);

    Layout* pageNode = nullptr;
};
