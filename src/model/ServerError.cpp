/*
 * Sorts a refusal of the server into one of four kinds and brings it before the player.
 * ServerError::read only looks at the reply; History::parseErrorMsg then acts on the kind:
 * nothing, a retry dialog that carries the caller's tag, a prompt with the text, or a return to
 * the login with a notice on top.
 */
#include "model/ServerError.h"

#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "core/Fmt.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "net/NetPromptTool.h"
#include "screens/login/SysLogoLayer.h"
#include "ui/dialogs/PopLayer.h"

namespace {

constexpr int kRetryCode = 124;
enum { kRetryZ = 997, kNoticeZ = 998 };

ServerError textOf(int code, const std::string& otherwise) {
    // A text in the local table goes before the server's own, which only fills in when the table's
    // is empty.
    const std::string& known = vxData->m_mNetErrorMsg[code];
    return {ServerError::message, known.empty() ? otherwise : known};
}

void show(PopLayer* dialog, int z) {
    Scene* scene = Director::getInstance()->getRunningScene();
    if (dialog && scene) scene->addChild(dialog, z);
}

void backToLogin(const std::string& notice) {
    // The old screens and layers go first, so that the new login layer is not removed with them.
    Chess::getInstance()->removeAllScreen();
    ChessApplication* application = ChessApplication::getInstance();
    if (!application) return;
    application->removeAllFunctionLayer();
    NetPromptTool::getInstance()->StopGetNetPrompt(); // each answer would bring the notice again
    SysLogoLayer* login = SysLogoLayer::create(true);
    application->AddFunctionLayer(login);
    PopLayer* dialog = PopLayer::create(PopType::notice, login, 0, 0);
    if (dialog) dialog->setTitle(notice.c_str());
    show(dialog, kNoticeZ);
}

} // namespace

ServerError ServerError::read(const Json::Value& reply) {
    const Json::Value& code = jsonMember(reply, "code");
    if (!code.isInt()) return {};
    // This code decides alone, before any error text in the reply is looked at.
    if (code.asInt() == kRetryCode) return {retry, ""};
    const Json::Value& error = jsonMember(reply, "error");
    if (error.isString()) return textOf(code.asInt(), error.asString());
    // Here "error" is itself an object: {"error": "text", "isOpen": 1} gives closed with that
    // text, and an isOpen of 0 a plain message.
    const Json::Value& inner = jsonMember(error, "error");
    if (inner.isString()) return {jsonInt(error, "isOpen") ? closed : message, inner.asString()};
    const Json::Value& innerCode = jsonMember(inner, "code");
    // Without a text the inner code replaces the outer one for the lookup; if it is no integer
    // either, the refusal stays silent.
    if (!innerCode.isInt()) return {};
    return textOf(innerCode.asInt(), Fmt("code=%d, %s", innerCode.asInt(), jsonText(inner, "message")));
}

void History::parseErrorMsg(Json::Value reply, std::string tag) {
    const ServerError error = ServerError::read(reply);
    switch (error.kind) {
    case ServerError::silent: return;
    case ServerError::retry:
        if (PopLayer* dialog = PopLayer::create(PopType::retry, nullptr, 0, 0)) {
            dialog->setTag(tag);
            show(dialog, kRetryZ);
        }
        return;
    case ServerError::message: ITools::getInstance()->createGlobalPrompt(error.text, false); return;
    case ServerError::closed: backToLogin(error.text); return;
    }
}
