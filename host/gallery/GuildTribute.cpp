/*
 * Builds the gallery page of GuildTributeLayer: one state shows the screen as created, and the two
 * made by told() lay canned replies over it after the server has answered.
 */
#include "gallery/Gallery.h"

#include "screens/guild/GuildTributeLayer.h"

namespace {

constexpr const char* kHall = R"({"iLv": 3})";

// The server has told its own state before.
Gallery::State told(const char* caption, const char* reply) {
    return Gallery::action(caption, [reply] {
        const RefPtr<GuildTributeLayer> screen = GuildTributeLayer::create(parseJson(kHall), nullptr);
        openScreen(screen);
        // The server's own answer is ignored and the canned reply loaded in its place. The
        // captured RefPtr keeps the screen alive until then.
        ITools::getInstance()->call("getMyGuildTributeInfo", NetForm::ofPlayer(), screen.get(),
                                    [screen, reply](const Json::Value&) {
                                        screen->loadJson(parseJson(reply));
                                        // Redraws from the values just loaded.
                                        screen->updataShow();
                                    });
    });
}

const Gallery::Page
    tributes("GuildTributeLayer",
             {Gallery::screen("今日", [] { return GuildTributeLayer::create(parseJson(kHall), nullptr); }),
              told("各种宝箱", R"({"vitalityNum": 20, "tributeType": 2, "vitalityChestArr": [1]})"),
              told("全部可领", R"({"vitalityNum": 32, "tributeType": 0, "vitalityChestArr": []})")});

} // namespace
