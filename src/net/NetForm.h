#pragma once

#include "core/Fmt.h"

// How a field stands in a request, where it differs from the usual: numbers bare and
// texts in quotes in the body, both plain in the form text.
enum NetMark {
    kUsual = 0,
    kQuoted = 1,   // a number that the body holds as a text
    kRawJson = 2,  // a text that is JSON already, such as an array
    kFormOnly = 4, // only the check value covers it
    kBodyOnly = 8, // the check value leaves it out
};

// The fields of a cloud-function request, named once in their order. Writes the JSON
// body, which ends with the check value of the form text.
class NetForm {
public:
    // For the account server, which knows no token yet.
    NetForm() = default;
    // Begins with the login's "gameToken", as all calls of a player do.
    static NetForm ofPlayer();

    NetForm& add(const char* name, const TextArg& value, int marks = kUsual);

    std::string formText() const { return form; }
    std::string body() const;

private:
    std::string form;
    std::string members; // each with a comma behind it
};
