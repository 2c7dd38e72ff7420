#pragma once

#include "ui/kit/ListLayer.h"

class UserNameTableView;

// A row of the used accounts: the name, and a button that forgets it.
class UserNameCell : public ListCell {
public:
    static UserNameCell* create(UserNameTableView* list) { return createRef<UserNameCell>(list); }
    bool init(UserNameTableView* owner);
    void show(int index) override;
    void removeTableViewCell();

private:
    UserNameTableView* list = nullptr; // which holds this row
    Label* nameLabel = nullptr;
};
