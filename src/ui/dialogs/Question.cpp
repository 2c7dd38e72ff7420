/*
 * Wires both answers of a dialog to take it off the screen; the confirming one runs the caller's
 * function last.
 */
#include "ui/dialogs/Question.h"

#include "core/ChessSound.h"
#include "ui/dialogs/DJPopLayer.h"

DJPopLayer* askQuestion(Node* screen, const std::string& text, std::function<void()> confirmed) {
    DJPopLayer* dialog = DJPopLayer::create();
    dialog->setTitle(text);
    dialog->setCancelCallBack([dialog](Ref*) {
        PlayEffect(kCloseSound);
        dialog->removeFromParent();
    });
    dialog->setConfirmCallBack([dialog, confirmed = std::move(confirmed)](Ref*) {
        // Removal can release the dialog, and with it this very lambda and the function it
        // captured; the reference keeps them alive until confirmed() has returned.
        const RefPtr<Node> keep(dialog);
        PlayEffect(kClickSound);
        dialog->removeFromParent();
        confirmed();
    });
    screen->addChild(dialog);
    return dialog;
}
