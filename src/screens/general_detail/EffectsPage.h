#pragma once

#include "screens/general_detail/DetailPage.h"

class ActorEffectTableView;

// The special effects that a general carries.
class EffectsPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    bool init() override;
    void refresh() override;

private:
    ActorEffectTableView* table = nullptr;
};
