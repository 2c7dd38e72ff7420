#pragma once

#include "core/YxNode.h"

struct YellowSkyChapterData;

// The chapters side by side, with the progress as it was when the screen opened.
class YellowSkySelectChapterNode : public YxNode {
public:
    static YellowSkySelectChapterNode* create() { return createRef<YellowSkySelectChapterNode>(); }
    const char* className() const override { return "YellowSkySelectChapterNode"; }
    bool init() override;

private:
    bool initElemShow();
    void loadDataToShow();
    void addChapter(const YellowSkyChapterData& chapter, bool isBossChapter);

    ListView* chapterList = nullptr;
    Widget* chapterCell = nullptr;
    Widget* lockCell = nullptr;
    Widget* lineImg = nullptr;
};
