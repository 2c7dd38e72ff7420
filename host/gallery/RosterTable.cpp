// The roster's table with all the marks that a card can carry, and its filter.
#include "data/GameIds.h"
#include "host/gallery/Gallery.h"
#include "screens/roster/ActorFilterTableView.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/ActorListTableView.h"

namespace {

using Mark = void (*)(ActorListData&);

// The marks go to the first cards, one each.
Gallery::State marked(const char* caption, int mode, std::vector<Mark> marks) {
    // The lambda is kept in the returned state, so it holds its own copies of mode and marks; this
    // function's parameters are gone by the time it runs.
    return Gallery::screen(caption, [mode, marks] {
        // Both are set ahead of create, so the roster is built with them in place. They are not
        // put back afterwards.
        history->battleType = kNoBattle;
        history->curWarId = 101;
        ActorListLayer* roster = ActorListLayer::create(mode, true, 0);
        ActorListTableView* table = roster->getTable();
        // Mark n goes to element n, and an index for which the table gives null is skipped, so a
        // short roster shows fewer marks.
        for (int index = 0; index < std::ssize(marks); ++index)
            if (ActorListData* entry = table->getDataElemByIndex(index)) marks[index](*entry);
        // The entries were changed after the table was made, so it must be reloaded to show the
        // marks.
        table->reloadKeepingPlace();
        return roster;
    });
}

// The first state spreads seven marks over elements 0 to 6, the second marks only element 0. The
// lambdas capture nothing, which is what lets them convert to the plain function pointer Mark.
const Gallery::Page kTable(
    "ActorListTableView",
    {marked("标记", kStageRoster,
            {[](ActorListData& entry) { entry.fixHid = 1; }, [](ActorListData& entry) { entry.avoidHid = true; },
             [](ActorListData& entry) { entry.selected = ActorListData::kShownOnly; },
             [](ActorListData& entry) { entry.isRecruit = true; }, [](ActorListData& entry) { entry.isDead = true; },
             [](ActorListData& entry) { entry.greatHero = true; },
             [](ActorListData& entry) { entry.collection = true; }}),
     marked("派遣中", kHangUpRoster, {[](ActorListData& entry) { entry.defensiveId = 1; }})});

Gallery::State filter(const char* caption, RosterFilter selections) {
    return Gallery::screen(caption, [selections] { return ActorFilterTableView::create(nullptr, selections); });
}

// A filter maps a group to its chosen options, each with the value 1: the grade group here has
// options 4 and 5 on. An empty filter chooses nothing.
const Gallery::Page kFilter("ActorFilterTableView",
                            {filter("全部", {}), filter("部分", {{kGenderGroup, {{2, 1}}},
                                                                 {kGradeGroup, {{4, 1}, {5, 1}}},
                                                                 {kStageGroup, {{kWholeGroup, 1}}},
                                                                 {kJobClassGroup, {{6, 1}, {9, 1}}},
                                                                 {kRoleGroup, {{1, 1}}}})});

} // namespace
