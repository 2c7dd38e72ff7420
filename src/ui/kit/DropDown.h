// A drop-down list that stays open while the player looks around: the button above it, and its rows.
#pragma once

#include "ui/kit/ListLayer.h"

inline constexpr Size kDropDownRow{166, 30};

// Hangs from its place in the background's upper right corner; the list belongs below it.
class DropDownToggle {
public:
    DropDownToggle() = default;
    DropDownToggle(Node* background, std::function<void()> onTap);

    void setText(const std::string& text) const;
    void setOpen(bool open) const;
    // For what fades with them.
    std::array<Label*, 2> labels() const { return {closedLabel, openLabel}; }

private:
    Label* closedLabel = nullptr; // each on its face of the button
    Label* openLabel = nullptr;
};
// The ground of the list, as high as its rows up to a limit.
Node* addDropDownPanel(Node* background, int rows);

class DropDownCell : public ListCell {
public:
    bool init() override;
    void showSelected(bool on) override { highlight->setVisible(on); }

protected:
    // With a star once it is done.
    void showRow(const std::string& name, bool isReached, bool isDone);

    Label* nameLabel = nullptr;

private:
    Node* highlight = nullptr;
    Sprite* star = nullptr;
};
