#include "screens/items/SelectTreasureLayer.h"

#include "data/Seid.h"
#include "screens/items/SelectTreasureNoticeLayer.h"
#include "screens/items/SelectTreasureTableView.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr float kMargin = 15, kFactsHeight = 240;
constexpr TextLook kLine{.size = 14, .anchor = kAtLeft};
constexpr TextLook kParagraph{.size = 14, .anchor = kAtBottomLeft, .width = 230};
constexpr Color3B kNameColor{9, 182, 9}, kEffectColor{203, 103, 35};
constexpr int kFirstAbilityIcon = 6;

Label* addNamed(Node* parent, const std::string& name, const std::string& text, const TextLook& look,
                const Vec2& place) {
    Label* label = addLabel(parent, text, look, place);
    label->setName(name);
    return label;
}

void addHeader(Node* sheet, const char* name, const char* key, float y, const Vec2& anchor) {
    addNamed(sheet, name, LL(key),
             {.size = 16, .color = {255, 255, 166}, .outline = Color4B(0, 0, 0, 100), .anchor = anchor}, {kMargin, y});
}

// The sheet is stacked from its foot. Each of these answers how high it has come.
float addParagraph(Node* sheet, const char* name, const std::string& text, float y) {
    return std::floor(y + addNamed(sheet, name, text, kParagraph, {kMargin, y})->getContentSize().height);
}

float addTexts(Node* sheet, const GoodsItem& item) {
    const float infoTop = addParagraph(sheet, "myInfoValueLab", item.info, 0);
    addHeader(sheet, "myInfoNameLab", "shuoming", infoTop + 5, kAtBottomLeft);
    const float jobsTop = addParagraph(sheet, "myEquipLab", item.GetJobItem(), infoTop + 30);
    addHeader(sheet, "myEnableQuipNameLab", "kezbei", jobsTop + 5, kAtBottomLeft);
    return jobsTop + 13;
}

float addSpecialEffect(Node* sheet, const GoodsItem& item, float base) {
    const Seid* effect = item.treasure > 0 && item.seid[0] != 0 ? vxData->m_mSeid[item.seid[0]] : nullptr;
    if (!effect) return base;
    const float textTop = addParagraph(sheet, "mySpecialEffectValueLab", effect->Info, base + 20);
    const Vec2 place(kMargin, textTop + 30);
    Sprite* frame = addPicture(sheet, "img_ui/bg_frame/se_frame42.png", place, kAtLeft);
    addCentred(frame, ITools::getInstance()->getSpriteWithPath(Fmt("img/Seid/%d.png", effect->img)))->setScale(0.7f);
    addNamed(sheet, "mySpecialEffectNameLab", effect->sename, {.size = 16, .color = kEffectColor, .anchor = kAtLeft},
             place + Vec2(52, 0));
    addHeader(sheet, "specialEffectLab", "teshuxiaoguo", textTop + 70, kAtLeft);
    return textTop + 70;
}

float addAbilities(Node* sheet, const GoodsItem& item, float base) {
    const std::pair<const char*, int> abilities[] = {
        {"gongjili", item.GetBaseAtk()},  {"baofali", item.GetBaseBurst()}, {"jingshenli", item.GetBaseInts()},
        {"shiqi", item.GetBaseFortune()}, {"fangyuli", item.GetBaseDef()},  {"yidongli", 0}};
    for (int row = 0; const auto& [key, value] : abilities) {
        const Vec2 place(row % 2 ? 145 : kMargin, base + 69 - static_cast<float>(row / 2 * 21));
        addPicture(sheet, Fmt("img_ui/periphery/icon%d.png", kFirstAbilityIcon + row), place);
        addLabel(sheet, Fmt("%s:", LL(key)), kLine, place + Vec2(13, 0));
        addNamed(sheet, Fmt("myEffectValueLab[%d]", row++), value > 0 ? std::to_string(value) : "-", kLine,
                 place + Vec2(65, 0));
    }
    addHeader(sheet, "effectSp", "xiaoguo", base + 90, kAtLeft);
    return base + 105;
}

} // namespace

bool SelectTreasureLayer::init(int chestGoodsId, EventDelegate* delegate) {
    if (!initShowElem(delegate)) return false;
    frame->addChild(SelectTreasureTableView::create(chestGoodsId, this));
    return true;
}

bool SelectTreasureLayer::init(int star, int peak, EventDelegate* delegate) {
    if (!initShowElem(delegate)) return false;
    frame->addChild(SelectTreasureTableView::create(star, peak, this));
    return true;
}

bool SelectTreasureLayer::initShowElem(EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    addChild(LayerColor::create(kDialogVeil));
    frame = addPicture(this, "img_ui/bg/bg1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addCentred(frame, uiPicture("img_ui/bg/bg_light1.png"));
    const Sprite* pane = addPicture(frame, "img_ui/bg/bg2.png", {}, kAtBottomLeft);
    Sprite* panel = addPicture(frame, "img_ui/actor_info/bg19.png", {size.width, 0}, kAtBottomRight);
    addPicture(frame, "img_ui/text/text46.png", {middleOf(pane).x, 435});

    head = uiAdd(panel, Node::create(), {});
    facts = ScrollView::create({panel->getContentSize().width, kFactsHeight});
    facts->setDirection(ScrollView::Direction::VERTICAL);
    facts->setPosition(0, 65);
    panel->addChild(facts);

    confirmButton = addButton(frame, "menuSp", {.picture = "img_ui/periphery/btn3.png", .press = Press::tint},
                              {596, 32}, [this] { clickConfirmMenu(); });
    addButton(frame, "close",
              {.picture = "img_ui/actor_info/0_0003_icon_close.png",
               .press = Press::tint,
               .anchor = kAtTopRight,
               .sound = kSilent},
              {size.width, size.height}, [this] { removeFromParent(); });
    return true;
}

void SelectTreasureLayer::updateShow(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    if (!item) return;
    selectedGoodsId = goodsId;
    showHead(*item);
    showFacts(*item);
}

void SelectTreasureLayer::showHead(const GoodsItem& item) {
    head->removeAllChildren();
    Sprite* ground = addPicture(head, plainIconFrame(IconSize::LARGE).ground, {kMargin, 365}, kAtLeft);
    addCentred(ground, itemSprite(item.good_id));
    showStars(addPicture(ground, starPicture(1), {middleOf(ground).x, 12}), item);
    const float x = ground->getContentSize().width + 25;
    addNamed(head, "myNameLab", item.name, {.size = 16, .color = kNameColor, .anchor = kAtLeft}, {x, 377});
    addLabel(head, Fmt("%s:", LL("zhonglei")), kLine, {x, 353});
    addNamed(head, "myGoodTypeLab", item.GetAttributeInfo(), kLine, {x + 40, 353});
}

void SelectTreasureLayer::showFacts(const GoodsItem& item) {
    Node* sheet = facts->getContainer();
    sheet->removeAllChildren();
    const float height = addAbilities(sheet, item, addSpecialEffect(sheet, item, addTexts(sheet, item)));
    facts->setContentSize({facts->getViewSize().width, height});
    facts->setContentOffset({0, kFactsHeight - height});
}

void SelectTreasureLayer::clickConfirmMenu() {
    if (selectedGoodsId >= 0 && opener)
        openScreen(SelectTreasureNoticeLayer::create(opener.get(), selectedGoodsId, this));
}
