// What a tap on a general does to the team or the focus.
#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/AthleticsDataManager.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/RosterMode.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kClickVoice = 1;
constexpr Color3B kQuestionColor{240, 240, 240}, kTeamNameColor{223, 210, 139};
constexpr int kQuestionSize = 20, kQuestionWidth = 300;

void tellRefusal(int refusal) { toast(LL(refusal == DicpatchData::kFull ? "yddzdczrs" : "czrwzjzddsx")); }

// The key of the text that says why he cannot be had at all, or null.
const char* whyUnavailable(const ActorListData& entry, int mode) {
    if (isHeldElsewhere(entry, mode)) {
        if (mode == kCityAttackRoster || mode == kCityTeamRoster) return "chengzhanwujiangzaifangshou";
        if (mode == kHangUpRoster) return "wujiangpaiqian";
    }
    if (entry.isDead) return "zhumotawujiangdead";
    const bool isInTeam = entry.selected == ActorListData::kChosen || entry.fixHid;
    return isInTeam ? nullptr : gradeRefusal(mode, entry.actorId);
}

// He can be had, but another team or a post would lose him.
bool mustBeMoved(const ActorListData& entry, int mode) {
    return mode == kCityTeamRoster ? entry.defId > 0 && !entry.curPrepareId : isHeldElsewhere(entry, mode);
}

void putMoveQuestion(DJPopLayer* dialog, const ActorListData& entry, int mode) {
    if (mode == kCityTeamRoster)
        dialog->setRichTxt({LL("wujiangbiantui"), Fmt(LL("teamd"), entry.defId), LL("jixubiandui")},
                           {kQuestionColor, kTeamNameColor, kQuestionColor},
                           {kQuestionSize, kQuestionSize, kQuestionSize}, kQuestionWidth);
    else
        dialog->setTitle(LL(mode == kPostRoster ? "gaiwujiangyijingrenming" : "gaiwujiangyijingpeizhizhenrong"));
}

} // namespace

void ActorListTableView::clickItem(int index) {
    const ActorListData* entry = getDataElemByIndex(index);
    if (!entry) return;
    if (const char* reason = whyUnavailable(*entry, m_iType)) {
        updateDelegateRight(entry->actorId);
        toast(LL(reason));
    } else if (mustBeMoved(*entry, m_iType)) {
        askToMove(*entry);
    } else {
        setSelectElem(index, true);
    }
}

bool ActorListTableView::joinsUnasked(int heroId) {
    const ActorListData* entry = getElemData(heroId);
    return entry && entry->selected == ActorListData::kNormal && !entry->fixHid && !entry->avoidHid &&
           !whyUnavailable(*entry, m_iType) && !mustBeMoved(*entry, m_iType) && !m_dispatchData.refusalOf(heroId);
}

void ActorListTableView::askToMove(const ActorListData& entry) {
    // Before he is taken from the others, not after.
    if (const int refusal = m_iType == kPostRoster ? 0 : m_dispatchData.refusalOf(entry.actorId))
        return tellRefusal(refusal);

    DJPopLayer* dialog = DJPopLayer::create();
    putMoveQuestion(dialog, entry, m_iType);
    const auto close = [dialog, clicks = m_iType == kCityTeamRoster](Ref*) {
        if (clicks) PlayEffect(kClickSound);
        dialog->removeFromParent();
    };
    dialog->setCancelCallBack(close);
    dialog->setConfirmCallBack([close, table = Weak(this), heroId = entry.actorId](Ref* button) {
        if (table) table->moveHere(heroId);
        close(button);
    });
    ChessApplication::getInstance()->AddFunctionLayer(dialog);
}

void ActorListTableView::moveHere(int heroId) {
    ActorListData* entry = getElemData(heroId);
    if (!entry) return;
    if (m_iType == kAthleticsAttackRoster)
        std::erase(AthleticsDataManager::getInstance()->attackLineups[entry->defensiveId], heroId);
    if (m_iType == kCityTeamRoster)
        entry->curPrepareId = true;
    else
        entry->defensiveId = m_iType == kPostRoster ? 0 : editedLineUp(m_iType);
    refreshItem(indexOf(heroId));
    setSelectElem(indexOf(heroId), true);
}

void ActorListTableView::setSelectElem(int index, bool sound) {
    ActorListData* entry = getDataElemByIndex(index);
    if (!entry) return;
    if (sound) playTap(entry->actorId);
    if (!rosterRules(m_iType).has(kPicksTeam)) return moveFocus(*entry);

    const bool isShownOnly = entry->selected == ActorListData::kShownOnly;
    if (entry->fixHid)
        toast(LL("qiangzhichuchang"));
    else if (entry->avoidHid)
        toast(LL("wufachuchang"));
    else if (!isShownOnly)
        changeTeam(*entry);
    if (!isShownOnly) updateDelegateRight(entry->actorId);
}

void ActorListTableView::changeTeam(ActorListData& entry) {
    const DicpatchData::Result result = m_dispatchData.AddActorList(entry.actorId);
    if (result.slot < 0) return tellRefusal(result.slot);
    const bool joined = result.slot != DicpatchData::kTakenOut;
    entry.selected = joined ? ActorListData::kChosen : ActorListData::kNormal;
    entry.dispatch = result.slot;
    refreshItem(indexOf(entry.actorId));
    if (m_pDelegate) m_pDelegate->dispatchActor(entry.actorId, joined ? result.slot : result.freedSlot);
    (joined ? takeGradePlace : returnGradePlace)(m_iType, entry.actorId);
}

void ActorListTableView::moveFocus(ActorListData& entry) {
    if (entry.selected != ActorListData::kNormal) return;
    if (ActorListData* former = findEntry(m_iCurActorId)) former->selected = ActorListData::kNormal;
    refreshItem(indexOf(m_iCurActorId));
    m_iCurActorId = entry.actorId;
    entry.selected = ActorListData::kChosen;
    refreshItem(indexOf(m_iCurActorId));
    if (m_iType == kRecruitRoster)
        reportInfo(&entry);
    else
        updateDelegateRight(entry.actorId);
}

void ActorListTableView::setDefensiveElem(int index, bool sound) {
    ActorListData* entry = getDataElemByIndex(index);
    if (!entry) return;
    if (sound) playTap(entry->actorId);
    entry->selected = ActorListData::kChosen;
    refreshItem(index);
}

void ActorListTableView::addHideActor(int heroId) {
    if (m_dispatchData.holds(heroId) || !rosterGeneral(heroId)) return;
    const int slot = m_dispatchData.AddActorList(heroId).slot;
    if (slot > 0 && m_pDelegate) m_pDelegate->dispatchActor(heroId, slot);
}

void ActorListTableView::emptyTeam() {
    m_dispatchData.clear();
    for (ActorListData& entry : m_actorData) entry.dispatch = 0;
}

void ActorListTableView::resetItemState() {
    emptyTeam();
    for (ActorListData* entry : m_showList) {
        entry->defensiveId = 0;
        entry->selected = ActorListData::kNormal;
    }
}

void ActorListTableView::playTap(int heroId) {
    playerActorSound(heroId);
    PlayEffect(kClickSound);
}

void ActorListTableView::playerActorSound(int heroId) {
    if (std::exchange(m_iSoundActorId, heroId) == heroId) return;
    if (const ActorAttr* hero = vxData->m_mDicHero[heroId - 1]) playHeroSound(hero->sound_click, kClickVoice);
}
