#include "ui/kit/PagedText.h"

bool PagedText::init(const Size& window, int lineHeight, TextLook look) {
    constexpr int kLinesPerPage = 3;
    if (!Node::init()) return false;
    top = window.height;
    pageHeight = static_cast<float>(kLinesPerPage * lineHeight);
    DrawNode* stencil = DrawNode::create();
    stencil->drawSolidRect({}, {window.width, window.height}, Color4B::WHITE);
    Node* clip = ClippingNode::create(stencil);
    addChild(clip);
    look.anchor = kAtTopLeft;
    look.width = window.width;
    label = addLabel(clip, "", look, {0, top});
    label->setLineHeight(static_cast<float>(lineHeight));
    return true;
}

void PagedText::setText(const std::string& text) {
    label->setString(text);
    showPage(0);
}

int PagedText::pageCount() const {
    return std::max(static_cast<int>(std::ceil(label->getContentSize().height / pageHeight)), 1);
}

void PagedText::showPage(int number) {
    page = number;
    label->setPosition(0, top + static_cast<float>(page) * pageHeight);
}

bool PagedText::turnPage() {
    if (page + 1 >= pageCount()) return false;
    showPage(page + 1);
    return true;
}
