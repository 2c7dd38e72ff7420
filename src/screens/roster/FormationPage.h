#pragma once

#include "core/EventDelegate.h"
#include "screens/roster/Formations.h"

class PictureButton;
class SmallFaceSprite;

// The second page of the roster's panel: the team on its formation. The player chooses the
// formation here and raises its level; the button below belongs to the roster.
class FormationPage : public Node, public EventDelegate {
public:
    using Ids = std::map<int, int>;

    static FormationPage* create(const Size& panel) { return createRef<FormationPage>(panel); }
    using Node::init;
    bool init(const Size& panel);

    void show(const Ids& slots); // slot from 1 to hero id
    void setConfirmCaption(const char* picture);

    // One that the table lacks, 0 among them, leaves the choice as it is.
    void chooseFormation(int id);
    int getFormation() const { return formationId; }
    const Ids& getLevels() const { return levels; }
    void setLevels(Ids byFormation) { levels = std::move(byFormation); }
    // Without asking, and whatever it costs.
    void raise();

    std::function<void()> onConfirm;
    std::function<void()> onRaised;
    // Asked before a change: whether the line-up is closed to them. Toasts the text of that key.
    std::function<bool(const char* refusal)> isLocked;

private:
    void RunFunction(int) override { raise(); } // a yes to the question
    void addFaces(Node* board);
    void addButtons(const Size& panel);
    void showCaption(); // its name, level and effect
    void clickNextItem(int direction);
    void askToRaise();
    void takeRaised(int formation, const Json::Value& result);

    int formationId = 1;
    Ids levels;   // by formation
    Ids standing; // the team as it was last shown
    Label* name = nullptr;
    Label* effect = nullptr;
    std::array<SmallFaceSprite*, kFormationPlaces> faces{};
    Sprite* confirmCaption = nullptr;
};
