/*
 * Builds the nodes of a parsed layout and plays its timeline. Three tables, of kinds, keys and
 * properties, are the vocabulary: the lookup functions hand out places in them or pointers to
 * them, and the parsed file carries these, so that building and playing need no search by word.
 * createNode loads a file and lets build make each item, apply its settings and then add its
 * children. A Timeline shares the parsed file, binds each track to a node by name in start, and
 * from then on show writes the values for the current frame into the nodes.
 */
#include "engine/LayoutLoader.h"

#include "engine/Button.h"
#include "engine/CheckBox.h"
#include "engine/EditBox.h"
#include "engine/ImageView.h"
#include "engine/Layout.h"
#include "engine/LayoutFile.h"
#include "engine/ListView.h"
#include "engine/LoadingBar.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/Text.h"

namespace engine {
namespace {

using Setting = LayoutFile::Setting;

// --- kinds --------------------------------------------------------------------------

struct Kind {
    const char* name;
    // Null for textfield alone, which cannot be made without its settings; build then calls
    // createField.
    Node* (*create)();
};

// Its picture is told when it is made.
Node* createField(const LayoutFile::Item& item) {
    // The picture has to be known before create, so this looks ahead in the settings that build
    // applies afterwards. words[0] is there because the key table asks for at least one word after
    // "file".
    for (const Setting& setting : item.settings)
        if (std::string("file") == setting.key->name) return EditBox::create(Size(), setting.words[0]);
    return EditBox::create(Size(), Scale9Sprite::create());
}

// An item stores its kind as a place in this table, and the kind lists of kKeys refer to these
// names, so a name changed here must be changed there too.
const Kind kKinds[] = {
    {"node", [] { return Node::create(); }},
    {"panel", []() -> Node* { return Layout::create(); }},
    {"image", []() -> Node* { return ImageView::create(); }},
    {"sprite", []() -> Node* { return Sprite::create(); }},
    {"text", []() -> Node* { return Text::create(); }},
    {"button", []() -> Node* { return Button::create(); }},
    {"checkbox", []() -> Node* { return CheckBox::create(); }},
    {"slider", []() -> Node* { return Slider::create(); }},
    {"loadingbar", []() -> Node* { return LoadingBar::create("", 100); }},
    {"listview", []() -> Node* { return ListView::create(); }},
    {"scrollview", []() -> Node* { return ScrollWidget::create(); }},
    {"textfield", nullptr},
    {"bmfont", []() -> Node* { return TextBMFont::create(); }},
};

// --- keys ---------------------------------------------------------------------------

template <class T>
T* as(Node* node) {
    // Null when the node is of another class; this is how one apply function serves several kinds.
    return dynamic_cast<T*>(node);
}

// A value that was left out reads as the given standard, so the apply functions need not ask how
// many were written.
float number(const Setting& s, size_t i, float standard = 0) { return i < s.numbers.size() ? s.numbers[i] : standard; }
std::string word(const Setting& s, size_t i) { return i < s.words.size() ? s.words[i] : ""; }
// An empty list of numbers reads as 0 and so as no.
bool yes(const Setting& s) { return number(s, 0) != 0; }

// One number: the same width on all sides; four: left, top, right, bottom.
Rect insetsIn(const Size& picture, const Setting& s) {
    // Each missing side takes the value of an earlier one: 10 alone gives 10 all round, while 10 5
    // gives left and right 10, top and bottom 5.
    const float left = number(s, 0), top = number(s, 1, left), right = number(s, 2, left), bottom = number(s, 3, top);
    // The result is the stretching middle, not the borders: a picture of 64 x 32 with the number
    // 10 gives x 10, y 10, width 44, height 12. Borders that meet or overlap still leave a middle
    // of 1, as with a width of 16, where 16 - 10 - 10 would be -4.
    return {left, top, std::max(picture.width - left - right, 1.f), std::max(picture.height - top - bottom, 1.f)};
}

template <class T>
void slice(T* widget, const Setting& s) {
    // The insets are worked out from the size at this moment, so the picture must be loaded
    // already. That is why "file" and "files" stand before "slice" in kKeys.
    widget->setCapInsets(insetsIn(widget->getVirtualRendererSize(), s));
    widget->setScale9Enabled(true);
}

// The first class that fits takes the file, and Layout, the base that scroll views and list views
// share with panels, comes last. A textfield has no branch here, since createField has already
// used its file.
void applyFile(Node* node, const Setting& s) {
    const std::string file = word(s, 0);
    if (auto* image = as<ImageView>(node))
        image->loadTexture(file);
    else if (auto* sprite = as<Sprite>(node))
        sprite->setTexture(file);
    else if (auto* bar = as<LoadingBar>(node))
        bar->loadTexture(file);
    else if (auto* text = as<TextBMFont>(node))
        text->setFntFile(file);
    else if (auto* panel = as<Layout>(node))
        panel->setBackGroundImage(file);
}

void applyFiles(Node* node, const Setting& s) {
    // From one to five names may be given; those left out are passed on as empty strings.
    if (auto* button = as<Button>(node)) button->loadTextures(word(s, 0), word(s, 1), word(s, 2));
    if (auto* box = as<CheckBox>(node)) box->loadTextures(word(s, 0), word(s, 1), word(s, 2));
    if (auto* slider = as<Slider>(node)) {
        // For a slider the order of the words is bar, progress bar, then up to three pictures of
        // the ball.
        slider->loadBarTexture(word(s, 0));
        slider->loadProgressBarTexture(word(s, 1));
        slider->loadSlidBallTextures(word(s, 2), word(s, 3), word(s, 4));
    }
}

void applySlice(Node* node, const Setting& s) {
    if (auto* image = as<ImageView>(node)) slice(image, s);
    if (auto* button = as<Button>(node)) slice(button, s);
    if (auto* panel = as<Layout>(node)) {
        // A panel's picture is its background, so the insets come from that picture's size and not
        // from the panel's own.
        panel->setBackGroundImageCapInsets(insetsIn(panel->getBackGroundImageSize(), s));
        panel->setBackGroundImageScale9Enabled(true);
    }
}

void applyFont(Node* node, const Setting& s) {
    const float size = number(s, 0);
    if (auto* text = as<Text>(node)) text->setFontSize(size);
    if (auto* button = as<Button>(node)) button->setTitleFontSize(size);
}

void applyFace(Node* node, const Setting& s) {
    if (auto* text = as<Text>(node)) text->setFontName(word(s, 0));
    if (auto* button = as<Button>(node)) button->setTitleFontName(word(s, 0));
}

// A text has a colour of its own for its letters; other nodes are tinted as a whole. Textfields do
// not come here, because their own "color" row stands before the "*" row and layoutKey takes the
// first that fits.
void applyColor(Node* node, const Setting& s) {
    if (auto* text = as<Text>(node))
        text->setTextColor(Color4B(s.color));
    else
        node->setColor(s.color);
}

void applyValue(Node* node, const Setting& s) {
    if (auto* text = as<Text>(node)) text->setString(word(s, 0));
    if (auto* text = as<TextBMFont>(node)) text->setString(word(s, 0));
}

// Any word other than center and right means left.
TextHAlignment horizontal(const std::string& name) {
    if (name == "center") return TextHAlignment::CENTER;
    return name == "right" ? TextHAlignment::RIGHT : TextHAlignment::LEFT;
}

void applyAlign(Node* node, const Setting& s) {
    // The cast needs no check, as the table offers this function to the kind "text" alone. A
    // second word that is missing or unknown gives the top.
    auto* text = as<Text>(node);
    text->setTextHorizontalAlignment(horizontal(word(s, 0)));
    const std::string v = word(s, 1);
    text->setTextVerticalAlignment(v == "center"   ? TextVAlignment::CENTER
                                   : v == "bottom" ? TextVAlignment::BOTTOM
                                                   : TextVAlignment::TOP);
}

// Used just by rows for "textfield", whose nodes come from createField and are therefore edit
// boxes.
EditBox* field(Node* node) { return static_cast<EditBox*>(node); }

void applySize(Node* node, const Setting& s) {
    // Must come before the size is set: a widget that still adapts to its content would not hold
    // the given one. For a text this is also what ends its following of the string.
    if (auto* widget = as<Widget>(node)) widget->ignoreContentAdaptWithSize(false);
    node->setContentSize(Size(number(s, 0), number(s, 1)));
}

void applyDirection(Node* node, const Setting& s) {
    const std::string name = word(s, 0);
    using Direction = ScrollWidget::Direction;
    // Unknown words fall back to vertical for lists and scroll views, and to left for loading
    // bars.
    if (auto* list = as<ScrollWidget>(node))
        list->setDirection(name == "horizontal" ? Direction::HORIZONTAL
                           : name == "both"     ? Direction::BOTH
                           : name == "none"     ? Direction::NONE
                                                : Direction::VERTICAL);
    if (auto* bar = as<LoadingBar>(node))
        bar->setDirection(name == "right" ? LoadingBar::Direction::RIGHT : LoadingBar::Direction::LEFT);
}

void applyGravity(Node* node, const Setting& s) {
    using Gravity = ListView::Gravity;
    static const std::map<std::string, Gravity> kGravities = {
        {"left", Gravity::LEFT}, {"right", Gravity::RIGHT}, {"top", Gravity::TOP}, {"bottom", Gravity::BOTTOM}};
    auto* list = as<ListView>(node);
    const auto found = kGravities.find(word(s, 0));
    // The fallback depends on the direction, so "direction" has to be applied first. With
    // "center", or any word not in the map, a horizontal list centres its items vertically and a
    // vertical one centres them horizontally.
    const bool row = list->getDirection() == ScrollWidget::Direction::HORIZONTAL;
    list->setGravity(found != kGravities.end() ? found->second
                     : row                     ? Gravity::CENTER_VERTICAL
                                               : Gravity::CENTER_HORIZONTAL);
}

// Applied in this order, whatever their order in the file: pictures before sizes, and
// direction before gravity.
const LayoutKey kKeys[] = {
    {"file", "panel image sprite loadingbar listview scrollview textfield bmfont", 'w', 1, 1, applyFile},
    {"files", "button checkbox slider", 'w', 1, 5, applyFiles},
    {"slice", "panel image button listview scrollview", 'n', 1, 4, applySlice},
    {"flip", "image sprite", 'f', 0, 1,
     [](Node* node, const Setting& s) {
         if (auto* image = as<ImageView>(node)) image->setFlippedX(yes(s));
         if (auto* sprite = as<Sprite>(node)) sprite->setFlippedX(yes(s));
     }},
    {"fill", "panel listview scrollview", 'c', 1, 1,
     [](Node* node, const Setting& s) { as<Layout>(node)->setBackGroundColor(s.color); }},
    {"face", "text button", 'w', 1, 1, applyFace},
    {"font", "text button", 'n', 1, 1, applyFont},
    {"font", "textfield", 'n', 1, 1, [](Node* node, const Setting& s) { field(node)->setFontSize(number(s, 0)); }},
    {"color", "textfield", 'c', 1, 1,
     [](Node* node, const Setting& s) { field(node)->setFontColor(Color4B(s.color)); }},
    {"color", "*", 'c', 1, 1, applyColor},
    {"titlecolor", "button", 'c', 1, 1, [](Node* node, const Setting& s) { as<Button>(node)->setTitleColor(s.color); }},
    {"align", "text", 'w', 1, 2, applyAlign},
    {"align", "textfield", 'w', 1, 1,
     [](Node* node, const Setting& s) { field(node)->setTextHorizontalAlignment(horizontal(word(s, 0))); }},
    {"outline", "text", 'c', 1, 1,
     [](Node* node, const Setting& s) { as<Text>(node)->enableOutline(Color4B(s.color)); }},
    {"shadow", "text", 'c', 1, 1, [](Node* node, const Setting& s) { as<Text>(node)->enableShadow(Color4B(s.color)); }},
    {"spacing", "text", 'n', 1, 1, [](Node* node, const Setting& s) { as<Text>(node)->setLineSpacing(number(s, 0)); }},
    {"title", "button", 'w', 1, 1, [](Node* node, const Setting& s) { as<Button>(node)->setTitleText(word(s, 0)); }},
    {"zoom", "button", 'n', 1, 1, [](Node* node, const Setting& s) { as<Button>(node)->setZoomScale(number(s, 0)); }},
    {"value", "text bmfont", 'w', 1, 1, applyValue},
    {"value", "textfield", 'w', 1, 1, [](Node* node, const Setting& s) { field(node)->setText(word(s, 0)); }},
    {"hint", "textfield", 'w', 1, 1, [](Node* node, const Setting& s) { field(node)->setPlaceHolder(word(s, 0)); }},
    {"longest", "textfield", 'n', 1, 1,
     [](Node* node, const Setting& s) { field(node)->setMaxLength(static_cast<int>(number(s, 0))); }},
    {"password", "textfield", 'f', 0, 1,
     [](Node* node, const Setting& s) {
         field(node)->setInputFlag(yes(s) ? EditBox::InputFlag::PASSWORD : EditBox::InputFlag::NONE);
     }},
    {"selected", "checkbox", 'f', 0, 1, [](Node* node, const Setting& s) { as<CheckBox>(node)->setSelected(yes(s)); }},
    {"maximum", "slider", 'n', 1, 1,
     [](Node* node, const Setting& s) { as<Slider>(node)->setMaxPercent(static_cast<int>(number(s, 0))); }},
    {"percent", "slider loadingbar", 'n', 1, 1,
     [](Node* node, const Setting& s) {
         // A slider takes whole numbers, so 49.9 becomes 49, while a loading bar keeps the
         // fraction. "maximum" stands before "percent" in the table, so that a slider has its
         // range before its value.
         if (auto* slider = as<Slider>(node)) slider->setPercent(static_cast<int>(number(s, 0)));
         if (auto* bar = as<LoadingBar>(node)) bar->setPercent(number(s, 0));
     }},
    {"size", "*", 'n', 2, 2, applySize},
    {"clip", "panel listview scrollview", 'f', 0, 1,
     [](Node* node, const Setting& s) { as<Layout>(node)->setClippingEnabled(yes(s)); }},
    {"direction", "listview scrollview loadingbar", 'w', 1, 1, applyDirection},
    {"inner", "scrollview", 'n', 2, 2,
     [](Node* node, const Setting& s) {
         as<ScrollWidget>(node)->setInnerContainerSize(Size(number(s, 0), number(s, 1)));
     }},
    {"margin", "listview", 'n', 1, 1,
     [](Node* node, const Setting& s) { as<ListView>(node)->setItemsMargin(number(s, 0)); }},
    {"gravity", "listview", 'w', 1, 1, applyGravity},
    {"bounce", "listview scrollview", 'f', 0, 1,
     [](Node* node, const Setting& s) { as<ScrollWidget>(node)->setBounceEnabled(yes(s)); }},
    {"bar", "listview scrollview", 'f', 0, 1,
     [](Node* node, const Setting& s) { as<ScrollWidget>(node)->setScrollBarEnabled(yes(s)); }},
    {"anchor", "*", 'n', 2, 2,
     [](Node* node, const Setting& s) { node->setAnchorPoint(Vec2(number(s, 0), number(s, 1))); }},
    {"at", "*", 'n', 2, 2, [](Node* node, const Setting& s) { node->setPosition(Vec2(number(s, 0), number(s, 1))); }},
    {"scale", "*", 'n', 1, 2,
     [](Node* node, const Setting& s) { node->setScale(number(s, 0), number(s, 1, number(s, 0))); }},
    {"rotate", "*", 'n', 1, 1, [](Node* node, const Setting& s) { node->setRotation(number(s, 0)); }},
    {"opacity", "*", 'n', 1, 1,
     [](Node* node, const Setting& s) {
         // Clamped before the cast, since turning a float outside the range of a byte into one is
         // undefined: 300 gives 255, -5 gives 0. Fractions are cut off here, not rounded as in
         // toByte.
         node->setOpacity(static_cast<uint8_t>(std::clamp(number(s, 0), 0.f, 255.f)));
     }},
    {"visible", "*", 'f', 0, 1, [](Node* node, const Setting& s) { node->setVisible(yes(s)); }},
    {"z", "*", 'n', 1, 1, [](Node* node, const Setting& s) { node->setLocalZOrder(static_cast<int>(number(s, 0))); }},
    {"tag", "*", 'n', 1, 1, [](Node* node, const Setting& s) { node->setTag(static_cast<int>(number(s, 0))); }},
    {"touch", "panel image text button checkbox slider loadingbar listview scrollview textfield bmfont", 'f', 0, 1,
     [](Node* node, const Setting& s) { as<Widget>(node)->setTouchEnabled(yes(s)); }},
};

// --- the timeline's properties --------------------------------------------------------

struct Property {
    const char* name;
    // How many numbers each key of a track must hold. show reads that many without a check and has
    // room for three, so a property with more needs a larger array there.
    size_t values;
    bool steps; // jumps at its keys
    void (*apply)(Node* node, const float* values);
};

// Values between two keys are fractions, so they are rounded first: 254.6 gives 255 and -3 gives
// 0.
uint8_t toByte(float value) { return static_cast<uint8_t>(std::clamp(std::round(value), 0.f, 255.f)); }

// A track stores its property as a place in this table. Unlike the "scale" key of an item, which
// may have one number, "scale" here takes two. "visible" steps because any value between 1 and 0
// would still count as visible.
const Property kProperties[] = {
    {"at", 2, false, [](Node* node, const float* v) { node->setPosition(Vec2(v[0], v[1])); }},
    {"scale", 2, false, [](Node* node, const float* v) { node->setScale(v[0], v[1]); }},
    {"rotate", 1, false, [](Node* node, const float* v) { node->setRotation(v[0]); }},
    {"opacity", 1, false, [](Node* node, const float* v) { node->setOpacity(toByte(v[0])); }},
    {"color", 3, false,
     [](Node* node, const float* v) { node->setColor(Color3B(toByte(v[0]), toByte(v[1]), toByte(v[2]))); }},
    {"visible", 1, true, [](Node* node, const float* v) { node->setVisible(v[0] != 0); }},
};

// The added spaces make whole words match: "text" is found in "text button" but not in
// "textfield".
bool lists(const std::string& kinds, const std::string& kind) {
    return kinds == "*" || (" " + kinds + " ").find(" " + kind + " ") != std::string::npos;
}

// Goes down into each child before it turns to the next, and tests a child before what is below
// it. The root itself is not tested, and of several nodes with one name the first that is met
// wins.
Node* findByName(Node* root, const std::string& name) {
    for (Node* child : root->getChildren()) {
        if (child->getName() == name) return child;
        if (Node* found = findByName(child, name)) return found;
    }
    return nullptr;
}

Node* build(const LayoutFile::Item& item) {
    const Kind& kind = kKinds[item.kind];
    // item.kind is used unchecked as an index, so it must be a place that layoutKind gave and not
    // -1.
    Node* node = kind.create ? kind.create() : createField(item);
    node->setName(item.name);
    // The settings are applied just as they are listed; the order that kKeys asks for must already
    // be in the list. Children do not exist yet at this point.
    for (const Setting& setting : item.settings) setting.key->apply(node, setting);
    // Only a text that was given no size goes on following what it shows.
    auto* widget = as<Widget>(node);
    if (widget && !as<Text>(node) && !as<TextBMFont>(node)) widget->ignoreContentAdaptWithSize(false);
    for (const LayoutFile::Item& child : item.children) {
        Node* part = build(child);
        // build has already applied the child's "z", so its order is read back and handed on to
        // addChild.
        node->addChild(part, part->getLocalZOrder());
    }
    return node;
}

} // namespace

int layoutKind(const std::string& name) {
    const auto found =
        std::find_if(std::begin(kKinds), std::end(kKinds), [&](const Kind& kind) { return name == kind.name; });
    return found == std::end(kKinds) ? -1 : static_cast<int>(found - std::begin(kKinds));
}

// Takes a valid place alone: -1 from layoutKind would read before the table.
const char* layoutKindName(int kind) { return kKinds[kind].name; }

// One name may have several rows, so name and kind must both fit: "font" for a textfield passes
// over the row for text and button and gets the next one. The pointer leads into a static table
// and stays valid after any purge.
const LayoutKey* layoutKey(int kind, const std::string& name) {
    for (const LayoutKey& key : kKeys)
        if (name == key.name && lists(key.kinds, kKinds[kind].name)) return &key;
    return nullptr;
}

int layoutProperty(const std::string& name) {
    for (const Property& property : kProperties)
        if (name == property.name) return static_cast<int>(&property - kProperties);
    return -1;
}

// The place must come from layoutProperty and must not be -1.
size_t layoutPropertyValues(int property) { return kProperties[property].values; }

Node* LayoutLoader::createNode(const std::string& layoutFile) {
    const auto file = LayoutFile::load(layoutFile);
    // The one way to fail; once the file is loaded, nothing below depends on its text again.
    if (!file) return nullptr;
    // The root is a plain node without a name from the file; the file's top items become its
    // children.
    Node* root = Node::create();
    root->setContentSize(file->size);
    for (const LayoutFile::Item& item : file->items) {
        Node* node = build(item);
        root->addChild(node, node->getLocalZOrder());
    }
    return root;
}

// A timeline that is already made keeps its own share of the parsed file and plays on.
void LayoutLoader::purge() { LayoutFile::purge(); }

// --- timeline -------------------------------------------------------------------------

Timeline* Timeline::create(const std::string& layoutFile) {
    const auto file = LayoutFile::load(layoutFile);
    // A layout without frames has no timeline, so callers must expect null even where createNode
    // works.
    if (!file || file->frames <= 0) return nullptr;
    auto* timeline = new Timeline();
    timeline->autorelease();
    timeline->file = file;
    timeline->frameCount = timeline->lastFrame = file->frames;
    // The file's loop flag decides both: a looping timeline starts by itself, another waits at
    // frame 0.
    timeline->playing = timeline->looping = file->loop;
    return timeline;
}

Timeline::~Timeline() = default;

// The copy begins afresh at frame 0 with the whole range, playing or not as the file says,
// whatever the original is doing. Speed and callback are taken over; the nodes are not, since
// start finds them for the new root.
Action* Timeline::clone() const {
    auto* copy = new Timeline();
    copy->autorelease();
    copy->file = file;
    copy->frameCount = copy->lastFrame = frameCount;
    copy->playing = copy->looping = file->loop;
    copy->speed = speed;
    copy->lastFrameCallback = lastFrameCallback;
    return copy;
}

void Timeline::start(Node* node) {
    Action::start(node);
    nodes.clear();
    // A name that is not found still takes its place as a null, because show pairs nodes and
    // tracks by index.
    for (const LayoutFile::Track& track : file->tracks) nodes.emplace_back(findByName(node, track.node));
    // Puts the nodes into the pose of the current frame at once, also when the timeline is not
    // playing.
    show();
}

void Timeline::gotoFrameAndPlay(int start, bool loop) { gotoFrameAndPlay(start, frameCount, loop); }

void Timeline::gotoFrameAndPlay(int start, int end, bool loop) {
    // The end is clamped against the new start, so the range never runs backwards. With 60 frames,
    // 40 to 90 becomes 40 to 60, and 50 to 20 becomes 50 to 50, which halts at the next advance.
    firstFrame = std::clamp(start, 0, frameCount);
    lastFrame = std::clamp(end, firstFrame, frameCount);
    frame = static_cast<float>(firstFrame);
    looping = loop;
    playing = true;
    // Before start there are no nodes, so this shows nothing; the frame set here is then shown by
    // start.
    show();
}

void Timeline::gotoFrameAndPause(int at) {
    // Clamped to the whole timeline, not to the range being played, which stays as it was for a
    // later resume.
    frame = static_cast<float>(std::clamp(at, 0, frameCount));
    playing = false;
    show();
}

void Timeline::play(const std::string& animationName, bool loop) {
    for (const LayoutFile::Part& part : file->parts)
        if (part.name == animationName) return gotoFrameAndPlay(part.first, part.last, loop);
}

float Timeline::advance(float delta) {
    constexpr float kGoesOn = -1;
    // Every way out returns the same value, also when paused or at the end, so the timeline does
    // not report itself as finished and can be played again.
    if (!playing) return kGoesOn;
    // The callback may drop the last reference to this timeline, so one is held until the method
    // returns.
    const RefPtr<Action> keep(this);
    // In frames: 0.05 s at speed 1 is 3.
    frame += delta * 60 * speed;
    const auto last = static_cast<float>(lastFrame), length = static_cast<float>(lastFrame - firstFrame);
    const bool round = frame >= last;
    if (round) {
        // An empty range cannot loop, as fmod by a length of 0 gives no number; it stops at its
        // end instead.
        playing = looping && length > 0;
        // What goes beyond the end is carried into the next round: in a range of 10 to 40, frame
        // 43 becomes 13. A long delta may pass several rounds, 108 becoming 18, but the callback
        // is still called once.
        frame = playing ? static_cast<float>(firstFrame) + std::fmod(frame - last, length) : last;
    }
    show();
    if (!round || !lastFrameCallback) return kGoesOn;
    // Called from a copy, since the callback may set another one while it runs. It comes last,
    // with state and nodes up to date, so that it may start another part without being
    // overwritten.
    const auto callback = lastFrameCallback;
    callback();
    return kGoesOn;
}

void Timeline::show() {
    for (size_t i = 0; i < nodes.size(); ++i) {
        // Holds the node while its value is applied. It is null when the name was not found or the
        // node has gone since.
        const RefPtr<Node> node(nodes[i].get());
        if (!node) continue;
        const LayoutFile::Track& track = file->tracks[i];
        const Property& property = kProperties[track.property];
        // The first key later than the current frame. Keys must be in order of frame and at least
        // one must exist. Of two keys on the same frame the later one counts from that frame on,
        // which makes a jump.
        const auto after =
            std::find_if(track.keys.begin(), track.keys.end(), [&](const auto& key) { return key.first > frame; });
        // Before the first key its value holds, and after the last key the last one does; in both
        // cases from and to are the same key.
        const auto& from = after == track.keys.begin() ? *after : *std::prev(after);
        const auto& to = after == track.keys.end() || property.steps ? from : *after;
        // With keys 100 at frame 0 and 200 at frame 20, frame 5 gives a part of 0.25 and the value
        // 125. For a single key or a stepping property the part is 0, which also avoids dividing
        // by 0.
        const float part = to.first > from.first ? (frame - from.first) / (to.first - from.first) : 0;
        float values[3] = {};
        for (size_t v = 0; v < property.values; ++v)
            values[v] = from.second[v] + (to.second[v] - from.second[v]) * part;
        property.apply(node, values);
    }
}

} // namespace engine
