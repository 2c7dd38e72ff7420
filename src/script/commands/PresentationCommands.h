// Speech, banners, sound and the view, on the battle map and in a story. The commands that
// only the decoder makes are known to the source file alone.
#pragma once

#include "script/Script.h"

// Opens the talk window. Both screens run no script while theirs is open.
class ScriptActorTalk : public Script {
public:
    static constexpr int kCode = 20;
    explicit ScriptActorTalk(std::string text = {}, int speaker = -1, bool talkFlag1 = false, bool talkFlag2 = false)
        : Script(kCode), text(std::move(text)), speaker(speaker), talkFlag1(talkFlag1), talkFlag2(talkFlag2) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;
    int HandleRScript(RedeScreen* screen) override;

    std::string text;
    int speaker;    // -1: the text names its speakers
    bool talkFlag1; // the window goes on by itself
    bool talkFlag2; // the view does not centre on him
};

// A text, whose use its code tells.
class ScriptCommonInfo : public Script {
public:
    enum Kind { kBanner = 22, kTitle, kSubtitle, kSynopsis, kObjectives, kAside = 105 };
    explicit ScriptCommonInfo(std::string text = {}) : Script(kBanner), text(std::move(text)) {}

    void initPara(ScriptReader& in) override;
    int HandleScript() override;
    int HandleRScript(RedeScreen* screen) override;
    // The lines below "&win" and "&lost" go into the screen's texts of victory and defeat.
    static void GenerateTalkList(const char* text, BattleScreen* screen);

    std::string text;
    bool plainBanner = true; // otherwise the next two count, and it hides by itself
    bool tapKeeps = false;
    int bannerStyle = 0;

private:
    void keepText() const;
    void showOn(BattleScreen& screen) const;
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
