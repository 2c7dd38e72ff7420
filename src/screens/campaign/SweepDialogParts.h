// What the dialogs of sweeping are put together from.
#pragma once

#include "ui/kit/Kit.h"

inline constexpr const char* kSweepFrame = "img_ui/event/new/frame_1new.png";
inline constexpr const char* kSweepCaption = "img_ui/event/new/text_9_1.png";
inline constexpr const char* kStopCaption = "img_ui/guild/creat/creat_text12.png";
inline constexpr const char* kTickAllCaption = "img_ui/event/new/text_8_1.png";
inline constexpr const char* kTickNoneCaption = "img_ui/event/new/text_8_2.png";
inline constexpr Color3B kSweepHeadingColor{253, 221, 152}, kSweepHintColor{123, 137, 167},
    kSweepValueColor{163, 212, 241};

void addSweepVeil(Node* dialog);
ButtonLook mainButton(const char* captionPicture);
ButtonLook quietButton(const char* captionPicture);

// The title and the cross.
void addSweepHead(Node* frame, std::function<void()> close);
// Below the cross.
PictureButton* addTickButton(Node* frame, const char* name, const char* captionPicture, std::function<void()> onTap);

// A check box with its name for every map of a kind.
class MapChoice {
public:
    struct Grid {
        Vec2 first;
        Vec2 anchor;
        int columns;
        float rowStep;
    };
    void addTo(Node* frame, int mapKind, const Grid& grid, const std::function<void()>& onToggle);

    void tickAll(bool on);
    void tick(int mapId);
    void setEnabled(bool on);
    // Of the ticked maps, by map and then by war id.
    std::vector<int> sweepableStages() const;

private:
    std::map<int, CheckBox*> boxes; // by map id
};
