/*
 * Builds a dialog from two table rows, the formation's for its name and the next level's for the
 * price. It only asks: the confirm button reports to the opener and closes, while cancel and a tap
 * outside the panel close without a word to the opener. The panel has to be made before the add
 * functions run, since they all place their parts on it.
 */
#include "screens/general_growth/PvpPopLayer.h"

#include "ui/kit/Kit.h"

namespace {

constexpr float kButtonsY = 58, kButtonShift = 96;
// The value that the opener's RunFunction() receives for a yes.
constexpr int kAgreed = 1;

} // namespace

bool PvpPopLayer::init(int formationLevel, int formationId, EventDelegate* opener) {
    const NetPvpFormation* formation = vxData->m_mPvpFormation[formationId];
    const NetPvpFormationLvUp* step = vxData->m_mFormationLvUp[formationLevel + 1];
    // Without a row for the next level no dialog is made, so the caller has to expect a null
    // result.
    if (!formation || !step || !YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    panel = addPicture(this, "img_ui/actor_info/bg51.png", uiScreenCentre());
    addPicture(panel, "img_ui/pvp/sub_interface/force_editor/text_4.png",
               {middleOf(panel).x, panel->getContentSize().height - 28}, kAtTop);
    addQuestion(formation->name, formationLevel + 1);
    // In consume, entry 0 holds the goods id and its amount; the second number of entry 1 is the
    // silver.
    addMaterial(step->consume[0][0], step->consume[0][1]);
    addButtons(step->consume[1][1], opener);
    closeOnTapOutside(this, panel, [this] {
        PlayEffect(kClickSound);
        removeFromParent();
    });
    return true;
}

void PvpPopLayer::addQuestion(const std::string& formationName, int nextLevel) {
    constexpr float kGap = 1;
    Label* words[] = {makeLabel(LL("shengji"), {.size = 20}),
                      makeLabel(formationName, {.size = 20, .color = {255, 255, 166}}),
                      makeLabel(Fmt(LL("shengjizhenxing"), nextLevel), {.size = 20})};
    // Starts one gap below zero, because the loop adds a gap for every word and there is one fewer
    // between them. Widths of 40, 80 and 60 give 182.
    float width = -kGap;
    for (const Label* word : words) width += word->getContentSize().width + kGap;
    float x = middleOf(panel).x - width / 2;
    for (Label* word : words) {
        // Only the drawn position is rounded to whole units; x keeps its fraction, so the rounding
        // does not add up from word to word.
        uiAdd(panel, word, {std::floor(x), panel->getContentSize().height - 94}, kAtLeft);
        x += word->getContentSize().width + kGap;
    }
}

void PvpPopLayer::addMaterial(int goodsId, int amount) {
    Sprite* box = addPicture(panel, "img_ui/actor_info/cont12.png",
                             {middleOf(panel).x, panel->getContentSize().height - 138}, kAtTop);
    uiAdd(box, ITools::getInstance()->getSpriteWithPath(Fmt("img/Items/%d.png", goodsId)), {0, middleOf(box).y})
        ->setScale(0.7f);
    addLabel(box, std::to_string(amount), {.size = 16, .color = {240, 240, 240}}, middleOf(box));
}

void PvpPopLayer::addButtons(int silver, Weak<EventDelegate> opener) {
    const float middle = middleOf(panel).x;
    const ButtonLook cancel{.picture = kBronzeButton, .captionPicture = "img_ui/text/text35.png", .press = Press::tint};
    addButton(panel, "cancel", cancel, {middle - kButtonShift, kButtonsY}, [this] { removeFromParent(); });

    PictureButton* raise = addButton(panel, "confirm", {.picture = "img_ui/button/button12.png", .press = Press::tint},
                                     {middle + kButtonShift, kButtonsY}, [this, opener] {
                                         // Asked for at the press, as the opener may have gone
                                         // since the dialog was made. It is told before the dialog
                                         // removes itself.
                                         if (EventDelegate* listener = opener.get()) listener->RunFunction(kAgreed);
                                         removeFromParent();
                                     });
    const float y = middleOf(raise).y;
    addLabel(raise, LL("qianghua"), {.size = 16}, {30, y});
    addPicture(raise, "img_ui/periphery/icon1.png", {68, y});
    addLabel(raise, std::to_string(silver), {.size = 16}, {116, y});
}
