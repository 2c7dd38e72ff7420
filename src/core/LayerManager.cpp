/*
 * Maps registered names to the nodes in the scene, and finds a child node by looking up its screen
 * first and searching from there.
 */
#include "core/LayerManager.h"

#include "core/YxServices.h"

// Look-ups must use the name in the form that registeredName() gives.
void LayerManager::registerLayer(YxServices* layer) { layers[layer->registeredName()] = layer->asNode(); }

void LayerManager::logoutLayer(YxServices* layer) { layers.erase(layer->registeredName()); }

Node* LayerManager::getLayerWithClassName(const std::string& className) const {
    const auto found = layers.find(className);
    return found == layers.end() ? nullptr : found->second;
}

Node* LayerManager::getNodeFromLayerWithNameAndClassName(const std::string& nodeName,
                                                         const std::string& className) const {
    return findChildNode(nodeName, getLayerWithClassName(className));
}
