/*
 * Runs the main screen of a guild and the requests that change it. Everything known about the
 * guild lies in hall: loadElemData merges replies into it, showGuild draws from it, and it is
 * handed to several of the rooms opened from here. Those rooms report back through updateRTDate
 * and childCallBack, which compare a wish with hall and ask the server. The answer comes back
 * through takeReload, which either merges and redraws or, if the player has no guild any more,
 * closes this screen and those above it.
 */
#include "screens/guild/UnionMainLayer.h"

#include "data/GuildRules.h"
#include "net/GetNetDateTool.h"
#include "screens/guild/GuildChatNode.h"
#include "screens/guild/GuildMaterialTableView.h"
#include "screens/guild/GuildMemberTableView.h"
#include "screens/guild/GuildMissionTableView.h"
#include "screens/guild/GuildOperationLayer.h"
#include "screens/guild/GuildRoom.h"
#include "screens/guild/GuildTributeLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

// The first name is the key in hall, the second the key inside "guild" in a reply. Rooms that
// receive hall read the first, such as iLv and conditionArr in SetJoinConditionLayer.
constexpr struct {
    const char *stored, *told;
} kFacts[] = {{"nameS", "name"},
              {"iBadge", "badge"},
              {"codeS", "code"},
              {"noticeS", "notice"},
              {"iLv", "lv"},
              {"iExp", "exp"},
              {"iMemberNum", "memberNum"},
              {"conditionArr", "condition"},
              {"conditionNotice", "conditionNotice"}};

} // namespace

bool UnionMainLayer::init(const Json::Value& reply) {
    if (!YxLayer::init()) return false;
    setName(kName);
    // The data must be loaded before building, because addInfo writes the name and the ID only
    // once, and the chat is given its code and members from hall.
    loadElemData(reply);
    initElemShow();
    onNewDay(this, [this] { lookAnew(); });
    return true;
}

// What a reply leaves out stays.
void UnionMainLayer::loadElemData(const Json::Value& reply) {
    const auto take = [this](const char* stored, const Json::Value& told) {
        if (!told.isNull()) hall[stored] = told;
    };
    const Json::Value& guild = jsonMember(reply, "guild");
    for (const auto& fact : kFacts) take(fact.stored, jsonMember(guild, fact.told));
    take("iPosition", jsonMember(reply, "position"));
    take("members", jsonMember(reply, "members"));
    take("guildVit", jsonMember(reply, "guildVit"));
    // The coins belong to the player's record, not to hall, and are touched only when the reply
    // has a number for them.
    if (jsonMember(reply, "guildCoin").isInt()) history->setGuildCoin(jsonInt(reply, "guildCoin"));
    // These are read from hall after the merge, not from the reply, so a reply that holds only
    // part of the guild hands on the values known before.
    history->setCurGuildName(jsonText(hall, "nameS"));
    history->setGuildBadge(jsonInt(hall, "iBadge"));
    history->setGuildLv(jsonLevel(hall, "iLv"));
}

// --- building ---------------------------------------------------------------------

void UnionMainLayer::initElemShow() {
    Sprite* room = addGuildRoom(this, "img_ui/guild/creat/creat_text.png", [this] { removeFromParent(); });
    addInfo(room);
    Sprite* chatFrame =
        addPicture(room, "img_ui/guild/guild/guild_frame2.png", {room->getContentSize().width, 0}, kAtBottomRight);
    chat = GuildChatNode::create(chatFrame->getContentSize());
    chatFrame->addChild(chat);
    chat->setGuildCode(jsonText(hall, "codeS").c_str());
    chat->setMembers(jsonMember(hall, "members"));
    addFunctions(chatFrame);
    // Comes last, since it fills the picture and the labels that addInfo has created.
    showGuild();
}

void UnionMainLayer::addInfo(Node* room) {
    constexpr TextLook kSmall{.size = 14, .color = kGuildText, .anchor = kAtTopLeft};
    Sprite* frame = addPicture(room, "img_ui/guild/guild/guild_frame1.png", {}, kAtBottomLeft);
    const float top = frame->getContentSize().height;
    const Vec2 badge{22, top - 18};
    iconSp = addPicture(frame, guildBadgePicture(1), badge, kAtTopLeft);
    iconSp->setScale(0.8f);
    levelLab = addLabel(frame, "", {.size = 14, .color = kGuildText, .anchor = kAtTop}, badge + Vec2(32, -70));

    const Label* name = addLabel(frame, jsonText(hall, "nameS"),
                                 {.size = 18, .color = kGuildName, .anchor = kAtTopLeft}, {106, top - 26});
    float y = name->getPositionY() - name->getContentSize().height - 8;
    // The height of the first caption plus 4 is the step between rows. With a height of 16 the
    // rows lie at y, y - 20 and y - 40.
    const float line = addLabel(frame, LL("jingyanzhi"), kSmall, {106, y})->getContentSize().height + 4;
    expLab = addLabel(frame, "", kSmall, {150, y});
    // y is lowered inside this call, so the member count and the ID after it land on the same row;
    // the vitality goes one row further down.
    addLabel(frame, LL("chengyuan1"), kSmall, {106, y -= line});
    numLab = addLabel(frame, "", kSmall, {150, y});
    addLabel(frame, Fmt("ID:%s", jsonText(hall, "codeS").c_str()), kSmall, {220, y});
    guildVitLab = addLabel(frame, "", kSmall, {106, y - line});

    const Sprite* heading = addPicture(frame, "img_ui/guild/guild/guild_text1.png",
                                       {middleOf(frame).x, levelLab->getPositionY() - 55}, kAtTop);
    noticeLab =
        addLabel(frame, "", {.size = 16, .anchor = kAtTopLeft, .width = 302}, {16, heading->getPositionY() - 44});
    noticeLab->setLineHeight(24);
    const std::pair<Node*, const char*> named[] = {{iconSp, "iconSp"},           {levelLab, "levelLab"},
                                                   {expLab, "expLab"},           {numLab, "numLab"},
                                                   {guildVitLab, "guildVitLab"}, {noticeLab, "noticeLab"}};
    for (const auto& [node, id] : named) node->setName(id);
}

void UnionMainLayer::addFunctions(Node* chatFrame) {
    const Size size = chatFrame->getContentSize();
    Sprite* bar = addPicture(chatFrame, "img_ui/guild/guild/guild_cont1.png", {size.width, size.height}, kAtTopRight);
    addPicture(bar, "img_ui/guild/guild/guild_cont1_shadow.png", {middleOf(bar).x, bar->getContentSize().height},
               kAtTop);
    // The picture number is given for each button because the numbers aren't consecutive: 6 is
    // left out. The order here is the order on the bar.
    const struct {
        const char* name;
        int picture;
        std::function<void()> open;
    } functions[] = {
        {"manage", 1, [this] { manage(); }},
        {"members", 2, [this] { openScreen(GuildMemberTableView::create(hall, this)); }},
        {"missions", 3, [this] { openScreen(GuildMissionTableView::create(jsonLevel(hall, "iLv"))); }},
        {"tribute", 4, [this] { openScreen(GuildTributeLayer::create(hall, this)); }},
        {"storehouse", 5, [] { openScreen(GuildMaterialTableView::create()); }},
        {"shop", 7, [] { GetNetDateTool::getInstance()->sendGuildShopRequest(); }},
        {"bossWar", 8, [this] { GetNetDateTool::getInstance()->sendGuildBossRequest(this); }},
    };
    // Buttons stand 88 apart, so the seven have their centres from 56 to 56 + 6 * 88 = 584.
    Vec2 place{56, middleOf(bar).y};
    for (const auto& function : functions) {
        addButton(bar, function.name, {.picture = Fmt("img_ui/guild/guild/guild_btn%d.png", function.picture)}, place,
                  function.open);
        place.x += 88;
    }
}

// Has to be called after each change of hall that should be seen. The limits for experience and
// members follow from the level, so a new level changes both.
void UnionMainLayer::showGuild() {
    const int level = jsonLevel(hall, "iLv");
    const GuildCaps caps = guildCapsOf(level);
    uiSetPicture(iconSp, guildBadgePicture(jsonInt(hall, "iBadge")));
    levelLab->setString(Fmt("%d%s", level, LL("ji")));
    expLab->setString(Fmt(":   %d/%d", jsonInt(hall, "iExp"), caps.experience));
    numLab->setString(Fmt(":   %d/%d", jsonInt(hall, "iMemberNum"), caps.members));
    guildVitLab->setString(Fmt("%s:   %d/%d", LL("huoyuedu"), jsonInt(hall, "guildVit"), kMostGuildVitality));
    noticeLab->setString(jsonText(hall, "noticeS"));
}

// --- managing it ----------------------------------------------------------------

void UnionMainLayer::manage() {
    // The position is the one last loaded. A player who isn't the leader by it gets a message and
    // a reload, and can open the management with another tap once the answer has come.
    if (jsonInt(hall, "iPosition") == kGuildLeader) return openScreen(GuildOperationLayer::create(this, hall));
    toast(LL("tuanzhangkaiqi"), News::good);
    lookAnew(); // he may have been made the leader since
}

// --- changing the guild -----------------------------------------------------------

void UnionMainLayer::changeGuild(const char* function, const NetForm& form) {
    askGuild(function, form, this, [this](const Json::Value& reply) {
        if (takeReload(reply)) toast(LL("chenggong"), News::good);
    });
}

// Fetches the guild again. The optional then runs after hall and the labels are up to date, and
// not at all if the player has left the guild.
void UnionMainLayer::lookAnew(std::function<void()> then) {
    ITools::getInstance()->call("getMyGuildInfo", NetForm::ofPlayer(), this,
                                [this, then = std::move(then)](const Json::Value& reply) {
                                    if (takeReload(reply) && then) then();
                                });
}

// True if the guild still exists for the player and has been redrawn. After false the screens have
// been taken down, so a caller must not go on with them. Only an explicit false in hasGuild counts
// as having left; a reply without it is merged as usual.
bool UnionMainLayer::takeReload(const Json::Value& reply) {
    if (jsonMember(reply, "hasGuild").isBool() && !jsonBool(reply, "hasGuild")) {
        forgetGuild();
        toast(LL("yilikaijuntuan"));
        closeWithRooms();
        return false;
    }
    loadElemData(reply);
    if (jsonMember(reply, "gold").isInt()) history->setGold(jsonInt(reply, "gold"));
    chat->setMembers(jsonMember(hall, "members"));
    showGuild();
    return true;
}

// Removes this screen and the ones after it among its parent's children, which are those opened on
// top of it; earlier ones stay. The layer must still have a parent.
void UnionMainLayer::closeWithRooms() {
    const std::vector<Node*>& open = getParent()->getChildren();
    // A copy is needed because each removal changes the parent's own vector. The references also
    // keep the screens, this one included, alive until the loop has ended.
    const std::vector<RefPtr<Node>> closing(std::ranges::find(open, this), open.end());
    for (const RefPtr<Node>& screen : closing) screen->removeFromParent();
}

void UnionMainLayer::updateRTDate(int badge) {
    // The badge the guild already has costs no request.
    if (badge == jsonInt(hall, "iBadge")) return;
    changeGuild("changeBadge", NetForm::ofPlayer().add("badge", badge).add("code", jsonText(hall, "codeS")));
}

// Sorts the reports of the rooms by their type and ignores unknown ones. The report is passed by
// value, so it stays valid after its sender has been removed.
void UnionMainLayer::childCallBack(Json::Value report, Node* sender) {
    const std::string type = jsonText(report, "type");
    if (type == "setNotice") return setNotice(jsonText(report, "notice"), sender);
    if (type == "resetGuild") return lookAnew();
    if (type == "updateguildVit") return takeVitality(report);
    if (type != "setJoinCon" && type != "dissolution") return;
    // Only joining conditions and a dissolution get here, and both close their sender at once,
    // before the server has answered. A notice is checked first, in setNotice.
    if (sender) sender->removeFromParent();
    if (type == "setJoinCon") return setCondition(report);
    askGuild("dissolveGuild", NetForm::ofPlayer().add("code", jsonText(hall, "codeS")), this,
             [this](const Json::Value&) {
                 forgetGuild();
                 toast(LL("chenggong"), News::good);
                 removeFromParent();
             });
}

// The editor stays open while there is nothing to send.
void UnionMainLayer::setNotice(const std::string& notice, Node* editor) {
    // A text that fails inspectStringLegality also leaves the editor open, so the player can
    // correct it.
    if (notice == jsonText(hall, "noticeS") || !inspectStringLegality(notice, 0, kLongestGuildNotice)) return;
    if (editor) editor->removeFromParent();
    changeGuild("changeNotice", NetForm::ofPlayer().add("notice", notice).add("code", jsonText(hall, "codeS")));
}

void UnionMainLayer::setCondition(const Json::Value& report) {
    const int level = jsonInt(report, "con0"), type = jsonInt(report, "con2");
    const std::string notice = jsonText(report, "noticeS");
    std::map<int, int> condition = jsonIds(jsonMember(hall, "conditionArr"));
    // With all three unchanged nothing is sent. If one differs, all three go out: with level 15
    // and type 1 stored, a new level of 20 sends min 20, type 1 and the notice as it was.
    if (level == condition[0] && type == condition[2] && notice == jsonText(hall, "conditionNotice")) return;
    changeGuild("changeCondition", NetForm::ofPlayer().add("type", type).add("min", level).add("notice", notice));
}

// Takes over new numbers without asking the server. A report without guildVit is dropped whole,
// and a level is accepted only together with experience, so the two stay in step.
void UnionMainLayer::takeVitality(const Json::Value& report) {
    if (jsonMember(report, "guildVit").isNull()) return;
    hall["guildVit"] = jsonInt(report, "guildVit");
    if (jsonMember(report, "guildExp").isInt()) {
        hall["iExp"] = jsonInt(report, "guildExp");
        if (jsonMember(report, "guildLv").isInt()) hall["iLv"] = jsonInt(report, "guildLv");
        history->setGuildLv(jsonLevel(hall, "iLv"));
    }
    showGuild();
}

// Gives the guild's code under "guildId", whatever number is passed in.
Json::Value UnionMainLayer::getDelegateData(int) {
    Json::Value data;
    data["guildId"] = hall["codeS"];
    return data;
}
