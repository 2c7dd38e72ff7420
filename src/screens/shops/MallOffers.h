// What the offers of the mall and of the VIP shop have in common.
#pragma once

#include "ui/kit/Kit.h"

inline constexpr int kExchangeToken = 4022;
inline constexpr const char* kGoldPicture = "img_ui/title/icon_gold.png";
inline constexpr const char* kSilverPicture = "img_ui/title/icon_sliver.png";
inline constexpr const char* kTokenPicture = "img_ui/shop/icon1.png";
inline constexpr const char* kAmountStrip = "img_ui/shop/new/cont_1.png";
inline constexpr Color3B kOfferWhite{240, 240, 240}, kBonusYellow{255, 213, 0};

// What an offer's pop-up tells its opener, in updateRTDate(id, choice).
enum OfferChoice { kBuyOffer = 1, kExchangeOffer };
// What the payment flow tells a shop, in RunFunction.
enum PayOutcome { kNotPaid = -1, kPaidAndBooked = 1 };

// Tells the player how his payment ended; true when it is paid.
bool announcePayment(int outcome, News whenPaid = News::good);

// In this build's currency; `gap` stands between its sign and the number.
std::string moneyText(int hundredths, const char* gap);
std::string amountText(int hundredths); // the number alone
// What a product costs. The server tells it in fen; abroad its price in dollars counts.
std::string productPriceText(const std::string& product, int fen, const char* gap);

// An object of offers by their ids, as a list in the order of those ids.
std::vector<Json::Value> offersInOrder(const Json::Value& offers);

// False when the player may not go on to an offer now. A guest is told so; who must give
// his real name first gets the form, which answers `list` with connectingCallBack.
bool mayOpenOffer(bool isForMoney, EventDelegate* list);

// Fills an amount strip with what an exchange costs; answers the label of the number.
Label* addExchangeCost(Node* strip, int tokens);

// The pop-up before a purchase: a panel with a question and buttons. It keeps nothing of
// the offer but its id, which it reports with the player's choice.
class OfferPopUp : public YxLayer {
protected:
    struct Showcase {
        Sprite* frame; // for the picture of the goods
        Sprite* strip; // along its foot, above the picture
    };
    struct PriceButton {
        PictureButton* button;
        Label* price;
    };

    Sprite* addPanel(int offerId, EventDelegate* opener);
    void addTitle(const std::string& text);
    Showcase addShowcase();
    Label* addQuestion(float y);
    // x is that of the left edge.
    void addCloseButton(float x);
    void addBuyButton(float x, const std::string& product, int price, bool isMoney);
    void addExchangeButton(float x, int tokens);
    // The key of its word is also its name. icon: of the currency, or null.
    PriceButton addPriceButton(const char* key, float x, Sprite* icon, const std::string& price,
                               std::function<void()> onTap);

    Sprite* panel = nullptr;

private:
    void choose(OfferChoice choice);

    Weak<EventDelegate> delegate;
    int recordId = 0;
};
