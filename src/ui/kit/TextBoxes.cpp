#include "ui/kit/TextBoxes.h"

#include "ui/kit/Kit.h"

namespace {

class TextBox : public EditBox, private EditBoxDelegate {
public:
    using EditBox::init;
    bool init(const Size& size, Scale9Sprite* ground, std::function<void()> returned) {
        onReturn = std::move(returned);
        setDelegate(this);
        return EditBox::init(size, ground);
    }

private:
    void editBoxReturn(EditBox*) override {
        if (onReturn) onReturn();
    }

    std::function<void()> onReturn;
};

} // namespace

EditBox* addTextBox(Node* parent, const std::string& name, const TextBoxLook& look, const Vec2& place,
                    std::function<void()> onReturn) {
    Scale9Sprite* ground = Scale9Sprite::create(getRespath(look.picture.c_str(), 0, 1), look.stretched);
    const Size size = look.size.width > 0 ? look.size : ground->getOriginalSize();
    EditBox* box = createRef<TextBox>(size, ground, std::move(onReturn));
    const std::string font = look.font.empty() ? uiFont() : getRespath(look.font.c_str(), 0, 1);
    box->setName(name);
    box->setFont(font, look.fontSize);
    box->setFontColor(look.color);
    box->setPlaceholderFont(font, look.hintSize > 0 ? look.hintSize : look.fontSize);
    box->setPlaceholderFontColor(look.hintColor.value_or(look.color));
    box->setPlaceHolder(look.hint);
    box->setMaxLength(look.longest);
    box->setTextHorizontalAlignment(look.align);
    if (look.isPassword) box->setInputFlag(EditBox::InputFlag::PASSWORD);
    return uiAdd(parent, box, place, look.anchor);
}
