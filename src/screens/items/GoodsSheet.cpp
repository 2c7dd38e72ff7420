/*
 * Builds the scrolling text of an item's dialog from the item's record and, if there is one, the
 * player's own piece. A call of show throws the old sections away and stacks new ones downwards,
 * handing the height reached from one add method to the next, then fits the scroll area to the
 * sum. The number labels are kept in values, so showAbilities can rewrite them alone after a
 * level-up; before the first show that list is empty and the call does nothing.
 */
#include "screens/items/GoodsSheet.h"

#include "data/ChessData.h"
#include "model/HistoryGoods.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr float kMargin = 14, kTextWidth = 254, kLine = 22, kColumn = 128;
// These heights are fixed, unlike those of the paragraphs. Seven abilities in two columns take
// four rows, the last at 40 + 3 * 22 = 106 below the top, which leaves 12 of the 118.
constexpr float kWearerBand = 78, kAbilitiesBand = 118;
constexpr TextLook kParagraph{.size = 14, .anchor = kAtTopLeft, .width = kTextWidth};

struct Ability {
    const char* caption;
    int icon;
    // Null for an ability that no item gives; its row then shows a dash.
    int (HistoryGoods::*value)() const;
};
// No item moves its wearer further by itself.
constexpr Ability kAbilities[] = {
    {"gongjili", 6, &HistoryGoods::GetGoodsAtk},    {"baofali", 7, &HistoryGoods::GetGoodsBurst},
    {"jingshenli", 8, &HistoryGoods::GetGoodsInts}, {"shiqi", 9, &HistoryGoods::GetGoodsFortune},
    {"fangyuli", 10, &HistoryGoods::GetGoodsDef},   {"yidongli", 11, nullptr},
    {"xueliang", 13, &HistoryGoods::GetGoodsHp},
};

// An item that names no classes is still bound by its type, and an outfit to its general.
std::string usersOf(const GoodsItem& item) {
    // Generals count from 1 but the table from 0, so an outfit of general 5 looks up entry 4. When
    // nothing is found there, the classes decide.
    if (ActorAttr* owner = vxData->m_mDicHero[item.shizhuang - 1]) return owner->getActorName();
    std::string names;
    bool suitsAll = true;
    for (const auto& [row, jobClass] : vxData->m_mOccupationType) {
        // A single 0 is enough to end suitsAll. With classes A, B and C and a 0 for B the answer
        // is "A,C"; with a 0 for all of them it is empty, and show leaves the section out.
        if (vxData->m_ppJobItem[jobClass->jobid][item.itid] == 0)
            suitsAll = false;
        else
            names += (names.empty() ? "" : ",") + jobClass->name;
    }
    return suitsAll ? LL("suoyoubingzhong") : names;
}

} // namespace

bool GoodsSheet::init(const Size& view) {
    if (!Node::init()) return false;
    setContentSize(view);
    scrollView = ScrollView::create(view, Layer::create());
    scrollView->setName("scrollView");
    scrollView->setDirection(ScrollView::Direction::VERTICAL);
    addChild(scrollView);
    sections = Node::create();
    scrollView->addChild(sections);
    return true;
}

void GoodsSheet::show(const GoodsItem& item, const HistoryGoods* goods, int wearerId) {
    // The labels in values go with the old sections. addAbilities must refill the list before
    // showAbilities writes to it.
    sections->removeAllChildren();
    float y = wearerId > 0 ? addWearer(wearerId, 0) : 0;
    y = addAbilities(y);
    if (goods && goods->isTreasure() && item.seid[0] != 0) y = addEffect(item.seid[0], y);
    const std::string jobs = goods && item.job_limit.empty() ? usersOf(item) : item.GetJobItem();
    if (!jobs.empty())
        y = addParagraph(goods ? LL("kezbei") : "", "enableLab", jobs, item.shizhuang ? Color3B::GREEN : Color3B::WHITE,
                         y);
    y = addParagraph(LL("shuoming"), "infoLab", item.info, Color3B::WHITE, y);
    showAbilities(goods);

    const Size view = getContentSize();
    // y has run below zero, so -y is the height used. With a view of 200 and y at -320.5 the
    // height is 321, the sections are lifted by 321 to start at the top edge, and the offset of
    // -121 shows that top first. Shorter content takes the view's 200 and an offset of 0.
    const float height = std::max(view.height, std::ceil(-y));
    sections->setPositionY(height);
    scrollView->setContentSize({view.width, height});
    scrollView->setContentOffset({0, view.height - height});
}

void GoodsSheet::showAbilities(const HistoryGoods* goods) {
    for (size_t row = 0; row < values.size(); ++row) {
        // A missing piece, an ability without a getter and a true 0 all end as a dash.
        const int value = goods && kAbilities[row].value ? (goods->*kAbilities[row].value)() : 0;
        values[row]->setString(value != 0 ? std::to_string(value) : "-");
    }
}

float GoodsSheet::addWearer(int wearerId, float top) {
    const float bottom = top - kWearerBand;
    Label* heading = addLabel(sections, LL("zhuangbeiwujiang"), kItemHeading, {kMargin, top - 5});
    ActorAttr* wearer = vxData->m_mDicHero[wearerId - 1];
    // The name is a child of the heading, so this place is measured from the heading's own corner.
    const Vec2 beside(heading->getContentSize().width + 20, middleOf(heading).y);
    addLabel(heading, wearer ? wearer->getActorName() : "", {.size = 16, .anchor = kAtLeft}, beside)
        ->setName("actorNameLab");
    if (wearer) uiAdd(sections, SmallFaceSprite::create(wearerId, 1, false), {kMargin, bottom}, kAtBottomLeft);
    return bottom;
}

float GoodsSheet::addAbilities(float top) {
    addLabel(sections, LL("xiaoguo"), kItemHeading, {kMargin, top - 8});
    const TextLook look{.size = 14, .anchor = kAtLeft};
    values.clear();
    for (const Ability& ability : kAbilities) {
        const int row = static_cast<int>(values.size());
        const Vec2 place(kMargin + static_cast<float>(row % 2) * kColumn,
                         top - 40 - static_cast<float>(row / 2) * kLine);
        addPicture(sections, Fmt("img_ui/periphery/icon%d.png", ability.icon), place, kAtLeft);
        addLabel(sections, Fmt("%s:", LL(ability.caption)), look, place + Vec2(22, 0));
        values.push_back(addLabel(sections, "", look, place + Vec2(82, 0)));
        values.back()->setName(Fmt("abilityNumLab%d", row + 1));
    }
    return top - kAbilitiesBand;
}

float GoodsSheet::addEffect(int seidId, float top) {
    const Seid* effect = vxData->m_mSeid[seidId];
    // An effect that the table lacks takes up no height.
    if (!effect) return top;
    addLabel(sections, LL("teshuxiaoguo"), kItemHeading, {kMargin, top - 2});
    const Vec2 place(kMargin, top - 50);
    SeidElemSprite* icon = uiAdd(sections, SeidElemSprite::create(seidId, 0.7f, 0), place, kAtLeft);
    icon->updateShowById(seidId, 0, false);
    const TextLook name{.size = 16, .color = {203, 103, 35}, .outline = kItemHeading.outline, .anchor = kAtLeft};
    addLabel(sections, effect->sename, name, place + Vec2(52, 0))->setName("seidNameLab");
    Label* text = addLabel(sections, effect->Info, kParagraph, {kMargin, top - 76});
    return top - text->getContentSize().height - 86;
}

float GoodsSheet::addParagraph(const char* heading, const char* name, const std::string& text, const Color3B& color,
                               float top) {
    addLabel(sections, heading, kItemHeading, {kMargin, top});
    Label* label = addLabel(sections, text, kParagraph, {kMargin, top - kLine});
    label->setName(name);
    label->setTextColor(Color4B(color));
    // The text starts 22 below the heading and 10 are left under it, so a text 40 high puts the
    // next section 72 lower.
    return top - label->getContentSize().height - 32;
}
