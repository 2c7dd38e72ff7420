#include "screens/city_war/CityWarNotice.h"

#include "net/GetNetDateTool.h"
#include "screens/city_war/CityData.h"
#include "ui/kit/Kit.h"

Sprite* addCityWarNotice(Node* screen, const CityWarNotice& look, std::function<void()> confirmed) {
    screen->addChild(LayerColor::create({0, 0, 0, look.veil}));
    Sprite* panel = addPicture(screen, cityWarPicture("pannel_1"), uiScreenCentre());
    panel->setCascadeOpacityEnabled(true);
    addPicture(panel, cityWarPicture(look.title), {325, panel->getContentSize().height - 37});
    ButtonLook button{.picture = cityWarPicture("btn_1"),
                      .caption = LL(look.cancel),
                      .text = look.captions,
                      .captionShift = {look.captions.spacing / 2, 0},
                      .sound = kSilent};
    addButton(panel, "close", button, look.cancelPlace, [screen] { screen->removeFromParent(); });
    button.picture = cityWarPicture("btn_2");
    button.caption = LL(look.confirm);
    addButton(panel, "confirm", button, look.confirmPlace, [screen, confirmed = std::move(confirmed)] {
        const auto follow = confirmed; // goes with the screen
        screen->removeFromParent();
        if (follow) follow();
    });
    return panel;
}

void requestCityWarMap() { GetNetDateTool::getInstance()->sendDataWithGametoken("getMyCityInfo"); }
