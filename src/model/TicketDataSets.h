// The goods to choose from, by what the choice is for.
#pragma once

#include "data/TableMap.h"
#include "model/GoodsSelectDataSet.h"

// The tickets of one operation that the player owns.
class TicketDataSet : public GoodsSelectDataSet {
public:
    void generateDataSet() override;

protected:
    virtual const IntMap& tickets() const = 0; // to what they take off the price
};

class ActorEffectGoldTicketDataSet : public TicketDataSet {
    const IntMap& tickets() const override;
};

class TreasureStrenghenSilverTcketDataSet : public TicketDataSet {
    const IntMap& tickets() const override;
};

class TreasureLevelUpSilverTicketDataSet : public TicketDataSet {
    const IntMap& tickets() const override;
};

class TreasureCastingSilverTicketDataSet : public TicketDataSet {
    const IntMap& tickets() const override;
};

class TreasureComposeSilverTicketDataSet : public TicketDataSet {
    const IntMap& tickets() const override;
};

class TreasureEnchantSilverTicketDataSet : public TicketDataSet {
    const IntMap& tickets() const override;
};

// What a box lets the player choose from.
class GoodsSelectItemDataSet : public GoodsSelectDataSet {
public:
    explicit GoodsSelectItemDataSet(int boxId) : boxId(boxId) {}
    void generateDataSet() override;

private:
    int boxId;
};
