/*
 * Plays the account screens through their own boxes and buttons, and collects what comes back: the
 * login count, the prompt in the scene and the last line of the server's log. The log callback and
 * receivedCode share that line under one mutex. SetUp has to run first, since it installs the
 * callback the codes are read through.
 */
#include "tests/screens/login/AccountTest.h"

#include "ui/kit/WaitingLayer.h"

void AccountTest::SetUp() {
    ServerTest::SetUp();
    // The options are set before restartServer, so that the server that starts anew has them.
    options.development = true;
    options.log = [this](const std::string& line) {
        std::lock_guard guard(lock);
        lastLine = line;
    };
    restartServer();
}

void AccountTest::type(const std::string& box, const std::string& text, Node* below) {
    auto* field = find<EditBox>(box, below);
    field->setText("");
    tap(field);
    EditBox::typeText(text);
    EditBox::typeReturn();
}

// The loop doesn't stop at the first prompt, so the last one among the scene's children wins.
std::string AccountTest::told() const {
    std::string text;
    for (Node* child : scene->getChildren())
        if (dynamic_cast<GlobalPrompt*>(child))
            text = static_cast<Label*>(child->getChildren().front()->getChildren().front())->getString();
    return text;
}

void AccountTest::forgetTold() {
    // A copy, because removing a child changes the list that would otherwise be walked.
    const std::vector<Node*> children = scene->getChildren();
    for (Node* child : children)
        if (dynamic_cast<GlobalPrompt*>(child)) child->removeFromParent();
}

void AccountTest::registerAccount(const std::string& name, const std::string& password) {
    // Counting from the former value lets this work after an earlier login too.
    const int former = loginCount;
    EnterLayer* screen = showLogin();
    if (!history->loginInfo->loadMiAgreeLogin()) click("agreementBox", screen);
    click("register", screen);
    type("inputuser", name, screen);
    type("inputpassword", password, screen);
    click("confirm", screen);
    ASSERT_TRUE(until([&] { return loginCount > former; })) << told();
    frames();
}

std::string AccountTest::receivedCode() {
    std::string code;
    EXPECT_TRUE(until([&] {
        std::lock_guard guard(lock);
        if (lastLine.starts_with("code for ")) code = lastLine.substr(lastLine.size() - 6);
        return !code.empty();
    }));
    EXPECT_TRUE(until([this] {
        const std::vector<Node*>& shown = scene->getChildren();
        return std::none_of(shown.begin(), shown.end(), [](Node* node) { return dynamic_cast<WaitingLayer*>(node); });
    }));
    std::lock_guard guard(lock);
    // Cleared so that the next call waits for a new code and doesn't take this one again.
    lastLine.clear();
    return code;
}
