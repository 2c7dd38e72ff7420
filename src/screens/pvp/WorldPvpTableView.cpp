/*
 * Fills two scrolling lists: opponents who can be challenged, and players with their ranks and
 * figures. Each view keeps pointers to records that it does not own, so the records must outlive
 * the view. A cell builds its labels once in init and keeps a pointer back to its view;
 * show(index) then fetches the record from the view and writes it into those labels. A tap on a
 * challenge button goes from the cell to the view's challenge and from there to the delegate.
 */
#include "screens/pvp/WorldPvpTableView.h"

#include "screens/rankings/RankBoard.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kNameColor{227, 169, 56}, kPlainColor{240, 240, 240};
constexpr Color4B kNameOutline{24, 16, 1, 255};

// --- an opponent --------------------------------------------------------------

class WorldPvpCell : public ListCell {
public:
    using ListCell::init;
    bool init(WorldPvpTableView* owner) {
        view = owner;
        Sprite* ground = addPicture(this, "img_ui/pvp/cont_2.png", {3, 5}, kAtBottomLeft);
        const Size size = ground->getContentSize();
        name = addLabel(ground, "", {.color = kNameColor, .outline = kNameOutline, .anchor = kAtTopLeft},
                        {20, size.height - 12});
        server = addLabel(ground, "", {.size = 16, .color = kPlainColor, .anchor = kAtTopLeft}, {20, size.height - 50});
        addTeam(ground);
        const ButtonLook look{.picture = "img_ui/city_battle/btn_2.png",
                              .caption = LL("tiaozhan"),
                              .text = {.spacing = 10},
                              .captionShift = {5, 0}};
        const Vec2 end(size.width - 80, size.height / 2);
        // The index is asked for at the tap and not captured here, because the cell has no row yet
        // during init and show may give it another one later.
        sure = addButton(ground, "sure", look, end, [this] { view->challenge(getIndex()); });
        done = addPicture(ground, "img_ui/city_battle/sign_2_1.png", end);
        return true;
    }

    void show(int index) override {
        const WorldPvpData& opponent = view->getDataByIndex(index);
        name->setString(opponent.name);
        shrinkToWidth(name, kNameWidth);
        server->setString(opponent.server);
        // There are three outcomes: a finished opponent shows the sign, an open one shows the
        // button, and the player's own unfinished entry shows neither.
        done->setVisible(opponent.done);
        sure->setVisible(!opponent.done && !opponent.isOwn());
        for (int place = 0; place < kPlaces; ++place) {
            // Heroes are looked up by place, 0 to 4, and a missing place or an id of 0 or less
            // counts as unknown. With id 12 at place 0 and id 0 at place 2, the first place shows
            // a face and the other four show the question mark.
            const auto general = opponent.heroes.find(place);
            const bool isKnown = general != opponent.heroes.end() && general->second > 0;
            faces[place]->setFaceVisible(isKnown);
            if (isKnown) faces[place]->updateShowByid(general->second);
            unknown[place]->setVisible(!isKnown);
        }
    }

private:
    static constexpr int kPlaces = 5;
    static constexpr float kNameWidth = 146;

    void addTeam(Sprite* ground) {
        for (int place = 0; place < kPlaces; ++place) {
            // Places are 58 apart, so the faces start at x = 170, 228, 286, 344 and 402. The
            // question mark is a child of the face node; show therefore hides the face through
            // setFaceVisible, since hiding the whole node would take the mark with it.
            faces[place] =
                uiAdd(ground, SmallFaceSprite::create(1, 2, false),
                      {170 + 58.0f * static_cast<float>(place), ground->getContentSize().height - 28}, kAtTopLeft);
            unknown[place] = addPicture(faces[place], "img_ui/jingjichang/icon_wenhao2.png", middleOf(faces[place]));
            unknown[place]->setScale(0.7f);
        }
    }

    WorldPvpTableView* view = nullptr;
    Label* name = nullptr;
    Label* server = nullptr;
    PictureButton* sure = nullptr;
    Sprite* done = nullptr; // in place of the button
    std::array<SmallFaceSprite*, kPlaces> faces{};
    std::array<Sprite*, kPlaces> unknown{};
};

// --- a rank -------------------------------------------------------------------

class WorldPvpRankCell : public ListCell {
public:
    using ListCell::init;
    bool init(const WorldPvpRankTableView* owner) {
        view = owner;
        auto* ground = Scale9Sprite::create(getRespath("img_ui/pvp/cont_1.png", 0, 1), Rect(15, 15, 430, 50));
        ground->setContentSize({298, 86});
        uiAdd(this, ground, {150, 44});
        const float height = ground->getContentSize().height;
        rank = addRankMark(ground, {20, height - 10});
        rank->setAnchorPoint(kAtTop);
        name = addLabel(ground, "", {.size = 16, .color = kNameColor, .outline = kNameOutline, .anchor = kAtTopLeft},
                        {10, height - 40});
        server = addLabel(ground, "", {.size = 14, .color = kPlainColor, .anchor = kAtTopLeft}, {10, height - 60});
        const TextLook figure{
            .size = 16, .color = {159, 186, 255}, .outline = Color4B(2, 21, 69, 255), .anchor = kAtLeft};
        // The three figures are stacked around the middle, 25 apart. The ground is 86 high, which
        // puts them at y = 68, 43 and 18, in the order in which show fills them: victories,
        // rounds, time.
        for (size_t line = 0; line < figures.size(); ++line)
            figures[line] = addLabel(ground, "", figure, {190, height / 2 + 25 - 25 * static_cast<float>(line)});
        return true;
    }

    void show(int index) override {
        const WorldPvpData& player = view->getDataByIndex(index);
        rank->setString(rankText(player.rank));
        name->setString(player.name);
        shrinkToWidth(name, kNameWidth);
        server->setString(player.server);
        figures[0]->setString(victoriesText(player));
        figures[1]->setString(Fmt("%d%s", player.round, LL("huih")));
        figures[2]->setString(clockText(player.time));
    }

private:
    static constexpr float kNameWidth = 172;

    const WorldPvpRankTableView* view = nullptr;
    Label* rank = nullptr;
    Label* name = nullptr;
    Label* server = nullptr;
    std::array<Label*, 3> figures{};
};

} // namespace

bool WorldPvpTableView::init(Rows opponents, EventDelegate* delegate) {
    if (!ListLayer::init()) return false;
    // itemCount and getDataByIndex both read rows, so it is filled before the list is added.
    rows = std::move(opponents);
    screen = delegate;
    addList(this, {.view = {630, 280}, .cell = {630, 96}});
    return true;
}

ListCell* WorldPvpTableView::makeCell() { return createRef<WorldPvpCell>(this); }

// The index is the position in rows, not a rank or an id, so the delegate has to keep its own list
// in the same order. Without a delegate the tap has no effect.
void WorldPvpTableView::challenge(int index) {
    if (screen) screen->updateRTDate(index);
}

bool WorldPvpRankTableView::init(Rows players) {
    if (!ListLayer::init()) return false;
    rows = std::move(players);
    addList(this, {.view = {300, 300}, .cell = {300, 88}});
    return true;
}

ListCell* WorldPvpRankTableView::makeCell() { return createRef<WorldPvpRankCell>(this); }
