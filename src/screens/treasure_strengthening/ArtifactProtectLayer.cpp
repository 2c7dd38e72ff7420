/*
 * Loads a dialog scene, makes a tab for each row of vxData->m_jArtifactProtectMenu and hangs two
 * bonus panels into the scene. The scene and the tabs must stand before init adds the panels, and
 * all of them before switchTab(0), which goes through both collections. curTab remembers the row
 * whose help picture the info button opens.
 */
#include "screens/treasure_strengthening/ArtifactProtectLayer.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "screens/treasure_strengthening/SetBonusNodes.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

enum PanelType { kStrengthenPanel, kJewelPanel };

// Reads through a const reference, so that an index the menu lacks is not added to the shared
// data.
const Json::Value& tabRow(int index) { return std::as_const(vxData->m_jArtifactProtectMenu)[index]; }

} // namespace

bool ArtifactProtectLayer::init(int generalId) {
    if (!YxLayer::init() || !initElemShow()) return false;
    const std::pair<PanelType, SetBonusNode*> made[] = {{kStrengthenPanel, StrengthenAddHpNode::create()},
                                                        {kJewelPanel, JewelryAddAttrNode::create()}};
    for (const auto& [type, panel] : made) {
        if (!panel) return false;
        // The key is the PanelType, which switchTab compares with the "type" of a menu row: 0
        // shows the strengthen panel, 1 the jewel panel.
        panels[type] = uiAdd(csbRoot, panel, {}, kAtBottomLeft);
        panel->updateShow(generalId);
    }
    switchTab(0);
    return true;
}

bool ArtifactProtectLayer::initElemShow() {
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("ArtifactProtectNode.csb");
    Widget *panelBg = nullptr, *closeButton = nullptr, *infoButton = nullptr, *tabModel = nullptr;
    ListView* tabList = nullptr;
    if (!assignUINode(panelBg, "bg") || !assignUINode(closeButton, "btn_close") ||
        !assignUINode(infoButton, "btn_info") || !assignUINode(tabList, "tabList") || !assignUINode(tabModel, "btn_0"))
        return false;
    addTabs(tabList, tabModel);
    listenSilently(closeButton, [this] { removeFromParent(); });
    listenSilently(infoButton, [this] { showInfo(); });
    closeOnTapOutside(this, panelBg);
    return true;
}

void ArtifactProtectLayer::addTabs(ListView* list, Widget* model) {
    // If the model sits in the list, removeAllItems drops the list's hold on it; this reference
    // keeps it alive for the clones.
    const RefPtr<Widget> keep(model);
    list->removeAllItems();
    for (int index = 0; index < static_cast<int>(vxData->m_jArtifactProtectMenu.size()); ++index) {
        Widget* tab = tabButtons.emplace_back(model->clone());
        tab->setName(Fmt("btn_%d", index));
        if (auto* caption = dynamic_cast<Text*>(findChildNode("text_tab", tab)))
            caption->setString(jsonText(tabRow(index), "name"));
        tab->addClickEventListener([this, index](Ref*) { switchTab(index); });
        list->pushBackCustomItem(tab);
    }
}

void ArtifactProtectLayer::switchTab(int index) {
    curTab = index;
    for (int tab = 0; tab < std::ssize(tabButtons); ++tab) {
        // The chosen tab takes no touch, so a second tap on it does nothing.
        tabButtons[tab]->setBright(tab != index);
        tabButtons[tab]->setTouchEnabled(tab != index);
    }
    for (const auto& [type, panel] : panels) panel->setVisible(type == jsonInt(tabRow(index), "type"));
}

void ArtifactProtectLayer::showInfo() { openScreen(HelpLayer::createImg(jsonText(tabRow(curTab), "help"), "")); }
