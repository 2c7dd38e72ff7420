#include "ui/kit/GlobalPrompt.h"

#include "ui/kit/Kit.h"

namespace {

constexpr float kFontSize = 16;
constexpr float kHeight = 300;
constexpr Color3B kGoodNews{0, 255, 255};

} // namespace

GlobalPrompt* GlobalPrompt::create(std::string text, bool style) {
    return createRef<GlobalPrompt>(std::move(text), style);
}

bool GlobalPrompt::init(std::string text, bool style) {
    if (!YxLayer::init()) return false;
    Label* label = makeLabel(text, {.size = kFontSize, .color = style ? kGoodNews : Color3B::RED});
    label->setCascadeOpacityEnabled(true);
    Sprite* box = addPicture(this, style ? "new_ui/global_boxbg1.png" : "new_ui/global_boxbg2.png",
                             {getContentSize().width / 2, kHeight});
    box->setCascadeOpacityEnabled(true);
    box->setScaleY(0);
    addCentred(box, label);
    box->runAction(Sequence::create(ScaleTo::create(0.15f, 1), DelayTime::create(1),
                                    Spawn::create(FadeOut::create(0.5f), MoveBy::create(0.5f, Vec2(0, 50))),
                                    CallFuncN::create([this](Node* node) { removeSelf(node); })));
    return true;
}
