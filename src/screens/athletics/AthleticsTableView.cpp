/*
 * Lists fights in rows that read their data from the table by index. The table owns the JSON
 * array, and each cell keeps only a pointer to the table, so a new reply needs no more than a swap
 * of the array and a reload. The style decides whether a row is told from the attacker's side or
 * from the reader's.
 */
#include "screens/athletics/AthleticsTableView.h"

#include "core/NumberText.h"
#include "screens/athletics/AthleticsBattleLayer.h"
#include "screens/athletics/LineupParts.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kMinute = 60, kDay = 86400;
constexpr Size kRow{656, 45};
constexpr float kLine = 22;
constexpr int kWon = 1, kLost = -1;
constexpr TextLook kCell{.size = 16, .color = {240, 240, 240}};

// 1 and 3 for an attack won and lost, 2 and 4 for a defence.
int resultPicture(const AthleticsFight& fight, int status) {
    // The status is the attacker's result, so it turns round for a defender: -1 means that he held
    // and gives picture 2, while 1 gives picture 4.
    if (fight.isAttacker) return status == kWon ? 1 : 3;
    return status == kLost ? 2 : 4;
}

class AthleticsElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const AthleticsTableView* shownList) {
        list = shownList;
        addPicture(this, "img_ui/guild/duplicate/line_1.png", {}, kAtBottomLeft);
        icon = uiAdd(this, Sprite::create(), {22, kLine}, kAtLeft);
        name = addLabel(this, "", kCell, {216, kLine});
        arrow = uiAdd(this, Sprite::create(), {345, kLine});
        TextLook afterArrow = kCell;
        afterArrow.anchor = kAtLeft;
        change = addLabel(this, "", afterArrow, {365, kLine});
        time = addLabel(this, "", kCell, {520, kLine});

        const char* const picture = "img_ui/jingjichang/icon_4.png";
        const Size size = uiPicture(picture)->getContentSize();
        // The button is three times as wide and twice as high as its icon, which makes it easier
        // to hit. It asks for the index when tapped, so it opens the fight that the row shows at
        // that moment.
        PictureButton* details =
            addButton(this, "btnJump", {.size = {3 * size.width, 2 * size.height}, .sound = kSilent}, {625, kLine},
                      [this] { openScreen(AthleticsBattleLayer::create(list->getFight(getIndex()))); });
        addCentred(details, uiPicture(picture));
        return true;
    }

    void show(int index) override {
        const Json::Value& record = list->getFight(index);
        const AthleticsFight fight(record);
        const int status = jsonInt(record, "status"), age = jsonInt(record, "updatedAt");
        const bool isPlain = list->getStyle() == AthleticsTableView::Style::plain;
        uiSetPicture(icon, isPlain ? Fmt("img_ui/jingjichang/icon_2_%d.png", status == kLost ? 2 : 1)
                                   : Fmt("img_ui/jingjichang/battle_%d.png", resultPicture(fight, status)));
        // For a defence with status 1 the outcome is -1: a full row gets arrow 2, a plain one
        // arrow 1.
        const bool fell = (isPlain ? status : fight.outcome) == kLost;
        uiSetPicture(arrow, Fmt("img_ui/jingjichang/icon_3_%d.png", fell ? 2 : 1));
        name->setString(jsonText(fight.other, "nickname"));
        // The sign is dropped because the arrow already tells the direction.
        change->setString(IntToStringEx(std::abs(jsonInt(record, "rankChange"))));
        time->setString(isPlain ? hoursText(age) : fightAgeText(age));
    }

private:
    const AthleticsTableView* list = nullptr;
    Sprite *icon = nullptr, *arrow = nullptr;
    Label *name = nullptr, *change = nullptr, *time = nullptr;
};

} // namespace

// An age of 5 seconds is told as 60, and one of 200000 as 86400.
std::string fightAgeText(int seconds) { return timeAgoText(std::clamp(seconds, kMinute, kDay)); }

bool AthleticsTableView::init(Json::Value list, Style wanted) {
    if (!ListLayer::init()) return false;
    fights = std::move(list);
    style = wanted;
    addList(this, {.view = {kRow.width, 320}, .cell = kRow, .emptyText = "wujingjijilu"});
    return true;
}

void AthleticsTableView::updateTableView(const Json::Value& reply) {
    // This ends the life of references that getFight gave out before. A reply without an array
    // under "list" leaves no rows.
    fights = jsonMember(reply, "list");
    reloadFromStart();
}

ListCell* AthleticsTableView::makeCell() { return createRef<AthleticsElemCell>(this); }
