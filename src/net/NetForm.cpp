/*
 * Builds two texts from the same fields: the JSON members of the body, and a form text such as
 * "a=1&b=x" whose MD5 ends the body as "validateCode". The order of the add calls therefore
 * decides the check value.
 */
#include "net/NetForm.h"

#include "core/JsonText.h"
#include "core/MD5Digest.h"
#include "net/ServerTool.h"

NetForm NetForm::ofPlayer() { return NetForm().add("gameToken", ServerTool::getInstance()->getGameToken()); }

NetForm& NetForm::add(const char* name, const TextArg& value, int marks) {
    const bool isText = value.kind == TextArg::Kind::Text;
    const std::string plain = isText                              ? std::string(value.text)
                              : value.kind == TextArg::Kind::Real ? Fmt("%f", value.real)
                                                                  : std::to_string(value.integer);
    if (!(marks & kBodyOnly)) form += (form.empty() ? "" : "&") + std::string(name) + "=" + plain;
    if (marks & kFormOnly) return *this;
    const bool inQuotes = (isText && !(marks & kRawJson)) || marks & kQuoted;
    members += jsonToText(name) + ":";
    members += (inQuotes ? jsonToText(plain) : plain) + ",";
    return *this;
}

// Each member left a comma behind it, so the check value can follow directly, even when there are
// no members.
std::string NetForm::body() const { return "{" + members + "\"validateCode\":\"" + MD5Digest().ToMD5(form) + "\"}"; }
