// Placeholder
#include "script/commands/PresentationCommands.h"

#include "battle/hud/TalkLayer.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "script/CommandFamily.h"

void ScriptActorTalk::initPara(ScriptReader& in) { text = in.text(); }

int ScriptActorTalk::HandleScript() {
    if (text.empty()) return kDone;
    if (BattleScreen* screen = isFirstCall() ? battleScreen() : nullptr) {
        if (speaker < 0)
            screen->talkLayer->updateLayer(text);
        else
            screen->talkLayer->updateLayer(text, speaker, talkFlag1, talkFlag2);
    }
    return holdOnce();
}

int ScriptCommonInfo::HandleScript() {
    constexpr float kShownSeconds = 0.8f;
    if (text.empty()) return kDone;
    if (BattleScreen* screen = isFirstCall() ? battleScreen() : nullptr) {
        screen->tipBox->updateSprite(text, plainBanner ? LabelSprite::kPage : bannerStyle,
                                     plainBanner ? 0 : kShownSeconds);
        if (!plainBanner) screen->tipBox->setClickHide(!tapKeeps);
    }
    return holdOnce();
}

void ScriptSoundSet::initPara(ScriptReader& in) {
    soundId = in.shortValue();
    repeat = in.intValue();
}

int ScriptSoundSet::HandleScript() {
    constexpr int kFightingVoice = 2;
    if (heroVoice)
        playHeroSound(soundId, kFightingVoice);
    else
        playSound_Repeat(soundId, repeat);
    return kDone;
}

namespace {

const CommandFamily kFamily{
    command<ScriptActorTalk>(ScriptActorTalk::kCode),
    command<ScriptSoundSet>(ScriptSoundSet::kCode),
};

} // namespace
