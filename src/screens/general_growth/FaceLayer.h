#pragma once

#include "screens/general_growth/FaceTableView.h"

class PictureButton;

// Where the player chooses the face on his card and the frame around it, one of them at a
// time. The card opens it, and hears updateState() when the server has taken the choice.
class FaceLayer : public YxLayer {
public:
    static FaceLayer* create(EventDelegate* opener) { return createRef<FaceLayer>(opener); }
    const char* className() const override { return "FaceLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* opener);

    // The player has another face or frame.
    void updateState() override;

private:
    void addPreview(Sprite* panel);
    void addTabs(Sprite* panel);
    void showTab(FaceTab tab);
    void preview(const FaceDataShow& item);
    void sendChoice();

    Weak<EventDelegate> openerDelegate;
    int faceId = 0, frameId = 0; // as previewed
    FaceTableView* tableView = nullptr;
    Sprite* framePreview = nullptr;
    Sprite* facePreview = nullptr;
    Label* titleLabel = nullptr;
    Label* infoLabel = nullptr;
    PictureButton* changeButton = nullptr;
};
