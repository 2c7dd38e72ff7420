// What the window shows while there is no game.
#pragma once

// A scene with every kind of node and widget of the engine, to click, drag, scroll,
// type and listen to. Tabs at the left turn its pages.
class Demo : public Scene {
public:
    static Demo* create();
    bool init() override;
    void showPage(int index);

private:
    void addBackground();
    void addTabs();

    Node* panel = nullptr;
    Node* page = nullptr;
    std::vector<MenuItemSprite*> tabs;
};
