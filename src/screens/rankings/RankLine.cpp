/*
 * Creates the nodes for every kind of line at once, and show then picks those that the entry's
 * kind needs. Because one line shows different entries in turn, show sets each visibility both
 * ways and undoes what the previous entry left. isFaceTouched relies on the visibility that the
 * last show set.
 */
#include "screens/rankings/RankLine.h"

#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kAvatarPlace{163, 0};
constexpr float kNameWidth = 116;
constexpr float kOutfitCountWidth = 40;

std::string badgePicture(int badge) { return Fmt("img_ui/guild/guild_icon/guild_icon%d.png", badge); }

} // namespace

bool RankLine::init(const NodeNames& names) {
    if (!Node::init()) return false;
    rankLab = addRankMark(this, {kColumnX[0], -2});
    avatar = RankFace(this, kAvatarPlace);
    // Shares the avatar's place, as show makes at most one of the two visible. Picture 1 only
    // fills the sprite until a guild's badge is known.
    badgeSp = addPicture(this, badgePicture(1), kAvatarPlace, kAtRight);
    badgeSp->setScale(0.3f);
    nameLab = addLabel(this, "", {}, {kColumnX[1], 0});
    levelLab = addLabel(this, "", {.color = kRankTextColor}, {kColumnX[2], 0});
    numLab = addLabel(this, "", {.color = kRankScoreColor}, {kColumnX[3], 0});
    fashionNode = uiAdd(this, Node::create(), {312, 0});

    rankLab->setName(names.rank);
    nameLab->setName(names.name);
    levelLab->setName(names.level);
    numLab->setName(names.score);
    badgeSp->setName("badgeSp");
    fashionNode->setName("fashionNode");
    return true;
}

void RankLine::show(const RankDataElem& entry) {
    const int kind = entry.getType();
    showRank(rankLab, nameLab, entry.getRank());
    nameLab->setString(entry.getNickName());
    // Back to full size first, or a short name would keep the shrinking of a long one shown before
    // it.
    nameLab->setScale(1);
    shrinkToWidth(nameLab, kNameWidth);

    const bool isGuild = kind == kGuildRanking;
    avatar.frame->setVisible(!isGuild);
    // A player without a guild has no badge.
    badgeSp->setVisible(isGuild && entry.getBadge() > 0);
    // The picture changes only for a badge above 0, so no path is built for badge 0.
    if (badgeSp->isVisible()) uiSetPicture(badgeSp, badgePicture(entry.getBadge()));
    if (!isGuild) avatar.show(entry.getFace(), entry.getFaceBg());

    const bool countsOutfits = kind == kOutfitRanking;
    fashionNode->setVisible(countsOutfits);
    levelLab->setVisible(!countsOutfits);
    numLab->setVisible(!countsOutfits);
    // Level and score are hidden by now and keep their old texts, which the next entry of another
    // kind overwrites.
    if (countsOutfits) return showOutfits(entry.fashionCounts);

    // These two kinds show wins and losses in the column where the others have the level.
    const bool isLadder = kind == kArenaRanking || kind == kGloriousRanking;
    levelLab->setString(isLadder ? Fmt(LL("dshengdfu"), entry.getWinc(), entry.getLosec())
                                 : std::to_string(entry.getLV()));
    numLab->setString(std::to_string(entry.getScore()));
}

// The highest category comes first.
void RankLine::showOutfits(const std::map<int, int>& counts) {
    // The number of outfit categories differs between entries, so icons and counts are built anew
    // each time.
    fashionNode->removeAllChildren();
    float x = 0;
    for (auto count = counts.rbegin(); count != counts.rend(); ++count) {
        const Sprite* icon = addPicture(fashionNode, Fmt("img_ui/rank/icon_2_%d.png", count->first), {x, 0});
        // From the icon's middle to 1 beyond its right edge, cut to a whole number. With an icon
        // 30 wide at 0 the count stands at 16, and the next icon's middle at 16 + 40 = 56.
        x = std::trunc(x + middleOf(icon).x + 1);
        addLabel(fashionNode, std::to_string(count->second), {.color = kRankScoreColor, .anchor = kAtLeft}, {x, 0});
        x += kOutfitCountWidth;
    }
}

// Tests the frame and not the face, so a player whose face is below 1 can still be tapped on the
// empty frame.
bool RankLine::isFaceTouched(const Touch* touch) const {
    return avatar.frame->isVisible() && isTouched(avatar.frame, touch);
}
