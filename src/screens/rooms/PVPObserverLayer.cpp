/*
 * Lists the names from the answer in a scrolling panel. The layer owns the names, and each cell
 * only points to them and looks up its row when shown.
 */
#include "screens/rooms/PVPObserverLayer.h"

#include "ui/kit/Kit.h"

namespace {

constexpr float kLeft = 18, kTop = 278, kRow = 55;
constexpr float kShownRows = 5;
// Five rows of 55 make a view 275 high. Its lower edge lands at 278 - 275 = 3 in the panel.
constexpr ListLook kList{.view = {264, kShownRows* kRow}, .cell = {264, kRow}, .emptyText = "zanwuguanzhan"};

class ObserverCell : public ListCell {
public:
    using ListCell::init;
    bool init(const std::vector<std::string>* all) {
        if (!ListCell::init()) return false;
        // Not copied: the vector must outlive the cell and stay at its address.
        names = all;
        Sprite* box = addPicture(this, "img_ui/pvpMain/observerBox.png", {0, kRow}, kAtTopLeft);
        name = addLabel(box, "", {.size = 18}, middleOf(box));
        return true;
    }
    // The index is not checked, so it must lie within the names.
    void show(int index) override { name->setString((*names)[static_cast<size_t>(index)]); }

private:
    const std::vector<std::string>* names = nullptr;
    Label* name = nullptr;
};

} // namespace

bool PVPObserverLayer::init(const Json::Value& answer) {
    if (!ListLayer::init()) return false;
    // An entry that is not a string keeps its row, with an empty name. The names are read before
    // addList, so that they are there when the list is built.
    for (const Json::Value& name : jsonMember(answer, "names")) names.push_back(name.isString() ? name.asString() : "");
    Sprite* panel = addPicture(this, "img_ui/pvpMain/observerBg.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, "img_ui/pvpMain/observerTitle.png", {width / 2, height - 30});
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .sound = kSilent}, {width - 28, height - 28},
              [this] { removeFromParent(); });
    addList(panel, kList, {kLeft, kTop - kList.view.height});
    scrollOnlyIfLonger();
    return true;
}

ListCell* PVPObserverLayer::makeCell() { return createRef<ObserverCell>(&names); }
