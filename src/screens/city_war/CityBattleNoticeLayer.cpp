#include "screens/city_war/CityBattleNoticeLayer.h"

#include "screens/city_war/CityWarNotice.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kTextWidth = 306;

void openMapAlone() {
    ChessApplication::getInstance()->removeAllLayerIgnoreMap({{"Main_name", 1}});
    requestCityWarMap();
}

} // namespace

CityBattleNoticeLayer::~CityBattleNoticeLayer() {
    if (isShown) m_isVisible = false;
}

bool CityBattleNoticeLayer::init(const std::vector<std::string>& texts, const std::vector<Color3B>& colors,
                                 const std::vector<int>& sizes) {
    if (!YxLayer::init() || m_isVisible) return false;
    m_isVisible = isShown = true;
    Sprite* panel = addCityWarNotice(
        this, {.title = "text_4", .captions = {.size = 20}, .cancelPlace = {257, 47}, .confirmPlace = {396, 47}},
        openMapAlone);
    RichText* message = uiAdd(panel, uiRichText(kTextWidth), middleOf(panel) + Vec2(80, 16));
    for (size_t i = 0; i < std::min({texts.size(), colors.size(), sizes.size()}); ++i)
        message->pushBackElement(RichElementText::create(static_cast<int>(i), colors[i], 255, texts[i], uiFont(),
                                                         static_cast<float>(sizes[i])));
    return true;
}
