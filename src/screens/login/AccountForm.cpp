/*
 * Keeps a form's text boxes by id and judges what is typed, byte by byte or by a list of rules.
 */
#include "screens/login/AccountForm.h"

#include "core/Texts.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

namespace {

constexpr size_t kShortestWord = 6; // bytes

} // namespace

bool AccountForm::checkDataUsable(const std::string& text) {
    // The test for empty text is needed, since all_of holds for no letters at all.
    return !text.empty() && std::all_of(text.begin(), text.end(), [](char letter) {
        return (letter >= 'A' && letter <= 'z') || (letter >= '0' && letter <= '9');
    });
}

bool AccountForm::isAccountWord(const std::string& text) {
    return text.size() >= kShortestWord && checkDataUsable(text);
}

// The caller has worked out each condition before this runs, so a later rule cannot count on an
// earlier one having held. Their order decides which complaint is told.
bool AccountForm::passes(std::initializer_list<Rule> rules) {
    const auto broken = std::find_if(rules.begin(), rules.end(), [](const Rule& rule) { return !rule.holds; });
    if (broken == rules.end()) return true;
    toast(LL(broken->complaint));
    return false;
}

EditBox* AccountForm::addBox(Node* panel, int id, const char* hintKey, TextBoxLook look, const Vec2& place,
                             std::function<void()> onReturn) {
    look.hint = LL(hintKey);
    return editBoxes[id] = addTextBox(panel, hintKey, look, place, std::move(onReturn));
}
