/*
 * Registers the pages for the guild screens, which get their data in different ways. asked calls
 * the server at the click and opens the layer from the reply, while withGuild parses the fixed
 * guild in kFullGuild. ownMembers mixes the two, and other layers need no guild data at all. The
 * fixed text is parsed anew at each opening, so no screen can change what the next one gets.
 */
#include "gallery/Gallery.h"

#include "net/GetNetDateTool.h"
#include "screens/guild/ApplyGuildLayer.h"
#include "screens/guild/AppointmentLayer.h"
#include "screens/guild/CreateUnionLayer.h"
#include "screens/guild/GuildApplyTableView.h"
#include "screens/guild/GuildMemberTableView.h"
#include "screens/guild/GuildOperationLayer.h"
#include "screens/guild/SetGuildBadgeLayer.h"
#include "screens/guild/SetGuildNoticeLayer.h"
#include "screens/guild/SetJoinConditionLayer.h"
#include "screens/guild/UnionMainLayer.h"
#include "screens/guild/UnionTableView.h"

namespace {

// The longest texts and numbers.
constexpr const char* kFullGuild =
    R"({"nameS": "西凉铁骑先锋营", "iBadge": 20, "codeS": "A1B2C3", "iLv": 15, "iExp": 987654,
    "iMemberNum": 20, "iPosition": 1, "conditionArr": [95, 0, 1], "guildVit": 4000,
    "noticeS": "诸君每日操练，周末同讨首领，军团任务人人有责，多劳多得，切勿懈怠，违者军法从事，绝不宽贷，切记切记。",
    "conditionNotice": "诸君每日操练，周末同讨首领，军团任务人人有责，多劳多得，切勿懈怠，违者军法从事，绝不宽贷，切记切记。",
    "members": [{"playerID": "a", "nickname": "诸葛孔明", "lv": 99, "position": 1, "updatedAt": 1}]})";

// With the server's reply to the function, which may have a page.
Gallery::State asked(const char* caption, const char* function, std::function<Layer*(const Json::Value&)> make) {
    // Captures by value, since the reply comes long after this function has returned; the inner
    // lambda copies make once more for the same reason.
    return Gallery::action(caption, [=] {
        constexpr int kFirstBatch = 999; // past the last one
        // The page field goes out with every function named here, whether it reads one or not.
        ITools::getInstance()->call(function, NetForm::ofPlayer().add("page", kFirstBatch, kQuoted),
                                    Director::getInstance()->getRunningScene(),
                                    [=](const Json::Value& result) { openScreen(make(result)); });
    });
}

Layer* ownMembers(const Json::Value& info) {
    Json::Value hall = parseJson(kFullGuild);
    // Real members replace the single sample one, while name, level and notice stay those of the
    // fixed guild. info is const, so a missing key reads as null and adds nothing.
    hall["members"] = info["members"];
    return GuildMemberTableView::create(hall, nullptr);
}

// Serves the layers whose create takes a pointer, null here, and then the guild's JSON. The class
// is named where the page is registered, so one template covers them.
template <class Screen>
Gallery::State withGuild(const char* caption) {
    return Gallery::screen(caption, [] { return Screen::create(nullptr, parseJson(kFullGuild)); });
}

// Only sends the request; no layer is created here.
const Gallery::Page hall("UnionMainLayer", {Gallery::action("团长", [] {
                             GetNetDateTool::getInstance()->sendUnionRequest(false, false);
                         })});

// The second state passes an empty array, the same type as a list of guilds, and needs no server.
const Gallery::Page list("UnionTableView",
                         {asked("第一批", "getGuilds",
                                [](const Json::Value& result) { return UnionTableView::create(result["guilds"]); }),
                          Gallery::screen("没有军团", [] { return UnionTableView::create(Json::arrayValue); })});

const Gallery::Page founding("CreateUnionLayer",
                             {Gallery::screen("创建", [] { return CreateUnionLayer::create(nullptr); })});
const Gallery::Page applied("ApplyGuildLayer",
                            {Gallery::screen("已申请", [] { return createRef<ApplyGuildLayer>(); })});
const Gallery::Page badges("SetGuildBadgeLayer",
                           {Gallery::screen("选择", [] { return SetGuildBadgeLayer::create(nullptr, 3); })});

const Gallery::Page operations("GuildOperationLayer", {withGuild<GuildOperationLayer>("团长")});
const Gallery::Page conditions("SetJoinConditionLayer", {withGuild<SetJoinConditionLayer>("最长")});
// This layer takes the notice as plain text and not the whole guild, so the one field is read out
// of the JSON.
const Gallery::Page notice("SetGuildNoticeLayer", {Gallery::screen("最长", [] {
                               return SetGuildNoticeLayer::create(nullptr, jsonText(parseJson(kFullGuild), "noticeS"));
                           })});

const Gallery::Page members("GuildMemberTableView", {asked("成员", "getMyGuildInfo", ownMembers)});
const Gallery::Page appointment("AppointmentLayer", {Gallery::screen("任命", [] {
                                    return AppointmentLayer::create("诸葛孔明", 2, nullptr);
                                })});
const Gallery::Page applications("GuildApplyTableView",
                                 {Gallery::screen("申请", [] { return GuildApplyTableView::create(nullptr); })});

} // namespace
