/*
 * Writes JSON compactly, with one builder set up on first use.
 */
#include "core/JsonText.h"

std::string jsonToText(const Json::Value& value) {
    static const Json::StreamWriterBuilder builder = [] {
        Json::StreamWriterBuilder writer;
        writer["indentation"] = "";
        writer["emitUTF8"] = true;
        // With 15 significant digits 0.1 stays 0.1 instead of 0.10000000000000001.
        writer["precision"] = 15;
        return writer;
    }();
    return Json::writeString(builder, value);
}
