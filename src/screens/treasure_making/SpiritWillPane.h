#pragma once

#include "screens/treasure_making/WorkshopPane.h"

// Calls up a general of legend with five generals and two kinds of goods. The menu has a
// sub-entry for each; whether the materials suffice is for the server to say.
class SpiritWillPane : public WorkshopPane {
public:
    static SpiritWillPane* create(WorkshopPage* page) { return createRef<SpiritWillPane>(page, kSpiritWillFunction); }
    const char* className() const override { return "SpiritWillPane"; }

    void chooseChild(int child) override;

private:
    struct GeneralSlot {
        Sprite* frame;
        Sprite* face;
        Label* level;
        Label* name;
    };
    struct ItemSlot {
        Node* whole;
        Sprite* icon;
        Label* amount;
    };

    void initElemShow() override;
    void refreshShow() override;
    GeneralSlot addGeneralSlot(int position, const Vec2& place);
    ItemSlot addItemSlot(int position, const Vec2& place);
    static void showGeneral(const GeneralSlot& slot, int heroId);
    static void showMaterialGeneral(const GeneralSlot& slot, int heroId);
    static void showGoods(const ItemSlot& slot, int goodsId, int needed);

    void clickCompound();
    void SendNetHcwjRequest(int heroId, const std::string& heroObj);
    void merged(int heroId, const Json::Value& result);

    int curChildIndex = -1;
    std::vector<GeneralSlot> materials;
    GeneralSlot target{};
    std::vector<ItemSlot> items;
    PictureButton* composeButton = nullptr;
    Sprite* composeCaption = nullptr;
};
