/*
 * Reads the switches of the build from function.txt into the one FunctionConst, which other code
 * reaches through funConst. Two tables tie each JSON key to a member, so loading is one loop for
 * texts and one for flags. After them come the switches that follow from others, and these
 * overrule the file.
 */
#include "data/FunctionConst.h"

#include "core/ChessFile.h"
#include "platform/AndroidChannelTool.h"

FunctionConst* funConst = nullptr;

namespace {

struct TextSwitch {
    const char* key;
    DString FunctionConst::*member;
};

struct FlagSwitch {
    const char* key;
    bool FunctionConst::*member;
};

// A new text switch needs its member and a line here; the loop in loadConfig does the rest.
constexpr TextSwitch kTexts[] = {
    {"GameName", &FunctionConst::GameName},
    {"GamePath", &FunctionConst::GamePath},
    {"TalkingDataAppId", &FunctionConst::TalkingDataAppId},
    {"PackageName", &FunctionConst::PackageName},
    {"TalkingDataChannelId", &FunctionConst::TalkingDataChannelId},
};

constexpr FlagSwitch kFlags[] = {
    {"EnableTalkingData", &FunctionConst::EnableTalkingData},
    {"EncryptResource", &FunctionConst::EncryptResource},
    {"ShowFrame", &FunctionConst::ShowFrame},
    {"HuaweiChannel", &FunctionConst::HuaweiChannel},
    {"YijieChannel", &FunctionConst::YijieChannel},
    {"QuickChannel", &FunctionConst::QuickChannel},
    {"XiaoqiChannel", &FunctionConst::XiaoqiChannel},
    {"DouyinChannel", &FunctionConst::DouyinChannel},
    {"MiChannel", &FunctionConst::MiChannel},
    {"TresholmChannel", &FunctionConst::TresholmChannel},
    {"RemoveAddlayer", &FunctionConst::RemoveAddlayer},
    {"XieyiSelectCancel", &FunctionConst::XieyiSelectCancel},
    {"GoogleChannel", &FunctionConst::GoogleChannel},
    {"UCChannel", &FunctionConst::UCChannel},
};

// The switches, or nothing when the file is missing or no JSON object.
Json::Value readSwitches() {
    // Has to start at 0: if the read leaves it so, nothing is parsed and the result is null.
    unsigned long length = 0;
    char* text = ChessDirectReadFile("/function.txt", 0, 0, &length);
    Json::Value switches;
    const bool parsed = length > 0 && Json::Reader().parse(text, text + length, switches, false);
    // Only now may the buffer go, as the parser reads straight from it.
    ChessFree(text);
    return parsed && switches.isObject() ? switches : Json::Value();
}

} // namespace

void FunctionConst::initInstance() {
    // Later calls change nothing, so the file is read once.
    if (funConst) return;
    funConst = new FunctionConst;
    funConst->loadConfig();
}

void FunctionConst::loadConfig() {
    const Json::Value switches = readSwitches();
    // An empty object is not null: it passes, and the members keep their defaults. Without a
    // usable file the game ends here.
    if (switches.isNull()) {
        log("function.txt: missing or not a JSON object");
        std::exit(1);
    }
    // A key that is missing or has another type leaves its member as it was.
    for (const TextSwitch& text : kTexts)
        if (switches[text.key].isString()) this->*text.member = switches[text.key].asCString();
    for (const FlagSwitch& flag : kFlags)
        if (switches[flag.key].isBool()) this->*flag.member = switches[flag.key].asBool();

    // These channels imply YijieChannel, even if the file sets it to false, which is why this
    // comes after the loop.
    if (DouyinChannel || QuickChannel || MiChannel) YijieChannel = true;
    // Replaces the id that the file may have given.
    if (TresholmChannel) TalkingDataChannelId = XiaoqiChannel ? "TRESHOLM" : "TRESHOLMTT";
}

// The id that the platform reports goes first; the one from the switches serves when that is
// empty.
std::string FunctionConst::getChannelId() const {
    const DString reported = AndroidChannelTool::getInstance()->getChannelId();
    return reported.isEmpty() ? TalkingDataChannelId.getChar() : reported.getChar();
}
