/*
 * Lists the generals offered for training, lets the player pick one and sends the pick to the
 * server. Two indices in the shared AcActorTrainingData drive the display: clickedHeroIndex is the
 * pick in the list, selectedHeroIndex the general in training. A tap goes to the model, after
 * which the marks and the save button are drawn again from it. Only the reply to the save request
 * calls selectHero and redraws the upper figure.
 */
#include "screens/limited_events/ActorTrainingLayer.h"

#include "model/AcActorTrainingData.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/general_growth/ActorElem.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

// Null in a month without it.
AcActorTrainingData* training() {
    return LimitedLoopDataModel::getInstance()->getData<AcActorTrainingData>(AC_ACTOR_TRAINING);
}

} // namespace

bool ActorTrainingLayer::init(bool selectable) {
    // Checked before anything else, because the methods below dereference training() without
    // asking again.
    if (!training() || !YxLayer::init()) return false;
    canSelect = selectable;
    addBlurBackground();
    if (!initElemShow()) return false;
    updateSelectActor();
    generateActorList();
    updateSaveBtn();
    Countdown::on(timeText, timeLeftText)->runUntil(training()->trainingEndTime);
    return true;
}

bool ActorTrainingLayer::initElemShow() {
    initCsbNodeAndAction("ActorTrainingNode.csb");
    Node* place = nullptr;
    Widget* closeButton = nullptr;
    if (!assignUINode(itemList, "itemList") || !assignUINode(timeText, "text_time") ||
        !assignUINode(saveButton, "btn_save") || !assignUINode(closeButton, "btn_close") ||
        !assignUINode(place, "currentSelectNode"))
        return false;
    itemList->setScrollBarEnabled(false);
    // Id 0 only fills the place; init calls updateSelectActor right after, which puts in the real
    // general.
    currentActorElem = addCentred(place, ActorElem::create(0));
    currentActorElem->setSelected(false);
    currentActorElem->setTouchEnabled(false);
    addBtnEvent(saveButton, [this] { onClickSave(); });
    saveButton->setVisible(canSelect);
    addBtnEvent(closeButton, [this] { runFadeOutAction(this, true); });
    return true;
}

void ActorTrainingLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

void ActorTrainingLayer::updateSelectActor() {
    currentActorElem->updateActorShow(training()->heroAt(training()->selectedHeroIndex));
}

void ActorTrainingLayer::generateActorList() {
    itemList->removeAllItems();
    for (const auto& [index, heroId] : training()->heroIdMap) {
        ActorElem* elem = ActorElem::create(heroId);
        // The tag carries the general's key in heroIdMap; updateActorList compares it with
        // clickedHeroIndex to find the marked one.
        elem->setTag(index);
        elem->setName(Fmt("general%d", heroId));
        elem->setClickCallback([this, index = index] {
            training()->onClickActor(index);
            updateActorList();
            updateSaveBtn();
        });
        if (!canSelect) elem->setTouchEnabled(false);
        itemList->pushBackCustomItem(elem);
    }
    updateActorList(); // whom he tapped before he last closed the screen is still chosen
}

void ActorTrainingLayer::updateActorList() {
    for (Widget* item : itemList->getItems())
        static_cast<ActorElem*>(item)->setSelected(item->getTag() == training()->clickedHeroIndex);
}

void ActorTrainingLayer::updateSaveBtn() {
    const int clicked = training()->clickedHeroIndex;
    // Saving needs a pick that differs from the general in training. With index 2 in training, a
    // pick of 3 enables the button, while 2 or kNobody disables it.
    setBtnTouchStatus(saveButton, clicked != AcActorTrainingData::kNobody && clicked != training()->selectedHeroIndex);
}

void ActorTrainingLayer::sendSelectRequest() {
    const auto onReply = [this](const Json::Value& result) {
        // The index comes from the reply, not from the local pick, so the screen follows what the
        // server has accepted.
        training()->selectHero(jsonInt(result, "selected"));
        updateSelectActor();
        updateSaveBtn();
    };
    ITools::getInstance()->call("changeSelectedHero",
                                NetForm::ofPlayer().add("id", training()->heroAt(training()->clickedHeroIndex)), this,
                                onReply);
}
