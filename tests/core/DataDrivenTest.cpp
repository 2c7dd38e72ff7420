// Values that tell of their change, and what is built from data records.

#include "core/AutoEventValue.h"
#include "core/UICreator.h"
#include "core/VxScrollView.h"
#include "tests/core/ScreenTest.h"

namespace {

class DataDrivenTest : public ScreenTest {
protected:
    static Layout* cell(float width, float height) {
        Layout* item = Layout::create();
        item->setContentSize(width, height);
        return item;
    }
    // A list of a layout: 300 x 300 with one item, or with one row of several.
    static ListView* model(float itemWidth, int rowItems = 0) {
        // With rowItems at 0 the item lies directly in the list. Otherwise a horizontal row with
        // gaps of 15 holds the items, and that gap enters the column count.
        ListView* list = ListView::create();
        list->setContentSize(300, 300);
        if (rowItems == 0) {
            list->pushBackCustomItem(cell(itemWidth, 100));
            return list;
        }
        ListView* row = ListView::create();
        row->setDirection(ScrollWidget::Direction::HORIZONTAL);
        row->setItemsMargin(15);
        for (int i = 0; i < rowItems; ++i) row->pushBackCustomItem(cell(itemWidth, 100));
        list->pushBackCustomItem(row);
        return list;
    }
};

} // namespace

TEST_F(DataDrivenTest, ValuesTellOfAChangeWhenTheyAreAsked) {
    DataDrivenValue<int> value(3);
    // Without a function set, telling must do nothing.
    value.onValueChanged();
    int told = 0;
    value.onValueChangedFunc = [&] { told += value; };
    // Setting only stores the value. Each onValueChanged then tells the current one, changed since
    // or not: 5 + 5 = 10.
    value.setValue(5);
    EXPECT_EQ(told, 0);
    value.onValueChanged();
    value.onValueChanged();
    EXPECT_EQ(told, 10);

    AutoEventValue<bool, EventB> flag;
    flag.onValueChanged(true); // nobody listens
    struct : AbstractVxController {
    } listener;
    bool heard = false;
    listener.EventRegister<EventB>([&](EventB* event) { heard = event->getValue(); });
    flag.setValue(true);
    EXPECT_TRUE(flag.getValue() && !heard);
    // The event carries the value passed here, not a notice to come and read it.
    flag.onValueChanged(flag);
    EXPECT_TRUE(heard);
}

TEST_F(DataDrivenTest, AnItemShowsItsIconOnItsGround) {
    auto* creator = VxGameArchitecture::MakeSureArchitecture()->getContainer().getInstance<UICreator>();
    VxGoodsSprite* goods = creator->createVxGoodsSprite({3, VxBgType::BATTLE_ITEM});
    ASSERT_TRUE(goods);
    // The icon is a child of the ground, and the ground the one child of the goods. Both are
    // updated in place, so the count is still 1 at the end.
    auto* ground = static_cast<Sprite*>(goods->getChildren()[0]);
    auto* icon = static_cast<Sprite*>(ground->getChildren()[0]);
    TextureCache* textures = director->getTextureCache();
    // The cache returns the same texture for the same path, so comparing pointers is enough.
    EXPECT_EQ(ground->getTexture(), textures->addImage("globalres/img_ui/bg_frame/war_item60.png"));
    EXPECT_EQ(icon->getTexture(), textures->addImage(vxData->getItemImgTexture(3)));
    EXPECT_EQ(icon->getContentSize().width, ground->getContentSize().width - 15);
    // New values alone leave the pictures as they were; they change when onValueChanged is called.
    goods->goodsId.setValue(5);
    goods->background.setValue(VxBgType::ITEM);
    EXPECT_EQ(icon->getTexture(), textures->addImage(vxData->getItemImgTexture(3)));
    goods->goodsId.onValueChanged();
    goods->background.onValueChanged();
    EXPECT_EQ(icon->getTexture(), textures->addImage(vxData->getItemImgTexture(5)));
    EXPECT_EQ(ground->getTexture(), textures->addImage("globalres/img_ui/bg_frame/eq_frame60/eq_frame60_1.png"));
    EXPECT_EQ(goods->getChildrenCount(), 1);
}

TEST_F(DataDrivenTest, AGridCountsItsColumns) {
    const struct {
        ListView* list;
        int columns;
        // A single item is repeated as often as it fits into 300: 300 / 90 gives 3, a row of 270.
        // With gaps it is (300 + 15) / (90 + 15) = 3 and 3 * 90 + 2 * 15 = 300. A row of several
        // items keeps its own count: 2 * 60 + 15 = 135. An empty list gives 0 and no division by
        // it may follow.
        Size row;
    } cases[] = {{model(90), 3, {270, 100}},
                 {model(90, 1), 3, {300, 100}},
                 {model(60, 2), 2, {135, 100}},
                 {ListView::create(), 0, {0, 0}}};
    for (const auto& c : cases) {
        VxListViewStyle style(c.list);
        EXPECT_EQ(style.getRowSize(), c.row);
        EXPECT_EQ(style.columnCount, c.columns);
    }
}

TEST_F(DataDrivenTest, AGridKeepsTheRowsAroundWhatIsSeen) {
    std::map<int, std::string> records;
    for (int i = 0; i < 58; ++i) records[i] = std::to_string(i);
    // The tag carries the record's number, so a test can tell which record an item shows after
    // rows have been filled again.
    const auto fill = [](Widget* item, std::string& record) { item->setTag(std::stoi(record)); };
    auto* grid = VxScrollView<std::string>::create(VxListViewStyle(model(90, 1)), records, fill);
    ASSERT_TRUE(grid);
    scene->addChild(grid);
    // First and last record that have an item.
    const auto window = [&] {
        // Reads the rows in child order, so the children must stay in the order of the records. At
        // least one item is needed for front and back.
        std::vector<int> tags;
        for (Node* row : grid->getChildren())
            for (Node* place : row->getChildren()) tags.push_back(place->getChildByName("item")->getTag());
        return std::pair(tags.front(), tags.back());
    };
    // 58 records in 3 columns need 20 rows of 100. Just 7 rows exist at a time, which is records 0
    // to 20.
    EXPECT_EQ(grid->getInnerContainerSize().height, 2000);
    EXPECT_EQ(grid->getChildrenCount(), 7);
    EXPECT_EQ(window(), std::pair(0, 20));
    // The inner container's y counts from the bottom: -1700 shows the top of the list, 0 its end.
    const auto scrollTo = [&](float fromTop) { grid->setInnerContainerPosition({0, 300 - 2000 + fromTop}); };
    scrollTo(150);
    EXPECT_EQ(window(), std::pair(0, 20));
    // The window moves by one row past 150 and moves back below it. At exactly 150 it stays as it
    // is, whichever side it came from, so rows do not flicker to and fro.
    scrollTo(151);
    EXPECT_EQ(window(), std::pair(3, 23));
    scrollTo(150);
    EXPECT_EQ(window(), std::pair(3, 23));
    scrollTo(149);
    EXPECT_EQ(window(), std::pair(0, 20));
    // Steps shorter than a row down to the very end, 2000 - 300 = 1700. The last 7 rows are 13 to
    // 19, records 39 to 57, and the last row holds record 57 alone.
    for (float at = 40; at <= 1700; at += 20) scrollTo(at);
    EXPECT_EQ(window(), std::pair(39, 57));
    const Node* last = grid->getChildren().back();
    EXPECT_EQ(last->getPositionY(), 0);
    EXPECT_EQ(last->getChildrenCount(), 1);

    // Few records hang from the top.
    auto* small = VxScrollView<std::string>::create(VxListViewStyle(model(90)), {{0, "7"}, {1, "8"}}, fill);
    // One row of 100 in a view of 300, with y from the bottom: 300 - 100 = 200.
    EXPECT_EQ(small->getChildren()[0]->getPositionY(), 200);
    // A style with 0 columns must still give a grid, just one without rows, however many records
    // there are.
    auto* none = VxScrollView<std::string>::create(VxListViewStyle(ListView::create()), records, fill);
    EXPECT_EQ(none->getChildrenCount(), 0);
}
