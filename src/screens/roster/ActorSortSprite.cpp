#include "screens/roster/ActorSortSprite.h"

#include "screens/roster/RosterOrder.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kRows = kByCombatPower;
constexpr float kSlideAcross = 5, kSlideAlong = 6;

} // namespace

bool ActorSortSprite::init(EventDelegate* screen) {
    if (!YxSprite::init()) return false;
    m_pDelegate = screen;
    setSwallow(true);
    setCascadeOpacityEnabled(true);
    m_pBgSprite = addPicture(this, "img_ui/actor_info/sort_bg.png", {}, kAtBottomLeft);
    setContentSize(m_pBgSprite->getContentSize());
    m_fRowHeight = getContentSize().height / kRows;
    for (int sortType = kByLevel; sortType <= kRows; ++sortType) {
        const float bottom = m_fRowHeight * static_cast<float>(kRows - sortType);
        addLabel(m_pBgSprite, sortTypeName(sortType), {.size = 16, .color = {242, 242, 242}, .anchor = kAtLeft},
                 {14, bottom + m_fRowHeight / 2})
            ->setName(Fmt("sortType%d", sortType));
        if (sortType < kRows) addPicture(m_pBgSprite, "img_ui/actor_info/sort_line.png", {middleOf(this).x, bottom});
    }
    return true;
}

bool ActorSortSprite::onTouchBegan(Touch* touch, Event*) {
    m_iTouchRow = kOutside;
    if (!isTouched(m_pBgSprite, touch)) return true;
    PlayEffect(kClickSound);
    const float height = m_pBgSprite->convertToNodeSpace(touch->getLocation()).y;
    m_iTouchRow = std::clamp(static_cast<int>(std::ceil(height / m_fRowHeight)), 1, kRows);
    return true;
}

void ActorSortSprite::onTouchMoved(Touch* touch, Event*) {
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    if ((m_iTouchRow > 0 && std::abs(way.x) > kSlideAcross) || std::abs(way.y) > kSlideAlong) m_iTouchRow = kSlidAway;
}

void ActorSortSprite::onTouchEnded(Touch*, Event*) {
    if (m_iTouchRow == kSlidAway) return;
    if (m_iTouchRow > 0 && m_pDelegate) m_pDelegate->updateRTDate(kSortChosen, kRows + 1 - m_iTouchRow);
    removeFromParent();
}
