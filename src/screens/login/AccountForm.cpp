#include "screens/login/AccountForm.h"

#include "core/Texts.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

namespace {

constexpr size_t kShortestWord = 6; // bytes
constexpr float kFontSize = 18;

} // namespace

bool AccountForm::checkDataUsable(const std::string& text) {
    return !text.empty() && std::all_of(text.begin(), text.end(), [](char letter) {
        return (letter >= 'A' && letter <= 'z') || (letter >= '0' && letter <= '9');
    });
}

bool AccountForm::isAccountWord(const std::string& text) {
    return text.size() >= kShortestWord && checkDataUsable(text);
}

bool AccountForm::passes(std::initializer_list<Rule> rules) {
    const auto broken = std::find_if(rules.begin(), rules.end(), [](const Rule& rule) { return !rule.holds; });
    if (broken == rules.end()) return true;
    toast(LL(broken->complaint));
    return false;
}

EditBox* AccountForm::addBox(Node* panel, int id, Scale9Sprite* ground, const Size& size, const Vec2& place,
                             const BoxLook& look) {
    EditBox* box = uiAdd(panel, EditBox::create(size, ground), place);
    box->setName(look.hint);
    box->setFont(uiFont(), kFontSize);
    box->setFontColor(Color4B::WHITE);
    box->setPlaceholderFont(uiFont(), look.hintSize);
    box->setPlaceholderFontColor(look.hintColor);
    box->setPlaceHolder(LL(look.hint));
    box->setMaxLength(look.longest);
    box->setInputMode(EditBox::InputMode::SINGLE_LINE);
    if (look.isPassword) box->setInputFlag(EditBox::InputFlag::PASSWORD);
    box->setDelegate(this);
    return editBoxes[id] = box;
}
