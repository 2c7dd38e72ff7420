/*
 * Draws one card of the main screen's list. init builds once the parts that the screen's mode
 * calls for, with first pictures and empty labels; show then fills them from the row that the
 * screen answers for an index. The parts of the other mode stay null, so they may be touched only
 * behind the same test of the mode. A sweep is handed back to the screen, while the box button
 * opens a screen of its own.
 */
#include "screens/defence_wars/DefensiveBattleMainCell.h"

#include "screens/defence_wars/DefensiveBattleSweepBoxLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kMiddle{109, 162};

std::string warPicture(const char* name) { return Fmt("img_ui/Defensive_war/%s.png", name); }

} // namespace

bool DefensiveBattleMainCell::init(DefensiveBattleMainLayer* screen) {
    layer = screen;
    const bool isCity = screen->getMode() == kDefensiveWar;
    // Added before the card, so that it is drawn beneath it.
    if (!isCity) addPicture(this, warPicture("boss_war/ground"), kMiddle);
    card = addPicture(this, warPicture(isCity ? "pic_1_1" : "boss_war/pic_1"), kMiddle);
    card->setName("Bg");
    addCentred(card, uiPicture(warPicture("frame_1")));
    const float nameTop = card->getContentSize().height - 197;
    addPicture(card, warPicture("name"), {0, nameTop + 2}, kAtTopLeft);
    nameLabel = addLabel(card, "", {.color = {254, 254, 254}, .anchor = kAtTop}, {55, nameTop});
    if (isCity)
        addCityParts();
    else
        addBossParts();
    // Added last, so that the lock is drawn over the card's other parts.
    addLock();
    return true;
}

void DefensiveBattleMainCell::addCityParts() {
    const Size size = card->getContentSize();
    txtSp = addPicture(card, warPicture("text_1_1"), {size.width / 2, size.height - 229}, kAtTop);
    const Vec2 foot(size.width / 2, size.height - 263);
    // The picture and the button share one place; showCity shows exactly one of them.
    sweepSp = addPicture(card, warPicture("text_2"), foot, kAtTop);
    // The index is read at the tap and not when the button is built, because show can give the
    // cell another row.
    sweepBtn = addButton(card, "sweepBtn", {.picture = warPicture("btn_1"), .anchor = kAtTop}, foot,
                         [this] { layer->cellTouchSweep(getIndex()); });
    boxBtn = addButton(
        card, "boxBtn", {.picture = warPicture("btn_2"), .anchor = kAtTopRight}, {size.width, size.height},
        [this] { openScreen(DefensiveBattleSweepBoxLayer::create(layer->cellUpdateByIndex(getIndex())->mapId)); });
}

void DefensiveBattleMainCell::addBossParts() {
    const Size size = card->getContentSize();
    txtLabel =
        addLabel(card, "", {.size = 20, .color = {227, 213, 165}, .outline = Color4B(26, 19, 5, 255), .anchor = kAtTop},
                 {size.width / 2, size.height - 229});
    Sprite* strip = addPicture(card, warPicture("frame_2"), {}, kAtBottomLeft);
    addLabel(strip, LL("greateheroes"), {.size = 16, .color = {236, 121, 19}, .width = 34}, {27, 22});
    // The two lines stand at y = 34 and y = 12.
    for (size_t i = 0; i < greatHeroes.size(); ++i)
        greatHeroes[i] = addLabel(strip, "", {.size = 16}, {112, 34 - 22 * static_cast<float>(i)});
}

void DefensiveBattleMainCell::addLock() {
    lockSp = addCentred(card, uiPicture(warPicture("mask_1")));
    lockSp->setName("lockSp");
    lockLabel = addLabel(lockSp, "", {.size = 16, .color = {255, 23, 0}}, {middleOf(lockSp).x, 200});
}

void DefensiveBattleMainCell::show(int index) {
    // index must be an existing row, since cellUpdateByIndex answers null for others.
    const DefensiveData& row = *layer->cellUpdateByIndex(index);
    if (layer->getMode() == kDefensiveWar)
        showCity(row);
    else
        showBoss(row);
}

// A locked city keeps its buttons: what was won before stays his.
void DefensiveBattleMainCell::showCity(const DefensiveData& row) {
    const NetDefensiveMap& city = *vxData->m_mDefensiveMap[row.mapId];
    uiSetPicture(card, Fmt("img_ui/Defensive_war/pic_1_%d.png", city.map_img));
    uiSetPicture(txtSp, Fmt("img_ui/Defensive_war/text_1_%d.png", city.text_img));
    nameLabel->setString(city.name);
    // The lock falls away at the rank itself: with rank 30 it lies on the card at level 29 and is
    // gone at 30. Its label stays empty for a city.
    lockSp->setVisible(history->getMasterLv() < city.rank);
    sweepSp->setVisible(row.status == DefensiveData::kSwept);
    sweepBtn->setVisible(row.status != DefensiveData::kSwept);
    // With nothing won the button is seen but dead and there is no box; with stages won both work;
    // after the sweep the picture takes the button's place.
    sweepBtn->setEnabled(row.status == DefensiveData::kStagesWon);
    boxBtn->setVisible(row.status == DefensiveData::kStagesWon);
}

void DefensiveBattleMainCell::showBoss(const DefensiveData& row) {
    const NetWarInfo& war = *vxData->m_mNetWarInfo[row.warId];
    uiSetPicture(card, Fmt("img_ui/Defensive_war/boss_war/pic_%d.png", war.img));
    nameLabel->setString(war.war_name);
    txtLabel->setString(war.name);
    lockSp->setVisible(!row.isOpen);
    lockLabel->setString(LL("weekclose"));
    for (size_t i = 0; i < greatHeroes.size(); ++i) {
        const NetPedigree* pedigree = vxData->m_mPedigree[war.great_hero[static_cast<int>(i)]];
        // The empty text also wipes a name left from the row shown before.
        greatHeroes[i]->setString(pedigree ? pedigree->name : "");
    }
}

// The lock's visibility, as the last show left it, is the only record of whether the card is
// locked.
bool DefensiveBattleMainCell::takesTap(const Touch* touch) const {
    return !lockSp->isVisible() && isTouched(card, touch);
}
