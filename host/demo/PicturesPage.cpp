/*
 * Fills a grid of five columns and three rows with ways to draw: shaded, clipped and stretched
 * pictures, progress shapes, drawn figures, particles and rendered copies. Small functions build
 * the nodes, and demoPlace then sets their position and caption. Because it overwrites the
 * position, a node that needs an offset of its own sits inside a plain parent. The small copy of
 * the page comes last, since it shows what has been added by then.
 */
#include "Pages.h"

namespace {

constexpr const char* kFace = "img/Face/8.png";

Sprite* face(float scale = 0.35f) {
    Sprite* sprite = Sprite::create(kFace);
    sprite->setScale(scale, scale);
    return sprite;
}

// The circle is the stencil and is not drawn itself: the face shows inside it, or, when inverted,
// outside it.
Node* roundFace(bool inverted) {
    DrawNode* circle = DrawNode::create();
    circle->drawSolidCircle({0, 0}, 44, 40, Color4B::WHITE);
    ClippingNode* clipping = ClippingNode::create(circle);
    clipping->setInverted(inverted);
    clipping->addChild(face());
    return clipping;
}

// Fills by itself, again and again.
Node* progress(const std::string& picture, float scale) {
    ProgressTimer* timer = ProgressTimer::create(Sprite::create(picture));
    timer->setScale(scale, scale);
    // Adds 40 percent a second, so a round takes two and a half seconds. The remainder carries
    // over: 99 plus 2 becomes 1, not 0. The timer runs on the node that it changes, so both end
    // together.
    timer->schedule(
        "fill", [timer](float delta) { timer->setPercentage(std::fmod(timer->getPercentage() + delta * 40, 100.0f)); });
    return timer;
}

Node* pie() { return progress("img/Face/2.png", 0.35f); }

Node* bar() {
    // The cast holds because progress creates a ProgressTimer and returns it as a Node.
    auto* timer = static_cast<ProgressTimer*>(progress("img_ui/bar/bar4.png", 0.6f));
    timer->setType(ProgressTimer::Type::BAR);
    // The fill starts at the left edge, and the rate below lets it grow in width alone.
    timer->setMidpoint({0, 0.5f});
    timer->setBarChangeRate({1, 0});
    return timer;
}

Node* shapes() {
    DrawNode* shapes = DrawNode::create();
    shapes->drawPolygon(
        {{-50, -30}, {-10, -20}, {0, -45}, {12, -18}, {52, -28}, {20, 5}, {30, 45}, {0, 18}, {-30, 45}, {-18, 4}},
        Color4B(190, 50, 40, 255), 2, Color4B(255, 214, 120, 255));
    // Drawn after the polygon and therefore on top of it.
    shapes->drawDot({0, 0}, 8, Color4B(255, 214, 120, 255));
    return shapes;
}

Node* colours() {
    Node* node = Node::create();
    const Color4B shades[] = {{60, 110, 150, 255}, {190, 50, 40, 200}, {230, 180, 70, 160}};
    // The layers start at x -45, -25 and -5, and at y -30.5, -20.5 and -10.5. At 60 by 50 they
    // overlap, and the lower alpha of the later ones lets the earlier shine through.
    float shift = -45;
    for (const Color4B& shade : shades) {
        LayerColor* layer = LayerColor::create(shade, 60, 50);
        layer->setPosition(shift, shift / 2 - 8);
        node->addChild(layer);
        shift += 20;
    }
    return node;
}

Node* wavy() {
    // Static, so the shader is made once, at the first call, and serves later openings of the page
    // too. It shifts the point where each pixel is read by at most 0.02 of the texture's width.
    static const RefPtr<Shader> shader = Shader::create(
        "uniform float u_time;\n"
        "void main() { gl_FragColor = v_color * texture2D(u_texture, v_texCoord + vec2(sin(v_texCoord.y * 20.0 + u_time) * 0.02, 0.0)); }");
    Sprite* sprite = face();
    sprite->setShader(shader);
    // The time belongs to this lambda and starts at 0 for a new sprite. It grows by 4 a second, so
    // a wave repeats after about 1.6 seconds. The shader needs no capture, being static.
    sprite->schedule("wave", [time = 0.0f](float delta) mutable { shader->setUniform("u_time", time += delta * 4); });
    return sprite;
}

// A small picture of the page itself.
Node* copyOf(Node* node) {
    RenderTexture* target =
        RenderTexture::create(static_cast<int>(kDemoPage.width), static_cast<int>(kDemoPage.height));
    target->clear(Color4B(0, 0, 0, 120));
    // Draws the node as it is at this moment; what is added to it later does not appear in the
    // picture.
    target->render(node);
    target->setScale(0.16f, 0.16f);
    // At a scale of 0.16 the picture is 116.8 by 65.6, and this moves it left and down by half of
    // that. The holder keeps the shift, as demoPlace sets the position of the node it is given.
    target->setPosition(kDemoPage.width * -0.08f, kDemoPage.height * -0.08f);
    Node* holder = Node::create();
    holder->addChild(target);
    return holder;
}

void showBlurred() {
    Scene* scene = Director::getInstance()->getRunningScene();
    // The frame is taken before the backdrop joins the scene, so the backdrop is not in its own
    // picture.
    Sprite* backdrop = Sprite::createWithTexture(Director::getInstance()->createBlurredFrame());
    backdrop->setContentSize(scene->getContentSize());
    backdrop->setPosition(scene->getContentSize().width / 2, scene->getContentSize().height / 2);
    // An item as large as the scene, so a tap at any point closes the view. Item and text are
    // children of the backdrop and go with it.
    MenuItem* anywhere = MenuItem::create([backdrop](Ref*) { backdrop->removeFromParent(); });
    anywhere->setContentSize(scene->getContentSize());
    anywhere->setPosition(backdrop->getPosition());
    backdrop->addChild(Menu::create(anywhere));
    Label* text = demoLabel("点击返回", 28);
    // The backdrop has the scene's size, so the position of its middle in the scene is also its
    // middle in its own coordinates.
    text->setPosition(backdrop->getPosition());
    backdrop->addChild(text);
    scene->addChild(backdrop, 100);
}

} // namespace

Node* createPicturesPage() {
    Node* page = Node::create();
    page->setContentSize(kDemoPage);
    demoPlace(page, face(), 0, 0, "图片");

    Sprite* grey = face();
    grey->setShading(Shading::GREY);
    demoPlace(page, grey, 1, 0, "置灰");

    Sprite* mirrored = face();
    mirrored->setSkewY(180);
    mirrored->setColor(Color3B::GRAY);
    demoPlace(page, mirrored, 2, 0, "镜像与变暗");
    demoPlace(page, wavy(), 3, 0, "自定着色");

    Sprite* part = Sprite::create("img/UnitS/1_1_mov.png", Rect(0, 0, 80, 80));
    // Swings between 15 and -15 degrees, a second each way. The angles are absolute, so no error
    // adds up.
    part->runAction(RepeatForever::create(Sequence::create(RotateTo::create(1, 15), RotateTo::create(1, -15))));
    demoPlace(page, part, 4, 0, "局部与旋转");

    demoPlace(page, roundFace(false), 0, 1, "圆形遮罩");
    demoPlace(page, roundFace(true), 1, 1, "反向遮罩");
    auto* stretched = Scale9Sprite::create("img_ui/bg/bg14.png", Rect(24, 50, 472, 240));
    stretched->setContentSize(120, 90);
    demoPlace(page, stretched, 2, 1, "九宫格");
    demoPlace(page, pie(), 3, 1, "扇形进度");
    demoPlace(page, bar(), 4, 1, "条形进度");

    demoPlace(page, shapes(), 0, 2, "图形");
    demoPlace(page, colours(), 1, 2, "色块");
    ParticleSystem* sparks = ParticleSystem::create("demo/sparks.plist");
    demoPlace(page, sparks, 2, 2, "粒子");
    demoPlace(page, demoButton("模糊", showBlurred), 3, 2, "模糊背景");
    // Must stay the last call: the picture then holds the fourteen examples before it, with their
    // captions.
    demoPlace(page, copyOf(page), 4, 2, "缩影");
    return page;
}
