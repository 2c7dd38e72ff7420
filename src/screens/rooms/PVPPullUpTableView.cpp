/*
 * Fills a drop-down list with the values of one room option and hands the tapped value to its
 * owner. An option is a map from value to text, so its rows stand in rising order of value. The
 * list has no rows until reloadDataByIndex copies the map's keys into values; the cells then turn
 * a row into a value and look up its text.
 */
#include "screens/rooms/PVPPullUpTableView.h"

#include "ui/kit/Kit.h"

namespace {

constexpr ListLook kList{.view = {143, 44}, .cell = {143, 24}};
constexpr int kFirstWar = 4000, kLastWar = 4005;
constexpr int kMostObservers = 5;

using Texts = std::map<int, std::string>;

Texts ranks() {
    Texts texts{{kAnyValue, LL("wu")}};
    // Ranks that share a limit fold into one row, which keeps the last name.
    for (const auto& [rank, division] : vxData->m_mGloryRankReward) texts[division->limit] = division->name;
    return texts;
}

Texts wars() {
    Texts texts{{kAnyValue, LL("suiji")}};
    // Both ends count, and an id without data gets no row.
    for (int id = kFirstWar; id <= kLastWar; ++id)
        if (const NetWarInfo* war = vxData->m_mNetWarInfo[id]) texts[id] = war->name;
    return texts;
}

Texts observers() {
    Texts texts{{kAnyValue, LL("wushezhi")}};
    // 0 is a choice of its own, apart from kAnyValue: the rows are -1, 0, 1, 2, 3, 4, 5.
    for (int count = 0; count <= kMostObservers; ++count) texts[count] = std::to_string(count);
    return texts;
}

class PVPPullUpCell : public ListCell {
public:
    using ListCell::init;
    bool init(std::function<std::string(int)> textOfRow) {
        if (!ListCell::init()) return false;
        textOf = std::move(textOfRow);
        text =
            addLabel(this, "", {.size = 16, .color = {220, 220, 220}}, {kList.cell.width / 2, kList.cell.height / 2});
        return true;
    }
    void show(int index) override { text->setString(textOf(index)); }

private:
    std::function<std::string(int)> textOf;
    Label* text = nullptr;
};

} // namespace

Texts textsOfOption(int option) {
    return option == kRankOption ? ranks() : option == kWarOption ? wars() : observers();
}

bool PVPPullUpTableView::init(Chosen hearChoice) {
    if (!ListLayer::init()) return false;
    onChosen = std::move(hearChoice);
    ground = addPicture(this, "img_ui/pvpMain/roomPull.png", {});
    addList(ground, kList, {(ground->getContentSize().width - kList.view.width) / 2, 2});
    return true;
}

void PVPPullUpTableView::reloadDataByIndex(int option) {
    // Changed together with values and before the reload: the cells look up a key from values in
    // the map of shownOption, and at() throws if the two belong to different options.
    shownOption = option;
    values.clear();
    for (const auto& [value, text] : textsOfOption(option)) values.push_back(value);
    reloadFromStart();
}

ListCell* PVPPullUpTableView::makeCell() {
    return createRef<PVPPullUpCell>(
        [this](int index) { return textsOfOption(shownOption).at(values[static_cast<size_t>(index)]); });
}

// It takes every touch while it is shown: one beside it only closes it.
bool PVPPullUpTableView::onTouchBegan(Touch* touch, Event*) {
    // Kept from the start of the touch, so that a finger put down inside and lifted outside does
    // not close the list.
    beganInside = isTouched(ground, touch);
    return isVisible();
}

void PVPPullUpTableView::onTouchEnded(Touch*, Event*) {
    if (!beganInside) setVisible(false);
}
