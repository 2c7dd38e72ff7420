/*
 * Keeps a registry of pages by class name and shows one of them at a time beside a list of tabs.
 * Page objects at namespace scope add themselves during static initialisation, and the gallery
 * reads the registry when it is created. A page hands out its states through a function, so they
 * can be worked out late. A state either stands in the page as a node or gets a button that opens
 * it.
 */
#include "gallery/Gallery.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "demo/Pages.h"
#include "ui/kit/Buttons.h"

namespace {

constexpr Size kTabs{220, 480};
constexpr Size kPage{710, 480};
constexpr float kWidgetRow = 150, kButtonRow = 90;
constexpr int kOverlayZ = 1000;

// A static inside the function is built on first use, so the map exists for any Page constructor,
// whatever order the source files are initialised in.
std::map<std::string, const Gallery::Page*>& allPages() {
    static std::map<std::string, const Gallery::Page*> pages;
    return pages;
}

// A node is placed by its anchor point, so the position moves off the middle by the anchor's
// distance from 0.5. One that ignores its anchor counts as anchored at (0, 0): at a width of 100
// it is set 50 to the left.
void centre(Node* node, const Vec2& middle) {
    const Vec2 anchor = node->isIgnoreAnchorPointForPosition() ? Vec2() : node->getAnchorPoint();
    const Size size = node->getContentSize() * node->getScale();
    node->setPosition(middle.x + (anchor.x - 0.5f) * size.width, middle.y + (anchor.y - 0.5f) * size.height);
}

// The game has its sounds elsewhere than the demo.
void playClick() { PlayEffect(kClickSound); }

void addState(Node* page, const Gallery::State& state, const Vec2& middle, float height) {
    Label* caption = demoLabel(state.caption, 15, kDemoDim);
    caption->setPosition(middle.x, middle.y - height / 2 + 12);
    page->addChild(caption);
    Node* node = state.opensItself ? demoButton(
                                         "打开", [make = state.make] { make(); }, playClick)
                                   : state.make();
    // The caption is already in place, so a state whose make gives null leaves just its caption in
    // the cell.
    if (!node) return;
    centre(node, middle + Vec2(0, 10));
    page->addChild(node);
}

} // namespace

Gallery::State Gallery::action(const std::string& caption, std::function<void()> open) {
    // The comma runs open and then yields the null that make has to return; the last true sets
    // opensItself, which makes addState draw a button instead of calling make straight away.
    return {caption, [open = std::move(open)]() -> Node* { return open(), nullptr; }, true};
}

Gallery::State Gallery::screen(const std::string& caption, std::function<Layer*()> make) {
    return action(caption, [make = std::move(make)] { openScreen(make()); });
}

Gallery::State Gallery::overlay(const std::string& caption, std::function<Node*()> make) {
    return action(caption, [make = std::move(make)] {
        if (Node* node = make()) Director::getInstance()->getRunningScene()->addChild(node, kOverlayZ);
    });
}

Gallery::Page::Page(const char* className, std::vector<State> states, int columns) : Page(className, nullptr, columns) {
    this->states = [states = std::move(states)] { return states; };
}

Gallery::Page::Page(const char* className, std::vector<State> (*makeStates)(), int columns)
    : className(className), states(makeStates), columns(columns) {
    // emplace returns false for a name already taken, so a duplicate stops the program at
    // start-up. The map keeps the address of the Page, which must therefore stay where it is while
    // the gallery is in use.
    if (allPages().emplace(className, this).second) return;
    std::fprintf(stderr, "The gallery has two pages for %s\n", className);
    std::abort();
}

const std::map<std::string, const Gallery::Page*>& Gallery::pages() { return allPages(); }

Gallery* Gallery::create(const std::string& wanted) { return createRef<Gallery>(wanted); }

bool Gallery::init(const std::string& wanted) {
    if (!YxLayer::init()) return false;
    // "BackPackLayer/2" splits into the page and state 2. Without a slash, find gives npos and
    // substr keeps the whole name.
    const size_t slash = wanted.find('/');
    const auto page = wanted.empty() ? pages().begin() : pages().find(wanted.substr(0, slash));
    if (page == pages().end()) return log("The gallery has no class %s", wanted.c_str()), false;
    addChild(LayerColor::create(Color4B(38, 30, 26, 255), getContentSize().width, getContentSize().height));
    addTabs();
    showPage(*page->second);
    // A class name alone opens state 1; an empty name opens no state.
    return wanted.empty() || openState(*page->second, slash == std::string::npos ? "1" : wanted.substr(slash + 1));
}

bool Gallery::openState(const Page& page, const std::string& wanted) {
    const std::vector<State> states = page.states();
    auto state = std::find_if(states.begin(), states.end(), [&](const State& s) { return s.caption == wanted; });
    // A caption wins over a number. atoi gives 0 for text that is no number, and the range check
    // below then rejects it.
    const int number = std::atoi(wanted.c_str());
    if (state == states.end() && number >= 1 && number <= std::ssize(states)) state = states.begin() + (number - 1);
    if (state == states.end()) return log("%s has no state %s", page.className.c_str(), wanted.c_str()), false;
    // In the next frame, so that it opens above the gallery.
    if (state->opensItself) Director::getInstance()->runOnMainThread([make = state->make] { make(); });
    return true;
}

void Gallery::addTabs() {
    auto* list = ListView::create();
    list->setName("classes");
    list->setContentSize(kTabs);
    list->setPosition(Vec2(15, 30));
    list->setItemsMargin(8);
    for (const auto& [name, page] : pages()) {
        Text* tab = Text::create(name, kDemoFont, 15);
        tab->setName(name + " tab");
        tab->setTextColor(kDemoText);
        tab->setTouchEnabled(true);
        tab->addClickEventListener([this, page = page](Ref*) { showPage(*page); });
        list->pushBackCustomItem(tab);
    }
    addChild(list);
}

// A page taller than its frame scrolls.
void Gallery::showPage(const Page& page) {
    if (pageFrame) pageFrame->removeFromParent();
    const std::vector<State> states = page.states();
    const bool hasWidgets = std::any_of(states.begin(), states.end(), [](const State& s) { return !s.opensItself; });
    const Size cell(kPage.width / page.columns, hasWidgets ? kWidgetRow : kButtonRow);
    // Rounds up: 7 states in 5 columns take (7 + 4) / 5 = 2 rows.
    const int rows = (static_cast<int>(states.size()) + page.columns - 1) / page.columns;
    const float height = std::max(kPage.height, rows * cell.height);

    auto* frame = ScrollWidget::create();
    frame->setName(page.className + " page");
    frame->setDirection(ScrollWidget::Direction::VERTICAL);
    frame->setContentSize(kPage);
    frame->setInnerContainerSize(Size(kPage.width, height));
    frame->setPosition(Vec2(kTabs.width + 20, 30));
    addChild(pageFrame = frame);
    auto* sheet = Layout::create();
    sheet->setContentSize(frame->getInnerContainerSize());
    frame->addChild(sheet);
    for (int i = 0; i < std::ssize(states); ++i) {
        // y grows upwards, so rows are counted down from the top. With 5 columns a cell is 142
        // wide, and state 6 lies in column 1 of row 1, at x = 1.5 * 142 = 213.
        const Vec2 middle((i % page.columns + 0.5f) * cell.width, height - (i / page.columns + 0.5f) * cell.height);
        addState(sheet, states[i], middle, cell.height);
    }
}
