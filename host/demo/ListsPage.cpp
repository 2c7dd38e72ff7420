/*
 * Shows three ways of scrolling: a list of buttons, a table of a thousand rows, and views larger
 * than their frames. The list creates its items up front, while the table asks the page for a
 * row's size and cell as it needs them. Cells are reused, so whatever depends on the row is set
 * again each time one is handed out. Taps are reported through demoSay.
 */
#include "Pages.h"

namespace {

constexpr long kRows = 1000;

// The page itself is the table's source and delegate, as screens are.
class ListsPage : public Node, public TableViewDataSource, public TableViewDelegate {
public:
    static ListsPage* create() { return createRef<ListsPage>(); }
    bool init() override {
        setContentSize(kDemoPage);
        addList();
        addTable();
        addMap();
        return true;
    }

    long numberOfCellsInTableView(TableView*) override { return kRows; }
    // Indexes 0, 5, 10 and so on are taller. Over 1000 rows that makes 200 times 52 plus 800 times
    // 40, or 42400 in height.
    Size tableCellSizeForIndex(TableView*, long index) override { return {230, index % 5 == 0 ? 52.0f : 40.0f}; }
    // A reused cell still bears the size and text of its former row, so both are set whether the
    // cell is new or not. Index 5 is 52 high: its background becomes 226 by 48, centred at 26, and
    // its text names row 6.
    TableViewCell* tableCellAtIndex(TableView* table, long index) override {
        TableViewCell* cell = table->dequeueCell();
        if (!cell) cell = createCell();
        const float height = tableCellSizeForIndex(table, index).height;
        cell->getChildByTag(1)->setContentSize(Size(226, height - 4));
        cell->getChildByTag(1)->setPosition(115, height / 2);
        auto* text = cell->getChildByTag<Label>(2);
        text->setString("第" + std::to_string(index + 1) + "名");
        text->setPosition(20, height / 2);
        return cell;
    }
    void tableCellTouched(TableView*, TableViewCell* cell) override {
        demoSay("点中第" + std::to_string(cell->getIdx() + 1) + "行");
    }

private:
    // Builds what all rows share. The tags 1 for the background and 2 for the label are how
    // tableCellAtIndex finds them again.
    static TableViewCell* createCell() {
        TableViewCell* cell = TableViewCell::create();
        cell->addChild(Scale9Sprite::create("img_ui/actor_info/cont7.png"), 0, 1);
        Label* text = demoLabel("", 18);
        // Anchored at its left edge, so that numbers of different length begin at the same x.
        text->setAnchorPoint(0, 0.5f);
        cell->addChild(text, 1, 2);
        return cell;
    }
    void caption(const std::string& text, float x) {
        Label* label = demoLabel(text, 15, kDemoDim);
        label->setPosition(x, 398);
        addChild(label);
    }
    void addList() {
        caption("列表", 110);
        ListView* list = ListView::create();
        list->setContentSize(200, 370);
        list->setPosition(10, 10);
        list->setItemsMargin(6);
        list->setGravity(ListView::Gravity::CENTER_HORIZONTAL);
        list->setScrollBarEnabled(true);
        list->setBackGroundColor(Color3B::BLACK, 90);
        for (int i = 1; i <= 20; ++i) {
            // The number is captured by value, since the tap comes after the loop has ended.
            Button* item = demoButton("武将" + std::to_string(i), [i] { demoSay("点中武将" + std::to_string(i)); });
            list->pushBackCustomItem(item);
        }
        addChild(list);
    }
    void addTable() {
        caption("千行表格", 345);
        // The page is passed as the source of the rows and, in the next line, as the receiver of
        // taps.
        TableView* table = TableView::create(this, {230, 370});
        table->setDelegate(this);
        table->setDirection(ScrollView::Direction::VERTICAL);
        table->setPosition(230, 10);
        addChild(table);
    }
    void addMap() {
        caption("拖动地图", 600);
        Sprite* map = Sprite::create("img_ui/main/bg_pic.png");
        // The content is as large as the picture, so the picture must start at its lower left
        // corner; anchored at its middle, most of it would lie outside.
        map->setAnchorPoint(0, 0);
        ScrollView* view = ScrollView::create({240, 200});
        view->setContentSize(map->getContentSize());
        view->addChild(map);
        view->setPosition(480, 180);
        // A negative offset moves the content left and down, so the view opens on the part of the
        // picture from (400, 300) to (640, 500).
        view->setContentOffset({-400, -300});
        addChild(view);

        ScrollWidget* row = ScrollWidget::create();
        row->setDirection(ScrollWidget::Direction::HORIZONTAL);
        row->setContentSize(240, 120);
        // Nine faces 100 apart, from 50 to 850, leave 50 free at both ends of the 900. The frame
        // shows 240 of that, so 660 remain to be scrolled.
        row->setInnerContainerSize({900, 120});
        row->setPosition(480, 30);
        for (int i = 0; i < 9; ++i) {
            Sprite* face = Sprite::create("img/Face/" + std::to_string(i + 1) + ".png");
            face->setScale(0.33f);
            face->setPosition(50 + static_cast<float>(i) * 100, 60);
            row->addChild(face);
        }
        addChild(row);
    }
};

} // namespace

Node* createListsPage() { return ListsPage::create(); }
