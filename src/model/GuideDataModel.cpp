/*
 * Decides which guide plays and when its next step is due. getGuidePieceData has to run first,
 * since initPlayListData walks the forest that it builds to work out startable. From then on an
 * event goes in through setEvent, and haveGuideToDo either starts a guide with it or tries it on
 * the one that plays. A guide that has run out of steps calls endPiece, which makes its children
 * startable.
 */
#include "model/GuideDataModel.h"

#include "data/TableLoader.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"

GuideDataModel* GuideDataModel::m_instance = nullptr;

GuideDataModel* GuideDataModel::getInstance() {
    if (!m_instance) m_instance = new GuideDataModel;
    return m_instance;
}

void GuideDataModel::getGuidePieceData() {
    guides.clear();
    Json::Value table;
    if (readWholeTable("json/net_guide.json", table) && table.isArray()) {
        for (const Json::Value& row : table) {
            auto guide = std::make_unique<GuidePiece>(row);
            const int id = guide->guideId;
            guides[id] = std::move(guide);
        }
    }
    generatePieceForest();
}

void GuideDataModel::generatePieceForest() {
    forest.clear();
    // A guide that names itself as its father is left out: once finished, it would put itself back
    // into the queue of generateCanPlayList without end.
    for (const auto& [id, guide] : guides)
        if (guide->fatherGuide != id) forest[guide->fatherGuide].push_back(id);
}

const std::vector<int>& GuideDataModel::childrenOf(int guideId) const {
    static const std::vector<int> kNone;
    const auto found = forest.find(guideId);
    return found == forest.end() ? kNone : found->second;
}

// --- what may start -------------------------------------------------------

void GuideDataModel::initPlayListData(const Json::Value& finishedIds) {
    generateCompleteList(finishedIds);
    initCanPlayList();
    generateCanPlayList();
}

void GuideDataModel::generateCompleteList(const Json::Value& finishedIds) {
    finished.clear();
    for (const auto& [id, set] : jsonIdSet(finishedIds)) finished[id] = true;
}

void GuideDataModel::initCanPlayList() {
    startable.clear();
    for (const int id : childrenOf(0)) startable[id] = true;
}

// Of every chain the first guide that is not finished yet.
void GuideDataModel::generateCanPlayList() {
    // Goes down from the roots, past whatever is finished. With guides 1, 2 and 3 in a chain and 1
    // and 2 finished, 1 gives way to 2 and 2 to 3, so 3 alone becomes startable. A finished guide
    // without children just drops out.
    std::deque<int> waiting;
    for (const auto& [id, set] : startable) waiting.push_back(id);
    // The roots are in the queue now; from here on startable collects the result.
    startable.clear();
    for (; !waiting.empty(); waiting.pop_front()) {
        const int id = waiting.front();
        const std::vector<int>& children = childrenOf(id);
        if (finished.count(id))
            waiting.insert(waiting.end(), children.begin(), children.end());
        else
            startable[id] = true;
    }
}

void GuideDataModel::resetData() {
    // guides and forest stay, as they come from the table and not from the player.
    startable.clear();
    finished.clear();
    playing = false;
    currentGuideId = 0;
}

// --- playing --------------------------------------------------------------

void GuideDataModel::setEvent(std::string className, std::string place) {
    eventClass = std::move(className);
    eventPlace = std::move(place);
}

bool GuideDataModel::haveGuideToDo() {
    if (eventClass == "GuidePlayLayer") return false; // the tutorial's own overlay
    return playing ? checkStep() : checkPiece();
}

bool GuideDataModel::checkPiece() {
    for (const auto& [id, set] : startable) {
        const auto guide = guides.find(id);
        if (guide == guides.end() || !guide->second->checkCanPlay(eventClass, eventPlace)) continue;
        currentGuideId = id;
        guide->second->initCurrentStep();
        playing = true;
        // The event that started the guide is used up, so the first step is tested against the
        // at-once event. If that step waits for something else, the guide counts as playing
        // already and later events reach it through checkStep.
        setEvent(GuideStep::kAtOnceClass, GuideStep::kAtOncePlace);
        // Leaves the loop for good, because checkStep can lead to endPiece, which erases from the
        // startable that is being walked.
        return checkStep();
    }
    return false;
}

bool GuideDataModel::checkStep() {
    const auto guide = guides.find(currentGuideId);
    return guide != guides.end() && guide->second->checkNextStep(eventClass, eventPlace);
}

void GuideDataModel::endPiece() {
    playing = false;
    startable.erase(currentGuideId);
    finished[currentGuideId] = true;
    // Lets the next guides of the chain begin without another initPlayListData.
    for (const int child : childrenOf(currentGuideId)) startable[child] = true;
    GetNetDateTool::getInstance()->sendSaveGuideRequest();
}

// The step belongs to its guide, so the pointer does not outlive the next getGuidePieceData.
GuideStep* GuideDataModel::getCurrentStepData() const {
    const auto guide = guides.find(currentGuideId);
    return guide == guides.end() ? nullptr : guide->second->getCurrentStep();
}
