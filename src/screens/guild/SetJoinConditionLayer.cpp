/*
 * Edits the three conditions for joining a guild: the kind of admission, the lowest level and a
 * notice. init copies them out of the guild's data into joinType, step and notice, and the
 * controls change only these copies. The level is kept as a step and turned into a level for
 * display and for the report. The notice is typed in a SetGuildNoticeLayer, which answers through
 * childCallBack. Nothing leaves the layer until clickConfirmMenu sends all three to the opener,
 * which has to close it.
 */
#include "screens/guild/SetJoinConditionLayer.h"

#include "screens/guild/GuildRoom.h"
#include "screens/guild/SetGuildNoticeLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/Sliders.h"

namespace {

// Steps run from 0 to 17 and mean the levels 15, 20, 25 and so on. Step 17 would be 15 + 5 * 17 =
// 100 and is cut to 99, so the four numbers have to be changed together.
constexpr int kFirstLevel = 15, kLevelsAStep = 5, kHighestLevel = 99, kLastStep = 17;
constexpr const char* kJoinTypes[] = {"ziyoujiaru", "shenhejiaru", "bukejiaru"};
constexpr float kLevelX = 460;

std::string partPicture(const char* name) { return Fmt("img_ui/guild/guild/sub_interface/%s.png", name); }

} // namespace

// Rounds up to the next step: 15 gives 0, 17 gives 1 and so level 20, and 99 gives 16.8 and so 17,
// which levelOfStep turns back into 99. Multiples of five below 15 give negative steps and also
// come back unchanged: 10 gives -1, and 0 gives -3.
int SetJoinConditionLayer::stepOfLevel(int level) {
    return static_cast<int>(std::ceil(static_cast<float>(level - kFirstLevel) / kLevelsAStep));
}

int SetJoinConditionLayer::levelOfStep(int step) { return std::min(kFirstLevel + kLevelsAStep * step, kHighestLevel); }

bool SetJoinConditionLayer::init(EventDelegate* opener, const Json::Value& guildData) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    guild = guildData;
    notice = jsonText(guild, "conditionNotice");
    // Key 0 holds the lowest level and key 2 the kind of admission. A missing key reads as 0,
    // which means step -3 and the first kind. The map is a copy, so reading it this way adds
    // nothing to the guild's data.
    std::map<int, int> condition = jsonIds(jsonMember(guild, "conditionArr"));
    joinType = condition[2];
    step = stepOfLevel(condition[0]);

    Sprite* frame = addGuildDialog(this, partPicture("frame_2").c_str(), partPicture("text_4").c_str());
    const Size size = frame->getContentSize();
    Sprite* panel = addPicture(frame, partPicture("cont_5"), {size.width / 2, size.height - 50}, kAtTop);
    addJoinTypes(panel);
    const float top = panel->getContentSize().height - 68;
    addGuild(panel, top);
    addLevel(panel, top);
    addNotice(frame, panel);
    addButton(frame, "confirm", {.picture = kRedButton, .captionPicture = "img_ui/text/text14.png"},
              {size.width / 2, 35}, [this] { clickConfirmMenu(); });
    return true;
}

// --- building ---------------------------------------------------------------------

// The chosen one is disabled, and has the tick.
void SetJoinConditionLayer::addJoinTypes(Sprite* panel) {
    const float top = panel->getContentSize().height;
    const Label* caption =
        addLabel(panel, LL("jiaruleixing"), {.size = 22, .color = kGuildText, .anchor = kAtTopLeft}, {24, top - 24});
    // The first choice starts to the right of the caption, whatever its length in the current
    // language.
    float x = caption->getContentSize().width + 64;
    for (int type = 0; type < std::ssize(kJoinTypes); ++type) {
        Sprite* holder = addPicture(panel, partPicture("cont_3"), {x, top - 16}, kAtTopLeft);
        // The picture for a disabled button is the ticked one, so disabling a button is all it
        // takes to show it as chosen.
        const ButtonLook look{.picture = partPicture("cont_2"),
                              .pressedPicture = partPicture("cont_2_on"),
                              .disabledPicture = partPicture("cont_2_on"),
                              .press = Press::none};
        PictureButton* button = addButton(holder, Fmt("addTypeMenu%d", type + 1), look, {29, middleOf(holder).y},
                                          [this, type] { clickAddTypeMenu(type); });
        button->setEnabled(type != joinType);
        // Added in the order of the types, because clickAddTypeMenu uses the place in this vector
        // as the type.
        typeButtons.push_back(button);
        addLabel(holder, LL(kJoinTypes[type]), {.size = 16, .anchor = kAtLeft}, {56, middleOf(holder).y});
        x += 146;
    }
}

void SetJoinConditionLayer::addGuild(Sprite* panel, float top) {
    addPicture(panel, guildBadgePicture(jsonInt(guild, "iBadge")), {24, top}, kAtTopLeft)->setScale(0.8f);
    const int level = jsonLevel(guild, "iLv");
    const std::string lines[] = {
        jsonText(guild, "nameS"), Fmt("%s: %d", LL("dengji"), level),
        Fmt("%s: %d/%d", LL("chengyuan"), jsonInt(guild, "iMemberNum"), guildCapsOf(level).members)};
    float y = top;
    for (const std::string& line : lines) {
        // Compares addresses, not texts: it is true only for the first element of the array, the
        // name, which gets the larger font, its own colour and a wider gap below.
        const bool isName = &line == lines;
        const Label* label =
            addLabel(panel, line,
                     {.size = isName ? 16.0f : 14.0f, .color = isName ? kGuildName : kGuildText, .anchor = kAtTopLeft},
                     {104, y});
        y -= label->getContentSize().height + (isName ? 6 : 4);
    }
}

void SetJoinConditionLayer::addLevel(Sprite* panel, float top) {
    levelLabel = addLabel(panel, "",
                          {.size = 18, .color = {197, 173, 128}, .outline = Color4B(34, 29, 1, 255), .anchor = kAtTop},
                          {kLevelX, top});
    levelLabel->setName("enableAddLvLab");
    // The label is created empty, so its text has to be set before its height is used to place the
    // slider.
    showLevel();
    const float y = top - levelLabel->getContentSize().height - 24;
    slider = addSlider(
        panel, "level",
        {.track = partPicture("bar_1"), .filling = partPicture("bar_2"), .ball = "img_ui/actor_info/menu_btn103.png"},
        {kLevelX, y}, [this](int value) {
            PlayEffect(kClickSound);
            step = value;
            showLevel();
        });
    // The slider counts steps, not percents. Its range has to be set before its value, so that the
    // value is taken on the scale of 0 to 17.
    slider->setMaxPercent(kLastStep);
    slider->setPercent(step);
    addButton(panel, "lower", {.picture = "img_ui/actor_info/menu_btn102.png", .press = Press::tint}, {314, y},
              [this] { clickOperationMenu(-1); });
    addButton(panel, "higher", {.picture = "img_ui/actor_info/menu_btn101.png", .press = Press::tint}, {606, y},
              [this] { clickOperationMenu(1); });
}

void SetJoinConditionLayer::addNotice(Sprite* frame, Sprite* panel) {
    // The panel is anchored at its top, so its position less its height is its lower edge, and the
    // notice box hangs directly below it.
    const float top = panel->getPositionY() - panel->getContentSize().height;
    Sprite* box = addPicture(frame, partPicture("cont_4"), {middleOf(frame).x, top}, kAtTop);
    addPicture(frame, partPicture("icon_2"), {20, top + 18}, kAtLeft);
    noticeLabel = addLabel(box, notice, {.size = 18, .color = kGuildText, .anchor = kAtTopLeft, .width = 624},
                           {10, box->getContentSize().height - 22});
    addButton(panel, "edit", {.picture = partPicture("btn_2"), .anchor = kAtBottomRight},
              {panel->getContentSize().width - 2, 4},
              [this] { openScreen(SetGuildNoticeLayer::create(this, jsonText(guild, "conditionNotice"))); });
}

// --- choosing ---------------------------------------------------------------------

void SetJoinConditionLayer::clickAddTypeMenu(int type) {
    joinType = type;
    for (int i = 0; i < std::ssize(typeButtons); ++i) typeButtons[i]->setEnabled(i != joinType);
}

void SetJoinConditionLayer::clickOperationMenu(int change) {
    const int wanted = step + change;
    // A step below 0, from a level under 15, may be raised one by one but never lowered: from -3 a
    // tap on "higher" gives -2, level 5, while "lower" does nothing. Checking wanted < 0 alone
    // would block both.
    if (wanted > kLastStep || (change < 0 && wanted < 0)) return;
    step = wanted;
    slider->setPercent(step);
    showLevel();
}

void SetJoinConditionLayer::showLevel() { levelLabel->setString(Fmt("%s %d", LL("kjrdjzdj"), levelOfStep(step))); }

// Takes the text only if it passes inspectStringLegality; otherwise the editor stays open with
// what was typed. The editor leaves its closing to this method. The text is kept and shown here,
// but not sent yet.
void SetJoinConditionLayer::childCallBack(Json::Value report, Node* editor) {
    const std::string text = jsonText(report, "notice");
    if (jsonText(report, "type") != "setNotice" || !inspectStringLegality(text, 0, kLongestGuildNotice)) return;
    if (editor) editor->removeFromParent();
    notice = text;
    noticeLabel->setString(notice);
}

void SetJoinConditionLayer::clickConfirmMenu() {
    Json::Value report;
    report["type"] = "setJoinCon";
    // The digits in con0 and con2 are the keys under which init found the two values in
    // conditionArr.
    report["con0"] = levelOfStep(step);
    report["con2"] = joinType;
    report["noticeS"] = notice;
    // UnionMainLayer removes the sender while it handles this report, so the layer must be held
    // until the call returns.
    const RefPtr<Node> keep(this);
    if (EventDelegate* opener = delegate) opener->childCallBack(report, this);
}
