/*
 * Runs the battle's comment bar: a switch, an input box with a colour panel, and the feed that
 * lets comments fly. Comments wait in history->barrageMap, in one queue for each round.
 * callBackSendMess appends the player's own comment and reports it to the server, while
 * barrageUpdate takes the foremost one and hands it to a BarrageLabel. Whether comments are on is
 * not stored separately: the visibility of the write button is the state that both the switch and
 * the feed read.
 */
#include "battle/hud/BarrageLayer.h"

#include "core/ChessFile.h"
#include "data/GameIds.h"
#include "engine/ShowDice.h"
#include "ui/kit/Kit.h"

namespace {

// By number, from 1.
constexpr struct {
    // A colour's number is its index plus one: number 3 is kColors[2] and needs VIP 6.
    Color3B color;
    int vipNeeded;
} kColors[] = {{{255, 255, 255}, 0}, {{0, 255, 0}, 5},     {{3, 224, 222}, 6},  {{180, 94, 254}, 7},
               {{255, 150, 0}, 8},   {{253, 102, 102}, 9}, {{255, 255, 72}, 11}};
constexpr int kColorCount = std::size(kColors);

constexpr int kMostLetters = 60;
constexpr size_t kMostBytes = 200;
constexpr size_t kProbeBytes = 3;
constexpr int kToleratedHits = 2;
constexpr float kFeedSeconds = 1, kPauseSeconds = 1.5f;
constexpr int kCommentZ = 98;
constexpr int kPlainVip = 4, kHighestVip = 12; // above the first a comment is signed, and flies slower
constexpr int kLanes = 10, kLaneHeight = 20;

std::string pictureOf(std::string_view name) { return Fmt("img_ui/war_ui/bulletscreen_%s.png", name); }

// The number must lie between 1 and kColorCount; it is not checked here.
bool isUnlocked(int color) { return history->playerInfo->getVIP() >= kColors[color - 1].vipNeeded; }

} // namespace

// --- the bar ----------------------------------------------------------------------

bool BarrageLayer::init() {
    if (!YxLayer::init()) return false;
    // The handler reads m_writeItem only when pressed, by which time it exists. The write button
    // is made second because its place depends on the width of this one.
    m_toggleItem =
        addButton(this, "commentSwitch", {.picture = pictureOf("btn2"), .press = Press::none, .anchor = kAtBottomLeft},
                  {130, 19}, [this] { switchComments(!m_writeItem->isVisible()); });
    m_writeItem = addButton(this, "writeComment", {.picture = pictureOf("btn3"), .anchor = kAtBottomLeft},
                            {130 + m_toggleItem->getContentSize().width + 22, 25}, [this] {
                                // Each press empties the box, so a draft does not outlast closing
                                // it.
                                m_inputBox->setText("");
                                m_inputBox->setVisible(!m_inputBox->isVisible());
                            });
    // The order matters: the colour panel hangs on the input box, and switchComments touches both
    // of them.
    addInputBox();
    addColorPanel();
    switchComments(false);
    schedule(&BarrageLayer::barrageUpdate, kFeedSeconds);
    return true;
}

void BarrageLayer::addInputBox() {
    constexpr Color4B kGrey{176, 176, 176, 255};
    const TextBoxLook look{.picture = pictureOf("frame2"),
                           .hint = LL("qingshuruxinxi"),
                           .longest = kMostLetters,
                           .color = kGrey,
                           .font = "fonts/FZKTJW.TTF",
                           .align = TextHAlignment::CENTER,
                           .anchor = kAtBottom};
    m_inputBox = addTextBox(this, "commentText", look, {uiScreenCentre().x + 10, 20},
                            [this] { m_inputBox->setPlaceHolder(""); });
    const Size size = m_inputBox->getContentSize();

    addButton(m_inputBox, "commentColors", {.picture = pictureOf("setting"), .anchor = kAtRight},
              {size.width - 16, size.height / 2}, [this] { m_colorPanel->setVisible(!m_colorPanel->isVisible()); });
    addButton(m_inputBox, "sendComment", {.picture = pictureOf("btn4"), .anchor = kAtLeft},
              {size.width + 32, size.height / 2}, [this] { callBackSendMess(); });
}

void BarrageLayer::addColorPanel() {
    m_colorPanel = addPicture(m_inputBox, pictureOf("frame3"), {0, m_inputBox->getContentSize().height}, kAtBottomLeft);
    const float top = m_colorPanel->getContentSize().height;
    Vec2 place(17, top - 16);
    for (int color = 1; color <= kColorCount; ++color) {
        // A locked colour has a picture of its own, chosen when the panel is built. chooseColor
        // asks again at each tap, so it follows the VIP level of that moment.
        const std::string picture = pictureOf(Fmt(isUnlocked(color) ? "%d" : "%d_1", color));
        Node* item =
            addButton(m_colorPanel, Fmt("m_colorItem%d", color - 1), {.picture = picture, .anchor = kAtTopLeft}, place,
                      [this, color] { chooseColor(color); });
        place.x += item->getContentSize().width + 13;
        colorMarks.push_back(addPicture(item, pictureOf("checkbox"), middleOf(item)));
        colorMarks.back()->setVisible(color == history->getCurBarrageColor());
    }
    vipTip = addPicture(m_colorPanel, pictureOf("vipframe"), {263, top}, kAtBottomLeft);
    vipTip->setVisible(false);
    vipText = addLabel(vipTip, "", {.color = {240, 240, 240}}, middleOf(vipTip));
}

void BarrageLayer::switchComments(bool on) {
    m_toggleItem->setPicture(pictureOf(on ? "btn1" : "btn2"));
    // This also starts or stops the feed, which checks the button's visibility. The rest of the
    // method is the same for on and off: the draft is dropped and the box and colour panel are
    // closed.
    m_writeItem->setVisible(on);
    m_inputBox->closeKeyboard();
    m_inputBox->setText("");
    m_inputBox->setVisible(false);
    m_colorPanel->setVisible(false);
}

void BarrageLayer::setBattleShow(int state) {
    // In the own turn kShowSwitch brings back only the switch, and comments stay off until the
    // player presses it. States other than these two change nothing then.
    if (history->turnSide != kOwnCamp || state == kHideAll) {
        switchComments(false);
        m_toggleItem->setVisible(false);
    } else if (state == kShowSwitch) {
        m_toggleItem->setVisible(true);
    }
}

void BarrageLayer::chooseColor(int color) {
    // A locked colour only moves the tip above itself and names the level needed; the colour
    // chosen before stays. For colour 5 the tip goes to 41 * 4 + 17 = 181 and names level 8.
    vipTip->setVisible(!isUnlocked(color));
    if (!isUnlocked(color)) {
        vipTip->setPositionX(static_cast<float>(41 * (color - 1) + 17));
        return vipText->setString(LF("vipkaiqi", kColors[color - 1].vipNeeded));
    }
    history->setCurBarrageColor(color);
    for (int i = 0; i < kColorCount; ++i) colorMarks[static_cast<size_t>(i)]->setVisible(i == color - 1);
}

bool BarrageLayer::onTouchBegan(Touch* touch, Event*) {
    // The whole tree is asked because the panel keeps its own visible flag when the input box that
    // carries it is hidden.
    return m_colorPanel->isVisibleInTree() && isTouched(m_colorPanel, touch);
}

// --- writing ----------------------------------------------------------------------

bool BarrageLayer::isForbidden(const std::string& text) {
    const TextMap& words = vxData->m_mHeroNameForbid;
    int hits = 0;
    // Adding on the left keeps the unsigned sizes from wrapping: a text of two bytes gives 3 <= 2
    // and is not probed at all.
    for (size_t at = 0; at + kProbeBytes <= text.size(); ++at) {
        // ASCII bytes begin no probe, but each byte of a Chinese letter does, so probes also
        // straddle two letters. Two neighbouring letters copied from a blocked word give hits at
        // bytes 0, 1, 2 and 3, which is over the tolerated two, while a single letter gives one
        // hit by itself.
        if (static_cast<unsigned char>(text[at]) < 0x80) continue;
        const std::string_view probe = std::string_view(text).substr(at, kProbeBytes);
        hits += std::any_of(words.begin(), words.end(),
                            [probe](const auto& word) { return word.second.find(probe) != std::string::npos; });
    }
    return hits > kToleratedHits;
}

void BarrageLayer::callBackSendMess() {
    const std::string text = m_inputBox->getText();
    if (text.empty()) return toast(LL("bukeweikong"));
    // Counted in bytes, apart from the input box's own limit: sixty letters of three bytes make
    // 180 and pass, sixty of four make 240 and do not. A refusal leaves the box open with its
    // text, so the player can change it.
    if (text.size() > kMostBytes) return toast(LL("zifuguochang"));
    if (isForbidden(text)) return toast(LL("feifazifu"));

    const int round = history->GetCurRound(), color = history->getCurBarrageColor();
    const PlayerInfo* player = history->playerInfo;
    // The map holds a bare pointer that barrageUpdate later takes over and deletes. The comment
    // joins the end of the queue, behind those still waiting for this round.
    history->barrageMap[round].push_back(new BattleBarrageInfo{player->getName(), player->getVIP(), color, text});
    m_inputBox->setVisible(false);

    NetForm form = NetForm::ofPlayer();
    form.add("warID", history->curWarId).add("string", text).add("color", color).add("round", round);
    // The comment flies for him whatever the server says.
    ITools::getInstance()->call("setBarrage", form, this, [](const Json::Value&) {});
}

// --- flying -----------------------------------------------------------------------

void BarrageLayer::barrageUpdate(float) {
    const auto queue = history->barrageMap.find(history->GetCurRound());
    // While comments are off the queue is left alone, so its comments fly if the bar is switched
    // on again in the same round.
    if (queue == history->barrageMap.end() || queue->second.empty() || !m_writeItem->isVisible() || m_isShowing) return;
    // Takes ownership, so the pointer must leave the queue at once. The comment is deleted at the
    // end of this method, which is possible because BarrageLabel turns it into a label while it is
    // created and keeps no pointer.
    const std::unique_ptr<BattleBarrageInfo> comment(queue->second.front());
    queue->second.erase(queue->second.begin());
    ChessApplication::getInstance()->AddFunctionLayer(BarrageLabel::create(comment.get()), kCommentZ);
    m_isShowing = true;
    // The pause outlasts one tick of the feed: after a start at second 0 the tick at 1 is skipped
    // and the one at 2 starts the next comment.
    scheduleOnce(
        "pause", [this](float) { m_isShowing = false; }, kPauseSeconds);
}

bool BarrageLabel::init(const BattleBarrageInfo& info) {
    if (!Layer::init()) return false;
    const bool isSigned = info.vipLv > kPlainVip;
    // An unknown colour number falls back to the first colour, white.
    const Color3B color = kColors[info.color >= 1 && info.color <= kColorCount ? info.color - 1 : 0].color;
    Label* label = addLabel(this, isSigned ? Fmt("vip%d %s: %s", info.vipLv, info.nickname, info.text) : info.text,
                            {.color = color, .outline = Color4B::BLACK}, {});

    // It begins and ends out of sight, however long it is.
    const float boxWidth = uiPicture(pictureOf("vipcont"))->getContentSize().width;
    // The box picture is only measured here, not shown. It sets the least width, and a signed
    // comment counts 100 points more than its label.
    const float half = std::max(boxWidth, label->getContentSize().width + (isSigned ? 100 : 0)) / 2;
    const Vec2 centre = uiScreenCentre();
    const float lane = centre.y + static_cast<float>(kLaneHeight * showRoll(kLanes));
    // Integer division gives whole seconds: up to VIP 5 it is 5 (58 / 10), from VIP 6 it is 6 (61
    // / 10), from VIP 9 it is 7 (70 / 10). Levels above 12 count as 12.
    const int seconds = (55 + 3 * (std::clamp(info.vipLv, kPlainVip, kHighestVip) - kPlainVip)) / 10;
    label->setPosition(2 * centre.x + half, lane);
    label->runAction(Sequence::create(MoveTo::create(static_cast<float>(seconds), {-half, lane}),
                                      CallFunc::create([this] { removeFromParent(); })));
    return true;
}
