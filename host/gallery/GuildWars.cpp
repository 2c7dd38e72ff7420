/*
 * Builds the gallery pages for the guild's war screens: the list, the details of a war, the damage
 * ranking and the rewards. Some states go through a network request or a click on a card, while
 * the others create their screen straight from data written here. The two war ids tie these
 * samples together, since the rewards are keyed by the same numbers that the details and rankings
 * are opened with.
 */
#include "gallery/Gallery.h"

#include "net/GetNetDateTool.h"
#include "screens/guild/GuildBossWarRankTableView.h"
#include "screens/guild/GuildBossWarRewardLayer.h"
#include "screens/guild/GuildFBInfoLayer.h"
#include "screens/guild/GuildFBListLayer.h"
#include "screens/shops/TileRows.h"

namespace {

constexpr int kFirstWar = 200201, kSecondWar = 200202;

Layer* unopened() { return GuildFBListLayer::create(Json::objectValue, nullptr); }

Layer* ranking() {
    Json::Value result;
    int damage = 1234567890;
    for (const char* name : {"刘玄德", "百战老兵", "名字最长的主公", "曹孟德", "孙仲谋", "吕奉先", "貂蝉"}) {
        Json::Value& rank = result["ranks"].append(Json::objectValue);
        // The entry is already appended when the size is read, so ranks start at 1.
        rank["rank"] = result["ranks"].size();
        rank["nickname"] = name;
        // Dividing before storing keeps the list in falling order: 1234567890 gives 176366841 for
        // the first name and 25195263 for the second.
        rank["hurtHP"] = damage /= 7;
    }
    return GuildBossWarRankTableView::create(result, kSecondWar);
}

// The keys are kFirstWar and kSecondWar as text, so a change to those constants has to be made
// here too.
Layer* rewards() {
    return GuildBossWarRewardLayer::create(parseJson(R"({
        "200201": [{"goodID": 5008, "count": 100}, {"goodID": 5013, "count": 3}],
        "200202": [{"goodID": 5008, "count": 200}, {"goodID": 5014, "count": 2}, {"goodID": 5003, "count": 20}]})"));
}

const Gallery::Page wars("GuildFBListLayer",
                         {Gallery::action("讨伐", [] { GetNetDateTool::getInstance()->sendGuildBossRequest(nullptr); }),
                          Gallery::screen("均未开启", unopened), Gallery::action("询问开启", [] {
                              GuildFBListLayer* list = GuildFBListLayer::create(Json::objectValue, nullptr);
                              openScreen(list);
                              // The card can only be looked up and pressed once the list exists,
                              // so it is opened first.
                              partOf<MenuItem>(list, "card1")->activate();
                          })});
const Gallery::Page
    details("GuildFBInfoLayer",
            {Gallery::screen("两名首领",
                             [] {
                                 return GuildFBInfoLayer::create(0, kFirstWar, nullptr, {{0, 0}, {1, 7313}});
                             }),
             Gallery::screen("三名首领", [] {
                 return GuildFBInfoLayer::create(1, kSecondWar, nullptr, {{0, 60000}, {1, 60000}, {2, 60000}});
             })});
const Gallery::Page rankings("GuildBossWarRankTableView",
                             {Gallery::screen("排行", ranking), Gallery::screen("无人上榜", [] {
                                  return GuildBossWarRankTableView::create({}, kFirstWar);
                              })});
const Gallery::Page goods("GuildBossWarRewardLayer", {Gallery::screen("奖励", rewards)});

} // namespace
