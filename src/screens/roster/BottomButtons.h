#pragma once

class ActorListLayer;
class PictureButton;

// Under the general in focus: the roster's large button, or what recruiting him costs.
class BottomButtons : public Node {
public:
    static BottomButtons* create(ActorListLayer* roster, float middle) {
        return createRef<BottomButtons>(roster, middle);
    }
    using Node::init;
    bool init(ActorListLayer* owner, float middle);

    void show();

private:
    PictureButton* addPriceButton(const char* name, const char* picture, float x, int tag);
    void showPrices(bool shown);

    ActorListLayer* roster = nullptr;
    PictureButton* confirm = nullptr;
    PictureButton* forGold = nullptr;
    PictureButton* forSilver = nullptr;
    PictureButton* priceless = nullptr; // null where nobody is recruited on the spot
    PictureButton* details = nullptr;
};
