#pragma once

#include "ui/kit/ListLayer.h"

// The pages of stages in a drop-down list: those up to the current stage are bright, and those before it done.
class ActivityPvpTableView : public ListLayer {
public:
    static ActivityPvpTableView* create(const std::vector<std::string>& names, int currentPage, const Size& size,
                                        std::function<void(int page)> onChosen) {
        return createRef<ActivityPvpTableView>(names, currentPage, size, std::move(onChosen));
    }
    const char* className() const override { return "ActivityPvpTableView"; }
    ActivityPvpTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(const std::vector<std::string>& pages, int currentPage, const Size& size,
              std::function<void(int)> chosen);

    const std::string& getNameByIndex(int page) const { return names[page]; }
    int getCurIndex() const { return curIndex; }

private:
    int itemCount() const override { return static_cast<int>(names.size()); }
    ListCell* makeCell() override;
    void selectionChanged() override;

    std::vector<std::string> names;
    int curIndex = 0;
    std::function<void(int)> onChosen;
};
