// The commands that stage a duel. Each starts something and holds once: the duel's screen
// runs the script again only when that is over.
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/scenes/PKScreen.h"

namespace {

// Puts a new duel screen over the battle. The ids stay as the scene file wrote them until the
// first call, when open() resolves them, so a variable in their place is read at the moment the
// duel starts.
class ScriptPKStart : public Script {
public:
    void initPara(ScriptReader& in) override {
        generalA = in.shortValue();
        generalB = in.shortValue();
        background = in.shortValue();
    }

    int HandleScript() override {
        if (isFirstCall()) open();
        return holdOnce();
    }

private:
    static constexpr int kHideMiniMap = 2;

    void open() const {
        BattleScreen* const battle = battleScreen();
        const int a = resolveActorId(generalA), b = resolveActorId(generalB);
        // Everything is checked before the first effect: without a battle, with an id that leads
        // to no general, or while another duel is open, the mini map stays as it is too. The
        // command then still holds once like any other.
        if (!battle || !scriptGeneral(a) || !scriptGeneral(b) || PKScreen::current()) return;
        battle->infoLayer->updateMiniMapVisible(kHideMiniMap);
        chess->appendScreen(new PKScreen(a, b, background));
    }

    int generalA = 0;
    int generalB = 0;
    int background = 0;
};

// Does nothing while no duel is open.
class DuelCommand : public Script {
public:
    // The duel is looked up on the first call alone; on a later one the pointer is null, so an
    // operation is not started twice.
    int HandleScript() override {
        if (PKScreen* const duel = isFirstCall() ? PKScreen::current() : nullptr) drive(*duel);
        return holdOnce();
    }

protected:
    virtual void drive(PKScreen& duel) const = 0;
};

// The operation is part of the type, because command<> below takes a type for each code and has no
// place for an argument.
template <void (PKScreen::*kOperation)()>
class PlainDuelCommand : public DuelCommand {
    void drive(PKScreen& duel) const override { (duel.*kOperation)(); }
};
using ScriptPKEnd = PlainDuelCommand<&PKScreen::PKEnd>;
using ScriptPKShowKO = PlainDuelCommand<&PKScreen::PKShowKO>;

template <void (PKScreen::*kOperation)(int, int, bool)>
class DuelAttack : public DuelCommand {
public:
    void initPara(ScriptReader& in) override {
        side = in.shortValue();
        kind = in.shortValue();
        // Any number but 0 counts as heavy, -1 included.
        heavy = in.shortValue() != 0;
    }

private:
    void drive(PKScreen& duel) const override { (duel.*kOperation)(side, kind, heavy); }

    int side = 0;
    int kind = 0;
    bool heavy = false;
};
using ScriptPKActorAttack1 = DuelAttack<&PKScreen::PKActorAttack1>;
using ScriptPKActorAttack2 = DuelAttack<&PKScreen::PKActorAttack2>;

class DuelSpeech : public DuelCommand {
public:
    // The reads follow the order in the file, with the text between the two numbers; changing it
    // would give the later fields wrong values.
    void initPara(ScriptReader& in) override {
        side = in.shortValue();
        text = in.text();
        state = in.shortValue();
    }

protected:
    int side = 0;
    std::string text;
    int state = 0;
};

class ScriptPKActorAppear : public DuelSpeech {
    void drive(PKScreen& duel) const override { duel.PKActorAppear(side, state, text); }
};

// The state is read with the rest but not passed on; the speech keeps the same parameters as the
// appearance.
class ScriptPKActorTalk : public DuelSpeech {
    void drive(PKScreen& duel) const override { duel.PKActorTalk(side, text); }
};

class ScriptPKActorDie : public DuelCommand {
public:
    void initPara(ScriptReader& in) override { side = in.shortValue(); }

private:
    void drive(PKScreen& duel) const override { duel.PKActorDie(side); }

    int side = 0;
};

class ScriptPKActorAction : public DuelCommand {
public:
    void initPara(ScriptReader& in) override {
        side = in.shortValue();
        state = in.shortValue();
    }

private:
    void drive(PKScreen& duel) const override { duel.PKActorAction(side, state); }

    int side = 0;
    int state = 0;
};

// These numbers are the codes in scene files, so changing one changes which command an existing
// scene runs.
const CommandFamily kFamily{
    command<ScriptPKEnd>(95),           command<ScriptPKActorAppear>(96),   command<ScriptPKShowKO>(97),
    command<ScriptPKActorDie>(98),      command<ScriptPKActorTalk>(99),     command<ScriptPKActorAction>(100),
    command<ScriptPKActorAttack1>(101), command<ScriptPKActorAttack2>(102), command<ScriptPKStart>(104),
};

} // namespace
