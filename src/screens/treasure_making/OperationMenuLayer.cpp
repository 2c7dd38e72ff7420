/*
 * Builds a two-level menu from a JSON table and looks up functions in such tables. A tap on a row
 * folds or unfolds it, and a row with a type of its own is then chosen and reported; a tap on a
 * child chooses and reports at once. After each fold layOut places the rows anew and the page
 * hears the new height and the change in it. select only swaps the looks, while report tells the
 * page, so setSelectElem can move the choice without a report.
 */
#include "screens/treasure_making/OperationMenuLayer.h"

#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "screens/treasure_making/WorkshopPage.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kRowX = 15, kRowHeight = 48, kChildHeight = 34;
constexpr float kInset = 10; // of a row's title and arrow
constexpr float kUnfoldSeconds = 0.1f;
constexpr int kNoChild = -1;

const Json::Value& elementOf(const Json::Value& list, int index) {
    // Reading a const Json::Value adds no element, so an index past the end gives null as well.
    return list.isArray() && index >= 0 ? list[index] : Json::Value::nullSingleton();
}

void forEachOfFunction(const Json::Value& table, int function,
                       const std::function<void(MenuPlace, const Json::Value&)>& visit) {
    // Visits go in table order, an entry before its children. An entry itself gets child 0, so it
    // shares its place with its first child; functionInMenu settles that in favour of the entry.
    for (int entry = 0; entry < static_cast<int>(table.size()); ++entry) {
        const Json::Value& design = elementOf(table, entry);
        if (jsonInt(design, "type", -1) == function) visit({entry, 0}, design);
        const Json::Value& children = jsonMember(design, "child");
        for (int child = 0; child < static_cast<int>(children.size()); ++child)
            if (jsonInt(elementOf(children, child), "type", -1) == function) visit({entry, child}, children[child]);
    }
}

} // namespace

int functionInMenu(const Json::Value& table, MenuPlace place, int fallback) {
    const Json::Value& entry = elementOf(table, place.entry);
    return jsonInt(entry, "type", jsonInt(elementOf(jsonMember(entry, "child"), place.child), "type", fallback));
}

std::optional<MenuPlace> findInMenu(const Json::Value& table, int function) {
    std::optional<MenuPlace> first;
    // The visits do not stop at a match; value_or keeps the first place and ignores the later
    // ones.
    forEachOfFunction(table, function, [&](MenuPlace place, const Json::Value&) { first = first.value_or(place); });
    return first;
}

std::string menuText(const Json::Value& table, int function, const char* member) {
    std::string text;
    // Each match overwrites the text, so the last one counts; without a match it stays empty.
    forEachOfFunction(table, function, [&](MenuPlace, const Json::Value& design) { text = jsonText(design, member); });
    return text;
}

// --- building -------------------------------------------------------------------

OperationMenuLayer* OperationMenuLayer::create(WorkshopPage* page) {
    return createRef<OperationMenuLayer>(page, vxData->m_jTreasureMenu);
}

bool OperationMenuLayer::init(WorkshopPage* page, const Json::Value& entries) {
    if (!YxLayer::init()) return false;
    setName("lLayer");
    menuDelegate = page;
    // Only the address is kept, and tapEntry reads the table later, so it must outlive the menu.
    table = &entries;
    for (int entry = 0; entry < static_cast<int>(entries.size()); ++entry) addRow(entry, elementOf(entries, entry));
    // Set directly, before layOut, so that the first height includes these children.
    // clickMenuSprite would already call the page.
    if (!rows.empty()) rows.front().expanded = true;
    setContentSize({kWidth, layOut()});
    select(0, 0);
    return true;
}

void OperationMenuLayer::addRow(int entry, const Json::Value& design) {
    // The height of 0 is provisional; layOut sets it once all rows exist.
    Row row{uiAdd(this, Node::create(), {kRowX, 0})};
    const ButtonLook look{.picture = "img_ui/treasure/new/1/btn_1.png", .anchor = kAtBottomLeft, .sound = kSilent};
    PictureButton* button =
        addButton(row.node, Fmt("menuEntry%d", entry), look, {}, [this, entry] { tapEntry(entry); });
    const Vec2 middle = middleOf(button);
    row.chosenLook = addCentred(button, uiPicture("img_ui/treasure/new/1/btn_1_selected.png"));
    addPicture(button, jsonText(design, "titleImg"), {kInset, middle.y}, kAtLeft);
    if (jsonInt(design, "type") == kStrengthenFunction && history->playerInfo->strengthDay) addEventBadge(button);

    row.list = uiAdd(row.node, Node::create(), {});
    for (const Json::Value& child : jsonMember(design, "child"))
        row.children.push_back(
            addChildButton(row.list, middle.x, {entry, static_cast<int>(row.children.size())}, child));
    enableNodeAndChildrenOpacity(row.list);
    // Twice the middle is the button's width, so the arrow ends kInset short of the right edge.
    if (!row.children.empty())
        addPicture(button, "img_ui/treasure/new/1/icon_1.png", {2 * middle.x - kInset, middle.y}, kAtRight);
    // The vector may move its rows as it grows, which is why the taps hold the entry's index and
    // no pointer to a Row.
    rows.push_back(std::move(row));
}

OperationMenuLayer::Child OperationMenuLayer::addChildButton(Node* list, float x, MenuPlace place,
                                                             const Json::Value& design) {
    constexpr const char* kChosenGround = "img_ui/treasure/new/1/btn_2_selected.png";
    // Children hang below their row by their top edges: child 2 begins at -1 - 34 * 2 = -69.
    const Vec2 top{x, -1 - kChildHeight * place.child};
    const ButtonLook look{.picture = "img_ui/treasure/new/1/btn_2.png",
                          .pressedPicture = kChosenGround,
                          .captionPicture = jsonText(design, "titleImg"),
                          .press = Press::none,
                          .anchor = kAtTop,
                          .sound = kSilent};
    Node* button = addButton(list, Fmt("menuEntry%d_%d", place.entry, place.child), look, top, [this, place] {
        select(place.entry, place.child);
        report(place.entry, place.child);
    });
    // A sibling of the button and not its child, because select hides the button while this shows.
    Sprite* chosenLook = addPicture(list, kChosenGround, top, kAtTop);
    addCentred(chosenLook, uiPicture(jsonText(design, "titleImg_select")));
    return {button, chosenLook};
}

// The odds of strengthening are better today.
void OperationMenuLayer::addEventBadge(PictureButton* button) {
    const Vec2 place{button->getContentSize().width - 20, middleOf(button).y};
    Sprite* badge = addPicture(button, "img_ui/strengthen/bt_anniu02.png", place);
    badge->setName("strengthDayBadge");
    badge->setScale(0.4f);
    // The turns add up to zero (-30 + 60 - 30), so the badge does not drift: it swings for 0.4
    // seconds and rests for 4.
    badge->runAction(RepeatForever::create(Sequence::create(RotateBy::create(0.2f, -30), RotateBy::create(0.1f, 60),
                                                            RotateBy::create(0.1f, -30), DelayTime::create(4))));
    // Loaded for the first badge and kept in the layer for later ones.
    if (!shine) shine.emplace("huodong_gailvtisheng");
    uiAdd(badge, shine->play("Animation1"), middleOf(badge) - Vec2(0, 2))->setRotation(45);
}

// --- folding --------------------------------------------------------------------

float OperationMenuLayer::Row::listHeight() const { return expanded ? kChildHeight * children.size() : 0; }

// Answers the height of it all.
float OperationMenuLayer::layOut() {
    // Heights grow upwards, so the stacking starts with the last row. A node stands at the lower
    // edge of its row, with its list below. With two rows, the first unfolded with 3 children, the
    // second stands at 0 and the first at 48 + 102 = 150, and the total is 198.
    float y = 0;
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
        y += row->listHeight();
        row->node->setPositionY(y);
        row->list->setVisible(row->expanded);
        y += kRowHeight;
    }
    return y;
}

float OperationMenuLayer::bottomOf(int entry) const {
    // An unfolded row at 150 with 3 children ends at 150 - 102 = 48. An unknown entry gives the
    // top of the menu.
    return hasRow(entry) ? rows[entry].node->getPositionY() - rows[entry].listHeight() : getContentSize().height;
}

void OperationMenuLayer::clickMenuSprite(int entry) {
    if (!hasRow(entry) || rows[entry].children.empty()) return;
    Row& row = rows[entry];
    row.expanded = !row.expanded;
    if (row.expanded) {
        row.list->setOpacity(0);
        row.list->runAction(FadeIn::create(kUnfoldSeconds));
    }
    const float height = layOut();
    // The second number is the change against the content size as last set: unfolding 3 children
    // gives 102, folding them -102.
    menuDelegate->setContentOffset(static_cast<int>(height), static_cast<int>(height - getContentSize().height));
}

// --- choosing -------------------------------------------------------------------

void OperationMenuLayer::select(int entry, int child) {
    selectedEntry = entry;
    selectedChild = child;
    for (int i = 0; i < std::ssize(rows); ++i) {
        rows[i].chosenLook->setVisible(i == entry);
        for (int j = 0; j < std::ssize(rows[i].children); ++j) {
            // With kNoChild no j matches, so every child shows its plain button.
            const bool isChosen = i == entry && j == child;
            rows[i].children[j].button->setVisible(!isChosen);
            rows[i].children[j].chosenLook->setVisible(isChosen);
        }
    }
}

void OperationMenuLayer::setSelectElem(int entry, int child) {
    // clickMenuSprite toggles, so it is called for a folded row only; an unfolded one would close.
    if (hasRow(entry) && !rows[entry].expanded) clickMenuSprite(entry);
    select(entry, child);
}

void OperationMenuLayer::tapEntry(int entry) {
    clickMenuSprite(entry);
    // Has to follow clickMenuSprite, which flips expanded and moves the rows.
    if (rows[entry].expanded) menuDelegate->revealEntry(entry);
    // An entry without a type is just a heading: the tap folds it, and the choice stays where it
    // was.
    if (jsonMember(elementOf(*table, entry), "type").isNull()) return;
    select(entry, kNoChild);
    // Reported as child 0, the place that findInMenu gives for an entry, although no child is
    // highlighted.
    report(entry, 0);
}

void OperationMenuLayer::report(int entry, int child) {
    Json::Value message;
    message["type"] = "OperationMenuLayer";
    message["select"] = entry;
    message["index"] = child;
    menuDelegate->childCallBack(message);
}
