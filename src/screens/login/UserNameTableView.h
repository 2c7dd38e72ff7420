#pragma once

#include "core/YxLayer.h"
#include "screens/login/UserNameData.h"

// The accounts that were used on this device, unfolding under the login's account field.
// The login screen makes it hidden and hears what was picked through updateRTDate(), and
// ChildCloseLayer() when a tap beside the list folds it again.
class UserNameTableView : public YxLayer, public TableViewDataSource, public TableViewDelegate {
public:
    static UserNameTableView* create(EventDelegate* opener) { return createRef<UserNameTableView>(opener); }
    const char* className() const override { return "UserNameTableView"; }

    using YxLayer::init;
    virtual bool init(EventDelegate* delegate);
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

    void tableCellTouched(TableView* table, TableViewCell* cell) override;
    Size tableCellSizeForIndex(TableView* table, long index) override;
    TableViewCell* tableCellAtIndex(TableView* table, long index) override;
    long numberOfCellsInTableView(TableView*) override { return static_cast<long>(rows.size()); }

    const UserNameData& getMapName(int index) const { return rows.at(static_cast<size_t>(index)); }
    // Forgets the account on this device.
    void RemoveTVCell(int index);
    void callbackOther(Ref*); // leaves the fields to another account

private:
    void fillIn(const std::string& account, const std::string& password);

    std::vector<UserNameData> rows;
    Weak<EventDelegate> opener;
    TableView* tableView = nullptr;
    Sprite* listBackground = nullptr;
    bool beganInside = false;
};
