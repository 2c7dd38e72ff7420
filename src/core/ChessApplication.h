#pragma once

class ActionLayer;
class ChessLayer;
class UnusedTexturesNode;

// The game as the engine knows it. At launch it builds the only scene: the main layer
// with the full screens, the layer of battle animations above it, and above both the
// container of every other screen and dialog. They open by being added there and close
// by leaving it.
class ChessApplication : public Application {
public:
    ChessApplication();
    ~ChessApplication() override;
    // Null until the host has made it.
    static ChessApplication* getInstance() { return instance; }

    void initGLContextAttrs() override;
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;

    void AddFunctionLayer(Layer* layer) { AddFunctionNode(layer); }
    void AddFunctionLayer(Layer* layer, int z);
    void AddFunctionNode(Node* node);
    void removeAllFunctionLayer();
    // Null when there is none, or when it is no layer.
    Layer* getFounctionLayerByTag(int tag) const;
    Layer* getFounctionLayerByName(const std::string& name) const;
    // Keeps those whose names are keys.
    void removeAllLayerIgnoreMap(const std::map<std::string, int>& keep);

    ActionLayer* GetActionLayer() const { return actionLayer; }
    // For screens that held many pictures, from their destructors.
    void removeUnusedTextures();
    void setChessLayerPointX(float x);
    void setChessLayerPointY(float y);

private:
    bool openWindow();
    void createScene();

    static inline ChessApplication* instance = nullptr;

    RefPtr<Scene> scene;
    ChessLayer* chessLayer = nullptr;
    Layer* functionLayerRoot = nullptr;
    ActionLayer* actionLayer = nullptr;
    UnusedTexturesNode* unusedTexturesNode = nullptr;
};

// Adds a screen to those that are open; null does nothing.
inline void openScreen(Layer* screen) {
    if (screen) ChessApplication::getInstance()->AddFunctionLayer(screen);
}
