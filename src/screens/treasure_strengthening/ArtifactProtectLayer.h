#pragma once

#include "core/YxLayer.h"

// Tells what a general's strengthened gear and his jewels earn him as sets, each under a
// tab. The roster opens it; it changes nothing.
class ArtifactProtectLayer : public YxLayer {
public:
    static ArtifactProtectLayer* create(int generalId) { return createRef<ArtifactProtectLayer>(generalId); }
    const char* className() const override { return "ArtifactProtectLayer"; }
    bool init(int generalId);

    void switchTab(int index);
    void showInfo();

private:
    bool initElemShow();
    void addTabs(ListView* list, Widget* model);

    int curTab = 0;
    std::vector<Widget*> tabButtons;
    std::map<int, Node*> panels; // by the "type" of the tabs
};
