#pragma once

// Hands the touches of a node's place to the node's own operations, until the node is
// gone. For the node's constructor.
template <class T>
TouchListenerOneByOne* listenToTouches(T* node, bool swallowing) {
    TouchListenerOneByOne* listener = TouchListenerOneByOne::create();
    listener->setSwallowTouches(swallowing);
    listener->onTouchBegan = [node](Touch* touch, Event* event) { return node->onTouchBegan(touch, event); };
    listener->onTouchMoved = [node](Touch* touch, Event* event) { node->onTouchMoved(touch, event); };
    listener->onTouchEnded = [node](Touch* touch, Event* event) { node->onTouchEnded(touch, event); };
    listener->onTouchCancelled = [node](Touch* touch, Event* event) { node->onTouchCancelled(touch, event); };
    Director::getInstance()->getEventDispatcher()->addListener(listener, node);
    return listener;
}
