/*
 * Builds the picture of a post once and repaints the same nodes whenever another post is to be
 * shown. init lays the sprites over one another and takes the size from the square frame; show
 * then swaps textures, texts and visibility. What show paints comes from the post's record and
 * from the game state: whether the post is open and who holds it.
 */
#include "screens/posts/PostSlot.h"

#include "model/History.h"
#include "screens/posts/Posts.h"
#include "ui/kit/Kit.h"
#include "ui/kit/RoundFace.h"

namespace {

constexpr Color3B kAmber{230, 176, 71}, kBlue{71, 187, 230};

// Of two kinds: square ones for posts that strengthen everybody, round ones for those that a general holds.
struct Frames {
    const char *ground, *frame, *lock;
};
constexpr Frames kSquare{"frame_3_1", "frame_3_2", "frame_3_5"}, kRound{"frame_3_6", "frame_3_7", "frame_3_8"};

} // namespace

bool PostSlot::init(float nameGap) {
    if (!Node::init()) return false;
    setContentSize(uiPicture(postPicture(kSquare.frame))->getContentSize());
    const Vec2 middle = middleOf(this);
    ground = addPicture(this, postPicture(kSquare.ground), middle - Vec2(0, 2));
    emblem = addPicture(this, postPicture("1-1"), middle);
    face = addRoundFace(this, {.middle = middle, .radius = 36, .top = 45, .scale = 0.5f});
    // Added after the face, so that the frame covers the rim of the portrait; the lock follows and
    // lies over both.
    frame = addPicture(this, postPicture(kSquare.frame), middle);
    lock = addPicture(this, postPicture(kSquare.lock), middle);
    namePlate = addPicture(this, postPicture("frame_2_1"), {middle.x, -nameGap}, kAtTop);
    name = addLabel(namePlate, "", {.size = 16}, middleOf(namePlate));
    name->enableBold();
    return true;
}

void PostSlot::show(const NetPostActor& post, bool amberName) {
    const Frames& frames = takesGeneral(post) ? kRound : kSquare;
    const bool isOpen = history->openPosts.contains(post.id);
    uiSetPicture(ground, postPicture(frames.ground));
    uiSetPicture(frame, postPicture(frames.frame));
    uiSetPicture(lock, postPicture(frames.lock));
    lock->setVisible(!isOpen);
    uiSetPicture(namePlate, postPicture(amberName ? "frame_2_2" : "frame_2_1"));
    name->setString(post.name);
    name->setTextColor(Color4B(amberName ? kAmber : kBlue));

    // Hero ids count from 1 and the keys of this table from 0, so hero 7 is read at 6. Without a
    // record the emblem takes the place of the face.
    const ActorAttr* holder = vxData->m_mDicHero[postHolder(post.id) - 1];
    face->setVisible(holder != nullptr);
    emblem->setVisible(!holder);
    // Type 1 with postId 3 gives the emblem "1-3" while locked and "1-3-1" once open.
    if (holder)
        showRoundFace(face, holder->face + 1);
    else
        uiSetPicture(emblem, postPicture(Fmt(isOpen ? "%d-%d-1" : "%d-%d", post.type, post.postId)));
}
