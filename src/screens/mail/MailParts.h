// What the mail box and the older mail screens are both put together from.
#pragma once

#include "screens/mail/MailData.h"
#include "ui/kit/Kit.h"

class SmallFaceSprite;

inline constexpr Color3B kMailTextColor{254, 253, 248}, kMailSenderColor{255, 123, 0}, kMailTitleColor{255, 205, 11};

// The light and the title bar.
void addMailTitle(Node* background);
// The veil and the titled window with its close button; answers the window.
Sprite* addMailWindow(Node* screen);
Label* addDeletionLabel(Node* parent, float size, const Vec2& anchor, const Vec2& place);

// A mail at a glance: who sent it and when, its title and first words, how long it is kept.
class MailSummary {
public:
    struct Look {
        float namesX; // of the sender and the title
        float previewWidth;
        float deletionSize;
        Vec2 deletionPlace; // of its right end; the date stands above it
    };
    void build(Node* ground, const Look& wanted);
    void show(const MailData& mail);

private:
    Look look{};
    SmallFaceSprite* face = nullptr;
    Sprite* readMark = nullptr;
    Label *sender = nullptr, *title = nullptr, *preview = nullptr, *date = nullptr, *deletion = nullptr;
};
