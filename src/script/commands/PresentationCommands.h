// Placeholder
// Speech, banners and sounds, as far as the lists of actions need them on the battle map.
#pragma once

#include "script/Script.h"

class ScriptActorTalk : public Script {
public:
    static constexpr int kCode = 20;
    explicit ScriptActorTalk(std::string text = {}, int speaker = -1, bool talkFlag1 = false, bool talkFlag2 = false)
        : Script(kCode), text(std::move(text)), speaker(speaker), talkFlag1(talkFlag1), talkFlag2(talkFlag2) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;

    std::string text;
    int speaker;    // -1: the text names its speakers
    bool talkFlag1; // the window goes on by itself
    bool talkFlag2; // the view does not centre on him
};

class ScriptCommonInfo : public Script {
public:
    static constexpr int kBanner = 22;
    explicit ScriptCommonInfo(std::string text = {}) : Script(kBanner), text(std::move(text)) {}

    int HandleScript() override;

    std::string text;
    bool plainBanner = true; // otherwise the next two count, and it hides by itself
    bool tapKeeps = false;
    int bannerStyle = 0;
};

class ScriptSoundSet : public Script {
public:
    static constexpr int kCode = 35;
    explicit ScriptSoundSet(int soundId = 0, bool heroVoice = false)
        : Script(kCode), soundId(soundId), heroVoice(heroVoice) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;

    int soundId;
    int repeat = 0;
    bool heroVoice;
};
