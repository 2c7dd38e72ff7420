// Buttons that are built in code.
#pragma once

#include "data/GameIds.h"
#include "ui/kit/Labels.h"

// How a button shows that a finger is on it.
enum class Press { shrink, tint, none };

inline constexpr int kSilent = -1;

// The usual buttons' pictures, all for a caption but the cross: the main action of a panel (144 x 52),
// then confirming and declining side by side (140 x 50), and closing (48 x 48).
inline constexpr const char* kRedButton = "img_ui/button/button1.png";
inline constexpr const char* kBronzeButton = "img_ui/actor_info/menu_btn27.png";
inline constexpr const char* kBrownButton = "img_ui/actor_info/menu_btn28.png";
inline constexpr const char* kCross = "img_ui/actor_info/0_0003_icon_close.png";

//     addButton(panel, "close", {.picture = kCross, .sound = kCloseSound}, corner, [this] { removeFromParent(); });
struct ButtonLook {
    std::string picture{};         // none: the caption alone is the button
    std::string pressedPicture{};  // none: the same
    std::string disabledPicture{}; // none: the same in grey
    Size size{};                   // without a picture, for a face that the caller puts together
    std::string captionPicture{};
    std::string caption{};
    TextLook text{};     // of the caption
    Vec2 captionShift{}; // from the middle
    Press press = Press::shrink;
    float pressedScale = 0.9f;
    Color3B tint = Color3B::GRAY; // a caption alone takes this colour
    Vec2 anchor = kAtCentre;
    int sound = kClickSound;
};

// A button needs no menu, but obeys one that it is put into. What is added to it lies on
// its face, and shrinks and greys with that. A disabled one lets touches pass. In a list,
// a drag that begins on it scrolls.
class PictureButton : public MenuItem {
public:
    using MenuItem::init;
    bool init(const ButtonLook& wanted, std::function<void()> onTap);

    void setPicture(const std::string& path);
    void setCaption(const std::string& text);
    Label* getCaption() const { return caption; } // null while it has none
    Sprite* getFace() const { return face; }

    void selected() override;
    void unselected() override;
    void setEnabled(bool on) override;

    bool onTouchBegan(Touch* touch, Event*);
    void onTouchMoved(Touch* touch, Event*);
    void onTouchEnded(Touch* touch, Event*);
    void onTouchCancelled(Touch*, Event*) { unselected(); }
    void onExit() override;

protected:
    Node* childHost() override { return face ? static_cast<Node*>(face) : this; }

private:
    bool canTake(const Touch* touch) const;
    bool isTextAlone() const { return look.picture.empty() && look.size.width == 0; }
    void fitToFace();
    void showState();

    ButtonLook look;
    std::string shownPicture;
    RefPtr<TouchListenerOneByOne> listener;
    Sprite* face = nullptr;
    Label* caption = nullptr;
};

// The name is the node's: guides and tests find the button by it.
PictureButton* addButton(Node* parent, const std::string& name, const ButtonLook& look, const Vec2& place,
                         std::function<void()> onTap);
