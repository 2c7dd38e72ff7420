#pragma once

#include "core/YxLayer.h"

class PictureButton;
struct ActivityData;

// A pack whose rewards come with the lord's level, such as the growth fund. It is sold, or free; its buyer
// takes each reward himself.
class SysActivityLayer : public YxLayer {
public:
    // The opener hears updateState() when the page opens and after each reward. Null for an unknown pack.
    static SysActivityLayer* create(EventDelegate* opener, std::string packId) {
        return createRef<SysActivityLayer>(opener, std::move(packId));
    }
    const char* className() const override { return "SysActivityLayer"; }
    using YxLayer::init;
    virtual bool init(EventDelegate* opener, std::string packId);
    void RunFunction(int payOutcome) override;

private:
    using Goods = std::vector<std::pair<int, int>>; // ids and counts, in their order
    struct Row {
        int condition; // the lord's level
        PictureButton* button;
        Sprite* word;
    };

    void initControl();
    void addHeader();
    void addElemList();
    void addRow(Node* list, int condition, const Goods& goods, const Vec2& place);
    void updateShow();
    void callbackShop();
    void SendNetRequest(int condition);

    const ActivityData* pack = nullptr;
    Weak<EventDelegate> opener;
    Sprite* background = nullptr;
    PictureButton* buyButton = nullptr;
    Label* buyCaption = nullptr;
    Sprite* priceLine = nullptr;
    std::vector<Row> rows;
};
