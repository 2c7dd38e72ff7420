#pragma once

#include "core/IArchitecture.h"

class YxServices;

// The number under which links know a feature's screen: LinkedLayer in data/GameIds.h.
using VxLayer = int;

// Knows the screens and panels that are in the scene, by their registered names, and
// opens a feature by its number. Many features ask the server first: their screens open
// when the reply arrives.
class LayerManager : public ISystem {
public:
    // One entry for each class: the one that entered last.
    void registerLayer(YxServices* layer);
    // Whichever of its class is registered.
    void logoutLayer(YxServices* layer);
    Node* getLayerWithClassName(const std::string& className) const;
    Node* getNodeFromLayerWithNameAndClassName(const std::string& nodeName, const std::string& className) const;

    // Does nothing for a number that no feature has.
    void createLayer(VxLayer id);

    void createWarSelectLayer();
    void createDailyLayer();
    void createPVPLayer();
    void createExpeditionLayer();
    void createTrailLayer();
    void createCityBattleLayer();
    void createDianFengShopLayer();
    void createDailyShopLayer();
    void createCityBattleShopLayer();
    void createGuildShopLayer();
    // A page of a general's details, over the list of generals.
    void createActorLayer(VxLayer id);
    void createTreasureLayer(VxLayer id);
    void createShoppingMallLayer(VxLayer id);
    void createAchievementLayer();
    void createGuildLayer();
    void createGoogleEnterLayer() {}
    void createTargetSystemLayer();
    void createYellowSkyMainLayer();

private:
    std::map<std::string, Node*> layers; // not owned: each leaves when it leaves the scene
};
