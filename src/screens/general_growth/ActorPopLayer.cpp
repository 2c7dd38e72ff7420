// Placeholder
#include "screens/general_growth/ActorPopLayer.h"

#include "ui/kit/Kit.h"

namespace {

void addPrice(Node* background, const char* icon, int amount, float x) {
    Sprite* cell = addPicture(background, "img_ui/actor_info/cont12.png", {x, 146});
    addPicture(cell, icon, {0, middleOf(cell).y});
    addLabel(cell, std::to_string(amount), {.size = 16}, middleOf(cell));
}

} // namespace

bool ActorPopLayer::init(ActorPopTypeEnum kind, EventDelegate* delegate, std::map<int, int> params) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* background = addPicture(this, "img_ui/actor_info/bg51.png", uiScreenCentre());
    const float middle = middleOf(background).x;
    addPicture(background, "img_ui/text/text99.png", {middle, background->getContentSize().height - 42});
    addLabel(background, LL("sfzfyxfy"), {.size = 20}, {middle, 194});
    if (params[kGoldPrice] > 0) {
        addPrice(background, "img_ui/event/_0004_icon_gold.png", params[kGoldPrice], middle);
    } else {
        addPrice(background, "img_ui/event/_0007_icon_sliver.png", params[kSilverPrice], middle - 95);
        addPrice(background, "img_ui/event/_0002_icon_yuxi.png", params[kJadeSealPrice], middle + 95);
    }
    addButton(background, "cancel",
              {.picture = "img_ui/actor_info/menu_btn27.png", .captionPicture = "img_ui/text/text35.png"},
              {middle - 96, 58}, [this] { removeFromParent(); });
    addButton(background, "confirm",
              {.picture = "img_ui/actor_info/menu_btn28.png", .captionPicture = "img_ui/text/text32.png"},
              {middle + 96, 58}, [this, kind, opener = Weak<EventDelegate>(delegate)] {
                  if (opener.get()) opener.get()->popLayerCallBack(kind, 0);
                  removeFromParent();
              });
    closeOnTapOutside(this, background);
    return true;
}
