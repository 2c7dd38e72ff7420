#include "screens/guild/GuildMaterialTableView.h"

#include "core/JsonText.h"
#include "core/Lookup.h"
#include "core/NumberText.h"
#include "data/GuildRules.h"
#include "screens/guild/GuildDialogGoodsLayer.h"
#include "screens/guild/GuildDistributionTableView.h"
#include "screens/guild/GuildGoodsReceiveLayer.h"
#include "screens/guild/GuildRoom.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr Size kView{640, 436}, kRow{640, 42};
constexpr float kTabWidth = 160, kTabHeight = 465;
constexpr int kTabs = 3, kIconColumns = 4;
constexpr float kIconStep = 74;

class GuildMaterialCell : public ListCell {
public:
    using ListCell::init;
    bool init(const GuildMaterialTableView* owner) {
        list = owner;
        const TextLook look{.color = {240, 240, 240}, .anchor = kAtLeft};
        addPicture(this, "img_ui/guild/creat/creat_line2.png", {}, kAtBottomLeft);
        dataLab = addLabel(this, "", look, {40, 21});
        typeLab = addLabel(this, "", look, {224, 21});
        iconSp = uiAdd(this, history->getGoodsSprite(1), {385, 21});
        iconSp->setScale(0.5f);
        countLab = addLabel(this, "", look, {406, 21});
        nicknameLab = addLabel(this, "", {.color = look.color}, {574, 21});
        return true;
    }

    void show(int index) override {
        const StorehouseRecord* record = list->getDataByIndex(index);
        if (!record) return;
        dataLab->setString(record->date);
        typeLab->setString(LL(record->type == kStoreHandedOut ? "jiangli" : "huode"));
        uiSetTexture(iconSp, history->getGoodsTexture(record->goodsId));
        countLab->setString(IntToStringEx(record->count));
        nicknameLab->setString(record->nickname);
    }

private:
    const GuildMaterialTableView* list = nullptr;
    Sprite* iconSp = nullptr;
    Label *dataLab = nullptr, *typeLab = nullptr, *countLab = nullptr, *nicknameLab = nullptr;
};

// Nicknames are quoted there as in any text.
std::string quotasOf(const Json::Value& data) { return jsonToText(jsonMember(data, "allocateObj")); }

} // namespace

bool GuildMaterialTableView::init() {
    if (!ListLayer::init()) return false;
    initShowElem();
    setVisible(false);
    setSwallow(false);
    sendNetRequest(kFirstLook, 0, {});
    return true;
}

void GuildMaterialTableView::initShowElem() {
    Sprite* ground = addGuildRoom(this, "img_ui/guild/supplies/supply_text1.png", [this] { removeFromParent(); });
    const Size size = ground->getContentSize();
    addPicture(ground, "img_ui/guild/creat/creat_frame2.png", {}, kAtBottomLeft);
    addList(ground, {.view = kView, .cell = kRow, .emptyText = "noStoreRecords"}, {0, 2});

    const TabLook look{.picture = "img_ui/guild/supplies/cont_1.png",
                       .chosenPicture = "img_ui/guild/supplies/cont_2.png",
                       .step = {kTabWidth, 0}};
    TabBar* tabs =
        uiAdd(ground, TabBar::create(look, [this](int tab) { showTab(tab + 1); }), {kTabWidth / 2, kTabHeight});
    for (int tab = 1; tab <= kTabs; ++tab) {
        tabs->addPictureTab(Fmt("switchM_%d", tab), Fmt("img_ui/guild/supplies/supply_%d_1.png", tab),
                            Fmt("img_ui/guild/supplies/supply_%d.png", tab));
        addPicture(ground, "img_ui/event/_0018_line3.png", {kTabWidth * static_cast<float>(tab - 1), kTabHeight})
            ->setLocalZOrder(1);
    }
    addPicture(ground, look.picture, {kTabWidth * (kTabs + 0.5f), kTabHeight});

    goodsPanel = addPicture(ground, "img_ui/guild/supplies/supply_frame1.png", {size.width, 0}, kAtBottomRight);
    icons = uiAdd(goodsPanel, Node::create(), {});
    tabs->choose(0);
}

// --- what the server tells ------------------------------------------------------

void GuildMaterialTableView::loadMaterialData(const Json::Value& result) {
    records.clear();
    for (const Json::Value& entry : jsonMember(result, "record"))
        records.push_back({jsonText(entry, "date"), jsonInt(entry, "type"), jsonInt(entry, "goodID"),
                           jsonInt(entry, "count"), jsonText(entry, "nickname")});
    stock.clear();
    for (const auto& [goodsId, count] : jsonIds(jsonMember(result, "storehouse")))
        if (count > 0) stock[goodsId] = static_cast<unsigned>(count);
    showTab(chosenTab);
    updataGoodsShow();
}

void GuildMaterialTableView::showTab(int tab) {
    chosenTab = tab;
    shown.clear();
    for (int place = 0; place < std::ssize(records); ++place)
        if (tab == 1 || records[place].type == tab) shown.push_back(place);
    reloadFromStart();
}

const StorehouseRecord* GuildMaterialTableView::getDataByIndex(int row) const {
    return row >= 0 && row < itemCount() ? &records[shown[row]] : nullptr;
}

ListCell* GuildMaterialTableView::makeCell() { return createRef<GuildMaterialCell>(this); }

// What is left closes up, and new goods come last.
void GuildMaterialTableView::updataGoodsShow() {
    std::erase_if(goodsInPlaces, [this](int goodsId) { return !stock.count(goodsId); });
    for (const auto& [goodsId, _] : stock)
        if (!std::ranges::count(goodsInPlaces, goodsId)) goodsInPlaces.push_back(goodsId);

    icons->removeAllChildren();
    if (stock.empty()) addLabel(icons, LL("noStoreGoods"), {.color = kEmptyColor}, middleOf(goodsPanel));
    const float top = goodsPanel->getContentSize().height - 55;
    for (int place = 0; place < std::ssize(goodsInPlaces); ++place) {
        const int goodsId = goodsInPlaces[place];
        const unsigned count = stock.at(goodsId);
        HumbleGoodsSprite* icon = uiAdd(icons, HumbleGoodsSprite::create(goodsId, 1, 1.0f, false, false),
                                        {static_cast<float>(place % kIconColumns) * kIconStep + 13,
                                         top - static_cast<float>(place / kIconColumns) * kIconStep},
                                        kAtTopLeft);
        icon->setName(Fmt("goods%d", goodsId));
        icon->setCallback([this, goodsId](Ref*) { clickGoodsCallBack(goodsId); });
        if (count > 1)
            addLabel(icon, UIntToStringEx(count), {.size = 12, .outline = Color4B(0, 0, 0, 200), .anchor = kAtBottom},
                     {middleOf(icon).x, 6});
    }
}

// --- calls --------------------------------------------------------------------

void GuildMaterialTableView::sendNetRequest(int kind, int goodsId, const Json::Value& data) {
    const NetForm ofGoods = NetForm::ofPlayer().add("goodID", goodsId);
    const auto onShared = [this](const Json::Value&) {
        closeDialog();
        toast(LL("chenggong"), News::good);
    };
    const auto onRefused = [this] { closeDialog(); };
    switch (kind) {
    case kFirstLook:
        return askGuild("guildStorehouse", NetForm::ofPlayer(), this,
                        [this](const Json::Value& result) {
                            loadMaterialData(result);
                            setVisible(true);
                            setSwallow(true);
                        },
                        {.tag = "GUILD_STOREHOUSE", .onFailure = [this] { removeFromParent(); }});
    case kReceivers:
        return askGuild(
            "allocateRecord", ofGoods, this,
            [goodsId](const Json::Value& result) { openScreen(GuildGoodsReceiveLayer::create(goodsId, result)); },
            {.tag = "ALLOCATE_RECORD"});
    case kDistribution:
        return askGuild("allocateView", ofGoods, this,
                        [this, goodsId](const Json::Value& result) {
                            openScreen(
                                GuildDistributionTableView::create(goodsId, entryOf(stock, goodsId), result, this));
                        },
                        {.tag = "ALLOCATE_VIEW"});
    case kShareEvenly:
        return askGuild("averageAllocate", ofGoods, this, onShared,
                        {.tag = "AVERAGE_ALLOCATE", .onFailure = onRefused});
    case kShare:
        return askGuild("allocate", NetForm(ofGoods).add("allocateObj", quotasOf(data), kRawJson), this, onShared,
                        {.tag = "ALLOCATE_GOODS", .onFailure = onRefused});
    case kRefresh:
        return askGuild("guildStorehouse", NetForm::ofPlayer(), this,
                        [this](const Json::Value& result) { loadMaterialData(result); },
                        {.tag = "UPDATA_GUILD_STOREHOUSE"});
    }
}

// What it offers to share out is out of date, whoever has done it.
void GuildMaterialTableView::closeDialog() {
    if (Node* dialog = openDialog) dialog->removeFromParent();
    sendNetRequest(kRefresh, 0, {});
}

// --- dialogs --------------------------------------------------------------------

void GuildMaterialTableView::clickGoodsCallBack(int goodsId) {
    openScreen(GuildDialogGoodsLayer::create(goodsId, stock.at(goodsId), this));
}

void GuildMaterialTableView::childCallBack(Json::Value report, Node* sender) {
    const std::string type = jsonText(report, "type");
    const int goodsId = jsonInt(report, "iGoodsId");
    if (type == "receive") sendNetRequest(kReceivers, goodsId, {});
    if (type == "reward") {
        openDialog = sender;
        sendNetRequest(kDistribution, goodsId, {});
    }
    if (type != "Distribution") return;
    if (Node* dialog = openDialog; dialog && dialog != sender) dialog->removeFromParent();
    openDialog = sender;
    enum { kEvenly = 1, kByQuotas };
    const int way = jsonInt(report, "distribution");
    if (way == kEvenly) sendNetRequest(kShareEvenly, goodsId, {});
    if (way == kByQuotas) sendNetRequest(kShare, goodsId, report);
}
