// Placeholder
#pragma once

// The goods that the player may choose from, by the screen that offers them.
class DataSetTool {
public:
    static DataSetTool* getInstance() {
        static DataSetTool instance;
        return &instance;
    }
    void clearAll() {}
};
