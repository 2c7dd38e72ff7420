#pragma once

#include "screens/activity_hub/ActiveElemData.h"

// The calendar of the sign-ins as a screen of its own. The welfare hub shows the same days; nothing in
// the game opens this one.
class SignLayer : public YxLayer {
public:
    // result: of "getWelfare".
    static SignLayer* create(const Json::Value& result) { return createRef<SignLayer>(result); }
    const char* className() const override { return "SignLayer"; }

    using YxLayer::init;
    bool init(const Json::Value& result);
    void onEnter() override;

private:
    void addDays(Node* panel) const;
    void callbackClose();

    ActiveElemData signIns;
};
