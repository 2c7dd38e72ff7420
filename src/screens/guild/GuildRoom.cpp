/*
 * Gives the guild's screens their common frames, dialogs and price panels, and the rules for
 * levels and notices. Requests go through askGuild, which wraps the caller's onFailure by
 * onGuildRefusal; a refusal then runs lookAtGuildAnew, so the hall reloads before the screen does.
 * The helpers keep no state of their own: they read the guild table from vxData and write the
 * player's guild to history.
 */
#include "screens/guild/GuildRoom.h"

#include "core/ChessApplication.h"
#include "data/ForbiddenWords.h"
#include "screens/guild/UnionMainLayer.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kHeadingsBelowTop = 26;
constexpr int kBytesOfACharacter = 3;

} // namespace

Sprite* addGuildRoom(YxLayer* screen, const char* title, std::function<void()> close, int closeSound) {
    screen->addBlurBackground();
    Sprite* room = addPicture(screen, "img_ui/bg/full_scr_bg.png", uiScreenCentre());
    addPicture(room, "img_ui/guild/guild_bg.jpg", middleOf(room));
    addHallBar(room, title, std::move(close), closeSound);
    return room;
}

// The ground lies at the room's lower left corner, and its headings and footer are its children,
// so their places count from the ground and not from the room. A column's x is measured from the
// ground's left edge.
GuildListFrame addGuildListFrame(Node* room, std::initializer_list<GuildColumn> columns) {
    Sprite* ground = addPicture(room, "img_ui/guild/creat/creat_frame2.png", {}, kAtBottomLeft);
    const Size size = ground->getContentSize();
    const Vec2 top{size.width / 2, size.height};
    Sprite* bar = addPicture(ground, "img_ui/guild/creat/creat_cont1.png", top, kAtTop);
    addPicture(ground, "img_ui/guild/creat/creat_cont1_shadow.png", top - Vec2(0, bar->getContentSize().height),
               kAtTop);
    for (const GuildColumn& column : columns)
        addPicture(ground, column.heading, {column.x, size.height - kHeadingsBelowTop}, kAtLeft);
    return {ground, addPicture(ground, "img_ui/guild/creat/creat_cont2.png", {}, kAtBottomLeft)};
}

std::string guildBadgePicture(int badge) { return Fmt("img_ui/guild/guild_icon/guild_icon%d.png", badge); }

PictureButton* addGuildButton(Node* parent, const std::string& name, const std::string& picture,
                              const std::string& caption, const Vec2& place, std::function<void()> onTap) {
    return addButton(parent, name, {.picture = picture, .captionPicture = caption}, place, std::move(onTap));
}

// The cross removes the whole dialog, veil included. It is scaled about its top right anchor, so
// that corner stays where it was put.
Sprite* addGuildDialog(Node* dialog, const char* frame, const char* title) {
    dialog->addChild(LayerColor::create({0, 0, 0, 180}));
    Sprite* panel = addPicture(dialog, frame, uiScreenCentre());
    const Size size = panel->getContentSize();
    addPicture(panel, title, {size.width / 2, size.height - 14}, kAtTop);
    // As high as the title's band.
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 10, size.height - 3}, [dialog] { dialog->removeFromParent(); })
        ->setScale(0.8f);
    return panel;
}

// Only before and after are looked up as text keys; name is shown as it is. The parts are pushed
// in reading order, each in its own colour, and wrap within the panel's width less 10 on both
// sides.
void addSentence(Node* panel, const char* before, const std::string& name, const char* after, const Vec2& place) {
    constexpr float kMargin = 10, kSize = 20;
    RichText* sentence = uiRichText(panel->getContentSize().width - 2 * kMargin, TextHAlignment::CENTER);
    const std::pair<std::string, Color3B> parts[] = {
        {LL(before), kGuildText}, {name, kGuildName}, {LL(after), kGuildText}};
    for (const auto& [text, color] : parts)
        sentence->pushBackElement(RichElementText::create(0, color, 255, text, uiFont(), kSize));
    uiAdd(panel, sentence, place);
}

void askForPrice(Sprite* panel, const char* title, const char* question, const char* coin, int price) {
    const Vec2 top{middleOf(panel).x, panel->getContentSize().height};
    addPicture(panel, title, top - Vec2(0, 28), kAtTop);
    addLabel(panel, LL(question), {.size = 20, .anchor = kAtTop}, top - Vec2(0, 94));
    Sprite* box = addPicture(panel, "img_ui/actor_info/cont12.png", top - Vec2(0, 138), kAtTop);
    addPicture(box, coin, {0, middleOf(box).y});
    addLabel(box, std::to_string(price), {.size = 16, .color = kGuildText}, middleOf(box));
}

void askForGold(Sprite* panel, const char* title, const char* question, int price) {
    askForPrice(panel, title, question, "img_ui/title/icon_gold.png", price);
}

void askGuild(const char* function, const NetForm& form, Ref* screen, ITools::ResultHandler handler,
              CallOptions options) {
    // Wrapped even when the caller gave no onFailure, so the hall looks anew after a refusal in
    // any case.
    options.onFailure = onGuildRefusal(screen, std::move(options.onFailure));
    ITools::getInstance()->call(function, form, screen, std::move(handler), std::move(options));
}

std::function<void()> onGuildRefusal(Ref* screen, std::function<void()> lookAnew) {
    // The screen is held weakly, because it may be closed before the hall has finished. lookAnew
    // usually captures the screen's this, so it may run only while the screen still lives.
    return [alive = Weak<Ref>(screen), lookAnew = std::move(lookAnew)] {
        lookAtGuildAnew([=] {
            if (alive.get() && lookAnew) lookAnew();
        });
    };
}

void lookAtGuildAnew(std::function<void()> then) {
    Layer* const open = ChessApplication::getInstance()->getFounctionLayerByName(UnionMainLayer::kName);
    // With the hall open, then is left to it to run. Without one there is nothing to wait for, and
    // then runs at once. A null layer passes through dynamic_cast as null.
    if (auto* hall = dynamic_cast<UnionMainLayer*>(open)) return hall->lookAnew(std::move(then));
    if (then) then();
}

// The experience comes from the row of the next level, the members from the level's own. In a
// table of levels 1 to 10, level 4 takes exp from row 5 and member_qty from row 4, while level 10
// takes both from row 10. An empty table gives zeros, which callers must be ready for, for
// instance before dividing.
GuildCaps guildCapsOf(int level) {
    const auto& levels = vxData->m_mNetGuildExp;
    if (levels.empty()) return {};
    const auto rowOf = [&](int wanted) { return levels.count(wanted) ? levels[wanted] : levels.rbegin()->second; };
    return {rowOf(level + 1)->exp, rowOf(level)->member_qty};
}

bool inspectStringLegality(const std::string& text, int fewest, int most) {
    // An empty text passes whatever fewest says, so a notice can be cleared.
    if (text.empty()) return true;
    const int bytes = static_cast<int>(text.size());
    // The tests run in order and only the first fault is told. With most = 50 the limit is 150
    // bytes, which is 50 characters of three bytes but 150 plain letters. With fewest = 2, five
    // plain letters are too short, as they fall below 6 bytes.
    const char* fault = bytes < kBytesOfACharacter * fewest ? "zifuguoduan"
                        : bytes > kBytesOfACharacter * most ? "zifuguochang"
                        : hasForbiddenWord(text)            ? "feifazifu"
                                                            : nullptr;
    if (fault) toast(LL(fault));
    return !fault;
}

void forgetGuild() {
    history->setGuildBadge(0);
    history->setGuildLv(0);
    history->setCurGuildName("");
}
