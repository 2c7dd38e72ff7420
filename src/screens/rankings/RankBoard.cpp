/*
 * Builds the parts that rankings share: the frame with its close button, the board with its
 * strips, and the marks, faces and rows that stand on it. addRankBoard extends addRankFrame and
 * hands back the pieces, which the caller fills with titles, a list and an own row. One table of
 * medals decides both the glyph and the colour of a rank. openPlayerCard leads from a tapped face
 * through a server request to the card.
 */
#include "screens/rankings/RankBoard.h"

#include "screens/login/PlayerLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/RoundFace.h"

namespace {

constexpr struct {
    const char* glyph; // of the rank font
    Color3B color;
} kMedals[] = {{"a", {255, 209, 89}}, {"b", {145, 184, 226}}, {"c", {195, 133, 86}}};

// Guards the lookups by rank - 1 in kMedals. Rank 2 gives index 1, so glyph "b" and the silver
// colour; ranks 0 and 4 fail the test and get plain digits and kRankTextColor.
bool hasMedal(int rank) { return rank >= 1 && rank <= std::ssize(kMedals); }

} // namespace

RankFrame addRankFrame(Node* screen, const Vec2& middle, float headingX) {
    Sprite* panel = addPicture(screen, "img_ui/rank/frame_5.png", middle);
    panel->setLocalZOrder(1);
    const Size size = panel->getContentSize();
    Sprite* heading = addPicture(panel, "img_ui/rank/frame_1.png", {headingX, size.height + 25}, kAtTopLeft);
    // Above the close button, which has 1, and the embers of adornRankBoard, which have 2.
    heading->setLocalZOrder(10);
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 12, size.height - 12}, [screen] { screen->removeFromParent(); })
        ->setLocalZOrder(1);
    return {panel, heading};
}

RankBoard addRankBoard(Node* screen, const Vec2& middle) {
    const auto [panel, heading] = addRankFrame(screen, middle);
    addPicture(heading, "img_ui/rank/text_1.png", {middleOf(heading).x, heading->getContentSize().height - 40}, kAtTop);

    // Made early because its width places the strips, but added last so that it is drawn over
    // their left ends. Were it 150 wide, it would cover 2 to 152 while the strips begin at 148.
    Sprite* side = uiPicture("img_ui/rank/frame_2.png");
    const float left = std::trunc(side->getContentSize().width);
    Sprite* titleStrip = addPicture(panel, "img_ui/rank/frame_3.png", {left - 2, 368}, kAtBottomLeft);
    titleStrip->setName("titleBgSp");
    Sprite* ownStrip = addPicture(panel, "img_ui/rank/frame_4.png", {left - 2, 2}, kAtBottomLeft);
    ownStrip->setName("downBgSp");
    uiAdd(panel, side, {2, 2}, kAtBottomLeft);

    // The own strip starts at height 2, so its height plus 2 is its upper edge, where the list
    // begins.
    return {panel, side, titleStrip, ownStrip, {left, ownStrip->getContentSize().height + 2}};
}

void adornRankBoard(const RankBoard& board) {
    constexpr float kRoomBesideBoard = 120; // on the narrowest screen
    Sprite* flag = addPicture(board.panel, "img_ui/rank/role.png", {}, kAtBottomRight);
    // Whatever the picture's size, the flag becomes 120 wide. Its lower right corner sits at the
    // panel's lower left one, so it stretches outwards from the board.
    flag->setScale(kRoomBesideBoard / flag->getContentSize().width);
    Node* embers = ParticleSystem::create(getRespath("img_ui/particle/float.plist", 0, 1));
    // Order 2 puts the embers in front of the close button but behind the heading.
    uiAdd(board.panel, embers, {middleOf(board.panel).x, 0})->setLocalZOrder(2);
}

Label* addRankMark(Node* parent, const Vec2& place) {
    return uiAdd(parent, Label::createWithBMFont(getRespath("img_ui/num/num_rank1.fnt", 0, 1), ""), place);
}

std::string rankText(int rank) { return hasMedal(rank) ? kMedals[rank - 1].glyph : std::to_string(rank); }

void showRank(Label* mark, Label* name, int rank) {
    mark->setString(rankText(rank));
    name->setTextColor(Color4B(rankColor(rank)));
}

Color3B rankColor(int rank) { return hasMedal(rank) ? kMedals[rank - 1].color : kRankTextColor; }

// The face is a child of the frame, and members are initialised in the order of their declaration,
// so frame must stay declared before face. Middle and radius are in the frame's own measure: its
// scale of 0.45 shrinks the face too, from a radius of 32 to about 14.
RankFace::RankFace(Node* parent, const Vec2& place)
    : frame(addPicture(parent, faceFramePicture(1), place, kAtRight)),
      face(addRoundFace(frame, {.middle = {39, 40}, .radius = 32, .top = 60})) {
    frame->setName("topBottomBg");
    frame->setScale(0.45f);
    face->setName("faceSp");
}

void RankFace::show(int faceId, int frameId) const {
    uiSetPicture(frame, faceFramePicture(frameId));
    // Visibility is set both ways, since the same avatar may show an entry with a face after one
    // without.
    face->setVisible(faceId >= 1);
    if (faceId >= 1) showRoundFace(face, faceId);
}

RankRow::RankRow(Node* parent, const RankColumns& columns, float y)
    : rank(addRankMark(parent, {columns.rank, y})),
      name(addLabel(parent, "", {.color = kRankTextColor}, {columns.name, y})),
      score(addLabel(parent, "", {.color = kRankScoreColor}, {columns.score, y})), avatar(parent, {columns.face, y}) {
    if (columns.extra) extra = addLabel(parent, "", {.color = kRankScoreColor}, {*columns.extra, y});
}

void openPlayerCard(YxLayer* screen, const std::string& nickname, const std::string& serverId) {
    const auto open = [screen](const Json::Value& profile) {
        // A reply without an "IDCard" opens nothing and leaves the screen as it is.
        if (jsonMember(profile, "IDCard").isNull()) return;
        PlayerLayer* card = PlayerLayer::create(screen, PlayerLayer::kOthersCard);
        card->initData(profile);
        openScreen(card);
    };
    ITools::getInstance()->call("getPlayerFaceInfo", NetForm().add("nickname", nickname).add("serverID", serverId),
                                screen, open, {.tag = "getPlayerFaceInfo_Request"});
}
