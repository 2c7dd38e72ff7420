#include "ui/generals/HeroListLayer.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kOwned{172, 198, 80, 255}, kMissing{187, 40, 27, 255};

class HeroListTableViewCell : public ListCell {
public:
    using ListCell::init;
    bool init(const HeroListTableView* owner) {
        list = owner;
        nameLab = addLabel(this, "", {.size = 20}, {132, 25});
        addPicture(this, "img_ui/bg/bg37.png", {132, 5});
        return true;
    }

    void show(int index) override {
        const int heroId = list->getHeroIds()[static_cast<size_t>(index)];
        ActorAttr* general = vxData->m_mDicHero[heroId - 1];
        nameLab->setString(general ? general->getActorName() : "");
        nameLab->setTextColor(history->isOwnActor(heroId) ? kOwned : kMissing);
    }

private:
    const HeroListTableView* list = nullptr;
    Label* nameLab = nullptr;
};

} // namespace

bool HeroListTableView::init(const std::map<int, int>& heroes) {
    if (!ListLayer::init()) return false;
    for (const auto& [position, heroId] : heroes) heroIds.push_back(heroId);
    std::stable_partition(heroIds.begin(), heroIds.end(), [](int heroId) { return !history->isOwnActor(heroId); });
    addList(this, {.view = {260, 180}, .cell = {260, 40}}, {10, 10});
    return true;
}

ListCell* HeroListTableView::makeCell() { return createRef<HeroListTableViewCell>(this); }

bool HeroListLayer::init(const std::map<int, int>& heroes) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    bgSprite = addPicture(this, "img_ui/yyt/bg_yy7.png", uiScreenCentre());
    const Size size = bgSprite->getContentSize();
    Sprite* bar = addPicture(bgSprite, "img_ui/bg/bg36.png", {size.width / 2, size.height}, kAtTop);
    addPicture(bar, "img_ui/yyt/text_yy3.png", middleOf(bar));
    bgSprite->addChild(HeroListTableView::create(heroes));
    return true;
}

void HeroListLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

bool HeroListLayer::onTouchBegan(Touch* touch, Event*) {
    PlayEffect(kClickSound);
    closeOnRelease = !isTouched(bgSprite, touch);
    return true;
}

void HeroListLayer::onTouchEnded(Touch*, Event*) {
    if (closeOnRelease) runFadeOutAction(this, true);
}
