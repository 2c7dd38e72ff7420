// The screens between the start and the city, against a local server.
#pragma once

#include "core/Texts.h"
#include "tests/ServerTest.h"

class LoginScreenTest : public virtual ServerTest {
protected:
    // The last opened one of that class; null when there is none.
    template <class T>
    T* shown() const {
        T* found = nullptr;
        for (Node* child : container->getChildren())
            if (auto* screen = dynamic_cast<T*>(child)) found = screen;
        return found;
    }
    template <class T>
    bool opens() {
        return until([this] { return shown<T>() != nullptr; });
    }

    // Until a floating prompt is gone.
    void passPrompt() {
        for (int i = 0; i < 40; ++i) director->step(0.1f);
    }

    // What a person reads on the screen; null when it isn't there to see.
    static Label* label(const std::string& text, Node* root = nullptr) {
        if (!root) root = Director::getInstance()->getRunningScene();
        if (!root->isVisible()) return nullptr;
        auto* own = dynamic_cast<Label*>(root);
        if (own && own->getString() == text) return own;
        for (Node* child : root->getChildren())
            if (Label* found = label(text, child)) return found;
        return nullptr;
    }

    // Taps a text; false when it can't be seen.
    bool tapText(const std::string& text) {
        const Label* found = label(text);
        if (found) tap(found);
        return found != nullptr;
    }
    // All edit boxes below, in the order of drawing.
    static std::vector<EditBox*> boxesIn(Node* root) {
        std::vector<EditBox*> found;
        for (Node* child : root->getChildren()) {
            if (auto* box = dynamic_cast<EditBox*>(child)) found.push_back(box);
            const std::vector<EditBox*> inner = boxesIn(child);
            found.insert(found.end(), inner.begin(), inner.end());
        }
        return found;
    }
};
