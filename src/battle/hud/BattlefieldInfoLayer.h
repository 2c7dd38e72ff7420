// Placeholder
#pragma once

// The panels over the battle map.
class BattlefieldInfoLayer : public Layer {
public:
    void updataWeatherIcon() {}
};
