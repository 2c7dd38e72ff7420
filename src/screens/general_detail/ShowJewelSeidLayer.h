#pragma once

#include "screens/general_detail/JewelAttributes.h"
#include "screens/items/JewelList.h"

// Rolls one line of one of a general's five elements with a jewel of that element. The
// player learns the new attribute, and rolls again or keeps it; only then he sees its amount.
class ShowJewelSeidLayer : public JewelList {
public:
    // actorId counts from 0. The opener's updateState() hears of a kept attribute.
    static ShowJewelSeidLayer* create(int element, int line, int actorId, EventDelegate* opener) {
        return createRef<ShowJewelSeidLayer>(element, line, actorId, opener);
    }
    const char* className() const override { return "ShowJewelSeidLayer"; }
    bool init(int element, int line, int actorId, EventDelegate* listener);

private:
    // The present attribute or the rolled one.
    struct Attribute {
        void build(Node* frame, const char* caption, const char* none, float captionY, float y);
        void show(const JewelGain& gain) const;

        Label* info = nullptr; // while there is none
        JewelLineBar line;
    };
    struct Roll {
        int seid = 0;
        int goodsId = 0; // of the jewel that it took; outlasts the roll
        bool isPending = false;
    };

    ListCell* makeCell() override;
    void selectionChanged() override { updateRightShow(); }

    void initData();
    void initRightShow(Node* window);
    void addButtons(Node* separator);
    void updateRightShow();
    void close();

    void sendRoll();
    void sendKeep();
    void takeRoll(const Json::Value& result, int goodsId);
    void takeKept(const Json::Value& result);

    int elementIndex = 0;
    int socketIndex = 0;
    int heroId = 0; // from 1
    Weak<EventDelegate> opener;
    Roll pending;

    Attribute oldAttribute, newAttribute;
    Label* jewelName = nullptr;
    Label* price = nullptr;
    Node* inlayButton = nullptr;
    Node* againButton = nullptr;
    Node* keepButton = nullptr;
};
