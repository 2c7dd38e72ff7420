/*
 * Loads one layout for two kinds of help and fills either its scrolling text or its picture
 * holder. The public creators both end in the private create, which stores mode and contents
 * before init reads them. The panel fades in when the layer enters the scene and fades out on a
 * tap.
 */
#include "ui/dialogs/HelpLayer.h"

#include "ui/kit/Kit.h"

HelpLayer* HelpLayer::create(std::string text, std::string title) {
    return create(kText, std::move(text), "", std::move(title));
}

HelpLayer* HelpLayer::createImg(std::string name, std::string title) {
    return create(kPicture, "", std::move(name), std::move(title));
}

HelpLayer* HelpLayer::create(Mode mode, std::string text, std::string name, std::string title) {
    // Built by hand because init takes no arguments: the fields have to be set between
    // construction and init. On failure release gives up the only reference.
    auto* layer = new HelpLayer;
    layer->mode = mode;
    layer->helpText = std::move(text);
    layer->imageName = std::move(name);
    layer->title = std::move(title);
    if (layer->init()) {
        layer->autorelease();
        return layer;
    }
    layer->release();
    return nullptr;
}

bool HelpLayer::init() {
    if (!YxLayer::init()) return false;
    initCsbNodeAndAction("HelpNode.csb");
    if (!assignUINode(bgNode, "bg")) return false;
    if (mode == kPicture)
        initImg();
    else
        initString();
    return true;
}

// A text longer than its window scrolls.
void HelpLayer::initString() {
    showTexts();
    ScrollWidget* window = nullptr;
    Text* text = nullptr;
    if (!assignUINode(window, "ScrollView_1") || !assignUINode(text, "Text_2")) return;
    window->setVisible(true);
    const Size view = window->getContentSize();
    // A height of 0 leaves the text free to grow downwards while its lines wrap at the window's
    // width.
    text->setTextAreaSize(Size(view.width, 0));
    text->ignoreContentAdaptWithSize(true);
    // The inner area is never lower than the window. In a window 300 high, a text of 500 gives 500
    // and scrolls, while one of 120 gives 300 and stays at the top.
    const float height = std::max(view.height, text->getContentSize().height);
    window->setInnerContainerSize(Size(view.width, height));
    text->setAnchorPoint(0, 1);
    text->setPosition(Vec2(0, height));
    // Taps on the text are passed to the same handler that closes the layer.
    listenToTaps(text, [this](Touch* touch) { onTouchEnded(touch, nullptr); });
}

void HelpLayer::initImg() {
    showTexts();
    Node* window = nullptr;
    if (assignUINode(window, "ScrollView_1")) window->setVisible(false);
    Node* holder = nullptr;
    if (!assignUINode(holder, "p_img")) return;
    holder->setVisible(true);
    // Empties the holder so that only the requested picture is in it.
    holder->removeAllChildren();
    addPicture(holder, Fmt("img_ui/help/%s.png", imageName), {}, kAtBottomLeft);
}

void HelpLayer::showTexts() {
    Text* text = nullptr;
    if (assignUINode(text, "Text_2")) text->setString(helpText);
    if (assignUINode(text, "Text_1")) text->setString(title);
}

void HelpLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(bgNode);
}

void HelpLayer::onTouchEnded(Touch*, Event*) { runFadeOutAction(bgNode, true); }
