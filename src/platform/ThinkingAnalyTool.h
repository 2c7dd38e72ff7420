#pragma once

// Holds what the Java side's analytics know of this device and install, a JSON text that
// goes along with logins. Empty until they report it.
class ThinkingAnalyTool : public Ref {
public:
    static ThinkingAnalyTool* getInstance() {
        static auto* const instance = new ThinkingAnalyTool;
        return instance;
    }

    std::string getStrThinkingAnaly() const { return text; }
    void setStrThinkingAnaly(std::string value) { text = std::move(value); }

private:
    ThinkingAnalyTool() = default;

    std::string text;
};
