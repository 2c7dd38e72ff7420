/*
 * Lets a Java test drive the game in its own process: native functions start a server, send the
 * game input and report what came of it. The server, its folder and the messages heard are kept in
 * file-wide variables between calls. Startup comes first, since it makes the folder and sets the
 * paths; login precedes entering, because the entry form is filled from what ServerTool then
 * holds. Requests return before their effect is known, so the test asks for the outcome through
 * separate functions.
 */
#include <filesystem>
#include <jni.h>

#include "core/JsonText.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaBridge.h"
#include "platform/PaymentTool.h"
#include "platform/QdAVKit.h"
#include "platform/jni/JavaEntry.h"
#include "server/GameServer.h"
#include "server/LineUps.h"
#include "server/SamplePlayers.h"
#include "tests/server/TestDay.h"

namespace {

std::unique_ptr<GameServer> server;
std::string folder; // of the server's accounts and the game's own files
std::string heardMessages;

// Where the game's answer to a new role arrives.
class Entrance : public Ref {
public:
    void onReply(Node*, void* response) {
        ServerTool::getInstance()->loadPlayerInitData(NetReply(response).result, true);
        history->loadUserData();
        history->initNetDate();
    }
};

} // namespace

JAVA_ENTRY(void, TestGame_startServer)(JNIEnv* env, jclass, jstring gameFolder, jstring user, jstring session) {
    // mkdtemp replaces the six X in this very buffer, so the string must be writable and end with
    // them; the slash can only follow afterwards.
    folder = (std::filesystem::temp_directory_path() / "vxjava-XXXXXX").string();
    folder = std::string(mkdtemp(folder.data())) + "/";
    FileUtils::getInstance()->setResourceRoot(textFromJava(env, gameFolder));
    // The game writes to game/ and the server to server/ below one folder, so a single removal
    // clears both.
    FileUtils::getInstance()->setWritablePath(folder + "game/");
    ServerOptions options = ServerOptions::ofGame(folder + "server/");
    // Both texts are copied into the lambda, because the jstring references end with this call
    // while the server asks later. An unknown session yields an empty user.
    options.userOfSession = [user = textFromJava(env, user), known = textFromJava(env, session)](
                                const std::string&, const std::string& asked) { return asked == known ? user : ""; };
    // The clock is set before the server is built, so that its constructor already meets the test
    // day.
    beginOnTestDay(*options.clock);
    server = std::make_unique<GameServer>(options);
    server->setGameHosts();
}

JAVA_ENTRY(void, TestGame_stopServer)(JNIEnv*, jclass) {
    // The server goes first, as its files lie in the folder that is removed next.
    server.reset();
    std::filesystem::remove_all(folder);
}

JAVA_ENTRY(jboolean, TestGame_decidesAFight)(JNIEnv*, jclass) {
    const Json::Value rival = rivalRecord(0, 1, 0);
    // One record serves as both sides, so who wins does not matter: the answer is true if the
    // referee replies at all and its "won" is a boolean.
    const Json::Value side = describeSide(rival, defenceOf(rival, "arena"), "");
    Json::Value battle;
    describeBattle(side, side, battle);
    battle["warID"] = 50000;
    const std::optional<std::string> outcome = ServerOptions::ofGame(folder).referee->ask(jsonToText(battle));
    return outcome && parseJson(*outcome)["won"].isBool();
}

JAVA_ENTRY(void, TestGame_openLogin)(JNIEnv*, jclass) {
    vxData->ChessInitData(); // reads the switches again
    // Set after the switches are read, since reading them again could undo this.
    funConst->QuickChannel = funConst->YijieChannel = true;
    AndroidChannelTool::getInstance()->channelLoginout(2);
}

JAVA_ENTRY(void, TestGame_tap)(JNIEnv*, jclass, jfloat x, jfloat y) {
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    dispatcher->touchBegan(0, Vec2(x, y));
    dispatcher->touchEnded(0, Vec2(x, y));
}

JAVA_ENTRY(jstring, TestGame_loggedInUser)(JNIEnv* env, jclass) {
    const LoginElem* login = history->loginInfo->getLoginElem(LoginInfo::lastLogin);
    // A login element alone is not enough: without a mark code the answer is the empty string, the
    // same as for nobody.
    const bool isIn = login && !ServerTool::getInstance()->getMarkCode().empty();
    return textToJava(env, isIn ? login->getOpenId() : "");
}

JAVA_ENTRY(void, TestGame_enterGame)(JNIEnv* env, jclass, jstring nickname) {
    // Static, because the call below gets only its address and the reply may come after this
    // function has returned.
    static Entrance entrance;
    const ServerTool* servers = ServerTool::getInstance();
    const NetForm form = NetForm()
                             .add("objID", servers->getObjID())
                             .add("nickname", textFromJava(env, nickname))
                             .add("deviceType", "android")
                             .add("serverID", servers->getCurServer())
                             .add("channelType", "test")
                             .add("markCode", servers->getMarkCode(), kBodyOnly);
    ITools::getInstance()->call("playerInit", form, &entrance, &Entrance::onReply);
}

// Looks at the current code, not at the mark code that loggedInUser goes by, so a player can be
// logged in and not yet playing.
JAVA_ENTRY(jboolean, TestGame_isPlaying)(JNIEnv*, jclass) { return !ServerTool::getInstance()->getCurCode().empty(); }

JAVA_ENTRY(void, TestGame_buy)(JNIEnv* env, jclass, jstring productId) {
    PaymentTool::getInstance()->startPay(textFromJava(env, productId), "", nullptr, 0);
}

JAVA_ENTRY(void, TestGame_openChat)(JNIEnv* env, jclass, jstring player) {
    // Listens before the chat opens, so that no early message is missed. Call this once per run:
    // each call adds a listener that appends to the same text.
    Director::getInstance()->getEventDispatcher()->addCustomListener("NET_MESSAGE_EVENT", [](EventCustom* event) {
        const auto* message = static_cast<const NetMessage*>(event->getUserData());
        heardMessages += message->from + ": " + message->content + "\n";
    });
    QdAVKit::getInstance()->open(textFromJava(env, player));
}

JAVA_ENTRY(void, TestGame_say)(JNIEnv* env, jclass, jstring room, jstring text) {
    QdAVKit::getInstance()->sendRoomTextMessage(textFromJava(env, room), textFromJava(env, text));
    QdAVKit::getInstance()->getConversationHistory(textFromJava(env, room));
}

// Hands over the text and empties it in one step, so each call returns just what has come since
// the last.
JAVA_ENTRY(jstring, TestGame_heard)(JNIEnv* env, jclass) { return textToJava(env, std::exchange(heardMessages, "")); }

JAVA_ENTRY(jint, TestGame_callThrowingMethod)(JNIEnv*, jclass) {
    int lines = 0;
    setLogSink([&](const std::string&) { ++lines; });
    bool isAnswered = false;
    // JNI allows hardly any call while a Java exception is pending, so the second round shows
    // whether the first cleaned up. The |= does not short-circuit: both calls are made even if the
    // first answers.
    for (int i = 0; i < 2; ++i) isAnswered |= JavaBridge::current->call({"TestGame", "fail", "()V"}, {}).has_value();
    // The sink refers to a local variable and must be gone before the function returns.
    setLogSink(nullptr);
    return isAnswered ? -1 : lines;
}
