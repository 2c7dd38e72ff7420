/*
 * Lays out a list of text pieces, pictures, nodes and line breaks as one string and turns the
 * result into child nodes. Layout gives each character a width and an owning element, so text and
 * objects are broken into lines together. It creates no nodes and also serves to measure the size.
 * Building runs the layout again and makes one part for each stretch of a line that belongs to one
 * element. The dirty flag joins the two halves: a change sets it, and the next visible visit or
 * formatText call rebuilds the parts.
 */
#include "engine/RichText.h"

#include "engine/Director.h"
#include "engine/Encoding.h"
#include "engine/FontFace.h"
#include "engine/FontMetrics.h"
#include "engine/Label.h"
#include "engine/TextWrap.h"
#include "engine/Typeset.h"

namespace engine {

// --- elements ---------------------------------------------------------------

RichElementText* RichElementText::create(int tag, const Color3B& color, uint8_t opacity, const std::string& text,
                                         const std::string& font, float fontSize) {
    auto* element = new RichElementText();
    element->autorelease();
    element->tag = tag;
    element->color = color;
    element->opacity = opacity;
    element->text = text;
    element->font = font;
    element->fontSize = fontSize;
    return element;
}

// Only the path is kept here; the picture is first loaded when layOut measures it.
RichElementImage* RichElementImage::create(int tag, const Color3B& color, uint8_t opacity, const std::string& path) {
    auto* element = new RichElementImage();
    element->autorelease();
    element->tag = tag;
    element->color = color;
    element->opacity = opacity;
    element->picture = path;
    return element;
}

RichElementCustomNode* RichElementCustomNode::create(int tag, const Color3B& color, uint8_t opacity, Node* node) {
    auto* element = new RichElementCustomNode();
    element->autorelease();
    element->tag = tag;
    element->color = color;
    element->opacity = opacity;
    element->node = node;
    return element;
}

RichElementNewLine* RichElementNewLine::create(int tag) {
    auto* element = new RichElementNewLine();
    element->autorelease();
    element->tag = tag;
    // layOut turns this flag into a newline character, whatever else the element holds.
    element->lineBreak = true;
    return element;
}

// --- layout -----------------------------------------------------------------

// All elements as one text; a picture or a node is one character of it.
struct RichText::Typeset {
    // Both parts are maxima over the elements of the line, taken separately, so that different
    // font sizes share one base line.
    struct Row {
        float above = 0, below = 0; // the base line
        float height() const { return above + below; }
    };
    std::u32string characters;
    std::vector<float> advances;
    // Runs in step with characters and advances. "Hi", a picture and "!" give the owners 0, 0, 1,
    // 2, while objects has three entries.
    std::vector<int> owners; // the element of each character
    std::vector<TextLine> lines;
    std::vector<Row> rows;
    std::vector<Size> objects; // by element: size of a picture or node
    Size size;
};

RichText* RichText::create() { return createRef<RichText>(); }

bool RichText::init() { return Widget::init(); }

RichText::Typeset RichText::layOut() const {
    Typeset t;
    for (size_t i = 0; i < elements.size(); ++i) {
        RichElement* element = elements[i];
        const int owner = static_cast<int>(i);
        const bool isObject = element->node || !element->picture.empty();
        Size object;
        // The bounding box takes in the node's own scale.
        if (element->node)
            object = element->node->getBoundingBox().size;
        else if (isObject)
            object = Director::getInstance()->getTextureCache()->addImage(element->picture)->getContentSize();
        // Text gets an entry too, a zero size, so that an element's index fits this list.
        t.objects.push_back(object);
        std::u32string text = decodeUtf8(element->text);
        if (isObject) text = kObjectCharacter;
        if (element->lineBreak) text = U'\n';
        const std::shared_ptr<FontFace> face = FontFace::get(element->font);
        for (const char32_t c : text) {
            t.characters += c;
            // The face gives advances for a font size of 1: 0.5 at size 20 makes 10 units.
            t.advances.push_back(isObject ? object.width : face->advance(c) * element->fontSize);
            t.owners.push_back(owner);
        }
    }
    // Without this, an empty list of lines would make the unsigned count minus one below wrap to a
    // huge number.
    if (t.characters.empty()) return t;

    t.lines = breakLines(t.characters, t.advances, getWishedSize().width);
    for (const TextLine& line : t.lines) {
        Typeset::Row row;
        // An empty line is as high as the text that ends it.
        const int last = std::max(line.end, std::min(line.first + 1, static_cast<int>(t.owners.size())));
        // With an empty last line after "a\n", first is 2 and so is last, so the loop starts at 1
        // and measures the newline's element.
        for (int i = std::min(line.first, last - 1), owner = -1; i < last; ++i) {
            // Measures once for each run of characters with the same owner; the start value -1
            // lets the first one through.
            if (std::exchange(owner, t.owners[static_cast<size_t>(i)]) == t.owners[static_cast<size_t>(i)]) continue;
            const RichElement* element = elements[static_cast<size_t>(owner)];
            const float height = FontMetrics::lineHeight(element->font, element->fontSize);
            const float object = t.objects[static_cast<size_t>(owner)].height;
            // Puts the middle of the line kSquareMiddle font sizes above the base line. If that is
            // 7 units and the line height 24, 5 lie below and 19 above; a picture 40 high also
            // goes down 5 and reaches up 35.
            const float below = height / 2 - element->fontSize * kSquareMiddle;
            row.below = std::max(row.below, below);
            row.above = std::max(row.above, object > 0 ? object - below : height - below);
        }
        t.rows.push_back(row);
        t.size.width = std::max(t.size.width, line.width);
        t.size.height += row.height();
    }
    t.size.height += verticalSpace * static_cast<float>(t.lines.size() - 1);
    return t;
}

// What was set, whatever the text takes.
Size RichText::getWishedSize() const { return Widget::getVirtualRendererSize(); }

// Lays out anew on each call. layOut must take its width from getWishedSize, since asking this
// method would recurse without end.
Size RichText::getVirtualRendererSize() const { return layOut().size; }

// A height that nobody set follows the text.
void RichText::fitParts() {
    dirty = true;
    if (isIgnoreContentAdaptWithSize()) return;
    const Size wished = getWishedSize(), text = layOut().size;
    // A wished size of 300 by 0 with a text of 240 by 60 becomes 300 by 60.
    Node::setContentSize(
        Size(wished.width > 0 ? wished.width : text.width, wished.height > 0 ? wished.height : text.height));
}

void RichText::formatText() {
    if (dirty) buildParts();
}

void RichText::visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) {
    // Built before the children are visited, so new parts are drawn in the same pass. A hidden
    // text stays dirty until it is shown.
    if (isVisible()) formatText();
    Widget::visit(renderer, parentTransform, flags);
}

// --- nodes ------------------------------------------------------------------

void RichText::buildParts() {
    dirty = false;
    const Typeset t = layOut();
    // Holds references to the former parts until the end, while placeLine fills the emptied list
    // again.
    const std::vector<RefPtr<Node>> old = std::exchange(parts, {});
    float top = getContentSize().height;
    for (size_t i = 0; i < t.lines.size(); ++i) {
        // Negative when a line is wider than the content: 200 minus 260 gives -60, so a centred
        // line starts at -30.
        const float free = getContentSize().width - t.lines[i].width;
        const float x = alignment == TextHAlignment::LEFT ? 0 : alignment == TextHAlignment::CENTER ? free / 2 : free;
        placeLine(t, i, Vec2(x, top - t.rows[i].height()));
        top -= t.rows[i].height() + verticalSpace;
    }
    // Nodes that are still shown keep their timers and actions.
    for (const RefPtr<Node>& node : old) {
        // Labels and sprites are made anew each time, so the old ones go; a custom node is found
        // again by its pointer.
        if (std::find(parts.begin(), parts.end(), node) == parts.end()) node->removeFromParent();
    }
    // The fresh parts have not been shaded yet.
    onLookChanged();
}

void RichText::placeLine(const Typeset& t, size_t number, const Vec2& corner) {
    const TextLine& line = t.lines[number];
    float x = corner.x;
    for (int first = line.first, end = first; first < line.end; first = end) {
        const int owner = t.owners[static_cast<size_t>(first)];
        float width = 0;
        // Takes at least one character, which keeps the outer loop moving.
        for (; end < line.end && t.owners[static_cast<size_t>(end)] == owner; ++end)
            width += t.advances[static_cast<size_t>(end)];
        Node* part = makePart(t, first, end);
        float y = corner.y;
        if (t.objects[static_cast<size_t>(owner)] == Size()) {
            const auto* label = static_cast<Label*>(part);
            // Brings the label's base line to that of the row: with 8 units below in the row and 5
            // in the label, it is raised by 3.
            y += t.rows[number].below - (label->getLineHeight() / 2 - label->getFontSize() * kSquareMiddle);
        }
        // Puts the lower left corner of the bounding box on the target, whatever the anchor. At
        // position 10 with the box at 4 and a target of 50, the part moves to 56. A reused node's
        // old position cancels out.
        part->setPosition(part->getPosition() + Vec2(x, y) - part->getBoundingBox().origin);
        parts.emplace_back(part);
        // Steps by the advances that the line was broken with, not by the width of the part.
        x += width;
    }
}

// Returns the element's own node, a new sprite or a new label for the characters from first up to,
// but not including, end. A node goes before a picture, as in layOut.
Node* RichText::makePart(const Typeset& t, int first, int end) {
    RichElement* element = elements[static_cast<size_t>(t.owners[static_cast<size_t>(first)])];
    Node* part = element->node;
    if (!part && !element->picture.empty()) part = Sprite::create(element->picture);
    if (part) {
        part->setColor(element->color);
        part->setOpacity(element->opacity);
    } else {
        const std::u32string_view text =
            std::u32string_view(t.characters).substr(static_cast<size_t>(first), static_cast<size_t>(end - first));
        Label* label = Label::createWithTTF(encodeUtf8(text), element->font, element->fontSize);
        label->setTextColor(Color4B(element->color, element->opacity));
        part = label;
    }
    // A custom node kept from the last build is already a child and must not be added twice.
    if (part->getParent() != this) addOwnChild(part, 0);
    return part;
}

void RichText::onLookChanged() {
    for (const RefPtr<Node>& part : parts) shadePart(part);
}

// --- content ----------------------------------------------------------------

void RichText::pushBackElement(RichElement* element) { insertElement(element, getElementCount()); }

// Null is ignored. The index is clamped: a negative one inserts at the front, one past the count
// appends.
void RichText::insertElement(RichElement* element, int index) {
    if (!element) return;
    elements.insert(elements.begin() + std::clamp(index, 0, getElementCount()), element);
    adapt();
}

void RichText::removeElement(int index) {
    if (index < 0 || index >= getElementCount()) return;
    elements.erase(elements.begin() + index);
    adapt();
}

// Takes out the first occurrence only; an element that is not in the list changes nothing.
void RichText::removeElement(RichElement* element) {
    const auto found = std::find(elements.begin(), elements.end(), element);
    if (found != elements.end()) removeElement(static_cast<int>(found - elements.begin()));
}

void RichText::removeAllElements() {
    elements.clear();
    adapt();
}

void RichText::setVerticalSpace(float points) {
    verticalSpace = points;
    adapt();
}

void RichText::setHorizontalAlignment(TextHAlignment value) {
    alignment = value;
    // Alignment shifts lines but does not change the measured size, so a rebuild is enough.
    dirty = true;
}

// The widget must be a RichText. Its elements are shared, not cloned, and are added after those
// already here.
void RichText::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const RichText*>(widget);
    for (const RefPtr<RichElement>& element : model->elements) {
        // A node is in one place only.
        if (!element->node) elements.push_back(element);
    }
    verticalSpace = model->verticalSpace;
    alignment = model->alignment;
    Widget::copyFrom(model);
}

} // namespace engine
