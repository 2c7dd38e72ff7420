/*
 * Shows the event's fallen heroes in a grid and brings the picked one back after a question. The
 * ids are copied from the shared event record into a list of their own, from which the cells and
 * the taps read. A reply to the revival updates the record first, then the game's state for the
 * next battle, and last this copy and the grid.
 */
#include "screens/event_wars/ActivitiesReliveHeroLayer.h"

#include "model/PlayerInfo.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"
#include "ui/kit/RoundFace.h"

namespace {

constexpr Size kView{496, 280}, kCell{99, 100};
constexpr int kColumns = 5, kPrice = 1000;

class FallenCell : public ListCell {
public:
    using ListCell::init;
    // The cell keeps a plain pointer to its owner and asks it for the hero on each show, so it
    // stores no id that could go stale.
    bool init(const ActivitiesReliveHeroLayer* owner) {
        list = owner;
        Sprite* frame = addPicture(this, faceFramePicture(history->playerInfo->getFaceCircleID()),
                                   {kCell.width / 2, kCell.height / 2});
        face = addRoundFace(frame, {});
        mark = addCentred(frame, uiPicture("img_ui/face/faceSelected_1.png"));
        return true;
    }
    void show(int index) override {
        // Hero ids count from 1 and the table from 0, so hero 12 stands at 11. An empty entry
        // hides the face.
        const ActorAttr* hero = vxData->m_mDicHero[list->heroAt(index) - 1];
        setName(Fmt("fallen%d", list->heroAt(index)));
        face->setVisible(hero != nullptr);
        if (hero) showRoundFace(face, hero->face + 1);
    }
    void showSelected(bool on) override { mark->setVisible(on); }

private:
    const ActivitiesReliveHeroLayer* list = nullptr;
    Sprite* face = nullptr;
    Sprite* mark = nullptr;
};

} // namespace

bool ActivitiesReliveHeroLayer::init(const EventWarRecord& event) {
    if (!ListLayer::init()) return false;
    warData = event;
    // Comes before addList, since the item count and the cells read from fallen.
    initData();
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, "img_ui/actor_info/new/frame_1.png", uiScreenCentre());
    panel->setScale(0.8f);
    const auto [width, height] = panel->getContentSize();
    addLabel(panel, LL("xuanzeyigewujiangfuhuo"), {.size = 24, .color = {236, 226, 178}, .outline = Color4B::BLACK},
             {width / 2, height - 29});
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .press = Press::tint, .sound = kCloseSound},
              {width - 30, height - 29}, [this] { removeFromParent(); });
    addList(this,
            {.view = kView, .cell = kCell, .columns = kColumns, .selects = true, .emptyText = "meiyouzhenwangwujiang"},
            uiScreenCentre() - Vec2(kView.width / 2, kView.height / 2 + 22));
    return true;
}

// Also runs after a revival, hence the clearing. The ids come out in ascending order, as the map
// keeps them.
void ActivitiesReliveHeroLayer::initData() {
    fallen.clear();
    for (const auto& [heroId, _] : warData->heroDie) fallen.push_back(heroId);
}

ListCell* ActivitiesReliveHeroLayer::makeCell() { return createRef<FallenCell>(this); }

void ActivitiesReliveHeroLayer::itemTapped(int index) {
    // The id is taken at the tap and not the index, so a refilled list cannot turn the answer to
    // another hero. The price appears only in the question; the call does not send it.
    askQuestion(this, "", [this, heroId = fallen[index]] {
        revive(heroId);
    })->addGoodImg(LL("sfxzxhcz3"), kGold, kPrice);
}

void ActivitiesReliveHeroLayer::revive(int heroId) {
    const auto onReply = [this](const Json::Value& result) {
        bookQuietly(result, false);
        // Must precede prepareBattle, which hands on what the record holds at that moment, and
        // initData, which reads heroDie from it.
        warData->loadBattleState(result);
        warData->prepareBattle();
        toast(LL("chenggong"), News::good);
        initData();
        reloadKeepingPlace();
    };
    ITools::getInstance()->call("resetActivitiesHeroDie",
                                NetForm::ofPlayer().add("aid", warData->aid).add("heroID", heroId), this, onReply);
}
