/*
 * Fills the page's grid with moving units. The first two rows come from a table of action steps,
 * each run as an endless sequence on a sprite of its own. The third row holds what needs more than
 * such a list: frames of a sheet, a skeleton, particles, and a jump that a button starts on the
 * unit beside it.
 */
#include "Pages.h"

namespace {

constexpr const char* kFigure = "skill_effect/level_up.ExportJson";

// Cuts the first frame, 80 by 80, out of the sheet that the number picks.
Sprite* unit(int kind) {
    return Sprite::create("img/UnitS/" + std::to_string(kind) + "_1_mov.png", Rect(0, 0, 80, 80));
}

Action* forEver(const std::vector<Action*>& steps) { return RepeatForever::create(Sequence::create(steps)); }

Sprite* marching() {
    Sprite* sprite = unit(2);
    Animation* march = Animation::create();
    for (int i = 0; i < 2; ++i) {
        // The two frames lie one below the other in the sheet, at y 0 and 80, and share the
        // texture of the sprite. At a quarter of a second each, a round takes half a second.
        march->addSpriteFrame(
            SpriteFrame::createWithTexture(sprite->getTexture(), Rect(0, static_cast<float>(i) * 80, 80, 80)));
    }
    march->setDelayPerUnit(0.25f);
    sprite->runAction(RepeatForever::create(Animate::create(march)));
    return sprite;
}

// Registers its file as long as it is shown.
class Figure : public Node {
public:
    static Figure* create() { return createRef<Figure>(); }
    bool init() override {
        // The file has to be registered first, because Armature::create looks the figure up by
        // name.
        ArmatureDataManager::getInstance()->addArmatureFileInfo(kFigure);
        Armature* armature = Armature::create("level_up");
        armature->getAnimation()->setMovementEventCallFunc(
            [](Armature* figure, MovementEventType type, const std::string&) {
                // Other movement events, such as the start, must not ask for a replay.
                if (type != MovementEventType::COMPLETE) return;
                // Waits a second and plays again, which ends in another COMPLETE and so keeps the
                // figure going. The figure runs the action itself, so the captured pointer is not
                // used after the figure is gone.
                figure->runAction(Sequence::create(
                    DelayTime::create(1), CallFunc::create([figure] { figure->getAnimation()->playWithIndex(0); })));
            });
        armature->getAnimation()->playWithIndex(0);
        addChild(armature, 1);
        addChild(unit(1));
        return true;
    }
    ~Figure() override { ArmatureDataManager::getInstance()->removeArmatureFileInfo(kFigure); }
};

} // namespace

Node* createMotionPage() {
    Node* page = Node::create();
    page->setContentSize(kDemoPage);
    // The steps repeat without end, so a sequence must not leave a remainder, or the unit would
    // drift from its cell. Moves are taken back by their opposites, two turns of 180 make a full
    // one, and the shrinking by 0.6 is undone by scaling to 1.
    const struct {
        const char* caption;
        std::vector<Action*> steps;
    } actions[] = {
        {"移动", {MoveBy::create(0.8f, {30, 0}), MoveBy::create(0.8f, {-30, 0})}},
        {"缩放", {ScaleTo::create(0.6f, 1.3f), ScaleTo::create(0.6f, 1)}},
        {"旋转", {RotateBy::create(2, 360)}},
        {"淡入淡出", {FadeOut::create(0.8f), FadeIn::create(0.8f)}},
        {"变色", {TintTo::create(0.8f, 255, 90, 70), TintTo::create(0.8f, 255, 255, 255)}},
        {"倾斜", {SkewTo::create(0.6f, 20, 0), SkewTo::create(0.6f, -20, 0)}},
        {"先快后慢", {EaseOut::create(MoveBy::create(1, {0, 24}), 3), MoveBy::create(0.3f, {0, -24})}},
        {"闪烁", {Hide::create(), DelayTime::create(0.3f), Show::create(), DelayTime::create(0.6f)}},
        {"同时",
         {Spawn::create(RotateBy::create(1, 180), ScaleBy::create(1, 0.6f)),
          Spawn::create(RotateBy::create(1, 180), ScaleTo::create(1, 1))}},
        {"重复三次",
         {Repeat::create(Sequence::create(MoveBy::create(0.12f, {0, 14}), MoveBy::create(0.12f, {0, -14})), 3),
          DelayTime::create(0.8f)}},
    };
    int index = 0;
    for (const auto& entry : actions) {
        // Entry 7 gets sheet 8 and goes to column 2, row 1. The remainder keeps the sheet within 1
        // to 10, and ten entries fill rows 0 and 1; an eleventh would land on the marching unit in
        // row 2.
        Sprite* sprite = unit(index % 10 + 1);
        sprite->runAction(forEver(entry.steps));
        demoPlace(page, sprite, index % 5, index / 5, entry.caption);
        ++index;
    }
    demoPlace(page, marching(), 0, 2, "逐帧");
    demoPlace(page, Figure::create(), 1, 2, "骨骼动画");
    demoPlace(page, ParticleSystem::create("demo/sparks.plist"), 2, 2, "粒子");

    Sprite* target = unit(8);
    demoPlace(page, target, 3, 2, "点右边");
    demoPlace(page,
              demoButton("跳",
                         [target] {
                             // Taps during a jump are ignored; otherwise the moves would add up
                             // and lift the unit higher than 40.
                             if (target->getNumberOfRunningActions() > 0) return;
                             // Up 40, fast at first and slowing down, then down 40, so the unit
                             // lands where it stood. The message is the last step and so marks the
                             // landing.
                             target->runAction(Sequence::create(EaseOut::create(MoveBy::create(0.25f, {0, 40}), 2),
                                                                MoveBy::create(0.2f, {0, -40}),
                                                                CallFunc::create([] { demoSay("落地"); })));
                         }),
              4, 2, "触发动作");
    return page;
}
