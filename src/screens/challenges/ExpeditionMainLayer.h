#pragma once

#include "core/YxLayer.h"

// The expedition's two rounds, of which the server names one as open. Opening the screen also takes
// over the wounds that the generals carry. After a battle it stands without its panel behind the
// screen that the battle returns to, which removes it.
class ExpeditionMainLayer : public YxLayer {
public:
    static constexpr const char* kHiddenName = "parentLaayerByNext";
    static void removeHidden();

    // Of the reply to "getMyNounInfo".
    static ExpeditionMainLayer* create(Json::Value result, bool showPanel) {
        return createRef<ExpeditionMainLayer>(std::move(result), showPanel);
    }
    const char* className() const override { return "ExpeditionMainLayer"; }
    using YxLayer::init;
    bool init(Json::Value result, bool showPanel);
    void onTouchEnded(Touch*, Event*) override;

private:
    static void initData(const Json::Value& result);
    void addCard(int round, bool isOpen);

    Sprite* panel = nullptr;
};
