// What screens share besides the calls of the server.
#include "net/ITools.h"

#include <sys/time.h>

#include "core/Calendar.h"
#include "core/ChessFile.h"
#include "core/ComplexTipLayer.h"
#include "core/ConfirmLayer.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ServerTool.h"
#include "platform/QdAVKit.h"
#include "ui/goods/GlobalGoodList.h"
#include "ui/kit/GlobalPrompt.h"

namespace {

// Above the wait layer at 994 and the retry dialog at 997, so that a prompt is drawn over both
// when they share the scene.
constexpr int kPromptZ = 1000;
constexpr int kGeneralTips = -99;
constexpr long kDay = 86400;

// Without a running scene, or with a dialog that could not be made, nothing is shown and the
// caller is not told.
void open(Layer* dialog, int z = 0) {
    Scene* scene = Director::getInstance()->getRunningScene();
    if (dialog && scene) scene->addChild(dialog, z);
}

std::string readText(const std::string& path) {
    unsigned long length = 0;
    // The block goes back through ChessFree on every way out. Its length is passed on, so the text
    // may hold NUL bytes; where there is no block, the text is empty.
    const std::unique_ptr<char, void (*)(void*)> block(ChessReadFile(path.c_str(), 0, 0, &length), ChessFree);
    return block ? std::string(block.get(), length) : std::string();
}

void queueChatMessage(const Json::Value& sent, bool isFromHistory) {
    NetMessage* message = QdAVKit::getInstance()->employ();
    message->isFromHistory = isFromHistory;
    message->content = jsonText(sent, "content");
    message->from = jsonText(sent, "from");
    message->timestamp = static_cast<unsigned>(jsonLong(sent, "timestamp"));
    QdAVKit::getInstance()->addNetMessage(message);
}

} // namespace

// --- on the running scene -----------------------------------------------------

void ITools::createGlobalPrompt(std::string text, bool style) {
    open(GlobalPrompt::create(std::move(text), style), kPromptZ);
}

void ITools::createGlobalGoodList(std::map<int, int> entries, int mode) {
    const bool isGenerals = mode == kGeneralTips;
    // Each entry shown takes the next place. With mode 3 and counts 2, 0 and 5, the first gets
    // place 3 and the last place 4: an entry without a positive count uses up none. For generals
    // the places start at 1, and the count only decides whether the entry is shown.
    int place = isGenerals ? 1 : mode;
    for (const auto& [id, count] : entries) {
        if (count <= 0) continue;
        open(isGenerals ? GlobalGoodList::create(id, place) : GlobalGoodList::create(id, count, place), kPromptZ);
        ++place;
    }
}

void ITools::createConfirmNode(std::string text, int fontSize, EventDelegate* delegate) {
    open(ConfirmLayer::create(std::move(text), fontSize, delegate));
}

void ITools::createComplexTipsNode(std::list<ComplexTipNodeData> rows, EventDelegate* delegate) {
    open(ComplexTipLayer::create(std::move(rows), delegate));
}

// --- pictures and colours -----------------------------------------------------

Sprite* ITools::getSpriteWithPath(std::string path) { return Sprite::create(getRespath(path.c_str(), 0, 0)); }

Texture2D* ITools::getTextureWithPath(std::string path) {
    // The texture cache keeps what it has loaded, so asking again for the same file gives the same
    // texture.
    return Director::getInstance()->getTextureCache()->addImage(getRespath(path.c_str(), 0, 0));
}

Color3B ITools::getPZColor(int grade) const {
    switch (grade) {
    case 1: return Color3B::GREEN;
    case 2: return Color3B(0, 255, 255);
    case 3: return Color3B::MAGENTA;
    case 4: return Color3B::RED;
    default: return Color3B::WHITE;
    }
}

// Green, cyan and magenta stand one grade higher here than in getPZColor, and the top grade is
// yellow instead of red: a grade of one scale must not be passed to the other.
Color3B ITools::getActorPzColor(int grade) const {
    switch (grade) {
    case 2: return Color3B::GREEN;
    case 3: return Color3B(0, 255, 255);
    case 4: return Color3B::MAGENTA;
    case 5: return Color3B::YELLOW;
    default: return Color3B::WHITE;
    }
}

// --- clocks and dice ----------------------------------------------------------

std::string ITools::formatTime(int64_t seconds, const char* format, bool local) const {
    return dateText(seconds, format, local);
}

long ITools::getcurrTimeSec() const { return std::time(nullptr); }

int64_t ITools::getcurrTimemSec() const {
    timeval now{};
    gettimeofday(&now, nullptr);
    // Widened before the multiplication, which would overflow a 32-bit long. 12 s and 345678 µs
    // give 12345.
    return int64_t{now.tv_sec} * 1000 + now.tv_usec / 1000;
}

// The first day of the epoch was a Thursday.
int ITools::getWeekNum() const {
    const int64_t inChina = ServerTool::getInstance()->getServerTime() + 8 * 3600;
    // Day 0 gives (0 + 3) % 7 + 1 = 4, Thursday, and day 4 gives 1, Monday. The eight hours added
    // above move the change of day to midnight in China: 57600 s, 16:00 UTC on day 0, already
    // counts as day 1.
    return static_cast<int>((inChina / kDay + 3) % 7) + 1;
}

// All callers draw from the one generator, so an additional draw anywhere shifts the results of
// those that follow.
int ITools::getHmRand() { return m_randGen.rand() % 100; }

// The clock counts whole seconds: two resets within the same second use the same seed.
void ITools::resetHmRand() { resetHmRand(static_cast<unsigned>(getcurrTimeSec())); }

void ITools::resetHmRand(unsigned seed) { m_randGen.srand(seed); }

// --- files and texts ----------------------------------------------------------

Json::Value ITools::readFileWithPath(std::string path) { return parseJson(readText(path)); }

std::optional<Json::Value> ITools::readFileWithFilePath(std::string path) {
    Json::Value document = readFileWithPath(std::move(path));
    // A file that holds nothing but the JSON word null counts as missing too.
    if (document.isNull()) return std::nullopt;
    return document;
}

void ITools::writeJsonToFile(Json::Value value, std::string name) {
    const std::string text = Json::FastWriter().write(value);
    // A failed write is only logged; the caller does not learn of it.
    if (!ChessWriteFile((name + ".json").c_str(), text.data(), static_cast<int>(text.size())))
        log("%s.json: could not be written", name.c_str());
}

std::string& ITools::replace_all(std::string& text, const std::string& from, const std::string& to) {
    if (from.empty()) return text;
    for (size_t place = text.find(from); place != std::string::npos; place = text.find(from, place + to.size()))
        text.replace(place, from.size(), to);
    return text;
}

void ITools::javaCallCppBridge(const char* json) {
    const Json::Value message = parseJson(json ? json : "");
    const std::string name = jsonText(message, "name");
    if (name != "onMessagesCallBack" && name != "fetchMessagesCallBack") return;
    // Messages that come before this holds are dropped, not kept for later.
    if (!history || !history->loginInfo || !history->loginInfo->loadPerAgreeLogin()) return;
    // Here the message itself is the chat message, while the other name brings a list of them
    // under "msgs".
    if (name == "onMessagesCallBack") return queueChatMessage(message, false);
    const Json::Value& fetched = jsonMember(message, "msgs");
    if (!fetched.isArray()) return;
    for (const Json::Value& sent : fetched) queueChatMessage(sent, true);
}
