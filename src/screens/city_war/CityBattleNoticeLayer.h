// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Says that cities of the player's are under attack: runs of text, each with its colour
// and size.
class CityBattleNoticeLayer : public PlaceholderPanel {
public:
    // Null while another one is shown.
    static CityBattleNoticeLayer* create(std::vector<std::string>, std::vector<Color3B>, std::vector<int>) {
        if (shown) return nullptr;
        shown = createRef<CityBattleNoticeLayer>();
        return shown;
    }
    const char* className() const override { return "CityBattleNoticeLayer"; }

private:
    static inline Weak<CityBattleNoticeLayer> shown;
};
