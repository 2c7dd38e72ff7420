#pragma once

#include "core/YxLayer.h"

class PictureButton;

// What is confirmed. The opener's popLayerCallBack hears the number again.
enum ActorPopTypeEnum {
    kBuyEffectPop = 1, // one price; one in gold offers a ticket
    kGradeUpPop,       // one price
    kLevelUpPop,       // one price
    kPostPop,          // one price
    kAscendPop,        // materials by goods id, and silver under its goods id
    kMakePop,          // silver and gold
    kRecruitPop,       // gold, or else silver and jade seals
    kShortagePop,      // the balance that is short; leads to the mall
    kItemLevelUpPop,   // one price
    kWorkshopPop,      // the opener's SetPopLayerElement draws the question
    kCrystalShopPop,   // likewise
    kDecomposePop,     // a question, and what the opener draws
    kTakeEffectPop,    // nothing to pay; answers with the flag 1
    kComposePop,       // a question, and what the opener draws
    kPayGoodsPop,      // so many of an item
};

// Asks whether a price is to be paid or a step taken, and tells the opener's
// popLayerCallBack when it is. A balance that is short is named in its place, and the
// opener hears nothing. The opener sends the request.
class ActorPopLayer : public YxLayer {
public:
    // The keys of the parameters. A price that is missing is 0.
    enum Key {
        kCarried, // the opener's own
        kGoldPrice,
        kSilverPrice,
        kJadeSealPrice, // for kPayGoodsPop the count of the item
        kPaidGoods,     // that item's goods id
    };

    static ActorPopLayer* create(ActorPopTypeEnum kind, EventDelegate* delegate) {
        return createRef<ActorPopLayer>(kind, delegate);
    }
    static ActorPopLayer* create(ActorPopTypeEnum kind, EventDelegate* delegate, int carried, int key, int amount) {
        return createRef<ActorPopLayer>(kind, delegate, carried, key, amount);
    }
    static ActorPopLayer* create(ActorPopTypeEnum kind, EventDelegate* delegate, std::map<int, int> params) {
        return createRef<ActorPopLayer>(kind, delegate, std::move(params));
    }
    ActorPopLayer();
    ~ActorPopLayer() override;
    const char* className() const override { return "ActorPopLayer"; }

    using YxLayer::init;
    bool init(ActorPopTypeEnum kind, EventDelegate* delegate, std::map<int, int> params);
    bool init(ActorPopTypeEnum kind, EventDelegate* delegate, int carried, int key, int amount) {
        return init(kind, delegate, {{key, amount}, {kCarried, carried}});
    }
    bool init(ActorPopTypeEnum kind, EventDelegate* delegate) { return init(kind, delegate, {}); }

    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

    // Confirming then runs this alone: it neither checks a balance nor closes the dialog.
    void setSureMenCallback(std::function<void(Ref*)> confirmed);
    // After another ticket was chosen.
    void updateCurrNumShow();

private:
    void initControl();
    void addContent();
    void addQuestion();
    void addOnePrice();
    void addTwoPrices(Key left, Key right);
    Label* addPrice(Key currency, float x);
    void addMaterials();
    void addMaterial(int goodsId, int needed, float x);
    void addButtons();
    void addAscendButton(const Vec2& place);

    void clickSureMenu();
    void clickCancleMenu() { removeFromParent(); }

    int param(int key) const;
    Key shownCurrency() const;
    bool offersTicket() const { return kind == kBuyEffectPop && paramMap.count(kGoldPrice); }
    int price(Key currency) const; // less the ticket in use
    bool hasMaterials() const;
    std::optional<Key> shortBalance() const;

    Sprite* titleSprite = nullptr;
    Sprite* background = nullptr;
    Label* costLabel = nullptr; // of a single price
    ActorPopTypeEnum kind{};
    Weak<EventDelegate> delegate;
    std::map<int, int> paramMap;
    bool closeOnRelease = false;
    PictureButton* confirmItem = nullptr;
    std::function<void(Ref*)> ownAction;
};
