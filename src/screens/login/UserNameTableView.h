#pragma once

#include "screens/login/UserNameData.h"
#include "ui/kit/ListLayer.h"

// The accounts that were used on this device, unfolding under the login's account field.
// The login screen makes it hidden and hears what was picked through updateRTDate(), and
// ChildCloseLayer() when a tap beside the list folds it again.
class UserNameTableView : public ListLayer {
public:
    static UserNameTableView* create(EventDelegate* opener) { return createRef<UserNameTableView>(opener); }
    const char* className() const override { return "UserNameTableView"; }

    using YxLayer::init;
    virtual bool init(EventDelegate* delegate);
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

    int itemCount() const override { return static_cast<int>(rows.size()); }

    const UserNameData& getMapName(int index) const { return rows.at(static_cast<size_t>(index)); }
    // Forgets the account on this device.
    void RemoveTVCell(int index);
    void callbackOther(Ref*); // leaves the fields to another account

private:
    ListCell* makeCell() override;
    void itemTapped(int index) override;
    void fillIn(const std::string& account, const std::string& password);

    std::vector<UserNameData> rows;
    Weak<EventDelegate> opener;
    Sprite* listBackground = nullptr;
    bool beganInside = false;
};
