/*
 * Lays out a scene file and gives its two buttons a press effect with an empty handler; without a
 * "bg" node the layer still opens, only without them.
 */
#include "screens/login/AppleEnterLayer.h"

bool AppleEnterLayer::init() {
    if (!Layer::init()) return false;
    initCsbNodeAndAction("AppleEnterNode.csb");
    Node* const background = findChildNode("bg", this);
    if (!background) return true;
    for (const char* name : {"btn_ap", "btn_go"})
        addBtnEvent(dynamic_cast<engine::Button*>(findChildNode(name, background)), ButtonClickEffect::SCALE, [] {});
    return true;
}
