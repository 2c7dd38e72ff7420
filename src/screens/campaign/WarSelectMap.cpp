/*
 * Builds a chapter's map from the layout that its id names and turns the layout's nodes into
 * stages. init stores both ids first, since the layout's name, the choice of event stages and the
 * arrow depend on them; the campaign's order must also be known before the event stages are judged
 * by it. forEachStage is the common way from a node to its war record, through the number in the
 * node's name. A tap stores the war id in a field and posts a notification with the map as its
 * object, where a listener can read that field.
 */
#include "screens/campaign/WarSelectMap.h"

#include "model/PassInfoTool.h"
#include "screens/campaign/Chapters.h"
#include "screens/campaign/StageParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kFigureScale = 0.7f;
constexpr int kArrowTag = 999;
constexpr float kArrowLift = 20;
constexpr float kArrowSwing = 10;
constexpr float kSwingSeconds = 0.3f;

const PassInfoTool& progress() { return *PassInfoTool::getInstance(); }

Color3B stageColor(int warId) { return progress().isWarOpen(warId) ? Color3B::WHITE : Color3B::GRAY; }

void showStars(Node* row, int stars) {
    row->setVisible(true);
    // Lights the first places in the order of the children: with 2 stars the tests are 2 > 0, 1 >
    // 0 and 0 > 0, so the third place stays dark.
    for (Node* place : row->getChildren()) place->getChildByName("img_star")->setVisible(stars-- > 0);
}

} // namespace

bool WarSelectMap::init(int shownMapId, int nextWar) {
    if (!YxNode::init()) return false;
    mapId = shownMapId;
    nextWarId = nextWar;
    initUI();
    initMap();
    return true;
}

void WarSelectMap::initAllWarIds() {
    int order = 0;
    // Numbers the wars from 0 in campaign order, so that isOldDataShowWar can compare positions
    // instead of ids.
    for (const int warId : Chapters::ofTables().campaignOrder()) warToOrder.slot(warId) = order++;
}

void WarSelectMap::initUI() {
    initAllWarIds();
    rootNode = LayoutLoader::createNode(Fmt("map%d.csb", mapId));
    if (rootNode) addCentred(this, rootNode);
}

void WarSelectMap::initMap() {
    forEachStage("p_item", [this](Widget* node, const NetWarInfo& war) { showStage(node, war); });
    forEachStage("p_hero", [this](Widget* node, const NetWarInfo& war) { showEventStage(node, war); });
    reloadItems();
}

void WarSelectMap::forEachStage(const char* group, const std::function<void(Widget*, const NetWarInfo&)>& visit) const {
    const Node* stages = findChildNode(group, rootNode);
    if (!stages) return;
    for (Node* child : stages->getChildren()) {
        auto* node = dynamic_cast<Widget*>(child);
        // A name that does not begin with a number gives 0. Nodes that are no widget, or whose
        // number has no record, are passed over.
        const NetWarInfo* war = vxData->m_mNetWarInfo[std::atoi(child->getName().c_str())];
        if (node && war) visit(node, *war);
    }
}

void WarSelectMap::showStage(Widget* node, const NetWarInfo& war) {
    // The size before the insertion serves as the key, so the stages get 0, 1, 2 without gaps.
    stageList.emplace(static_cast<int>(stageList.size()), war.warid);
    addBtnEvent(node, [this, warId = war.warid] {
        // Set before the notification goes out, because the listeners are called at once and find
        // the stage here.
        tappedWarId = warId;
        NotificationCenter::getInstance()->postNotification(kStageTapped, this);
    });
    auto* icon = node->getChildByName<ImageView>("img_war");
    loadPicture(icon, Fmt("img_ui/county/city_icon%d.png", war.img));
    icon->setColor(stageColor(war.warid));
    auto* name = node->getChildByName<Text>("tex_name");
    name->setString(war.name);
    name->setTextHorizontalAlignment(TextHAlignment::CENTER);
    name->setTextVerticalAlignment(TextVAlignment::CENTER);
    showStars(node->getChildByName("p_star"), progress().getWarStarNumByWarId(war.warid));
    addRunWar(war.warid, node);
}

void WarSelectMap::showEventStage(Widget* node, const NetWarInfo& war) {
    node->removeAllChildren();
    // An event that is already won, or that lies before the next war to play, gets no figure, no
    // listener and no arrow.
    if (progress().nomalWarIsPassWar(war.warid) || !isOldDataShowWar(war.warid)) return;
    Sprite* figure = uiPicture(Fmt("img/UnitS/%d_1_spc.png", war.img));
    const float side = figure->getContentSize().width;
    // Shows just the top square of the picture, as high as the picture is wide.
    figure->setTextureRect({0, 0, side, side});
    figure->setScale(kFigureScale);
    figure->setColor(stageColor(war.warid));
    // A locked one is announced only by an open stage that this map does not show as a town.
    const int before = war.condition_war[0];
    const bool isNear = !vxData->m_mMapWarIds[mapId].count(before) && progress().isWarOpen(before);
    figure->setVisible(progress().isWarOpen(war.warid) || isNear);
    addCentred(node, figure);
    node->setTouchEnabled(true);
    node->addClickEventListener([this, figure, warId = war.warid](Ref*) {
        tappedEventWarId = warId;
        tappedEventSprite = figure;
        NotificationCenter::getInstance()->postNotification(kEventStageTapped, this);
    });
    addRunWar(war.warid, node);
}

void WarSelectMap::reloadItems() {
    forEachStage("p_item", [](Widget* node, const NetWarInfo& war) {
        // This goes by the wars won today, unlike the stars in showStage, which come from the
        // lasting record.
        node->getChildByName("spr_end")->setVisible(progress().dayWarIsPassWar(war.warid));
    });
}

void WarSelectMap::addRunWar(int warId, Node* node) {
    // Called for every stage that is shown, but draws on the one that is next; with kNoWarId as
    // the next war no stage is meant to match.
    if (warId != nextWarId) return;
    const Size size = node->getContentSize();
    Sprite* arrow =
        addPicture(node, "img_ui/event/_0045_light.png", {size.width / 2, size.height + kArrowLift}, kAtBottom);
    arrow->setTag(kArrowTag);
    arrow->setLocalZOrder(1);
    // Moves 10 down, 20 up and 10 down again. The sum is zero, so the arrow is back at its start
    // after 1.2 seconds and does not drift however long it repeats.
    arrow->runAction(RepeatForever::create(Sequence::create(MoveBy::create(kSwingSeconds, {0, -kArrowSwing}),
                                                            MoveBy::create(2 * kSwingSeconds, {0, 2 * kArrowSwing}),
                                                            MoveBy::create(kSwingSeconds, {0, -kArrowSwing}))));
}
