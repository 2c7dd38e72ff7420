#include "screens/guild/GuildMemberTableView.h"

#include "data/GuildRules.h"
#include "net/ServerTool.h"
#include "screens/guild/AppointmentLayer.h"
#include "screens/guild/GuildApplyTableView.h"
#include "screens/guild/GuildRoom.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr ListLook kList{.view = {640, 380}, .cell = {640, 42}, .selects = true};

class GuildMemberCell : public ListCell {
public:
    using ListCell::init;
    bool init(const GuildMemberTableView* owner) {
        if (!ListCell::init()) return false;
        list = owner;
        const float y = kList.cell.height / 2;
        selectSp = addPicture(this, "img_ui/guild/creat/creat_selected.png", {kList.cell.width / 2, y});
        addPicture(this, "img_ui/guild/creat/creat_line2.png", {kList.cell.width / 2, 0}, kAtBottom);
        const auto label = [&](float x, Vec2 anchor, Color3B color = Color3B::WHITE) {
            return addLabel(this, "", {.size = 18, .color = color, .anchor = anchor}, {x, y});
        };
        nickname = label(36, kAtLeft, kGuildName);
        position = label(176, kAtLeft);
        lv = label(314, kAtLeft);
        vit = label(454, kAtCentre);
        time = label(582, kAtCentre);
        return true;
    }

    void show(int index) override {
        const GuildMemberData& member = list->getDataByIndex(index);
        setName(member.playerID);
        nickname->setString(member.nickname);
        position->setString(guildPositionName(member.position));
        lv->setString(std::to_string(member.lv));
        vit->setString(std::to_string(member.vit));
        time->setString(timeAgoText(ServerTool::getInstance()->getServerTime() - member.updatedAt));
    }
    void showSelected(bool on) override { selectSp->setVisible(on); }

private:
    const GuildMemberTableView* list = nullptr;
    Sprite* selectSp = nullptr;
    Label *nickname = nullptr, *position = nullptr, *lv = nullptr, *vit = nullptr, *time = nullptr;
};

} // namespace

bool memberComp(const GuildMemberData& a, const GuildMemberData& b) {
    return std::tuple(a.position, -a.lv, -a.updatedAt) < std::tuple(b.position, -b.lv, -b.updatedAt);
}

std::string guildPositionName(int position) { return LL(Fmt("guildP%d", position).c_str()); }

bool GuildMemberTableView::init(const Json::Value& guildData, Node* openedFrom) {
    if (!ListLayer::init()) return false;
    guild = guildData;
    hall = openedFrom;
    loadMembers(jsonMember(guild, "members"));
    Sprite* room = addGuildRoom(
        this, "img_ui/guild/member/text_10.png", [this] { close(); }, kBackSound);
    const GuildListFrame frame = addGuildListFrame(room, {{"img_ui/guild/member/text_1.png", 36},
                                                          {"img_ui/guild/member/text_2.png", 176},
                                                          {"img_ui/guild/creat/creat_text2.png", 300},
                                                          {"img_ui/guild/member/text_3.png", 418},
                                                          {"img_ui/guild/member/text_4.png", 536}});
    addFooter(frame.footer);
    addSidePanel(room);
    addList(frame.ground, kList, {0, 58});
    select(0);
    askForVitality(false);
    onNewDay(this, [this] { askForVitality(true); });
    return true;
}

// --- building ---------------------------------------------------------------------

void GuildMemberTableView::addFooter(Node* footer) {
    const float y = middleOf(footer).y;
    addLabel(footer, Fmt("%s:", LL("chengyuanzongshu")), {.size = 18, .color = kGuildCaption, .anchor = kAtRight},
             {150, y});
    Sprite* box = addPicture(footer, "img_ui/guild/member/cont_1.png", {160, y}, kAtLeft);
    memberCount = addLabel(box, "", {.size = 18}, middleOf(box));
    showMemberCount();
}

void GuildMemberTableView::showMemberCount() {
    memberCount->setString(Fmt("%d/%d", itemCount(), guildCapsOf(jsonLevel(guild, "iLv")).members));
}

void GuildMemberTableView::addSidePanel(Node* room) {
    Sprite* panel =
        addPicture(room, "img_ui/guild/member/frame_1.png", {room->getContentSize().width, 0}, kAtBottomRight);
    const float middle = middleOf(panel).x, top = panel->getContentSize().height;
    memberName = addLabel(panel, "", {.size = 24, .color = kGuildName}, {middle, top - 34});
    positionName = addLabel(panel, "", {.size = 18, .color = kGuildText}, {middle, top - 68});
    memberName->setName("memberName");
    positionName->setName("positionName");
    addPicture(panel, "img_ui/guild/guild/guild_text1.png", {middle, top - 96}, kAtTop);
    Label* notice = addLabel(panel, "", {.size = 18, .color = kGuildText, .anchor = kAtTopLeft, .width = 280},
                             {middle - 140, top - 140});
    notice->setName("noticeName");
    notice->setString(jsonText(guild, "noticeS"));

    const struct {
        const char *name, *picture, *caption;
        Vec2 place;
        std::function<void()> onTap;
    } buttons[] = {
        {"appoint", kBrownButton, "text_9", {-78, 100}, [this] { openAppointment(); }},
        {"applications", kBrownButton, "text_8", {78, 100}, [this] { openScreen(GuildApplyTableView::create(this)); }},
        {"expel", kBronzeButton, "text_7", {-78, 40}, [this] { ask(Question::expel); }},
        {"leave", kBronzeButton, "text_5", {78, 40}, [this] { ask(Question::leave); }},
    };
    for (const auto& button : buttons)
        addGuildButton(panel, button.name, button.picture, Fmt("img_ui/guild/member/%s.png", button.caption),
                       button.place + Vec2(middle, 0), button.onTap);
}

ListCell* GuildMemberTableView::makeCell() { return createRef<GuildMemberCell>(this); }

// --- the members ------------------------------------------------------------------

void GuildMemberTableView::loadMembers(const Json::Value& list) {
    if (!list.isArray()) return;
    members.clear();
    for (const Json::Value& member : list)
        members.push_back({.playerID = jsonText(member, "playerID"),
                           .playerCode = jsonText(member, "playerCode"),
                           .nickname = jsonText(member, "nickname"),
                           .lv = jsonLevel(member, "lv"),
                           .position = jsonInt(member, "position"),
                           .updatedAt = jsonLong(member, "updatedAt")});
    std::ranges::sort(members, memberComp);
}

const GuildMemberData* GuildMemberTableView::selectedMember() const {
    const int index = selectedIndex();
    return index == kNoItem ? nullptr : &members[index];
}

void GuildMemberTableView::showSelectedMember() {
    const GuildMemberData* member = selectedMember();
    if (!member) return;
    memberName->setString(member->nickname);
    positionName->setString(Fmt("%s: %s", LL("guildP0"), guildPositionName(member->position).c_str()));
}

void GuildMemberTableView::askForVitality(bool keepsPlace) {
    askGuild("getGuildMemberVitalityNum", NetForm::ofPlayer(), this,
             [=, this](const Json::Value& result) { takeVitality(result, keepsPlace); });
}

void GuildMemberTableView::takeVitality(const Json::Value& result, bool keepsPlace) {
    loadMembers(jsonMember(result, "members"));
    for (GuildMemberData& member : members)
        member.vit = jsonInt(jsonMember(result, "playerOps"), member.playerID.c_str());
    takeOwnPosition();
    showMemberCount();
    keepsPlace ? reloadKeepingPlace() : reloadFromStart();
    if (!keepsPlace || selectedIndex() == kNoItem) select(0);
    showSelectedMember();
}

// Another may have made him the leader since the hall was opened.
void GuildMemberTableView::takeOwnPosition() {
    const auto own = std::ranges::find(members, ServerTool::getInstance()->getCurCode(), &GuildMemberData::playerCode);
    if (own == members.end() || own->position == jsonInt(guild, "iPosition")) return;
    guild["iPosition"] = own->position;
    isChanged = true;
}

// --- changing the guild -----------------------------------------------------------

void GuildMemberTableView::openAppointment() {
    const GuildMemberData* member = selectedMember();
    if (jsonInt(guild, "iPosition") != kGuildLeader) {
        toast(LL("tuanzhangkaiqi"));
        return askForVitality(true);
    }
    if (!member) return;
    askedId = member->playerID;
    openScreen(AppointmentLayer::create(member->nickname, member->position, this));
}

void GuildMemberTableView::childCallBack(Json::Value report) {
    const std::string type = jsonText(report, "type");
    if (type == "resetList") {
        isChanged = true;
        askForVitality(true);
    }
    if (type != "Appointment") return;
    const int position = jsonInt(report, "Appointment");
    change("changeGuildPosition", NetForm::ofPlayer().add("playerID", askedId).add("position", position), true);
}

void GuildMemberTableView::ask(Question wanted) {
    question = wanted;
    if (const GuildMemberData* member = selectedMember()) {
        askedId = member->playerID;
        askedName = member->nickname;
    }
    openScreen(GuildPopLayer::create(this, ""));
}

void GuildMemberTableView::SetPopLayerElement(Sprite* panel) {
    const Vec2 top{middleOf(panel).x, panel->getContentSize().height};
    const bool expels = question == Question::expel;
    addPicture(panel, expels ? "img_ui/guild/member/text_11.png" : "img_ui/guild/member/text_17.png", top - Vec2(0, 28),
               kAtTop);
    if (!expels) {
        addLabel(panel, LL("sftcjt"), {.size = 20, .anchor = kAtTop}, top - Vec2(0, 110));
        return;
    }
    addSentence(panel, "sfqdj", askedName, "tichujuntuan", top - Vec2(0, 124));
}

void GuildMemberTableView::RunFunction(int answer) {
    if (answer != 1) return;
    if (question == Question::leave) return leave();
    change("kickMember", NetForm::ofPlayer().add("playerID", askedId), false);
}

void GuildMemberTableView::change(const char* function, const NetForm& form, bool keepsPlace) {
    const auto onReply = [=, this](const Json::Value& result) {
        if (!jsonBool(result, "ok")) return;
        isChanged = true;
        toast(LL("chenggong"), News::good);
        askForVitality(keepsPlace);
    };
    askGuild(function, form, this, onReply, {.onFailure = [this] { askForVitality(true); }});
}

void GuildMemberTableView::leave() {
    const auto onReply = [this](const Json::Value&) {
        forgetGuild();
        toast(LL("chenggong"), News::good);
        if (Node* open = hall) open->removeFromParent();
        removeFromParent();
    };
    askGuild("quitGuild", NetForm::ofPlayer(), this, onReply, {.onFailure = [this] { askForVitality(true); }});
}

void GuildMemberTableView::close() {
    Json::Value report;
    report["type"] = "resetGuild";
    if (auto* opener = dynamic_cast<EventDelegate*>(hall.get()); opener && isChanged)
        opener->childCallBack(report, nullptr);
    removeFromParent();
}
