#pragma once

#include "core/YxLayer.h"

enum class YellowSkyShow { chapters, wars };

// The chapter challenge: the list of chapters, or in its place the wars of the chosen one.
// The reply that tells the progress opens it.
class YellowSkyMainLayer : public YxLayer {
public:
    // Posted when the model's selected chapter is to be shown.
    static constexpr const char* kChapterSelected = "YELLOWSKY_SELECT_CHAPTER";

    static YellowSkyMainLayer* create() { return createRef<YellowSkyMainLayer>(); }
    const char* className() const override { return "YellowSkyMainLayer"; }
    YellowSkyMainLayer();
    ~YellowSkyMainLayer() override;

    bool init() override;
    void onEnter() override;
    void switchShowNode(YellowSkyShow target);
    void onCallSelectChapter(Ref*) { switchShowNode(YellowSkyShow::wars); }

private:
    bool initElemShow();
    void loadDataToShow();

    YellowSkyShow shown = YellowSkyShow::chapters;
    std::map<YellowSkyShow, Node*> panels;
    Node* bg = nullptr;
    Node* weekReceiveImg = nullptr;
    Text* nowNumText = nullptr;
};
