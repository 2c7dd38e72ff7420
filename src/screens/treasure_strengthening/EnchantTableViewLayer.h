#pragma once

#include "ui/kit/Buttons.h"
#include "ui/kit/ListLayer.h"

// Lists enchantments, a group for each slot of a treasure. When it is closed without a
// choice, the delegate's updateRTDate(int) hears 0.
class EnchantTableViewLayer : public ListLayer {
public:
    static constexpr int kReadOnly = 0;
    using Groups = std::map<int, std::map<int, int>>; // group to order to effect

    struct Row {
        int seid = 0;
        int img = 0;
        std::string name;
        std::string description;
    };

    // What a slot can get. type: kReadOnly, or the slot, from 1, for which the player names
    // one effect; updateRTDate(int) hears it.
    static EnchantTableViewLayer* create(EventDelegate* delegate, int type) {
        return createRef<EnchantTableViewLayer>(delegate, type);
    }
    // The player steps through three groups, from the type-th on, and ticks at most one effect
    // in each. updateRTDate(map) hears the groups that he has changed, with 0 for no effect.
    static EnchantTableViewLayer* create(EventDelegate* delegate, Groups groups, int type) {
        return createRef<EnchantTableViewLayer>(delegate, std::move(groups), type);
    }
    const char* className() const override { return "EnchantTableViewLayer"; }
    bool init(EventDelegate* opener, int type);
    bool init(EventDelegate* opener, const Groups& groups, int type);

    // Ticks these effects, by group, as a former choice.
    void setSelectedList(const std::map<int, int>& selected);
    // Shows that group.
    void updateShow(int group) override;
    using ListLayer::updateShow;

    // --- what the rows ask ------------------------------------------------
    const Row& rowAt(int position) const { return rowsByGroup.at(curGroup)[static_cast<size_t>(position)]; }
    bool getIsSelected(int position) const;
    bool getIsShowType() const { return listType > kReadOnly; }

private:
    int itemCount() const override;
    ListCell* makeCell() override;
    void itemTapped(int position) override;

    bool initShow(EventDelegate* opener, int type);
    void addTab(Node* panel, int group);
    void stepOn();
    void report(int seid);

    Weak<EventDelegate> delegate;
    int listType = kReadOnly;
    bool multiStep = false;
    int curGroup = -1;
    std::map<int, std::vector<Row>> rowsByGroup;
    std::map<int, int> selPosByGroup; // of the groups that have a tick
    std::map<int, int> resultByGroup;
    PictureButton* tab = nullptr;
    PictureButton* stepButton = nullptr;
};
