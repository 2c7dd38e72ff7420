/*
 * Wraps the effects table as a page, creating it once in init and handing it the current general
 * and viewing mode at every refresh.
 */
#include "screens/general_detail/EffectsPage.h"

#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_detail/ActorEffectTableView.h"

bool EffectsPage::init() {
    if (!DetailPage::init()) return false;
    table = ActorEffectTableView::create(shown().actorId, &screen, shown().onlyCheck);
    table->setPosition(0, 10);
    addChild(table);
    return true;
}

void EffectsPage::refresh() {
    table->setRecruitPreview(shown().onlyCheck);
    table->updateActorShow(shown().actorId, shown().openMode);
}
