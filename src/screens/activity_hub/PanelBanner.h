#pragma once

// Lays a panel of the hubs on its ground, with a banner of a title and a present above it.
// Answers the banner.
Sprite* addPanelBanner(Node* panel, const std::string& titlePicture);
// The banner's countdown, which is empty.
Label* addBannerTime(Sprite* banner);

// For a panel that is a list: the same ground, below a strip with what the entry says and the time
// that is left. Both are empty.
struct PanelHeader {
    Label* text = nullptr;
    Label* timeLeft = nullptr;
};
PanelHeader addPanelHeader(Node* panel);
// The same for a lucky draw, whose time is red.
PanelHeader addDrawHeader(Node* panel, const std::string& stripPicture);

// A bright field into which the player types a code or a number.
EditBox* addPanelField(Node* panel, const std::string& name, const std::string& hint, const Vec2& place);
