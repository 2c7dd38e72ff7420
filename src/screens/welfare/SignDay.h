#pragma once

#include "screens/activity_hub/ActiveElemData.h"

class HumbleGoodsSprite;

// The sign-ins as the reply of "getWelfare" tells them: the calendar, and what today has brought.
ActiveElemData readSignIn(const Json::Value& result);

struct SignDayLook {
    const char* ground;
    const char* signedMark;
    bool countsOnRight = false; // of all but balances
};

// A day of the sign-ins' calendar, from its lower left corner.
class SignDay : public Node {
public:
    static SignDay* create(const SignDayLook& look) { return createRef<SignDay>(look); }
    using Node::init;
    bool init(const SignDayLook& look);
    // number: of the day, from 1.
    void show(int number, const ActiveGoods& reward, bool isSigned);

private:
    void showVipLevel(int level);

    bool countsOnRight = false;
    Sprite* slot = nullptr;
    Label* dayLabel = nullptr;
    HumbleGoodsSprite* icon = nullptr;
    Label* nameLabel = nullptr;
    Node* vipNode = nullptr;
    Node* signedMark = nullptr;
};
