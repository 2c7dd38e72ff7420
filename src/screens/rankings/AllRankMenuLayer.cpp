/*
 * Builds a folding menu of headers with entries below them and reports the chosen entry to the
 * rankings screen. Every group has one node that holds its header and its list; layOut places
 * these nodes and answers the total height. A tap on a header folds its group and passes the new
 * height to the screen, which adjusts the scrolling. A tap on an entry goes through choose, which
 * moves the highlight and then sends the message.
 */
#include "screens/rankings/AllRankMenuLayer.h"

#include "screens/rankings/AllRankBgLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kHeaderPitch = 48, kEntryPitch = 34;
constexpr float kGroupX = 10, kArrowInset = 10;
constexpr float kOpenSeconds = 0.1f;
constexpr TextLook kHeaderText{.size = 22, .color = {213, 185, 131}, .outline = Color4B(29, 31, 49, 255)};
constexpr TextLook kEntryText{.color = {134, 139, 151}}, kChosenEntryText{.color = {245, 235, 199}};

std::string menuPicture(const char* name) { return Fmt("img_ui/treasure/new/1/%s.png", name); }

// It covers the plain look.
Node* addChosenLook(PictureButton* button, const char* picture) {
    return addCentred(button, uiPicture(menuPicture(picture)));
}

} // namespace

bool AllRankMenuLayer::init(AllRankBgLayer* screen) {
    if (!YxLayer::init()) return false;
    setName("lLayer");
    delegate = screen;
    addGroup("mingqibang", {"qixingbaowu", "dianfengshenqi", "lingweishenqi"});
    std::vector<const char*> contests{"jjc", "newjjc", "sjpvp"};
    contests.resize(1 + history->playerInfo->getGloryIsOpen() + history->playerInfo->getisHighOpen());
    addGroup("jingjibang", contests);

    // The first group is opened by hand and not through clickMenuSprite, because that calls the
    // screen's setContentOffset, which needs a scroll view that is made only after this menu. mark
    // likewise sets the highlight without a message.
    groups.front().isOpen = true;
    setContentSize({kWidth, static_cast<float>(layOut())});
    mark(0, 0);
    return true;
}

void AllRankMenuLayer::addGroup(const char* header, const std::vector<const char*>& entries) {
    const int index = static_cast<int>(groups.size());
    // The reference holds only until groups grows again with the next group, so the button's
    // handler captures the index instead.
    Group& group = groups.emplace_back(Group{uiAdd(this, Node::create(), {kGroupX, 0})});
    const ButtonLook look{
        .picture = menuPicture("btn_1"), .pressedPicture = menuPicture("btn_1_selected"), .anchor = kAtTopLeft};
    PictureButton* button =
        addButton(group.node, Fmt("rankGroup%d", index), look, {}, [this, index] { clickMenuSprite(index); });
    const Vec2 middle = middleOf(button);
    group.chosenLook = addChosenLook(button, "btn_1_selected");
    addPicture(button, Fmt("img_ui/rank/icon_1_%d.png", index + 1), {0, middle.y}, kAtLeft);
    addLabel(button, LL(header), kHeaderText, middle);
    addPicture(button, menuPicture("icon_1"), {2 * middle.x - kArrowInset, middle.y}, kAtRight);

    group.list = uiAdd(group.node, Node::create(), {0, -group.chosenLook->getContentSize().height});
    for (const char* key : entries) addEntry(index, key, middle.x);
    // The fade in clickMenuSprite runs on the list node alone; this lets its opacity reach the
    // entries.
    enableNodeAndChildrenOpacity(group.list);
}

void AllRankMenuLayer::addEntry(int group, const char* key, float x) {
    std::vector<Node*>& chosenLooks = groups[group].chosenEntryLooks;
    const int entry = static_cast<int>(chosenLooks.size());
    const ButtonLook look{.picture = menuPicture("btn_2"),
                          .pressedPicture = menuPicture("btn_2_selected"),
                          .caption = LL(key),
                          .text = kEntryText,
                          .press = Press::none,
                          .anchor = kAtTop};
    // Entries hang downward from the list's origin, with their tops at -1, -35 and -69.
    const Vec2 top{x, static_cast<float>(-1 - kEntryPitch * entry)};
    PictureButton* button =
        addButton(groups[group].list, Fmt("rankEntry%d_%d", group, entry), look, top, [this, group, entry] {
            if (group != selGroup || entry != selEntry) choose(group, entry);
        });
    Node* chosenLook = chosenLooks.emplace_back(addChosenLook(button, "btn_2_selected"));
    addLabel(chosenLook, LL(key), kChosenEntryText, middleOf(chosenLook));
}

// --- folding --------------------------------------------------------------------

int AllRankMenuLayer::Group::listHeight() const { return kEntryPitch * static_cast<int>(chosenEntryLooks.size()); }

// Answers where the first group begins. The last header hangs below the menu's origin.
int AllRankMenuLayer::layOut() {
    // The walk goes from the last group to the first, adding up heights. With three entries in
    // each group and just the first open, the last group stands at -48 + 48 = 0 and the first at 0
    // + 48 + 3 * 34 = 150, which is the answer.
    int top = -kHeaderPitch;
    for (auto group = groups.rbegin(); group != groups.rend(); ++group) {
        top += kHeaderPitch + (group->isOpen ? group->listHeight() : 0);
        group->node->setPositionY(static_cast<float>(top));
        group->list->setVisible(group->isOpen);
    }
    return top;
}

void AllRankMenuLayer::clickMenuSprite(int index) {
    if (!hasGroup(index)) return;
    Group& group = groups[index];
    group.isOpen = !group.isOpen;
    if (group.isOpen) {
        group.list->setOpacity(0);
        group.list->runAction(FadeIn::create(kOpenSeconds));
    }
    // isOpen has to be switched before this, as layOut and the sign of the change both depend on
    // it: three entries give 102 on opening and -102 on closing.
    delegate->setContentOffset(layOut(), group.isOpen ? group.listHeight() : -group.listHeight());
}

// --- choosing -------------------------------------------------------------------

void AllRankMenuLayer::mark(int group, int entry) {
    // An entry of -1 matches no position, so just the group's header is highlighted.
    selGroup = group;
    selEntry = entry;
    for (int i = 0; i < std::ssize(groups); ++i) {
        groups[i].chosenLook->setVisible(i == group);
        for (int j = 0; j < std::ssize(groups[i].chosenEntryLooks); ++j)
            groups[i].chosenEntryLooks[j]->setVisible(i == group && j == entry);
    }
}

void AllRankMenuLayer::choose(int group, int entry) {
    mark(group, entry);
    Json::Value message;
    message["type"] = "OperationMenuLayer";
    message["select"] = group;
    message["index"] = entry;
    delegate->childCallBack(message);
}

void AllRankMenuLayer::setSelectElem(int group, int entry) {
    if (!hasGroup(group)) return;
    if (group != selGroup) {
        clickMenuSprite(group);
        // For a group after the first, a negative entry means the header alone: it is marked, and
        // the screen gets no message.
        if (group > 0 && entry < 0) return mark(group, entry);
    }
    if (entry > 0) choose(group, entry);
}
