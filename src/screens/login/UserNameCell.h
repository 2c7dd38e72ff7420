#pragma once

#include "engine/Engine.h"

class UserNameTableView;

// A row of the used accounts: the name, and a button that forgets it.
class UserNameCell : public TableViewCell {
public:
    static UserNameCell* create(UserNameTableView* list, int index) { return createRef<UserNameCell>(list, index); }

    using TableViewCell::init;
    virtual bool init(UserNameTableView* owner, int index);
    void UpDateCell(int index);
    void callbackPrompLayer(Ref*); // asks first
    void removeTableViewCell(Ref*);

private:
    UserNameTableView* list = nullptr; // which holds this row
    Label* nameLabel = nullptr;
};
