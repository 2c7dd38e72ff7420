#pragma once

class DrawChest;
class PictureButton;

// What differs between the screens that have the wheel.
struct WheelHost {
    const char* chestLine = nullptr; // the picture behind the week's chests
    float chestLineX = 0;
    float chestStep = 0;
    std::function<void(int needed)> lacksPoints;
    std::function<void()> openCrystalShop{}; // without it there is no such button
};

// The wheel: a ring of prizes, drawn for points once or ten times, with a dial of luck and
// chests for the week's draws. It is a page of the mall and of the treasure hunt, lies at the
// lower left corner of their frame, and asks the server by itself. What a draw gave is
// booked with the reply, before the light starts to run.
class LotteryWheel : public Node {
public:
    static LotteryWheel* create(const Size& frame, WheelHost host) {
        return createRef<LotteryWheel>(frame, std::move(host));
    }
    using Node::init;
    bool init(const Size& frame, WheelHost settings);

    // The first time it asks for the prizes. The host hides it with setVisible.
    void show();

private:
    struct NetZhuanPan {
        int goodsId = 0;
        int count = 0;
        bool isRare = false;
    };
    struct Cell {
        PictureButton* button = nullptr;
        Sprite* ownedMark = nullptr;
        Sprite* light = nullptr;
        Label* hits = nullptr;
    };

    // --- the page -----------------------------------------------------------
    void switchtoFashionLayer();
    void addHead();
    void addChests();
    void addCentre();
    void addLuckDial();
    Cell createShopCell(int id, const Vec2& place);
    Vec2 ringPlace(int index) const;
    Vec2 fromTop(float x, float down) const { return {x, frameSize.height - down}; }

    // --- requests and what follows them -------------------------------------
    void takePrizes(const Json::Value& result);
    void startZhuang(int times, int price);
    void takeDraw(const Json::Value& result);
    void runLightTo(int cellId);
    void lightCells(const std::vector<int>& cellIds);
    void endDraw();
    void tapChest(int index);
    void lotteryCountChest(int number);

    WheelHost host;
    Size frameSize;
    std::map<int, NetZhuanPan> zhuanPanMap; // by cell id, from 1
    std::vector<Cell> cells;
    std::vector<DrawChest*> chestBoxes;
    Node* veil = nullptr; // over the host while a draw is shown
    std::map<int, int> lotteryGoods;
    std::vector<int> lotteryHeroes; // their cards

    Sprite* bgLight = nullptr; // null until the page is built
    Label *weekCountLab = nullptr, *pointsLab = nullptr, *luckLab = nullptr;
    ProgressTimer* luckBar = nullptr;
};
