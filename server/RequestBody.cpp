/*
 * Parses a JSON body and keeps the text of its fields, from which formText() builds the string
 * that a check value covers. read() appends to texts, so each body needs an object of its own.
 */
#include "server/RequestBody.h"

#include "model/JsonFields.h"

bool RequestBody::read(const std::string& text) {
    fields = parseJson(text);
    if (!fields.isObject()) return false;
    validateCode = jsonText(fields, "validateCode");
    fields.removeMember("validateCode");

    // jsoncpp lists members by name, so their offsets restore the order sent: in {"b":1,"a":2} b's
    // value starts at 5 and a's at 11.
    std::map<ptrdiff_t, std::string> places;
    for (const std::string& name : fields.getMemberNames()) places[fields[name].getOffsetStart()] = name;
    for (const auto& [start, name] : places) {
        const Json::Value& value = fields[name];
        const auto length = static_cast<size_t>(value.getOffsetLimit() - start);
        // Strings go in unescaped and without quotes, the rest exactly as written, so 1.50 stays
        // 1.50.
        texts.emplace_back(name, value.isString() ? value.asString() : text.substr(static_cast<size_t>(start), length));
    }
    return true;
}

std::string RequestBody::formText(const std::string& order) const {
    std::string form;
    const auto append = [&form](const std::string& name, const std::string& value) {
        form += (form.empty() ? "" : "&") + name + "=" + value;
    };
    if (order.empty()) {
        for (const auto& [name, value] : texts) append(name, value);
        return form;
    }
    std::istringstream names(order);
    for (std::string name; std::getline(names, name, '&');) {
        // The order given decides, not the body's: "a&b" gives a=2&b=1. Names that the body lacks
        // are skipped.
        const auto field =
            std::find_if(texts.begin(), texts.end(), [&](const auto& entry) { return entry.first == name; });
        if (field != texts.end()) append(name, field->second);
    }
    return form;
}

std::string RequestBody::getText(const char* name) const { return jsonText(fields, name); }
