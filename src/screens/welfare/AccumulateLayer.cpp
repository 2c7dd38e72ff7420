/*
 * Fills a hub panel with the day's tasks and the chests that their points open. refresh reads the
 * hub's state into day, filters and orders the tasks, and then redraws; the cells and the chest
 * bar take what they show of the player's progress from day. A tap on a chest either previews its
 * goods or sends a claim, whose callback redraws the chests and the score but not the rows. A tap
 * on a task's button jumps to where the task is done and closes the hub.
 */
#include "screens/welfare/AccumulateLayer.h"

#include "screens/welfare/AccumulateShowReward.h"
#include "screens/welfare/TaskPlaces.h"
#include "ui/kit/ChestBar.h"
#include "ui/kit/Kit.h"

namespace {

const SignsInPanel<AccumulateLayer> kPanel("Accumulate",
                                           {{kWelfareHub, ActivityType::dailyScore, {"getScoreActivity"}}});

constexpr Size kRow{604, 65};
constexpr Color3B kGrey{136, 146, 173};
constexpr float kBarX = 121;

std::string picture(const char* name) { return Fmt("img_ui/recharge/fuli/%s.png", name); }

class AccumulateCell : public ListCell {
public:
    using ListCell::init;
    bool init(AccumulateLayer* list) {
        panel = list;
        Sprite* ground = addPicture(this, picture("pannel1_2"), {302, 37});
        const Size size = ground->getContentSize();
        const float middle = size.height / 2;
        icon = addCentred(addPicture(ground, picture("icon3_2"), {40, middle}), uiPicture("img/achievement/1.png"));
        icon->setScale(0.8f);
        title = addLabel(ground, "", {.size = 16, .color = kGrey}, {260, 32});
        const ButtonLook look{.picture = "img_ui/city_battle/btn_4_2.png",
                              .caption = LL("quwancheng"),
                              .text = {.size = 16},
                              .anchor = kAtRight};
        // The task is looked up by getIndex() at the moment of the tap, because init runs before
        // show has given the cell a row.
        goButton = addButton(ground, "menuSp", look, {size.width - 10, middle},
                             [this] { panel->getClickByCell(panel->getCellDataByIndex(getIndex()).type); });
        doneMark = addPicture(ground, picture("text_2"), {size.width - 25, middle}, kAtRight);
        points = addLabel(ground, "", {.size = 14, .color = {212, 184, 131}, .anchor = kAtRight},
                          {size.width - 155, middle});
        return true;
    }

    void show(int row) override {
        const AccumulatePointData& task = panel->getCellDataByIndex(row);
        title->setString(task.name);
        // A type below 1 falls back to the first picture: type 0 gives 1.png, type 7 gives 7.png.
        uiSetPicture(icon, Fmt("img/achievement/%d.png", std::max(task.type, 1)));
        const bool isOpen = task.status == 0;
        doneMark->setVisible(!isOpen);
        goButton->setVisible(isOpen);
        points->setVisible(isOpen);
        // Relies on refresh having erased the tasks without an entry in the table; one left in the
        // list would dereference null here.
        points->setString(Fmt("%s: %d", LL("huoyuedu"), vxData->m_mScoreActivity[task.id]->pts));
    }

private:
    AccumulateLayer* panel = nullptr;
    Sprite* icon = nullptr;
    Label* title = nullptr;
    PictureButton* goButton = nullptr;
    Sprite* doneMark = nullptr;
    Label* points = nullptr;
};

} // namespace

// Builds the nodes without any data. refresh can only run after this, since updateBoxShow writes
// to titleNum and boxes.
bool AccumulateLayer::init() {
    if (!ListLayer::init()) return false;
    Sprite* board = addPicture(this, picture("pannel1_1"), {0, 174}, kAtBottomLeft);
    const float middle = middleOf(board).y;
    addPicture(board, picture("text_1"), {37, middle}, kAtLeft);
    boxes = uiAdd(board, ChestBar::create([this](int box) { tapBox(box); }), {kBarX, middle});
    Sprite* plate = addPicture(board, picture("pannel_1"), {board->getContentSize().width - 46, 7}, kAtBottomRight);
    titleNum = addLabel(plate, "", {.size = 14, .color = kGrey}, middleOf(plate));
    addList(this, {.view = {kRow.width, 165}, .cell = kRow}, {0, 2});
    return true;
}

// Tasks for a higher level wait; what is done comes last.
void AccumulateLayer::refresh(ActiveElemData&, const HubState& state) {
    day = DailyScore::read(state.result);
    // A task goes if the table does not know it or its level is above the player's: at level 10 a
    // task of level 10 stays and one of level 11 is erased.
    std::erase_if(day.tasks, [](const AccumulatePointData& task) {
        const ScoreActivityListData* known = vxData->m_mScoreActivity[task.id];
        return !known || history->getMasterLv() < known->level;
    });
    // The type is taken from the table, as the cells choose their picture and their jump by it.
    // This has to follow the erasing, which guarantees that the entry exists.
    for (AccumulatePointData& task : day.tasks) task.type = vxData->m_mScoreActivity[task.id]->type;
    // Stable, so that both groups keep their order: tasks A, B, C, D with status 1, 0, 0, 2 become
    // B, C, A, D.
    std::stable_partition(day.tasks.begin(), day.tasks.end(),
                          [](const AccumulatePointData& task) { return task.status == 0; });
    reloadFromStart();
    updateBoxShow();
}

void AccumulateLayer::updateBoxShow() {
    titleNum->setString(Fmt("%s:%d", LL("leijijifen"), day.score));
    std::vector<ChestBar::Chest> chests;
    for (const auto& [box, threshold] : day.thresholds) {
        using enum ChestBar::State;
        // Opened is tested before reached, so a box that is both is shown as opened and does not
        // count as ready below.
        chests.push_back({threshold, day.isOpened(box) ? opened : day.isReached(box) ? ready : locked});
    }
    host->setClaimable(
        std::ranges::any_of(chests, [](const auto& chest) { return chest.state == ChestBar::State::ready; }));
    // The bar gets every chest, so the number of shown boxes and the number of places are the same
    // here. AccumulatePointLayer passes its fixed number of places instead.
    const int count = static_cast<int>(chests.size());
    boxes->show(day.filledShare(count, count), chests);
}

void AccumulateLayer::tapBox(int box) {
    // The preview gets both flags as false, so its button only closes it.
    if (!day.isReached(box)) return openScreen(AccumulateShowReward::create(day.goods[box], false, false));
    day.claim(this, NetForm::ofPlayer().add("id", box), [this] { updateBoxShow(); });
}

ListCell* AccumulateLayer::makeCell() { return createRef<AccumulateCell>(this); }

void AccumulateLayer::getClickByCell(int type) {
    goToDailyTask(type);
    host->closeHub();
}
