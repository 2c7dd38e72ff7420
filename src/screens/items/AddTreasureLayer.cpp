#include "screens/items/AddTreasureLayer.h"

#include "data/ChessData.h"
#include "screens/items/TreasureFunction.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/goods/TreasureBoxSprite.h"

namespace {

constexpr int kSuccessSound = 140;
constexpr int kAboveFlares = 1;
constexpr float kIconStep = 110;

struct Title {
    TreasureFunction kind;
    const char* operation;
    int picture;
};
constexpr Title kTitles[] = {
    {kMakeFunction, "zhizuo", 5},         {kComposeFunction, "hecheng", 4},    {kDecomposeFunction, "fenjie", 3},
    {kFragmentFunction, "zhizuo", 4},     {kResetFunction, "chongzhi", 17},    {kDrawingFunction, "zhizuo", 18},
    {kPowerMakeFunction, nullptr, 5},     {kSQDecomposeFunction, "fenjie", 3}, {kUpStarFunction, "shengxing", 10},
    {kComposePaneFunction, "hecheng", 4},
};

Armature* makeFlare() {
    Armature* flare = Armature::create("item_light_1");
    flare->getAnimation()->setMovementEventCallFunc([](Armature* played, MovementEventType type, const std::string&) {
        if (type == MovementEventType::COMPLETE) played->removeFromParent();
    });
    flare->getAnimation()->playWithIndex(0);
    return flare;
}

} // namespace

bool AddTreasureLayer::init(const Gained& gained, const Extras& extras, int kind) {
    if (!YxLayer::init()) return false;
    ArmatureDataManager::getInstance()->addArmatureFileInfo(
        getRespath("ui_effect/item_light_1/item_light_1.ExportJson", 0, 1));
    PlayEffect(kSuccessSound);
    addChild(LayerColor::create(Color4B(0, 0, 0, 180)));
    panel = addPicture(this, "img_ui/actor_info/bg54.png", uiScreenCentre());
    addTitles(kind);

    const std::vector<Product> made = makeProducts(gained, extras);
    const std::span<const Product> products(made);
    const float middle = middleOf(panel).y;
    if (kind == kPowerMakeFunction && !copies.empty()) {
        addRow(products.first(1), middle + 37);
        addRow(products.subspan(1), middle - 65);
    } else {
        addRow(products, middle);
    }
    return true;
}

void AddTreasureLayer::addTitles(int kind) {
    const float middle = middleOf(panel).x;
    for (const Title& title : kTitles) {
        if (title.kind != kind) continue;
        addPicture(panel, Fmt("img_ui/treasure/text%d.png", title.picture), {middle, 268});
        if (title.operation) addLabel(panel, LF("gongxichenggong", LL(title.operation)), {.size = 20}, {middle, 52});
    }
}

std::vector<AddTreasureLayer::Product> AddTreasureLayer::makeProducts(const Gained& gained, const Extras& extras) {
    std::vector<Product> products;
    for (const auto& [position, item] : gained) {
        if (!item) continue;
        HistoryGoods& goods = copies.emplace_back(*item);
        products.push_back(
            {goods.isConsume() ? TreasureBoxSprite::create(goods.getGoodsId(), 1) : TreasureBoxSprite::create(&goods),
             goods.GetGoodsName(0)});
    }
    for (auto [position, extra] : extras) {
        const GoodsItem* item = vxData->m_mGoodsItem[extra[0]];
        products.push_back({TreasureBoxSprite::create(extra[0], extra[1]), item ? item->name : ""});
    }
    return products;
}

void AddTreasureLayer::addRow(std::span<const Product> products, float y) {
    Vec2 place(std::trunc(middleOf(panel).x - kIconStep * (static_cast<float>(products.size()) - 1) / 2), y);
    for (const Product& product : products) {
        addPart(panel, makeFlare(), place);
        addPart(panel, product.icon, place, true, kAboveFlares)->setName("product");
        product.icon->setCallback([this, icon = product.icon](Ref*) { clickTreasureBox(icon); });
        const TextLook name{.size = 18, .color = {255, 180, 0}, .outline = Color4B::BLACK};
        shrinkToWidth(addPart(panel, makeLabel(product.name, name), place - Vec2(0, 50), true, kAboveFlares),
                      kIconStep - 4);
        place.x += kIconStep;
    }
}

void AddTreasureLayer::clickTreasureBox(TreasureBoxSprite* icon) {
    PlayEffect(kClickSound);
    closeOnRelease = false;
    icon->addInfoLayer();
}

bool AddTreasureLayer::onTouchBegan(Touch*, Event*) {
    closeOnRelease = true;
    return true;
}

void AddTreasureLayer::onTouchEnded(Touch*, Event*) {
    if (!closeOnRelease) return;
    PlayEffect(kCloseSound);
    removeFromParent();
}
