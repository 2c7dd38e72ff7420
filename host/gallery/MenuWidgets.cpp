/*
 * Shows drop-down lists, rows of menu items, two kinds of check box and the guild's question.
 * Widgets that report back need an owner, so ListScreen and Buyer play that part and answer with a
 * short demoSay. Plain widgets are returned as nodes on an area of fixed size. Lists shown open
 * and questions need the whole scene instead: their helpers add everything to the running scene
 * themselves and return null, and their states carry an extra true.
 */
#include "demo/Pages.h"
#include "gallery/Gallery.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/kit/CheckBoxSprite.h"
#include "ui/kit/HmMenu.h"
#include "ui/kit/MenuListData.h"
#include "ui/kit/MenuListSprite.h"

namespace {

constexpr Size kArea{180, 100};
constexpr Color4B kPaper{226, 208, 170, 255};

// A screen with a drop-down list, as the treasure workshop has them.
class ListScreen : public YxLayer {
public:
    ListScreen() : YxLayer(false) {}
    const char* className() const override { return "ListScreen"; }
    using YxLayer::init;
    // The using line above keeps the base's init() visible, which this overload would otherwise
    // hide. Nothing is added if the base fails.
    bool init(int upOrDown, const Size& size) {
        if (!YxLayer::init()) return false;
        setContentSize(size);
        // Lower left corner of the list, a little off the middle: an area of 180 by 100 gives (20,
        // 32).
        const Vec2 place(size.width / 2 - 70, size.height / 2 - 18);
        MenuListData data;
        data.items = {{0, "熔炼1个"}, {1, "熔炼5个"}, {2, "熔炼10个"}};
        // 0 opens the list downwards and 1 upwards, as the captions of the states tell.
        data.setUpOrDown(upOrDown);
        // The same place goes to the data and to the list itself, so that the opened entries line
        // up with the closed box. If one moves, the other has to follow.
        data.setDialogVec(place);
        list = MenuListSprite::create(this, &data);
        list->setAnchorPoint(0, 0);
        list->setPosition(place);
        addChild(list);
        return true;
    }
    // Entries count from 0 and the message from 1, so entry 0 is announced as 第1项.
    void updateRTDate(int, int entry) override { demoSay("选择了第" + std::to_string(entry + 1) + "项"); }
    // Not owned through this pointer: as a child the list lives as long as the screen. openList
    // uses it to open the list from outside.
    MenuListSprite* list = nullptr;
};

Node* openList(int upOrDown) {
    const Size screen = Director::getInstance()->getVisibleSize();
    auto* opener = createRef<ListScreen>(upOrDown, screen);
    // The screen joins the scene before its list is opened, so the list opens from a place that is
    // already on show.
    Director::getInstance()->getRunningScene()->addChild(opener);
    opener->list->callBackAddSprite();
    return nullptr;
}

Node* row(bool fromRight) {
    auto* area = Node::create();
    area->setContentSize(kArea);
    auto* menu = HmMenu::create();
    for (const char* name : {"plus", "hidden", "minus", "plus"}) {
        // Compared as strings, since comparing the bare pointers would not compare the text.
        const bool plus = std::string(name) == "plus";
        const std::string picture = plus ? "img_ui/actor_info/menu_btn31.png" : "img_ui/actor_info/menu_btn30.png";
        auto* item = MenuItemImage::create(picture);
        // The second of the four items is invisible, which shows how the alignment deals with a
        // hidden item between others.
        item->setVisible(std::string(name) != "hidden");
        menu->addChild(item);
    }
    if (fromRight)
        menu->alignItemsHoriWithPaddingFromRight(10);
    else
        menu->alignItemsHoriWithPaddingFromLeft(10);
    // Aligned from the right the menu starts at x = 180 - 22 = 158, from the left at 0; both lie
    // at half the height, 50.
    menu->setPosition(fromRight ? kArea.width - 22 : 0, kArea.height / 2);
    area->addChild(menu);
    return area;
}

// The older box has a dark caption, for paper.
template <class Box>
Node* checkBox(bool checked) {
    auto* area = Node::create();
    area->setContentSize(kArea);
    // Added before the box, so that the paper is drawn beneath it. The other kind of box goes
    // without.
    if (std::is_same_v<Box, CheckBoxSprite>) area->addChild(LayerColor::create(kPaper, kArea.width, kArea.height));
    auto* box = Box::create(demoLabel("背景音乐", 18), nullptr, nullptr);
    box->setCheckedState(checked);
    box->setPosition(45, kArea.height / 2);
    area->addChild(box);
    return area;
}

// Asks for something, as a guild's shop does.
class Buyer : public YxLayer {
public:
    Buyer() : YxLayer(false) {}
    const char* className() const override { return "Buyer"; }
    // Places the texts by the panel's own size, so the same code suits both backgrounds that the
    // page asks for.
    void SetPopLayerElement(Sprite* panel) override {
        const Size size = panel->getContentSize();
        Label* title = demoLabel("购买", 22);
        title->setPosition(size.width / 2, size.height - 22);
        panel->addChild(title);
        Label* question = demoLabel("花费200贡献购买此物品？");
        question->setPosition(size.width / 2, size.height / 2);
        panel->addChild(question);
    }
    void RunFunction(int) override { demoSay("确定"); }
};

Node* ask(const char* background) {
    Scene* scene = Director::getInstance()->getRunningScene();
    auto* buyer = createRef<Buyer>();
    // The buyer joins the scene first, which keeps it alive for the window that reports to it; the
    // window, added later, is drawn above it.
    scene->addChild(buyer);
    scene->addChild(GuildPopLayer::create(buyer, background));
    return nullptr;
}

const Gallery::Page kMenuListPage("MenuListSprite",
                                  {{"下拉", [] { return createRef<ListScreen>(0, kArea); }},
                                   {"上拉", [] { return createRef<ListScreen>(1, kArea); }}},
                                  3);

const Gallery::Page kOpenMenuListPage("MenuListLayer", {{"下拉展开", [] { return openList(0); }, true},
                                                        {"上拉展开", [] { return openList(1); }, true}});

const Gallery::Page kHmMenuPage("HmMenu",
                                {{"从右排列", [] { return row(true); }}, {"从左排列", [] { return row(false); }}}, 3);

const Gallery::Page kChooseBoxPage("ChooseBoxSprite",
                                   {{"未选", [] { return checkBox<ChooseBoxSprite>(false); }},
                                    {"已选", [] { return checkBox<ChooseBoxSprite>(true); }}},
                                   3);

const Gallery::Page kCheckBoxPage("CheckBoxSprite",
                                  {{"旧式未选", [] { return checkBox<CheckBoxSprite>(false); }},
                                   {"旧式已选", [] { return checkBox<CheckBoxSprite>(true); }}},
                                  3);

const Gallery::Page kGuildPopPage("GuildPopLayer",
                                  {{"军团确认", [] { return ask(""); }, true},
                                   {"军团确认小", [] { return ask("img_ui/actor_info/bg51.png"); }, true}});

} // namespace
