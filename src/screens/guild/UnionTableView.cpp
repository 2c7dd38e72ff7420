#include "screens/guild/UnionTableView.h"

#include "data/ForbiddenWords.h"
#include "data/GuildRules.h"
#include "screens/guild/ApplyGuildLayer.h"
#include "screens/guild/CreateUnionLayer.h"
#include "screens/guild/GuildRoom.h"
#include "screens/guild/UnionMainLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr ListLook kList{.view = {640, 390}, .cell = {640, 42}, .selects = true, .emptyText = "zanwujuntuan"};
constexpr size_t kShortestName = 3, kLongestName = 22, kCodeLength = 6; // bytes

class UnionCell : public ListCell {
public:
    using ListCell::init;
    bool init(const UnionTableView* owner) {
        if (!ListCell::init()) return false;
        list = owner;
        const float y = kList.cell.height / 2;
        selectSp = addPicture(this, "img_ui/guild/creat/creat_selected.png", {kList.cell.width / 2, y});
        addPicture(this, "img_ui/guild/creat/creat_line2.png", {kList.cell.width / 2, 0}, kAtBottom);
        iconSp = addPicture(this, guildBadgePicture(1), {46, y});
        iconSp->setScale(0.4f);
        applyIconSp = addPicture(this, "img_ui/guild/creat/creat_icon1.png", {4, y}, kAtLeft);
        nameLab = addLabel(this, "", {.size = 16, .color = kGuildName, .anchor = kAtLeft}, {72, y});
        for (auto [label, x] : {std::pair{&lvLab, 252.0f}, {&numLab, 400.0f}, {&groupNameLab, 568.0f}})
            *label = addLabel(this, "", {.size = 16}, {x, y});
        return true;
    }

    void show(int index) override {
        const UnionElemData& guild = list->getElemByIndex(index);
        setName("guild" + guild.code);
        applyIconSp->setVisible(guild.apply);
        uiSetPicture(iconSp, guildBadgePicture(guild.badge));
        nameLab->setString(guild.name);
        lvLab->setString(std::to_string(guild.lv));
        numLab->setString(Fmt("%d/%d", guild.memberNum, guildCapsOf(guild.lv).members));
        groupNameLab->setString(guild.masterName);
    }
    void showSelected(bool on) override { selectSp->setVisible(on); }

private:
    const UnionTableView* list = nullptr;
    Sprite *selectSp = nullptr, *iconSp = nullptr, *applyIconSp = nullptr;
    Label *nameLab = nullptr, *lvLab = nullptr, *numLab = nullptr, *groupNameLab = nullptr;
};

// What is wrong with a new guild's name; null when it may be asked for.
const char* faultOf(const std::string& name) {
    if (name.size() < kShortestName) return "mingchengguoduan";
    if (name.size() > kLongestName) return "mingchengguochang";
    if (name.find(' ') != std::string::npos) return "feifanicheng";
    return hasForbiddenWord(name) ? "feifamingcheng" : nullptr;
}

// Else the server would refuse him, for what the panel and the row tell.
bool takesPlayer(const UnionElemData& guild) {
    return guild.joinMode != kJoinsNobody && guild.lowestLevel <= history->getMasterLv() &&
           guild.memberNum < guildCapsOf(guild.lv).members;
}

bool checkDataUsable(const std::string& code) {
    return !code.empty() && std::ranges::all_of(code, [](char sign) {
        return (sign >= 'A' && sign <= 'z') || (sign >= '0' && sign <= '9');
    });
}

} // namespace

void UnionElemData::loadJson(const Json::Value& guild) {
    name = jsonText(guild, "name");
    badge = jsonInt(guild, "badge");
    code = jsonText(guild, "code");
    lv = jsonLevel(guild, "lv");
    memberNum = jsonInt(guild, "memberNum");
    masterName = jsonText(guild, "masterName");
    notice = jsonText(guild, "notice");
    if (jsonMember(guild, "conditionNotice").isString()) conditionNotice = jsonText(guild, "conditionNotice");
    std::map<int, int> condition = jsonIds(jsonMember(guild, "condition"));
    lowestLevel = condition[0];
    joinMode = condition[2];
}

UnionTableView::~UnionTableView() {
    NotificationCenter::getInstance()->postNotification("UI_NEWPLAYER_SEVENDAY_EVENT", this);
}

bool UnionTableView::init(const Json::Value& guilds) {
    if (!ListLayer::init()) return false;
    initUnionData(guilds);
    initShowElem();
    ITools::getInstance()->call("getMyApplyList", NetForm::ofPlayer(), this, [this](const Json::Value& result) {
        for (const Json::Value& code : jsonMember(result, "applies"))
            if (code.isString()) markApplied(code.asString());
    });
    return true;
}

void UnionTableView::initUnionData(const Json::Value& guilds) {
    rows.clear();
    if (!guilds.isArray()) return;
    for (const Json::Value& guild : guilds) {
        UnionElemData& row = rows.emplace_back();
        row.loadJson(guild);
        row.apply = appliedCodes.contains(row.code);
    }
}

// --- building ---------------------------------------------------------------------

void UnionTableView::initShowElem() {
    Sprite* room = addGuildRoom(this, "img_ui/guild/creat/creat_text.png", [this] { removeFromParent(); });
    const GuildListFrame frame = addGuildListFrame(room, {{"img_ui/guild/creat/creat_text1.png", 50},
                                                          {"img_ui/guild/creat/creat_text2.png", 216},
                                                          {"img_ui/guild/creat/creat_text3.png", 364},
                                                          {"img_ui/guild/creat/creat_text4.png", 532}});
    addFooter(frame.footer);
    addConditionPanel(room);
    addList(frame.ground, kList, {0, 50});
    select(0);
}

void UnionTableView::addConditionPanel(Node* room) {
    constexpr TextLook kCaption{.size = 20, .color = kGuildCaption, .anchor = kAtRight};
    Sprite* panel =
        addPicture(room, "img_ui/guild/creat/creat_frame1.png", {room->getContentSize().width, 0}, kAtBottomRight);
    const float middle = middleOf(panel).x, top = panel->getContentSize().height;
    addPicture(panel, "img_ui/guild/creat/creat_text5.png", {middle, top - 14}, kAtTop);
    for (const float side : {-1.0f, 1.0f})
        addPicture(panel, "img_ui/guild/creat/creat_line1.png", {middle + side * 61, top - 28},
                   side < 0 ? kAtRight : kAtLeft)
            ->setFlippedX(side < 0);
    conditionLabel =
        addLabel(panel, "", {.size = 16, .color = kGuildText, .anchor = kAtTopLeft, .width = 276}, {16, 430});

    const auto addBox = [&](const char* caption, float y) {
        Sprite* box = addPicture(panel, "img_ui/guild/creat/creat_cont5.png", {163, y}, kAtLeft);
        addLabel(panel, LL(caption), kCaption, {149, y});
        return addLabel(box, "", {.size = 18, .color = kGuildText}, middleOf(box));
    };
    levelLabel = addBox("jzdjxz", 200);
    modeLabel = addBox("jtzrzt", 162);
    levelLabel->setName("lvLimitLab");
    modeLabel->setName("enableLab");
    applyButton = addGuildButton(panel, "apply", "img_ui/guild/creat/creat_btn.png",
                                 "img_ui/guild/creat/creat_text6.png", {middle, 102}, [this] { apply(); });
    addGuildButton(panel, "create", "img_ui/activity/activity_btn1.png", "img_ui/guild/creat/creat_text7.png",
                   {middle, 38}, [this] { openScreen(CreateUnionLayer::create(this)); });
}

void UnionTableView::addFooter(Node* footer) {
    const float width = footer->getContentSize().width, y = middleOf(footer).y;
    codeBox = addTextBox(footer, "code",
                         {.picture = "img_ui/guild/creat/creat_cont3.png",
                          .hint = LL("srjtid"),
                          .longest = kCodeLength,
                          .hintColor = Color4B(102, 102, 102, 255),
                          .anchor = kAtLeft},
                         {width - 264, y});
    constexpr const char* kButton = "img_ui/guild/creat/creat_searchbtn.png";
    addGuildButton(footer, "search", kButton, "img_ui/guild/creat/creat_text8.png", {width - 53, y},
                   [this] { clickSelectGuildMenu(); });
    addButton(footer, "switch",
              {.picture = kButton, .caption = LL("hyp"), .text = {.size = 20, .color = kGuildCaption}},
              {width / 2 - 270, y}, [this] { clickSwitchGuild(); });
}

ListCell* UnionTableView::makeCell() { return createRef<UnionCell>(this); }

void UnionTableView::showCondition() {
    constexpr const char* kModes[] = {"ziyoujiaru", "xuyaoshenhe", "bukejiaru"};
    const int index = selectedIndex();
    const bool isGuild = index != kNoItem;
    const UnionElemData guild = isGuild ? rows[index] : UnionElemData();
    conditionLabel->setString(guild.conditionNotice);
    levelLabel->setString(isGuild ? std::to_string(guild.lowestLevel) : "");
    const bool isMode = isGuild && guild.joinMode >= 0 && guild.joinMode < std::ssize(kModes);
    modeLabel->setString(isMode ? LL(kModes[guild.joinMode]) : "");
    applyButton->setEnabled(!isGuild || takesPlayer(guild));
}

// --- looking for one --------------------------------------------------------------

void UnionTableView::clickSwitchGuild() {
    const NetForm form = NetForm::ofPlayer().add("page", page, kQuoted);
    ITools::getInstance()->call("getGuilds", form, this, [this](const Json::Value& result) {
        page = page < jsonInt(result, "pageCount") ? page + 1 : 0;
        initUnionData(jsonMember(result, "guilds"));
        select(kNoItem);
        reloadFromStart();
        select(0);
    });
}

void UnionTableView::clickSelectGuildMenu() {
    const std::string code = codeBox->getText();
    if (code.size() < kCodeLength || !checkDataUsable(code)) return toast(LL("juntuanidcuowu"));
    search(code);
}

// One that has been dissolved leaves the list.
void UnionTableView::search(const std::string& code) {
    const auto onGone = [this, code] {
        std::erase_if(rows, [&code](const UnionElemData& row) { return row.code == code; });
        reloadKeepingPlace();
    };
    ITools::getInstance()->call("searchGuild", NetForm::ofPlayer().add("code", code), this,
                                [this](const Json::Value& result) { showFound(jsonMember(result, "guild")); },
                                {.onFailure = onGone});
}

int UnionTableView::rowOf(const std::string& code) const {
    const auto row = std::ranges::find(rows, code, &UnionElemData::code);
    return row == rows.end() ? kNoItem : static_cast<int>(row - rows.begin());
}

void UnionTableView::showFound(const Json::Value& guild) {
    int row = rowOf(jsonText(guild, "code"));
    if (row == kNoItem) {
        row = itemCount();
        rows.emplace_back();
    }
    rows[row].loadJson(guild);
    rows[row].apply = appliedCodes.contains(rows[row].code);
    reloadFromStart();
    scrollToItem(row);
    select(row);
    showCondition();
}

// --- joining and founding ---------------------------------------------------------

void UnionTableView::apply() {
    const int row = selectedIndex();
    if (row == kNoItem) return toast(LL("wghksq"), News::good);
    const std::string code = rows[row].code;
    ITools::getInstance()->call("applyJoinGuild", NetForm::ofPlayer().add("code", code), this,
                                [this, code](const Json::Value& result) {
                                    if (jsonInt(result, "status") == 1) return openHall(result);
                                    openScreen(createRef<ApplyGuildLayer>());
                                    markApplied(code);
                                },
                                {.onFailure = [this, code] { lookForOwnGuild([this, code] { search(code); }); }});
}

// One that he has applied for may have accepted him since.
void UnionTableView::lookForOwnGuild(const std::function<void()>& whenNone) {
    const auto onReply = [this, whenNone](const Json::Value& result) {
        if (jsonBool(result, "hasGuild")) return openHall(result);
        if (whenNone) whenNone();
    };
    ITools::getInstance()->call("getMyGuildInfo", NetForm::ofPlayer(), this, onReply);
}

void UnionTableView::markApplied(const std::string& code) {
    appliedCodes.insert(code);
    const int row = rowOf(code);
    if (row == kNoItem) return;
    rows[row].apply = true;
    refreshItem(row);
}

void UnionTableView::childCallBack(Json::Value founding) {
    const std::string name = jsonText(founding, "name");
    if (const char* fault = faultOf(name)) return toast(LL(fault));
    const NetForm form = NetForm::ofPlayer().add("name", name).add("badge", jsonInt(founding, "badge"));
    const auto onFounded = [this](const Json::Value& result) {
        if (jsonMember(result, "gold").isInt()) history->setGold(jsonInt(result, "gold"));
        openHall(result);
    };
    ITools::getInstance()->call("createGuild", form, this, onFounded, {.onFailure = [this] { lookForOwnGuild(); }});
}

void UnionTableView::openHall(const Json::Value& result) {
    openScreen(UnionMainLayer::create(result));
    removeFromParent();
}
