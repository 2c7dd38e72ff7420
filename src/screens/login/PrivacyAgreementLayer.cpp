#include "screens/login/PrivacyAgreementLayer.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/GameSettings.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "platform/AndroidChannelTool.h"
#include "screens/login/EnterLayer.h"
#include "ui/kit/DialogParts.h"
#include "ui/kit/PictureButton.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 120};
constexpr Color4B kTextColor{240, 240, 240, 255};
constexpr Color4B kLinkColor{50, 50, 255, 255};
constexpr float kTextWidth = 420, kTextSize = 16, kLineGap = 5;
constexpr float kTextLeft = 56;
constexpr float kCaptionSize = 18;

void openPage(const char* setting) { Application::openURL(GameSettings::getInstance().getText(setting)); }

Sprite* captioned(const char* ground, const char* textKey, const Color4B& color) {
    Sprite* button = uiPicture(ground);
    addCentred(button, uiLabel(LL(textKey), kCaptionSize, color));
    return button;
}

Sprite* linkPicture(const char* textKey, const Color4B& color) {
    Sprite* button = captioned("img_ui/actor_info/cont11.png", textKey, color);
    static_cast<Label*>(button->getChildren().front())->enableOutline(Color4B::BLUE, 1);
    return button;
}

// The pieces before each "&", and what follows the last one.
std::vector<std::string> linesOf(const std::string& text) {
    std::vector<std::string> lines;
    size_t start = 0;
    for (size_t end; (end = text.find('&', start)) != std::string::npos; start = end + 1)
        lines.push_back(text.substr(start, end - start));
    if (start > 0 && start < text.size()) lines.push_back(text.substr(start));
    return lines;
}

} // namespace

bool PrivacyAgreementLayer::init(EventDelegate* delegate, int mode) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    isLink = mode < 1;
    addChild(LayerColor::create(kVeil));
    panel = uiAdd(this, uiPicture("img_ui/bg/bg14.png"), uiScreenCentre());
    addText();
    if (isLink) {
        addLinks();
    } else {
        addTitle();
        addChoice();
    }
    return true;
}

// --- the text -------------------------------------------------------------------

std::string PrivacyAgreementLayer::chooseText() const {
    if (funConst->GoogleChannel) return LL("hutmekysxy");
    const bool isForMi = isLink && funConst->MiChannel;
    const auto& table = vxData->m_mPermission;
    if (table.count("plom2ysxy") && table.count("plom2ysxy2")) return table[isForMi ? "plom2ysxy" : "plom2ysxy2"];
    return isForMi ? LL("plom2ysxy") : LL("plom2ysxy2");
}

std::vector<Label*> PrivacyAgreementLayer::makeLines() const {
    std::vector<std::string> texts = linesOf(chooseText());
    if (!isLink && funConst->MiChannel) texts.push_back(LL("miysxy1"));
    std::vector<Label*> lines;
    for (const std::string& text : texts) {
        lines.push_back(uiLabel(text, kTextSize, kTextWidth));
        lines.back()->setTextColor(kTextColor);
    }
    return lines;
}

void PrivacyAgreementLayer::addText() {
    std::vector<Node*> lines;
    for (Label* line : makeLines()) lines.push_back(line);
    if (!isLink && funConst->MiChannel) {
        Label* link = uiLabel(LL("miysxy2"), kTextSize, kTextWidth);
        link->setTextColor(kLinkColor);
        lines.push_back(MenuItemLabel::create(link, [](Ref*) { openPage("miPrivacyPage"); }));
        lines.back()->setName("miysxy2");
    }
    const Size view(kTextWidth, isLink ? 380 : 340);
    float height = 0;
    for (const Node* line : lines) height += line->getContentSize().height + kLineGap;

    Layer* content = Layer::create();
    ScrollView* scroll = ScrollView::create(view, content);
    scroll->setDirection(ScrollView::Direction::VERTICAL);
    scroll->setContentSize(Size(kTextWidth, std::max(height, view.height)));
    scroll->setContentOffset({0, std::min(0.0f, view.height - height)});
    uiAdd(panel, scroll, {kTextLeft, isLink ? 20.0f : 60.0f}, {0, 0});
    float top = std::max(height, view.height);
    for (Node* line : lines) {
        if (auto* link = dynamic_cast<MenuItem*>(line))
            uiAddMenu(content, link, {0, top}, {0, 1});
        else
            uiAdd(content, line, {0, top}, {0, 1});
        top -= line->getContentSize().height + kLineGap;
    }
}

// --- reading only ---------------------------------------------------------------

void PrivacyAgreementLayer::addLinks() {
    struct Link {
        const char* textKey;
        const char* page; // the setting that holds its address
        float shift;      // from the middle
    };
    constexpr Link kLinks[] = {
        {"yxyxyhxy", "userAgreementPage", 0}, {"ysbhzy", "privacyPage", -160}, {"etbhzy", "childrenPrivacyPage", 160}};
    const Size size = panel->getContentSize();
    for (const Link& link : kLinks) {
        MenuItemSprite* button =
            MenuItemSprite::create(linkPicture(link.textKey, Color4B::WHITE), linkPicture(link.textKey, Color4B::GRAY),
                                   [page = link.page](Ref*) {
                                       PlayEffect(kClickSound);
                                       openPage(page);
                                   });
        button->setName(link.textKey);
        uiAddMenu(panel, button, {size.width / 2 + link.shift, size.height - 40});
    }
}

bool PrivacyAgreementLayer::onTouchBegan(Touch* touch, Event*) {
    isBegunOutside = isLink && !isTouched(panel, touch);
    return true;
}

void PrivacyAgreementLayer::onTouchEnded(Touch*, Event*) {
    if (std::exchange(isBegunOutside, false)) removeFromParent();
}

// --- consent --------------------------------------------------------------------

void PrivacyAgreementLayer::addTitle() {
    const char* const text = LL(funConst->GoogleChannel ? "hutmekysxytitle" : "plom2ysxytitle");
    const Size size = panel->getContentSize();
    uiAdd(panel, uiLabel(text, kCaptionSize, kTextColor), {size.width / 2, size.height - 30}, {0.5f, 1})
        ->enableOutline(Color4B::BLACK, 1);
}

void PrivacyAgreementLayer::addChoice() {
    const auto add = [this](const char* textKey, const char* ground, float shift, MenuItem::Callback callback) {
        const auto picture = [&] { return captioned(ground, textKey, Color4B::WHITE); };
        MenuItemSprite* button = MenuItemSprite::create(picture(), picture(), std::move(callback));
        uiShrinkPressed(button);
        button->setName(textKey);
        uiAddMenu(panel, button, {panel->getContentSize().width / 2 + shift, 35});
    };
    add("tongyi", "img_ui/bag/sub_interface/btn_1.png", 120, [this](Ref*) { agree(); });
    add("jujue", "img_ui/bag/sub_interface/btn_2.png", -120, [](Ref*) {
        PlayEffect(kClickSound);
        ChessExit();
    });
}

void PrivacyAgreementLayer::agree() {
    PlayEffect(kClickSound);
    history->loginInfo->saveAgreeLogin();
    AndroidChannelTool* channel = AndroidChannelTool::getInstance();
    if (funConst->HuaweiChannel || funConst->YijieChannel) {
        if (opener) channel->startGameLogin(opener);
    } else if (funConst->GoogleChannel) {
        if (opener) channel->startGoogleGameLogin(opener, 0);
    } else {
        ChessApplication::getInstance()->AddFunctionLayer(EnterLayer::create(opener));
    }
    removeFromParent();
}
