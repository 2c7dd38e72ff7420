// Stories, duels and the windows in which generals speak.

#include "data/GameIds.h"
#include "gallery/Gallery.h"
#include "gallery/OpenWar.h"
#include "script/ScriptVariables.h"
#include "script/scenes/ActorTalkLayer.h"
#include "script/scenes/RedeScreen.h"
#include "script/scenes/ShowInfoLayer.h"

namespace {

constexpr int kFirstWar = 101;

// From that scene on; the battle follows.
Gallery::State story(const char* caption, int scene) {
    return Gallery::action(caption, [scene] {
        // War, battle type and dispatch are in place before the scene's script is chosen, so a
        // battle that follows starts from them.
        history->curWarId = kFirstWar;
        history->battleType = kCampaignBattle;
        history->dispatchFunction({{0, 1}, {1, 2}, {2, 3}});
        // Without a current story screen only the history is changed and no script is chosen.
        if (RedeScreen* screen = RedeScreen::current()) screen->handler.SetScriptList(scene);
    });
}

const Gallery::Page stories("RedeScreen", {story("从头", 0), story("桃园", 1)});

// The battle goes on with the duel's script, which takes the opponent from variable 0.
void fightDuel() {
    BattleScreen* screen = openWar(kPlainWar, kCampaignBattle);
    // Leaves when there is no battle screen or the script can't be loaded; in the second case the
    // battle stays open without a duel.
    if (!screen || !screen->controler.scripts.LoadSFileName("Duel")) return;
    // The first enemy on the field is the opponent, so the war must have at least one. The
    // variable has to be set before backToScript lets the script go on.
    setScriptVariable(0, history->enemyBattleActors[0]->actorId);
    screen->controler.backToScript();
}

const Gallery::Page duels("PKScreen", {Gallery::action("单挑", fightDuel)});

const char* const kLongSpeech =
    "自董卓以来，豪杰并起，跨州连郡者不可胜数。曹操比于袁绍，则名微而众寡，然操遂能克绍，以弱为强者，非惟天时，抑亦人谋也。"
    "今操已拥百万之众，挟天子而令诸侯，此诚不可与争锋。孙权据有江东，已历三世，国险而民附，贤能为之用，此可以为援而不可图也。";

// Works for a window whose static create takes a script and a second argument that may be null.
// The script is captured as a copy, because the reference may be to a temporary, as with the long
// speech below.
template <class Window>
Gallery::State talk(const char* caption, const std::string& script) {
    return Gallery::screen(caption, [script] { return Window::create(script, nullptr); });
}

// A line with & names the speaker, with a number after the bar, and the lines below it are the
// speech. This string must stand above the pages, since objects in one file are initialised from
// top to bottom and the pages read it while being built.
const std::string kConversation = std::string("&刘备|1\n先生，计将安出？\n&诸葛亮|2\n") + kLongSpeech;

const Gallery::Page dimmedTalks("ActorTalkChildLayer",
                                {talk<ActorTalkChildLayer>("对话", kConversation),
                                 talk<ActorTalkChildLayer>("长篇", std::string("&诸葛亮|2\n") + kLongSpeech)});
const Gallery::Page talks("ActorTalkLayer", {talk<ActorTalkLayer>("对话", kConversation)});
const Gallery::Page infos("ShowInfoLayer",
                          {Gallery::screen("两页", [] { return ShowInfoLayer::create(kLongSpeech, nullptr, 0); })});

} // namespace
