/*
 * Builds a strip that shows an opposing team as a row of small faces and a board with a mark for
 * each general. init makes the lasting parts: the board, two caption labels and one hidden face
 * per formation place. The add methods lay further pieces on the strip, and the show methods
 * change what the lasting parts display. showFormation has to run before showTeam or
 * showTeamSoFar, because the formation it stores decides which cells they mark.
 */
#include "screens/roster/OpponentPanel.h"

#include "data/ArenaRules.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kQuestionMark = "img_ui/jingjichang/icon_wenhao2.png";
constexpr int kMiddleFrame = 2;
constexpr float kFacesX = 209, kFaceGap = 4;

} // namespace

OpponentPanel* OpponentPanel::addTo(Node* ground) {
    return uiAdd(ground, createRef<OpponentPanel>(), {}, kAtBottomLeft);
}

bool OpponentPanel::init() {
    if (!Sprite::init()) return false;
    setName("opponentPanel");
    uiSetPicture(this, "img_ui/jingjichang/frame_12.png");
    // The picture gives the sprite its size, so it has to be set before this; the places below are
    // measured from that size.
    const Size size = getContentSize();
    board = addPicture(this, "img_ui/jingjichang/frame_11.png", {size.width - 10, size.height - 6}, kAtTopRight);
    board->setName("formationSp");
    nameLabel = addLabel(this, "", {.size = 16, .color = kPlainColor, .anchor = kAtTopRight},
                         {size.width - 18 - board->getContentSize().width, size.height - 22});
    nameLabel->setName("formationName");
    // Gets no place here: showCaption puts it under the name, whose width changes with the text.
    levelLabel = addLabel(this, "", {.size = 16, .anchor = kAtTop}, {});
    levelLabel->setName("formationAdd");
    for (int place = 0; place < kFormationPlaces; ++place) {
        SmallFaceSprite* face = faces[place] = SmallFaceSprite::create(1, kMiddleFrame, false);
        // With faces 60 wide, place 2 starts at 209 + 2 * (60 + 4) = 337.
        uiAdd(this, face, {kFacesX + place * (face->getContentSize().width + kFaceGap), size.height / 2}, kAtLeft);
        face->setName(Fmt("enemyFace%d", place));
    }
    clearTeam();
    return true;
}

// --- at the left ----------------------------------------------------------

Label* OpponentPanel::addLine(const char* captionKey, const std::string& text, float x, int line) {
    const Vec2 place(x, getContentSize().height - 8 - 30 * line);
    addLabel(this, Fmt("%s: ", LL(captionKey)),
             {.size = 16, .color = kPlainColor, .outline = Color4B(17, 17, 17, 255), .anchor = kAtTopLeft}, place);
    return addLabel(this, text,
                    {.size = 16, .color = {238, 227, 133}, .outline = Color4B(36, 32, 1, 255), .anchor = kAtTopLeft},
                    place + Vec2(40, 0));
}

void OpponentPanel::addPower(int power) {
    Sprite* frame = addPicture(this, "img_ui/city_battle/frame_10.png", {}, kAtBottomLeft);
    Label* number = Label::createWithBMFont(getRespath("img_ui/num/num_fight.fnt", 0, 1), std::to_string(power));
    uiAdd(frame, number, {136, 10}, kAtBottom);
}

void OpponentPanel::addStakes(int step, int winScore) {
    // The bonus and the loss follow from the step, while the win is the caller's figure. The loss
    // is negated for display: a defendersLoss of 5 reads as -5.
    const ArenaStake stakes = arenaStake(step);
    const struct {
        const char* heading;
        std::string value;
        float x;
    } columns[] = {{"shuxing", Fmt("%d%%", stakes.bonusPercent), 32},
                   {"shengli", Fmt("%d%s", winScore, LL("fenzhong1")), 99},
                   {"shibai", Fmt("%d%s", -stakes.defendersLoss, LL("fenzhong1")), 164}};
    addPicture(this, "img_ui/pvp/sub_interface/force_editor/line_1.png", {}, kAtBottomLeft);
    for (const auto& column : columns) {
        addLabel(this, LL(column.heading),
                 {.size = 16, .color = {159, 186, 255}, .outline = Color4B(2, 21, 69, 255), .anchor = kAtTop},
                 {column.x, getContentSize().height - 36});
        addLabel(this, column.value, {.size = 14, .color = kPlainColor, .anchor = kAtBottom}, {column.x, 3});
    }
}

// --- his line-up ----------------------------------------------------------

void OpponentPanel::showFormation(int formationId, int level, const Color3B& levelColor) {
    // An unknown id leaves this null; then both captions are blank and markPlace draws nothing.
    // Marks already on the board are not moved to the new formation.
    formation = vxData->m_mPvpFormation[formationId];
    showCaption(formation ? formation->name : "", formation ? Fmt("+%d", level) : "", levelColor);
}

void OpponentPanel::showCaption(const std::string& name, const std::string& level, const Color3B& levelColor) {
    nameLabel->setString(name);
    levelLabel->setString(level);
    levelLabel->setTextColor(Color4B(levelColor));
    // Measured after the new text is set. The name hangs by its top right corner, so a name 80
    // wide and 20 high at (300, 100) puts the level's top centre at (260, 76).
    const Size nameSize = nameLabel->getContentSize();
    levelLabel->setPosition(nameLabel->getPosition() - Vec2(nameSize.width / 2, nameSize.height + 4));
}

void OpponentPanel::clearTeam() {
    // Removes the marks and whatever conceal has laid on the board. The formation and the captions
    // stay.
    board->removeAllChildren();
    for (SmallFaceSprite* face : faces) face->setVisible(false);
}

void OpponentPanel::markPlace(int place) {
    if (!formation) return;
    // Counted in cells, from the corner of the board; kAtCentre moves the point to the middle of
    // its cell, and dividing by kBoardCells below turns it into the board's own units.
    const Vec2 cell = boardCell(*formation, place) + kAtCentre;
    const Size size = board->getContentSize();
    addPicture(board, "img_ui/jingjichang/icon_6.png",
               {cell.x * size.width / kBoardCells, cell.y * size.height / kBoardCells});
}

void OpponentPanel::showTeam(const std::vector<int>& heroIds) {
    clearTeam();
    for (int place = 0; place < std::min<int>(heroIds.size(), kFormationPlaces); ++place) {
        // The hero table is keyed by hero id - 1. An id that is not in it leaves a gap: {7, 0, 9}
        // fills places 0 and 2 and neither shows nor marks place 1.
        if (!vxData->m_mDicHero[heroIds[place] - 1]) continue;
        faces[place]->updateShowByid(heroIds[place]);
        faces[place]->setVisible(true);
        markPlace(place);
    }
}

void OpponentPanel::showTeamSoFar(const std::vector<int>& heroIds) {
    showTeam(heroIds);
    for (int place = 0; place < kFormationPlaces; ++place) {
        SmallFaceSprite* face = faces[place];
        // Whatever showTeam left hidden gets a question mark, so a gap between two generals is
        // filled as well.
        if (face->isVisible()) continue;
        face->setVisible(true);
        face->setFaceVisible(false);
        addCentred(face, uiPicture(kQuestionMark))->setScale(0.7f);
        markPlace(place);
    }
}

void OpponentPanel::conceal() {
    clearTeam();
    addCentred(board, uiPicture(kQuestionMark));
    // Children of the board, so that they go when the next team is shown.
    for (int place = 0; place < kFormationPlaces; ++place) {
        // In the board's coordinates, so the negative x lies to the left of it: place 0 at -360,
        // place 1 at -300.
        Sprite* frame = addPicture(board, "img_ui/bg_frame/fc_frame48.png", Vec2(60 * place - 360, 5), kAtBottomLeft);
        addCentred(frame, uiPicture("img_ui/jingjichang/icon_wenhao.png"));
        addCentred(frame, uiPicture("img_ui/bg_frame/fc_frame48w.png"));
    }
    showCaption(LL("zhenxing"), LL("weizhi"), kLevelColor);
}
