#pragma once

#include "core/YxLayer.h"

class PictureButton;

// Chooses texts, buttons and answers of a PopLayer. In the types that say so the opener
// fills the frame itself, in SetPopLayerElement.
enum class PopType : int {
    filledRunOrClose = 0, // filled; RunFunction(0) or ChildCloseLayer(0)
    filledRunSecond = 1,  // filled; RunFunction(1)
    shopRefresh = 2,
    tavernRefresh = 3,
    notice = 4,         // a text without a button, for good
    filledRunFirst = 5, // filled; RunFunction(0)
    retry = 6,          // sends a request again; no other way out, unless allowGivingUp
    scriptQuestion = 7, // answers the battle script
    recast = 8,
    filledNotice = 9, // filled
    updateFailed = 10,
    signLate = 11,
    filledRun12 = 12, // filled; RunFunction with the type's number
    filledRun13 = 13,
    filledRun14 = 14,
    teamChanged = 15,
    filledConfirm = 16, // filled; callBackConfirm
    textNotice = 17,
    jewelInside = 18,
};

// The older confirmation and notice: a frame with a cancel, a confirm and a hidden
// web-page button. It stays until one of them, or its opener, removes it.
class PopLayer : public YxLayer {
public:
    // price: the number that the refresh and sign-in types show. The last argument has no
    // effect.
    static PopLayer* create(PopType type, EventDelegate* delegate, int price, int reserved);
    const char* className() const override { return "PopLayer"; }

    using YxLayer::init;
    virtual bool init(PopType type, EventDelegate* delegate, int price, int reserved);
    // Not a screen: neither the layer manager nor the tutorial hears of it.
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }

    // The message of the types that have one.
    void setTitle(const char* text);
    using YxLayer::setTag;
    // Of the request that the retry sends again.
    void setTag(std::string tag) { requestTag = std::move(tag); }
    // Gives the retry a cancel button after all.
    void allowGivingUp(std::function<void()> giveUp);
    void setShoppingMenuVisibal(bool visible);

    void sureMenu(Ref* sender);
    void cancelMenu(Ref* sender);
    void OnlyRemoveThis();
    void clickColseMenu(Ref* sender);
    void goShoppingMenu(Ref* sender);
    // Pops the frame open.
    void ScaleToBg(Sprite* unused);

private:
    void addButtons();
    void addContent(int price);
    void askInFilledFrame();
    void confirmAlone(float y);
    Label* addText(const std::string& text, const Vec2& position, float fontSize);
    void addPriceLine(const char* before, int price, const char* after);
    void answer();

    Sprite* bgSprite = nullptr;
    PopType popType = PopType::notice;
    Weak<EventDelegate> delegate;
    PictureButton* cancelButton = nullptr;
    PictureButton* sureButton = nullptr;
    Label* messageLabel = nullptr;
    std::string requestTag;
    std::function<void()> onGiveUp;
    PictureButton* shopButton = nullptr;
};
