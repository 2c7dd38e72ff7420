/*
 * Shows who waits in a stage: ten enemies to a page, one boss as a large portrait, the rewards and
 * a battle button. init looks up the war first, since the header, rewards and button all read it,
 * then lists the enemies, picks the portrait and sorts the list for the pages. The cells point
 * into mHeroList, which must not change once they exist. Both the button and the tutorial go
 * through clickBattleMenu, which checks the stage and the fighters before it sets up the battle
 * and opens the roster.
 */
#include "screens/challenges/ThousandHeroListTableView.h"

#include "data/JourneyRules.h"
#include "model/Armies.h"
#include "model/PassInfoTool.h"
#include "screens/challenges/Journey.h"
#include "screens/challenges/ThousandHeroInfoLayer.h"
#include "screens/defence_wars/FightInfo.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kPage{457, 292};
constexpr int kSlots = 10, kSlotsInRow = 5;
constexpr Size kFigure{80, 80}, kLargestFace{240, 230};
constexpr Color4B kHeaderOutline{17, 39, 2, 255};
constexpr Color3B kSoldierColor{240, 240, 240}, kBossNameColor{254, 185, 0}, kBossLevelColor{227, 169, 56};

HistoryActor* recordOf(const ThousandActorElem& enemy) {
    // The records are keyed from 0, hero ids from 1. Null when there is no record.
    const auto found = history->actorMap.find(enemy.ActorId - 1);
    return found == history->actorMap.end() ? nullptr : found->second;
}

// Needs no null check for listed enemies: listStageEnemies drops those whose hero the table lacks.
std::string nameOf(const ThousandActorElem& enemy) { return vxData->m_mDicHero[enemy.ActorId - 1]->getActorName(); }

void addBoss(Node* frame, const ThousandActorElem& boss) {
    if (HistoryActor* record = recordOf(boss)) {
        Sprite* face = addPicture(frame, record->getBigFacePath(), {2, 186}, kAtBottomLeft);
        const Size size = face->getContentSize();
        // Cuts a large face down to its top left part instead of scaling it: 300 by 200 becomes
        // 240 by 200.
        face->setTextureRect(
            {0, 0, std::min(size.width, kLargestFace.width), std::min(size.height, kLargestFace.height)});
    }
    Sprite* plate = addPicture(frame, "img_ui/qianlixing/new/cont_1.png", {123, 154});
    plate->setName("boss");
    addLabel(plate, std::to_string(boss.Level), {.color = {11, 223, 254}}, {50, middleOf(plate).y});
    addLabel(plate, nameOf(boss), {}, {110, middleOf(plate).y});
}

// One page.
class ThousandHeroListCell : public ListCell {
public:
    using ListCell::init;
    // The list is not copied, so it has to outlive the cell.
    bool init(const std::vector<ThousandActorElem>* list) {
        enemies = list;
        for (int i = 0; i < kSlots; ++i) addSlot(i);
        return true;
    }

    void show(int page) override {
        for (int i = 0; i < kSlots; ++i) {
            // Slot 3 of page 1 shows enemy 13. Slots past the end of the last page are hidden.
            const size_t index = page * kSlots + i;
            slots[i].root->setVisible(index < enemies->size());
            if (index < enemies->size()) showEnemy(slots[i], (*enemies)[index]);
        }
    }

private:
    struct Slot {
        Node* root;
        Sprite* figure;
        Label* name;
        Label* level;
    };

    void addSlot(int i) {
        // Five to a row: slot 7 is the third of the lower row, at x 42 + 2 * 88 = 218.
        const Vec2 first = i < kSlotsInRow ? Vec2(40, 170) : Vec2(42, 20);
        Node* root = uiAdd(this, Node::create(), first + Vec2(88.0f * (i % kSlotsInRow), 0));
        addPicture(root, "img_ui/qianlixing/new/pic_1.png", {0, 47});
        // The enemy is worked out at the tap from the cell's current page, because a cell can be
        // filled again for another page.
        Node* button = addButton(root, Fmt("faceSp%d", i), {.size = kFigure, .press = Press::none}, {0, 77}, [this, i] {
            openScreen(ThousandHeroInfoLayer::create((*enemies)[getIndex() * kSlots + i]));
        });
        slots[i] = {root, addCentred(button, Sprite::create()), addLabel(root, "", {.size = 16}, {0, 20}),
                    addLabel(root, "", {.size = 16}, {})};
    }

    // The record may be one of the player's own generals, so it is only read. The sheet is the
    // same in every outfit.
    static void showEnemy(const Slot& slot, const ThousandActorElem& enemy) {
        HistoryActor* record = recordOf(enemy);
        // Without a record only the figure is missing; name and level are still shown.
        slot.figure->setVisible(record != nullptr);
        if (record) showUnitFrame(slot.figure, record->getThousandActorSImgPath("mov", kEnemyCamp), 0);
        slot.name->setString(nameOf(enemy));
        slot.name->setTextColor(Color4B(enemy.IsBoss ? kBossNameColor : kSoldierColor));
        slot.level->setString(Fmt("%s %d", LL("dengji"), enemy.Level));
        slot.level->setTextColor(Color4B(enemy.IsBoss ? kBossLevelColor : kSoldierColor));
    }

    const std::vector<ThousandActorElem>* enemies = nullptr;
    std::array<Slot, kSlots> slots{};
};

} // namespace

bool ThousandHeroListTableView::init(int warId) {
    war = vxData->m_mNetWarInfo[warId];
    // A missing war must stop here, as the builders below use the pointer unchecked.
    if (!war || !ListLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/qianlixing/new/frame_2.png", uiScreenCentre());
    addHeader(frame);

    mHeroList = listStageEnemies(warId, readArmy(warId));
    // Searched from the end, so of several bosses the last in the army's order gets the portrait.
    // This has to come before the sort, which would put other enemies where the iterator points.
    const auto lastBoss = std::find_if(mHeroList.rbegin(), mHeroList.rend(), std::mem_fn(&ThousandActorElem::IsBoss));
    if (lastBoss != mHeroList.rend()) addBoss(frame, *lastBoss);
    std::ranges::stable_sort(mHeroList, compHero);
    addList(frame, {.view = kPage, .cell = kPage, .horizontal = true}, {250, 111});

    addArrows(frame);
    addRewards(frame);
    addButtons(frame);
    return true;
}

// Rounds up: 10 enemies make one page, 11 make two, none make none.
int ThousandHeroListTableView::itemCount() const { return (static_cast<int>(mHeroList.size()) + kSlots - 1) / kSlots; }

ListCell* ThousandHeroListTableView::makeCell() { return createRef<ThousandHeroListCell>(&mHeroList); }

void ThousandHeroListTableView::addHeader(Node* frame) {
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/qianlixing/new/text_1.png", {size.width / 2, size.height - 28});
    const float y = size.height - 66;
    addLabel(frame, war->name, {.size = 24, .color = {72, 213, 234}, .outline = kHeaderOutline, .anchor = kAtTopLeft},
             {252, y});
    TextLook warning{.color = {255, 0, 0}, .outline = kHeaderOutline, .anchor = kAtTopLeft};
    addLabel(frame, LL("kscddj"), warning, {550, y});
    // Anchored at its right, so the level ends at x 700 however many digits it has.
    warning.anchor = kAtTopRight;
    addLabel(frame, std::to_string(war->allow_lv), warning, {700, y});
}

void ThousandHeroListTableView::addArrows(Node* frame) {
    addButton(frame, "left", {.picture = "img_ui/qianlixing/new/btn_left.png", .press = Press::tint}, {238, 250},
              [this] { clickArrow(-1); });
    addButton(frame, "right", {.picture = "img_ui/qianlixing/new/btn_right.png", .press = Press::tint}, {715, 250},
              [this] { clickArrow(1); });
}

void ThousandHeroListTableView::addRewards(Node* frame) {
    Sprite* caption = addPicture(frame, "img_ui/qianlixing/qianlixing_text1.png", {12, 100}, kAtTopLeft);
    // The reward's key sets its column: place 2 stands at x 2 + 116 = 118.
    for (const auto& [place, reward] : war->reward)
        uiAdd(caption, HumbleGoodsSprite::create(reward[0], reward[1], 0.8f, false, false), {2 + 58.0f * place, -8},
              kAtTopLeft);
}

void ThousandHeroListTableView::addButtons(Node* frame) {
    addJourneyCloseButton(frame, Press::tint, [this] { removeFromParent(); });
    const ButtonLook look{.picture = "img_ui/actor_info/menu_btn29.png",
                          .captionPicture = "img_ui/qianlixing/qianlixing_text3.png",
                          .anchor = kAtBottomRight};
    // The button's state is set once, when the screen is built.
    addButton(frame, "battle", look, {frame->getContentSize().width - 22, 24}, [this] {
        clickBattleMenu();
    })->setEnabled(isStageOpen());
}

bool ThousandHeroListTableView::isStageOpen() const {
    // A condition of 0 means that no stage has to be won first.
    const int before = war->condition_war[0];
    return before == 0 || PassInfoTool::getInstance()->spacialWeekEvent(before);
}

void ThousandHeroListTableView::clickArrow(int pages) {
    TableView* view = getTable();
    // The offset falls as the list moves on, so one page to the right takes it from 0 to -457. The
    // bounds stop it at the first and last page. The upper bound is applied last and therefore
    // wins if the content is narrower than the view.
    const float wanted = view->getContentOffset().x - pages * kPage.width;
    const float x = std::min(std::max(wanted, view->minContainerOffset().x), view->maxContainerOffset().x);
    view->setContentOffset({x, view->getContentOffset().y}, true);
}

void ThousandHeroListTableView::clickBattleMenu() {
    // Checked again here because the tutorial gets here without the button.
    if (!isStageOpen()) return toast(Fmt(LL("tgdgkkq"), PassInfoTool::getInstance()->getspacialWeekPassCount() + 1));
    if (!hasFighterFor(*war)) return;
    // Written only after both checks, so a refused tap leaves the battle chosen before as it was.
    // The roster is opened last, when history already names the new stage.
    history->battleType = kJourneyBattle;
    history->curWarId = war->warid;
    history->battleWarDifficulty = journeyGroupOf(journeyDifficultyOf(war->warid));
    openScreen(ActorListLayer::create(kStageRoster, false, 0));
}

void ThousandHeroListTableView::childCallBack(Json::Value message) {
    if (jsonText(message, "type") != "guide") return;
    PlayEffect(kClickSound);
    clickBattleMenu();
}
