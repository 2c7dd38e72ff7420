/*
 * Shows a grid of vice generals who may serve a given main general and hands the confirmed pick to
 * the opener. init filters the candidates once, and the cells read that same vector through a
 * pointer, so a list index is also an index into it. A tap merely selects; the button leads
 * through askToAssign to a question, and agreeing to it notifies the delegate and closes the
 * layer.
 */
#include "screens/general_detail/ChooseViceGeneralLayer.h"

#include "screens/general_detail/ViceGeneralPage.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kCell{97, 102};

class ChooseViceGeneralCell : public ListCell {
public:
    using ListCell::init;
    bool init(const std::vector<int>* heroIds) {
        candidates = heroIds;
        const Vec2 middle{kCell.width / 2, kCell.height / 2};
        highlight = addPicture(this, "img_ui/actor_info/select_bg1.png", middle);
        addPicture(this, "img_ui/qianlixing/new/pic_1.png", {middle.x, 30});
        figure = uiAdd(this, Sprite::create(), middle + Vec2(0, 7));
        nameLab = addLabel(this, "", {.size = 16, .color = {255, 255, 166}, .outline = Color4B::BLACK}, {middle.x, 14});
        return true;
    }

    void show(int index) override {
        const int heroId = (*candidates)[index];
        setName(Fmt("candidate%d", heroId));
        showUnitFrame(figure, knownGeneral(heroId)->getActorSImgPath("mov", -1, true), 0);
        nameLab->setString(vxData->m_mDicHero[heroId - 1]->getActorName());
    }
    void showSelected(bool on) override { highlight->setVisible(on); }
    // Narrows the tappable width to the highlight picture plus one unit on either side, so a tap
    // in the gap between two columns selects nothing. The height is not tested here.
    bool takesTap(const Touch* touch) const override {
        return std::abs(convertToNodeSpace(touch->getLocation()).x - kCell.width / 2) <= middleOf(highlight).x + 1;
    }

private:
    const std::vector<int>* candidates = nullptr;
    Sprite* highlight = nullptr;
    Sprite* figure = nullptr;
    Label* nameLab = nullptr;
};

} // namespace

// Walks the player's vice generals and keeps those who pass three tests: a positive mark, no
// current service, and a class id listed in the main general's adjutant set. A main general
// without a class gets an empty list.
std::vector<int> ChooseViceGeneralLayer::candidatesFor(HistoryActor& main) {
    const OccupationType* mainClass = main.getOccupationType();
    if (!mainClass) return {};
    std::vector<int> heroIds;
    for (const auto& [heroId, mark] : history->playerInfo->generalTypeIndex[kViceGeneral]) {
        HistoryActor* vice = knownGeneral(heroId);
        if (mark <= 0 || !vice) continue;
        const OccupationType* jobClass = vice->getOccupationType();
        // Free means that the first servantMap entry holds 0. An empty map counts as not free, and
        // the test for it must come first because begin() could not be read then.
        const bool isFree = !vice->servantMap.empty() && vice->servantMap.begin()->second == 0;
        if (isFree && jobClass && mainClass->adjutant.count(jobClass->cid)) heroIds.push_back(heroId);
    }
    return heroIds;
}

bool ChooseViceGeneralLayer::init(int heroId, int viceSlot, EventDelegate* opener) {
    // The check on actorMap also protects the at() call below, which would throw for an unknown
    // id.
    if (!ListLayer::init() || !history->actorMap.contains(heroId - 1)) return false;
    mainId = heroId;
    slot = viceSlot;
    delegate = opener;
    // Filled before addList, since itemCount() and the cells draw on this vector.
    candidates = candidatesFor(*history->actorMap.at(mainId - 1));

    addChild(LayerColor::create({0, 0, 0, 155}));
    Sprite* panel = addPicture(this, "img_ui/general/pic_2.png", uiScreenCentre());
    const float middle = middleOf(panel).x;
    addLabel(panel, Fmt("%s%s", LL("peizhi"), LL("fujiang")), {.size = 20, .color = {255, 210, 129}, .anchor = kAtTop},
             {middle, panel->getContentSize().height - 14});
    addList(panel, {.view = {390, 200}, .cell = kCell, .columns = 4, .emptyText = "noViceGenerals"}, {10, 70});
    addButton(panel, "assign",
              {.picture = "img_ui/event/_0021_button2.png",
               .caption = LL("peizhi"),
               .text = {.size = 20},
               .captionShift = {3, 0},
               .anchor = kAtBottom},
              {middle, 12}, [this] { askToAssign(); })
        ->getCaption()
        ->setLetterSpacing(6);
    closeOnTapOutside(this, panel);
    return true;
}

ListCell* ChooseViceGeneralLayer::makeCell() { return createRef<ChooseViceGeneralCell>(&candidates); }

void ChooseViceGeneralLayer::askToAssign() {
    // Without a selection the index is kNoItem, which must not reach candidates[] below.
    if (selectedIndex() == kNoItem) return toast(LL("qingxuanzewujiang"));
    using Page = ViceGeneralPage;
    // The question captures this map by value, so the answer carries the pick as it stood when the
    // button was pressed.
    const std::map<int, int> choice{{Page::kMainId, mainId},
                                    {Page::kViceId, candidates[selectedIndex()]},
                                    {Page::kSlot, slot},
                                    {Page::kAssigns, 1}};
    askQuestion(this, LL("peizhifujiangchoose"), [this, choice] {
        // The opener is held weakly and may be gone by the time the player answers; the choice is
        // then dropped, and the layer closes all the same.
        if (EventDelegate* opener = delegate.get()) opener->updateRTDate(choice);
        removeFromParent();
    });
}
