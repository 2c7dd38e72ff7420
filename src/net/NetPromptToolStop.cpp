// What happens when the server no longer lets the player play, such as until he has
// proved his name.
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/NetPromptTool.h"
#include "screens/login/ReturnToLogin.h"
#include "ui/dialogs/DJPopLayer.h"

namespace {

constexpr int kDialogOrder = 999;

} // namespace

void NetPromptTool::showStopMessage(const Json::Value& result) {
    const bool isHuawei = funConst->HuaweiChannel;
    const int children = history->loginInfo->getChildren(), cert = history->loginInfo->getCert();
    // On this channel, with both values 1, the reply is treated as an ordinary one in spite of its
    // "msg".
    if (isHuawei && cert == 1 && children == 1) return LoadPromptTxt(result);

    DJPopLayer* dialog = DJPopLayer::create();
    dialog->setTitle(jsonText(result, "msg"));
    dialog->setConfirmCallBack([](Ref*) { ChessExit(); });
    // Confirming leaves the game in each case. Only the Huawei channel with both values 0 gets a
    // cancel button too, which leads back to the login; its other combinations keep the dialog as
    // created.
    if (!isHuawei || (cert == 1 && children == 0)) {
        dialog->setConfirmVisible();
    } else if (cert == 0 && children == 0) {
        dialog->setCancelTxt(LL("qianwangrenzheng"));
        dialog->setCancelCallBack([](Ref*) {
            PlayEffect(0);
            returnToLogin();
        });
    }
    // Every poll says it again.
    if (stopDialog) stopDialog->removeFromParent();
    // Held weakly, so a dialog that has gone in the meantime reads as none at the next poll.
    stopDialog = dialog;
    ChessApplication::getInstance()->AddFunctionLayer(dialog, kDialogOrder);
}
