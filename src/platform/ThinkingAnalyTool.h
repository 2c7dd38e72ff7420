// Placeholder
#pragma once

// Holds the analytics properties text.
class ThinkingAnalyTool {
public:
    static ThinkingAnalyTool* getInstance() {
        static ThinkingAnalyTool instance;
        return &instance;
    }

    void setStrThinkingAnaly(std::string text) { properties = std::move(text); }
    const std::string& getStrThinkingAnaly() const { return properties; }

private:
    std::string properties;
};
