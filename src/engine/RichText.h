// Text in many looks.
#pragma once

#include <string>
#include <vector>

#include "engine/Widget.h"

namespace engine {

// Runs of text, pictures and nodes that are wrapped together at the widget's width.
class RichElement : public Ref {
public:
    int getTag() const { return tag; }

protected:
    friend class RichText;
    int tag = 0;
    Color3B color = Color3B::WHITE;
    uint8_t opacity = 255;
    std::string text, font;
    float fontSize = 20;
    std::string picture;
    RefPtr<Node> node;
    bool lineBreak = false;
};

class RichElementText : public RichElement {
public:
    static RichElementText* create(int tag, const Color3B& color, uint8_t opacity, const std::string& text,
                                   const std::string& font, float fontSize);
};

class RichElementImage : public RichElement {
public:
    static RichElementImage* create(int tag, const Color3B& color, uint8_t opacity, const std::string& path);
};

class RichElementCustomNode : public RichElement {
public:
    static RichElementCustomNode* create(int tag, const Color3B& color, uint8_t opacity, Node* node);
};

class RichElementNewLine : public RichElement {
public:
    static RichElementNewLine* create(int tag);
};

class RichText : public Widget {
public:
    static RichText* create();
    bool init() override;
    void pushBackElement(RichElement* element);
    void insertElement(RichElement* element, int index);
    void removeElement(int index);
    void removeElement(RichElement* element);
    void removeAllElements();
    int getElementCount() const { return static_cast<int>(elements.size()); }
    // Between the lines.
    void setVerticalSpace(float points);
    void setHorizontalAlignment(TextHAlignment value);
    // The size is right at once: texts wrap at the width that was set, if any, and the
    // height follows them unless one was set. This makes the nodes too, which else
    // come with the next drawing.
    void formatText();
    // Of the text as it is wrapped.
    Size getVirtualRendererSize() const override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) override;

protected:
    Widget* createCloned() const override { return RichText::create(); }
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    void fitParts() override;

private:
    std::vector<RefPtr<RichElement>> elements;
    struct Typeset;
    Size getWishedSize() const;
    Typeset layOut() const;
    void buildParts();
    void placeLine(const Typeset& typeset, size_t line, const Vec2& corner);
    Node* makePart(const Typeset& typeset, int first, int end);

    std::vector<RefPtr<Node>> parts;
    float verticalSpace = 0;
    TextHAlignment alignment = TextHAlignment::LEFT;
    bool dirty = false;
};

} // namespace engine
