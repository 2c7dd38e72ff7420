/*
 * Loads a page of widgets from an editor layout and gives them behaviour. createWidgetsPage starts
 * the layout's timeline, attaches handlers to widgets found by name, then lets follow tie the
 * slider to its displays and addCopies fill the panel. Names and types in the code have to agree
 * with the layout, as the widgets found are used directly.
 */
#include "Pages.h"

namespace {

template <class T>
T* get(Node* page, const char* name) {
    return page->getChildByName<T>(name);
}

void follow(Node* page) {
    auto* slider = get<Slider>(page, "slider");
    auto* bar = get<LoadingBar>(page, "bar");
    auto* percent = get<Text>(page, "percent");
    // The pointers are copied into the handler, which works because slider, bar and text belong to
    // the same page. Until the slider moves, both displays keep the layout's values.
    slider->addEventListener([=](Ref*, Slider::EventType type) {
        if (type != Slider::EventType::ON_PERCENTAGE_CHANGED) return;
        bar->setPercent(static_cast<float>(slider->getPercent()));
        percent->setString(std::to_string(slider->getPercent()));
    });
}

// Each tap on the original adds a copy of it, until the panel is full.
void addCopies(Node* page) {
    auto* panel = get<Layout>(page, "copies");
    auto* original = panel->getChildByName<Button>("copied");
    original->addClickEventListener([panel](Ref* sender) {
        const int count = panel->getChildrenCount();
        // The count includes the original. If the panel starts with it alone, the first copy gets
        // number 1 at (65, 138), the sixth lands at (190, 28), and the next tap is refused.
        if (count > 6) return demoSay("放满了");
        auto* copy = static_cast<Button*>(static_cast<Button*>(sender)->clone());
        copy->setTitleText("副本" + std::to_string(count));
        copy->setPosition(static_cast<float>(40 + count * 25), static_cast<float>(160 - count * 22));
        panel->addChild(copy);
    });
}

} // namespace

Node* createWidgetsPage() {
    Node* page = LayoutLoader::createNode("uieditor/demo/widgets.csb");
    if (!page) return Node::create();
    if (Timeline* timeline = Timeline::create("uieditor/demo/widgets.csb")) page->runAction(timeline);
    get<Button>(page, "btn_plain")->addClickEventListener([](Ref*) { demoSay("出征！"); });
    get<Button>(page, "btn_plain")->setPressedActionEnabled(true);
    // This changes the look only. The button still takes taps, so the handler below can say why it
    // is closed.
    get<Button>(page, "btn_dim")->setBright(false);
    get<Button>(page, "btn_dim")->addClickEventListener([](Ref*) { demoSay("等级不足，尚未开放"); });
    get<Button>(page, "btn_picture")->addTouchEventListener([](Ref*, TouchEventType type) {
        // The order follows the values of TouchEventType, from began at 0 to cancelled at 3.
        const char* const phases[] = {"按下", "移动", "松开", "取消"};
        demoSay(phases[static_cast<int>(type)]);
    });
    for (const char* name : {"check1", "check2"}) {
        get<CheckBox>(page, name)->addEventListener([](Ref*, CheckBox::EventType type) {
            demoSay(type == CheckBox::EventType::SELECTED ? "已勾选" : "已取消");
        });
    }
    get<ImageView>(page, "picture")->addClickEventListener([](Ref*) { demoSay("点中了图片"); });
    follow(page);
    addCopies(page);
    return page;
}
