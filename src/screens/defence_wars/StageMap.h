// A page of a city's or an event's stages on its map, for the defensive war and the event wars.
#pragma once

// Up to ten markers with their names, joined by a road. A tap on one names its war.
class StageMap : public Node {
public:
    static constexpr int kStagesOnPage = 10;

    struct Stage {
        enum Road { kNone, kClosed, kOpen }; // from the stage before it

        int warId = 0;
        std::string name;
        int picture = 1;
        Vec2 place;
        bool isGrey = false;
        bool isCurrent = false;
        Road road = kNone;
    };

    static StageMap* create(std::function<void(int warId)> onTapped) {
        return createRef<StageMap>(std::move(onTapped));
    }
    using Node::init;
    bool init(std::function<void(int)> heard);

    void show(const std::vector<Stage>& stages);

    // The war ids in their order, ten to a page.
    static std::vector<std::vector<int>> pagesOf(const std::vector<int>& warIds);
    // Where a stage stands that has no place of its own. Pages take turns in the three layouts.
    static Vec2 placeOf(int layout, int slot);

private:
    void addMarker(const Stage& stage, int slot);
    void addRoad(const Vec2& from, const Vec2& to, bool isOpen);

    std::function<void(int)> onTapped;
    std::vector<Sprite*> markers; // each has its war's id as its tag
};
