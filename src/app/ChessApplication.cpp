#include "core/ChessApplication.h"

#include "battle/view/ActionLayer.h"
#include "core/Chess.h"
#include "core/ChessFile.h"
#include "core/ChessLayer.h"
#include "core/ChessViewTool.h"
#include "core/DBufferGraphics.h"
#include "core/DebugPerformance.h"
#include "core/GameSettings.h"
#include "core/HalfWrittenFiles.h"
#include "core/UnusedTexturesNode.h"
#include "data/FunctionConst.h"
#include "data/TurnUrlList.h"
#include "platform/CrashReport.h"
#include "platform/ResourcePatch.h"

namespace {

// A downloaded patch wins over the shipped files, and within each the later entry.
void addSearchPaths() {
    FileUtils* files = FileUtils::getInstance();
    const std::string patch = files->getWritablePath() + "patch_dir/";
    files->addSearchPath(patch + "GameResources/", true);
    for (const char* shipped : {"GameResources/globalres/uieditor/", "globalres/uieditor/",
                                "globalres/uieditor/warSelectMap/", "GameResources/globalres/uieditor/warSelectMap/"})
        files->addSearchPath(shipped);
    for (const char* patched : {"GameResources/globalres/uieditor/", "globalres/uieditor/",
                                "globalres/uieditor/warSelectMap/", "GameResources/globalres/uieditor/warSelectMap/"})
        files->addSearchPath(patch + patched, true);
}

template <class T>
T* addTo(Scene* scene) {
    T* child = T::create();
    if (child) scene->addChild(child);
    return child;
}

} // namespace

ChessApplication::ChessApplication() { instance = this; }

ChessApplication::~ChessApplication() {
    if (instance == this) instance = nullptr;
}

void ChessApplication::initGLContextAttrs() { Director::setGLContextAttrs({8, 8, 8, 8, 24, 8}); }

// The patch and the switches come before any other file, the kernel before the scene runs.
bool ChessApplication::applicationDidFinishLaunching() {
    removeHalfWrittenFiles(FileUtils::getInstance()->getWritablePath());
    ResourcePatch::recover();
    addSearchPaths();
    FunctionConst::initInstance();
    FontMetrics::setStandardFont(getRespath("fonts/SourceHanSansCN-Regular.ttf", 0, 1));
    TurnUrlList::initInstance();
    CrashReport::initCrashReport(GameSettings::getInstance().getText("crashReportId"), true);
    srand(static_cast<unsigned>(DebugPerformance::getCurrentTick()));
    if (!openWindow()) return false;
    createScene();
    const DSizeF& size = ChessViewTool::getInstance()->getFullSize();
    Chess* chess = Chess::getInstance();
    chess->graphics = new DBufferGraphics(static_cast<int>(size.width), static_cast<int>(size.height));
    ChessViewTool::getInstance()->setScreenDefaultSize();
    Director::getInstance()->runWithScene(scene);
    chess->didFinishLaunching();
    if (funConst->ShowFrame) Director::getInstance()->setDisplayStats(true);
    return true;
}

// The design size takes the shape of the window, so that there are no borders.
bool ChessApplication::openWindow() {
    Director* director = Director::getInstance();
    const std::string title = GameSettings::getInstance().getText("windowTitle");
    if (!director->hasWindow() && !director->openWindow(title.empty() ? "VXGE3" : title)) return false;
    const Size frame = director->getFrameSize();
    ChessViewTool::getInstance()->computeFullSize(frame.width, frame.height);
    director->setDesignSize(ChessViewTool::getInstance()->getFullSize());
    return true;
}

void ChessApplication::createScene() {
    scene = Scene::create();
    chessLayer = addTo<ChessLayer>(scene);
    actionLayer = addTo<ActionLayer>(scene);
    functionLayerRoot = addTo<Layer>(scene);
    unusedTexturesNode = addTo<UnusedTexturesNode>(scene);
}

void ChessApplication::applicationDidEnterBackground() {
    Director::getInstance()->stopAnimation();
    AudioEngine::getInstance()->pauseBackgroundMusic();
}

void ChessApplication::applicationWillEnterForeground() {
    Director::getInstance()->startAnimation();
    AudioEngine::getInstance()->resumeBackgroundMusic();
}

void ChessApplication::AddFunctionLayer(Layer* layer, int z) { functionLayerRoot->addChild(layer, z); }

void ChessApplication::AddFunctionNode(Node* node) { functionLayerRoot->addChild(node); }

void ChessApplication::removeAllFunctionLayer() { functionLayerRoot->removeAllChildren(); }

Layer* ChessApplication::getFounctionLayerByTag(int tag) const { return functionLayerRoot->getChildByTag<Layer>(tag); }

Layer* ChessApplication::getFounctionLayerByName(const std::string& name) const {
    return functionLayerRoot->getChildByName<Layer>(name);
}

void ChessApplication::removeAllLayerIgnoreMap(const std::map<std::string, int>& keep) {
    std::vector<RefPtr<Node>> closing;
    for (Node* child : functionLayerRoot->getChildren())
        if (!keep.contains(child->getName())) closing.emplace_back(child);
    for (const RefPtr<Node>& child : closing) child->removeFromParent();
}

void ChessApplication::removeUnusedTextures() {
    if (unusedTexturesNode) unusedTexturesNode->removeUnusedTextures();
}

void ChessApplication::setChessLayerPointX(float x) {
    if (chessLayer) chessLayer->setPositionX(x);
}

void ChessApplication::setChessLayerPointY(float y) {
    if (chessLayer) chessLayer->setPositionY(y);
}
