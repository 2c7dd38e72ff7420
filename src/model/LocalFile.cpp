/*
 * Reads and writes whole JSON files through ChessFile, and turns trouble into an empty object or
 * false.
 */
#include "model/LocalFile.h"

#include "core/ChessFile.h"
#include "core/JsonText.h"
#include "model/JsonFields.h"

Json::Value readLocalFile(const char* name) {
    if (!ChessFile::isFileExist(getRespath(name, 1, 0))) return Json::objectValue;
    unsigned long length = 0;
    // The buffer goes back through ChessFree on both ways out.
    const std::unique_ptr<char, decltype(&ChessFree)> text(ChessReadFile(name, 1, 0, &length), ChessFree);
    // A file that could not be read ends as a null value and shares the branch for damaged ones.
    Json::Value content = text ? parseJson({text.get(), length}) : Json::Value();
    if (content.isObject()) return content;
    log("%s is damaged and starts anew", name);
    return Json::objectValue;
}

bool writeLocalFile(const char* name, const Json::Value& content) {
    const std::string text = jsonToText(content);
    if (ChessWriteFile(name, text.data(), static_cast<int>(text.size()))) return true;
    log("%s could not be written", name);
    return false;
}
