#pragma once

// What makes itself known to the layer manager while it is in the scene.
class LayerRegister {
public:
    virtual ~LayerRegister() = default;
    virtual void RegisterToLayerManager() = 0;
};
