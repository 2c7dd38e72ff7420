#pragma once

#include "model/GuidePiece.h"

// The tutorial: its guides, which of them the player has finished and which may start,
// and the one that plays. A guide may wait for another, its father. Screens and scripts
// tell their events through the guide manager, which asks here what is to be shown.
class GuideDataModel {
public:
    static GuideDataModel* getInstance();

    void getGuidePieceData();
    void initPlayListData(const Json::Value& finishedIds);
    void resetData();

    void setEvent(std::string className, std::string place);
    // Whether the event began a step, which is then to be drawn.
    bool haveGuideToDo();
    void endPiece();

    bool isPlayingGuide() const { return playing; }
    int getCurrentPlayingGuideId() const { return currentGuideId; }
    GuideStep* getCurrentStepData() const; // null without one

    std::map<int, bool> startable;
    std::map<int, bool> finished;
    std::string eventClass;
    std::string eventPlace;

private:
    static GuideDataModel* m_instance;

    bool checkPiece();
    bool checkStep();
    void generatePieceForest();
    void generateCompleteList(const Json::Value& finishedIds);
    void initCanPlayList();
    void generateCanPlayList();
    const std::vector<int>& childrenOf(int guideId) const;

    std::map<int, std::unique_ptr<GuidePiece>> guides;
    std::map<int, std::vector<int>> forest; // father to children; 0 holds the roots
    bool playing = false;
    int currentGuideId = 0; // the last one's until another starts
};
