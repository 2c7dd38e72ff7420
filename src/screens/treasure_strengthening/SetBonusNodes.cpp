/*
 * Fills a panel with the pieces of a hero's set and the bonus level that they reach. The base
 * class loads the layout, finds its cells and compares the present level with the next; the two
 * subclasses supply the icons, the content of a cell, the level and the table rows. initElemShow
 * must have succeeded before updateShow is called, since the latter uses the nodes found there. A
 * missing table row for the next level is what marks the set as complete.
 */
#include "screens/treasure_strengthening/SetBonusNodes.h"

#include "core/Texts.h"
#include "core/VxNodeHelper.h"
#include "data/ChessData.h"
#include "model/Equipment.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/SeidSources.h"
#include "screens/items/Jewels.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kIconScale = 0.8f;
constexpr float kLoneStateX = 328;

// A node that is absent or is not a Text is passed over, so a layout may leave out a field.
void write(Node* root, const char* name, const std::string& words) {
    if (auto* text = dynamic_cast<Text*>(findChildNode(name, root))) text->setString(words);
}

// An effect that raises an ability names it first, then the amount.
std::string bonusText(int seid) {
    // An id of 0 or less, an unknown effect and one with fewer than two parameters all give "+0";
    // parameters {3, 40} give "+40".
    const Seid* effect = seid > 0 ? vxData->m_mSeid[seid] : nullptr;
    return Fmt("+%d", effect && effect->para.size() > 1 ? effect->para[1] : 0);
}

} // namespace

bool SetBonusNode::initElemShow(const char* layoutFile, Texts keys) {
    Node* layoutRoot = LayoutLoader::createNode(layoutFile);
    if (!Node::init() || !layoutRoot) return false;
    uiAdd(this, layoutRoot, {}, kAtBottomLeft);
    // The animation is optional: a layout without a timeline is still shown.
    if (Timeline* timeline = Timeline::create(layoutFile)) {
        layoutRoot->runAction(timeline);
        timeline->gotoFrameAndPlay(0, true);
    }
    Node* list = findChildNode("equipList", layoutRoot);
    // The number of cells found so far is the next index to look for, so the names must run on
    // from equip_0. With equip_0, equip_1 and equip_3 the search ends after two cells.
    while (Node* bg = findChildNode(Fmt("equip_%d", static_cast<int>(cells.size())), list)) {
        Node* place = findChildNode("iconNode", bg);
        if (!place) return false;
        // makeIcon is virtual, which works here because init runs after construction.
        cells.push_back({bg, addCentred(place, makeIcon())});
    }
    // Texts keeps bare pointers, so the keys must outlive the node; the subclasses pass string
    // literals.
    texts = keys;
    infoPanel = findChildNode("infoPanel", layoutRoot);
    curState = findChildNode("cur_state", infoPanel);
    laterState = findChildNode("later_state", infoPanel);
    arrow = findChildNode("arrow", infoPanel);
    if (!curState || !laterState || !arrow) return false;
    // Kept because updateShow moves this node when there is no later state, and must be able to
    // put it back.
    curStateX = curState->getPositionX();
    return true;
}

void SetBonusNode::updateShow(int generalId) {
    HistoryActor* general = actorOfHero(generalId);
    // An unknown hero leaves the panel as it was.
    if (!general) return;
    for (int index = 0; index < std::ssize(cells); ++index) showCell(cells[index], index, *general);
    const int level = levelOf(*general);
    // At level 3 this asks for the row of level 4. With a row, both states and the arrow are
    // shown; without one, the present state stands alone at kLoneStateX.
    const std::optional<int> need = needOf(level + 1);
    write(infoPanel, "text_info", need ? LF(texts.next, *need, level + 1) : LL(texts.full));
    showState(curState, level);
    curState->setPositionX(need ? curStateX : kLoneStateX);
    laterState->setVisible(need.has_value());
    arrow->setVisible(need.has_value());
    if (need) showState(laterState, level + 1);
}

void SetBonusNode::showState(Node* state, int level) const {
    write(state, "pLv_num", LF("sdji", "", level));
    showValues(state, level);
}

// --- strengthening --------------------------------------------------------

bool StrengthenAddHpNode::init() { return initElemShow("StrengthenAddHpNode.csb", {"bwhyqh", "qhhydjydsx"}); }

GoodsElemSprite* StrengthenAddHpNode::makeIcon() const { return GoodsElemSprite::create(nullptr, kIconScale); }

void StrengthenAddHpNode::showCell(const Cell& cell, int index, const HistoryActor& general) const {
    // at() throws beyond the last slot, so the layout must not have more cells than the hero has
    // slots. An empty slot is an item whose goods id is not positive, not a null pointer.
    HistoryGoods* item = general.equipSlots.at(index);
    const bool isWorn = item->getGoodsId() > 0;
    const ActorAttr* hero = vxData->m_mDicHero[general.actorId];
    const int level = isWorn ? item->getStrengLv() : 0;
    const int limit = vxData->m_mStarStrengthenLimit[item->GetUIStar()];
    cell.icon->updateSprite(isWorn ? item : nullptr, false);
    write(cell.bg, "equipName", isWorn ? item->GetGoodsName(0) : LL("weixuanze"));
    write(cell.bg, "actorName", isWorn && hero ? hero->name : "");
    write(cell.bg, "text_lv", isWorn ? Fmt("%d/%d", level, limit) : "");
    // A level of 6 with a limit of 10 fills 60 percent. A limit of 0 gives an empty bar instead of
    // a division by zero.
    if (auto* bar = dynamic_cast<LoadingBar*>(findChildNode("LoadingBar", cell.bg)))
        bar->setPercent(limit > 0 ? 100.0f * static_cast<float>(level) / static_cast<float>(limit) : 0);
}

int StrengthenAddHpNode::levelOf(HistoryActor& general) const { return SeidSources(general).strengthenSetLevel(); }

std::optional<int> StrengthenAddHpNode::needOf(int level) const {
    // Levels are the keys of the table, so the first level without a row ends the series.
    const StrengthenAddHpData* row = vxData->m_mArtifactProtectData[level];
    return row ? std::optional(row->strengthen_lv) : std::nullopt;
}

void StrengthenAddHpNode::showValues(Node* state, int level) const {
    const StrengthenAddHpData* row = vxData->m_mArtifactProtectData[level];
    // Level 0 needs no case of its own: without a row the effect id is 0, which bonusText writes
    // as "+0".
    write(state, "hp_num", bonusText(row ? row->hp_plus_seid : 0));
}

// --- jewels ---------------------------------------------------------------

bool JewelryAddAttrNode::init() { return initElemShow("JewelryAddAttrNode.csb", {"zbhyqh", "zbhydjydsx"}); }

GoodsElemSprite* JewelryAddAttrNode::makeIcon() const { return GoodsElemSprite::create(0, 1, kIconScale, false); }

void JewelryAddAttrNode::showCell(const Cell& cell, int index, const HistoryActor& general) const {
    // The socket lookup takes a number one above actorId: actor 4 is looked up as 5. Negative
    // goods ids are raised to 0, so the lines below have a single value for an empty socket.
    const int goodsId = std::max(jewelSocketOf(general.actorId + 1, index).goodID, 0);
    const GoodsItem* item = goodsId > 0 ? vxData->m_mGoodsItem[goodsId] : nullptr;
    const JewelryItem* jewel = vxData->m_mJewelryItem[goodsId];
    cell.icon->updateSprite(goodsId, 1, 0);
    write(cell.bg, "itemName", item ? item->name : LL("weixiangqian"));
    // Without a jewel row, as for an empty socket, the level shown is 0.
    write(cell.bg, "strengthen", Fmt("%d%s", jewel ? jewel->jewelry_lv : 0, LL("ji")));
}

int JewelryAddAttrNode::levelOf(HistoryActor& general) const { return SeidSources(general).jewelSetLevel(); }

std::optional<int> JewelryAddAttrNode::needOf(int level) const {
    const JewelryAddAttrData* row = vxData->m_mJewelryAddAttr[level];
    return row ? std::optional(row->jewelry_lv) : std::nullopt;
}

void JewelryAddAttrNode::showValues(Node* state, int level) const {
    const JewelryAddAttrData* row = vxData->m_mJewelryAddAttr[level];
    int position = 0;
    // The order of these names must match the order of attr_plus_seid: entry 0 is attack, 1
    // intelligence, 2 defence. Without a row, position stays at 0 and the three read "+0".
    for (const char* ability : {"attack", "intell", "defence"})
        write(findChildNode(ability, state), "num", bonusText(row ? row->attr_plus_seid[position++] : 0));
}
