/*
 * Plays a conversation as a list of speeches, shown on one of two sides that are built once and
 * reused. init() parses the script into entries, builds the sides and shows the opening. From then
 * on each tap first turns a page, then moves to the speaker's next line, then to the next entry,
 * and finally closes the window. The pointer speaking marks the side whose text a tap acts on, and
 * it is set whenever a line is shown.
 */
#include "script/scenes/ActorTalkLayer.h"

#include "script/Forces.h"
#include "script/scenes/RedeScreen.h"
#include "ui/kit/Kit.h"
#include "ui/kit/PagedText.h"

namespace {

constexpr Size kSpeechWindow{372, 72};
constexpr int kLineHeight = 24;
constexpr float kSpeechBottom = 5, kBoxBottom = 8, kFaceBottom = 110;
constexpr Vec2 kLeftName{161, 101}, kRightName{435, 101};

// An unknown name is the first general's.
int actorIdOfName(std::string_view name) {
    for (const auto& [actorId, hero] : vxData->m_mDicHero)
        if (actorId != 0 && hero && hero->name == name) return actorId;
    return 0;
}

} // namespace

// The order matters: the backdrop is added before the pictures so that it lies under them, and
// showOpening() needs both the parsed entries and the finished sides.
bool ActorTalkLayer::init(std::string script, RedeScreen* scene) {
    if (!YxLayer::init()) return false;
    storyScene = scene;
    GenerateTalkList(script.c_str());
    addBackdrop();
    leftSide = buildSide(true);
    rightSide = buildSide(false);
    showOpening();
    return true;
}

void ActorTalkChildLayer::addBackdrop() { addChild(LayerColor::create(kDialogVeil)); }

// The two faces meet at the middle of the screen, the left one with its right edge there.
// Everything starts hidden until someone speaks. Name and text are children of the box, so hiding
// the box hides them too.
ActorTalkElem ActorTalkLayer::buildSide(bool isLeft) {
    const float middle = std::floor(uiScreenCentre().x);
    Sprite* const face =
        addPicture(this, "new_ui/hyaline/440.png", {middle, kFaceBottom}, isLeft ? kAtBottomRight : kAtBottomLeft);
    Sprite* const box = addPicture(this, "new_ui/battle/dialog_bg.png", {middle, kBoxBottom}, kAtBottom);
    // Keeps the box in front of both faces.
    box->setLocalZOrder(1);
    for (Sprite* const picture : {face, box}) {
        picture->setFlippedX(!isLeft);
        picture->setVisible(false);
    }
    Label* const name = addLabel(box, "", {.color = Color3B::BLACK}, isLeft ? kLeftName : kRightName);
    const Vec2 corner{std::floor(middleOf(box).x - kSpeechWindow.width / 2), kSpeechBottom};
    return {face, box, name, uiAdd(box, PagedText::create(kSpeechWindow, kLineHeight), corner, kAtBottomLeft)};
}

// --- the speeches -----------------------------------------------------------------

void ActorTalkLayer::addInfo(int actorId, int direction, std::map<int, std::string> lines) {
    // Lines are looked up by number, so their keys must run from 0 without gaps.
    entries.push_back({actorId, direction, std::move(lines)});
}

// Empty text still adds an entry, but one without lines, which the next nextTalk() leaves behind.
void ActorTalkLayer::GenerateTalkList(const char* text, int actorId) {
    addInfo(actorId, ActorTalkInfo::kLeft, {});
    if (*text) entries.back().lines[0] = text;
}

// A script without '&' is one speech by actor 0. Otherwise the text before the first '&' is
// dropped, and "&A|2", "Hi", "&B|1", "Yo" on four lines become A on the right saying "Hi" and B on
// the left saying "Yo". Either way at least one entry is added, which showOpening() relies on.
void ActorTalkLayer::GenerateTalkList(const char* script) {
    std::string_view rest = script;
    if (rest.find('&') == rest.npos) return GenerateTalkList(script, 0);
    rest.remove_prefix(rest.find('&'));
    std::string separator = "\n";
    while (!rest.empty()) {
        // Some scripts spell their line breaks out.
        if (rest.find('\n') == rest.npos) separator = "\\n";
        // An '&' starts a new speech only right after a line break, so one inside a sentence stays
        // text.
        const std::string_view entry = rest.substr(0, rest.find(separator + '&'));
        // The last entry has no separator after it, and removing more than is left would be
        // undefined.
        rest.remove_prefix(std::min(entry.size() + separator.size(), rest.size()));

        const size_t headerEnd = entry.find(separator);
        const std::string header(entry.substr(0, headerEnd).substr(1));
        const size_t bar = header.find('|');
        // Without a bar the whole header is the name and the direction is 0, which counts as the
        // right side.
        addInfo(actorIdOfName(header.substr(0, bar)), bar == header.npos ? 0 : std::atoi(&header[bar + 1]), {});
        if (headerEnd != entry.npos) entries.back().lines[0] = entry.substr(headerEnd + separator.size());
    }
}

// --- showing them -----------------------------------------------------------------

// The first speaker, and in grey the first who will answer from the other side.
void ActorTalkLayer::showOpening() {
    startSpeech(entries.front());
    const int otherSide = entries.front().isOnLeft() ? ActorTalkInfo::kRight : ActorTalkInfo::kLeft;
    const auto listener = std::find_if(entries.begin(), entries.end(), [otherSide](const ActorTalkInfo& entry) {
        return entry.DIRECTION == otherSide;
    });
    if (listener == entries.end()) return;
    // Must follow startSpeech(), which hides the other side, and the grey must follow
    // showGeneral(), which resets the colour to white.
    showGeneral(*listener);
    sideOf(*listener).MIMG->setColor(Color3B::GRAY);
}

void ActorTalkLayer::showGeneral(const ActorTalkInfo& entry) {
    ActorTalkElem& side = sideOf(entry);
    HistoryActor* const general = scriptGeneral(entry.MACTORID);
    side.MIMG->setVisible(general != nullptr);
    side.MIMG->setColor(Color3B::WHITE);
    // The same general as before on this side keeps his name and picture. The initial -1 makes the
    // first one load.
    if (std::exchange(side.MACTORID, entry.MACTORID) == entry.MACTORID) return;
    side.MNAME->setString(general ? vxData->m_mDicHero[entry.MACTORID]->getActorName() : "");
    if (general) uiSetTexture(side.MIMG, ITools::getInstance()->getTextureWithPath(general->getBigFacePath()));
}

// A missing line shows as empty text, and the counter still moves on.
void ActorTalkLayer::showNextLine(ActorTalkInfo& entry) {
    const auto line = entry.lines.find(entry.nextLine++);
    speaking = &sideOf(entry);
    speaking->MTALKSTR->setText(line == entry.lines.end() ? "" : line->second);
}

void ActorTalkLayer::startSpeech(ActorTalkInfo& entry) {
    showGeneral(entry);
    showNextLine(entry);
    // showNextLine() has just pointed speaking at this entry's side.
    speaking->MSTRBG->setVisible(true);
    const ActorTalkElem& silent = entry.isOnLeft() ? rightSide : leftSide;
    silent.MIMG->setVisible(false);
    silent.MSTRBG->setVisible(false);
}

void ActorTalkLayer::nextTalk() {
    ActorTalkInfo& entry = entries[current];
    // nextLine is already the number of the line to come, so with two lines it is 1 after the
    // first and 2 when the speech is over.
    if (entry.nextLine < std::ssize(entry.lines))
        showNextLine(entry);
    else if (current + 1 < entries.size())
        startSpeech(entries[++current]);
    else
        RemoveThis();
}

bool ActorTalkLayer::onTouchBegan(Touch*, Event*) {
    if (!speaking->MTALKSTR->turnPage()) nextTalk();
    return true;
}

void ActorTalkLayer::RemoveThis() {
    // A second tap must not release the story from the window that it has opened meanwhile.
    if (std::exchange(isClosing, true)) return;
    if (storyScene) storyScene->ChildCloseLayer(0);
    // The action runs on a later step, so the layer still exists while the listeners of the event
    // are called.
    runAction(RemoveSelf::create());
    std::string name = className();
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(closeEvent(), &name);
}
