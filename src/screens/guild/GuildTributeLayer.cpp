/*
 * Lets a member pay one of several tributes and open chests as the guild's vitality grows. The
 * widgets are built once and hidden; each answer with the guild's state goes through loadJson into
 * the fields and from there through updataShow onto the widgets. Taps lead to sendNetRequest, for
 * a tribute only after GuildPopLayer has asked through SetPopLayerElement and RunFunction. Chests
 * and offers are numbered from 1 everywhere but in their arrays. After a payment the hall is told
 * of the new values through the delegate.
 */
#include "screens/guild/GuildTributeLayer.h"

#include "screens/guild/GuildRecordLayer.h"
#include "screens/guild/GuildRoom.h"
#include "screens/guild/GuildTributeBoxLayer.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr float kBarX = 278, kChestStep = 119.6f, kOfferStep = 286;
constexpr Color3B kNumber{241, 246, 155};
constexpr Color4B kNumberEdge{121, 37, 6, 255};

std::string picture(const char* name) { return Fmt("img_ui/guild/tribute/%s.png", name); }

} // namespace

bool GuildTributeLayer::init(const Json::Value& hall, EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    // The hall's level serves until the first answer brings the level of the day.
    guildLevel = jsonLevel(hall, "iLv");
    // Must come before the request, as the answer is written into the labels and buttons made
    // here.
    initElemShow();
    setVisible(false);
    setSwallow(false);
    sendNetRequest(kInfo, {});
    // Paid tributes and opened chests belong to a day, so an open screen has to ask again when a
    // new one begins.
    onNewDay(this, [this] { sendNetRequest(kInfo, {}); });
    return true;
}

// --- building ---------------------------------------------------------------------

void GuildTributeLayer::initElemShow() {
    Sprite* room = addGuildRoom(this, "img_ui/guild/tribute/text_1.png", [this] { removeFromParent(); });
    const Size size = room->getContentSize();
    constexpr float kBarHeight = 50, kPanelHeight = 104, kGap = 20;
    LayerColor* veil = LayerColor::create({0, 0, 0, 180}); // as wide as the screen
    room->addChild(veil);
    veil->setPosition(middleOf(room) - middleOf(veil));
    addVitality(room, size.height - kBarHeight);
    for (int kind = 1; kind <= std::ssize(kGuildTributes); ++kind)
        addOffer(room, kind, size.height - kBarHeight - kPanelHeight - kGap);
    addButton(room, "record",
              {.picture = "img_ui/login/btn1.png", .captionPicture = picture("text_2"), .anchor = kAtBottom},
              {size.width / 2, 14}, [this] { sendNetRequest(kRecord, {}); });
}

void GuildTributeLayer::addVitality(Node* room, float top) {
    Sprite* panel = addPicture(room, picture("cont_1"), {0, top}, kAtTopLeft);
    const float height = panel->getContentSize().height;
    // The texts stay empty here; updataShow fills them once the server has answered.
    activeNumLab = addLabel(panel, "", {.size = 34, .color = kNumber, .outline = kNumberEdge, .anchor = kAtTopLeft},
                            {110, height - 28});
    activeNumLab->setName("activeNumLab");
    Sprite* bar = addPicture(panel, picture("bar_1_1"), {kBarX, height - 72}, kAtTopLeft);
    // Anchored at its left end, so that scaling it in x makes it grow to the right.
    activeBarSp = addPicture(bar, picture("bar_1_2"), {2, middleOf(bar).y}, kAtLeft);
    activeBarSp->setName("activeBarSp");
    for (int number = 1; number <= kDeedChests; ++number) {
        // x counts along the bar. The threshold is a child of the bar and uses it directly, while
        // the button is a child of the panel and needs the bar's own start added: chest 2 is at
        // 239.2 on the bar and at 278 + 239.2 = 517.2 on the panel.
        const float x = kChestStep * static_cast<float>(number);
        Chest& chest = chests[number - 1];
        chest.button = addButton(panel, Fmt("xMenuItem%d", number),
                                 {.picture = picture(Fmt("icon_%d_1", number).c_str()), .anchor = kAtTop},
                                 {kBarX + x, height - 2}, [this, number] { clickTreasureMenu(number); });
        chest.threshold = addLabel(bar, "", {.color = kNumber, .outline = kNumberEdge}, {x, middleOf(bar).y});
    }
    // Only after the loop, since the figures take their places from the finished buttons.
    addBoxArmature(panel);
}

void GuildTributeLayer::addBoxArmature(Node* panel) {
    for (int place = 0; place < kDeedChests; ++place) {
        const PictureButton* button = chests[place].button;
        Armature* light = figures[place].play();
        light->setName(Fmt("boxArmature%d", place));
        light->setVisible(false);
        leaveAtEnd(light);
        // The button hangs from its top edge, so taking off half its height gives its centre,
        // where the figure goes.
        uiAdd(panel, light, button->getPosition() - Vec2(0, middleOf(button).y))->setLocalZOrder(2);
        chests[place].light = light;
    }
}

void GuildTributeLayer::addOffer(Node* room, int kind, float top) {
    const GuildTribute& tribute = kGuildTributes[kind - 1];
    // Kind 2 stands in the middle of the room, kind 1 lies 286 to its left and kind 3 286 to its
    // right.
    const float x = middleOf(room).x + kOfferStep * static_cast<float>(kind - 2);
    Sprite* panel = addPicture(room, picture(Fmt("cont_2_%d", kind).c_str()), {x, top}, kAtTop);
    addLabel(panel, Fmt("x%d", tribute.count), {.size = 14, .color = {255, 209, 89}, .anchor = kAtBottomLeft},
             {160, 86});
    addLabel(panel, LF("gongfengshouyi", tribute.experience, tribute.vitality), {.size = 14, .color = kGuildText},
             {middleOf(panel).x, 70});
    Offer& offer = offers[kind - 1];
    offer.doneMark = addCentred(panel, uiPicture(picture("icon")));
    offer.doneMark->setName(Fmt("completedSp%d", kind));
    offer.doneMark->setVisible(false);

    const bool isGold = tribute.currency == kGold;
    // The button belongs to the room and not to the panel, so its place is worked out from the
    // panel's: the panel hangs from top, and the button's lower edge lies 16 above the panel's.
    offer.button = addButton(room, Fmt("gMenuItem%d", kind),
                             {.picture = "img_ui/activity/activity_border2.png", .anchor = kAtBottom},
                             {x, top + 16 - panel->getContentSize().height}, [this, kind] { clickTributeMenu(kind); });
    const float middle = middleOf(offer.button).y;
    addPicture(offer.button, isGold ? "img_ui/event/_0004_icon_gold.png" : "img_ui/event/_0007_icon_sliver.png",
               {14, middle}, kAtLeft);
    addLabel(offer.button, std::to_string(tribute.price),
             {.size = 20, .color = kGuildText, .outline = Color4B(74, 139, 207, 255)}, {85, middle});
}

// --- what the server tells ----------------------------------------------------------

void GuildTributeLayer::loadJson(const Json::Value& result) {
    // An answer without a level keeps the one already known. The thresholds depend on it, so this
    // must run before updataShow.
    guildLevel = jsonLevel(result, "dayLv", guildLevel);
    vitality = jsonInt(result, "vitalityNum");
    paidKind = jsonInt(result, "tributeType");
    const std::map<int, int> taken = jsonIdSet(jsonMember(result, "vitalityChestArr"));
    const Json::Value& contents = jsonMember(result, "VitalityChestGood");
    for (int number = 1; number <= kDeedChests; ++number) {
        Chest& chest = chests[number - 1];
        chest.isTaken = taken.contains(number);
        // The contents are keyed by the chest's number as text. A goods id that comes again
        // replaces its count, so loading the same answer twice doesn't double anything.
        for (const Json::Value& goods : jsonMember(contents, std::to_string(number).c_str()))
            chest.goods[jsonInt(goods, "goodID")] = jsonInt(goods, "count");
    }
}

// chest counts from 1. The threshold follows the number of members that the guild's level allows,
// not how many it has.
int GuildTributeLayer::thresholdOf(int chest) const { return chestThreshold(chest, guildCapsOf(guildLevel).members); }

void GuildTributeLayer::updataShow() {
    activeNumLab->setString(std::to_string(vitality));
    // Held at 1 or more because it divides below; the caps are zero when the level table is empty.
    const int most = std::max(mostDeeds(guildCapsOf(guildLevel).members), 1);
    // The share of the bar that is filled: 30 of 120 gives 0.25.
    activeBarSp->setScaleX(static_cast<float>(vitality) / static_cast<float>(most));
    for (int number = 1; number <= kDeedChests; ++number) showChest(number);
    for (int kind = 1; kind <= std::ssize(kGuildTributes); ++kind) {
        // With paidKind 0 the buttons show and no mark does. With paidKind 2 the second offer
        // bears the mark and all buttons are gone, as one tribute rules out the others.
        offers[kind - 1].doneMark->setVisible(kind == paidKind);
        offers[kind - 1].button->setVisible(paidKind == 0);
    }
}

// The figure of a chest that waits to be opened stands in the place of its picture.
void GuildTributeLayer::showChest(int number) {
    const Chest& chest = chests[number - 1];
    // Reaching the threshold exactly is enough. A chest already taken is never ready, however high
    // the vitality.
    const bool isReady = !chest.isTaken && vitality >= thresholdOf(number);
    chest.button->setPicture(picture(Fmt("icon_%d_%d", number, chest.isTaken ? 2 : 1).c_str()));
    // Only the face turns transparent. The button itself stays visible, so that a tap on the
    // figure still reaches clickTreasureMenu.
    chest.button->getFace()->setOpacity(isReady ? 0 : 255);
    chest.light->setVisible(isReady);
    chest.threshold->setString(std::to_string(thresholdOf(number)));
}

// --- requests -----------------------------------------------------------------------

void GuildTributeLayer::sendNetRequest(int kind, const Json::Value& data) {
    const auto lookAnew = [this] { sendNetRequest(kInfo, {}); }; // the day may have ended
    // What the callers store as "switch" is sent as "level": the kind of tribute for kPay, the
    // chest's number for kOpenChest. The other requests send ofPlayer and don't use chosen.
    const NetForm ofPlayer = NetForm::ofPlayer(), chosen = NetForm(ofPlayer).add("level", jsonInt(data, "switch"));
    switch (kind) {
    case kInfo:
        // The first answer is what makes the screen appear and take touches; later ones just
        // refresh it. Without the state there is nothing to show, so a failure closes the screen.
        return askGuild("getMyGuildTributeInfo", ofPlayer, this,
                        [this](const Json::Value& result) {
                            loadJson(result);
                            updataShow();
                            setVisible(true);
                            setSwallow(true);
                        },
                        {.tag = "GET_MY_GUILD_TUIBUTE_INFO", .onFailure = [this] { removeFromParent(); }});
    case kPay:
        // A refusal loads the state again instead of closing, so the player sees what holds now.
        // The screen is brought up to date before the hall hears of the payment.
        return askGuild("guildTribute", chosen, this,
                        [this](const Json::Value& result) {
                            takeReward(result);
                            tellHall(result);
                        },
                        {.tag = "GUILD_TRIBUTE", .onFailure = lookAnew});
    case kOpenChest:
        return askGuild("getVitalityChest", chosen, this, [this](const Json::Value& result) { takeReward(result); },
                        {.tag = "GET_VITALITY_CHEST", .onFailure = lookAnew});
    case kRecord:
        // The record opens as a screen of its own and changes nothing here, so its handler needs
        // no this and a failure leaves this screen as it is.
        return askGuild("guildTributeRecord", ofPlayer, this,
                        [](const Json::Value& result) { openScreen(GuildRecordLayer::create(result)); },
                        {.tag = "GET_GUILD_TRIBUTE_RECORD"});
    }
}

// The answer to a payment or a chest is read by loadJson just like that of kInfo, so the bar,
// chests and offers change without a second request.
void GuildTributeLayer::takeReward(const Json::Value& result) {
    loadJson(result);
    updataShow();
    showRewards(result);
    toast(LL("chenggong"), News::good);
}

// The level only counts together with the experience that has led to it.
void GuildTributeLayer::tellHall(const Json::Value& result) {
    if (!delegate) return;
    Json::Value report;
    report["type"] = "updateguildVit";
    report["guildVit"] = jsonMember(result, "guildVit");
    // An answer without a whole number for exp reports the vitality alone, even if it has a level;
    // the hall must therefore expect guildExp and guildLv to be absent.
    if (jsonMember(result, "exp").isInt()) {
        report["guildExp"] = result["exp"];
        if (jsonMember(result, "lv").isInt()) report["guildLv"] = result["lv"];
    }
    delegate->childCallBack(report, nullptr);
}

// --- taps ---------------------------------------------------------------------------

void GuildTributeLayer::clickTributeMenu(int kind) {
    // Kept in a field because the dialog's two callbacks aren't told the kind. It has to be set
    // before the dialog is created, as SetPopLayerElement uses it as an index.
    chosenKind = kind;
    openScreen(GuildPopLayer::create(this, ""));
}

void GuildTributeLayer::SetPopLayerElement(Sprite* panel) {
    const GuildTribute& tribute = kGuildTributes[chosenKind - 1];
    askForPrice(panel, "img_ui/guild/tribute/text_3.png", "gfxyxh",
                tribute.currency == kGold ? "img_ui/title/icon_gold.png" : "img_ui/title/icon_sliver.png",
                tribute.price);
}

void GuildTributeLayer::RunFunction(int answer) {
    constexpr int kConfirmed = 1;
    // Any other answer ends the matter without a request, and the offers stay as they were.
    if (answer != kConfirmed) return;
    Json::Value data;
    data["switch"] = chosenKind;
    sendNetRequest(kPay, data);
}

// The server answers whoever asks for one that he has had.
void GuildTributeLayer::clickTreasureMenu(int number) {
    // Below the threshold the tap only shows the contents that loadJson stored, and nothing is
    // sent. With a threshold of 40, a vitality of 39 opens this view and 40 asks for the chest.
    if (vitality < thresholdOf(number)) return openScreen(GuildTributeBoxLayer::create(chests[number - 1].goods));
    Json::Value data;
    data["switch"] = number;
    sendNetRequest(kOpenChest, data);
}
