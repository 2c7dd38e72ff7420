#include "ui/kit/Labels.h"

#include "core/ChessFile.h"

Label* addLabel(Node* parent, const std::string& text, const TextLook& look, const Vec2& place) {
    return uiAdd(parent, makeLabel(text, look), place, look.anchor);
}

Label* makeLabel(const std::string& text, const TextLook& look) {
    Label* label = Label::createWithTTF(text, uiFont(), look.size, Size(look.width, 0), look.align);
    label->setTextColor(Color4B(look.color));
    if (look.outline) label->enableOutline(*look.outline, look.outlineWidth);
    label->setAnchorPoint(look.anchor);
    label->setLetterSpacing(look.spacing);
    return label;
}

std::string uiFont() { return getRespath("fonts/SourceHanSansCN-Regular.ttf", 0, 1); }

RichText* uiRichText(float width, TextHAlignment alignment) {
    RichText* text = RichText::create();
    text->ignoreContentAdaptWithSize(false);
    text->setContentSize(Size(width, 0));
    text->setHorizontalAlignment(alignment);
    return text;
}
