#pragma once

#include "core/YxLayer.h"

// Shows every screen and shared widget of the game in each of its states, on the veteran's
// account: a list at the left names the classes, a page shows the states of one.
// `./play --gallery BackPackLayer` opens that class's first state at once,
// `BackPackLayer/2` or `BackPackLayer/CAPTION` another.
class Gallery : public YxLayer {
public:
    // What `make` returns stands in the page. A state that opens by itself returns null and
    // gets a button.
    struct State {
        std::string caption;
        std::function<Node*()> make;
        bool opensItself = false;
    };
    // A screen that opens as the game opens its screens.
    static State screen(const std::string& caption, std::function<Layer*()> make);
    // A dialog or a prompt that lies on the scene, above all screens.
    static State overlay(const std::string& caption, std::function<Node*()> make);
    // Whatever opens when this is done: a screen that a reply opens, a battle.
    static State action(const std::string& caption, std::function<void()> open);

    // Adds the states of a class, from its feature's own file in this folder:
    //     const Gallery::Page bag("BackPackLayer", {Gallery::screen("全部", [] { return BackPackLayer::create(); })});
    class Page {
    public:
        Page(const char* className, std::vector<State> states, int columns = 5);
        // For states that follow from the tables, which are loaded later.
        Page(const char* className, std::vector<State> (*makeStates)(), int columns = 5);

        std::string className;
        std::function<std::vector<State>()> states;
        int columns;
    };
    // By class name.
    static const std::map<std::string, const Page*>& pages();

    // An empty name shows the first page. Null, with a log line, for a page or state that is not there.
    static Gallery* create(const std::string& wanted);
    const char* className() const override { return "Gallery"; }

    bool init(const std::string& wanted);

private:
    void addTabs();
    void showPage(const Page& page);
    bool openState(const Page& page, const std::string& wanted);

    Node* pageFrame = nullptr;
};
