/*
 * Ties a panel's entering and leaving to the services, and centres its layout on the origin.
 */
#include "core/YxNode.h"

void YxNode::onEnter() {
    Node::onEnter();
    enteredScene();
}

void YxNode::onExit() {
    Node::onExit();
    leftScene();
}

void YxNode::placeLayout(Node* root) {
    root->setAnchorPoint(0.5f, 0.5f);
    root->setPosition(0, 0);
}
