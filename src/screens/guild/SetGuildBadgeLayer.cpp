/*
 * Offers the guild badges in a grid and reports the selected one to the opener. Confirming takes
 * one of two paths: with kNoGuild as the current badge it reports at once, otherwise a
 * GuildPopLayer is opened with this layer as its delegate, and RunFunction reports. Both paths end
 * in report, which also closes the layer.
 */
#include "screens/guild/SetGuildBadgeLayer.h"

#include "data/GuildRules.h"
#include "screens/guild/GuildRoom.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr ListLook kGrid{.view = {640, 276}, .cell = {128, 128}, .columns = 5, .selects = true};

class SetGuildBadgeCell : public ListCell {
public:
    bool init() override {
        if (!ListCell::init()) return false;
        Sprite* slot = addPicture(this, "img_ui/guild/guild/sub_interface/cont_1.png",
                                  Vec2(kGrid.cell.width, kGrid.cell.height) / 2);
        icon = addPicture(slot, guildBadgePicture(1), middleOf(slot));
        mark = addPicture(slot, "img_ui/guild/guild/sub_interface/selected.png", middleOf(slot));
        return true;
    }
    void show(int index) override {
        // Badges are numbered from 1 and rows from 0, so index 0 is badge 1; the same shift is
        // made wherever selectedIndex is read.
        setName(Fmt("badge%d", index + 1));
        uiSetPicture(icon, guildBadgePicture(index + 1));
    }
    void showSelected(bool on) override { mark->setVisible(on); }

private:
    Sprite *icon = nullptr, *mark = nullptr;
};

} // namespace

bool SetGuildBadgeLayer::init(EventDelegate* opener, int badgeNow) {
    if (!ListLayer::init()) return false;
    delegate = opener;
    currentBadge = badgeNow;
    Sprite* frame = addGuildDialog(this, "img_ui/guild/guild/sub_interface/frame_2.png",
                                   "img_ui/guild/guild/sub_interface/text_1.png");
    addList(frame, kGrid, {8, 88});
    select(0);
    // The button itself is silent because clickConfirmMenu picks the sound, or plays none when the
    // choice changes nothing.
    const ButtonLook confirm{
        .picture = kRedButton, .captionPicture = "img_ui/text/text14.png", .anchor = kAtBottom, .sound = kSilent};
    addButton(frame, "confirm", confirm, {middleOf(frame).x, 12}, [this] { clickConfirmMenu(); });
    return true;
}

int SetGuildBadgeLayer::itemCount() const { return kGuildBadges; }

ListCell* SetGuildBadgeLayer::makeCell() { return createRef<SetGuildBadgeCell>(); }

void SetGuildBadgeLayer::clickConfirmMenu() {
    // Choosing the badge the guild already has does nothing, and the dialog stays open. kNoGuild
    // is -1 and matches no badge number, so a founder can confirm badge 1 too.
    if (currentBadge == selectedIndex() + 1) return;
    PlayEffect(currentBadge == kNoGuild ? kCloseSound : kClickSound);
    if (currentBadge == kNoGuild) return report();
    openScreen(GuildPopLayer::create(this, ""));
}

void SetGuildBadgeLayer::SetPopLayerElement(Sprite* panel) {
    askForGold(panel, "img_ui/guild/guild/sub_interface/text_2.png", "ghhzxyxh", kGuildBadgePrice);
}

void SetGuildBadgeLayer::RunFunction(int) { report(); }

void SetGuildBadgeLayer::report() {
    // The opener's answer or removeFromParent may drop the last reference to this layer; keep
    // holds it until the function has ended.
    const RefPtr<Node> keep(this);
    if (EventDelegate* opener = delegate) opener->updateRTDate(selectedIndex() + 1);
    removeFromParent();
}
