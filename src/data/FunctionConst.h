#pragma once

#include "core/DString.h"

// The build switches of "/function.txt": what differs between the channels that
// distribute the game. Read before any other file, and again after an update.
class FunctionConst {
public:
    static void initInstance();

    // Ends the process when the file is missing or broken.
    void loadConfig();

    // What the channel's SDK reported, else the channel of the switches.
    std::string getChannelId() const;

    DString GameName = "";
    DString GamePath = ""; // the folder of the game root
    bool EnableTalkingData = false;
    DString TalkingDataAppId = "";
    bool EncryptResource = false;
    bool ShowFrame = false;
    DString PackageName = "";
    bool HuaweiChannel = false;
    bool YijieChannel = false;
    bool QuickChannel = false;
    bool XiaoqiChannel = false;
    bool DouyinChannel = false;
    bool MiChannel = false;
    bool TresholmChannel = false;
    bool RemoveAddlayer = false;
    bool XieyiSelectCancel = false;
    DString TalkingDataChannelId = "";
    bool GoogleChannel = false;
    bool UCChannel = false;
};

extern FunctionConst* funConst;
