/*
 * Lists a general's effects or states and describes the selected one in a box that pops up above
 * the list. The ids are gathered once in init, and the rows, the row count and the box index that
 * same list. A tap selects a row, tells the owner through the callback, then fills the box and
 * lets it grow with touches switched off. The touch switch is shared through ITools, so each block
 * must be followed by a release, either at the end of the growth or in onExit.
 */
#include "battle/hud/ActorStateTableView.h"

#include "battle/hud/HudParts.h"
#include "core/ChessFile.h"

namespace {

constexpr float kPopScale = 0.92f, kPopSeconds = 0.1f;

// A state is described by the effect that it carries; that may be missing.
const Seid* effectOf(int id, int kind) {
    // An effect's id is its key in m_mSeid, while a state's id first leads to its own entry, whose
    // seid is that key. The state's entry must exist, since it is dereferenced here; only the
    // final result may be null.
    return vxData->m_mSeid[kind == kEffectKind ? id : vxData->m_mBuffElem[id]->seid];
}

const std::string& nameOf(int id, int kind) {
    // A state goes by its own name and not by that of its effect, so it can be named even where
    // effectOf finds nothing.
    return kind == kEffectKind ? vxData->m_mSeid[id]->sename : vxData->m_mBuffElem[id]->name;
}

// The box has one size, so longer texts are written smaller.
float fontSizeFor(const std::string& text) {
    // The limits count letters of three bytes, so 119 bytes count as 39 and get size 16, while 120
    // count as 40 and get 14. From 342 bytes, or 114 letters, the size is 10.
    constexpr std::pair<size_t, float> kSizes[] = {{39, 16}, {66, 14}, {113, 11}};
    constexpr size_t kBytesOfCharacter = 3;
    for (const auto& [longest, size] : kSizes)
        if (text.size() / kBytesOfCharacter <= longest) return size;
    return 10;
}

} // namespace

// --- the box --------------------------------------------------------------

bool StateInfoSprite::init() {
    constexpr Size kSize{378, 94};
    if (!Sprite::init()) return false;
    // Made before the ground because its height decides how far the ground is lifted; it is
    // attached only once the ground exists.
    Sprite* tip = uiPicture("img_ui/war_ui/war_hero_bg1_jd.png");
    m_showBg = Scale9Sprite::create(getRespath("img_ui/war_ui/war_hero_bg3.png", 0, 1), Rect(30, 40, 300, 30));
    m_showBg->setContentSize(kSize);
    uiAdd(this, m_showBg, middleOf(m_showBg) + Vec2(0, heightOf(tip)));
    uiAdd(m_showBg, tip, {kSize.width / 2, 0}, kAtTop);
    name = addLabel(m_showBg, "", outlinedText(20, kAtTopLeft), {12, kSize.height - 6});
    name->setName("stateName");

    Sprite* box = addPicture(m_showBg, "img_ui/war_ui/war_hero_bg3_box.png", {7, 12}, kAtBottomLeft);
    icon = addCentred(box, Sprite::create());
    TextLook wrapped = outlinedText(16, kAtTopLeft);
    wrapped.width = 312;
    description = addLabel(box, "", wrapped, {56, kSize.height - 47});
    setContentSize(widthOf(box), heightOf(box) + heightOf(tip));
    return true;
}

void StateInfoSprite::updateShow(int id, int kind) {
    uiSetTexture(icon, stateIcon(id, kind));
    // Pictures differ in size, so the scale is worked out anew after each change of texture. The 6
    // points leave a rim of 3 on both sides of the centred icon.
    scaleToWidth(icon, widthOf(icon->getParent()) - 6);
    name->setString(nameOf(id, kind));
    const Seid* effect = effectOf(id, kind);
    // Without an effect the text is emptied, or the box would go on describing the row shown
    // before. The font size follows last because it is read from the new text.
    description->setString(effect ? effect->Info : "");
    description->setFontSize(fontSizeFor(description->getString()));
}

// --- a row ----------------------------------------------------------------

class BattleActorStateCell : public ListCell {
public:
    using ListCell::init;
    bool init(ActorStateTableView* table) {
        m_table = table;
        m_icon = uiAdd(this, Sprite::create(), {14.5f, 15});
        m_nameLabel = addLabel(this, "", outlinedText(16, kAtLeft), {30, 15});
        m_countLabel = addLabel(this, "", outlinedText(14, kAtLeft), {140, 15});
        m_selFrame = addPicture(this, "img_ui/war_ui/war_xz_box1.png", {0, 15}, kAtLeft);
        return true;
    }

    void show(int index) override {
        const int id = m_table->m_ids[index], kind = m_table->m_kind;
        uiSetTexture(m_icon, stateIcon(id, kind));
        scaleToWidth(m_icon, 25);
        m_nameLabel->setString(nameOf(id, kind));
        // Only states stack. For an effect the count stays 0, which hides the label instead of
        // showing a zero.
        const Seid* carried = kind == kBuffKind ? effectOf(id, kind) : nullptr;
        const int stacks = carried ? m_table->getBuffAddNumByType(carried->type) : 0;
        m_countLabel->setString(std::to_string(stacks));
        m_countLabel->setVisible(stacks != 0);
    }

    void showSelected(bool on) override { m_selFrame->setOpacity(on ? 255 : 0); }

private:
    ActorStateTableView* m_table = nullptr;
    Sprite* m_icon = nullptr;
    Label* m_nameLabel = nullptr;
    Label* m_countLabel = nullptr;
    Sprite* m_selFrame = nullptr;
};

// --- the list -------------------------------------------------------------

ActorStateTableView* ActorStateTableView::create(HistoryActor* actor, int kind) {
    return createRef<ActorStateTableView>(actor, kind);
}

bool ActorStateTableView::init(HistoryActor* actor, int kind) {
    if (!YxLayer::init()) return false;
    m_actor = actor;
    m_kind = kind;
    m_ids = statesOf(*actor, kind);
    addList(this, {.view = {178, 154}, .cell = {174, 30}}, {6, 6});
    m_infoBox = uiAdd(this, createRef<StateInfoSprite>(), {-82, 196}, kAtBottom);
    m_infoBox->setVisible(false);
    return true;
}

ListCell* ActorStateTableView::makeCell() { return createRef<BattleActorStateCell>(this); }

int ActorStateTableView::getBuffAddNumByType(int type) const { return m_actor->getBuffAddNumByType(type); }

void ActorStateTableView::onEnter() {
    Layer::onEnter();
    // A row selected before the layer entered gets its box here, after Layer::onEnter, when the
    // layer's actions can run.
    if (selectedIndex() != kNoItem) setStateInfoAction(selectedIndex());
}

// The battle may end while the box pops up.
void ActorStateTableView::onExit() {
    // Once the layer has left, the growth may never reach the step that releases the touches, and
    // they would stay off for the screens that follow.
    blockTouches(false);
    Layer::onExit();
}

bool ActorStateTableView::setSelectById(int index, bool selected) {
    if (index < 0 || index >= itemCount()) return false;
    // Selecting here opens no box and does not call the callback. Deselecting clears whatever row
    // is selected; the index then only has to be one that the list has.
    select(selected ? index : kNoItem);
    if (!selected) m_infoBox->setVisible(false);
    return true;
}

void ActorStateTableView::itemTapped(int index) {
    // A second tap on the selected row neither calls the callback nor pops up the box again.
    if (index == selectedIndex()) return;
    select(index);
    if (m_onSelect) m_onSelect(index, m_kind);
    setStateInfoAction(index);
}

void ActorStateTableView::setStateInfoAction(int index) {
    // The index is not checked here, so callers must pass a row that the list has.
    m_infoBox->updateShow(m_ids[index], m_kind);
    m_infoBox->setVisible(true);
    blockTouches(true);
    Node* ground = m_infoBox->getShowBg();
    ground->setScale(kPopScale);
    ground->runAction(
        Sequence::create(ScaleTo::create(kPopSeconds, 1), CallFunc::create([this] { blockTouches(false); })));
}

void ActorStateTableView::blockTouches(bool on) {
    // The exchange stores the new value and yields the old one, so ITools hears only of changes.
    // An onExit after a finished growth thus sends nothing and cannot undo a block that someone
    // else has set.
    if (std::exchange(blocksTouches, on) != on) ITools::getInstance()->setTouchEnabled(!on);
}
