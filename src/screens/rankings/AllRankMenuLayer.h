#pragma once

#include "core/YxLayer.h"

class AllRankBgLayer;

// The menu at the left of the ranking screen, in its scroll view: groups that fold, each
// with its entries. It tells the screen's childCallBack which entry was chosen. At first
// group 0 is open and its first entry chosen.
class AllRankMenuLayer : public YxLayer {
public:
    static constexpr float kWidth = 220;

    static AllRankMenuLayer* create(AllRankBgLayer* screen) { return createRef<AllRankMenuLayer>(screen); }
    const char* className() const override { return "AllRankMenuLayer"; }
    AllRankMenuLayer() : YxLayer(false) {}
    using YxLayer::init;
    bool init(AllRankBgLayer* screen);

    // Opens or closes; what is chosen stays.
    void clickMenuSprite(int group);
    // Another group than the chosen one is opened or closed first. An entry above 0 is chosen
    // and reported; a negative one marks only the header of a later group.
    void setSelectElem(int group, int entry);

private:
    struct Group {
        Node* node = nullptr;
        Node* chosenLook = nullptr;
        Node* list = nullptr;
        std::vector<Node*> chosenEntryLooks{};
        bool isOpen = false;

        int listHeight() const;
    };

    void addGroup(const char* header, const std::vector<const char*>& entries);
    void addEntry(int group, const char* key, float x);
    int layOut();
    void mark(int group, int entry);
    void choose(int group, int entry);
    bool hasGroup(int group) const { return group >= 0 && group < std::ssize(groups); }

    AllRankBgLayer* delegate = nullptr; // the menu lies in it
    std::vector<Group> groups;
    int selGroup = 0;
    int selEntry = 0;
};
