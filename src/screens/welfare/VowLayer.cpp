#include "screens/welfare/VowLayer.h"

#include "model/IdLists.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kOffered = 10, kWishes = 5, kColumns = 5;
constexpr const char* kLongPress = "longPress";
constexpr float kLongPressSeconds = 1;

const SignsInPanel<VowLayer>
    kPanel("Vow", {{kWelfareHub, ActivityType::wishPool, {.function = "getDesireGoods", .bringsGoods = true}}});

std::string picture(const char* name) { return Fmt("img_ui/recharge/fuli/%s.png", name); }

} // namespace

bool VowLayer::init() {
    if (!YxLayer::init()) return false;
    addBoard("pannel3_2", 180, "xuanzexinyuan", goodsSlots, kOffered);
    addBoard("pannel3_1", 55, "wodexinyuan", wishSlots, kWishes);
    mallItem = addButton(this, "mallItem",
                         {.picture = "img_ui/actor_info/0_0007_btn6.png",
                          .caption = LL("xuyuan"),
                          .text = {.size = 20, .spacing = 14},
                          .captionShift = {7, 0},
                          .anchor = kAtBottom},
                         {300, 5}, [this] { send(); });
    mallItem->setEnabled(false);
    addButton(this, "info", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtBottomRight}, {600, 2},
              [] { openScreen(VowInfoLayer::create()); });
    return true;
}

void VowLayer::addBoard(const char* ground, float y, const char* caption, std::vector<Slot>& slots, int count) {
    constexpr float kLeft = 102, kFromTop = 101, kStep = 74, kLine = 62;
    Sprite* board = addPicture(this, picture(ground), {23, y}, kAtBottomLeft);
    const Size size = board->getContentSize();
    const Vec2 top(size.width / 2, size.height - 20);
    addPicture(board, picture("icon3_1"), top);
    addLabel(board, LL(caption), {.size = 17, .color = {241, 203, 86}}, top);
    for (int i = 0; i < count; ++i) {
        const Vec2 place(kLeft + kStep * static_cast<float>(i % kColumns),
                         size.height - kFromTop - kLine * static_cast<float>(i / kColumns));
        Sprite* frame = addPicture(board, picture("icon3_2"), place, kAtBottomLeft);
        Slot& slot = slots.emplace_back();
        slot.icon = addCentred(frame, itemSprite(1));
        slot.icon->setScale(0.8f);
        slot.icon->setName(Fmt(count == kOffered ? "goodSp%d" : "rewardSp%d", i));
        slot.count = addLabel(frame, "", {.size = 12, .anchor = kAtBottom}, {middleOf(frame).x, 1});
    }
}

void VowLayer::refresh(ActiveElemData&, const HubState& state) { take(state.result); }

void VowLayer::answered(const std::string&, const Json::Value& result) {
    take(result);
    toast(Fmt("%s%s", LL("xuyuan"), LL("chenggong")), News::good);
}

// A choice that was not sent stays, as far as it is still offered.
void VowLayer::take(const Json::Value& result) {
    const auto read = [](const Json::Value& record, int id = 0) {
        return Wish{.id = id, .goodID = jsonInt(record, "goodID"), .count = jsonCount(record, "count")};
    };
    if (const Json::Value& pool = jsonMember(result, "desireGoods"); pool.isObject()) {
        offered.clear();
        for (const std::string& name : pool.getMemberNames())
            offered.push_back(read(pool[name], std::atoi(name.c_str())));
    }
    if (const Json::Value& wished = jsonMember(result, "rewardGoods"); wished.isArray()) {
        coming.clear();
        for (const Json::Value& record : wished) coming.push_back(read(record));
    }
    std::erase_if(wishList, [this](const Wish& wish) {
        return !coming.empty() || std::ranges::find(offered, wish.id, &Wish::id) == offered.end();
    });
    updateShow();
}

void VowLayer::updateShow() {
    const auto fillAll = [](std::vector<Slot>& slots, const std::vector<Wish>& wishes) {
        for (size_t i = 0; i < slots.size(); ++i) fill(slots[i], i < wishes.size() ? wishes[i] : Wish());
    };
    fillAll(goodsSlots, offered);
    fillAll(wishSlots, coming.empty() ? wishList : coming);
    mallItem->setEnabled(wishList.size() == kWishes);
    host->setClaimable(coming.empty()); // he may wish
}

void VowLayer::fill(Slot& slot, const Wish& wish) {
    slot.shown = wish;
    slot.icon->setVisible(wish.goodID > 0);
    slot.count->setString(wish.count > 1 ? std::to_string(wish.count) : "");
    if (wish.goodID > 0) showItem(slot.icon, wish.goodID);
}

void VowLayer::add(const Wish& wish) {
    if (std::ranges::find(wishList, wish.id, &Wish::id) != wishList.end()) return toast(LL("xuyuanchongfu"));
    if (wishList.size() == kWishes) return toast(LL("xuyuanchuge"));
    wishList.push_back(wish);
    updateShow();
}

void VowLayer::remove(long place) {
    wishList.erase(wishList.begin() + place);
    updateShow();
}

void VowLayer::send() {
    std::vector<int> order;
    for (const Wish& wish : wishList) order.push_back(wish.id);
    host->ask("selectDesireGoods", NetForm::ofPlayer().add("newOrder", idListText(order), kRawJson));
}

// --- taps -------------------------------------------------------------------

VowLayer::Slot* VowLayer::slotAt(const Touch* touch) {
    for (std::vector<Slot>* slots : {&goodsSlots, &wishSlots})
        for (Slot& slot : *slots)
            if (slot.icon->isVisibleInTree() && isTouched(slot.icon, touch)) return &slot;
    return nullptr;
}

bool VowLayer::onTouchBegan(Touch* touch, Event*) {
    touchedSlot = slotAt(touch);
    if (!touchedSlot) return false;
    const auto tell = [this](float) {
        if (const Slot* slot = std::exchange(touchedSlot, nullptr)) openConsumeInfo(slot->shown.goodID);
    };
    scheduleOnce(kLongPress, tell, kLongPressSeconds);
    return true;
}

void VowLayer::onTouchMoved(Touch* touch, Event*) {
    if (isDragged(touch)) touchedSlot = nullptr;
}

void VowLayer::onTouchEnded(Touch*, Event*) {
    unschedule(kLongPress);
    const Slot* slot = std::exchange(touchedSlot, nullptr);
    if (!slot) return;
    PlayEffect(kClickSound);
    if (!coming.empty()) return openConsumeInfo(slot->shown.goodID);
    const auto wished = std::ranges::find_if(wishSlots, [slot](const Slot& each) { return &each == slot; });
    wished == wishSlots.end() ? add(slot->shown) : remove(wished - wishSlots.begin());
}

// --- VowInfoLayer -------------------------------------------------------------

bool VowInfoLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, picture("pannel3"), uiScreenCentre());
    constexpr TextLook kLine{.size = 14, .color = {251, 255, 248}, .anchor = kAtTopLeft};
    const float top = panel->getContentSize().height;
    addLabel(panel, LL("xuyuaninfo1"), kLine, {36, top - 24});
    addLabel(panel, LL("xuyuaninfo2"), kLine, {36, top - 41});
    closeOnTapOutside(this, panel);
    return true;
}
