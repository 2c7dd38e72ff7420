/*
 * Lists the posts of one kind, with the row number standing for the tier. Each cell builds four
 * places in advance and fills them from postsOf when it is shown. A tap goes back through the
 * table, which opens the dialog and hands it the screen's delegate. Nothing is cached between the
 * table data and the cells, so a reload is enough to bring changes into view.
 */
#include "screens/posts/PostTableView.h"

#include "core/ChessApplication.h"
#include "model/History.h"
#include "screens/posts/PositionInfoLayer.h"
#include "screens/posts/PostSlot.h"
#include "screens/posts/Posts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kPostsOfTier = 4;
constexpr Size kRow{703, 113};

} // namespace

class PostElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(PostTableView* list) {
        table = list;
        ground = addPicture(this, postPicture("frame_4_1"), {}, kAtBottomLeft);
        const float top = ground->getContentSize().height;
        badge = addPicture(this, postPicture("frame_1_1"), {10, top - 40}, kAtTopLeft);
        number = addLabel(badge, "", {.size = 20, .color = kPostTextColor}, middleOf(badge));
        for (int place = 0; place < kPostsOfTier; ++place) addPost(place, top);
        return true;
    }

    void show(int row) override {
        const std::vector<const NetPostActor*> posts = table->postsOf(row);
        const int tier = row + 1, state = history->getPostLv() < postCost(tier).lv ? kLocked : kOpen;
        uiSetPicture(ground, postPicture(Fmt("frame_4_%d", state)));
        uiSetPicture(badge, postPicture(Fmt("frame_1_%d", state)));
        number->setString(std::to_string(tier));
        const auto count = static_cast<float>(posts.size());
        // Places beyond the posts of this row are hidden rather than removed, so the cell can
        // still show a fuller row later.
        for (size_t place = 0; place < slots.size(); ++place) {
            const Place& slot = slots[place];
            slot.button->setVisible(place < posts.size());
            if (place >= posts.size()) continue;
            // Four posts start at step 0. Two are shifted by (4 - 2) / 2 = 1 step and three by
            // half a step, which keeps the group centred.
            const float step = slot.post->getContentSize().width + 50;
            // They stand around the middle of the row.
            slot.button->setPositionX(badge->getContentSize().width + 52 +
                                      step * (static_cast<float>(place) + (kPostsOfTier - count) / 2));
            slot.button->setName(Fmt("post%d", posts[place]->id));
            slot.post->show(*posts[place], state == kLocked);
        }
    }

private:
    // The values end the picture names: frame_4_1 and frame_1_1 for a tier that the player's level
    // reaches, frame_4_2 and frame_1_2 for one above it.
    enum State { kOpen = 1, kLocked };
    struct Place {
        PictureButton* button;
        PostSlot* post;
    };

    void addPost(int place, float top) {
        PostSlot* post = PostSlot::create(2);
        // The button has no picture. Its size makes the full height of the row react to a tap, not
        // just the emblem.
        const ButtonLook area{
            .size = Size(post->getContentSize().width, kRow.height), .press = Press::none, .anchor = kAtBottomLeft};
        // Captures the place, not a post: the row is asked for at the moment of the tap, so the
        // answer fits whatever row the cell shows then.
        PictureButton* button = addButton(this, "", area, {}, [this, place] {
            table->openInfo(table->postsOf(getIndex()).at(static_cast<size_t>(place))->id);
        });
        uiAdd(button, post, {0, top - 6}, kAtTopLeft);
        slots[static_cast<size_t>(place)] = {button, post};
    }

    PostTableView* table = nullptr;
    Sprite* ground = nullptr;
    Sprite* badge = nullptr;
    Label* number = nullptr;
    std::array<Place, kPostsOfTier> slots{};
};

bool PostTableView::init(EventDelegate* screen, int wanted) {
    if (!ListLayer::init()) return false;
    delegate = screen;
    // Set before the list is added, because itemCount and postsOf read the kind to fill it.
    kind = wanted;
    addList(this, {.view = {kRow.width, 327}, .cell = kRow});
    return true;
}

void PostTableView::reloadTableView(int wanted) {
    if (vxData->m_mPostActorByType.count(wanted)) kind = wanted;
    reloadKeepingPlace();
}

// Counts the tiers. As row + 1 is used as the tier, the tiers of a kind have to be numbered from 1
// without gaps.
int PostTableView::itemCount() const { return static_cast<int>(vxData->m_mPostActorByType[kind].size()); }

// Stops at four posts, the number of places in a cell; further ones of the same tier would not
// appear.
std::vector<const NetPostActor*> PostTableView::postsOf(int row) const {
    std::vector<const NetPostActor*> posts;
    for (const auto& [id, post] : vxData->m_mPostActorByType[kind][row + 1])
        if (posts.size() < kPostsOfTier) posts.push_back(post);
    return posts;
}

ListCell* PostTableView::makeCell() { return createRef<PostElemCell>(this); }

void PostTableView::openInfo(int postId) { openScreen(PositionInfoLayer::create(delegate, postId)); }
