// The list at the left of a hub, whose entries each open a panel beside it.
#pragma once

#include "ui/kit/FigureFile.h"
#include "ui/kit/Kit.h"
#include "ui/kit/ListLayer.h"

inline constexpr ListLook kEntryList{.view = {130, 350}, .cell = {130, 50}};

// An entry's button, with its caption and red point.
class EntryCell : public ListCell {
public:
    bool init() override;
    void showSelected(bool selected) override;

protected:
    // A second line says what it takes to open the entry.
    void setCaption(const std::string& text, const std::string& condition = "");
    void setRedPoint(bool visible) { redPoint->setVisible(visible); }

private:
    struct Face {
        Sprite* picture = nullptr;
        Label* caption = nullptr;
        Label* condition = nullptr;
    };
    Face addFace(const char* picture, TextLook look);

    FigureFile redPointFile{"icon_red"};
    Face normalFace, selectedFace;
    Node* redPoint = nullptr;
};

// On both sides of a hub's frame.
void addLanterns(Node* frame);
