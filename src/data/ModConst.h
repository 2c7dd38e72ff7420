#pragma once

// Client constants, read with the design tables.
class ModConst {
public:
    void loadConfig();

    bool IsTestService = false; // which of the two application ids requests carry
    bool GuideSwitch = true;
    int GENERAL_EQUIPMENT_DEFAULT_LEVEL = 0;
    std::string ServiceSign = "guanfu";
    bool TouristOpen = false;
    bool isgfj = false;
};

extern ModConst* modConst;
