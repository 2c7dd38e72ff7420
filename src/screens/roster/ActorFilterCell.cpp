/*
 * Lays out the roster's filter as rows of switches and reads them back as a filter. groups()
 * describes the rows; addGroup makes a button for each choice and files it in m_mapGroupButtons by
 * group and value. From then on switched() and getFilterCondition() work from that map alone. Each
 * group begins with a switch for the whole group, filed under kWholeGroup, and switched() relies
 * on finding it there.
 */
#include "screens/roster/ActorFilterCell.h"

#include "data/ChessData.h"
#include "screens/roster/FilterMenuSprite.h"
#include "screens/roster/RosterMode.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kTitleX = 18, kFirstButtonX = 162, kButtonStep = 104, kRowStep = 50;
constexpr float kWideSpacing = 12;
constexpr int kButtonsOfARow = 6;
constexpr int kStages = 7, kCamps = 4;
constexpr Color3B kOffColor{136, 146, 173};

// A text, or the numbers of the two pictures that say it.
struct Choice {
    // Left at its default, the choice stands for its whole group.
    int value = kWholeGroup;
    // If empty, makeFace draws the pictures instead.
    std::string text{};
    int offPicture = 0, onPicture = 0;
    bool isSpaced = false;
};

const Choice kAll{.offPicture = 18, .onPicture = 16};

std::vector<Choice> stageChoices() {
    std::vector<Choice> choices{kAll};
    for (int stage = 1; stage <= kStages; ++stage) choices.push_back({stage, std::to_string(stage) + LL("jieduan")});
    return choices;
}

std::vector<Choice> campChoices() {
    std::vector<Choice> choices{kAll};
    for (int camp = 1; camp <= kCamps; ++camp)
        choices.push_back({.value = camp, .text = LL(Fmt("actorpower%d", camp).c_str()), .isSpaced = true});
    return choices;
}

std::vector<Choice> jobClassChoices() {
    std::vector<Choice> choices{kAll};
    // Only classes marked for display get a switch. Its value is the class's cid, not its key in
    // the table.
    for (const auto& [place, jobClass] : vxData->m_mOccupationType)
        if (jobClass->install_display == 1) choices.push_back({jobClass->cid, jobClass->name + LL("xi")});
    return choices;
}

// Rounds up: 6 buttons give 11 / 6 = 1 row, and 7 give 12 / 6 = 2.
int rowsFor(int buttons) { return (buttons + kButtonsOfARow - 1) / kButtonsOfARow; }

// squeeze: of the ground's width; the caption keeps its own.
Sprite* makeFace(const Choice& choice, bool on, float squeeze) {
    Sprite* ground = uiPicture(on ? "img_ui/actor_info/menu_btn21.png" : "img_ui/actor_info/menu_btn20.png");
    ground->setScaleX(squeeze);
    Sprite* face = Sprite::create();
    // The size after squeezing, so that middleOf(face) is the middle of the narrowed ground. The
    // face itself is not scaled, which leaves the caption its width.
    face->setContentSize(ground->getBoundingBox().size);
    addCentred(face, ground);
    if (choice.text.empty()) {
        addPicture(face, Fmt("img_ui/text/text%d.png", on ? choice.onPicture : choice.offPicture), middleOf(face));
        return face;
    }
    const TextLook look = on ? TextLook{} : TextLook{.color = kOffColor, .outline = Color4B::BLACK};
    const float spacing = choice.isSpaced ? kWideSpacing : 0; // follows the last letter too
    // Moved right by half the spacing, 6 for 12, because the gap after the last letter would
    // otherwise push the visible text off centre to the left.
    addLabel(face, choice.text, look, middleOf(face) + Vec2(spacing / 2, 0))->setLetterSpacing(spacing);
    return face;
}

// With no selections at all everything starts on. If there are some, a group missing from them
// starts off, because getFilterCondition leaves out a group with nothing on.
bool startsOn(const RosterFilter& selections, int group, int value) {
    const auto values = selections.find(group);
    if (values == selections.end()) return selections.empty();
    // An entry for the whole group turns on each of its values, even one without an entry of its
    // own.
    return entryOf(values->second, kWholeGroup) != 0 || entryOf(values->second, value) != 0;
}

} // namespace

struct ActorFilterCell::Group {
    FilterGroup number;
    const char* title;
    float y; // in a cell of the least height
    std::vector<Choice> choices;
};

std::vector<ActorFilterCell::Group> ActorFilterCell::groups() {
    const Choice mainRole{.value = 1, .text = LL("zhujiang"), .isSpaced = true};
    const Choice viceRole{.value = 2, .text = LL("fujiang"), .isSpaced = true};
    return {
        {kGenderGroup, "img_ui/text/text15.png", 339, {kAll, {1, "", 5, 8}, {2, "", 17, 9}}},
        {kRoleGroup, "img_ui/text/text10_2.png", 283, {kAll, mainRole, viceRole}},
        {kCampGroup, "img_ui/text/text10_1.png", 283, campChoices()},
        {kGradeGroup, "img_ui/text/text10.png", 227, {kAll, {5, "S"}, {4, "A"}, {3, "B"}, {2, "C"}, {1, "D"}}},
        {kStageGroup, "img_ui/text/text11.png", 171, stageChoices()},
        {kJobClassGroup, "img_ui/text/text12.png", 115, jobClassChoices()},
    };
}

float ActorFilterCell::height() {
    // The least height holds three rows of classes; of the table's, a row's worth is taken to be hidden.
    constexpr int kRowsThatFit = 3;
    // Takes the larger of the estimate and the rows really needed. With 20 classes, all displayed,
    // there are 21 buttons: the estimate is 4 - 1 = 3, the need is 4, and the one row too many
    // makes the cell 360 + 50 = 410 high.
    const int rows = std::max(rowsFor(vxData->m_mOccupationType.size() + 1) - 1,
                              rowsFor(static_cast<int>(jobClassChoices().size())));
    return kLeastHeight + kRowStep * static_cast<float>(std::max(rows - kRowsThatFit, 0));
}

bool ActorFilterCell::init(const RosterFilter& selections) {
    for (const Group& group : groups()) addGroup(group, selections);
    return true;
}

void ActorFilterCell::addGroup(const Group& group, const RosterFilter& selections) {
    // Height beyond the least lifts all rows alike, which makes room at the bottom, where the job
    // classes wrap.
    Node* row = uiAdd(this, Node::create(), {0, group.y + height() - kLeastHeight});
    // The camp row has the same y as the role row and would cover it. Though hidden, its switches
    // exist and still count in getFilterCondition.
    row->setVisible(group.number != kCampGroup);
    addPicture(row, group.title, {kTitleX, 0}, kAtLeft);

    // Only the job classes wrap: another row that is too long makes its buttons narrower.
    const int count = static_cast<int>(group.choices.size());
    // The stages have 8 choices, so they get 8 columns and a squeeze of 6 / 8 = 0.75. A row with
    // fewer than 6 keeps the full width.
    const int columns = group.number == kJobClassGroup ? kButtonsOfARow : std::max(count, kButtonsOfARow);
    const float squeeze = static_cast<float>(kButtonsOfARow) / static_cast<float>(columns);
    for (int place = 0; place < count; ++place) {
        const Choice& choice = group.choices[place];
        // Number and value are copied, because the group is gone by the time a button is tapped.
        FilterMenuSprite* button = FilterMenuSprite::create(
            makeFace(choice, false, squeeze), makeFace(choice, true, squeeze),
            [this, number = group.number, value = choice.value](Ref*) { switched(number, value); });
        // Counted in full-width steps from the first button's middle. At a squeeze of 0.75 place 0
        // gives 0.5 * 0.75 - 0.5 = -0.125, so x = 162 - 13 = 149: the narrower button still begins
        // at the left edge of the row.
        const float column = (static_cast<float>(place % columns) + 0.5f) * squeeze - 0.5f;
        uiAdd(row, button, {kFirstButtonX + kButtonStep * column, -kRowStep * static_cast<float>(place / columns)});
        button->setName(Fmt("filter%d_%d", static_cast<int>(group.number), choice.value));
        button->setIsSelect(startsOn(selections, group.number, choice.value));
        m_mapGroupButtons[group.number][choice.value] = button;
    }
}

void ActorFilterCell::switched(int group, int value) {
    PlayEffect(kClickSound);
    const std::map<int, FilterMenuSprite*>& buttons = m_mapGroupButtons[group];
    FilterMenuSprite* all = buttons.at(kWholeGroup);
    if (value == kWholeGroup) {
        // The others follow the switch of the whole group, whether it is now on or off.
        for (const auto& [other, button] : buttons) button->setIsSelect(all->getIsSelected());
        return;
    }
    // The whole group is on exactly when all its other switches are. Its own switch is left out of
    // the test, or once off it could not come on again this way.
    all->setIsSelect(std::all_of(buttons.begin(), buttons.end(), [all](const auto& other) {
        return other.second == all || other.second->getIsSelected();
    }));
}

RosterFilter ActorFilterCell::getFilterCondition() const {
    RosterFilter condition;
    for (const auto& [group, buttons] : m_mapGroupButtons)
        for (const auto& [value, button] : buttons)
            if (button->getIsSelected()) condition[group][value] = 1;
    return condition;
}
