#pragma once

#include "core/YxLayer.h"

// Where a player without a role on the chosen server names his own. With the new role the
// city opens, and the logo and login screen, which opened this one, closes too.
class RoleCreateLayer : public YxLayer {
public:
    static RoleCreateLayer* create(EventDelegate* opener) { return createRef<RoleCreateLayer>(opener); }
    const char* className() const override { return "RoleCreateLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* opener);

    void updateRandName();
    void callBackCreate();

private:
    void initControl();
    void addNicknameBox(Sprite* panel);
    void sendRole(const std::string& nickname);
    void onRoleCreated(Node*, void* response);

    Weak<EventDelegate> opener;
    EditBox* nicknameBox = nullptr;
};
