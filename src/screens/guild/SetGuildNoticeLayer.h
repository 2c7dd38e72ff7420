#pragma once

#include "core/YxLayer.h"

// Edits a notice. What is typed goes into a box that nobody sees; a label shows it in lines. The opener
// hears of the text in childCallBack, and closes the editor when it takes it.
class SetGuildNoticeLayer : public YxLayer, private EditBoxDelegate {
public:
    static SetGuildNoticeLayer* create(EventDelegate* opener, const std::string& text) {
        return createRef<SetGuildNoticeLayer>(opener, text);
    }
    const char* className() const override { return "SetGuildNoticeLayer"; }
    ~SetGuildNoticeLayer() override;
    using YxLayer::init;
    bool init(EventDelegate* opener, const std::string& text);

private:
    void editBoxTextChanged(EditBox*, const std::string& text) override;
    void clickConfirmMenu();

    Weak<EventDelegate> delegate;
    RefPtr<EditBox> box;
    Label* shown = nullptr;
};
