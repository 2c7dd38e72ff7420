// Placeholder
// The tutorial's pieces.
#pragma once

class GuideDataModel {
public:
    static GuideDataModel* getInstance() {
        static GuideDataModel instance;
        return &instance;
    }
    void getGuidePieceData() {}
};
