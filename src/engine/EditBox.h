// Typing.
#pragma once

#include <string>

#include "engine/Label.h"
#include "engine/Scale9Sprite.h"
#include "engine/Widget.h"

namespace engine {

class EditBox;
class EditBoxDelegate {
public:
    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox*) {}
    virtual void editBoxEditingDidEnd(EditBox*) {}
    virtual void editBoxTextChanged(EditBox*, const std::string&) {}
    // The return key alone, not a lost focus.
    virtual void editBoxReturn(EditBox*) {}
};

// A line or a field that takes typing, also at opacity 0. It has the keyboard from a
// tap on it until a tap elsewhere, the return key or its removal.
class EditBox : public Widget {
public:
    enum class InputFlag { NONE, PASSWORD };
    enum class InputMode { ANY, SINGLE_LINE, NUMERIC };
    static EditBox* create(const Size& size, Scale9Sprite* background);
    static EditBox* create(const Size& size, const std::string& background);
    using Widget::init;
    bool init(const Size& size, Scale9Sprite* background);
    ~EditBox() override;

    // Not owned; clear it, or outlive the box.
    void setDelegate(EditBoxDelegate* value) { delegate = value; }
    void setText(const std::string& value);
    const std::string& getText() const { return text; }
    void setPlaceHolder(const std::string& value);
    const std::string& getPlaceHolder() const { return placeholder; }
    void setFont(const std::string& font, float size);
    void setFontSize(float size);
    void setFontColor(const Color4B& color);
    void setPlaceholderFont(const std::string& font, float size);
    void setPlaceholderFontColor(const Color4B& color);
    // Characters, not bytes; 0: any length.
    void setMaxLength(int characters);
    int getMaxLength() const { return maxLength; }
    void setInputFlag(InputFlag value);
    void setInputMode(InputMode value) { mode = value; }
    void setTextHorizontalAlignment(TextHAlignment value);
    void openKeyboard();
    void closeKeyboard();
    bool isEditing() const { return editing; }
    void setEnabled(bool on);
    void onExit() override;

    // From the window, or from a test: to the box that has the keyboard.
    static EditBox* getFocused();
    static void typeText(const std::string& utf8);
    static void typeBackspace();
    static void typeReturn();
    // Text still being composed by an input method.
    static void composeText(const std::string& utf8);

protected:
    Widget* createCloned() const override;
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    void fitParts() override;
    void onTapped(Widget* source) override;

private:
    void show();
    void placeCaret();
    void change(const std::string& value);
    bool takes(char32_t character) const;
    static EditBox* focused;

    EditBoxDelegate* delegate = nullptr;
    Scale9Sprite* background = nullptr;
    Node* window = nullptr; // what reaches outside it is cut off
    Label* label = nullptr;
    Label* hint = nullptr;
    Node* caret = nullptr;
    RefPtr<TouchListenerOneByOne> elsewhere;
    std::string text, placeholder, composing;
    int maxLength = 0;
    InputFlag flag = InputFlag::NONE;
    InputMode mode = InputMode::SINGLE_LINE;
    bool editing = false;
};

} // namespace engine
