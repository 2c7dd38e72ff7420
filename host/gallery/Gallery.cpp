#include "gallery/Gallery.h"

#include "core/ChessApplication.h"
#include "demo/Pages.h"

namespace {

constexpr Size kPage{770, 480};
constexpr float kRow = 150;

std::vector<Gallery::Page>& pages() {
    static std::vector<Gallery::Page> list;
    return list;
}

} // namespace

Gallery::Page::Page(const char* title, int columns, std::vector<State> states)
    : title(title), columns(columns), states(std::move(states)) {
    pages().push_back(*this);
}

Gallery::State Gallery::screen(const char* caption, std::function<Layer*()> make) {
    const auto open = [make = std::move(make)]() -> Node* {
        ChessApplication::getInstance()->AddFunctionLayer(make());
        return nullptr;
    };
    return {caption, open, true};
}

Gallery* Gallery::create(const std::string& wanted) { return createRef<Gallery>(wanted); }

bool Gallery::init(const std::string& wanted) {
    if (!YxLayer::init()) return false;
    std::sort(pages().begin(), pages().end(), [](const Page& a, const Page& b) { return a.title < b.title; });
    auto* ground = LayerColor::create(Color4B(38, 30, 26, 255), getContentSize().width, getContentSize().height);
    addChild(ground);
    addTabs();
    if (pages().empty()) return true;

    const std::string page = wanted.substr(0, wanted.find('/'));
    const std::string caption = page.size() < wanted.size() ? wanted.substr(page.size() + 1) : "";
    size_t index = 0;
    for (size_t i = 0; i < pages().size(); ++i)
        if (pages()[i].title == page) index = i;
    showPage(index);
    for (const State& state : pages()[index].states)
        if (state.caption == caption && state.opensItself) runAction(CallFunc::create([make = state.make] { make(); }));
    return true;
}

void Gallery::addTabs() {
    auto* list = ListView::create();
    list->setContentSize(Size(160, kPage.height));
    list->setPosition(Vec2(15, 30));
    list->setItemsMargin(4);
    for (size_t i = 0; i < pages().size(); ++i)
        list->pushBackCustomItem(demoButton(pages()[i].title, [this, i] { showPage(i); }));
    addChild(list);
}

// A page taller than its frame scrolls.
void Gallery::showPage(size_t index) {
    if (pageNode) pageNode->getParent()->removeFromParent();
    const Page& page = pages()[index];
    const auto rows = (page.states.size() + static_cast<size_t>(page.columns) - 1) / static_cast<size_t>(page.columns);
    auto* frame = ScrollWidget::create();
    frame->setDirection(ScrollWidget::Direction::VERTICAL);
    frame->setContentSize(kPage);
    frame->setInnerContainerSize(Size(kPage.width, std::max(kPage.height, static_cast<float>(rows) * kRow)));
    frame->setPosition(Vec2(180, 30));
    addChild(frame);
    pageNode = Layout::create();
    pageNode->setContentSize(frame->getInnerContainerSize());
    frame->addChild(pageNode);
    for (size_t i = 0; i < page.states.size(); ++i) addState(page.states[i], page.columns, i);
}

void Gallery::addState(const State& state, int columns, size_t position) {
    const float width = kPage.width / static_cast<float>(columns);
    const auto column = static_cast<float>(position % static_cast<size_t>(columns));
    const auto row = static_cast<float>(position / static_cast<size_t>(columns));
    const Vec2 middle((column + 0.5f) * width, pageNode->getContentSize().height - (row + 0.5f) * kRow);
    Label* caption = demoLabel(state.caption, 15, kDemoDim);
    caption->setPosition(middle.x, middle.y - kRow / 2 + 12);
    pageNode->addChild(caption);
    Node* node = state.opensItself ? demoButton("打开", [make = state.make] { make(); }) : state.make();
    if (!node) return;
    const Vec2 anchor = node->isIgnoreAnchorPointForPosition() ? Vec2() : node->getAnchorPoint();
    const Size size = node->getContentSize() * node->getScale();
    node->setPosition(middle.x + (anchor.x - 0.5f) * size.width, middle.y + 10 + (anchor.y - 0.5f) * size.height);
    pageNode->addChild(node);
}
