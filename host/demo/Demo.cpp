/*
 * Builds a scene with a covering background, a framed panel, a column of tabs and one page at a
 * time, and offers the helpers with which the pages make labels, buttons and captioned cells. The
 * panel has to exist before the line of text and the first page are put into it, and the tabs
 * before showPage goes through them. What a page reports travels as a custom event to that line,
 * so pages need no pointer to the scene.
 */
#include "Demo.h"

#include "Pages.h"

namespace {

constexpr const char* kSaid = "demo_said";

// The order here is the order of the tabs, and a position in it is the index that showPage takes.
const struct {
    const char* title;
    Node* (*create)();
} kPages[] = {
    {"图片", createPicturesPage}, {"文字", createTextsPage},  {"控件", createWidgetsPage},
    {"列表", createListsPage},    {"动作", createMotionPage}, {"声音", createServicesPage},
};

} // namespace

// The event carries a plain pointer to the local copy, so a listener has to read the text while
// the event is being dispatched and must not keep the pointer.
void demoSay(const std::string& text) {
    std::string copy = text;
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(kSaid, &copy);
}

Label* demoLabel(const std::string& text, float size, const Color4B& color) {
    Label* label = Label::createWithTTF(text, kDemoFont, size);
    label->setTextColor(color);
    return label;
}

// Rows count downwards while y grows upwards, hence the subtraction from the page's height. With 5
// columns and 3 rows a cell is 146 by about 136.7, so column 2, row 0 has its middle at (365,
// 341.7); the node goes 10 above that and the caption 12 above the cell's lower edge, at about
// 285.3.
void demoPlace(Node* page, Node* node, int column, int row, const std::string& caption, int columns, int rows) {
    const float width = kDemoPage.width / static_cast<float>(columns);
    const float height = kDemoPage.height / static_cast<float>(rows);
    const Vec2 middle((static_cast<float>(column) + 0.5f) * width,
                      kDemoPage.height - (static_cast<float>(row) + 0.5f) * height);
    node->setPosition(middle + Vec2(0, 10));
    page->addChild(node);
    Label* label = demoLabel(caption, 15, kDemoDim);
    label->setPosition(middle.x, middle.y - height / 2 + 12);
    page->addChild(label);
}

void playDemoClick() { AudioEngine::getInstance()->playEffect("Sounds/UI_sound/choice.mp3"); }

Button* demoButton(const std::string& title, const std::function<void()>& tapped, const std::function<void()>& click) {
    Button* button = Button::create("img_ui/button/button10.png");
    button->setTitleText(title);
    button->setTitleFontName(kDemoFont);
    button->setTitleFontSize(18);
    // Negative, so that a pressed button shrinks instead of growing.
    button->setZoomScale(-0.05f);
    button->setPressedActionEnabled(true);
    // Both functions are captured by value, because the references end with this call and the tap
    // comes later. The sound comes before the action.
    button->addClickEventListener([tapped, click](Ref*) {
        click();
        tapped();
    });
    return button;
}

Demo* Demo::create() { return createRef<Demo>(); }

bool Demo::init() {
    if (!Scene::init()) return false;
    addBackground();
    addTabs();

    Label* line = demoLabel("点一点，拖一拖", 16, kDemoDim);
    line->setPosition(panel->getContentSize().width / 2, 24);
    panel->addChild(line);
    // The cast relies on the sender: whoever dispatches this event must pass a pointer to a
    // std::string, as demoSay does.
    auto* said = CustomListener::create(
        kSaid, [line](EventCustom* event) { line->setString(*static_cast<std::string*>(event->getUserData())); });
    Director::getInstance()->getEventDispatcher()->addListener(said, line);
    showPage(0);
    return true;
}

void Demo::addBackground() {
    const Size size = getContentSize();
    Sprite* background = Sprite::create("img_ui/actor_info/full_scr_bg2.png");
    const Size picture = background->getContentSize();
    // The larger ratio covers the whole scene and lets the rest stick out: a 1000 by 500 picture
    // in a 960 by 640 scene is scaled by 1.28, not 0.96.
    background->setScale(std::max(size.width / picture.width, size.height / picture.height));
    background->setPosition(size.width / 2, size.height / 2);
    addChild(background, -1);

    auto* frame = Scale9Sprite::create("img_ui/bg/bg38.png", Rect(24, 24, 652, 412));
    // The margins fit the offset (20, 50) in showPage: 20 stay free at either side, 30 above, and
    // 50 below for the line of text.
    frame->setContentSize(kDemoPage.width + 40, kDemoPage.height + 80);
    frame->setPosition(size.width / 2 + 80, size.height / 2);
    addChild(frame);
    panel = frame;
}

void Demo::addTabs() {
    const Size size = getContentSize();
    const float left = size.width / 2 - 395;
    Label* title = demoLabel("桃园烽烟", 32, Color4B(255, 214, 120, 255));
    title->enableOutline(Color4B(70, 20, 10, 255), 2);
    title->enableShadow();
    title->setPosition(left, size.height / 2 + 210);
    addChild(title);

    Menu* menu = Menu::create();
    for (const auto& entry : kPages) {
        // Taken before the tab is appended, so it equals the tab's place in both tabs and kPages.
        const int index = static_cast<int>(tabs.size());
        // The disabled picture is the selected one, so the tab that showPage disables looks
        // chosen.
        auto* tab = MenuItemImage::create("img_ui/shop/new/btn_1.png", "img_ui/shop/new/btn1_selected.png",
                                          "img_ui/shop/new/btn1_selected.png", [this, index](Ref*) {
                                              AudioEngine::getInstance()->playEffect("Sounds/UI_sound/table.mp3");
                                              showPage(index);
                                          });
        Label* caption = demoLabel(entry.title, 20);
        caption->setPosition(tab->getContentSize().width / 2, tab->getContentSize().height / 2);
        tab->addChild(caption);
        tab->setPosition(left, size.height / 2 + 145 - static_cast<float>(index) * 56);
        menu->addChild(tab);
        tabs.push_back(tab);
    }
    addChild(menu);
}

// The index must be a position in kPages. Disabling the open page's tab both marks it and keeps a
// second tap from building the page again.
void Demo::showPage(int index) {
    for (size_t i = 0; i < tabs.size(); ++i) tabs[i]->setEnabled(static_cast<int>(i) != index);
    // Null on the first call, from init. Afterwards the panel holds the old page, and the pointer
    // is replaced right after the removal.
    if (page) page->removeFromParent();
    page = kPages[index].create();
    page->setPosition(20, 50);
    panel->addChild(page);
}
