#pragma once

// The web address of each channel's own shop, by channel id.
class TurnUrlList {
public:
    static void initInstance();

    void loadConfig();

    std::map<std::string, std::string> urls;
};

extern TurnUrlList* turnUrlList;
