#include "screens/roster/FormationPage.h"

#include "model/AthleticsDataManager.h"
#include "screens/general_growth/PvpPopLayer.h"
#include "screens/roster/RosterMode.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kCellSize = 50;
constexpr Vec2 kFirstCell{24, 24};
constexpr int kSmallestFrame = 1;

std::string editorPicture(const std::string& name) { return "img_ui/pvp/sub_interface/force_editor/" + name + ".png"; }

} // namespace

// --- building -------------------------------------------------------------

bool FormationPage::init(const Size& panel) {
    if (!Node::init()) return false;
    setName("formationNode");
    Sprite* plate = addPicture(this, editorPicture("cont_1"), {panel.width / 2, panel.height - 72});
    name = addLabel(plate, "", {}, {103, middleOf(plate).y});
    name->setName("formationNameLab");
    addFaces(addPicture(this, editorPicture("cont_3"), {panel.width / 2, panel.height / 2 + 22}));
    addLabel(this, LL("xiaoguo"), {.size = 16, .color = {255, 255, 166}, .anchor = kAtLeft}, {14, 125});
    effect = addLabel(this, "", {.size = 16, .anchor = kAtLeft, .width = 280}, {14, 103});
    effect->setLineHeight(20);
    addButtons(panel);
    return true;
}

void FormationPage::addFaces(Node* board) {
    for (int place = 0; place < kFormationPlaces; ++place) {
        SmallFaceSprite* face = faces[place] = uiAdd(board, SmallFaceSprite::create(1, kSmallestFrame, false), {});
        face->setName(Fmt("face%d", place));
        Sprite* plate = addPicture(face, editorPicture("cont_2"), {face->getContentSize().width - 6, 6});
        addLabel(plate, std::to_string(place + 1), {.size = 12}, middleOf(plate));
    }
}

void FormationPage::addButtons(const Size& panel) {
    const float y = panel.height - 69;
    const ButtonLook arrow{.picture = editorPicture("btn_right")};
    addButton(this, "formerFormation", arrow, {21, y}, [this] { clickNextItem(-1); })->getFace()->setFlippedX(true);
    addButton(this, "nextFormation", arrow, {185, y}, [this] { clickNextItem(1); });
    const ButtonLook raise{.picture = editorPicture("btn_1"), .captionPicture = editorPicture("text_3")};
    addButton(this, "menuItem0", raise, {265, y}, [this] { askToRaise(); });
    PictureButton* confirm =
        addButton(this, "menuItem1", {.picture = kRedButton}, {panel.width / 2, 32}, [this] { onConfirm(); });
    confirmCaption = addCentred(confirm, Sprite::create());
}

// --- showing --------------------------------------------------------------

void FormationPage::show(const Ids& slots) {
    standing = slots;
    const NetPvpFormation* formation = vxData->m_mPvpFormation[formationId];
    for (int place = 0; place < kFormationPlaces; ++place) {
        const int heroId = entryOf(slots, place + 1);
        faces[place]->setVisible(formation && heroId > 0);
        if (!faces[place]->isVisible()) continue;
        faces[place]->updateShowByid(heroId);
        faces[place]->setPosition(kFirstCell + boardCell(*formation, place) * kCellSize);
    }
    showCaption();
}

void FormationPage::showCaption() {
    const NetPvpFormation* formation = vxData->m_mPvpFormation[formationId];
    if (!formation) return;
    const int level = entryOf(levels, formationId);
    name->setString(Fmt("%s+%d", formation->name, level));
    effect->setString(Fmt(formation->description, formationEffect(*formation, level)));
}

void FormationPage::setConfirmCaption(const char* picture) { uiSetPicture(confirmCaption, picture); }

// --- another formation ----------------------------------------------------

void FormationPage::chooseFormation(int id) {
    if (vxData->m_mPvpFormation[id]) formationId = id;
}

void FormationPage::clickNextItem(int direction) {
    if (isLocked("zsbsyjksbksj1")) return;
    const int count = std::max(vxData->m_mPvpFormation.size(), 1);
    formationId = (formationId - 1 + direction + count) % count + 1;
    show(standing);
}

// --- a higher level -------------------------------------------------------

void FormationPage::askToRaise() {
    if (isLocked("zsbsyjksbksj")) return;
    const int level = entryOf(levels, formationId);
    const NetPvpFormationLvUp* step = vxData->m_mFormationLvUp[level + 1];
    if (!step) return toast(LL("yijingdaodazuidadengji"), News::good);
    const IntMap &books = step->consume[0], &silver = step->consume[1];
    if (history->getMoney() < silver[1]) return toast(Fmt("%s%s", LL("yinbi"), LL("buzu")));
    if (entryOf(history->consumableCounts, books[0]) < books[1]) return toast(Fmt("%s%s", LL("zhenfashu"), LL("buzu")));
    openScreen(PvpPopLayer::create(level, formationId, this));
}

void FormationPage::raise() {
    ITools::getInstance()->call(
        "arenaUpFormation", NetForm::ofPlayer().add("type", formationId), this,
        [this, formation = formationId](const Json::Value& result) { takeRaised(formation, result); },
        {.tag = "RankUp_Request"});
}

void FormationPage::takeRaised(int formation, const Json::Value& result) {
    history->setMoney(jsonCount(result, "silver", history->getMoney()));
    const int level = jsonLevel(result, "lv");
    if (level == 0) return;
    // The reply tells the silver that is left, but not the books.
    if (const NetPvpFormationLvUp* step = vxData->m_mFormationLvUp[level]) {
        const IntMap& books = step->consume[0];
        int& owned = history->consumableCounts[books[0]];
        owned = std::max(0, owned - books[1]);
    }
    levels[formation] = AthleticsDataManager::getInstance()->formationLevels[formation] = level;
    showCaption();
    onRaised();
    toast(Fmt(LL("gongxichenggong"), LL("qianghua")), News::good);
}
