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
    void setVerticalSpace(float points);
    void setHorizontalAlignment(TextHAlignment value);
    // Lays out now; the size is right afterwards. Width 0 means no wrapping.
    void formatText();
    void setContentSize(const Size& value) override;
    using Node::setContentSize;
    Size getVirtualRendererSize() const override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) override;

protected:
    Widget* createCloned() const override { return RichText::create(); }
    void copyFrom(const Widget* model) override;

private:
    std::vector<RefPtr<RichElement>> elements;
    std::vector<Node*> parts;
    Size wished;
    Size laidOut;
    float verticalSpace = 0;
    TextHAlignment alignment = TextHAlignment::LEFT;
    bool dirty = false;
};

} // namespace engine
