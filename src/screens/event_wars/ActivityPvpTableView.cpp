/*
 * Lists the page names and reports the index of a chosen page to the owner's callback.
 */
#include "screens/event_wars/ActivityPvpTableView.h"

#include "ui/kit/DropDown.h"
#include "ui/kit/Kit.h"

namespace {

class PageCell : public DropDownCell {
public:
    using DropDownCell::init;
    bool init(const ActivityPvpTableView* owner) {
        list = owner;
        return DropDownCell::init();
    }
    void show(int page) override {
        nameLabel->setName(Fmt("page%d", page));
        // With page 2 as the current one, pages 0 to 2 are bright and 0 and 1 are done.
        showRow(list->getNameByIndex(page), page <= list->getCurIndex(), page < list->getCurIndex());
    }

private:
    const ActivityPvpTableView* list = nullptr;
};

} // namespace

bool ActivityPvpTableView::init(const std::vector<std::string>& pages, int currentPage, const Size& size,
                                std::function<void(int)> chosen) {
    if (!ListLayer::init()) return false;
    // The names have to be in place before the list is added, as itemCount reads them.
    names = pages;
    curIndex = currentPage;
    addList(this, {.view = size, .cell = kDropDownRow, .selects = true});
    select(currentPage);
    // Set after the first selection, so that marking the current page does not call the owner
    // back.
    onChosen = std::move(chosen);
    return true;
}

ListCell* ActivityPvpTableView::makeCell() { return createRef<PageCell>(this); }

void ActivityPvpTableView::selectionChanged() {
    if (onChosen && selectedIndex() != kNoItem) onChosen(selectedIndex());
}
