#pragma once

#include "core/YxLayer.h"
#include "ui/kit/TextBoxes.h"

// A form about the player's account: boxes to type into, and the rules for what stands in
// them. The first thing that is wrong is told, and nothing is sent then.
class AccountForm : public YxLayer {
public:
    const char* className() const override { return "AccountForm"; }
    // Letters, digits and the signs between the two alphabets.
    static bool checkDataUsable(const std::string& text);

protected:
    struct Rule {
        bool holds;
        const char* complaint; // the key of what is told otherwise
    };

    static bool passes(std::initializer_list<Rule> rules);
    // What names and passwords of accounts look like.
    static bool isAccountWord(const std::string& text);

    EditBox* addBox(Node* panel, int id, const char* hintKey, TextBoxLook look, const Vec2& place,
                    std::function<void()> onReturn = nullptr);
    const std::string& textOf(int box) const { return editBoxes.at(box)->getText(); }

    std::map<int, EditBox*> editBoxes;
    Weak<EventDelegate> opener;
};
