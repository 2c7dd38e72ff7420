/*
 * Lays out the profile card with empty nodes first and fills them later. init() builds everything,
 * and initData() must follow: it gathers either the game's own state or the server's record into
 * info and slotGenerals, after which the same code writes both kinds of card. Each slot's tag
 * carries its general and its number from showGeneral() to the touch handlers. A touch is
 * remembered when it begins, forgotten when it turns into a drag, and acted upon when it ends.
 */
#include "screens/login/PlayerLayer.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Lookup.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "platform/JavaCalls.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_growth/FaceLayer.h"
#include "screens/paid_events/VipLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/dialogs/SmallPopLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/RoundFace.h"

namespace {

constexpr Color3B kTitleColor{236, 226, 178}, kBandColor{216, 216, 217};
constexpr Color4B kCopyEdge{16, 44, 110, 255}, kChooseColor{112, 220, 100, 255}, kNobodyColor{240, 92, 76, 255};

// The face's touch area reaches this far below its frame, because the hint label hangs there from
// y -5.
constexpr float kUnderFace = 20; // the hint answers too
// A tag is general * 10 + slot + 1. General 37 in the third slot gives 373; dividing gives back
// 37, the remainder 3. This holds while the slot number has one digit, so kSlots may not grow
// beyond 9.
constexpr int kDigit = 10;       // of a slot's tag, for the slot

// The general at place 0 of another player's record becomes 2990, that at place 1 becomes 2991,
// and so on.
constexpr int kFirstShown = 2990; // generals of the game's own, for others' cards
constexpr int kFirstFrame = 6, kLastFrame = 7;
constexpr float kFrameSeconds = 0.2f;

constexpr int kRosterForCard = 22, kDetailsForCard = 23;

std::string framePicture() { return faceFramePicture(history->playerInfo->getFaceCircleID()); }

// Node space starts at the node's lower left corner, so the strip below it has negative y. With
// below = 20 the area runs from -20 up to the node's height.
bool isOn(const Node* node, const Touch* touch, float below = 0) {
    const Size size = node->getContentSize();
    return Rect(0, -below, size.width, size.height + below).containsPoint(node->convertTouchToNodeSpace(touch));
}

// How he stands on the battle map.
Sprite* figureOf(HistoryActor& general) {
    Texture2D* sheet =
        ITools::getInstance()->getTextureWithPath(Fmt("img/UnitS/%d_1_spc.png", general.getHistoryImageFight(true)));
    // The sheet is one column of square frames, so its width is also the height of a frame. On a
    // sheet 64 wide, frame 6 starts at 384 and frame 7 at 448.
    const float size = sheet->getContentSize().width;
    Animation* steps = Animation::create();
    for (int frame = kFirstFrame; frame <= kLastFrame; ++frame)
        steps->addSpriteFrame(
            SpriteFrame::createWithTexture(sheet, Rect(0, static_cast<float>(frame) * size, size, size)));
    steps->setDelayPerUnit(kFrameSeconds);
    // The sprite starts without a picture and gets one from the running animation. Its size is
    // therefore not known yet, and showGeneral() places it by its lower left corner, which doesn't
    // depend on the size.
    Sprite* figure = Sprite::create();
    figure->runAction(RepeatForever::create(Animate::create(steps)));
    return figure;
}

} // namespace

bool PlayerLayer::init(EventDelegate* delegate, int wanted) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    // Has to be set before initShow(), since the building steps ask for the mode, for instance to
    // show the hint or to word the empty slots.
    mode = wanted;
    initShow();
    return true;
}

// --- building -------------------------------------------------------------

void PlayerLayer::initShow() {
    addChild(LayerColor::create(kDialogVeil));
    // Comes before the other steps, because all of them hang their nodes on the card.
    card = addPicture(this, "img_ui/actor_info/new/frame_1.png", uiScreenCentre());
    addTitle();
    addFace();
    addLines();
    addGuild();
    addSlots();
    addService();
}

void PlayerLayer::addTitle() {
    const Size size = card->getContentSize();
    addLabel(card, LL("grxx"), {.size = 24, .color = kTitleColor, .outline = Color4B::BLACK},
             {size.width / 2, size.height - 29});
    addPicture(card, "img_ui/actor_info/line2.png", {size.width / 2, size.height - 60})->setScaleX(2.6f);
    addButton(card, "close", {.picture = "img_ui/button/button9.png", .press = Press::tint, .sound = kCloseSound},
              {size.width - 25, size.height - 25}, [this] { callBackClose(); });
    addLabel(card, LL("djwjckxxxx"), {.size = 16, .color = kTitleColor, .outline = Color4B::BLACK},
             {size.width / 2, 25});
}

void PlayerLayer::addFace() {
    faceFrame = addPicture(card, framePicture(), {58, card->getContentSize().height - 76}, kAtTopLeft);
    Label* hint =
        addLabel(faceFrame, LL("ghtx"), {.size = 14, .anchor = kAtTop}, {faceFrame->getContentSize().width / 2, -5});
    // Only the own face answers a tap, so only there is the player told of it.
    hint->setVisible(mode == kOwnCard);

    face = addRoundFace(faceFrame, {.middle = {41, 40}});
    // Stays hidden until upDateBaseShow() finds a face id of at least 1.
    face->setVisible(false);
}

void PlayerLayer::addLines() {
    const Size size = card->getContentSize();
    const bool hasCode = !history->playerInfo->getuniqueCode().empty();
    float fromTop = 70;
    // The rows lie 30 apart: name at 70 from the top, server at 100, level at 130, code at 160.
    for (const Info line : {kName, kServer, kLevel, kCode}) {
        Sprite* box = addPicture(card, "img_ui/face/faceBox2.png", {160, size.height - fromTop}, kAtTopLeft);
        lines[line] = addLabel(box, "", {.size = 18, .anchor = kAtLeft}, {20, box->getContentSize().height / 2});
        // The code's row is built even if it stays hidden, because upDateBaseShow() writes to its
        // label without asking. Without the label, the map would yield a null pointer there.
        box->setVisible(line != kCode || hasCode);
        fromTop += 30;
    }
    const ButtonLook copy{.picture = "img_ui/actor_info/cont11.png",
                          .caption = LL("wym2"),
                          .text = {.outline = kCopyEdge},
                          .press = Press::tint};
    addButton(card, "copy", copy, {440, size.height - 170}, [this] { callBackCopy(); })->setVisible(hasCode);
    vipBadge = addPicture(card, "img_ui/face/vipBg.png", {size.width - 100, size.height - 100});
}

void PlayerLayer::addGuild() {
    const Size size = card->getContentSize();
    auto* band = Scale9Sprite::create(getRespath("img_ui/face/mid.png", 0, 1), Rect(200, 20, 100, 30));
    band->setContentSize({size.width - 8, 88});
    uiAdd(card, band, {size.width / 2, size.height / 2 - 10});
    const Vec2 middle = middleOf(band);
    lines[kPower] = addLabel(band, "", {.size = 18, .color = kBandColor, .anchor = kAtLeft}, middle + Vec2(30, 20));
    lines[kGuild] = addLabel(band, "", {.size = 18, .color = kBandColor, .anchor = kAtLeft}, {150, middle.y + 20});
    const Label* caption = addLabel(band, Fmt("%s:", LL("juntuanqi")),
                                    {.size = 18, .color = kBandColor, .anchor = kAtLeft}, {150, middle.y - 20});
    // The caption's width depends on the language, so the badge is placed by where the caption
    // ends. A caption 60 wide starting at 150 ends at 210, and the badge starts at 222.
    const float end = caption->getPositionX() + caption->getContentSize().width;
    guildBadge = addPicture(band, "img_ui/main/icon1.png", {end + 12, middle.y - 20}, kAtLeft);
    guildBadge->setScale(0.5f);
}

void PlayerLayer::addSlots() {
    // This picture is only measured, never added.
    const Size size = uiPicture("img_ui/actor_info/select_bg1.png")->getContentSize();
    for (int slot = 0; slot < kSlots; ++slot) {
        slots[slot] = Sprite::create();
        // A slot has no picture of its own. It needs an explicit size, since isOn() tests touches
        // against the content size.
        slots[slot]->setContentSize(size);
        // The centres lie at 160, 262, 364, 466 and 568.
        uiAdd(card, slots[slot], {160 + 102 * static_cast<float>(slot), 90});
        stands[slot] = addPicture(slots[slot], "img_ui/actor_info/icon_2.png", {size.width / 2, 10}, kAtBottom);
    }
    // Shows every slot as free until the data come, and gives it a tag at once, so that a tap
    // before initData() already finds a valid one.
    connectingCallBack({});
}

void PlayerLayer::addService() {
    const FunctionIsOpen* service = vxData->m_mFunctionIsOpen["kefu"];
    // A missing entry counts as open. The button is left out only if the entry says 0, or on the
    // Mi channel.
    if ((service && service->isopen == 0) || funConst->MiChannel) return;
    addButton(card, "service",
              {.caption = LL("lxkf"), .text = {.size = 14}, .press = Press::tint, .anchor = kAtBottomRight},
              {card->getContentSize().width - 10, 10}, [this] { callBackService(); });
}

// --- filling --------------------------------------------------------------

void PlayerLayer::initData(Json::Value data) {
    // The own card ignores data. Both branches fill the same info and slotGenerals, so the drawing
    // below needn't know where they came from.
    if (mode == kOwnCard)
        takeOwnRecord();
    else
        takeRecord(data);
    upDateBaseShow();
    connectingCallBack(slotGenerals);
}

void PlayerLayer::takeOwnRecord() {
    const PlayerInfo& player = *history->playerInfo;
    const ServerTool* servers = ServerTool::getInstance();
    info[kFace] = std::to_string(player.getFaceID());
    info[kName] = player.getName();
    info[kLevel] = std::to_string(history->getMasterLv());
    info[kServer] = servers->getServerNameById(servers->getCurServer());
    info[kVip] = std::to_string(player.getVIP());
    info[kPower] = std::to_string(history->getTotalCE());
    // A player without a guild gets a translated word instead of a blank.
    info[kGuild] = history->getCurGuildName().empty() ? LL("kong") : history->getCurGuildName();
    info[kBadge] = std::to_string(history->getGuildBadge());
    info[kCode] = player.getuniqueCode();
    // Slots holding 0 or less are not taken over, and showGeneral() then treats them as free.
    for (const auto& [slot, general] : player.fiveHeroesMap)
        if (general > 0) slotGenerals[slot] = general;
}

// What has another type than usual is left out.
void PlayerLayer::takeRecord(const Json::Value& data) {
    // A missing number leaves its text empty. For face and badge, upDateBaseShow() reads that as 0
    // and hides the picture.
    const auto takeNumber = [this](Info which, const Json::Value& value) {
        if (value.isInt()) info[which] = std::to_string(value.asInt());
    };
    takeNumber(kFace, jsonMember(jsonMember(data, "IDCard"), "faceID"));
    takeNumber(kLevel, jsonMember(data, "lv"));
    takeNumber(kPower, jsonMember(data, "ce"));
    takeNumber(kBadge, jsonMember(data, "badge"));
    info[kName] = jsonText(data, "nickname");
    info[kServer] = jsonText(data, "areaname");
    info[kVip] = jsonText(data, "vip");
    info[kGuild] = jsonText(data, "unionName");

    const Json::Value& heroes = jsonMember(data, "heroes");
    // Without a list of heroes the texts are still taken, and the slots simply stay free.
    if (!heroes.isArray()) return;
    std::map<int, int> places, shown;
    // The map's size serves as the next place, so an entry without a whole-number id leaves no
    // gap. Ids 12, none, 40 give place 0 to 12 and place 1 to 40.
    for (const Json::Value& hero : heroes)
        if (const Json::Value& id = jsonMember(hero, "heroID"); id.isInt()) places.emplace(places.size(), id.asInt());
    vxData->initPvpActorDicData(places);
    // Both maps get the same number: slotGenerals by place, for drawing, and shown by hero id, for
    // matching the record's heroes. With the ids 12 and 40, shown becomes 12 to 2990 and 40 to
    // 2991.
    for (const auto& [place, heroId] : places) slotGenerals[place] = shown[heroId] = kFirstShown + place;
    history->initShowActorData(shown, data);
}

void PlayerLayer::upDateBaseShow() {
    // The form takes the translated caption first and the value second. All values are texts
    // already, even the numbers, hence %s throughout: level "12" ends in "Lv.12".
    const auto say = [this](Info which, const char* caption, const char* form) {
        lines[which]->setString(Fmt(form, LL(caption), info[which]));
    };
    say(kName, "nicheng", "%s:  %s");
    say(kServer, "fuwuqi", "%s:  %s");
    say(kLevel, "jzdj", "%s:  Lv.%s");
    say(kCode, "wym", "%s:  %s");
    say(kPower, "zhandouli", "%s: %s");
    say(kGuild, "juntuanming", "%s: %s");
    showVip();

    // atoi() turns an empty text into 0, so a missing id hides its picture instead of asking for
    // one numbered 0.
    const int faceId = std::atoi(info[kFace].c_str()), badge = std::atoi(info[kBadge].c_str());
    face->setVisible(faceId >= 1);
    if (faceId >= 1) showRoundFace(face, faceId);
    guildBadge->setVisible(badge >= 1);
    if (badge >= 1) uiSetPicture(guildBadge, Fmt("img_ui/guild/guild_icon/guild_icon%d.png", badge));
}

void PlayerLayer::showVip() {
    const int level = std::atoi(info[kVip].c_str());
    const float middle = vipBadge->getContentSize().height / 2;
    // The digits are children of the badge; without this, a second call would draw over the old
    // ones.
    vipBadge->removeAllChildren();
    addPicture(vipBadge, "img_ui/face/vip.png", {0, 0}, kAtBottomLeft);
    const auto addDigit = [this, middle](int digit, float x) {
        Sprite* picture = uiPicture(Fmt("img_ui/num/vip2_%d.png", digit));
        uiAdd(vipBadge, picture, {x, middle})->setScale(0.5f);
        return picture->getContentSize().width;
    };
    // Counts on levels from 0 to 99. Level 12 draws 1 at x 44 and 2 at the ones place; level 7
    // draws only the latter.
    if (level > 9) addDigit(level / 10, 44);
    // Measured on the picture of 0, so that the ones place stays the same whichever digit stands
    // there.
    const float width = uiPicture("img_ui/num/vip2_0.png")->getContentSize().width;
    addDigit(level % 10, width / 2 + 46);
}

void PlayerLayer::connectingCallBack(std::map<int, int> generals) {
    // Goes through all slots and not through the map, so that a slot missing from the map is
    // cleared. slotGenerals itself is not changed here.
    for (int slot = 0; slot < kSlots; ++slot) showGeneral(slot, entryOf(generals, slot));
}

// 0: nobody.
void PlayerLayer::showGeneral(int slot, int general) {
    Sprite* stand = stands[slot];
    const Size size = stand->getContentSize();
    stand->removeAllChildren();
    // Set before the early returns below, so that a free slot has a tag too. The third one gets 3,
    // which reads back as general 0, slot 3, and on the own card still opens the roster.
    slots[slot]->setTag(general * kDigit + slot + 1);
    if (general == 0) {
        const bool isOwn = mode == kOwnCard;
        Label* text = makeLabel(LL(isOwn ? "gjslchoosebody" : "gjslkillnobody"), {.size = 18, .width = 38});
        text->setTextColor(isOwn ? kChooseColor : kNobodyColor);
        uiAdd(stand, text, {size.width / 2, size.height}, kAtBottom);
        return;
    }
    // Generals count from 1 here and from 0 in the map: general 37 has the key 36. One that isn't
    // found leaves the stand bare but keeps its tag.
    const auto found = history->actorMap.find(general - 1);
    if (found == history->actorMap.end()) return;
    uiAdd(stand, figureOf(*found->second), {size.width / 2 - 40, size.height / 2 - 10}, kAtBottomLeft);
}

void PlayerLayer::updateState() {
    // Reads the player's state afresh, not info, which still holds the face from the last
    // initData().
    showRoundFace(face, history->playerInfo->getFaceID());
    uiSetPicture(faceFrame, framePicture());
    if (opener) opener->updateState();
}

// --- what the player taps -------------------------------------------------

bool PlayerLayer::onTouchBegan(Touch* touch, Event*) {
    pressed = pressedSlot = kNothing;
    // On another's card neither face nor badge is tested, so the touch goes straight on to the
    // slots.
    if (mode == kOwnCard && isOn(faceFrame, touch, kUnderFace))
        pressed = kFaceFrame;
    else if (mode == kOwnCard && isOn(vipBadge, touch))
        pressed = kVipBadge;
    if (pressed != kNothing) return true;
    const auto* found =
        std::find_if(std::begin(slots), std::end(slots), [touch](Sprite* slot) { return isOn(slot, touch); });
    // Keeps the tag and not the index, so the general is the one shown when the touch began.
    if (found != std::end(slots)) pressedSlot = (*found)->getTag();
    // The touch is claimed even if it hit nothing; otherwise its later events would not arrive.
    return true;
}

void PlayerLayer::onTouchMoved(Touch* touch, Event*) {
    // Moving back doesn't restore the press.
    if (isDragged(touch)) pressed = pressedSlot = kNothing;
}

void PlayerLayer::onTouchEnded(Touch*, Event*) {
    if (pressed == kFaceFrame) return openScreen(FaceLayer::create(this));
    if (pressed == kVipBadge) return openScreen(VipLayer::create());
    if (pressedSlot == kNothing) return;
    const int general = pressedSlot / kDigit, slot = pressedSlot % kDigit;
    // On the own card a free slot opens the roster as well, to fill it. On another's card only an
    // occupied slot has something to show.
    if (mode == kOwnCard)
        openRoster(general, slot);
    else if (general > 0)
        openScreen(ActorDetailsLayer::create(general, nullptr, {}, false, kDetailsForCard));
}

void PlayerLayer::openRoster(int general, int slot) {
    ActorListLayer* roster = ActorListLayer::create(kRosterForCard, false, 0);
    openScreen(roster);
    roster->setEventDelegate(this);
    // The slot is passed as counted from 1, just as the tag holds it.
    roster->setCurTeamListHeroId(general, slot);
}

void PlayerLayer::callBackClose() { removeFromParent(); }

void PlayerLayer::callBackCopy() { copyToClipboard(history->playerInfo->getuniqueCode()); }

void PlayerLayer::callBackService() {
    SmallPopLayer* panel = SmallPopLayer::create();
    panel->setLabel(LL("lxkfqq"), LL("lxkfsj"));
    openScreen(panel);
}
