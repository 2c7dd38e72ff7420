/*
 * Registers the pages for the guild's storehouse and its records. Three functions build the JSON
 * their layers read from one list of names, so those screens are full without a request. Where a
 * record can be empty, a second state passes empty JSON.
 */
#include "gallery/Gallery.h"

#include "screens/guild/GuildDialogGoodsLayer.h"
#include "screens/guild/GuildDistributionTableView.h"
#include "screens/guild/GuildGoodsReceiveLayer.h"
#include "screens/guild/GuildMaterialTableView.h"
#include "screens/guild/GuildRecordLayer.h"
#include "screens/shops/TileRows.h"

namespace {

constexpr int kChest = 837;
constexpr const char* kNames[] = {"刘玄德", "百战老兵", "名字最长的主公", "曹孟德",
                                  "孙仲谋", "吕奉先",   "貂蝉",           "诸葛亮"};

Layer* receivers() {
    Json::Value result;
    for (const char* name : kNames) {
        // append returns a reference to the new row inside the array, so the fields are written in
        // place.
        Json::Value& row = result["record"].append(Json::objectValue);
        row["nickname"] = name;
        row["count"] = 120000;
    }
    return GuildGoodsReceiveLayer::create(kChest, result);
}

Layer* distribution() {
    Json::Value result;
    for (const char* name : kNames) {
        Json::Value& row = result["info"].append(Json::objectValue);
        row["nickname"] = name;
        row["min"] = 2;
        row["max"] = 12;
    }
    return GuildDistributionTableView::create(kChest, 30, result, nullptr);
}

Layer* tributes() {
    Json::Value result;
    int number = 0;
    for (const char* day : {"bfyday", "yesterday", "today"})
        for (const char* name : kNames) {
            Json::Value& tribute = result[day].append(Json::objectValue);
            // number runs on across the three days, and with eight names it moves the date by one
            // each time: 0 to 7 give the 25th, 8 to 15 the 26th, 16 to 23 the 27th.
            tribute["date"] = Fmt("12-%02d 20:15", 25 + number / static_cast<int>(std::size(kNames)));
            tribute["nickname"] = name;
            // Levels go round 1, 2, 3. The count moves on only here, after the date has used it.
            tribute["level"] = number++ % 3 + 1;
        }
    return GuildRecordLayer::create(result);
}

const Gallery::Page storehouse("GuildMaterialTableView",
                               {Gallery::screen("仓库", [] { return GuildMaterialTableView::create(); })});
const Gallery::Page goods("GuildDialogGoodsLayer",
                          {Gallery::screen("材料", [] { return GuildDialogGoodsLayer::create(kChest, 3, nullptr); }),
                           Gallery::screen("宝物", [] { return GuildDialogGoodsLayer::create(103, 1, nullptr); })});
const Gallery::Page received("GuildGoodsReceiveLayer",
                             {Gallery::screen("领取记录", receivers),
                              Gallery::screen("无人领取", [] { return GuildGoodsReceiveLayer::create(kChest, {}); })});
const Gallery::Page shares("GuildDistributionTableView",
                           {Gallery::screen("分配", distribution), Gallery::action("询问分配", [] {
                                // The view is opened before its "evenly" item is activated, so the
                                // question comes up over a view that is already on screen.
                                Layer* view = distribution();
                                openScreen(view);
                                partOf<MenuItem>(view, "evenly")->activate();
                            })});
// The first state has rows for all three days, the second none.
const Gallery::Page records("GuildRecordLayer", {Gallery::screen("供奉", tributes), Gallery::screen("无记录", [] {
                                                     return GuildRecordLayer::create({});
                                                 })});

} // namespace
