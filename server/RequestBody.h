#pragma once

// The JSON body of a call, with its fields as they stood in it.
class RequestBody {
public:
    // False when the text is no JSON object.
    bool read(const std::string& text);
    // What the check value covers: all fields in their order, or those that `order` names.
    std::string formText(const std::string& order = "") const;
    std::string getText(const char* name) const;

    Json::Value fields; // without the check value
    std::string validateCode;

private:
    std::vector<std::pair<std::string, std::string>> texts;
};
