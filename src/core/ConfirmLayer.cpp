/*
 * Asks a question with a confirm and a cancel button. init loads the layout, places the text and
 * ties the buttons to their methods; without the layout it fails. Captions can be replaced
 * afterwards through setCaptions.
 */
#include "core/ConfirmLayer.h"

namespace {

constexpr Vec2 kTextPlace{300, 167};
constexpr Size kTextArea{500, 120};

} // namespace

ConfirmLayer* ConfirmLayer::create(std::string text, int fontSize, EventDelegate* delegate) {
    return createRef<ConfirmLayer>(text, fontSize, delegate);
}

bool ConfirmLayer::init(const std::string& text, int fontSize, EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    initCsbNodeAndAction("ConfirmNode.csb");
    if (!csbRoot) return false;
    showText(text, fontSize);
    Widget *confirmButton = nullptr, *cancelButton = nullptr;
    assignUINode(confirmButton, "btn_confirm");
    assignUINode(cancelButton, "btn_cancel");
    addBtnEvent(confirmButton, [this] { confirm(); });
    addBtnEvent(cancelButton, [this] { cancel(); });
    return true;
}

// Position and area come from the constants above, not from the layout.
void ConfirmLayer::showText(const std::string& text, int fontSize) {
    Text* question = nullptr;
    if (!assignUINode(question, "text")) return;
    question->setString(text);
    question->setTextHorizontalAlignment(TextHAlignment::CENTER);
    question->setTextVerticalAlignment(TextVAlignment::CENTER);
    question->setAnchorPoint(0.5f, 0.5f);
    question->setPosition(kTextPlace);
    // Must be off for the text to wrap within the fixed area instead of sizing itself to its
    // content.
    question->ignoreContentAdaptWithSize(false);
    question->setTextAreaSize(kTextArea);
    // Zero or less keeps the layout's font size.
    if (fontSize > 0) question->setFontSize(static_cast<float>(fontSize));
}

// Needs a loaded layout with a "Text_1" in both buttons.
void ConfirmLayer::setCaptions(const std::string& confirm, const std::string& cancel) {
    for (const auto& [button, caption] : {std::pair("btn_confirm", &confirm), {"btn_cancel", &cancel}})
        dynamic_cast<Text&>(*findChildNode("Text_1", findChildNode(button, this))).setString(*caption);
}

void ConfirmLayer::confirm() {
    // Keeps the dialog alive if the callback removes it.
    const RefPtr<Node> keep(this);
    if (delegate) delegate->callBackConfirm();
    removeFromParent();
}
