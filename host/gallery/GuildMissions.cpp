// The missions of the veteran's guild.
#include "gallery/Gallery.h"
#include "screens/guild/GuildMissionTableView.h"

namespace {

constexpr int kVeteransGuildLevel = 3;

// The table is given the guild's level, which is fixed here and not read from the account.
const Gallery::Page board("GuildMissionTableView",
                          {Gallery::screen("今日", [] { return GuildMissionTableView::create(kVeteransGuildLevel); })});
const Gallery::Page shares(
    "PlayerMissionListLayer",
    {Gallery::screen(
         "贡献",
         [] {
             std::vector<GuildMissionShare> shares;
             // The first entry spells out std::pair so that the list's type can be deduced; the
             // bare braces after it convert to that type.
             for (const auto& [name, done] : {std::pair{"江东小霸王", 4}, {"李若水", 3}, {"何元直", 2}, {"姜清风", 1}})
                 shares.push_back({1, done, name, "", kVeteransGuildLevel});
             return PlayerMissionListLayer::create(shares);
         }),
     Gallery::screen("无人出力", [] { return PlayerMissionListLayer::create({}); })});

} // namespace
