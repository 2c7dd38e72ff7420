// How attacks on strongpoints go, without a server that decides them.
#include "gallery/Gallery.h"
#include "screens/city_war/CityBattleResultLayer.h"

namespace {

Gallery::State attack(const char* caption, int status) {
    return Gallery::screen(caption, [status] {
        CityBattleResultLayer* overlay = CityBattleResultLayer::create();
        overlay->playResult(status);
        return overlay;
    });
}

const Gallery::Page cityWar("CityBattleResultLayer",
                            {Gallery::screen("交战", [] { return CityBattleResultLayer::create(); }), attack("攻下", 1),
                             attack("未克", -1)});

} // namespace
