#pragma once

#include "screens/items/Jewels.h"

// A general's five sockets with their jewels and effects, on the jewel page of his details.
// A tap on a socket opens the inlay dialog.
class NewJewelryNode : public Node {
public:
    static NewJewelryNode* create() { return createRef<NewJewelryNode>(); }
    ~NewJewelryNode() override;
    bool init() override;

    void updateShow(int heroId);
    void updateShow();
    void onClickAddJewelry(int socket);

private:
    struct Socket {
        Node* add = nullptr;
        Node* iconNode = nullptr;
        ListView* seidList = nullptr;
    };
    bool initSocket(Node* widget, int index);
    void updateJewelryShow(int index);

    Socket socketWidgets[kJewelSockets];
    int generalId = 0;
};
