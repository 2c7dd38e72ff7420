#pragma once

#include "core/Geometry.h"

// The nodes of a story: the chapter's banner, the narrator's lines and the faces on the chart;
// the scene adds its menus and choices. Touches go on to the painted screen below.
class RedeLayer : public YxLayer {
public:
    static RedeLayer* create() { return createRef<RedeLayer>(); }
    const char* className() const override { return "RedeLayer"; }
    bool init() override;

    // Without a name the banner is hidden. Chapters count from 0.
    void showChapter(int number, const std::optional<std::string>& name);
    // No lines hide their band.
    void showTellLines(const std::vector<std::string>& lines);

    // A face fades in on the general's cell, and stands for him until he leaves the story.
    void showFace(HistoryActor& general, int frames);
    void moveFace(const HistoryActor& general, DPoint cell, int frames);
    void fadeFace(const HistoryActor& general, int frames);
    bool hasFace(const HistoryActor& general) const { return faces.count(&general) != 0; }
    void dropFacesOfAbsent();

private:
    void runOnFace(const HistoryActor& general, Action* action);

    Node* faceGround = nullptr;
    std::map<const HistoryActor*, Node*> faces;
    Node* chapterBanner = nullptr;
    Label* chapterHeading = nullptr;
    Label* chapterName = nullptr;
    Node* tellBand = nullptr;
    Label* tellText = nullptr;
};
