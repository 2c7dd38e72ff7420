/*
 * Fills one demo page with samples of text drawing and text input. createTextsPage makes a Typing
 * node first, because that node serves both as the root holding the samples and as the delegate
 * that reports what is typed. The add functions hang labels and rich text on this root at fixed
 * positions, and field builds input boxes that differ only in hint, limit and flag.
 */
#include "Pages.h"

namespace {

// Repeats in the line below what is typed; lives as long as its page.
class Typing : public Node, public EditBoxDelegate {
public:
    static Typing* create() { return createRef<Typing>(); }
    void editBoxTextChanged(EditBox*, const std::string& text) override { demoSay("正在输入：" + text); }
    void editBoxReturn(EditBox* box) override { demoSay("已输入：" + box->getText()); }
};

EditBox* field(Typing* typing, const std::string& hint) {
    EditBox* box = EditBox::create({300, 42}, Scale9Sprite::create("img_ui/bg/bg6.png", Rect(10, 10, 104, 104)));
    box->setFont(kDemoFont, 20);
    box->setPlaceholderFont(kDemoFont, 18);
    box->setPlaceHolder(hint);
    box->setFontColor(kDemoText);
    box->setPlaceholderFontColor(kDemoDim);
    // The box does not retain its delegate, so the Typing node has to last as long as the box can
    // be edited. Making it the parent of the boxes takes care of that.
    box->setDelegate(typing);
    return box;
}

void addLooks(Node* page) {
    Label* outlined = demoLabel("描边", 30);
    outlined->enableOutline(Color4B(150, 30, 20, 255), 2);
    Label* shadowed = demoLabel("投影", 30);
    shadowed->enableShadow(Color4B::BLACK, {3, -3});
    Label* bold = demoLabel("粗体", 30);
    bold->enableBold();
    Label* italic = demoLabel("斜体", 30);
    italic->enableItalic();
    Label* spaced = demoLabel("字距", 30);
    spaced->setLetterSpacing(14);
    Label* digits = Label::createWithBMFont("img_ui/num/num_fight.fnt", "+2048");
    // With the anchor at the left middle, x is the left edge of the next label. A first label 60
    // wide at 50 would put the second at 50 + 60 + 36 = 146.
    float x = 50;
    for (Label* label : {outlined, shadowed, bold, italic, spaced, digits}) {
        label->setAnchorPoint(0, 0.5f);
        label->setPosition(x, 375);
        page->addChild(label);
        x += label->getContentSize().width + 36;
    }
}

void addParagraph(Node* page) {
    Label* text =
        demoLabel("话说天下大势，分久必合，合久必分。周末七国分争，并入于秦；及秦灭之后，楚、汉分争，又并入于汉。", 18);
    // Longer text wraps at 330. The anchor at the top left lets added lines grow downwards from y
    // 330.
    text->setMaxLineWidth(330);
    text->setLineSpacing(4);
    text->setAnchorPoint(0, 1);
    text->setPosition(50, 330);
    page->addChild(text);

    Label* vertical = demoLabel("桃园结义", 26, Color4B(255, 214, 120, 255));
    // The limit equals the font size, so one character fits on a line and the text stands upright
    // as a column.
    vertical->setMaxLineWidth(26);
    vertical->setPosition(420, 258);
    page->addChild(vertical);

    Label* jumping = demoLabel("逐字跳动", 26);
    jumping->setPosition(560, 320);
    // The bound is the number of characters in the text, not of bytes, and has to change with it.
    // The letters start at 0, 0.15, 0.3 and 0.45 seconds.
    for (int i = 0; i < 4; ++i) {
        jumping->getLetter(i)->runAction(Sequence::create(
            DelayTime::create(static_cast<float>(i) * 0.15f), CallFuncN::create([](Node* letter) {
                // The starting delay stays outside the repeated part. Each letter then has the
                // same cycle of 0.2 + 0.2 + 0.8 = 1.2 seconds, and the wave keeps its shape.
                letter->runAction(RepeatForever::create(Sequence::create(
                    MoveBy::create(0.2f, {0, 12}), MoveBy::create(0.2f, {0, -12}), DelayTime::create(0.8f))));
            })));
    }
    page->addChild(jumping);
}

void addRichText(Node* page) {
    RichText* rich = RichText::create();
    // Only when the content size is not ignored does the width of 240 below make the elements
    // wrap.
    rich->ignoreContentAdaptWithSize(false);
    rich->setContentSize(240, 0);
    const auto text = [&](const Color3B& color, const std::string& words, float size) {
        rich->pushBackElement(RichElementText::create(0, color, 255, words, kDemoFont, size));
    };
    text({240, 226, 192}, "获得 ", 18);
    text({255, 150, 60}, "青龙偃月刀", 22);
    rich->pushBackElement(RichElementImage::create(0, Color3B::WHITE, 255, "img_ui/title/icon_gold.png"));
    text({240, 226, 192}, "，攻击提升 ", 18);
    text({120, 220, 110}, "+35", 22);
    rich->formatText();
    rich->setPosition(580, 240);
    page->addChild(rich);
}

} // namespace

Node* createTextsPage() {
    Typing* page = Typing::create();
    page->setContentSize(kDemoPage);
    addLooks(page);
    addParagraph(page);
    addRichText(page);

    EditBox* name = field(page, "点此输入中文");
    // The hint under the box promises this number, so change both together.
    name->setMaxLength(12);
    EditBox* secret = field(page, "密码");
    secret->setInputFlag(EditBox::InputFlag::PASSWORD);
    name->setPosition(200, 130);
    secret->setPosition(530, 130);
    page->addChild(name);
    page->addChild(secret);
    Label* hint = demoLabel("最多十二个字；按回车结束", 15, kDemoDim);
    hint->setPosition(200, 92);
    page->addChild(hint);
    return page;
}
