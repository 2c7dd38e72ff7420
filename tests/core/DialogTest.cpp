/*
 * Runs the confirm, tip and exit dialogs in a live scene and answers them by tapping their
 * buttons. The fixture puts an Opener into the scene, and the dialogs report a confirmation to it
 * through callBackConfirm. After an answer the tests look at the opener's count and at whether the
 * dialog's widgets can still be found. Further tests measure the layout, compare pictures and read
 * pixels of the backgrounds.
 */
#include "core/ComplexTipLayer.h"
#include "core/ConfirmLayer.h"
#include "net/ITools.h"
#include "tests/core/ScreenTest.h"
#include "ui/dialogs/ExitGameLayer.h"

namespace {

class Opener : public YxLayer {
public:
    const char* className() const override { return "Opener"; }
    void callBackConfirm() override {
        ++confirmed;
        // The count comes first: leaving the parent may drop the last reference and destroy this
        // layer, so no member may be touched afterwards.
        if (closing) removeFromParent();
    }
    int confirmed = 0;
    bool closing = false;
};

class DialogTest : public ScreenTest {
protected:
    void SetUp() override {
        // The base goes first, as the scene used below belongs to it.
        ScreenTest::SetUp();
        opener = createRef<Opener>();
        scene->addChild(opener);
    }
    static ComplexTipNodeData text(const char* words) {
        return ComplexTipLayer::creatData(NodeType::TEXT, words, 20, 0, 0);
    }

    RefPtr<Opener> opener;
};

} // namespace

TEST_F(DialogTest, ConfirmTellsTheOpenerAndCancelDoesNot) {
    const std::vector<std::function<void()>> dialogs{
        [this] { ITools::getInstance()->createConfirmNode("此关卡尚未通关，确定要离开吗？", 20, opener); },
        [this] { ITools::getInstance()->createComplexTipsNode({text("确定购买吗？")}, opener); },
    };
    for (const auto& ask : dialogs) {
        // The same opener serves both dialogs, so the count of the first must not carry over.
        opener->confirmed = 0;
        ask();
        frames(5);
        tap({480, 500}); // beside the panel: nothing below hears it
        tap(find("btn_cancel"));
        EXPECT_EQ(opener->confirmed, 0);
        EXPECT_FALSE(find("btn_cancel"));
        ask();
        frames(5);
        tap(find("btn_confirm"));
        EXPECT_EQ(opener->confirmed, 1);
        EXPECT_FALSE(find("btn_confirm"));
    }
}

TEST_F(DialogTest, AnOpenerMayBeGoneOrGoWithTheAnswer) {
    ITools::getInstance()->createConfirmNode("一", 20, opener);
    ITools::getInstance()->createConfirmNode("二", 20, nullptr);
    tap(find("btn_confirm", scene->getChildren().back()));
    // Both references go, that of the scene and that of the test, so the older dialog has to take
    // its answer without an opener.
    opener->removeFromParent();
    opener = nullptr;
    frames();
    tap(find("btn_confirm"));
    EXPECT_FALSE(find("btn_confirm"));

    opener = createRef<Opener>();
    opener->closing = true;
    scene->addChild(opener);
    // The answer removes the opener and this dialog with it while the dialog is still handling the
    // tap.
    opener->addChild(ConfirmLayer::create("三", 20, opener)); // goes with it
    opener = nullptr;
    tap(find("btn_confirm"));
    EXPECT_TRUE(open<Opener>().empty());
}

TEST_F(DialogTest, AQuestionStandsInTheMiddle) {
    ITools::getInstance()->createConfirmNode("密码错误", 0, nullptr);
    EXPECT_EQ(find<Text>("text")->getFontSize(), 20); // that of the layout
    frames(5);
    // The first dialog has to go, or the search for "text" below could find its text instead of
    // the long one.
    tap(find("btn_cancel"));
    ITools::getInstance()->createConfirmNode(
        "本次操作将会重置全部进度，已经获得的奖励不会被收回，确定要继续吗？重置后不能恢复，请谨慎选择。", 20, opener);
    frames(20);
    picture("confirm");
    const auto* question = find<Text>("text");
    EXPECT_EQ(question->getContentSize(), Size(500, 120));
    EXPECT_EQ(question->getPosition(), Vec2(300, 167));
    EXPECT_EQ(centreOf(find("bg")), Vec2(480, 270));
}

TEST_F(DialogTest, RowsFitTheListOrScroll) {
    const auto show = [this](std::list<ComplexTipNodeData> rows) {
        // This takes the opener out of the scene too, where the fixture's reference keeps it
        // alive. Lists returned by former calls go as well, so their pointers must not be used
        // again.
        scene->removeAllChildren();
        ITools::getInstance()->createComplexTipsNode(std::move(rows), opener);
        frames(20);
        return find<ListView>("showList");
    };
    ListView* list = show({text("短")});
    EXPECT_EQ(list->getItem(0)->getContentSize().height, list->getContentSize().height);

    list = show({text("确定花费以下物品重置副本吗？"), ComplexTipLayer::creatData(NodeType::GOLD, "", 16, 1200, 0),
                 ComplexTipLayer::creatData(NodeType::ITEM, "", 16, 5, 5), ComplexTipNodeData()});
    picture("complextip");
    // The empty node at the end gives no row: four nodes make three items, with two margins
    // between them.
    ASSERT_EQ(list->getItems().size(), 3u);
    float height = 2 * list->getItemsMargin();
    for (const Widget* item : list->getItems()) height += item->getContentSize().height;
    EXPECT_FLOAT_EQ(list->getContentSize().height, height);
    EXPECT_EQ(find<Text>("Text_1", list->getItem(1))->getString(), "1200");
    EXPECT_EQ(find<Text>("Text_1", list->getItem(2))->getString(), "5");
    EXPECT_TRUE(find<ImageView>("Image_1", list->getItem(2))->getFile().ends_with("img/Items/15.png"));

    list = show(std::list<ComplexTipNodeData>(12, text("许多行文字")));
    picture("complextip_long");
    // Twelve rows do not stretch the list beyond 170; the inner container grows instead and
    // scrolls.
    EXPECT_EQ(list->getContentSize(), Size(520, 170));
    EXPECT_GT(list->getInnerContainerSize().height, 170);
}

TEST_F(DialogTest, ASingleRowShowsItsTextOnce) {
    const struct {
        NodeType type;
        size_t items;
    } cases[] = {{NodeType::NONE, 1}, {NodeType::TEXT, 1}, {NodeType::GOLD, 2}, {NodeType::ITEM, 2}};
    for (const auto& c : cases) {
        scene->removeAllChildren();
        scene->addChild(
            ComplexTipLayer::create(ComplexTipLayer::creatData(c.type, "确定购买吗？", 20, 100, 5), opener));
        const auto* list = find<ListView>("showList");
        ASSERT_EQ(list->getItems().size(), c.items);
        // The list is 2 higher than its items together, with one item as with two.
        float height = 2;
        for (const Widget* item : list->getItems()) height += item->getContentSize().height;
        EXPECT_FLOAT_EQ(list->getContentSize().height, height);
    }
}

TEST_F(DialogTest, TheExitDialogIsOneUntilItIsAnswered) {
    ExitGameLayer* first = ExitGameLayer::getInstance();
    EXPECT_EQ(ExitGameLayer::getInstance(), first);
    frames(); // nobody added it
    pressBack();
    // The back key has put this instance into the scene. The pointer in first is not used again,
    // since a layer without a parent may be freed when the frame ends.
    ExitGameLayer* dialog = ExitGameLayer::getInstance();
    ASSERT_TRUE(dialog->isRunning());
    EXPECT_EQ(dialog->getLocalZOrder(), 999);
    frames(20);
    picture("exit");
    tap(Vec2(480 - 27 - 70, 270 - 118 + 45)); // cancel
    EXPECT_TRUE(open<ExitGameLayer>().empty());
    EXPECT_FALSE(director->isEnded());
    pressBack();
    ASSERT_EQ(open<ExitGameLayer>().size(), 1u);
    tap(Vec2(480 + 27 + 70, 270 - 118 + 45)); // confirm
    EXPECT_TRUE(director->isEnded());
}

TEST_F(DialogTest, BackgroundsLieUnderTheScreen) {
    scene->addChild(LayerColor::create(Color4B(200, 100, 40, 255)), -1);
    ITools::getInstance()->createConfirmNode("背景", 30, nullptr);
    frames(2);
    opener->addBlurBackground();
    // The backdrop was made while the dialog was showing, so the dialog's veil is part of it.
    // Removing the dialog leaves just that picture to be measured.
    scene->removeChild(scene->getChildren().back());
    frames(2);
    picture("blur");
    EXPECT_EQ(opener->getChildren()[0]->getContentSize(), Size(960, 540));
    // About 41: the veil takes 200 to 110, and 95 / 255 of that is left. The black background
    // below brings it to about 17.
    EXPECT_NEAR(pixel({10, 10}).r, 200 * 0.55 * 95 / 255, 4); // the dialog's veil, then the backdrop's
    opener->addBlackBackground();
    frames(2);
    EXPECT_NEAR(pixel({10, 10}).r, 200 * 0.55 * 95 / 255 * 105 / 255, 4);
}
