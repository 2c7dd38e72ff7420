// What the guild's full screens share.
#pragma once

#include "ui/kit/Buttons.h"
#include "ui/kit/ListLayer.h"

// The room behind a screen, 960 x 540, with the bar along its top and the way back.
Sprite* addGuildRoom(YxLayer* screen, const char* title, std::function<void()> close, int closeSound = kCloseSound);

struct GuildColumn {
    const char* heading; // a picture
    float x;             // its left end
};
// The ground of a list at the left of the room, with a bar of headings over it and one for what stands below.
struct GuildListFrame {
    Sprite* ground;
    Sprite* footer;
};
GuildListFrame addGuildListFrame(Node* room, std::initializer_list<GuildColumn> columns);

inline constexpr Color3B kGuildText{240, 240, 240}, kGuildName{249, 249, 161}, kGuildCaption{192, 201, 249};
std::string guildBadgePicture(int badge);
// Two pictures on each other, of which the upper one says what the button does.
PictureButton* addGuildButton(Node* parent, const std::string& name, const std::string& picture,
                              const std::string& caption, const Vec2& place, std::function<void()> onTap);
// A dialog's frame in the middle of the screen, with its title and its cross.
Sprite* addGuildDialog(Node* dialog, const char* frame, const char* title);
// A sentence around a member's name, which stands out.
void addSentence(Node* panel, const char* before, const std::string& name, const char* after, const Vec2& place);
// On the panel of a question: its title, one line, and a price beside its coin.
void askForPrice(Sprite* panel, const char* title, const char* question, const char* coin, int price);
// The same for a price in gold.
void askForGold(Sprite* panel, const char* title, const char* question, int price);

// --- what other members change ------------------------------------------------------

// ITools::call for a screen of the guild. What the server refuses has mostly been overtaken by another member: the
// hall then looks anew, and after it the screen by its onFailure. Whoever was expelled has neither any more.
void askGuild(const char* function, const NetForm& form, Ref* screen, ITools::ResultHandler handler,
              CallOptions options = {});
// The same for a refusal that comes another way.
void lookAtGuildAnew(std::function<void()> then = nullptr);
std::function<void()> onGuildRefusal(Ref* screen, std::function<void()> lookAnew);

// --- rules ------------------------------------------------------------------------

// How far a guild of a level goes. Levels that the table lacks have those of the highest.
struct GuildCaps {
    int experience = 0; // with which the next level begins
    int members = 0;
};
GuildCaps guildCapsOf(int level);

// Whether a notice may be sent; else the player reads why not. Lengths count three bytes a character.
bool inspectStringLegality(const std::string& text, int fewest, int most);
inline constexpr int kLongestGuildNotice = 50;

// The player belongs to none any more.
void forgetGuild();
