/*
 * Offers the two answers to a casting as buttons and passes the one tapped on to the opener, which
 * is held weakly.
 */
#include "screens/treasure_making/CastingConfirmLayer.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kSavePlace{396, 25}, kKeepPlace{602, 25};

} // namespace

bool CastingConfirmLayer::init(EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    const auto add = [this](const char* name, Answer answer, const char* picture, const Vec2& place) {
        // The answer's number picks the caption, such as text_8_1.png for kSave.
        const ButtonLook look{.picture = picture,
                              .captionPicture = Fmt("img_ui/treasure/Strengthen/text_8_%d.png", int{answer})};
        addButton(this, name, look, place, [this, answer] { clickFunMenu(answer); });
    };
    add("saveCasting", kSave, kBronzeButton, kSavePlace);
    add("keepOldCasting", kKeepOld, kBrownButton, kKeepPlace);
    return true;
}

bool CastingConfirmLayer::onTouchBegan(Touch*, Event*) {
    toast(LL("qxzblsxhjxzz"));
    // Claims the touch after reminding the player to choose.
    return true;
}

void CastingConfirmLayer::clickFunMenu(Answer answer) {
    if (!delegate) return;
    Json::Value message;
    message["type"] = className();
    message["tag"] = answer;
    delegate->RunFunction(answer);
    // Comes last, because the opener may remove this layer during the call.
    delegate->childCallBack(message, this);
}
