// The screens about an account, with a player who types and taps.
#pragma once

#include "core/Texts.h"
#include "model/LoginInfo.h"
#include "screens/login/EnterLayer.h"
#include "tests/ServerTest.h"
#include "ui/kit/GlobalPrompt.h"

class AccountTest : public ServerTest, public EventDelegate {
protected:
    void SetUp() override;
    void updateState() override { ++loginCount; }
    void updateParentShow() override { ++refreshCount; }

    template <class T>
    T* show(T* layer) {
        application->AddFunctionLayer(layer);
        frames(2);
        return layer;
    }
    EnterLayer* showLogin() { return show(EnterLayer::create(this)); }
    // Null when it is closed.
    template <class T>
    T* opened() const {
        for (Node* child : container->getChildren())
            if (auto* layer = dynamic_cast<T*>(child)) return layer;
        return nullptr;
    }

    // In place of what the box held.
    void type(const std::string& box, const std::string& text, Node* below);
    static void fill(const std::string& box, const std::string& text, Node* below) {
        find<EditBox>(box, below)->setText(text);
    }
    static std::string typed(const std::string& box, Node* below) { return find<EditBox>(box, below)->getText(); }
    void click(const std::string& button, Node* below) { tap(find(button, below)); }
    // The latest line that popped up, or empty.
    std::string told() const;
    void forgetTold();

    void registerAccount(const std::string& name, const std::string& password);
    // Six digits that the server would have sent by SMS, once its reply has come.
    std::string receivedCode();

    int loginCount = 0;
    int refreshCount = 0;

private:
    std::mutex lock;
    std::string lastLine; // of the server
};
