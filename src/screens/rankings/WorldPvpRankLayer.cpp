/*
 * Builds three panels side by side for ranks 1 to 3 of one round and lets the player praise one of
 * those shown. The panels' frames are made once in init; updateShow refills them for a round and
 * ends in showPraises, which alone decides how the praise buttons look. The arrows change nothing
 * here: they tell the delegate, and another round appears when updateShow is called with its
 * entries. The rank praised today lives in the shared playerInfo, not in this layer.
 */
#include "screens/rankings/WorldPvpRankLayer.h"

#include "core/SpriteGray.h"
#include "model/Equipment.h"
#include "screens/rankings/RankBoard.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LoopingFigure.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr Vec2 kTitlePlace{287, 336};
constexpr float kArrowDistance = 100;
// A pitch of 192 leaves a gap of 2 between panels 190 wide. Their middles lie at x = 95, 287 and
// 479, so the title at 287 stands over the second one.
constexpr float kPanelWidth = 190, kPanelHeight = 314, kPanelPitch = 192;
constexpr float kLineInset = 20;
constexpr TextLook kLineText{.size = 14, .color = {220, 220, 220}, .anchor = kAtBottomLeft};
constexpr const char* kPraisePicture = "img_ui/rank/good.png";

// In his outfit, if that has a look of its own.
void addFigure(Node* parent, const RankDataElem& entry) {
    const HistoryActor* general = actorOfHero(entry.getHid());
    // Without a general the panel just lacks its figure; the lines and the praise count are still
    // added.
    if (!general) return;
    const int outfitImage = vxData->m_mShiZhuangImg[entry.getHid()][entry.getGid()];
    uiAdd(parent, standingFigure(outfitImage > 0 ? outfitImage : general->getIIHistoryImageFight()),
          {kPanelWidth / 2 - 40, kPanelHeight / 2 - 20}, kAtBottomLeft);
}

void addLine(Node* parent, const char* key, const std::string& value, float y) {
    // The line may take 190 - 30 = 160: the inset of 20 on the left and half of it on the right.
    // Longer names are shrunk, not cut.
    shrinkToWidth(addLabel(parent, Fmt("%s:  %s", LL(key), value), kLineText, {kLineInset, y}),
                  kPanelWidth - 1.5f * kLineInset);
}

} // namespace

bool WorldPvpRankLayer::init(const RankList& entries, EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    screen = delegate;
    titleLab = addLabel(this, "", {.size = 22, .color = {222, 211, 164}, .outline = Color4B::BLACK}, kTitlePlace);
    titleLab->setName("titleLab");
    addArrow(kPreviousRound);
    addArrow(kNextRound);
    for (int index = 0; index < kPlaces; ++index) addPanel(index);
    // Needs all panels built, since showEntry clears each pedestal and contents node without
    // checking them.
    updateShow(entries, true, 0);
    // What the buttons show hangs on the praise given today, so a change of day redraws them while
    // the entries stay.
    onNewDay(this, [this] { showPraises(); });
    return true;
}

void WorldPvpRankLayer::addArrow(Arrow arrow) {
    const bool leadsBack = arrow == kPreviousRound;
    const ButtonLook look{.picture = "img_ui/event/paiqian/icon_6.png", .anchor = leadsBack ? kAtRight : kAtLeft};
    // The anchors make both arrows grow away from the title: one ends at x = 187, the other starts
    // at 387.
    const Vec2 place = kTitlePlace + Vec2(leadsBack ? -kArrowDistance : kArrowDistance, 0);
    PictureButton* button = addButton(this, leadsBack ? "previousRound" : "nextRound", look, place, [this, arrow] {
        if (screen) screen->updateShow(arrow);
    });
    button->getFace()->setFlippedX(leadsBack);
}

void WorldPvpRankLayer::addPanel(int index) {
    Panel& panel = panels[index];
    const Vec2 foot{kPanelWidth / 2 + kPanelPitch * static_cast<float>(index), 2};
    panel.ground = Scale9Sprite::create(getRespath("img_ui/mail/btn_1.png", 0, 1), Rect(40, 25, 40, 25));
    panel.ground->setContentSize({kPanelWidth, kPanelHeight});
    panel.ground->setName(Fmt("bg%d", index));
    uiAdd(this, panel.ground, foot, kAtBottom);

    addLabel(panel.ground, LL(Fmt("pvpwiner%d", index + 1).c_str()),
             {.color = rankColor(index + 1), .anchor = kAtTop, .spacing = 8}, {kPanelWidth / 2 + 4, kPanelHeight - 70});
    panel.pedestal = addPicture(panel.ground, "img_ui/actor_info/icon_2.png", middleOf(panel.ground), kAtTop);
    // Holds what belongs to one round, so that showEntry can clear it in one go and leave the
    // background and heading alone.
    panel.contents = uiAdd(panel.ground, Node::create(), {});
    // The button is a child of the layer, not of the background, hence the foot in its place. It
    // survives a change of round. Both pictures are the same, so disabling it does not alter its
    // look; showPraises sets the colour.
    panel.praiseButton =
        addButton(this, Fmt("btn%d", index),
                  {.picture = kPraisePicture, .disabledPicture = kPraisePicture, .anchor = kAtBottomLeft},
                  foot + Vec2(-70, 10), [this, index] { onHttpRequest(index); });
}

// --- a round --------------------------------------------------------------------

void WorldPvpRankLayer::updateShow(const RankList& entries, bool praiseOpen, int round) {
    mayPraise = praiseOpen;
    titleLab->setString(round != 0 ? Fmt(LL("ddsj"), round) : LL("ssj"));
    for (int index = 0; index < kPlaces; ++index) {
        // Entries are keyed by rank from 1, panels by index from 0. A rank that is missing gives
        // null, which showEntry takes as a vacant place.
        const auto found = entries.find(index + 1);
        showEntry(index, found != entries.end() ? found->second : nullptr);
    }
    // Must follow the loop: the new count labels are still empty and the buttons still show the
    // state of the round before.
    showPraises();
}

void WorldPvpRankLayer::showEntry(int index, std::shared_ptr<RankDataElem> entry) {
    Panel& panel = panels[index];
    panel.pedestal->removeAllChildren();
    panel.contents->removeAllChildren();
    // The label and mark have just been removed with their parent's children. A vacant place makes
    // no new ones, so the old pointers must not stay.
    panel.praises = nullptr;
    panel.greyMark = nullptr;
    panel.entry = std::move(entry);
    const Vec2 pedestalMiddle = middleOf(panel.pedestal);
    if (!panel.entry) {
        // Twice the middle's height is the pedestal's upper edge, on which the notice stands.
        addLabel(panel.pedestal, LL("gjslkillnobody"), {.color = Color3B::RED, .anchor = kAtBottom, .width = 38},
                 {pedestalMiddle.x, 2 * pedestalMiddle.y});
        return;
    }

    addFigure(panel.contents, *panel.entry);
    if (index == 0)
        addPicture(panel.pedestal, "img_ui/pvp/sub_interface/rank/zrg_gx.png", {pedestalMiddle.x, 0}, kAtBottom);
    addLine(panel.contents, "qufu", panel.entry->getServerName(), kPanelHeight - 215);
    addLine(panel.contents, "junzhuming", panel.entry->getNickName(), kPanelHeight - 239);
    panel.praises = addLabel(panel.contents, "", kLineText, {50, 10});
    panel.praises->setName(Fmt("btnLab%d", index));
    panel.greyMark = addPicture(panel.contents, kPraisePicture, {24, 10}, kAtBottomLeft);
    panel.greyMark->setName(Fmt("btnNoS%d", index));
    addSpriteGray(panel.greyMark);
    addPicture(panel.contents, Fmt("img_ui/pvp/sub_interface/rank/icon_1_%d.png", index + 1),
               {kPanelWidth - 10, kPanelHeight - 10}, kAtTopRight)
        ->setScale(0.8f);
}

// --- praising -------------------------------------------------------------------

// A button is grey while it can be used; in colour it marks who was praised, or a closed round.
void WorldPvpRankLayer::showPraises() {
    // The rank praised today; 0 or less means that none was.
    const int praisedRank = history->playerInfo->getDayGive();
    const bool canPraise = mayPraise && praisedRank <= 0;
    for (int index = 0; index < kPlaces; ++index) {
        const Panel& panel = panels[index];
        PictureButton* button = panel.praiseButton;
        // With praising open and none given, every occupied place has its button. After praising
        // rank 2 only the button at index 1 stays, and the others give way to the grey mark. In a
        // closed round all occupied places show theirs, disabled.
        button->setVisible(panel.entry && (canPraise || !mayPraise || praisedRank == index + 1));
        // A vacant place has neither count label nor grey mark, so nothing below may run for it.
        if (!panel.entry) continue;
        button->setEnabled(canPraise);
        if (canPraise)
            addSpriteGray(button->getFace());
        else
            removeSpriteGray(button->getFace());
        panel.greyMark->setVisible(!button->isVisible());
        panel.praises->setString(Fmt("+%d", panel.entry->getGave()));
    }
}

void WorldPvpRankLayer::onHttpRequest(int index) {
    // Kept by the request itself: if another round is shown before the answer comes, the praise
    // still counts for the one who was tapped.
    const std::shared_ptr<RankDataElem> praised = panels[index].entry;
    if (!praised) return;
    const auto book = [this, praised](const Json::Value& result) {
        showRewards(result);
        PlayerInfo& player = *history->playerInfo;
        // An answer without dayGive leaves the stored rank as it was.
        player.setDayGive(jsonInt(result, "dayGive", player.getDayGive()));
        // The count is raised here without loading the round again. The limit prevents an overflow
        // of int.
        if (praised->getGave() < std::numeric_limits<int>::max()) praised->setGave(praised->getGave() + 1);
        showPraises();
    };
    const NetForm form = NetForm::ofPlayer().add("nickname", praised->getNickName()).add("rank", praised->getRank());
    ITools::getInstance()->call("giveHighPlayer", form, this, book, {.tag = "giveHighPlayer_Request"});
}
