#pragma once

#include "core/YxLayer.h"
#include "ui/kit/FigureFile.h"

class PictureButton;
class WorkshopPage;

// A menu's table is a list of entries, some with a list "child". What has a "type" stands
// for that function.
struct MenuPlace {
    int entry = 0;
    int child = 0;
};
// The entry's own function, or else its child's, or else the fallback.
int functionInMenu(const Json::Value& table, MenuPlace place, int fallback);
// The first that stands for it.
std::optional<MenuPlace> findInMenu(const Json::Value& table, int function);
// A member of the last that stands for it, such as "help".
std::string menuText(const Json::Value& table, int function, const char* member);

// The menu at the left of a workshop page, in the page's scroll view: a row for each entry,
// which unfolds when it has children. It tells the page's childCallBack the position of
// what was chosen. At first entry 0 is unfolded and its first child chosen.
class OperationMenuLayer : public YxLayer {
public:
    static constexpr float kWidth = 220;

    // That of the transform page.
    static OperationMenuLayer* create(WorkshopPage* page);
    const char* className() const override { return "OperationMenuLayer"; }
    OperationMenuLayer() : YxLayer(false) {}
    using YxLayer::init;
    bool init(WorkshopPage* page, const Json::Value& entries);

    // Folds or unfolds.
    void clickMenuSprite(int entry);
    // Chooses without a report, and unfolds the entry so that the choice shows.
    virtual void setSelectElem(int entry, int child);

    const Json::Value& getTable() const { return *table; }
    // Where the entry ends, with its children when they show.
    float bottomOf(int entry) const;

protected:
    void select(int entry, int child);

    int selectedEntry = 0;
    int selectedChild = 0;

private:
    struct Child {
        Node* button;
        Node* chosenLook; // covers the button
    };
    struct Row {
        Node* node = nullptr;
        Node* chosenLook = nullptr;
        Node* list = nullptr;
        std::vector<Child> children{};
        bool expanded = false;

        float listHeight() const;
    };

    void addRow(int entry, const Json::Value& design);
    Child addChildButton(Node* list, float x, MenuPlace place, const Json::Value& design);
    void addEventBadge(PictureButton* button);
    float layOut();
    void tapEntry(int entry);
    void report(int entry, int child);
    bool hasRow(int entry) const { return entry >= 0 && entry < std::ssize(rows); }

    WorkshopPage* menuDelegate = nullptr;
    const Json::Value* table = nullptr;
    std::vector<Row> rows;
    std::optional<FigureFile> shine;
};
