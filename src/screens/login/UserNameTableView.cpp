/*
 * Lists the accounts saved on this device and hands a chosen one to the opener. The rows are
 * copied from the login info once, in init(), so a removal has to change both. Picking, removing
 * and clearing all end in fillIn(), which sends the name and password to the opener's fields.
 */
#include "screens/login/UserNameTableView.h"

#include "model/History.h"
#include "model/LoginInfo.h"
#include "screens/login/UserNameCell.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kListPlace{284, 235}; // in the login's panel
// Not quite two rows of 45 fit, so the rest is reached by scrolling.
constexpr Size kTableSize{305, 85};
constexpr Size kRowSize{305, 45};

} // namespace

bool UserNameTableView::init(EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    if (const LoginElem* saved = history->loginInfo->getLoginElem(LoginInfo::account))
        for (const auto& [index, account] : saved->accounts)
            rows.emplace_back(account.at("userName"), account.at("passWord"));
    listBackground = addPicture(this, "img_ui/login/bg2.png", kListPlace);
    addList(listBackground, {.view = kTableSize, .cell = kRowSize}, {0, 40});
    return true;
}

ListCell* UserNameTableView::makeCell() { return UserNameCell::create(this); }

void UserNameTableView::itemTapped(int index) {
    history->loginInfo->setCurUseId(index);
    const UserNameData picked = getMapName(index);
    fillIn(picked.getName(), picked.getPassWord());
}

// The name is read before the row is erased, because afterwards the index means the next account.
// The fields then fall back to the last login, or to empty text if there is none.
void UserNameTableView::RemoveTVCell(int index) {
    if (index < 0 || index >= static_cast<int>(rows.size())) return;
    LoginInfo* info = history->loginInfo;
    info->removeUserLoginElemByName(getMapName(index).getName());
    rows.erase(rows.begin() + index);
    reloadFromStart();
    const LoginElem* last = info->getLoginElem(LoginInfo::lastLogin);
    fillIn(last ? last->getCurUserName() : "", last ? last->getCurPassword() : "");
}

void UserNameTableView::callbackOther(Ref*) { fillIn("", ""); }

void UserNameTableView::fillIn(const std::string& account, const std::string& password) {
    // Key 0 carries the account and key 1 the password.
    if (opener) opener->updateRTDate(std::map<int, std::string>{{0, account}, {1, password}});
}

// --- taps beside the list -------------------------------------------------------

bool UserNameTableView::onTouchBegan(Touch* touch, Event*) {
    // A hidden list must let the touch go, or it would keep taps from the login.
    if (!isVisible()) return false;
    beganInside = isTouched(listBackground, touch);
    return true;
}

void UserNameTableView::onTouchEnded(Touch*, Event*) {
    // Where the touch began decides: a drag that starts on the list and ends beside it doesn't
    // fold it.
    if (beganInside) return;
    if (opener) opener->ChildCloseLayer(0);
    setVisible(false);
}
