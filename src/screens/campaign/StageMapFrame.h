#pragma once

inline constexpr int kStageMapMusic = 101;

// The dialog in which maps of stages are paged through. Its nodes belong to the screen.
struct StageMapFrame {
    // The close button removes the screen.
    static StageMapFrame add(Node* screen, const std::string& titlePicture);

    // The step is -1 for the left arrow, 1 for the right one.
    void addArrows(const std::function<void(int step)>& page) const;
    void showNameOf(const NetMapName& map) const;

    Sprite* frame = nullptr;
    Sprite* mapPanel = nullptr;
    Sprite* mapTitle = nullptr;
};

// In ascending order.
std::vector<int> mapsOfType(int type);
