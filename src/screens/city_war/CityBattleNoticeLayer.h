#pragma once

#include "core/YxLayer.h"

// Tells of cities where the player has lost a strongpoint, and leads to the map of the city war.
class CityBattleNoticeLayer : public YxLayer {
public:
    // Runs of text, each with its colour and size. Null while another notice is shown.
    static CityBattleNoticeLayer* create(std::vector<std::string> texts, std::vector<Color3B> colors,
                                         std::vector<int> sizes) {
        return createRef<CityBattleNoticeLayer>(texts, colors, sizes);
    }
    ~CityBattleNoticeLayer() override;
    const char* className() const override { return "CityBattleNoticeLayer"; }
    using YxLayer::init;
    bool init(const std::vector<std::string>& texts, const std::vector<Color3B>& colors, const std::vector<int>& sizes);

private:
    static inline bool m_isVisible = false; // one of them
    bool isShown = false;                   // this one
};
