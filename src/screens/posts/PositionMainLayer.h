#pragma once

#include "core/YxLayer.h"

class PostTableView;

// The official posts: the player's prestige, his post tokens, and the posts of one kind at a time.
// All that is done to posts but for taking them away is asked for here.
class PositionMainLayer : public YxLayer {
public:
    // What updateShow(value, kind) asks for: value is a post, for an appointment
    // post x kPostFactor + general.
    enum { kOpenPost = 1, kAppoint, kPostFactor = 10000 };

    // delegate: hears updateShow(0) at the end when posts were opened. Without one the
    // listeners of the game state do.
    static PositionMainLayer* create(EventDelegate* delegate) { return createRef<PositionMainLayer>(delegate); }
    const char* className() const override { return "PositionMainLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* delegate);

    void updateShow(int value, int kind) override;
    void updateState() override; // somebody has left his post

private:
    void initControl();
    void addTabs();
    void addPrestige();
    void showPrestige();
    void close();

    void takeOpenedPosts(const Json::Value& result);

    bool hasOpened = false;
    int curKind = 0;
    Weak<EventDelegate> delegate;
    Node* panel = nullptr;
    PostTableView* list = nullptr;
    Label* iconLvTxt = nullptr;
    Sprite* sliderSp = nullptr;
    Label* sliderSum = nullptr;
    Label* goodSum = nullptr;
};
