// Placeholder: the client of the cloud functions takes this file's place.
#include "net/ITools.h"

#include "core/ChessFile.h"
#include "core/ComplexTipLayer.h"
#include "core/ConfirmLayer.h"
#include "model/JsonFields.h"

static void open(Layer* dialog) {
    if (dialog) Director::getInstance()->getRunningScene()->addChild(dialog);
}

ITools* ITools::getInstance() {
    static ITools instance;
    return &instance;
}

void ITools::send(const char*, HttpRequest::Type, ReplyHandler, std::string, std::vector<std::string>, const char*, bool,
                  int, bool) {}
std::vector<std::string> ITools::getConnectingNetHead(int) { return {}; }
int ITools::getAccountServer() const { return 999; }
void ITools::connectingAgain(const std::string&) {}
bool ITools::VerificationNetData(const std::string&) { return true; }
void ITools::addWaitLayer(bool) {}
void ITools::removeWaitLayer() {}
void ITools::removeLoading() {}
void ITools::createGlobalPrompt(std::string, bool) {}
void ITools::createGlobalGoodList(std::map<int, int>, int) {}
void ITools::createConfirmNode(std::string text, int fontSize, EventDelegate* delegate) {
    open(ConfirmLayer::create(std::move(text), fontSize, delegate));
}
void ITools::createComplexTipsNode(std::list<ComplexTipNodeData> rows, EventDelegate* delegate) {
    open(ComplexTipLayer::create(std::move(rows), delegate));
}
void ITools::setTouchEnabled(bool) {}
Sprite* ITools::getSpriteWithPath(std::string path) { return Sprite::create(getRespath(path.c_str(), 0, 0)); }
Texture2D* ITools::getTextureWithPath(std::string) { return nullptr; }
Color3B ITools::getPZColor(int) const { return Color3B::WHITE; }
Color3B ITools::getActorPzColor(int) const { return Color3B::WHITE; }
std::string ITools::formatTime(long, const char*, bool) const { return {}; }
long ITools::getcurrTimeSec() const { return std::time(nullptr); }
long ITools::getcurrTimemSec() const { return std::time(nullptr) * 1000; }
int ITools::getWeekNum() const { return 1; }
int ITools::getHmRand() { return 0; }
void ITools::resetHmRand() {}
Json::Value ITools::readFileWithPath(std::string) { return {}; }
rapidjson::Document ITools::readFileWithFilePath(std::string) { return {}; }
void ITools::writeJsonToFile(Json::Value, std::string) {}
std::string& ITools::replace_all(std::string& text, const std::string&, const std::string&) { return text; }
void ITools::javaCallCppBridge(const char*) {}
