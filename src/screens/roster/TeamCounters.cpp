/*
 * Builds the row of counters above a team and keeps it up to date: team size, cost, demanded arms
 * and demanded grades. The mode's rules decide once, in init(), which parts are visible. After
 * that show() only rewrites texts and colours for the team it is given, so it has to be called
 * again after each change of the team.
 */
#include "screens/roster/TeamCounters.h"

#include "model/TeamCost.h"
#include "screens/roster/DemandedArms.h"
#include "screens/roster/RosterEntries.h"
#include "screens/roster/RosterMode.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kCounterBox = "img_ui/title/cont1.png";
constexpr float kMiddle = 23, kMargin = 18, kBoxPadding = 10, kCostBoxShift = 177, kArmsBoxWidening = 60;
constexpr std::string_view kGradeLetters = "DCBAS";
constexpr Color4B kMetColor{242, 121, 42, 255}, kUnmetColor{166, 166, 166, 255};

} // namespace

bool TeamCounters::init(int mode, bool showCost) {
    if (!Node::init()) return false;
    const RosterRules& rules = rosterRules(mode);
    const bool picksTeam = rules.has(kPicksTeam);
    most = rules.teamLimit();
    limitsGrades = rules.limitsGradesNow();
    // May be null. The arms box is then built without names, and its count stays blank.
    war = currentWar();

    Sprite* caption = addPicture(this, "img_ui/title/text3.png", {kMargin, kMiddle}, kAtLeft);
    const float countX = kMargin + caption->getContentSize().width + kMargin;
    count = addLabel(this, "", {.anchor = kAtLeft}, {countX, kMiddle});
    count->setName("dispatchNumLab");
    // Hidden instead of left out, because show() writes to the count in every mode.
    caption->setVisible(picksTeam);
    count->setVisible(picksTeam);

    const Vec2 boxPlace{countX + kCostBoxShift, kMiddle};
    // The box is built even when it is not to be seen, since show() sets its label without a
    // check.
    addCostBox(boxPlace, showCost && picksTeam && !rules.has(kHidesCost) && !ignoresTeamCost(mode));
    addArmsBox(boxPlace, mode == kArmsChallengeRoster);
    // The box is placed by its middle. Half its width to the left is its edge, where the grades
    // begin.
    if (limitsGrades) addGradeMarks(boxPlace - Vec2(uiPicture(kCounterBox)->getContentSize().width / 2, 0));
    // Must come after the boxes and marks, whose labels it fills. It starts the row off with an
    // empty team.
    show({});
    return true;
}

void TeamCounters::addCostBox(const Vec2& place, bool shown) {
    Sprite* box = addPicture(this, kCounterBox, place);
    box->setName("costBox");
    box->setVisible(shown);
    const Size size = box->getContentSize();
    addPicture(box, "img_ui/actor_info/0_0049_icon_cost1.png", {0, size.height / 2});
    cost = addLabel(box, "", {.size = 16, .anchor = kAtRight}, {size.width - kBoxPadding, size.height / 2});
    cost->setName("valueNumLab");
}

void TeamCounters::addArmsBox(const Vec2& place, bool shown) {
    Node* box = Node::create();
    box->setName("armsBox");
    // Only the ground picture is widened; the box takes the same size, so the labels are laid out
    // against the wider one.
    Sprite* ground = addPicture(box, kCounterBox, {}, kAtBottomLeft);
    const Size size{ground->getContentSize().width + kArmsBoxWidening, ground->getContentSize().height};
    ground->setContentSize(size);
    box->setContentSize(size);
    uiAdd(this, box, place)->setVisible(shown);

    const std::string names = war ? demandedClassNames(*war) : "";
    addLabel(box, names, {.size = 16, .anchor = kAtLeft}, {kBoxPadding, size.height / 2})->setName("armsNameLab");
    arms = addLabel(box, "", {.size = 16, .anchor = kAtRight}, {size.width - kBoxPadding, size.height / 2});
    arms->setName("armsNumLab");
}

// The grades that this week's team must have.
void TeamCounters::addGradeMarks(const Vec2& place) {
    constexpr float kStep = 22;
    const TextLook look{.size = 16, .color = {242, 242, 242}, .anchor = kAtLeft};
    Label* caption = addLabel(this, LL("benzhoucc"), look, place);
    caption->setName("benzhoucc");
    const Size size = caption->getContentSize();
    for (int index = 0; index < kFormationPlaces; ++index) {
        // The first letter stands one step, 22, behind the end of the caption, the second 44, and
        // so on.
        const Vec2 at{size.width + kStep * (index + 1), size.height / 2};
        // The grade is an index into the letters: 0 gives D and 4 gives S. Clamping keeps other
        // numbers inside the string, so 7 also gives S and -1 gives D.
        const int grade = std::clamp<int>(entryOf(history->heroLimitList, index), 0, kGradeLetters.size() - 1);
        grades[index] = {addLabel(caption, {kGradeLetters[grade]}, {.size = 16}, at),
                         addLabel(caption, "_", {.size = 16, .color = {242, 121, 42}}, at)};
        grades[index].letter->setName(Fmt("teamType%d", index));
    }
}

void TeamCounters::show(const std::map<int, int>& team) {
    count->setString(Fmt("%d/%d", static_cast<int>(team.size()), most));
    int total = 0;
    // Each hero in the team must be one that rosterGeneral() can find, as the result is used
    // unchecked.
    for (const auto& [place, heroId] : team) total += rosterGeneral(heroId)->getActorCost();
    cost->setString(Fmt("%d/%d", total, kMostTeamCost));
    if (war) arms->setString(Fmt("%d/%d", demandedArmsIn(team, *war), war->armsLimit));
    if (!limitsGrades) return;
    // Holds the indices of the demands that are met, which match those of the marks. A met grade
    // gets its underline and the bright colour, an unmet one turns grey.
    const std::set<int> met = metGradeLimits(team);
    for (int index = 0; index < kFormationPlaces; ++index) {
        grades[index].mark->setVisible(met.count(index));
        grades[index].letter->setTextColor(met.count(index) ? kMetColor : kUnmetColor);
    }
}
